/*
 * Turns touches on the canvas into strokes, fills, rockets and sticker moves. handleTouches picks
 * out the touches that belong here, lets the page's script hear of them and then hands each to
 * began, moved or ended. began gives the finger a role in m_fingers, and the other two act by it;
 * a finger that comes later can change the roles of those already down. start and stop enclose all
 * this, and stop may run in the middle of a touch, when the script ends the game.
 */
#include "PaintingFingers.h"

#include <algorithm>

#include "Actions.h"
#include "Behavior.h"
#include "Director.h"
#include "OwnPictures.h"
#include "PaintEffects.h"
#include "Random.h"

using namespace stage;
using qzServices::GestureListener;

namespace {
// Asked anew each time, because a script can change the tool while a finger is down.
bool usesBucket() { return paintModel().getCurrentBrushMode() == eBrushModeBucket; }
bool usesFireworks() { return paintModel().getCurrentColor().name == ColorDescriptor::fireworks; }
WUPaintEngine& sharedCanvas() { return paintModel().getDefaultPaintEngine(); }
Color3 withoutAlpha(Color4 color) { return {color.r, color.g, color.b}; }

// Null when there is no name or no sprite can be made of it. For a script's brush drawLine then
// falls back on the numbered one; without that too it draws nothing.
WUPaintEngine::BrushSprite* brushOf(const std::string& file) {
    auto* brush = file.empty() ? nullptr : WUPaintEngine::BrushSprite::create(file);
    if (brush) growOwnPicture(*brush, file);
    return brush;
}
}  // namespace

PaintingFingers::PaintingFingers(PaintSceneView& view, MuteController& sounds,
                                 ShakeToPaintController& fireworks)
    : m_view(view), m_sounds(sounds), m_fireworks(fireworks) {
    m_brushStick = createOwnPicture(paintModel().brushStickSpriteName());
    // The stick is optional: without its picture the pointer stays null, and painting goes on
    // without it.
    if (!m_brushStick) return;
    m_brushStick->setPosition(50, 50);
    m_brushStick->setOpacity(0);
    view.addChild(m_brushStick.get(), 2);
}

PaintingFingers::~PaintingFingers() = default;

void PaintingFingers::start() {
    // The flag is static, so a value left from before would still hold back gestures here.
    GestureListener::m_ignoreGestures = false;
    m_listener = make<MultiTouchListener>();
    // One handler serves the four phases and tells them apart by event.phase. It holds a bare
    // this, so stop has to remove the listener before the object goes.
    m_listener->began = m_listener->moved = m_listener->ended = m_listener->cancelled =
        [this](const Touches& touches, const TouchEvent& event) { handleTouches(touches, event); };
    Dispatcher& dispatcher = Director::get().dispatcher();
    dispatcher.add(m_listener.get(), &m_view);
    dispatcher.setPriority(m_listener.get(), 1000);
}

void PaintingFingers::stop() {
    // The member is emptied before the dispatcher is called. handleTouches takes the null as the
    // sign that the game has stopped, and a second stop finds nothing to remove.
    if (m_listener) Director::get().dispatcher().remove(std::exchange(m_listener, {}).get());
    // Only with fingers down can handleTouches have left the flag set, and after this no lift will
    // come to clear it.
    if (!std::exchange(m_fingers, {}).empty()) GestureListener::m_ignoreGestures = false;
    // Sparks that still wait for a drop would call back into this object.
    m_delayed.end();
}

void PaintingFingers::setBrush(const std::string& file) { m_currentBrushType = brushOf(file); }

void PaintingFingers::setBehavior(WUX::Behavior* behavior) { m_behaviorDelegate = behavior; }

// --- Roles

void PaintingFingers::handleTouches(const Touches& touches, const TouchEvent& event) {
    Touches own;
    for (const auto& touch : touches)
        if (isForCanvas(*touch, event.phase)) own.push_back(touch);
    if (own.empty()) return;
    // Of touches that arrive together the script hears only of the first, and before anything is
    // painted.
    tellBehavior(*own.front(), event.phase);
    if (!m_listener) return;  // the script has ended the game

    for (const auto& touch : own) switch (event.phase) {
            case TouchEvent::began:
                began(*touch);
                break;
            case TouchEvent::moved:
                moved(*touch);
                break;
            default:
                ended(*touch, event.phase == TouchEvent::cancelled);
        }
    // Where there are stickers, one painting finger holds gestures back, while two zooming ones
    // let them through. Lifting the last finger clears the flag.
    if (paintModel().getStickerMgr())
        GestureListener::m_ignoreGestures = !m_fingers.empty() && !anyFinger(Role::zooms);
}

// A finger that comes down on the bar's handle moves the bar.
bool PaintingFingers::isForCanvas(const Touch& touch, TouchEvent::Phase phase) {
    // After its start a touch is judged by its finger and not by its place: a stroke goes on when
    // it slides over the menus. This also ensures that moved and ended find the id in m_fingers.
    if (phase != TouchEvent::began) return m_fingers.contains(touch.id());
    if (!m_view.isOnMenuMoveButton(touch.location())) return m_view.isTouchAboveMenus(touch.location());
    // Read before the bar is told to move, since the sound must fit the move and not the state
    // after it.
    const bool lowers = m_view.isMenuRaised();
    lowers ? m_view.lowerMenuWithDelay() : m_view.raiseMenuWithAnimation();
    m_sounds.playEffect(lowers ? "painter/color_bar_down" : "painter/color_bar_up");
    return false;
}

void PaintingFingers::tellBehavior(const Touch& touch, TouchEvent::Phase phase) {
    // Held strongly during the call, as the script may let go of the behavior while it handles the
    // touch.
    const Ptr<WUX::Behavior> behavior = m_behaviorDelegate.get();
    if (!behavior) return;
    // The script gets its points in the coordinates of the view's parent, which must exist while
    // touches arrive.
    const Node& page = *m_view.parent();
    const WUX::QzTouch where{page.toNode(touch.location()), page.toNode(touch.previousLocation()),
                             page.toNode(touch.startLocation()), touch.force(), touch.maxForce()};
    switch (phase) {
        case TouchEvent::began:
            behavior->onTouchBegan(where);
            break;
        case TouchEvent::moved:
            behavior->onTouchMoved(where);
            break;
        case TouchEvent::ended:
            behavior->onTouchEnded(where);
            break;
        case TouchEvent::cancelled:
            behavior->onTouchCancelled(where);
    }
}

bool PaintingFingers::anyFinger(Role role) const {
    return std::ranges::any_of(m_fingers, [=](const auto& finger) { return finger.second == role; });
}

void PaintingFingers::began(Touch& touch) {
    StickerMgr* stickers = paintModel().getStickerMgr();
    // Fingers left on an earlier sticker don't count, so that another sticker can be taken while
    // they are still down.
    const bool isFree = !anyFinger(Role::paints) && !anyFinger(Role::zooms);
    // The reference stays good while other roles change, because a std::map doesn't move its
    // entries. Helping is the role that remains if the next line returns.
    Role& role = m_fingers[touch.id()] = Role::helpsWithSticker;
    if (stickers && stickers->isStickerSelected()) return;
    m_view.lowerMenuWithDelay();
    if (stickers && isFree && stickers->onTouchBegan(touch)) {
        // A finger that held an earlier one has no say in this one.
        for (auto& finger : m_fingers) finger.second = Role::helpsWithSticker;
        // The loop has covered this finger too, so its own role has to be set after it.
        role = Role::holdsSticker;
        return;
    }

    // Undone in ended, once no finger paints or zooms and stamping is off.
    if (stickers) stickers->deActivateGestures();
    role = Role::paints;
    // This finger is already in the map, so a size of 2 means that one was there before it. All
    // then zoom, including the one that was painting: its stroke ends there, and its lift paints
    // nothing.
    if (m_fingers.size() > 1 && paintModel().shouldUseGestures()) {
        for (auto& finger : m_fingers) finger.second = Role::zooms;
        return;
    }
    m_touchColor = paintModel().nextBrushColor();
    if (m_brushStick) m_brushStick->setColor(withoutAlpha(m_touchColor));
    m_view.movePupils(touch.location());
}

void PaintingFingers::moved(Touch& touch) {
    const Role role = m_fingers.at(touch.id());
    // A second finger on the canvas halts the dragging; it goes on when the holder is alone again.
    if (role == Role::holdsSticker && m_fingers.size() == 1)
        paintModel().getStickerMgr()->onTouchMoved(touch);
    if (role != Role::paints) return;
    m_view.movePupils(touch.location());
    // Stamps and rockets wait for the lift, in paintAt.
    if (!m_isStamping && !usesFireworks()) paintAlong(touch.previousLocation(), touch.location());
}

void PaintingFingers::ended(Touch& touch, bool isCancelled) {
    StickerMgr* stickers = paintModel().getStickerMgr();
    // The finger is taken out first, so that anyFinger below speaks of those that remain.
    const Role role = m_fingers.extract(touch.id()).mapped();
    // The manager needs no null test here, since began gives this role only when there is one.
    if (role == Role::holdsSticker)
        return isCancelled ? stickers->onTouchCancelled(touch) : stickers->onTouchEnded(touch);
    if (role == Role::helpsWithSticker) return;

    // A cancelled touch gets no last dab, but the segments that moved has painted stay.
    if (role == Role::paints && !isCancelled) paintAt(touch.location());
    m_view.returnPupilsToBasePosition();
    if (m_brushStick) {
        m_brushStick->stopAllActions();
        m_brushStick->run(Together::create(MoveTo::create(0.5, {0, 0.5f}), FadeTo::create(0.5, 0)));
    }
    if (stickers && !m_isStamping && !anyFinger(Role::paints) && !anyFinger(Role::zooms))
        stickers->activateGestures();
}

// --- Painting. Points are those of the window.

void PaintingFingers::paintAlong(Point from, Point to) {
    WUPaintEngine& canvas = sharedCanvas();
    // A dragged bucket fills at each point it reaches, at once and without a falling drop.
    if (usesBucket()) return canvas.fillColorFrom(canvas.convertToEnginePoint(to), m_touchColor);
    if (m_brushStick) {
        // The fade from an earlier lift may still be running and would hide the stick again.
        m_brushStick->stopAllActions();
        m_brushStick->setOpacity(255);
        m_brushStick->setPosition(m_view.toNode(to));
    }
    drawLine(from, to);
    // Short steps give no sparks: from 10, 10 to 11, 11 is about 1.4 canvas points, too little,
    // while 10, 10 to 12, 10 is exactly 2 and enough.
    if (canvas.convertToEnginePoint(from).distance(canvas.convertToEnginePoint(to)) >= 2 &&
        m_view.isTouchAboveMenus(from))
        addParticlesOnPoint(from);
}

// Where a finger lifts.
void PaintingFingers::paintAt(Point point) {
    const PaintModel& model = paintModel();
    const std::string &colorName = model.getCurrentColor().name,
                      drop = usesBucket() ? model.fillAnimationSpriteName() : "";
    // An alpha of 0 marks the eraser. It has a sound of its own here and skips the painting sound
    // at the end.
    const bool erases = m_touchColor.a == 0;
    if (erases && model.shouldPlaySoundsOnTouch()) m_sounds.playEffect("sfx/eraser_sfx");
    tinsora::logEvent("paintedWithColor", usesBucket() ? "bucket mode" : "brush mode", colorName);
    // Rockets leave the method here, so nothing is drawn on the canvas and the sparks and the
    // painting sound are skipped.
    if (usesFireworks()) {
        m_view.lowerMenuWithDelay();
        return m_fireworks.touchDetected(point);
    }

    WUPaintEngine& canvas = sharedCanvas();
    const Point onCanvas = canvas.convertToEnginePoint(point);
    if (!usesBucket()) {
        // A mere tap brings no movement, so its dab is drawn here as a line from the point to
        // itself.
        drawLine(point, point);
    } else if (drop.empty() || colorName == ColorDescriptor::eraser) {
        canvas.fillColorFrom(onCanvas, m_touchColor);
    } else {
        if (Node* falling = MyAnimation::randomAnimationFallingDrop(m_view.toNode(point), drop,
                                                                    withoutAlpha(m_touchColor)))
            m_view.addChild(falling, 2);
        // The drop takes 1.1 seconds to arrive, 0.3 to grow, 0.2 to wait and 0.25 to shrink, 1.85
        // in all, so the fill follows just after it has gone. The sparks at 1.7 fall within the
        // shrinking. These times have to be changed together.
        canvas.fillAfter(1.93, onCanvas, m_touchColor);
    }

    // A stroke may end over the menus. The canvas has its paint by then or will get it, but sparks
    // and sound are left out.
    if (!m_view.isTouchAboveMenus(point)) return;
    if (drop.empty())
        addParticlesOnPoint(point);
    else
        m_delayed.after(1.7, [this, point] { addParticlesOnPoint(point); });
    if (!erases) playPaintingSound();
}

void PaintingFingers::drawLine(Point from, Point to) {
    PaintModel& model = paintModel();
    // The number names the picture, so 2 means painter/brush2.png. It comes from the brush type or
    // from the brush mode, depending on which of the two menus the model uses.
    const int number =
        model.useNewBrushTypeModal() ? model.getCurrentBrushTypeIndex() : model.getCurrentBrushMode();
    auto* brush = m_currentBrushType
                      ? m_currentBrushType.get()
                      : brushOf(tinsora::file("painter/brush" + std::to_string(number) + ".png"));
    if (!brush) return;
    const Color4 color = model.nextBrushColor();
    brush->setColor(withoutAlpha(color));
    brush->setOpacity(color.a);
    WUPaintEngine& canvas = sharedCanvas();
    canvas.drawLineWithBrush(*brush, canvas.convertToEnginePoint(from), canvas.convertToEnginePoint(to));
}

void PaintingFingers::addParticlesOnPoint(Point point) {
    if (Node* sparks = MyAnimation::randomParticles(m_view.toNode(point), paintModel().getNumOfParticles()))
        m_view.addChild(sparks, 4);
}

// Sounds in order are a tune for the brush; the bucket doesn't play it.
void PaintingFingers::playPaintingSound() {
    const PaintModel& model = paintModel();
    const int count = model.sfxSoundsCount();
    const bool inOrder = model.shouldPlaySoundsByOrder();
    // The test of count also keeps the modulo below from dividing by zero.
    if (count <= 0 || !model.shouldPlaySoundsOnTouch() || (inOrder && usesBucket())) return;
    // exchange answers the old index and stores the next: three sounds play as 0, 1, 2, 0.
    const int number = inOrder ? std::exchange(m_sfxIndex, (m_sfxIndex + 1) % count) : Random::below(count);
    m_sounds.playEffect("sfx/sfx" + std::to_string(number));
}
