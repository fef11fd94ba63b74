#pragma once

#include <deque>
#include <map>
#include <memory>

#include "Behavior.h"
#include "BehaviorResource.h"
#include "IBehaviorManager.h"
#include "ILayerObserver.h"
#include "QzBehavior.h"

// Makes script behaviours of what content says, and keeps them as long as their targets live.
//
// A behaviour is made by `initBehaviors`, started with the automatic actions of its page, ended when its
// target leaves the page, and may then start again.
class BehaviorManager : public IBehaviorManager, public ILayerObserver {
public:
    void addBehavior(WUX::IBehaviorTarget* target, const QzBehavior* description) override;
    void addLayerBehavior(QzLayer* layer, const QzBehavior* description) override;
    WUX::Behavior* addBehaviorFromCache(WUX::IBehaviorTarget* target, const QzBehavior* description) override;
    void addBehaviorResource(const std::string& file) override;
    void initBehaviors() override;  // all of them exist before the first one runs

    WUX::Behavior* getBehavior(const std::string& targetId, const std::string& name) const override;
    WUX::Behavior* getBehaviorOf(const WUX::IBehaviorTarget& target, const std::string& name) const override;
    std::vector<WUX::Behavior*> getBehaviorsList(
        const WUX::IBehaviorTarget& target) const override;  // by name

    // Objects and layers that are on the page get "update" each frame.
    void addBehaviorComponent();
    void startBehaviors(const WUX::IBehaviorTarget& target) const;
    void destroyBehaviors(WUX::IBehaviorTarget* target) override;
    void removeBehaviorsOfTarget(WUX::IBehaviorTarget* target) override;

    void onLoad(QzLayer*) override {}
    void onReset(QzLayer* layer) override;
    void onDestroy(QzLayer* layer) override;

private:
    struct Pending {
        WUX::IBehaviorTarget* target;
        QzBehavior description;
    };
    // Ids may be given twice, on different pages: the target tells whose it is.
    struct Attached {
        WUX::IBehaviorTarget* target;
        stage::Ptr<WUX::Behavior> behavior;
    };
    using Behaviors = std::vector<stage::Weak<WUX::Behavior>>;  // any of them may end another one
    Behaviors of(const WUX::IBehaviorTarget* target) const;

    std::map<std::string, std::unique_ptr<WUX::BehaviorResource>> m_resources;  // by class
    std::multimap<std::pair<std::string, std::string>, Attached> m_behaviors;  // by id of the target and name
    std::deque<Pending> m_pending;
    const WUX::Behavior* m_initializing =
        nullptr;  // its page isn't open yet, but its id means its own target
};
