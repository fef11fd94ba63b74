#pragma once

#include <cmath>
#include <deque>

#include "Belt.h"
#include "SceneRoot.h"

namespace WrappingGame {

using arcade::Outlet;

// Its timeline is "explosion".
class WrappingGameExplosion : public stage::Node, public arcade::SceneRoot {
public:
    Outlet<> rootNode{*this, "m_rootNode"};
};

// The looks of an item, one for each number of taps. Its timelines are "automatic" (again and again) and
// "destroyItem"; they move the look that is shown.
class WrappingGameDynamicItemView : public stage::Node, public arcade::SceneRoot {
public:
    WrappingGameDynamicItemView();
    stage::Node* getNextTapNode(int taps) const;  // null when the file has none

private:
    std::deque<Outlet<>> m_tapNodes;
};

// What rides on a belt. Its one look is a child of it. Data and belt are the game's.
class Item : public stage::Node {
public:
    Item(const ItemData& itemData, const Belt& onBelt) : data(itemData), belt(onBelt) {}
    bool enter(stage::Point offset);  // false, after a log line, when it has no look

    void ride();  // as far as its belt has just moved
    float distanceFromStart() const { return std::abs(m_distance - belt.start()); }
    bool hasLeftBelt() const;
    bool isTouched(const stage::Touch& touch) const;

    int tapCount() const { return m_tapCount; }
    void countTap();
    void stopLooping();

    // Each ends with its removal.
    void flyTo(const stage::Node* target);
    void swell();
    void explode();
    void destroy();  // by another's explosion

    const ItemData& data;
    const Belt& belt;

private:
    void replaceTapNode();

    stage::Ptr<stage::Node> m_tapNode;
    stage::Ptr<WrappingGameDynamicItemView> m_looks;
    stage::Ptr<WrappingGameExplosion> m_explosion;
    stage::Point m_offset;
    float m_distance = 0;
    int m_tapCount = 0;
};

}  // namespace WrappingGame
