/*
 * Shows the game and owns the belts and the items riding on them. initView makes the belts, which
 * createItem needs, and moveBelts then moves belts and items together. A touch goes out through
 * onItemTapped, and the controller answers the last tap with onItemTaken. An item that is taken or
 * destroyed leaves m_items at once but stays on the screen until its own action removes it, so
 * meanwhile it neither rides nor takes touches.
 */
#include "WrappingGameView.h"

#include <algorithm>

#include "Journal.h"

namespace WrappingGame {

using namespace Qz2dCommon;
using namespace stage;

namespace {
// A bar that cannot be made gives a message and null, and the game goes on without it; the update
// methods test for that.
ProgressView* addProgressView(ProgressViewModel* model, Node* parent, const char* failure) {
    ProgressView* view = ProgressView::create(model);
    if (view)
        parent->addChild(view);
    else
        messageBox(ProgressView::getLastErrorMsg(), failure);
    return view;
}
}  // namespace

void WrappingGameView::initView(const WrappingGameModel& model) {
    // Each belt is copied, so the model keeps its percent values.
    for (BeltData belt : model.belts) {
        belt.start = pagePoint(belt.start);
        belt.end = pagePoint(belt.end);
        // Speed and offset are converted through x alone, whichever way the belt runs.
        belt.speed = pagePoint({belt.speed, 0}).x;
        belt.maxOffset = pagePoint({belt.maxOffset, 0}).x;
        // Items keep references to their belts. A deque does not move its elements when it grows
        // at the end.
        m_belts.emplace_back(belt, m_beltsPlaceholder);
    }
    m_scoreView = addProgressView(model.mainProgressModel.get(), m_progressBarPlaceholder,
                                  "Progress bar initilization failed");
    m_timerView =
        addProgressView(model.timerProgressModel.get(), m_timerPlaceHolder, "Timer initilization failed");
    updateTime(model.levelTime);
    loopTimeline("automatic");
}

void WrappingGameView::updateGameScore(int score) {
    if (m_scoreView) m_scoreView->update(float(score), 0.5f);
}

void WrappingGameView::updateTime(int seconds) {
    if (m_timerView) m_timerView->update(float(seconds), 0.5f);
}

void WrappingGameView::levelEnded() {
    stopLooping();
    for (const Ptr<Item>& item : m_items) item->stopLooping();
}

void WrappingGameView::moveBelts(size_t count, float speed, float seconds) {
    // The belts go first, because ride reads the step they have just made. count must not be
    // greater than the number of belts.
    for (size_t i = 0; i < count; ++i) m_belts[i].move(speed, seconds);
    // The test also moves the item, which works because erase_if calls it exactly once for each
    // element.
    std::erase_if(m_items, [this](const Ptr<Item>& item) {
        item->ride();
        if (!item->hasLeftBelt()) return false;
        scope().playEffect(item->data.destructionSound);
        item->removeFromParent();
        return true;
    });
}

void WrappingGameView::reverseBeltsDirection() {
    for (Belt& belt : m_belts) belt.reverse();
}

bool WrappingGameView::createItem(const ItemData& data, int beltIndex, bool inTheMiddle) {
    // The index can come straight from the settings, so it is checked before use.
    if (beltIndex < 0 || beltIndex >= std::ssize(m_belts)) {
        log(6, "QZ", "An item is left out: there is no belt %d", beltIndex);
        return false;
    }
    const Belt& belt = m_belts[size_t(beltIndex)];
    const auto item = make<Item>(data, belt);
    // The item joins the layer and the list only after enter has succeeded, so m_items holds none
    // without a look.
    if (belt.isEmpty() || !item->enter(inTheMiddle ? Point{} : belt.drawOffset())) return false;
    item->setName("beltItem");
    m_itemsPlaceholder->addChild(item.get());
    m_items.push_back(item);
    return true;
}

bool WrappingGameView::itemReachedCenter() const {
    return !m_items.empty() && m_items[0]->distanceFromStart() >= m_items[0]->belt.length() / 2;
}

void WrappingGameView::onItemTaken(Item& item) {
    // This has to come before the effect: an item that clears the belts would otherwise be
    // destroyed a second time by destroyAllItems while it explodes.
    std::erase(m_items, &item);
    item.setName("takenItem");
    switch (item.data.effect) {
        case ItemData::points:
            return item.flyTo(m_progressBarPlaceholder);
        case ItemData::addTime:
            return item.flyTo(m_timerPlaceHolder);
        case ItemData::clearItems:
            return item.explode();
        default:
            item.swell();
    }
}

void WrappingGameView::destroyAllItems() {
    // The list is emptied before the first item is destroyed, so none of them is moved or tapped
    // while it explodes.
    for (const Ptr<Item>& item : std::exchange(m_items, {})) item->destroy();
}

bool WrappingGameView::onTouchBegan(Touch& touch, const TouchEvent&) {
    if (controller().levelHasEnded()) return false;
    // The search runs from the newest item to the oldest, so where two overlap the later one gets
    // the tap.
    const auto touched = std::find_if(m_items.rbegin(), m_items.rend(),
                                      [&](const Ptr<Item>& item) { return item->isTouched(touch); });
    if (touched == m_items.rend()) return false;
    // A last tap erases the item from m_items, so a counted copy is passed on instead of the entry
    // in the list.
    onItemTapped(*Ptr<Item>(*touched));
    return true;
}

}  // namespace WrappingGame
