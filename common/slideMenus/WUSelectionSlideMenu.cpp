#include "WUSelectionSlideMenu.h"

#include <algorithm>
#include <cmath>

using namespace stage;

WUSelectionSlideMenu* WUSelectionSlideMenu::menuWithItemsIndent(float itemWidth, int rows, Size menuSize,
                                                                bool looped) {
    const Size cell{itemWidth, menuSize.height / float(std::max(rows, 1))};
    return createPooled<WUSelectionSlideMenu>(cell, menuSize, looped, false, Items{});
}

void WUSelectionSlideMenu::addChild(Node* child, int z, int tag) {
    if (child) m_itemBaseScale = {child->scaleX(), child->scaleY()};
    WUSlideMenu::addChild(child, z, tag);
}

void WUSelectionSlideMenu::arrangeItemsInternally() {
    WUSlideMenu::arrangeItemsInternally();
    const float half = contentSize().width / 2;
    if (half <= 0) return;
    for (const auto& child : children()) {
        const float away = std::min(std::abs(child->position().x - half) / half, 1.f);
        const Point scale = m_itemBaseScale * (1 + scaleRatioChange - 2 * scaleRatioChange * away);
        child->setScale(scale.x, scale.y);
    }
}

// That is, when an item can reach the centre. The last column comes as far as the end of the row; the others go
// round half a cell before it.
bool WUSelectionSlideMenu::isLongEnoughToLoop() const {
    const int count = static_cast<int>(children().size()), page = std::max(itemsPerPage, 1);
    if (!count || !(step() > 0)) return false;
    const int lastStop = (count - 1) / page * page;
    const bool isInLastColumn = lastStop / std::max(lanes(), 1) == columns() - 1;
    return centre() < (float(columns()) - (isInLastColumn ? 0.5f : 1.f)) * step() + rounding;
}

// Only a menu that moves centres an item, so a finger never leaves it without speed between two.
bool WUSelectionSlideMenu::onTouchBegan(Touch& touch, const TouchEvent& event) {
    const bool moved = m_speed != 0, taken = WUSlideMenu::onTouchBegan(touch, event);
    if (moved && m_speed == 0) m_speed = droppingSpeed;
    return taken;
}

void WUSelectionSlideMenu::onTouchMoved(Touch& touch, const TouchEvent& event) {
    WUSlideMenu::onTouchMoved(touch, event);
    if (m_speed == 0) m_speed = droppingSpeed;
}

void WUSelectionSlideMenu::handleSpeedTick() {
    const bool wasAutomatic = m_autoScrolling;
    WUSlideMenu::handleSpeedTick();
    const bool atAnEnd = !m_looped && (m_shift <= 0 || m_shift >= maxShift());
    if (m_autoScrolling || atAnEnd || std::abs(m_speed) > droppingSpeed || children().empty()) return;
    if (wasAutomatic) arrangeItemsInternally();  // its last step moved the shift

    Ptr<Node> nearest = children().front();
    for (size_t i = 0; i < children().size(); i += size_t(std::max(itemsPerPage, 1)))
        if (std::abs(children()[i]->position().x - centre()) < std::abs(nearest->position().x - centre()))
            nearest = children()[i];
    const float way = nearest->position().x - centre();
    if (std::abs(way) > droppingSpeed) {
        m_speed = std::copysign(droppingSpeed, way);
        return;
    }
    m_speed = 0;
    m_shift += way;
    arrangeItemsInternally();
    // Where items go round right at the centre, a rounding error puts this one at the other end.
    if (m_looped && std::abs(nearest->position().x - centre()) > step() / 2) m_shift += 2 * rounding;
    if (slideStoppedWithCenteredItem) slideStoppedWithCenteredItem(*nearest);
    playScrollSound();
}
