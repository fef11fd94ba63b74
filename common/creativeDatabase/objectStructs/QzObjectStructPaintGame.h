/*
 * Holds the settings of a paint game as data: numbers, images, places, sounds and particle files,
 * each tied to its owner by a key and a descriptor. Some descriptors are declared here and the
 * others come in through QzObject.h. Behaviour is limited to two overrides, for the resource list
 * and the appearance. Members are constructed in the order of their lines, after the base class,
 * so each can use *this as a base object but not the members below it.
 */
#pragma once

#include "QzObject.h"

// As an inline variable a descriptor is one object for the whole program, however many sources
// include this header; with constexpr alone each source would have its own, at its own address.
inline constexpr MemberClass CInitialColorIndex{
    "the index of the color to start painting with.", 0, {0, 200}};
inline constexpr MemberClass CStickerMargin{"The gap between stickers", 0, {0, 100}};
inline constexpr MemberClass CPencilTapSound{"sound for clicking on one of the pencil (paint game)"};
inline constexpr MemberClass CStickerTapSound{"sound for clicking on one of the stickers (paint game)"};
inline constexpr MemberClass CTrashAnimation{"sound for the trash animation (paint game)"};
inline constexpr MemberClass CPaletteStickerReplaceSound{
    "sound for the layer replacement between color palette and stickers (paint game)"};

// The colouring game of a book, or the designer that colours a piece of clothing: pages, palette, brushes,
// stickers and the buttons around them. Sizes and places are percentages of the window.
class QzObjectStructPaintGame : public Declared<QzObjectStructPaintGame, QzObject> {
public:
    // With the defaults the dialog takes 80 percent of the width and 65 of the height: 800 by 520
    // in a window of 1000 by 800.
    CBaseInt selectionDialogWidth{*this, "qzSelectionDialogWidth", CSelectionDialogWidth, 80, Check};
    CBaseInt selectionDialogHeight{*this, "qzSelectionDialogHeight", CSelectionDialogHeight, 65, Check};
    CBaseInt initialColorIndex{*this, "qzInitialColorIndex", CInitialColorIndex, 0, Check};
    CBaseFloat stickerMargin{*this, "qzStickerMargin", CStickerMargin, 2.5, Check};
    CBaseFloat backgroundMusicVolume{*this, "qzBackgroundMusicVolume", CBackgroundMusicVolume, 1, Check};
    // The image members share the descriptor CImages, so the key is what tells them apart. It is
    // written separately from the C++ name, and renaming a member doesn't change what content has
    // to write.
    CMultipleItem gameBackgroundImage{*this, "qzGameBackgroundImage", CImages, File};
    CMultipleItem gameCloseButtonImage{*this, "qzGameCloseButtonImage", CImages, File};
    CMultipleItem gameStartButton{*this, "qzGameStartButton", CImages, File};
    // The buttons for trash, page selection, share and gallery have four images: normal and pressed, for each
    // of two places.
    CMultipleItem trashButtonImage{*this, "qzTrashButtonImage", CImages, File};
    CMultipleItem coloringModeButtonImage{*this, "qzColoringModeButtonImage", CImages, File};
    CMultipleItem stickerModeButtonImage{*this, "qzStickerModeButtonImage", CImages, File};
    CMultipleItem brushButtonImage{*this, "qzBrushButtonImage", CImages, File};
    CMultipleItem brushImage{*this, "qzBrushImage", CImages, File};  // "Continuous" is an attribute of each
    CMultipleItem brushImageClicked{*this, "qzBrushImageClicked", CImages, File};
    CMultipleItem imagesSelectionButtonImage{*this, "qzImagesSelectionButtonImage", CImages, File};
    CMultipleItem imagesSelectionDialogImage{*this, "qzImagesSelectionDialogImage", CImages, File};
    CMultipleItem scrollUpArrowImage{*this, "qzScrollUpArrowImage", CImages, File};
    CMultipleItem scrollDownArrowImage{*this, "qzScrollDownArrowImage", CImages, File};
    CMultipleItem stickerImage{*this, "qzStickerImage", CImages, File};
    CMultipleItem coloringPageImage{*this, "qzColoringPageImage", CImages, File};
    CMultipleItem pencilImage{*this, "qzPencilImage", CImages, File};
    CMultipleItem imagesSelectionCloseButtonImage{*this, "qzImagesSelectionCloseButtonImage", CImages, File};
    CMultipleItem eraserImage{*this, "qzEraserImage", CImages, File};
    CMultipleItem shareImage{*this, "qzShareImage", CImages, File};
    CMultipleItem thumbnailFrame{*this, "qzThumbnailFrame", CImages, File};
    CMultipleItem backImage{*this, "qzBackImage", CImages, File};
    CMultipleItem settingsButtonImage{*this, "qzSettingsButtonImage", CImages, File};
    CMultipleItem imagesSelectionLeftArrowImage{*this, "qzImagesSelectionLeftArrowImage", CImages, File};
    CMultipleItem imagesSelectionRightArrowImage{*this, "qzImagesSelectionRightArrowImage", CImages, File};
    CMultipleItem saveToGalleryButtonImage{*this, "qzSaveToGalleryButtonImage", CImages, File};
    CMultipleItem saveToGalleryImage{*this, "qzSaveToGalleryImage", CImages, File};
    CMultipleItem eraserBrush{*this, "qzEraserBrush", CImages, File};
    CMultipleItem fillBrush{*this, "qzFillBrush", CImages, File};
    CMultipleItem saveDesignButtonImage{*this, "qzSaveDesignButtonImage", CImages, File};
    CBaseXYPos gameCloseButtonPosition{*this, "qzGameCloseButtonPosition", CGameCloseButtonPos};
    CBaseXYPos imagesSelectionDialogPosition{
        *this, "qzImagesSelectionDialogPosition", CImagesSelectionDialogPosition, {50, 57}};
    CBaseXYPos imagesSelectionCloseButtonPosition{*this, "qzImagesSelectionCloseButtonPosition",
                                                  CImagesSelectionCloseButtonPosition};
    // The default lies near the corner opposite the origin, 5 percent from one edge and 6 from the
    // other; in a window of 1000 by 800 that is 950 and 752.
    CBaseXYPos saveDesignButtonPosition{*this, "qzSaveDesignButtonPosition", CPosition, {95, 94}, Check};
    // The empty default names no file, so a game whose content says nothing of a sound has no name
    // to play; code that plays one has to expect this.
    CBaseString gameOpenSound{*this, "qzGameOpenSound", CGameOpenSound, "", File};
    CBaseString gameCloseSound{*this, "qzGameCloseSound", CGameCloseSound, "", File};
    CBaseString buttonTapSound{*this, "qzButtonTapSound", CButtonTapSound, "", File};
    CBaseString pencilTapSound{*this, "qzPencilTapSound", CPencilTapSound, "", File};
    CBaseString arrowTapSound{*this, "qzArrowTapSound", CArrowTapSound, "", File};
    CBaseString selectionDialogEnterSound{*this, "qzSelectionDialogEnterSound", CSelectionDialogEnterSound,
                                          "", File};
    CBaseString trashAnimationSound{*this, "qzTrashAnimationSound", CTrashAnimation, "", File};
    CBaseString paletteStickerReplaceSound{*this, "qzPaletteStickerReplaceSound", CPaletteStickerReplaceSound,
                                           "", File};
    CBaseString stickerTapSound{*this, "qzStickerTapSound", CStickerTapSound, "", File};
    CBaseString backgroundMusicFile{*this, "qzBackgroundMusicFile", CBackgroundMusicFile, "", File};
    // Filling and drawing share a descriptor but not a value: setting this key leaves
    // touchMoveParticle at its own default.
    CBaseString touchParticle{*this, "qzTouchParticle", CParticlesPlist, "", File};          // when filling
    CBaseString touchMoveParticle{*this, "qzTouchMoveParticle", CParticlesPlist, "", File};  // when drawing
    CMultipleItem coloringPageThumbnail{*this, "qzColoringPageThumbnail", CImages, File};

    // The dialog's files are named in the code and not by members, so content can't replace them
    // through a key of this class.
    void AddResourcesToList(FileList& files) const override;  // and the dialog that asks before erasing
    Appearance appearance() const override { return {.hasNode = false}; }
};
