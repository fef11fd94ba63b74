#pragma once

#include <string>
#include <vector>

class QzBehavior;
class QzLayer;

namespace WUX {
class Behavior;
class IBehaviorTarget;
}  // namespace WUX

// The script behaviours attached to book, scenes, layers and objects.
class IBehaviorManager {
public:
    virtual ~IBehaviorManager() = default;

    // Takes a description from content. `initBehaviors` makes the behaviour, "from cache" it is made at once.
    virtual void addBehavior(WUX::IBehaviorTarget* target, const QzBehavior* description) = 0;
    virtual void addLayerBehavior(QzLayer* layer, const QzBehavior* description) = 0;
    virtual WUX::Behavior* addBehaviorFromCache(WUX::IBehaviorTarget* target,
                                                const QzBehavior* description) = 0;
    virtual void addBehaviorResource(const std::string& file) = 0;
    virtual void initBehaviors() = 0;

    // Pages may use the same id: the target on the open page comes first.
    virtual WUX::Behavior* getBehavior(const std::string& targetId, const std::string& name) const = 0;
    virtual WUX::Behavior* getBehaviorOf(const WUX::IBehaviorTarget& target,
                                         const std::string& name) const = 0;
    virtual std::vector<WUX::Behavior*> getBehaviorsList(const WUX::IBehaviorTarget& target) const = 0;

    virtual void destroyBehaviors(WUX::IBehaviorTarget* target) = 0;  // they end, but stay attached
    virtual void removeBehaviorsOfTarget(WUX::IBehaviorTarget* target) = 0;
};
