#pragma once

#include <vector>

#include "BorrowedLayers.h"

// What the find-item game changes on the objects of its page, and how that is undone.
class SearchedPage {
public:
    using Objects = std::vector<stage::Weak<QzObject>>;

    // Of those with these ids, the ones that can be asked for. In blocking play the arrows of the page, what
    // lies above them and the game's own layers are left alone.
    static Objects objectsOf(const QzScene& scene, const std::vector<std::string>& ids, bool blocking);

    // A touch on the object tells the game, and what it does otherwise is held back: in blocking play all the
    // time, else while the entry with this index is asked for. Groups with a condition of their own go on.
    void fixActionsGroupBlockingGame(QzObject& object);
    void fixActionsGroupNoBlockingGame(QzObject& object, size_t index);

    void disableObjects(const QzScene& scene, const Objects& except);  // they can't be touched
    static void changeFailureLayerState(const QzScene& scene, bool on);

    void restore();

private:
    struct TouchArea {
        stage::Weak<QzObject> object;
        std::vector<CBaseFloat> values;
    };

    void holdBack(QzActionsGroup& group, const std::string& condition);
    void addSuccessGroup(QzObject& object, const std::string& condition);
    void disable(QzObject& object);
    void restoreTouchAreas();

    std::vector<TouchArea> m_savedTouchAreas;
    std::vector<stage::Weak<QzActionsGroup>> m_heldBack;
    AddedGroups m_added;
};
