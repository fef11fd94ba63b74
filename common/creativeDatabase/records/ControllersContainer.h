#pragma once

#include <map>
#include <string>

#include "Controller.h"

class ControllersContainer;
class CreativeStructInterface;
class QzInitController;
class QzScene;

// What a controller is made with. Only `creative` is sure to outlive it.
struct ControllerContext {
    const std::string& name;
    QzScene& scene;
    CreativeStructInterface& creative;
    const QzInitController* init;  // the action that asks for it; its class depends on the action's type
    const ControllersContainer& others;
};

// Makes scene controllers by the type that content names. Start-up adds the types, a line each:
//
//     controllers.add<LampController>("Lamp");
class ControllersFactory {
public:
    using Maker = stage::Ptr<Controller> (*)(const ControllerContext&);  // null: authors were told why

    static ControllersFactory& instance();
    bool addRegistration(const std::string& type, Maker maker);  // false, and a message, for a known type
    template <class T>
    bool add(const std::string& type) {
        return addRegistration(type, [](const ControllerContext& context) -> stage::Ptr<Controller> {
            return stage::make<T>(context);
        });
    }
    stage::Ptr<Controller> createController(const std::string& type, const ControllerContext& context) const;

private:
    std::map<std::string, Maker> m_makers;
};

// The controllers of a scene, by name.
class ControllersContainer {
public:
    // The first one with a name stays. False when there is none afterwards.
    bool createController(const std::string& type, const std::string& name, QzScene& scene,
                          CreativeStructInterface& creative, const QzInitController* init);
    Controller* getController(const std::string& name) const;  // or null
    // Ends and forgets them all. They live until the end of the frame, as one may have turned the page.
    void clean();

private:
    std::map<std::string, stage::Ptr<Controller>> m_controllers;
};
