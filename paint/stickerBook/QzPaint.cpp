#include "QzPaint.h"

#include "CanvasFunction.h"
#include "ColorStructs.h"
#include "DataStructs.h"
#include "PaintMgr.h"

using namespace stage;

namespace {
using TFuncData = IFuncCallInterface::TFuncData;

TFuncData withFile(const char* description, void (PaintMgr::*set)(const std::string&)) {
    return canvasFunction<PaintMgr, QzActionStructData>(
        description, [set](PaintMgr& canvas, auto& call, auto) { (canvas.*set)(call.data.getString()); });
}

TFuncData withNumber(const char* description, void (PaintMgr::*set)(int)) {
    return canvasFunction<PaintMgr, QzActionStructValue>(
        description, [set](PaintMgr& canvas, auto& call, auto) { (canvas.*set)(call.intValue.getInt()); });
}

TFuncData withColor(void (PaintMgr::*set)(Color4)) {
    const std::string gap = " <br />" + std::string(46, ' ');
    const std::string range = " possible values 0 - 100",
                      channel = "Percentage defualt value 0" + range + gap;
    return canvasFunction<PaintMgr, QzActionStructRgb>(
        "qzRed" + channel + "qzGreen" + channel + "qzBlue" + channel + "qzAlphaPercentage defualt value 100" +
            range,
        [set](PaintMgr& canvas, auto& call, auto) {
            (canvas.*set)(PaintMgr::colorOf(call.redPercentage.getInt(), call.greenPercentage.getInt(),
                                            call.bluePercentage.getInt(), call.alphaPercentage.getInt()));
        });
}

TFuncData withoutData(void (PaintMgr::*run)()) {
    return canvasFunction<PaintMgr, QzActionStructBase>(
        "No data needed", [run](PaintMgr& canvas, auto&, auto) { (canvas.*run)(); });
}

TFuncData withCaller(void (PaintMgr::*run)(QzObject*)) {
    return canvasFunction<PaintMgr, QzActionStructBase>(
        "No data needed", [run](PaintMgr& canvas, auto&, QzObject* caller) { (canvas.*run)(caller); });
}
}  // namespace

const IFuncCallInterface::Functions& QzPaint::functions() const {
    static const Functions all{
        {"setTextureImage", withFile("qzData (Texture image path)", &PaintMgr::setTextureImage)},
        {"setColoringImage", withFile("qzData (Coloring page image path)", &PaintMgr::setColoringImage)},
        {"setBrushImage", withFile("qzData (Brush image path)", &PaintMgr::setBrushImage)},
        {"setMask", withFile("qzData (Mask image path)", &PaintMgr::setMask)},
        {"stampImageOnCanvas", withFile("qzData (Image path)", &PaintMgr::stampImageOnCanvas)},
        {"setDrawActionType",
         withNumber("qzIntValue (0 - DrawLine / 1- Fill)", &PaintMgr::setDrawActionType)},
        {"setDrawMode", withNumber("qzIntValue (0 - Continues / 1- Discrete)", &PaintMgr::setDrawMode)},
        {"setBrushColor", withColor(&PaintMgr::setBrushColor)},
        {"setBackgroundColor", withColor(&PaintMgr::setBackgroundColor)},
        {"setRandomColor", withoutData(&PaintMgr::setRandomColor)},
        {"reset", withoutData(&PaintMgr::resetPainting)},
        {"startPaint", withoutData(&PaintMgr::startPaint)},
        {"paint", withCaller(&PaintMgr::paint)},
        {"setPaintingObject", withCaller(&PaintMgr::setPaintingObject)},
    };
    return all;
}

PaintMgr* QzPaint::paintMgr() const { return dynamic_cast<PaintMgr*>(getEngineNode()); }

Node* QzPaint::createEngineNode(QzLayer*) { return createPooled<PaintMgr>(*this, true); }

bool QzPaint::handleTouchBegan(Touch& touch, const TouchEvent& event) {
    return paintMgr() && paintMgr()->onTouchBegan(touch, event);
}

void QzPaint::handleTouchMoved(Touch& touch, const TouchEvent& event) {
    if (paintMgr()) paintMgr()->onTouchMoved(touch, event);
}

void QzPaint::handleTouchEnded(Touch& touch, const TouchEvent& event) {
    if (paintMgr()) paintMgr()->onTouchEnded(touch, event);
}

void QzPaint::handleTouchCancelled(Touch& touch, const TouchEvent& event) {
    if (paintMgr()) paintMgr()->onTouchCancelled(touch, event);
}
