/*
 * Runs the paint canvas of a page: it takes strokes from fingers or from content, passes them to
 * the engine's canvas, and lets the page be zoomed and panned. Fingers come in through the touch
 * methods and content through startPaint() and paint(); both end in doPaint(from, to), which fills
 * or draws with the brush. canvas() can be null, so each use is guarded. onEntryFinished() sets up
 * the timer, the listener and the gestures, and onLeaveStage() ends the gestures and the scope.
 * The time of the first finger separates the page's setup from what the child does, so that a
 * restored creation isn't overwritten by the setup.
 */
#include "PaintMgr.h"

#include <algorithm>

#include "ActionInfo.h"
#include "Actions.h"
#include "BreadCrumbs.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "DocumentsFile.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "IParticlesSystemProvider.h"
#include "ITouchPointProvider.h"
#include "PostNotification.h"
#include "QZSimpleAudioEngine.h"
#include "Random.h"
#include "qzLog.h"

using namespace stage;
using Interfaces = CQZActionsInterfaces;
using qzServices::GestureRecognizer;
using WUX::CMService;

namespace {
// 100 becomes 255 and 50 becomes 127. The step through int makes larger values wrap round, as a
// float that doesn't fit a byte has no defined conversion.
uint8_t byteOf(float percentage) { return static_cast<uint8_t>(static_cast<int>(percentage * 255 / 100)); }

// Answers whether the name stands for another file than the path did.
bool changePath(std::string& path, const std::string& name) {
    const std::string found = CMService::lookForFile(name);
    if (found.empty() && !name.empty()) qzLog(6, "QZ", "the canvas can't find the picture %s", name.c_str());
    // A name that isn't found empties the path, which counts as a change if there was one before.
    // An empty name does the same without a log line.
    return std::exchange(path, found) != found;
}
}  // namespace

Color4 PaintMgr::colorOf(float red, float green, float blue, float alpha) {
    // Limited first, so that 120 percent gives 255 here instead of wrapping round.
    const auto part = [](float percentage) { return byteOf(std::clamp(percentage, 0.f, 100.f)); };
    return {part(red), part(green), part(blue), part(alpha)};
}

bool PaintMgr::init(QzPaint& object, bool withPaintEngine) {
    BreadCrumbLog("Paint", "createEngineNode", __FILE__, __LINE__);
    if (!Layer::init()) return false;
    m_object = &object;
    const Point low = percentageToLocation({object.bottomLeftX.getFloat(), object.bottomLeftY.getFloat()});
    const Point high = percentageToLocation({object.bottomRightX.getFloat(), object.topLeftY.getFloat()});
    m_paintArea = {low.x, low.y, high.x - low.x, high.y - low.y};

    m_stickerEngine = StickerEngine::create(withPaintEngine);
    addChild(m_stickerEngine.get());
    if (canvas()) canvas()->setCanvasPaintArea(m_paintArea);
    // Here the opacity counts in percent, and only the low byte stays: the usual 255 gives 138.
    setBackgroundColor({0, 0, 0, byteOf(static_cast<float>(object.opacity.getInt()))});
    m_stickerEngine->setBackgroundImage(object.image.getStringSafely(0));
    m_stickerEngine->setFrameImage(object.image.getStringSafely(1));
    return true;
}

void PaintMgr::onEntryFinished() {
    Layer::onEntryFinished();
    if (!m_object) return;
    m_scope.every(0, [this](float passed) {
        const IContentController* book = Interfaces::ms_pContentController;
        // Held at 0 while the page turns, so it tells how long the page has been still.
        m_secondsSinceTurn = book && book->getInTransition() ? 0 : m_secondsSinceTurn + passed;
    });
    const Ptr<TouchListener> anyFinger = make<TouchListener>();
    // It only notes the time; returning false leaves the touch to the others.
    anyFinger->began = [this](Touch&, const TouchEvent&) {
        // The page doesn't hear them yet; frames may add up to a little less. Those that came together with the one
        // that has loaded this layer don't count either.
        constexpr float deafSeconds = float(IContentController::touchDelay) - 0.01f;
        if (!m_firstFinger && m_secondsSinceTurn > deafSeconds) m_firstFinger = Clock::monotonic();
        return false;
    };
    Dispatcher& dispatcher = Director::get().dispatcher();
    dispatcher.add(anyFinger.get(), this);
    dispatcher.setPriority(anyFinger.get(), INT_MIN);
    m_zoomIn.path = m_object->zoomInSoundFile.getString();
    m_zoomOut.path = m_object->zoomOutSoundFile.getString();

    const bool pinches = m_object->listenToPinchGesture.getBool(),
               pans = m_object->listenToPanGesture.getBool();
    const bool rotates = m_object->listenToRotateGesture.getBool();
    if (!pinches && !pans && !rotates) return;
    GestureRecognizer& recognizer = GestureRecognizer::Instance();
    if (pinches) recognizer.listen(*this, Gesture::pinch);
    if (pans) recognizer.listen(*this, Gesture::pan, m_object->panMinTouch.getInt(), false);
    if (rotates) recognizer.listen(*this, Gesture::rotate);
    if (m_object->listenToTapGesture.getBool()) recognizer.listen(*this, Gesture::tap);
}

void PaintMgr::onLeaveStage() {
    Layer::onLeaveStage();
    // The recognizer is shared and outlives this layer, so it must not keep it as a listener.
    GestureRecognizer::Instance().stop(*this);
    m_scope.end();
}

void PaintMgr::playSound(const std::string& name) { m_scope.playEffect(name); }

// --- For content

void PaintMgr::setTextureImage(const std::string& name) {
    if (changePath(m_textureImagePath, name) && canvas())
        canvas()->setTextureWithFileName(m_textureImagePath);
}

void PaintMgr::setColoringImage(const std::string& name) {
    if (changePath(m_coloringImagePath, name) && canvas()) canvas()->setImageNamed(m_coloringImagePath);
}

// Only the path is kept, as doPaint() makes a new brush sprite from it for each piece of a stroke.
void PaintMgr::setBrushImage(const std::string& name) { changePath(m_brushImagePath, name); }

void PaintMgr::setMask(const std::string& name) {
    changePath(m_maskPath, name);
    // Unlike the texture and the outlines, the mask is handed on even if its path is the same as
    // before.
    if (canvas()) canvas()->setMaskImageName(m_maskPath);
}

void PaintMgr::stampImageOnCanvas(const std::string& name) {
    const std::string path = CMService::lookForFile(name);
    if (path.empty())
        return qzLog(6, "QZ", "Can't stamp image on canvas. The following path doesn't exist - %s",
                     name.c_str());
    if (canvas()) canvas()->restoreCanvasFromFile(path);
}

void PaintMgr::setBrushColor(Color4 color) {
    // Otherwise the next stroke would take a random colour instead of this one.
    m_randomColorMode = false;
    m_brushColor = color;
}

void PaintMgr::setBackgroundColor(Color4 color) {
    m_stickerEngine->setOpacity(color.a);
    m_stickerEngine->setColor({color.r, color.g, color.b});
}

void PaintMgr::resetPainting() {
    BreadCrumbLog("Paint", "reset", __FILE__, __LINE__);
    m_stickerEngine->resetPainting();
}

void PaintMgr::startPaint() {
    BreadCrumbLog("Paint", "startPaint", __FILE__, __LINE__);
    // paint() draws from this point, so without it a new stroke would be joined to the end of the
    // last one.
    if (const ITouchPointProvider* touch = Interfaces::ms_pTouchPointProvider)
        m_lastPaintPoint = m_stickerEngine->toNode(touch->getTouchBeganPoint());
}

void PaintMgr::paint(QzObject* caller) {
    Point point;
    if (m_paintingObject) {
        const Node* brush = caller ? caller->getEngineNode() : nullptr;
        const IGraphicInteface* engine = Interfaces::ms_pGraphicInteface;
        const Node* page = engine ? engine->getMainLayer() : nullptr;
        if (!brush || !page) return;
        // The calling object is the brush here: its position is taken through the window into the
        // main layer.
        point = page->toNode(brush->parentToWorld() * brush->position());
    } else if (const ITouchPointProvider* touch = Interfaces::ms_pTouchPointProvider) {
        point = m_stickerEngine->toNode(touch->getTouchMovedPoint());
    }
    // The last point moves on even outside the area. A stroke that goes from A inside to B outside
    // and C inside is drawn from B to C, not from A.
    const Point from = std::exchange(m_lastPaintPoint, point);
    if (!m_paintArea.contains(point)) return;
    chooseRandomFill();
    if (m_paintOnTouch || m_paintingObject) doPaint(from, point);
}

const StickerBookFile* PaintMgr::creationToKeep(const ActionInfo& call) const {
    // What counts is when the page started the call, not when it arrives. If the first finger came
    // at 5.0, a call started at 3.0 is still setup even when it runs at 6.0; one started at 5.5
    // isn't, nor is a later one without a start time. For setup calls the creation is returned,
    // and canvasFunction() then skips those whose value its file tells.
    const bool isSetup = !m_firstFinger || (call.startedByPage && *call.startedByPage < *m_firstFinger);
    return m_creation && isSetup ? &*m_creation : nullptr;
}

void PaintMgr::keepPainting() {
    if (canvas()) canvas()->callOffReset();
}

// --- For the record

void PaintMgr::restore(const StickerBookFile& file) {
    if (file.isCreation) m_creation = file;
    if (!canvas()) return;
    // What the file doesn't tell is cleared, not left as it was.
    setMask(file.mask.value_or(""));
    setColoringImage(file.outlines.value_or(""));
    // Before the painting is opened, as a reset still under way could otherwise wipe it.
    canvas()->finishReset();
    if (!file.canvas.empty()) canvas()->openPainting(CMService::lookForFile(file.canvas));
}

bool PaintMgr::savePictures(const std::string& folder, StickerBookFile& file) const {
    // Without a canvas there is nothing to save, which is no failure.
    if (!canvas()) return true;
    const std::string painting = freePath(folder + "/canvas.png");
    // The names are kept without their directory; restore() finds the files again through
    // lookForFile().
    file.canvas = removeDirectoryPrefix(painting);
    file.outlines = removeDirectoryPrefix(m_coloringImagePath);
    file.mask = removeDirectoryPrefix(m_maskPath);
    return canvas()->saveWholePainting(painting);
}

// --- Fingers

bool PaintMgr::onTouchBegan(Touch& touch, const TouchEvent&) {
    if (!m_paintArea.contains(toNode(touch))) return false;
    // A finger that lifts elsewhere isn't always reported, but its touch dies.
    std::erase_if(m_fingers, [&](const auto& finger) { return !finger || finger == &touch; });
    // Cleared only when no earlier finger is left. With one finger allowed, a second one stops the
    // painting, and it stays stopped when that one lifts and another comes; once all have lifted,
    // the next touch paints again.
    m_hadTooManyFingers &= !m_fingers.empty();
    m_fingers.emplace_back(&touch);
    m_hadTooManyFingers |= m_fingers.size() > m_maxPaintTouches;
    chooseRandomFill();
    if (m_paintOnTouch) doPaint(touch, true);
    return true;
}

void PaintMgr::onTouchMoved(Touch& touch, const TouchEvent&) {
    if (fillsOncePerTouch()) return;
    doPaint(touch, false);
    addRandomParticlesOnPoint(toNode(touch));
}

void PaintMgr::onTouchEnded(Touch& touch, const TouchEvent&) {
    std::erase(m_fingers, &touch);
    // The last piece is still drawn though the finger is off the list, because doPaint() asks the
    // flag and not the list.
    if (!fillsOncePerTouch()) doPaint(touch, false);
}

void PaintMgr::onTouchCancelled(Touch&, const TouchEvent&) { m_fingers.clear(); }

void PaintMgr::doPaint(const Touch& touch, bool isBegin) {
    if (m_brushImagePath.empty() || m_hadTooManyFingers) return;
    const Point to = m_stickerEngine->toNode(touch);
    // A stroke begins with both ends at the same point, which makes a dot. The points are
    // converted to the engine's space, so they lie under the finger at any zoom.
    doPaint(isBegin ? to : m_stickerEngine->toNode(touch.previousLocation()), to);
}

void PaintMgr::doPaint(Point from, Point to) {
    if (!canvas()) return;
    // A fill needs only the end point. Its random colour is already in m_brushColor, put there by
    // chooseRandomFill().
    if (m_drawActionType != 0) return canvas()->fillColorFrom(to, m_brushColor);
    auto* brush = m_brushImagePath.empty() ? nullptr : WUPaintEngine::BrushSprite::create(m_brushImagePath);
    if (!brush) return;
    const Color4 color = m_randomColorMode ? m_randomColor.drift() : m_brushColor;
    brush->setColor({color.r, color.g, color.b});
    brush->setOpacity(color.a);
    // A discrete brush gets no way to cover, so it leaves single prints instead of a line.
    canvas()->drawLineWithBrush(*brush, m_isDiscrete ? to : from, to);
}

void PaintMgr::chooseRandomFill() {
    // Set directly, as setBrushColor() would end the random mode.
    if (m_drawActionType == 1 && m_randomColorMode) m_brushColor = m_randomColor.leap();
}

void PaintMgr::addRandomParticlesOnPoint(Point point) {
    const int files = m_object ? static_cast<int>(m_object->particlesPlistFiles.getStringListSize()) : 0;
    // One move in five brings particles: the 5th, the 10th and so on. The count comes first in the
    // condition, so it goes on even when there are no files.
    if (++m_moves % 5 != 0 || files == 0 || !Interfaces::ms_pParticlesSystemProvider) return;
    const std::string path =
        CMService::lookForFile(m_object->particlesPlistFiles.getStringSafely(Random::below(files)));
    if (path.empty()) return;
    auto* particles = dynamic_cast<ParticleSystem*>(
        Interfaces::ms_pParticlesSystemProvider->produceParticleSystem(nullptr, path, false));
    if (!particles) return;
    particles->removeWhenFinished = true;
    particles->setPosition(point);
    // A system that never finishes by itself is removed after four seconds.
    particles->run(Sequence::create(Delay::create(4), RemoveSelf::create()));
    addChild(particles);
}

// --- Zoom

const QzLayer* PaintMgr::getGestureLayer() const { return m_object ? m_object->m_pLayer.get() : nullptr; }

void PaintMgr::pinchGestureStarted() { m_pinchStartScale = m_stickerEngine->scale(); }

void PaintMgr::onPinch(float scale, Point) {
    const float limited = std::clamp(m_pinchStartScale * scale, 1.f, 3.f), now = m_stickerEngine->scale();
    // Close to 1 it snaps back to the plain size. From a start of 1, a pinch of 1.04 gives 1; from
    // a start of 2, a pinch of 2 would give 4 and is held at 3.
    const float wanted = limited < 1.05f ? 1 : limited;
    if (wanted != now) playZoomSound(wanted > now ? m_zoomIn : m_zoomOut);
    m_stickerEngine->setScale(wanted);
    // A smaller scale leaves less room, so the old position has to be limited again.
    moveCanvasTo(m_stickerEngine->position());
}

void PaintMgr::playZoomSound(ZoomSound& sound) {
    // A pinch reports many small changes; the sound isn't started again until it has played to its
    // end.
    if (sound.path.empty() || Clock::monotonic() < sound.endsAt) return;
    sound.endsAt = Clock::monotonic() + audio().getFileDuration(sound.path);
    playSound(sound.path);
}

void PaintMgr::panGestureStarted() { m_panStartPosition = m_stickerEngine->position(); }

void PaintMgr::onPan(Point way) { moveCanvasTo(panned(*this, m_panStartPosition, way)); }

// The fingers' way is one of the window, in which the page may be scaled.
Point PaintMgr::panned(const Node& space, Point start, Point way) {
    return space.toNode(space.toWorld(start) + Point{way.x, -way.y});
}

// As far as it still covers its area.
void PaintMgr::moveCanvasTo(Point position) {
    // In a window of 1000 by 800 a scale of 2 allows 500 to either side and 320 up or down; at 1
    // the canvas is held at the origin. The scale must not be below 1, which onPinch() sees to, or
    // the limits would cross.
    const Point reach = percentageToLocation({50, 40}) * (m_stickerEngine->scale() - 1);
    m_stickerEngine->setPosition(std::clamp(position.x, -reach.x, reach.x),
                                 std::clamp(position.y, -reach.y, reach.y));
}

void PaintMgr::onTap() {
    const std::string name = m_object ? m_object->tapGestureNotificationId.getString() : "";
    if (!name.empty()) postNotification(name, m_object.get());
}
