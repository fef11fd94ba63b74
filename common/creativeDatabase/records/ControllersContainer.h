#pragma once

#include <map>
#include <memory>
#include <string>

#include "Controller.h"

class QzInitController;
class QzScene;

// Makes scene controllers by the type that content names. Start-up adds the types, a line each.
class ControllersFactory {
public:
    // May answer null, after telling authors why.
    using Maker = std::unique_ptr<Controller> (*)(const std::string& name, QzScene& scene,
                                                  QzInitController* init);

    static ControllersFactory& instance();
    bool addRegistration(const std::string& type, Maker maker);  // false, and a message, for a known type
    std::unique_ptr<Controller> createController(const std::string& type, const std::string& name,
                                                 QzScene& scene, QzInitController* init) const;

private:
    std::map<std::string, Maker> m_makers;
};

// The controllers of a scene, by name.
class ControllersContainer {
public:
    // The first one with a name stays. False when there is none afterwards.
    bool createController(const std::string& type, const std::string& name, QzScene& scene,
                          QzInitController* init);
    Controller* getController(const std::string& name) const;  // or null
    void clean();                                              // ends and forgets them all

private:
    std::map<std::string, std::unique_ptr<Controller>> m_controllers;
};
