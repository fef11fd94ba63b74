#pragma once

#include <vector>

#include "Counted.h"
#include "GameScope.h"

namespace WUX {

// What a feature remembers, as long as the page or the book is open. It is made at its first use:
//
//     struct Stamps : FeatureState {
//         int count = 0;
//     };
//     ++pageState<Stamps>().count;
//
// A game's manager is such a state. Folders below it reach it through an interface that it implements, and
// get null while it doesn't exist:
//
//     if (auto* game = findState<ICountingGame>()) game->stop();
//
// However page or book go, by a turn, the back key, a reminder or a reload: the state can't be found any
// more, `onEnd` is called while the records and nodes are still there, and its scope ends. It is freed at the
// end of the frame, so a manager may turn the page from its own callback.
class FeatureState : public virtual stage::Counted {
public:
    virtual void onEnd() {}
    GameScope scope;
};

class FeatureStates {
public:
    static FeatureStates& ofPage();
    static FeatureStates& ofBook();

    template <class T>
    T* find() const {
        for (const auto& state : m_states)
            if (T* found = dynamic_cast<T*>(state.get())) return found;
        return nullptr;
    }
    template <class T>
    T& get() {
        if (T* found = find<T>()) return *found;
        const stage::Ptr<T> made = stage::make<T>();
        m_states.push_back(made);
        return *made;
    }
    void endAll();  // the newest first; called by the book

private:
    std::vector<stage::Ptr<FeatureState>> m_states;
};

template <class T>
T& pageState() {
    return FeatureStates::ofPage().get<T>();
}

template <class T>
T& bookState() {
    return FeatureStates::ofBook().get<T>();
}

template <class T>
T* findState() {
    T* found = FeatureStates::ofPage().find<T>();
    return found ? found : FeatureStates::ofBook().find<T>();
}

}  // namespace WUX
