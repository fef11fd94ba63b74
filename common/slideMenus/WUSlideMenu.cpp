/*
 * Lays items out in cells and scrolls them along one axis. All motion ends in one number, m_shift,
 * the distance scrolled from the start: a finger, the glide after it, an automatic scroll and the
 * spring at the ends change it, and arrangeItemsInternally() turns it into positions. nextState()
 * does one step of the motion in a fixed order: speed, shift, spring, layout. It rests while a
 * finger is down or a gap opens or closes.
 */
#include "WUSlideMenu.h"

#include <algorithm>
#include <cmath>

#include "Actions.h"
#include "AuthorMessage.h"
#include "Director.h"
#include "Drawing.h"
#include "PostNotification.h"
#include "QZSimpleAudioEngine.h"
#include "Renderer.h"
#include "Scheduler.h"
#include "SpecialLayers.h"
#include "WUMenuItemImage.h"
#include "qzLog.h"

using namespace stage;

namespace {
constexpr float tapTolerance = 0.05f;  // of the menu's size
constexpr float springAcceleration = 5;
constexpr int slidingTag = 0x511de;  // of the actions that open and close a gap

// Items that colour themselves are left alone.
void tintChildren(const MenuItem& item, Color3 color) {
    if (dynamic_cast<const WUMenuItemImage*>(&item)) return;
    for (const auto& child : item.children()) child->setColor(color);
}
}  // namespace

bool WUSlideMenu::init(Size itemSize, Size menuSize, bool looped, bool vertical, const Items& items) {
    setPriority(CCreativeStructHelper::getLayerZorder(-128, "slideMenu"));
    if (!initWithItems(items)) return false;
    // Only logged; the menu is set up all the same.
    if (itemSize.width > menuSize.width || itemSize.height > menuSize.height)
        qzLog(6, "QZ", "indent cannot be larger than content size!");
    setContentSize(menuSize);
    m_itemSize = itemSize;
    // m_mayLoop keeps what was asked for, while m_looped is what holds at the moment and may
    // change with the number of items.
    m_mayLoop = m_looped = looped;
    m_vertical = vertical;
    arrangeItems();
    return true;
}

void WUSlideMenu::onEnterStage() {
    WUPrioritizedMenu::onEnterStage();
    Director::get().scheduler().scheduleUpdate(this);
    // Whether the menu loops is decided only on the stage, so the layout made before may be out of
    // date.
    if (m_mayLoop) arrangeItems();
}

void WUSlideMenu::onLeaveStage() {
    Director::get().scheduler().unscheduleUpdate(this);
    // A finger left behind would stop the motion and keep out new touches after the menu returns.
    letGoOfFinger();
    WUPrioritizedMenu::onLeaveStage();
}

// --- Layout

int WUSlideMenu::lanes() const {
    // Lanes lie across the direction of scrolling: side by side in a vertical menu, one below the
    // other in a horizontal one.
    const float cell = m_vertical ? m_itemSize.width : m_itemSize.height;
    const float room = m_vertical ? contentSize().width : contentSize().height;
    // A cell is often a third of the room, and a third doesn't always fit three times in floats.
    return cell > 0 ? static_cast<int>(std::clamp(room / cell + 1e-3f, 0.f, 1e6f)) : 1;
}

int WUSlideMenu::columns() const {
    const int count = static_cast<int>(children().size()), perColumn = lanes();
    // Rounded up: 7 items in 3 lanes need (7 + 2) / 3 = 3 columns. Without a lane, the items count
    // as one column, which also avoids dividing by 0.
    return perColumn ? (count + perColumn - 1) / perColumn : count > 0;
}

float WUSlideMenu::maxShift() const {
    // Three columns of 100 in a menu 250 long can be shifted by 50. If all fit, there is nothing
    // to scroll.
    return std::max(0.f,
                    float(columns()) * step() - (m_vertical ? contentSize().height : contentSize().width));
}

float WUSlideMenu::wrapped(float shift) const {
    const float turn = step() * float(columns());
    if (!m_looped || !(turn > 0) || (shift >= 0 && shift <= turn)) return shift;
    // With a turn of 300, a shift of 350 becomes 50 and one of -20 becomes 280.
    return shift - turn * std::floor(shift / turn);
}

bool WUSlideMenu::isLongEnoughToLoop() const { return maxShift() > rounding; }

// A start animation goes round however few the items are. Until the menu is on the stage, one may follow.
void WUSlideMenu::arrangeItems() {
    if (m_mayLoop && onStage()) {
        m_looped = m_autoScrolling || isLongEnoughToLoop();
        // A menu that no longer loops may stand beyond its new ends.
        if (!m_looped) m_shift = std::clamp(m_shift, 0.f, maxShift());
    }
    arrangeItemsInternally();
}

// A looped menu begins with the column that holds the shift, so what leaves one end comes in at the other.
void WUSlideMenu::arrangeItemsInternally() {
    const int count = static_cast<int>(children().size()), perColumn = lanes(), all = columns();
    if (!(step() > 0) || !std::isfinite(m_shift)) return;
    const float shift = wrapped(m_shift);
    // With a step of 100, five columns and a shift of 270, 2.7 - 0.5 is cut to 2. Columns 2 to 6
    // are placed, where 5 and 6 are 0 and 1 again, and column 2 lies at 200 - 270 = -70. A column
    // changes ends only when the shift is one and a half steps past its start.
    const int first = m_looped && all ? static_cast<int>(shift / step() - 0.5f) : 0;
    // The middle of the first cell, at the top left. As y points up, lanes and vertical columns go
    // downwards from here.
    const Point origin{m_itemSize.width / 2,
                       m_itemSize.height > 0 ? contentSize().height - m_itemSize.height / 2 : 0};
    for (int column = first; column < first + all; ++column) {
        const float along = float(column) * step() - shift;
        // Items fill one column after the other, and the last column may be incomplete.
        for (int lane = 0, index = column % all * perColumn; lane < perColumn && index < count;
             ++lane, ++index)
            children()[size_t(index)]->setPosition(
                origin + (m_vertical ? Point{float(lane) * m_itemSize.width, -along}
                                     : Point{along, -float(lane) * m_itemSize.height}));
    }
}

// --- Items

void WUSlideMenu::addItemAt(size_t index, MenuItem* item) {
    // Completes an earlier change first, so that the index counts in the settled list.
    finishAnimation();
    if (index > children().size()) return authorMessage("slider index out of bounds", "Slider error");
    m_newItem = item;
    m_newIndex = index;
    // With animation the item isn't a child yet: the others make room, then finishAnimation()
    // inserts it. Without, that happens at once.
    if (m_animated)
        slideItems(index, 1);
    else
        finishAnimation();
}

void WUSlideMenu::removeItemAt(size_t index) {
    finishAnimation();
    if (index >= children().size()) return authorMessage("slider index out of bounds", "Slider error");
    // Taken out first, so the index now means the item behind it, and the slide starts there to
    // close the gap.
    removeChild(children()[index].get());
    if (m_animated)
        slideItems(index, -1);
    else
        arrangeItems();
}

void WUSlideMenu::finishAnimation() {
    // Callers needn't know whether anything is pending.
    if (!m_newItem && !actionByTag(slidingTag)) return;
    stopByTag(slidingTag);
    for (const auto& child : children()) child->stopByTag(slidingTag);
    // Forgotten before it is inserted, so a further call can't insert it twice. The layout below
    // then corrects items that were stopped halfway.
    if (const auto item = std::exchange(m_newItem, {})) insertChildAt(m_newIndex, item.get());
    arrangeItems();
}

void WUSlideMenu::slideItems(size_t first, float cells) {
    const Point way = m_vertical ? Point{0, -cells * step()} : Point{cells * step(), 0};
    for (size_t i = first; i < children().size(); ++i)
        children()[i]->run(MoveBy::create(m_animationDuration, way), slidingTag);
    // The menu's own action ends the slide. While it runs, its tag also tells nextState() to wait.
    run(Sequence::create(Delay::create(m_animationDuration), Call::create([this] { finishAnimation(); })),
        slidingTag);
}

// --- Motion

void WUSlideMenu::setSpeed(float speed) {
    // An automatic scroll keeps its own speed until it arrives.
    if (!m_autoScrolling) m_speed = speed;
}

void WUSlideMenu::scrollBy(float distance, float seconds) {
    m_autoScrolling = true;
    m_autoScrollTarget = m_shift + distance;
    m_autoScrollLeft = distance;
    // The way per frame: 300 in 2 seconds at 60 frames a second is 2.5. With no time given the
    // speed is 0, and the next step jumps to the target.
    m_speed = seconds > 0 ? distance * float(Director::get().frameInterval()) / seconds : 0;
}

void WUSlideMenu::nextState() {
    if (m_finger || actionByTag(slidingTag)) return;
    const Ptr<WUSlideMenu> alive = this;  // notifications may unload it
    const float before = m_shift;
    // An automatic scroll without speed still needs its step to reach the target.
    if (m_speed != 0 || m_autoScrolling) {
        handleSpeedTick();
        // After the last step of an automatic scroll the speed is 0, and this only brings the
        // shift back into one turn.
        addToShift(m_speed);
    }
    if (!m_looped && !m_autoScrolling) springMenuBackIfNedded();
    if (m_shift != before) arrangeItemsInternally();
}

void WUSlideMenu::handleSpeedTick() {
    if (m_autoScrolling) {
        // A way of 10 at speed 2.5 takes three steps of 2.5, and the fourth sets the target
        // itself. Rounding errors of the steps don't remain that way.
        if (m_speed != 0 && std::abs(m_speed) < std::abs(m_autoScrollLeft)) {
            m_autoScrollLeft -= m_speed;
        } else {
            m_autoScrolling = false;
            m_speed = 0;
            m_shift = m_autoScrollTarget;
            // The scroll may have looped a menu that is too short for it, so this is decided anew.
            if (m_mayLoop) arrangeItems();
        }
        return;
    }
    // Friction takes a fixed amount per step and stops at 0 instead of turning the motion round.
    m_speed = std::abs(m_speed) > m_friction ? m_speed - std::copysign(m_friction, m_speed) : 0;
    if (!(step() > 0)) return;
    const float phase = std::fmod(m_shift, step()) - step() / 2;
    // Sounds when the coming move crosses the middle of a step or the menu stops right on it. With
    // a step of 100, a shift of 45 and a speed of 8, the phase goes from -5 to 3.
    if ((m_speed == 0 && phase == 0) || (phase < 0) != (phase + m_speed < 0)) playScrollSound();
}

void WUSlideMenu::addToShift(float way) {
    // Beyond an end the menu gives way by only half: a finger that moves 10 shifts it by 5.
    const bool stretched = !m_looped && !m_autoScrolling && (m_shift < 0 || m_shift > maxShift());
    m_shift = wrapped(m_shift + (stretched ? way / 2 : way));
    if (m_speed != 0) postNotification(m_speed < 0 ? m_onMovingUpOrLeft : m_onMovingDownOrRight);
}

void WUSlideMenu::springMenuBackIfNedded() {
    const float most = maxShift();
    if (m_shift >= 0 && m_shift <= most) return;
    // Inwards is 1 before the start and -1 behind the end, so one calculation serves both sides.
    const float inwards = m_shift < 0 ? 1 : -1, end = m_shift < 0 ? 0 : most;
    // Still moving outwards: it is slowed down first and comes back in a later step.
    if (m_speed * inwards < 0) {
        m_speed /= 1.5f;
        if (std::abs(m_speed) < 1) m_speed = 0;
        return;
    }
    // Beyond the end addToShift() halves the way, so all the forecasts here use half the speed.
    if (const float next = m_shift + m_speed / 2; next > 0 && next < most) m_speed /= 2;
    m_speed += inwards * springAcceleration;
    // Stops at the end if the next step would come within 1 of it or cross it. From rest at -20
    // the shift goes to -17.5, then to -12.5, and the step after that sets 0.
    if ((m_shift + m_speed / 2 - end) * inwards > -1) {
        m_shift = end;
        m_speed = 0;
    } else {
        m_speed += inwards * m_friction;  // which the next frame takes off again
    }
}

void WUSlideMenu::playScrollSound() { audio().playEffect(m_scrollSound); }

// --- Touches

void WUSlideMenu::setTouchEnabled(bool on) {
    letGoOfFinger();
    WUPrioritizedMenu::setTouchEnabled(on);
}

bool WUSlideMenu::onTouchBegan(Touch& touch, const TouchEvent& event) {
    // One finger at a time; an automatic scroll can't be interrupted by touch.
    if (m_disableAllSliders || m_autoScrolling || m_finger || !isOnRunningScene() || !shown()) return false;
    // The touch area is measured in the parent's space. A width of 0 means no such limit.
    if (m_touchArea.width != 0 && !m_touchArea.contains(parent()->toNode(touch))) return false;
    const bool onItem = Menu::onTouchBegan(touch, event);
    if (!onItem && !(m_takesTouchOnSurface && contains(touch.location()))) return false;
    m_finger = &touch;
    if (onItem) {
        // Only a touch on an item ends the glide. On the bare surface it pauses while the finger
        // is down and goes on afterwards if the finger hasn't moved.
        m_speed = 0;
        tintChildren(*m_selectedItem.get(), m_touchedItemColor);
        informDelegate();
    }
    return true;
}

void WUSlideMenu::onTouchMoved(Touch& touch, const TouchEvent&) {
    const Ptr<WUSlideMenu> alive = this;
    informDelegate();
    // Checked after the delegate was told, since it may have started a scroll.
    if (m_autoScrolling) return;
    const Point moved = toNode(touch.location()) - toNode(touch.previousLocation());
    // The content follows the finger: moving left, or up in a vertical menu, increases the shift.
    const float way = m_vertical ? moved.y : -moved.x;
    // The limit is for the glide after the finger lifts; the drag itself follows in full.
    m_speed = std::max(-m_maxSpeed, std::min(way, m_maxSpeed));
    addToShift(way);

    const Point travelled = touch.location() - touch.startLocation();
    const bool farX = std::abs(travelled.x) > tapTolerance * contentSize().width;
    const bool farY = std::abs(travelled.y) > tapTolerance * contentSize().height;
    // With one lane only movement along the menu turns a tap into a drag, with several lanes
    // movement in either direction does. In a menu 400 wide that takes more than 20 sideways.
    if (m_selectedItem && (lanes() > 1 ? farX || farY : m_vertical ? farY : farX)) {
        m_state = State::waiting;
        unselectItem();
    }
    arrangeItemsInternally();
}

void WUSlideMenu::onTouchEnded(Touch& touch, const TouchEvent& event) {
    const Ptr<WUSlideMenu> alive = this;
    informDelegate();
    if (m_selectedItem) tintChildren(*m_selectedItem.get(), {});
    // Has to come before the base class ends the touch, as it needs the item to be still selected.
    changeActiveItemToSelectedItem();
    Menu::onTouchEnded(touch, event);
    letGoOfFinger();
}

void WUSlideMenu::onTouchCancelled(Touch&, const TouchEvent&) { letGoOfFinger(); }

void WUSlideMenu::letGoOfFinger() {
    unselectItem();
    m_state = State::waiting;
    m_finger = nullptr;
}

void WUSlideMenu::informDelegate() {
    if (m_delegate) m_delegate->informTouch(this);
}

void WUSlideMenu::unselectItem() {
    // Cleared before the item is told, so a call from there finds nothing selected.
    MenuItem* item = std::exchange(m_selectedItem, {}).get();
    if (!item) return;
    tintChildren(*item, {});
    item->unselected();
}

void WUSlideMenu::changeActiveItemToSelectedItem() {
    const Ptr<MenuItem> item = m_selectedItem.get();
    // Tapping the item that is active already tells the delegate nothing new.
    if (!item || m_activeItem == item.get() || !item->isSelected()) return;
    WUSlideMenu::setSelectedItem(item.get());
    // Goes through a copy, because the delegate may change the children, and looks at the delegate
    // each time, because it may vanish.
    for (const auto& child : std::vector(item->children()))
        if (m_delegate) m_delegate->informItemActivated(child.get(), this);
}

void WUSlideMenu::setSelectedItem(MenuItem* item) {
    // The old item's children are reported while it is still known.
    notifyUnselectOfActiveItem();
    m_activeItem = item;
}

void WUSlideMenu::notifyUnselectOfActiveItem() {
    if (!m_activeItem) return;
    for (const auto& child : std::vector(m_activeItem->children()))
        if (m_delegate) m_delegate->informItemDeactivated(child.get(), this);
}

// --- Drawing

void WUSlideMenu::visit(Renderer& renderer, const Affine& parentTransform, unsigned flags) {
    // Without a touch area nothing is clipped.
    if (m_touchArea == Rect{} || !visible()) return Node::visit(renderer, parentTransform, flags);
    const Affine transform = parentTransform * nodeToParent();
    const Size size = m_touchAreaVisibility ? m_touchArea.size() : contentSize();
    // Drawing is queued, so the clip is a command in front of the items' own and carries its
    // rectangle with it.
    renderer.custom(globalZ(),
                    [clip = transform * Rect{0, 0, size.width, size.height}] { gl::scissor(clip); });
    // The children of an item may jut out of it, by a cell at most.
    const Rect near{-m_itemSize.width, -m_itemSize.height, size.width + 2 * m_itemSize.width,
                    size.height + 2 * m_itemSize.height};
    for (const auto& child : children())
        if (child->boundingBox().intersects(near)) child->visit(renderer, transform, flags);
    // Otherwise whatever is drawn after the menu would be clipped, too.
    renderer.custom(globalZ(), gl::noScissor);
}
