/*
 * Carries one item along its belt and shows how far it has been tapped. enter has to succeed
 * first, because the tests for touching and leaving use the look it sets. After that ride follows
 * the belt's last step and countTap changes the look. One of flyTo, swell, explode or destroy then
 * plays the item out and takes it from its parent.
 */
#include "Item.h"

#include "GameMoves.h"
#include "Journal.h"

namespace WrappingGame {

using namespace arcade;
using namespace stage;

namespace {
constexpr double takingTime = 0.3;
}

WrappingGameDynamicItemView::WrappingGameDynamicItemView() {
    for (const char* name :
         {"m_tapNode1", "m_tapNode2", "m_tapNode3", "m_tapNode4", "m_tapNode5", "m_tapNode6", "m_tapNode7",
          "m_tapNode8", "m_tapNode9", "m_tapNode10", "m_tapNode11", "m_tapNode12"})
        m_tapNodes.emplace_back(*this, name, mayLack);
}

Node* WrappingGameDynamicItemView::getNextTapNode(int taps) const {
    // A count of 12 or more falls back to the first node.
    return m_tapNodes[taps < std::ssize(m_tapNodes) ? size_t(taps) : 0];
}

bool Item::enter(Point offset) {
    if (data.isDynamic)
        m_looks = readPart<WrappingGameDynamicItemView>(data.zvbiPath, "WrappingGameDynamicItemView");
    replaceTapNode();
    if (!m_tapNode) {
        log(6, "QZ", "An item is left out: \"%s\" gives it no look",
            (data.isDynamic ? data.zvbiPath : data.tapImages[0]).c_str());
        return false;
    }
    if (belt.data.itemAlignedOnBelt) setRotation(belt.angle());
    m_offset = offset;
    // On a reversed belt this is the belt's full length, not 0.
    m_distance = belt.start();
    setPosition(belt.pointAt(m_distance) + m_offset);
    return true;
}

// Without a next look the last one stays.
void Item::replaceTapNode() {
    Node* look = m_looks ? m_looks->getNextTapNode(m_tapCount) : nullptr;
    if (!data.isDynamic && m_tapCount < std::ssize(data.tapImages))
        look = QzBaseSprite::create(data.tapImages[size_t(m_tapCount)]);
    if (!look) return;
    if (m_tapNode) m_tapNode->removeFromParent();
    m_tapNode = look;
    addChild(look);
    look->setPosition(0, 0);
    if (!m_looks) return;
    // The timelines have to be pointed at the new look before the loop starts, or they would go on
    // moving the one just replaced.
    m_looks->timelines().setRootNode(look);
    m_looks->loopTimeline("automatic");
}

void Item::ride() { setPosition(belt.pointAt(m_distance += belt.lastStep()) + m_offset); }

bool Item::hasLeftBelt() const {
    // Half the width is taken off so that the item is wholly past the end. After a reversal the
    // distance counts from the other end: an item 30 along a belt of 200 is then 170 from its
    // start.
    return distanceFromStart() - m_tapNode->contentSize().width / 2 >= belt.length();
}

// The look's box is in the item's own space, so the touch is brought there first.
bool Item::isTouched(const Touch& touch) const { return m_tapNode->boundingBox().contains(toNode(touch)); }

void Item::countTap() {
    ++m_tapCount;
    replaceTapNode();
}

void Item::stopLooping() {
    if (m_looks) m_looks->stopLooping();
}

void Item::flyTo(const Node* target) {
    play(this,
         together(FadeOut::create(takingTime), RotateBy::create(takingTime, 350),
                  MoveTo::create(takingTime, target->position()), ScaleTo::create(takingTime, 0)),
         RemoveSelf::create());
}

void Item::swell() {
    play(this, ScaleBy::create(takingTime, 5), RemoveSelf::create());
    // The fade takes as long as the growth, so the look is gone when the item is removed.
    m_tapNode->run(FadeOut::create(takingTime));
}

void Item::explode() {
    if (!data.explosionZvbiPath.empty())
        m_explosion = readPart<WrappingGameExplosion>(data.explosionZvbiPath, "WrappingGameExplosion");
    // Without an explosion scene the look just fades, and the item still removes itself at the
    // end.
    if (!m_explosion)
        return play(m_tapNode.get(), FadeOut::create(takingTime), call([this] { removeFromParent(); }));
    m_explosion->timelines().setRootNode(m_explosion->rootNode);
    addChild(m_explosion->rootNode);
    m_explosion->rootNode->setPosition(0, 0);
    m_explosion->runTimeline("explosion", [this] { removeFromParent(); });
}

void Item::destroy() {
    explode();
    // The removal hangs on explode alone; whatever is left of "destroyItem" at that moment is not
    // seen.
    if (m_looks) m_looks->runTimeline("destroyItem");
}

}  // namespace WrappingGame
