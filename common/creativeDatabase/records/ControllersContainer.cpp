/*
 * Makes controllers by type and keeps them by name. A request goes from the container to the one
 * shared factory, whose maker for the type must have been registered before. What comes back is
 * stored until `clean`.
 */
#include "ControllersContainer.h"

#include "Alerts.h"

ControllersFactory& ControllersFactory::instance() {
    static ControllersFactory factory;
    return factory;
}

bool ControllersFactory::addRegistration(const std::string& type, Maker maker) {
    // `emplace` leaves an existing entry alone, so the first maker of a type stays in use.
    const bool isNew = m_makers.emplace(type, maker).second;
    if (!isNew) WUX::qz_alert_user("Controllers Error", "Failed to register controller " + type + "\n");
    return isNew;
}

stage::Ptr<Controller> ControllersFactory::createController(const std::string& type,
                                                            const ControllerContext& context) const {
    const auto maker = m_makers.find(type);
    return maker == m_makers.end() ? nullptr : maker->second(context);
}

bool ControllersContainer::createController(const std::string& type, const std::string& name, QzScene& scene,
                                            CreativeStructInterface& creative, const QzInitController* init) {
    // The type isn't compared: a name that is taken counts as success even when another type is
    // asked for.
    if (getController(name)) return true;
    auto controller =
        ControllersFactory::instance().createController(type, {name, scene, creative, init, *this});
    // A null result isn't stored, so the same name can be tried again later.
    if (controller) m_controllers.emplace(name, controller);
    return bool(controller);
}

Controller* ControllersContainer::getController(const std::string& name) const {
    const auto found = m_controllers.find(name);
    return found == m_controllers.end() ? nullptr : found->second.get();
}

void ControllersContainer::clean() {
    // Walks a copy of the map, which stays valid if a controller's `clean` leads to changes in
    // m_controllers.
    for (const auto& [name, controller] : std::map(m_controllers)) {
        controller->clean();
        stage::releaseLater(controller);
    }
    m_controllers.clear();
}
