/*
 * Loops move between slider and targets in three ways: a tap on a menu item, a drag out of the
 * slider, and a pan of a loop that is already placed. Both kinds of drag fill m_drag,
 * handleLoopMoved tracks the target under it, and handleMusicLoopDropped decides where the loop
 * ends up. Placing and removing go through snapLoopToTarget and removeLoopFromStage, which keep
 * the links between loop and target, the placement history and the sound in step. Pans and pinches
 * act on the loop that onTouchBegan found, so it must run first.
 */
#include <algorithm>

#include "CreativeStructInterface.h"
#include "Director.h"
#include "MusicLoopsController.h"
#include "Touch.h"
#include "View.h"
#include "qzLog.h"

// How taps, drags and pinches bring loops onto targets and off them.

using namespace stage;

namespace MusicLoopsGame {

// --- The slider

MusicLoop* MusicLoopsController::getMusicLoopByMenuItem(const MenuItem& item) {
    for (auto& [id, loop] : m_player.loops)
        if (loop.menuItemTag == item.tag()) return &loop;
    qzLog(6, "QZ", "%s: no music loop has the menu item %d", name().c_str(), item.tag());
    return nullptr;
}

// Onto the first free target, or in place of the loop that has been on the stage longest.
void MusicLoopsController::itemSelected(MenuItem& item) {
    qzPrint("menu item selected");
    MusicLoop* loop = m_recordScreenOpen ? nullptr : getMusicLoopByMenuItem(item);
    if (!loop) return;
    // Ends a drag that is still going on, which may place or remove this very loop. Whether it
    // sits on a target is therefore asked only afterwards.
    breakOffDrag();
    m_currentLoop = loop;
    if (loop->musicLoopsTarget) return removeLoopFromStage(*loop);
    if (m_targets.empty()) return qzLog(6, "QZ", "%s has no targets", name().c_str());

    const auto free = std::ranges::find(m_targets, nullptr, &MusicLoopsTarget::musicLoop);
    // With no target free, each holds a loop, and the history lists them in the order they came.
    // If A, B and C fill three targets, D takes the place of A, and B is the next to go.
    MusicLoopsTarget& target =
        free != m_targets.end() ? *free : *m_placementHistory.front()->musicLoopsTarget;
    if (MusicLoop* oldest = target.musicLoop) {
        qzPrint("remove the last selected music loop %s and put the new one instead %s ", oldest->id.c_str(),
                loop->id.c_str());
        removeLoopFromStage(*oldest);
    }
    snapLoopToTarget(*loop, target);
    if (loop->isCustom) handleCustomLoopAddedToScene(*loop);
}

void MusicLoopsController::itemDragBegan(MenuItem& item, Touch&) {
    qzPrint("menu item drag began item:%d", item.tag());
    MusicLoop* loop = m_recordScreenOpen || m_pinchActive ? nullptr : getMusicLoopByMenuItem(item);
    if (!loop) return;
    breakOffDrag();
    m_drag.loop = m_currentLoop = loop;
    // Tells the two kinds of drag apart: only the menu item's events move and drop this one, and
    // the pan leaves it alone.
    m_drag.fromSlider = true;
    loop->showUsed(true);
    qzPrint("target began address:%p", static_cast<void*>(loop->object.get()));
    tell(*loop, "dragBegan");
}

void MusicLoopsController::itemDragMoved(MenuItem& item, Touch& touch) {
    const Point finger = touch.location();
    qzPrint("menu item drag Moved item:%d, touchX:%f touchY:%f", item.tag(), finger.x, finger.y);
    Node* node = m_drag.fromSlider && !m_pinchActive ? m_drag.loop->node() : nullptr;
    if (!node) return;
    // The finger is in world coordinates, so it is taken back into the parent's space before the
    // node can follow it.
    node->setPosition(node->parentToWorld().inverted() * finger);
    handleLoopMoved(*m_drag.loop);
}

void MusicLoopsController::itemDragEnded(MenuItem& item, Touch&) {
    qzPrint("menu item drag ended item:%d", item.tag());
    // Dropping or breaking off a drag empties m_drag, so a late end event for it does nothing.
    if (m_drag.fromSlider) handleMusicLoopDropped();
}

void MusicLoopsController::handleTouchCancelled(Touch&, const TouchEvent&) {
    if (m_drag.fromSlider) breakOffDrag();
}

// --- Loops on the stage

bool MusicLoopsController::onTouchBegan(const Touch& touch) {
    qzPrint("on onTouchBegan");
    // Forgets the loop of the last touch, so that a refused touch leaves nothing for a tap, pan or
    // pinch to act on.
    m_currentLoop = nullptr;
    m_touchStartPosition.reset();
    const Point finger = touch.location();
    if (m_recordScreenOpen ||
        !m_activeArea.contains(Director::get().view().toFrame({finger.x, finger.y, 0, 0}).origin()))
        return false;
    for (auto& [id, loop] : m_player.loops) {
        const Node* node = loop.node();
        // The first loop under the finger ends the search, even one without a target. That one
        // isn't picked up, and m_currentLoop stays null.
        if (!node || !node->boundingBox().contains(node->parentToWorld().inverted() * finger)) continue;
        if (loop.musicLoopsTarget) {
            m_currentLoop = &loop;
            m_touchStartPosition = node->position();
        }
        break;
    }
    // A touch on the slider is refused, unless a placed loop lies under the finger.
    return m_currentLoop || !isOnSlider(finger);
}

bool MusicLoopsController::isOnSlider(Point finger) const {
    const Node* menu = m_slider ? m_slider->getEngineNode() : nullptr;
    return menu && menu->shown() && menu->contains(finger);
}

void MusicLoopsController::panGestureStarted() {
    m_panActive = true;
    // The start position is set only along with m_currentLoop, and breakOffDrag resets it, so
    // testing it is enough to know that there is a loop to drag. It dates from the touch, before
    // the pan was recognised.
    if (m_touchStartPosition && !m_drag.loop) m_drag = {m_currentLoop, false, *m_touchStartPosition};
}

void MusicLoopsController::onPan(Point way) {
    qzPrint("on pan");
    Node* node = m_drag.loop && !m_drag.fromSlider ? m_drag.loop->node() : nullptr;
    if (!node) return;
    keepGesturesFromOthers(true);
    // The way is counted from the start of the pan, with y down. On a page scaled by 2, a way of
    // 40, 30 becomes 20, 15, and a loop that started at 100, 100 goes to 120, 85.
    if (const Node* page = node->parent() ? node->parent()->parent() : nullptr)
        way = {way.x / page->scaleX(), way.y / page->scaleY()};
    node->setPosition(m_drag.start + Point{way.x, -way.y});
    handleLoopMoved(*m_drag.loop);
}

void MusicLoopsController::pinchGestureStarted() {
    const Node* node = m_currentLoop ? m_currentLoop->node() : nullptr;
    if (!node) return;
    keepGesturesFromOthers(true);
    m_pinchActive = true;
    // Sizes during the pinch are worked out from this one.
    m_pinchStartScale = node->scale();
}

void MusicLoopsController::onPinch(float scale, Point focus) {
    constexpr float reach = 0.5f;  // from the object's own size, and from the target's volume
    qzPrint("Pinch gesture recognized, scale: %f x:%f y:%f", scale, focus.x, focus.y);
    Node* node = m_pinchActive && m_currentLoop ? m_currentLoop->node() : nullptr;
    if (!node) return;
    // Kept between 0.5 and 1.5: a loop that starts at 1 and is pinched by 1.8 stops at 1.5. The
    // volume's limits lie around its default instead, so a default of 0.75 allows 0.25 to 1.25.
    m_currentLoop->object->setScale(std::clamp(m_pinchStartScale * scale, 1 - reach, 1 + reach));
    MusicLoop& loop = *m_currentLoop;
    loop.volume = std::clamp(loop.volume * scale, loop.defaultVolume - reach, loop.defaultVolume + reach);
    LoopsPlayer::refreshLoopVolume(loop);
}

void MusicLoopsController::onTap() {
    // While isTapping is set, further taps on the loop are ignored.
    if (!m_currentLoop || m_currentLoop->isTapping || m_recordScreenOpen || m_drag.loop || m_panActive ||
        m_pinchActive)
        return;
    qzPrint("Handle tapping on MusicLoop");
    m_currentLoop->isTapping = true;
    tell(*m_currentLoop, "onMusicLoopTapped");
}

void MusicLoopsController::gestureEnded(Gesture gesture) {
    qzPrint("gesture ended");
    if (gesture == Gesture::pinch) m_pinchActive = false;
    if (gesture == Gesture::pan) {
        m_panActive = false;
        // A drag from the slider is left to itemDragEnded, which drops it.
        if (!m_drag.fromSlider) handleMusicLoopDropped();
    }
    keepGesturesFromOthers(false);
    GestureListener::gestureEnded(gesture);
}

void MusicLoopsController::gestureCancelled(Gesture gesture) {
    // This empties m_drag, so the drop inside gestureEnded finds no loop and the drag isn't ended
    // twice.
    if (gesture == Gesture::pan && !m_drag.fromSlider) breakOffDrag();
    gestureEnded(gesture);
}

void MusicLoopsController::keepGesturesFromOthers(bool keep) {
    // Letting go counts only if this controller had taken the gestures before. Otherwise
    // m_ignoreGestures stays as it is.
    if (std::exchange(m_keepsGestures, keep) || keep) m_ignoreGestures = keep;
}

// --- Hovering and dropping

void MusicLoopsController::handleLoopMoved(MusicLoop& loop) {
    const auto isOver = [&](const MusicLoopsTarget& target) {
        return m_creative.checkCollision(loop.object.get(), target.object.get(), false);
    };
    // While the loop is over a target, only that one is checked. Leaving it uses up this move, and
    // another target can be entered with the next.
    if (const MusicLoopsTarget* hovered = m_drag.hoverTarget) {
        qzPrint("In snap mode, checking to see if the loop object exits the target area");
        if (isOver(*hovered)) return;
        qzPrint("Object %s stopped colliding with target %s, exit snap mode", loop.id.c_str(),
                hovered->id.c_str());
        m_drag.hoverTarget = nullptr;
        return tell(loop, "onStopHover");
    }
    qzPrint(
        "Not in snap mode, checking collision with targets in order to find out if we enter snapping mode");
    for (MusicLoopsTarget& target : m_targets) {
        if (!isOver(target)) continue;
        qzPrint("Object %s is colliding with target %s, entering snap mode", loop.id.c_str(),
                target.id.c_str());
        m_drag.hoverTarget = &target;
        tell(loop, "onHoverTarget." + target.id);
    }
}

void MusicLoopsController::handleMusicLoopDropped() {
    // Emptied before anyone is told, so a second end of the same drag finds nothing to drop.
    const Drag drag = std::exchange(m_drag, {});
    if (!drag.loop) return;
    MusicLoop& loop = *drag.loop;
    const char* id = loop.id.c_str();
    qzPrint("Handle touch ended");
    tell(loop, "onStopHover");
    // The order ranks the outcomes: a hovered target wins over the remove zone, and that over the
    // way back to the loop's own target. A loop with none of these leaves the stage.
    if (drag.hoverTarget) {
        qzPrint("Music Loop %s, collides with target %s", id, drag.hoverTarget->id.c_str());
        handleSnapping(loop, *drag.hoverTarget);
    } else if (m_creative.checkCollision(loop.object.get(), m_removeZone.get(), true)) {
        qzPrint("Music Loop %s collides with remove zone, removing loop from scene", id);
        removeLoopFromStage(loop);
    } else if (MusicLoopsTarget* own = loop.musicLoopsTarget) {
        qzPrint("Music loop %s is snapping back to its target %s", id, own->id.c_str());
        snapLoopToTarget(loop, *own);
    } else {
        qzPrint("Music loop %s was dropped not on target and will be removed from scene", id);
        removeLoopFromStage(loop);
    }
}

// As a drop outside every target. The finger, if it is still down, holds nothing any more.
void MusicLoopsController::breakOffDrag() {
    m_touchStartPosition.reset();
    // Without a hovered target the drop can't place the loop anywhere new, but the remove zone
    // still counts.
    m_drag.hoverTarget = nullptr;
    handleMusicLoopDropped();
}

// --- Placing

// Another loop that sits there goes where this one came from: to a target, or back to the slider.
void MusicLoopsController::handleSnapping(MusicLoop& loop, MusicLoopsTarget& target) {
    // A loop dropped on its own target counts as meeting an empty one.
    MusicLoop* other = target.musicLoop == &loop ? nullptr : target.musicLoop;
    MusicLoopsTarget* from = loop.musicLoopsTarget;
    if (!other && !from && loop.isCustom) handleCustomLoopAddedToScene(loop);
    // Must come before the snap: when from and target are the same, clearing it later would wipe
    // out the new link.
    if (from) from->musicLoop = nullptr;
    snapLoopToTarget(loop, target);
    const char* id = loop.id.c_str();
    if (!other) {
        qzPrint("Handle snapping of music loop %s, target is empty, only needs to snap loop to place", id);
    } else if (from) {
        qzPrint("Handle snapping of music loop %s, switching between this loop and %s", id,
                other->id.c_str());
        // If A from target 1 lands on B at target 2, A has taken target 2 by now and B gets target
        // 1, which was emptied above.
        snapLoopToTarget(*other, *from);
    } else {
        qzPrint("Handle snapping of music loop %s, old loop %s needs to go back to slider", id,
                other->id.c_str());
        removeLoopFromStage(*other);
    }
}

void MusicLoopsController::snapLoopToTarget(MusicLoop& loop, MusicLoopsTarget& target) {
    qzPrint("Snapping music loop %s to target %s", loop.id.c_str(), target.id.c_str());
    loop.musicLoopsTarget = &target;
    target.musicLoop = &loop;
    loop.setDefaultVolume(target.volume);
    // A loop that moves from one target to another is already playing, so its sound doesn't start
    // again and it keeps its age in the history.
    if (!loop.isPlaying) {
        m_placementHistory.push_back(&loop);
        m_player.playLoop(loop);
    }
    // Needed for a loop that was already playing too, since its new target may have another
    // volume.
    LoopsPlayer::refreshLoopVolume(loop);
    loop.showUsed(true);
    tell(loop, "onSnapToTarget." + target.id);
}

void MusicLoopsController::removeLoopFromStage(MusicLoop& loop) {
    qzPrint("Removing loop %s from stage", loop.id.c_str());
    MusicLoopsTarget* target = std::exchange(loop.musicLoopsTarget, nullptr);
    // When a newcomer has taken the target, handleSnapping removes the old loop afterwards. The
    // target then points at the newcomer, and that link must stay.
    if (target && target->musicLoop == &loop) target->musicLoop = nullptr;
    if (loop.isPlaying) m_player.stopLoop(loop);
    std::erase(m_placementHistory, &loop);
    loop.showUsed(false);
    tell(loop, "onRemoveLoop");
}

void MusicLoopsController::handleCustomLoopAddedToScene(MusicLoop& loop) {
    qzPrint("Handling custom loop added to the scene for the first time");
    // Set before the page is told, because recording and playing refuse to start without it.
    m_customLoop = &loop;
    tell(loop, "recordCustom");
}

void MusicLoopsController::handleResetButtonPressed() {
    qzPrint("handleResetButtonPressed");
    // A loop still being dragged out of the slider belongs to no target, so the loop below would
    // miss it.
    breakOffDrag();
    for (const MusicLoopsTarget& target : m_targets)
        if (target.musicLoop) removeLoopFromStage(*target.musicLoop);
}

void MusicLoopsController::tell(const MusicLoop& loop, const std::string& notification) {
    // A loop whose object is gone has nobody to tell.
    if (loop.object) m_creative.executeTargetedNotification(notification, loop.object.get());
}

}  // namespace MusicLoopsGame
