#pragma once

#include "Menu.h"

// A menu that gets touches as early as a layer of some z-order would, wherever it is drawn. Until its owner
// calls `setTouchEnabled` it listens like a plain menu.
class WUPrioritizedMenu : public stage::Menu {
public:
    static WUPrioritizedMenu* create() { return createWithArray({}); }
    static WUPrioritizedMenu* createWithArray(const std::vector<stage::MenuItem*>& items);
    bool init() override;

    int getPriority() const { return m_priority; }
    void setPriority(int zOrder) { m_priority = zOrder; }  // counts from the next `setTouchEnabled`
    void setTouchEnabled(bool on) override;
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent& event = {}) override;

protected:
    // A listener with a fixed priority also hears touches on other pages.
    bool isOnRunningScene() const;

private:
    int m_priority = 0;
};
