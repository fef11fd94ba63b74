#pragma once

#include <functional>
#include <map>
#include <string>

#include "Alerts.h"
#include "MenuItem.h"

namespace WUX {

// Whoever gets nodes of a scene file into its members, and hears of its buttons:
//
//     addOutlet("m_ball", &m_ball);
//     addMenuHandler("buttonPressedGo", this, &Game::go);
//
// The members are plain pointers: they are good as long as the tree lives.
class ZvbObject {
public:
    virtual ~ZvbObject() = default;

    // A node of another class leaves the member null. The first of two with one name counts.
    template <class T>
    void addOutlet(const std::string& name, T** member) {
        const auto set = [member](stage::Node* node) { *member = dynamic_cast<T*>(node); };
        if (!m_outlets.emplace(name, set).second) qz_assert(__FILE__, __LINE__, "inserted");
    }
    template <class T, class C>
    void addMenuHandler(const std::string& name, T* object, void (C::*method)(stage::MenuItem*)) {
        m_handlers.emplace(name, [=](stage::MenuItem* item) { (object->*method)(item); });
    }

    // --- For the reader; false when nobody wants it
    bool assign(const std::string& name, stage::Node* node) const {
        const auto found = m_outlets.find(name);
        if (found != m_outlets.end()) found->second(node);
        return found != m_outlets.end();
    }
    bool assign(const std::string& handler, stage::MenuItem& item) const {
        const auto found = m_handlers.find(handler);
        if (found != m_handlers.end()) item.setCallback(found->second);
        return found != m_handlers.end();
    }

private:
    std::map<std::string, std::function<void(stage::Node*)>> m_outlets;
    std::map<std::string, stage::MenuItem::Callback> m_handlers;
};

}  // namespace WUX
