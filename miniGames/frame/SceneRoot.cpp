/*
 * Loads a scene file, ties its nodes to the outlets of its root and runs its timelines. Outlets
 * register themselves while the root is constructed; the reader fills them, and `takeOver` then
 * checks and holds their nodes, so timelines can run only after that. The ends of timelines arrive
 * in `completedAnimationSequenceNamed`, which serves both the loops and the callbacks that are
 * meant for one run.
 */
#include "SceneRoot.h"

#include "GameSettings.h"
#include "Journal.h"

using namespace stage;

namespace arcade {

SceneRoot::~SceneRoot() {
    // The timelines are counted and may outlive the root, which they must not call then.
    if (m_timelines) m_timelines->setDelegate(nullptr);
}

std::string SceneRoot::takeOver(WUX::WUZVBAnimationManager* timelines) {
    m_timelines = timelines;
    m_timelines->setDelegate(this);
    std::string missing;
    for (const Binding& binding : std::exchange(m_bindings, {})) {
        Node* node = binding.node();
        if (!node && binding.isNeeded) missing += std::string(" ") + binding.name;
        // The root may be bound to an outlet of its own; a counted pointer to itself would keep it
        // alive for ever.
        if (node != dynamic_cast<Node*>(this)) m_boundNodes.emplace_back(node);
    }
    return missing;
}

void SceneRoot::runTimeline(const std::string& name, std::function<void()> then) {
    // Stored before the start and by name, so a newer callback replaces one that still waits.
    m_afterTimeline[name] = std::move(then);
    m_timelines->runAnimations(name);
}

void SceneRoot::runTimelineAlone(const std::string& name, std::function<void()> then) {
    m_afterTimeline[name] = std::move(then);
    m_timelines->runAnimations(name, true);
}

void SceneRoot::repeatTimeline(const std::string& name, std::function<bool()> again) {
    // A timeline that the file lacks would still report its end, and `again` could restart it
    // without end.
    if (m_timelines->getSequenceId(name) < 0) return;
    runTimeline(name, [this, name, again = std::move(again)] {
        if (again()) repeatTimeline(name, again);
    });
}

void SceneRoot::loopTimeline(const std::string& name) {
    if (m_timelines->getSequenceId(name) < 0) return;
    m_loops.insert(name);
    m_timelines->runAnimations(name);
}

void SceneRoot::completedAnimationSequenceNamed(WUX::WUZVBAnimationManager&, const std::string& name) {
    if (m_loops.contains(name)) m_timelines->runAnimations(name);
    // Taken out before the call, because the callback may store a new one under the same name, as
    // `repeatTimeline` does.
    if (const auto then = m_afterTimeline.extract(name); then && then.mapped()) then.mapped()();
}

SceneRoot* readScene(const std::string& file, const std::string& className, WUX::NodeLoader& loader,
                     WUX::ZvbObject* owner, WUX::NodeLoaderLibrary* otherClasses, OutletNeed need) {
    const auto library = otherClasses ? Ptr(otherClasses) : make<WUX::NodeLoaderLibrary>();
    library->registerLoader(className, &loader);
    QzBaseSprite::registerZvbNodeLoader(*library);
    WUX::ZvbSimpleReader reader(library.get());
    auto* root = dynamic_cast<SceneRoot*>(reader.readNodeWithOwner(file, owner));
    const std::string missing = root ? root->takeOver(reader.getAnimationManager()) : "";
    if (root && missing.empty()) return root;
    const std::string why = root ? file + lacksOutlets + missing
                                 : "\"" + file + "\" is no scene file with a root of the class " + className;
    if (need == needed)
        refuse(why);
    else
        log(6, "QZ", "The game plays without a part: %s", why.c_str());
    return nullptr;
}

}  // namespace arcade
