#pragma once

#include <string>
#include <vector>

#include "QzScenes.h"

// The layers into which a game writes its board. A page may bring its own ones of these names: their objects
// stay, and what the game adds behind them goes again.
class BorrowedLayers {
public:
    // Off the screen until `load`. A missing one is made, among the layers that `neighbour` stands in.
    QzLayer& borrow(QzScene& scene, const std::string& name, const QzLayer* neighbour = nullptr);
    size_t keptIn(const QzLayer& layer) const;  // how many of its objects aren't the game's

    // Shows them all. On a page that isn't started yet their automatic groups wait for that.
    void load() const;
    void giveBack();
    void forget();  // instead, when the page is left

private:
    struct Borrowed {
        stage::Weak<QzLayer> layer;
        size_t kept;
    };
    std::vector<Borrowed> m_layers;
};

// Groups that a game adds to the objects of a page.
class AddedGroups {
public:
    void remember(QzObject& object, QzActionsGroup& group) { m_groups.emplace_back(&object, &group); }
    void remove();

private:
    std::vector<std::pair<stage::Weak<QzObject>, stage::Weak<QzActionsGroup>>> m_groups;
};
