/*
 * Lets the stickers of a book be picked up, dragged, pinched, turned and thrown away, on top of
 * the canvas that PaintMgr runs. Touches, slider drags and gestures all work on one selection:
 * pick fills it, drag moves it with the finger, drop and letGo end the finger's hold, and
 * clearSelection empties it. Outside the deletion area it outlives the finger while a gesture on
 * the sticker goes on. Creating a sticker or throwing one away also updates a counter variable
 * named after the book. Loading and saving shift the stickers by the offset between painting and
 * page, in opposite directions.
 */
#include "StickerBookMgr.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <numbers>

#include "Actions.h"
#include "CMService.h"
#include "CVarsContainer.h"
#include "DocumentsFile.h"
#include "ForEachLayer.h"
#include "GameHelpers.h"
#include "Numbers.h"
#include "PostNotification.h"
#include "Proportions.h"
#include "StickerBookSliders.h"
#include "Texture2DMutable.h"
#include "Units.h"
#include "qzLog.h"

using namespace stage;
using WUX::CMService;

namespace {
// The picture of a photo sticker, which goes with its creation or when the next save has its own.
bool isSavedPhoto(const std::filesystem::path& path) {
    // Tells them by the numbered names that savePictures gives: "3.png" in the documents is such a
    // photo, "cat.png" isn't. The number itself isn't used.
    int index;
    return path.string().starts_with(CMService::getDocumentsDir() + "/") && path.extension() == ".png" &&
           readNumber(path.stem().string(), index);
}

// From a place on the saved painting to that on the page, which has its middle there but may have another size.
// Around a small picture in the middle of the page an author has placed stickers by the page.
Point fromPainting(const StickerBookFile& file, Size page) {
    // A child's painting of 960 by 640 on a page of 1024 by 768 gives 32, 64. A painting larger
    // than the page gives a negative offset.
    if (file.canvas.empty()) return {};
    const Size painting = Image::size(CMService::lookForFile(file.canvas));
    const bool isSmall = painting.width < page.width && painting.height < page.height;
    if (painting.width <= 0 || (isSmall && !file.isCreation)) return {};
    return Point{page.width - painting.width, page.height - painting.height} / 2;
}
}  // namespace

bool StickerBookMgr::init(QzStickerBook& book) {
    if (!PaintMgr::init(book, book.enablePaint.getBool())) return false;
    m_book = &book;
    m_paintOnTouch = false;
    m_maxPaintTouches = 1;
    // Has to be set before the first count, which writes to the variable of this name. A book with
    // the id "zoo" counts in "zoo_stickersCounter".
    m_counterName = book.id.getString() + "_stickersCounter";
    countStickers();
    return true;
}

void StickerBookMgr::onEntryFinished() {
    PaintMgr::onEntryFinished();
    countStickers();  // again: the page that has just left may have been this one
    setDelegate();
}

void StickerBookMgr::onLeaveStage() {
    PaintMgr::onLeaveStage();
    clearSelection();
    // Only the variable goes to 0. The stickers stay, and onEntryFinished counts them anew.
    WUX::variables().setVar(m_counterName, 0);
}

// The book is held weakly; once it is gone, no sound is played and notify posts nothing.
void StickerBookMgr::play(const CBaseString QzStickerBook::*sound) {
    if (m_book) playSound((m_book.get()->*sound).getString());
}

void StickerBookMgr::notify(const CBaseString QzStickerBook::*notification) const {
    const std::string name = m_book ? (m_book.get()->*notification).getString() : "";
    if (!name.empty()) postNotification(name);
}

// --- For content

void StickerBookMgr::setStickerMode(bool on) {
    // Setting the mode that is already on keeps a held sticker, but m_fingers is cleared either
    // way.
    if (on != m_isStickerMode) clearSelection();
    m_isStickerMode = on;
    m_fingers.clear();
}

// An empty name is ignored here, whereas restore hands even "" to the engine.
void StickerBookMgr::setBackgroundImage(const std::string& name) {
    if (!name.empty()) stickerEngine().setBackgroundImage(name);
}

void StickerBookMgr::setFrameImage(const std::string& name) {
    if (!CMService::lookForFile(name).empty()) stickerEngine().toggleFrameImage(name);
}

void StickerBookMgr::addSticker(const std::string& image, const std::string& sound, Point from,
                                float height) {
    Sticker* sticker = m_book ? createSticker(image, sound) : nullptr;
    if (!sticker) return;
    constexpr float seconds = 0.5f;
    sticker->setPosition(stickerEngine().toNode(from));
    sticker->setScale(0.5f, 0.5f * height);
    sticker->setOpacity(0);
    const Point to = stickerEngine().toNode(Qz2Engine::point(m_book->stickerFinalPosition));
    sticker->run(Together::create(MoveTo::create(seconds, to), ScaleTo::create(seconds, 1, height),
                                  FadeIn::create(seconds)));
}

// Finds just the sliders that are in the current scene at this moment, so it has to be called
// again for any that appear later.
void StickerBookMgr::setDelegate() {
    forEachLayer(CCreativeStructHelper::getCurrentScene(), [this](const QzLayer& layer) {
        for (const auto& object : layer.m_childObjects)
            if (auto* slider = dynamic_cast<QzStickerBookDraggableSlider*>(object.get()))
                slider->setDelegate(this);
    });
}

// The selection goes first, since it owns a share of its sticker and would keep it alive. The
// count comes last, to see what the reset has left.
void StickerBookMgr::resetPainting() {
    clearSelection();
    PaintMgr::resetPainting();
    countStickers();
}

// --- The stickers

std::vector<Sticker*> StickerBookMgr::stickers() const {
    // The engine still holds a sticker that shrinks after being thrown away, hence the flag. These
    // are plain pointers, good only while something else keeps the stickers.
    std::vector<Sticker*> all;
    for (const auto& node : stickerEngine().stickers())
        if (auto* sticker = dynamic_cast<Sticker*>(node.get()); sticker && !sticker->isThrownAway)
            all.push_back(sticker);
    return all;
}

void StickerBookMgr::countStickers() const {
    WUX::variables().setVar(m_counterName, static_cast<float>(stickers().size()));
}

void StickerBookMgr::add(Sticker& sticker) {
    stickerEngine().addSticker(&sticker);
    countStickers();
}

Sticker* StickerBookMgr::createSticker(const std::string& image, const std::string& sound) {
    const std::string path = CMService::lookForFile(image);
    if (path.empty()) return nullptr;
    const bool isPhoto = isSavedPhoto(path);
    Sticker* sticker = isPhoto ? createPooled<Sticker>(Texture2DMutable::create(Image::fromFile(path)))
                               : createPooled<Sticker>(path);
    if (!sticker) return nullptr;
    // The empty name makes savePictures draw the photo into a file again instead of naming the one
    // it came from.
    sticker->image = isPhoto ? "" : image;
    sticker->sound = sound;
    add(*sticker);
    return sticker;
}

// What the file doesn't tell about background and frame stays as it is. Stickers are added in the
// order of the file, and one whose picture can't be found is left out.
void StickerBookMgr::restore(const StickerBookFile& file) {
    StickerEngine& engine = stickerEngine();
    if (file.background) engine.setBackgroundImage(*file.background);
    if (file.frame) engine.setFrameImage(*file.frame);
    PaintMgr::restore(file);
    const Point moved = fromPainting(file, engine.contentSize());
    for (const StickerBookFile::Sticker& saved : file.stickers)
        if (Sticker* sticker = createSticker(saved.image, saved.sound)) {
            sticker->setPosition(Point{saved.positionX, saved.positionY} + moved);
            sticker->setRotation(saved.rotate);
            sticker->setScale(saved.scaleX, saved.scaleY);
            // savePictures writes 1 or 0; any other number counts as not flipped.
            sticker->setFlipX(saved.flipX == 1);
        }
}

// On false the record is only partly filled: background and frame are set, and some stickers may
// be in it.
bool StickerBookMgr::savePictures(const std::string& folder, StickerBookFile& file) const {
    const StickerEngine& engine = stickerEngine();
    file.background = removeDirectoryPrefix(engine.backgroundImagePath());
    file.frame = removeDirectoryPrefix(engine.frameImagePath());
    if (!PaintMgr::savePictures(folder, file)) return false;

    // Measured after PaintMgr has saved, because fromPainting looks up the painting that the
    // record names. Taking the offset away undoes what restore adds: with 32, 64 a sticker at 132,
    // 164 is saved at 100, 100.
    const Point moved = fromPainting(file, engine.contentSize());
    for (const Sticker* sticker : stickers()) {
        std::string image = sticker->image;
        if (image.empty()) {
            // The number is how many stickers the record holds so far, so a photo that comes third
            // asks for "2.png".
            image = freePath(folder + "/" + std::to_string(file.stickers.size()) + ".png");
            if (!sticker->savePicture(image)) {
                qzLog(6, "QZ", "StickBookMgr::addDataToXml - failed to save layer to file - %s",
                      image.c_str());
                return false;
            }
        }
        const Point place = sticker->position() - moved;
        file.stickers.push_back({removeDirectoryPrefix(image), sticker->sound, sticker->flipX() ? 1.f : 0.f,
                                 place.x, place.y, sticker->rotation(), sticker->scaleX(),
                                 sticker->scaleY()});
    }
    return true;
}

// --- Fingers. Whoever hears a notification may clear the selection, or take the book off the page.

bool StickerBookMgr::onTouchBegan(Touch& touch, const TouchEvent& event) {
    if (!m_selection.finger) letGo();  // it may have lifted where the book doesn't hear of it
    // While a sticker is selected, a further finger can't pick another one and goes to PaintMgr.
    if (!m_isStickerMode || m_selection.sticker) return PaintMgr::onTouchBegan(touch, event);
    auto* sticker = dynamic_cast<Sticker*>(stickerEngine().stickerTouched(touch));
    if (sticker) pick(*sticker, touch);
    return sticker;
}

void StickerBookMgr::onTouchMoved(Touch& touch, const TouchEvent& event) {
    if (!m_isStickerMode) return PaintMgr::onTouchMoved(touch, event);
    drag(touch);
}

void StickerBookMgr::onTouchEnded(Touch& touch, const TouchEvent& event) {
    if (!m_isStickerMode) return PaintMgr::onTouchEnded(touch, event);
    if (!isHeldBy(touch)) return;
    // Follows the finger to where it lifted, without turning the picture. During a pan the gesture
    // has placed the sticker, and the finger mustn't pull it away.
    if (!isOnSticker(Gesture::pan)) moveStickerTo(stickerEngine().toNode(touch) + m_selection.grip, false);
    // The sound is chosen before drop, which may empty the selection and with it the sticker and
    // isTap.
    if (m_selection.isTap)
        playSound(m_selection.sticker->sound);
    else
        play(&QzStickerBook::stickerReleaseSound);
    drop(touch);
    notify(&QzStickerBook::stickerDroppedNotification);
}

void StickerBookMgr::onTouchCancelled(Touch& touch, const TouchEvent& event) {
    letGo();
    PaintMgr::onTouchCancelled(touch, event);
}

// Clears the old selection before filling the new one, because clearing also switches
// m_ignoreGestures off. The start values are taken here too, so that gestureCancelled has
// something to go back to for a gesture that never began.
void StickerBookMgr::pick(Sticker& sticker, Touch& touch) {
    clearSelection();
    m_selection.sticker = &sticker;
    m_selection.finger = &touch;
    // Keeps the sticker from jumping to the finger: held at 200, 100 and standing at 210, 130, it
    // has a grip of 10, 30 and goes to 260, 130 when the finger is at 250, 100.
    m_selection.grip = sticker.position() - stickerEngine().toNode(touch);
    m_selection.startScale = {sticker.scaleX(), sticker.scaleY()};
    m_selection.startPosition = sticker.position();
    m_selection.startRotation = sticker.rotation();
    m_ignoreGestures = true;
    m_canvasGestures.clear();
    stickerEngine().addSticker(&sticker);
    sticker.setGlowing(true);
    play(&QzStickerBook::stickerPickSound);
    notify(&QzStickerBook::stickerPickedUpNotification);
}

void StickerBookMgr::drag(const Touch& touch) {
    if (!isHeldBy(touch)) return;
    const Point target = stickerEngine().toNode(touch) + m_selection.grip;
    // A small tremble neither moves the sticker nor spoils the tap. Once the finger has gone
    // further, coming back doesn't make it a tap again.
    if (target.distance(m_selection.startPosition) > xPercentageToPoint(1)) m_selection.isTap = false;
    if (!m_selection.isTap && !isOnSticker(Gesture::pan)) moveStickerTo(target, true);
    const bool isTrash = isInDeletionArea(touch);
    // Marked before the notification, since a listener may empty the selection.
    m_selection.sticker->markAsTrash(isTrash);
    if (isTrash) notify(&QzStickerBook::deletionAreaTouchMovedNotification);
}

// It stays between the book's corners, but for as much of its size as the friction allows.
void StickerBookMgr::moveStickerTo(Point target, bool turns) {
    if (!m_book) return;
    Sticker& sticker = *m_selection.sticker;
    const Size size = sticker.boundingBox().size();
    // For a sticker 100 wide, a friction of 0.5 adds nothing, so its position may reach the edge
    // itself; 0 stops it 50 before the edge, and 1 lets it go 50 beyond.
    const Point beyond = Point{size.width, size.height} * (m_book->stickerBarrierFriction.getFloat() - 0.5f);
    const Point low = percentageToLocation({std::max(m_book->bottomLeftX.getFloat(), 0.f),
                                            std::max(m_book->bottomLeftY.getFloat(), 0.f)}) -
                      beyond;
    const Point high = percentageToLocation({std::min(m_book->bottomRightX.getFloat(), 100.f),
                                             std::min(m_book->topLeftY.getFloat(), 100.f)}) +
                       beyond;
    // Measured to the wanted place, not the limited one, so a sticker stopped at an edge still
    // turns towards the finger. Tiny steps don't turn it, or it would flicker.
    const float way = target.x - sticker.position().x;
    if (turns && std::abs(way) > xPercentageToPoint(0.1f)) sticker.faceRight(way > 0);
    // A large sticker in a small book can make low exceed high, which std::clamp doesn't allow.
    // With low 300 and high 200, a target of 250 gives 300 and one of 400 gives 200.
    sticker.setPosition(target.x < low.x ? low.x : std::min(target.x, high.x),
                        target.y < low.y ? low.y : std::min(target.y, high.y));
}

// The finger's place decides, not the sticker's, in percent of the parent. Without a book or a
// parent there is no such area.
bool StickerBookMgr::isInDeletionArea(const Touch& touch) const {
    if (!m_book || !parent()) return false;
    const Rect area{m_book->deletionAreaX.getFloat(), m_book->deletionAreaY.getFloat(),
                    m_book->deletionAreaWidth.getFloat(), m_book->deletionAreaHeight.getFloat()};
    return area.contains(locationToPercentage(parent()->toNode(touch)));
}

// The finger that holds the sticker lifts here.
void StickerBookMgr::drop(const Touch& touch) {
    if (!isInDeletionArea(touch)) return letGo();
    // A share of its own, as the notification and clearSelection both may let the selection's go.
    const Ptr<Sticker> sticker = m_selection.sticker;
    notify(&QzStickerBook::deletionAreaTouchEndedNotification);
    clearSelection();
    // Has to follow clearSelection, which takes the dark colour away.
    sticker->markAsTrash(true);
    // Set before the count, so the sticker no longer counts while it shrinks. Its other actions
    // are stopped so that they don't work against the removal.
    sticker->isThrownAway = true;
    sticker->stopAllActions();
    stickerEngine().removeStickerAnimation(*sticker);
    play(&QzStickerBook::garbageSound);
    countStickers();
}

// With gestures still on the sticker the selection stays, and gestureEnded comes back here after
// the last of them.
void StickerBookMgr::letGo() {
    m_selection.finger = nullptr;
    if (m_selection.sticker) m_selection.sticker->markAsTrash(false);
    if (m_selection.gestures.empty()) clearSelection();
}

void StickerBookMgr::clearSelection() {
    // Emptied before the sticker is touched, while the local copy keeps it alive to the end. With
    // nothing selected the rest is skipped, so calling this again does no harm.
    const Selection was = std::exchange(m_selection, {});
    if (!was.sticker) return;
    was.sticker->markAsTrash(false);
    was.sticker->setGlowing(false);
    m_ignoreGestures = false;
}

// --- From its sliders

// Nothing for an item that the slider doesn't list.
StickerBookSupplies::Offer StickerBookMgr::offerOf(const MenuItem& item) const {
    // A negative tag turns into a huge index and fails the check below.
    const auto index = static_cast<size_t>(item.tag());
    if (!m_book || index >= m_book->m_stickerAttributes.size()) return {};
    return m_book->m_stickerAttributes[index];
}

void StickerBookMgr::itemSelected(MenuItem& item) {
    const auto [image, sound] = offerOf(item);
    addSticker(image, sound, item.parentToWorld() * item.position(), OstrelMacros::roundingOfHeight(&item));
}

void StickerBookMgr::itemDragBegan(MenuItem& item, Touch& touch) {
    const auto [image, sound] = offerOf(item);
    Sticker* sticker = createSticker(image, sound);
    if (!sticker) return;
    constexpr float seconds = 0.1f;
    sticker->setPosition(stickerEngine().toNode(touch));
    // Starts at half the item's scale, and ScaleBy doubles it: an item at 0.8 gives 0.4, then 0.8.
    sticker->setScale(item.scaleX() / 2, item.scaleY() / 2 * OstrelMacros::roundingOfHeight(item.parent()));
    sticker->setOpacity(0);
    sticker->run(Together::create(ScaleBy::create(seconds, 2), FadeIn::create(seconds)));
    // Comes after the sticker is placed, because the grip is taken from its position. From here on
    // the slider's touch is handled like one on the page.
    pick(*sticker, touch);
}

void StickerBookMgr::itemDragEnded(MenuItem&, Touch& touch) {
    drag(touch);
    // Asked again after drag, whose notification may have led a listener to clear the selection.
    if (!isHeldBy(touch)) return;
    play(&QzStickerBook::stickerReleaseSound);
    drop(touch);
}

// --- Gestures. Each belongs to what it began on: the sticker, the canvas, or nothing.

bool StickerBookMgr::startOnSticker(Gesture gesture) {
    if (m_selection.sticker)
        m_selection.gestures.insert(gesture);
    else if (m_book && !m_book->disableGestureOnCanvas.getBool())
        m_canvasGestures.insert(gesture);
    return isOnSticker(gesture);
}

void StickerBookMgr::pinchGestureStarted() {
    if (!startOnSticker(Gesture::pinch)) return PaintMgr::pinchGestureStarted();
    m_selection.startScale = {m_selection.sticker->scaleX(), m_selection.sticker->scaleY()};
}

void StickerBookMgr::onPinch(float scale, Point focus) {
    if (isOnCanvas(Gesture::pinch)) PaintMgr::onPinch(scale, focus);
    if (!isOnSticker(Gesture::pinch) || !m_book) return;
    const Point start = m_selection.startScale;
    // The limits apply to the width, and the height follows in proportion. From 1 by 1.2, a pinch
    // of 2 with a maximum of 1.5 gives 1.5 by 1.8. If the limits cross, the minimum wins.
    const float width = std::max(std::min(start.x * scale, m_book->maxStickerScale.getFloat()),
                                 m_book->minStickerScale.getFloat());
    m_selection.sticker->setScale(width, width * start.y / start.x);
}

void StickerBookMgr::panGestureStarted() {
    if (!startOnSticker(Gesture::pan)) return PaintMgr::panGestureStarted();
    m_selection.startPosition = m_selection.sticker->position();
}

void StickerBookMgr::onPan(Point way) {
    if (isOnCanvas(Gesture::pan)) PaintMgr::onPan(way);
    if (!isOnSticker(Gesture::pan)) return;
    // Lifting the finger after a pan then plays the release sound, not the sticker's own.
    m_selection.isTap = false;
    moveStickerTo(panned(stickerEngine(), m_selection.startPosition, way), true);
}

void StickerBookMgr::rotateGestureStarted() {
    if (startOnSticker(Gesture::rotate)) m_selection.startRotation = m_selection.sticker->rotation();
}

// The angle counts from the start of the gesture, not from the last call: a sticker that began at
// 30 degrees stands at 120 after half of pi.
void StickerBookMgr::onRotation(float radians) {
    if (isOnSticker(Gesture::rotate))
        m_selection.sticker->setRotation(m_selection.startRotation +
                                         radians * 180 / std::numbers::pi_v<float>);
}

void StickerBookMgr::gestureEnded(Gesture gesture) {
    PaintMgr::gestureEnded(gesture);
    m_canvasGestures.erase(gesture);
    if (!m_selection.gestures.erase(gesture)) return;
    if (const Touch* finger = m_selection.finger.get()) {
        // The pan has moved the sticker away from the finger, so the old grip would make it jump
        // at the next drag.
        if (gesture == Gesture::pan)  // the finger goes on from here
            m_selection.grip = m_selection.sticker->position() - stickerEngine().toNode(*finger);
        return;
    }
    letGo();
    // Posted only if letGo has really emptied the selection, that is, after the last gesture.
    if (!m_selection.sticker) notify(&QzStickerBook::stickerDroppedNotification);
}

void StickerBookMgr::gestureCancelled(Gesture gesture) {
    PaintMgr::gestureEnded(gesture);
    m_canvasGestures.erase(gesture);
    if (!m_selection.gestures.erase(gesture)) return;
    if (!m_selection.finger) letGo();
    Sticker* sticker = m_selection.sticker.get();
    // letGo may just have emptied the selection, and the start values with it; the sticker then
    // stays as it is. Otherwise all three values are put back, whichever gesture was cancelled.
    if (!sticker) return;
    sticker->setRotation(m_selection.startRotation);
    sticker->setPosition(m_selection.startPosition);
    sticker->setScale(m_selection.startScale.x, m_selection.startScale.y);
}
