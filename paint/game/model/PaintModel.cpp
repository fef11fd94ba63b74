/*
 * Keeps the chosen marker, texture, brush and mode, and passes changes of the painting on to one
 * paint engine. The setters store the new state first, then update the engine, then notify, so
 * that listeners find everything in place. Loading a drawing puts outlines, mask and base picture
 * into the engine, and a flag remembers whether the background came with the drawing or was set
 * separately.
 */
#include "PaintModel.h"

#include <algorithm>

#include "CMService.h"
#include "NotificationCenter.h"
#include "PaintResources.h"
#include "qzLog.h"

using namespace stage;

namespace {
PaintModel* theModel = nullptr;  // not destroyed at the exit: the engine has gone by then
}  // namespace

PaintModel& PaintModel::sharedModel() {
    if (!theModel) theModel = new PaintModel;
    return *theModel;
}

// The pointer is cleared before the delete, and the next sharedModel() builds a new model.
// References taken earlier are invalid from here on.
void PaintModel::forget() { delete std::exchange(theModel, nullptr); }

PaintModel::PaintModel() {
    // −1 means that no marker is chosen. An index outside the list is refused by the setter, which
    // leaves the default 0.
    if (getInitalColorIndex() == -1)
        _currentColorIndex = -1;
    else if (isPlayable())
        setCurrentColorIndex(getInitalColorIndex());
    _magicColor.leap();
    if (!getStickersArray().empty()) _stickerMgr = createPooled<StickerMgr>();
    // With stickers the canvas is the one inside the sticker manager, so that both work on the
    // same painting; the manager must therefore be made first.
    _paintEngine = _stickerMgr ? _stickerMgr->getStickerEngine().getPaintEngine() : WUPaintEngine::create();
}

// --- Colours

bool PaintModel::setCurrentColorIndex(int index) {
    // The cast refuses negative numbers too, so −1 can come only from the constructor: once a
    // marker is chosen, one stays chosen.
    if (size_t(index) >= getBrushColorsArray().size()) {
        qzLog(6, "QZ", "paint game: there is no brush colour %d", index);
        return false;
    }
    _currentColorIndex = index;
    return true;
}

bool PaintModel::setCurrentColorByName(const std::string& name) {
    const int index = colorIndexOf(name);
    if (index < 0) qzLog(6, "QZ", "paint game: there is no brush colour \"%s\"", name.c_str());
    return index >= 0 && setCurrentColorIndex(index);
}

const ColorDescriptor& PaintModel::getCurrentColor() const {
    // While no marker is chosen, the first one stands in. The list must not be empty, which
    // isPlayable() tells.
    return getBrushColorsArray()[size_t(std::max(_currentColorIndex, 0))];
}

Color4 PaintModel::nextBrushColor() {
    const ColorDescriptor& current = getCurrentColor();
    const Color3 custom = _currentCustomBrushColor;
    if (current.name == ColorDescriptor::custom) return {custom.r, custom.g, custom.b, 255};
    if (current.name == ColorDescriptor::eraser) return {0, 0, 0, 0};
    if (!current.isMagic()) return current.color;
    // The mode is read directly, so among the stickers a magic colour drifts, as with a brush.
    return _currentBrushMode == eBrushModeBucket ? _magicColor.leap() : _magicColor.drift();
}

// --- Tools

const TextureDescriptor& PaintModel::getCurrentBrushTexture() const {
    return getTexturesArray()[size_t(_currentBrushTextureIndex)];
}

void PaintModel::setCurrentBrushTextureIndex(int index) {
    // Stored before the path is built, because getCurrentBrushTexture() reads it. The index isn't
    // checked and must be a position in the list of textures.
    _currentBrushTextureIndex = index;
    _paintEngine->setTextureWithFileName(
        tinsora::find("painter/textures/" + getCurrentBrushTexture().name + "_texture.png"));
    WUX::NotificationCenter::sharedNotificationCenter().post(textureChangedNotification);
}

void PaintModel::setCurrentBrushTypeIndex(int index) {
    // A new brush type starts with the small size. The remembered size is left alone, as this
    // doesn't go through setCurrentBrushMode.
    _currentBrushMode = eBrushModeSmall;
    _currentBrushTypeIndex = index;
    WUX::NotificationCenter::sharedNotificationCenter().post(brushTypeChangedNotification);
}

eBrushMode PaintModel::getCurrentBrushMode() const {
    return _currentBrushMode == eBrushModeStickers ? _previouslySelectedBrushMode : _currentBrushMode;
}

void PaintModel::setCurrentBrushMode(eBrushMode mode) {
    // Must run before the assignment, since isBrushInUse() looks at the old mode. From medium to
    // stickers, medium is remembered; from there to the bucket it stays, so neither of those two
    // is ever remembered.
    if (mode != _currentBrushMode && isBrushInUse()) _previouslySelectedBrushMode = _currentBrushMode;
    _currentBrushMode = mode;
}

// --- The painting

void PaintModel::resetPainting() {
    _stickerMgr ? _stickerMgr->resetPainting() : _paintEngine->resetPainting();
}

void PaintModel::setBackgroundImage(Image image) {
    _paintEngine->setBackgroundImage(std::move(image));
    // A background counts as set separately until loadDrawing says otherwise.
    _backgroundIsOfDrawing = false;
}

void PaintModel::setBackgroundColor(Color3 color) {
    setBackgroundImage({});
    _paintEngine->setColor(color);
}

bool PaintModel::loadDrawing(int index, int page) {
    // Checked before anything is touched, so a refused category leaves the present drawing as it
    // is.
    if (size_t(index) >= getDrawingCategoriesArray().size()) {
        qzLog(6, "QZ", "paint game: there is no drawing category %d", index);
        return false;
    }
    const DrawingCategoryDescriptor& category = getDrawingCategoriesArray()[size_t(index)];
    const std::string outlines = tinsora::find(category.fileOf(page, ".png"));
    const bool isOwn = WUX::CMService::isOwnFile(outlines);
    // The centre is worked out for the window with an own file and for the book's page with the
    // others.
    const Size drawnFor = isOwn ? Director::get().winSize() : tinsora::bookPage();
    _paintEngine->setImageNamed(outlines, {tinsora::outlinesScale, tinsora::outlinesScale},
                                tinsora::place({50, 55.5f}, drawnFor), isOwn);
    _paintEngine->setMaskImageName(tinsora::find(category.fileOf(page, "_Mask.png")));
    const std::string base = tinsora::find(category.fileOf(page, "_Base.jpg"));
    // Without a base picture an empty image is set, which also takes away the background of the
    // drawing before.
    setBackgroundImage(base.empty() ? Image() : Image::fromFile(base));
    // Has to follow setBackgroundImage, which resets the flag.
    _backgroundIsOfDrawing = true;
    _drawing = {&category, page};
    return true;
}

void PaintModel::removeDrawing() {
    _paintEngine->setImageNamed("");
    _paintEngine->setMaskImageName("");
    // A colour or picture set after the drawing was loaded has cleared the flag and stays.
    if (_backgroundIsOfDrawing) setBackgroundImage({});
    forgetDrawing();
}
