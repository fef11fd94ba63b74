/*
 * Creates scripted behaviours for layers and objects, finds them by target id and name, and takes
 * them through start, update, reset and removal. Descriptions wait in `m_pending` until
 * `initBehaviors` first creates them all and then initialises them, so that one behaviour can find
 * another while it is being initialised. Several targets may share an id; lookups by id therefore
 * have to choose, while the others compare the target's address.
 */
#include "BehaviorManager.h"

#include "AuthorMessage.h"
#include "CQZActionsInterfaces.h"
#include "CurrentPage.h"
#include "Node.h"
#include "QzScene.h"
#include "ScriptExecutionInterface.h"
#include "qzLog.h"

using stage::Ptr;
using WUX::Behavior;
using WUX::IBehaviorTarget;

namespace {
std::string getUniqueId() {
    static int count = 0;
    return std::to_string(++count) + "_behaviorTargetUniqueId";
}

// The strong reference keeps a behaviour alive during its own call, even if its script has it
// removed. Those that died earlier are passed over.
template <class Use>
void each(const std::vector<stage::Weak<Behavior>>& behaviors, const Use& use) {
    for (const auto& behavior : behaviors)
        if (const Ptr<Behavior> alive = behavior.get()) use(*alive);
}

bool holds(const OwnedRecords<QzObject>& objects, const IBehaviorTarget* target) {
    return std::ranges::any_of(objects, [=](const auto& object) {
        return object.get() == target || holds(object->m_children, target);
    });
}

bool isOnOpenPage(const IBehaviorTarget* target) {
    const QzScene* page = CCreativeStructHelper::getCurrentScene();
    return page && (page == target || findLayer(page->m_layers, [=](const QzLayer& layer) {
                        return &layer == target || holds(layer.m_childObjects, target);
                    }));
}

// The behaviours that a target had when it came on the page.
class BehaviorComponent : public stage::Component {
public:
    BehaviorComponent(const std::string& id, std::vector<stage::Weak<Behavior>> behaviors)
        : Component(id), m_behaviors(std::move(behaviors)) {}
    void update(float) override {
        // The script's method gets no arguments, so the time since the last frame isn't passed on.
        each(m_behaviors,
             [](Behavior& behavior) { behavior.callMethod("update", std::vector<std::string>(), false); });
    }

private:
    const std::vector<stage::Weak<Behavior>> m_behaviors;
};
}  // namespace

void BehaviorManager::addBehaviorResource(const std::string& file) {
    WUX::ScriptExecutionInterface* scripts = CQZActionsInterfaces::ms_pScriptExecution;
    std::unique_ptr<WUX::BehaviorResource> resource(scripts ? scripts->loadBehaviorResource(file) : nullptr);
    if (!resource) return qzLog(6, "QZ", "Failed to create behavior resource for file name %s", file.c_str());
    const std::string name = resource->getClassName();
    // `try_emplace` leaves `resource` untouched when the name is known: the first file stays in
    // use, and the later one is freed on return.
    const auto [known, added] = m_resources.try_emplace(name, std::move(resource));
    if (!added)
        authorMessage("Behavior resource " + name + " exists in more than one files:" + file + " and " +
                          known->second->getFileName(),
                      "Behaviors error");
}

void BehaviorManager::addBehavior(IBehaviorTarget* target, const QzBehavior* description) {
    m_pending.push_back({target, *description});
}

void BehaviorManager::addLayerBehavior(QzLayer* layer, const QzBehavior* description) {
    // Observing the layer is what brings `onReset` and `onDestroy` here.
    layer->addObserver(this);
    addBehavior(layer, description);
}

void BehaviorManager::initBehaviors() {
    Behaviors made;
    // Scripts that are made may add more.
    while (!m_pending.empty()) {
        // Copied before it is popped, since creating the behaviour may add to the queue and still
        // needs the description.
        const Pending next = m_pending.front();
        m_pending.pop_front();
        if (Behavior* behavior = addBehaviorFromCache(next.target, &next.description))
            made.emplace_back(behavior);
    }
    each(made, [this](Behavior& behavior) {
        // The previous value is put back afterwards, so an initialisation that sets off another
        // one is still known as the current one when the inner one is through.
        const Behavior* outer = std::exchange(m_initializing, &behavior);
        behavior.initOnce();
        m_initializing = outer;
    });
}

Behavior* BehaviorManager::addBehaviorFromCache(IBehaviorTarget* target, const QzBehavior* description) {
    const std::string name = description->name.getString();
    // The id is part of the key in `m_behaviors`, so a target needs one of its own before it is
    // read below. The first such target gets "1_behaviorTargetUniqueId".
    if (target->hasDefaultId()) target->setTargetId(getUniqueId());
    const std::string id = target->getTargetId();
    // Only the same target is refused a second behaviour of this name; another target with the
    // same id may have one.
    if (getBehaviorOf(*target, name)) {
        qzLog(6, "QZ", "Behavior name %s already exists on object with id %s", name.c_str(), id.c_str());
        return nullptr;
    }
    const auto resource = m_resources.find(name);
    if (resource == m_resources.end()) {
        authorMessage("No matching behavior resource for behavior name " + name, "Behaviors error");
        return nullptr;
    }
    const auto behavior = Ptr<Behavior>::adopt(resource->second->createBehavior(target));
    if (!behavior) {
        qzLog(6, "QZ", "Failed to create behavior %s for behavior target %s", name.c_str(), id.c_str());
        return nullptr;
    }
    const Attributes properties = description->properties.getParamAttribute(0);
    behavior->setProperties({properties.begin(), properties.end()}, true);
    m_behaviors.insert({{id, name}, {target, behavior}});
    return behavior.get();
}

Behavior* BehaviorManager::getBehavior(const std::string& targetId, const std::string& name) const {
    const auto [first, last] = m_behaviors.equal_range({targetId, name});
    // The first entry is the fallback, which is why the loop doesn't test it for the open page.
    // With entries A, B and C under one key, B is found if it alone is on the open page, and A if
    // none is. The behaviour being initialised comes before both rules, so that a script finds its
    // own copy and not that of a namesake.
    Behavior* found = first == last ? nullptr : first->second.behavior.get();
    for (auto entry = first; entry != last; ++entry) {
        Behavior* behavior = entry->second.behavior.get();
        if (behavior == m_initializing) return behavior;
        if (entry != first && isOnOpenPage(entry->second.target)) found = behavior;
    }
    return found;
}

Behavior* BehaviorManager::getBehaviorOf(const IBehaviorTarget& target, const std::string& name) const {
    const auto [first, last] = m_behaviors.equal_range({target.getTargetId(), name});
    for (auto entry = first; entry != last; ++entry)
        if (entry->second.target == &target) return entry->second.behavior.get();
    return nullptr;
}

std::vector<Behavior*> BehaviorManager::getBehaviorsList(const IBehaviorTarget& target) const {
    std::vector<Behavior*> list;
    for (const auto& behavior : of(&target)) list.push_back(behavior.get());
    return list;
}

// Gives a list of its own, so callers can go through it while scripts change `m_behaviors`.
BehaviorManager::Behaviors BehaviorManager::of(const IBehaviorTarget* target) const {
    Behaviors own;
    for (const auto& [names, attached] : m_behaviors)
        if (attached.target == target) own.emplace_back(attached.behavior);
    return own;
}

void BehaviorManager::addBehaviorComponent() {
    for (const auto& [names, attached] : m_behaviors) {
        const std::string& id = names.first;
        stage::Node* node = attached.target->getEngineNode();
        // A target with three behaviours comes by three times but gets one component, as the first
        // already holds all three. The same test makes repeated calls harmless for nodes that have
        // theirs.
        if (!node || node->component(id)) continue;
        node->addComponent(stage::make<BehaviorComponent>(id, of(attached.target)).get());
        qzPrint("BehaviorComponent has been added to behavior target %s", id.c_str());
    }
}

void BehaviorManager::startBehaviors(const IBehaviorTarget& target) const {
    each(of(&target), [](Behavior& behavior) { behavior.start(); });
}

void BehaviorManager::destroyBehaviors(IBehaviorTarget* target) {
    // The entries stay in `m_behaviors`, so the same behaviours can be started again after a
    // reset.
    each(of(target), [](Behavior& behavior) {
        behavior.reset();
        behavior.destroy();
    });
}

void BehaviorManager::removeBehaviorsOfTarget(IBehaviorTarget* target) {
    // Waiting descriptions go first: they point to the target, and `initBehaviors` would otherwise
    // create behaviours for one that is gone.
    std::erase_if(m_pending, [&](const Pending& pending) { return pending.target == target; });
    each(of(target), [](Behavior& behavior) { behavior.destroy(); });
    // Comes after `destroy`, so that scripts can still find their behaviours by name while they
    // shut down.
    std::erase_if(m_behaviors, [&](const auto& entry) { return entry.second.target == target; });
}

void BehaviorManager::onReset(QzLayer* layer) { destroyBehaviors(layer); }
void BehaviorManager::onDestroy(QzLayer* layer) { removeBehaviorsOfTarget(layer); }
