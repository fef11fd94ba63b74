#pragma once

#include <vector>

#include "Layer.h"
#include "MenuItem.h"

namespace stage {

// Presses its items: the one under the finger is selected while the finger moves, and activated when it
// lifts. A menu listens as soon as it is on the stage. Positions of items count from its lower-left corner.
class Menu : public Layer {
public:
    static Menu* create(const std::vector<MenuItem*>& items = {});
    bool init() override;
    virtual bool initWithItems(const std::vector<MenuItem*>& items);

    bool enabled() const { return m_enabled; }
    void setEnabled(bool enabled);
    void setTouchEnabled(bool on) override;
    void onLeaveStage() override;

    // Also called by hand, to press items without a finger.
    bool onTouchBegan(Touch& touch, const TouchEvent& = {}) override;
    void onTouchMoved(Touch& touch, const TouchEvent& = {}) override;
    void onTouchEnded(Touch& touch, const TouchEvent& = {}) override;
    void onTouchCancelled(Touch& touch, const TouchEvent& = {}) override;

protected:
    enum class State { waiting, tracking };
    Weak<MenuItem> m_selectedItem;
    State m_state = State::waiting;

private:
    MenuItem* itemUnder(const Touch& touch) const;
    void select(MenuItem* item);
    void letGo();

    bool m_enabled = true;
};

}  // namespace stage
