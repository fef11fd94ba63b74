// "IPaintLayerComponent": the paint game as scripts drive it. A file that isn't found changes nothing.
#include "CMService.h"
#include "GameHelpers.h"
#include "PaintSceneViewController.h"
#include "qzLog.h"

using namespace stage;
using WUX::CMService;

namespace {

// Each part is held to 0 to 100 and then scaled to a byte, rounding down: 50 gives 12750 / 100 =
// 127, 100 gives 255, and 120 counts as 100. Without the clamp a larger number would wrap around
// in uint8_t.
Color3 colorOfPercents(int r, int g, int b) {
    const auto byte = [](int percent) { return uint8_t(std::clamp(percent, 0, 100) * 255 / 100); };
    return {byte(r), byte(g), byte(b)};
}

// Calls use before it returns, and only with a path that was found. A lambda passed in may
// therefore capture local variables by reference, as the one in addSticker does.
template <class Use>
void withPath(const std::string& file, const Use& use) {
    if (const std::string path = CMService::lookForFile(file); !path.empty()) use(path);
}

}  // namespace

// --- The canvas

void PaintSceneViewController::setMask(const std::string& file) {
    withPath(file, [](const auto& path) { paintModel().getDefaultPaintEngine().setMaskImageName(path); });
}

void PaintSceneViewController::setTexture(const std::string& file) {
    withPath(file,
             [](const auto& path) { paintModel().getDefaultPaintEngine().setTextureWithFileName(path); });
}

void PaintSceneViewController::setBackgroundColor(int r, int g, int b) {
    paintModel().setBackgroundColor(colorOfPercents(r, g, b));
}

void PaintSceneViewController::setBackgroundImage(const std::string& file) {
    withPath(file, [](const auto& path) { paintModel().setBackgroundImage(Image::fromFile(path)); });
}

void PaintSceneViewController::setImageRectangle(float x1, float y1, float x2, float y2,
                                                 bool keepProportions) {
    // The corners are percentages. The centre stays in percent while the size becomes a share of
    // one: corners 20, 10 and 80, 50 give the centre 50, 30 and the size 0.6, 0.4. The second
    // corner must have the larger numbers, or the size turns negative.
    m_imageRectPosition = {(x1 + x2) / 2, (y1 + y2) / 2};
    m_imageRectSize = Point{x2 - x1, y2 - y1} / 100;
    // The smaller share then counts for both sides, around the same centre: 0.6 by 0.4 becomes 0.4
    // by 0.4.
    if (keepProportions)
        m_imageRectSize.x = m_imageRectSize.y = std::min(m_imageRectSize.x, m_imageRectSize.y);
    m_imageIsFitted = !keepProportions;
}

// Reads the rectangle as it stands now. A later setImageRectangle doesn't move this picture, but
// it holds for each setImage after it.
void PaintSceneViewController::setImage(const std::string& file) {
    withPath(file, [this](const auto& path) {
        paintModel().getDefaultPaintEngine().setImageNamedScaled(path, m_imageRectSize, m_imageRectPosition,
                                                                 m_imageIsFitted);
        paintModel().forgetDrawing();
        // Comes last, when engine and model have changed, so that the view doesn't show the state
        // from before.
        m_view->showDrawing();
    });
}

void PaintSceneViewController::resetPainting() { paintModel().resetPainting(); }

// Goes further than resetPainting: drawing, texture, background colour and brush are set anew too.
// The image rectangle, the palette's place and the stamping that scripts have chosen stay as they
// are.
void PaintSceneViewController::resetAll() {
    PaintModel& model = paintModel();
    model.resetPainting();
    model.removeDrawing();
    model.getDefaultPaintEngine().finishReset();
    model.getDefaultPaintEngine().setTextureWithFileName("");
    model.setBackgroundColor({});
    m_view->showDrawing();
    m_fingers->setBrush("");
}

// --- Tools

void PaintSceneViewController::changeToBrush() {
    const PaintModel& model = paintModel();
    // The bucket is itself a brush mode, so coming from it the size used before has to be fetched
    // from the model. A brush already in use keeps its mode.
    chooseTool(eActiveButtonBrush,
               model.isBrushInUse() ? model.getCurrentBrushMode() : model.getPreviouslySelectedBrushMode());
}

void PaintSceneViewController::changeToBucket() {
    if (!m_currentOpenBaseModal) chooseTool(eActiveButtonBucket, eBrushModeBucket);
}

// Only the brush depends on the file being found; stamping is set in either case.
void PaintSceneViewController::setBrushType(const std::string& file, bool stamp) {
    withPath(file, [this](const std::string& path) { m_fingers->setBrush(path); });
    m_fingers->setStamping(stamp);
}

// Names are compared exactly, and an unknown one leaves the mode alone. As the bucket is a mode
// too, choosing a size also ends filling.
void PaintSceneViewController::setBrushSize(const std::string& name) {
    if (name == "small") paintModel().setCurrentBrushMode(eBrushModeSmall);
    if (name == "medium") paintModel().setCurrentBrushMode(eBrushModeMedium);
    if (name == "large") paintModel().setCurrentBrushMode(eBrushModeLarge);
}

// --- Colours

void PaintSceneViewController::setColorByName(const std::string& name) {
    paintModel().setCurrentColorByName(name);
}

void PaintSceneViewController::setColorByTag(int index) {
    // The order matters: the model is asked to change the colour only when no modal is open and
    // the game hasn't left. Past this line the shake controller is still there to be used.
    if (m_currentOpenBaseModal || m_hasLeft || !paintModel().setCurrentColorIndex(index)) return;
    m_shakeToPaintController->removeShakeToPaintPopup();
    setFireworksActive(paintModel().getCurrentColor().name == ColorDescriptor::fireworks);
    if (m_fireworksActive) m_shakeToPaintController->showShakeToPaintPopup();
}

void PaintSceneViewController::setModeToFireWorks() {
    // The flag follows only when the model has accepted the colour. PaintingFingers goes by the
    // colour's name when it fires rockets, so the two have to agree.
    if (paintModel().setCurrentColorByName(ColorDescriptor::fireworks)) setFireworksActive(true);
}

void PaintSceneViewController::setCustomColor(int r, int g, int b) {
    // The custom colour must be the current one before it gets its new value. Where the model has
    // none, neither the model's custom value nor the view is touched.
    if (!paintModel().setCurrentColorByName(ColorDescriptor::custom)) return;
    paintModel().setCurrentCustomBrushColor(colorOfPercents(r, g, b));
    m_view->showCustomBrushColor();
}

void PaintSceneViewController::setColorSelectionModalScaleAndLocation(float scale, float x, float y) {
    m_colorModalScale = scale;
    m_colorModalLocation = percentageToLocation({x, y});
}

void PaintSceneViewController::openColorSelectionModal() {
    // An index of 0 or more means that there is a custom colour for the palette to change.
    if (paintModel().colorIndexOf(ColorDescriptor::custom) >= 0)
        openPallate(m_colorModalScale, m_colorModalLocation);
    setColorToCustom();
}

// --- Stickers; without any in the configuration these do nothing

void PaintSceneViewController::addSticker(const std::string& file) {
    if (StickerMgr* stickers = paintModel().getStickerMgr())
        withPath(file, [&](const auto& path) { stickers->addSticker(path); });
}

void PaintSceneViewController::addSticker(const std::string& file, const std::string& sound) {
    // A sound that isn't found is only logged, and the sticker is still added; a missing picture
    // ends the call. The manager gets both names as the script gave them, while the overload
    // without a sound hands over the path that was found.
    if (!sound.empty() && CMService::lookForFile(sound).empty())
        qzPrint("Wrong sound path: %s", sound.c_str());
    if (CMService::lookForFile(file).empty())
        return qzPrint("Missing or wrong sticker path:\"%s\"", file.c_str());
    if (StickerMgr* stickers = paintModel().getStickerMgr()) stickers->addSticker(file, sound);
}

void PaintSceneViewController::setIdleAnimationTime(int seconds) {
    if (StickerMgr* stickers = paintModel().getStickerMgr()) stickers->setIdleAnimationTime(seconds);
}

// The numbers are passed on as they came, unlike the palette's place, which is converted to points
// in this file.
void PaintSceneViewController::setTrashShowPercentageLocationAndArea(float x, float y, float width,
                                                                     float height) {
    if (StickerMgr* stickers = paintModel().getStickerMgr())
        stickers->setTrashShowPercentageLocationAndArea({x, y}, {width, height});
}
