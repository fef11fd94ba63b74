#pragma once

#include <set>

#include "QzBaseSprite.h"
#include "ZvbSimpleReader.h"

namespace arcade {

using VodiradOdov::QzBaseSprite;

// The second base of a node that stands at the root of a scene file: its outlets and its timelines.
class SceneRoot : public WUX::ZvbObject, private WUX::ZvbAnimationDelegate {
public:
    ~SceneRoot() override;

    // `then` comes in a later frame, also for a timeline that the file lacks. A run that starts again while
    // it plays ends once, with the newer `then`.
    void runTimeline(const std::string& name, std::function<void()> then = {});
    // The same, but timelines that move the same things end at once, without their `then`.
    void runTimelineAlone(const std::string& name, std::function<void()> then = {});
    // Once, and again as long as `again` says so at its end. One that the file lacks is left out.
    void repeatTimeline(const std::string& name, std::function<bool()> again);
    // Again and again, to the end of the round in which `stopLooping` comes. One not in the file is left out.
    void loopTimeline(const std::string& name);
    void stopLooping() { m_loops.clear(); }
    WUX::WUZVBAnimationManager& timelines() const { return *m_timelines; }

    // For `readScene`. Answers the needed outlets that are missing.
    std::string takeOver(WUX::WUZVBAnimationManager* timelines);

private:
    template <class>
    friend class Outlet;
    void completedAnimationSequenceNamed(WUX::WUZVBAnimationManager&, const std::string& name) override;

    struct Binding {
        const char* name;
        bool isNeeded;
        std::function<stage::Node*()> node;
    };
    std::vector<Binding> m_bindings;
    std::vector<stage::Ptr<stage::Node>> m_boundNodes;
    stage::Ptr<WUX::WUZVBAnimationManager> m_timelines;
    std::map<std::string, std::function<void()>> m_afterTimeline;
    std::set<std::string> m_loops;
};

enum OutletNeed { needed, mayLack };

// A node of the scene file, as a member of its root. It lives as long as the root, also when it is removed
// from the tree, and is never null unless it may lack.
template <class T = stage::Node>
class Outlet {
public:
    Outlet(SceneRoot& root, const char* name, OutletNeed need = needed) {
        root.addOutlet(name, &m_node);
        root.m_bindings.push_back({name, need == needed, [this] { return m_node; }});
    }
    Outlet(const Outlet&) = delete;
    operator T*() const { return m_node; }
    T* operator->() const { return m_node; }

private:
    T* m_node = nullptr;
};

// What authors are told of a scene file, before the names.
inline constexpr const char* lacksOutlets = " lacks these outlets, or has them of another kind:";

// For a class of nodes without a `create` of its own.
template <class T>
class ClassLoader : public WUX::NodeLoader {
    stage::Node* createNode() override { return stage::createPooled<T>(); }
};

// The root, pooled. The file may name its class, "QzBaseSprite" and the other classes. Null, after `refuse`,
// when the file can't be read, has another root or lacks a needed outlet.
SceneRoot* readScene(const std::string& file, const std::string& className, WUX::NodeLoader& loader,
                     WUX::ZvbObject* owner, WUX::NodeLoaderLibrary* otherClasses, OutletNeed need = needed);

template <class Root>
Root* readScene(const std::string& file, const std::string& className, WUX::ZvbObject* owner = nullptr,
                WUX::NodeLoaderLibrary* otherClasses = nullptr) {
    return dynamic_cast<Root*>(
        readScene(file, className, *stage::make<ClassLoader<Root>>(), owner, otherClasses));
}

// The same for what a game can do without: it logs instead of refusing.
template <class Root>
Root* readPart(const std::string& file, const std::string& className,
               WUX::NodeLoaderLibrary* otherClasses = nullptr) {
    return dynamic_cast<Root*>(
        readScene(file, className, *stage::make<ClassLoader<Root>>(), nullptr, otherClasses, mayLack));
}

}  // namespace arcade
