#pragma once

#include <functional>

#include "Node.h"

namespace stage {

// Something to press in a menu. It is as large as its content size and may carry children of any kind.
class MenuItem : public Node {
public:
    using Callback = std::function<void(MenuItem*)>;
    static MenuItem* create(Callback callback = {}) { return createPooled<MenuItem>(std::move(callback)); }
    MenuItem() { setAnchor({0.5f, 0.5f}); }
    using Node::init;
    virtual bool init(Callback callback);

    virtual void selected() { m_selected = true; }     // a finger rests on it
    virtual void unselected() { m_selected = false; }  // no more
    virtual void activate();  // pressed: runs the callback, unless the item is disabled
    bool isSelected() const { return m_selected; }
    bool enabled() const { return m_enabled; }
    virtual void setEnabled(bool enabled) { m_enabled = enabled; }
    void setCallback(Callback callback) { m_callback = std::move(callback); }

private:
    Callback m_callback;
    bool m_selected = false, m_enabled = true;
};

}  // namespace stage
