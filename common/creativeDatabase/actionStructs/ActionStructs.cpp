/*
 * Tells two factories which struct type holds the data of which action or function. Actions are
 * entered by name or, in one case, by number; the functions of the canvas and the sticker book are
 * entered by names that begin with a dot.
 */
#include "ActionStructs.h"

#include "ColorStructs.h"
#include "ControllerStructs.h"
#include "FileStructs.h"
#include "LogicStructs.h"
#include "StructFactories.h"

void registerActionStructs() {
    auto& actions = CCreativeStructActionsFactory::instance();
    actions.add<QzInitMoodController>("initMoodController");
    actions.add<QzInitMusicLoopsController>("initMusicLoopsController");
    actions.add<QzInitJigsawPuzzleController>("initJigsawPuzzleController");
    actions.add<QzInitDressUpController>("initDressUpController");
    actions.add<QzActionStructData>("toggleVisibleLayer");  // read as "toggleVisibleLayerByName"
    actions.add<QzActionStructFunctionCall>(153);

    // What the painting canvas and the sticker book offer
    auto& functions = CDynamicSturctFactory::instance();
    // One string holds several names with a space between them, all sharing the struct type.
    functions.add<QzActionStructBase>(".paint .reset .setDelegate .setRandomColor .startPaint");
    functions.add<QzActionStructData>(".setPaintingObject");
    // The two literals join into one string, so the space that ends the first keeps
    // .setTextureImage and .stampImageOnCanvas apart.
    functions.add<QzActionStructDataFile>(
        ".setBackgroundImage .setBrushImage .setColoringImage .setFrameImage .setMask .setTextureImage "
        ".stampImageOnCanvas");
    functions.add<QzActionStructDataList>(".setActiveBackGroundLayer");
    functions.add<QzActionStructSticker>(".addSticker");
    functions.add<QzActionStructRgb>(".setBackgroundColor .setBrushColor");
    functions.add<QzActionStructValue>(".setDrawActionType .setDrawMode .setStickerBookMode");
}
