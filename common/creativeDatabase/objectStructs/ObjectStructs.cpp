/*
 * Fills the shared object factory with the structs that belong to the object types. An add call
 * with a text ties one class to the type names in it, separated by blanks, and types that need the
 * same members share a class. A new type needs its name here, and a new class its header above as
 * well.
 */
#include "ObjectStructs.h"

#include "CompoundStructs.h"
#include "CookingStructs.h"
#include "GameStructs.h"
#include "PictureStructs.h"
#include "PuzzlePieces.h"
#include "PuzzleStructs.h"
#include "QzObjectStructAnimation.h"
#include "QzObjectStructPhysics.h"
#include "StructFactories.h"

void registerObjectStructs() {
    auto& objects = CCreativeStructObjectsFactory::instance();
    // These types need no members beyond those of QzObject, so the base class itself serves them.
    objects.add<QzObject>(
        "regularSprite particles compoundTheEnd layerDrawingArea renderTexture compoundHealth compoundEmail");
    objects.add<QzObjectStructLabel>("lable lableWithFrame");
    objects.add<QzObjectStructEditableLabel>("textFieldInput");
    // Derived from the label struct, so these have its font, size and alignment besides their
    // start and stop times.
    objects.add<QzObjectStructReadAlong>("compoundManualReadAlong compoundReadAlong");
    // Not derived from the label struct: its letters are pictures, so it has a font file in place
    // of a font type and size.
    objects.add<QzObjectStructLabelBMFont>("BMLabel");
    objects.add<QzObjectStructCompound>("compoundShrinkAndGrow compoundJiggle compoundTip");
    objects.add<QzObjectStructCompoundSnapBack>("compoundSnapBack");
    objects.add<QzObjectStructHotSpot>("compoundHotspot");
    objects.add<QzObjectStructPhysics>("worldSprite distanceJointSprite revoluteJointSprite");
    objects.add<QzObjectStructPlacementPuzzle>(
        "placementPuzzle dressUpPuzzle decorationDressUp objectCreation");
    objects.add<QzObjectStructVocabulary>("vocabularyPuzzle");
    objects.add<QzObjectMemorizeAndPlace>("memorizeAndPlace");
    objects.add<QzObjectStructJigsawPuzzle>("jigsawPuzzle");
    objects.add<QzObjectStructMaskedItem>("masked");
    objects.add<QzObjectStructPuzzle>("puzzleObject");
    objects.add<QzObjectStructPuzzleMasked>("maskedPuzzleObject");
    objects.add<QzObjectStructServeItGame>("serveItGame");
    objects.add<QzObjectStructSelectionDialog>("compoundSelectionDialog");
    objects.add<QzObjectStructIngredientMixing>("compoundIngredientMixing");
    objects.add<QzObjectStructBakingIndicator>("compoundBakingIndicator");
    objects.add<QzObjectStructBiting>("compoundBiting");
    objects.add<QzObjectStructMilkShake>("compoundMilkShake");
    objects.add<QzObjectStructDrinking>("compoundDrinking");
    objects.add<QzColorObject>("colorObject");
    objects.add<QzObjectStructVariant>("variant");
    objects.add<QzDesignableObject>("designableObject");
    objects.add<QzObjectStructAnimation>("animation");
    objects.add<QzObjectPrecreated>("precreated");
    // Added under a number, while the calls above pass type names.
    objects.add<QzThumbnailObject>(39);
}
