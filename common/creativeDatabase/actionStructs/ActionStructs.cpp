#include "ActionStructs.h"

#include "ColorStructs.h"
#include "ControllerStructs.h"
#include "DataStructs.h"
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
    functions.add<QzActionStructBase>(".paint .reset .setDelegate .setRandomColor .startPaint");
    functions.add<QzActionStructData>(
        ".setBackgroundImage .setBrushImage .setColoringImage .setFrameImage .setMask .setPaintingObject "
        ".setTextureImage .stampImageOnCanvas");
    functions.add<QzActionStructDataList>(".addSticker .setActiveBackGroundLayer");
    functions.add<QzActionStructRgb>(".setBackgroundColor .setBrushColor");
    functions.add<QzActionStructValue>(".setDrawActionType .setDrawMode .setStickerBookMode");
}
