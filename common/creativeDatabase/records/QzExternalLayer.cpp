/*
 * Passes calls from scripts on to a game written in code, and the game's results back to one
 * script behaviour. setIExternalLayer() attaches the game together with a weak hold on its view,
 * and calls reach it through getIExternalLayer(), which gives null once that view is gone. A
 * subscription is kept as the names of a target and a behaviour, not as a pointer, and is looked
 * up again when a result arrives.
 */
#include "QzExternalLayer.h"

#include "Behavior.h"
#include "CQZActionsInterfaces.h"
#include "IBehaviorManager.h"
#include "IContentController.h"
#include "IPaintGame.h"
#include "Node.h"

void QzExternalLayer::setIExternalLayer(IExternalLayer* game) {
    m_game = game;
    m_view = game ? game->getMainView() : nullptr;
}

const std::string& QzExternalLayer::gameName() const {
    // qzType comes first, then qzMiniGame if it was set, and the layer's own name last.
    if (!type.getString().empty()) return type.getString();
    return (miniGame.atDefault() ? name : miniGame).getString();
}

void QzExternalLayer::reset() {
    const auto step = crumb("reset");
    // Done before the base class resets, so that the game can't call back into a layer that is
    // half torn down.
    setCallback(false, "", "");
    QzLayer::reset();
}

void QzExternalLayer::start(const WUX::MapWrapper& params) {
    IExternalLayer* game = getIExternalLayer();
    if (!game) return;
    const auto step = crumb("Start");
    game->start(params.getMap());
}

void QzExternalLayer::sendNotification(const std::string& notification, const WUX::MapWrapper& params) {
    if (IExternalLayer* game = getIExternalLayer()) game->sendNotification(notification, params.getMap());
}

void QzExternalLayer::setCallback(bool enable, const std::string& targetId, const std::string& behaviorName) {
    IExternalLayer* game = getIExternalLayer();
    if (!game) return;
    const Listener wanted{targetId, behaviorName};
    if (enable) {
        // A behaviour that can't be found leaves an earlier subscription as it was.
        if (!wanted.behavior()) return;
        m_listener = wanted;
        game->setCallback(this);
    } else {
        m_listener = {};
        game->setCallback(nullptr);
        setIExternalLayer(nullptr);
    }
}

void QzExternalLayer::pause() {
    if (IExternalLayer* game = getIExternalLayer()) game->pause();
}

void QzExternalLayer::resume() {
    if (IExternalLayer* game = getIExternalLayer()) game->resume();
}

void QzExternalLayer::reload() {
    IExternalLayer* game = getIExternalLayer();
    IContentController* book = CQZActionsInterfaces::ms_pContentController;
    if (!game || !book) return;
    const auto step = crumb("Reload");
    game->pause();
    game->setCallback(nullptr);
    // Copied because reset(), if unloading runs it, clears m_listener. The copy is put back even
    // when loading brings no new game.
    const Listener listener = m_listener;
    const std::string id = getTargetId();
    book->unloadLayer(id);
    book->loadLayer(id);
    m_listener = listener;
    if (IExternalLayer* fresh = getIExternalLayer(); fresh && listener.behavior()) fresh->setCallback(this);
}

WUX::ComponentHandle* QzExternalLayer::getComponent(const std::string& component) {
    // The proxy is handed out even when there is no game; the paint component needs one that is an
    // IPaintGame.
    if (component == "IExternalLayerProxy")
        return new WUX::ComponentHandle(static_cast<WUX::IExternalLayerProxy*>(this));
    auto* paint = dynamic_cast<IPaintGame*>(getIExternalLayer());
    if (!paint || component != "IPaintLayerComponent") return nullptr;
    paint->scriptTookOver();
    return new WUX::ComponentHandle(paint);
}

WUX::ComponentHandle* QzExternalLayer::getComponent(const std::string& component,
                                                    const std::string& behaviorName) {
    auto* paint = dynamic_cast<IPaintGame*>(getIExternalLayer());
    if (!paint || component != "IPaintLayerComponent") return nullptr;
    // The delegate is set before the call below tells the game that a script took over.
    paint->setBehaviorDelegate(getBehavior(behaviorName));
    return getComponent(component);
}

void QzExternalLayer::behaviorsStarted() {
    if (auto* paint = dynamic_cast<IPaintGame*>(getIExternalLayer())) paint->behaviorsStarted();
}

void QzExternalLayer::notify(const std::vector<std::pair<std::string, std::string>>& results,
                             IExternalLayer*) {
    // The behaviour may have gone since it subscribed; the result is then dropped.
    if (WUX::Behavior* behavior = m_listener.behavior())
        behavior->callMethod("onExternalLayerNotify", results, false);
}

WUX::Behavior* HostedGame::Listener::behavior() const {
    const IBehaviorManager* behaviors = CQZActionsInterfaces::ms_pBehaviorManager;
    return behaviors && !name.empty() ? behaviors->getBehavior(target, name) : nullptr;
}

WUX::ScopedCrumbClass QzExternalLayer::crumb(const char* step) const {
    return {
        "Minigames",
        std::string(step) + " minigame with qzName: " + name.getString() + "and qzType " + type.getString(),
        __FILE__, __LINE__};
}
