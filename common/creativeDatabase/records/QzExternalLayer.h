#pragma once

#include "BreadCrumbs.h"
#include "IExternalLayer.h"
#include "QzLayer.h"

inline constexpr MemberClass CConfigurationFile{"path to config file - external layer"};
inline constexpr MemberClass CMiniGame{"The type of the external layer, when qzType doesn't say it"};

// What belongs to the game of this very layer.
struct HostedGame {
    HostedGame() = default;
    HostedGame(const HostedGame&) = delete;
    ~HostedGame() {
        if (m_view) m_game->setCallback(nullptr);
    }

    struct Listener {  // the behaviour that hears of results
        std::string target, name;
        WUX::Behavior* behavior() const;  // null when it is gone, and when nobody subscribed
    };
    IExternalLayer* m_game = nullptr;  // lives as long as its view
    stage::Weak<stage::Node> m_view;
    Listener m_listener;
};

// A layer whose content is a game that is written in code. Scripts drive the game through it, and a script
// behaviour that subscribes hears of its results.
class QzExternalLayer : public Declared<QzExternalLayer, QzLayer>,
                        public WUX::IExternalLayerProxy,
                        public IExternalLayerCallback,
                        private NotCopied<HostedGame> {
public:
    CBaseString configurationFile{*this, "qzConfigurationFile", CConfigurationFile, "", File};
    CBaseStringList initParam{*this, "qzInitParam", CInitParam};
    CBaseString type{*this, "qzType", CType};
    CBaseString miniGame{*this, "qzMiniGame", CMiniGame};

    const std::string& gameName() const;  // by which the player finds the game

    eLayerType layerType() const override { return eLayerTypeExternal; }
    void reset() override;
    void unloadCompleted() override { setIExternalLayer(nullptr); }

    void setIExternalLayer(IExternalLayer* game);
    IExternalLayer* getIExternalLayer() const { return m_view ? m_game : nullptr; }
    void behaviorsStarted();  // told by the page, also for a layer without any

    // --- Scripts. Without a game, nothing happens.
    void start(const WUX::MapWrapper& params) override;
    void sendNotification(const std::string& notification, const WUX::MapWrapper& params) override;
    // Subscribes a behaviour, or lets go of the game until the layer is loaded again.
    void setCallback(bool enable, const std::string& targetId, const std::string& behaviorName) override;
    void pause() override;
    void resume() override;
    void reload() override;  // a new game; whoever subscribed stays subscribed
    WUX::ComponentHandle* getComponent(const std::string& component) override;
    WUX::ComponentHandle* getComponent(const std::string& component,
                                       const std::string& behaviorName) override;

    void notify(const std::vector<std::pair<std::string, std::string>>& results, IExternalLayer*) override;

private:
    WUX::ScopedCrumbClass crumb(const char* step) const;
};

// The one that content creates.
class QzExternalGameLayer : public Declared<QzExternalGameLayer, QzExternalLayer> {};
