#pragma once

#include <map>

#include "NotificationCenter.h"
#include "Sprite.h"
#include "ZVBDynamicProperties.h"
#include "ZvbObject.h"

namespace WUX {

// A node of a scene file that hears notifications while it is shown: from the end of its entry until it
// leaves the stage, and again when it comes back.
template <class Base>
class WUObserverNodeT : public Base, public ZVBDynamicProperties {
public:
    void observe(const std::string& name, NotificationCenter::Handler handler) {
        if (m_isShown) center().addObserver(name, this, handler);
        m_handlers.emplace(name, std::move(handler));
    }
    void onEntryFinished() override {
        Base::onEntryFinished();
        m_isShown = true;
        for (const auto& [name, handler] : m_handlers) center().addObserver(name, this, handler);
    }
    void onLeaveStage() override {
        Base::onLeaveStage();
        m_isShown = false;
        center().removeObserver(this);
    }

private:
    static NotificationCenter& center() { return NotificationCenter::sharedNotificationCenter(); }

    std::map<std::string, NotificationCenter::Handler> m_handlers;
    bool m_isShown = false;
};

// The sprite that scene files of animated objects are made of.
class WUSprite : public WUObserverNodeT<stage::Sprite>, public ZvbObject {
public:
    static WUSprite* create() { return stage::createPooled<WUSprite>(); }
};

}  // namespace WUX
