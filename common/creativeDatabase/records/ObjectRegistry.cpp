/*
 * Keeps two indexes for the whole program, objects by id and behaviour targets by tag, in one
 * Registry behind static methods. Each index works both ways: from a name to its things for
 * look-ups, and from a thing to its names, so that removal needs no name. They hold plain
 * pointers, so an object must be removed before it dies. Nothing here locks, so calls must not
 * overlap on different threads.
 */
#include "ObjectRegistry.h"

#include <memory_resource>
#include <unordered_map>

#include "AuthorMessage.h"
#include "Journal.h"
#include "Logger.h"
#include "QzObject.h"

namespace {
// What is filed under a name: several things under one name, and one thing under several.
template <class T>
class NameIndex {
public:
    // The same pair added twice is listed twice; `remove` takes out both.
    void add(const std::string& name, T* thing) {
        m_things[name].push_back(thing);
        m_names.emplace(thing, name);
    }
    void remove(T* thing) {  // all its entries
        const auto [first, last] = m_names.equal_range(thing);
        for (auto entry = first; entry != last; ++entry) {
            const auto found = m_things.find(entry->second);
            // Happens when a thing was filed twice under one name: the first round has erased both
            // entries and, with them, the emptied name.
            if (found == m_things.end()) continue;
            std::erase(found->second, thing);
            if (found->second.empty()) m_things.erase(found);
        }
        // Comes last, because the loop reads the names through these iterators.
        m_names.erase(first, last);
    }
    // The reference is good until something is added or removed under that name. Whoever changes
    // the registry while walking the list needs a copy. For an unknown name it is a shared empty
    // list, which later additions don't fill.
    const std::vector<T*>& find(const std::string& name) const {  // the newest comes last
        static const std::vector<T*> none;
        const auto found = m_things.find(name);
        return found == m_things.end() ? none : found->second;
    }

    std::vector<std::string> namesOf(const T* thing) const {
        std::vector<std::string> names;
        // The cast is needed only because the key type isn't const; the thing isn't changed.
        const auto [first, last] = m_names.equal_range(const_cast<T*>(thing));
        for (auto entry = first; entry != last; ++entry) names.push_back(entry->second);
        return names;
    }

private:
    // Keeps the entries together. Scattered among the records, each step of a look-up is a cache miss.
    std::pmr::unsynchronized_pool_resource m_pool;
    // Both maps must be declared after m_pool, so that they are destroyed before the memory they
    // use.
    std::pmr::unordered_map<std::string, std::vector<T*>> m_things{&m_pool};
    std::pmr::unordered_multimap<T*, std::string> m_names{&m_pool};
};

struct Registry {
    NameIndex<QzObject> objects;
    NameIndex<WUX::IBehaviorTarget> targets;
    // With both off, a duplicate is reported and filed all the same.
    bool uniqueIds = false, readsReplacements = false;
};

Registry& registry() {
    static auto& instance =
        *new Registry;  // objects of static records leave it after everything else is gone
    return instance;
}
}  // namespace

bool ObjectRegistry::add(QzObject& object) {
    const std::string& id = object.id.getString();
    if (id == "-1" || registry().readsReplacements) return false;  // -1 stands for no id
    // Generated objects skip this whole block, so they are filed without a message even when ids
    // must be unique.
    if (!withId(id).empty() && !object.isGenerated()) {
        const std::string message = "qzId should be unique: '" + id + "'";
        WUX::Logger::instance().logEvent(WUX::logErrors, message,
                                         registry().uniqueIds ? WUX::levelError : WUX::levelWarning);
        // The earlier object keeps the id to itself. Otherwise both are filed: after a second
        // "lamp", `withId` gives the first and then the second.
        if (registry().uniqueIds) {
            authorMessage(message, "Error");
            return false;
        }
        stage::log(6, "QZ", "%s", message.c_str());
        ShowOnce("qzID duplication", message);
    }
    registry().objects.add(id, &object);
    return true;
}

const std::vector<QzObject*>& ObjectRegistry::withId(const std::string& id) {
    return registry().objects.find(id);
}

void ObjectRegistry::requireUniqueIds(bool required) { registry().uniqueIds = required; }

// A flag and not a count: these must not be nested, as the first one to end switches filing on
// again.
ObjectRegistry::ReadingReplacements::ReadingReplacements() { registry().readsReplacements = true; }
ObjectRegistry::ReadingReplacements::~ReadingReplacements() { registry().readsReplacements = false; }

void ObjectRegistry::tag(const std::string& tag, WUX::IBehaviorTarget& target) {
    // Several targets may share a tag, so there is no check for duplicates.
    registry().targets.add(tag, &target);
}

const std::vector<WUX::IBehaviorTarget*>& ObjectRegistry::withTag(const std::string& tag) {
    return registry().targets.find(tag);
}

std::vector<std::string> ObjectRegistry::tagsOf(const QzObject& object) {
    // The object turns into its IBehaviorTarget base here, the pointer type under which `tag`
    // files it.
    return registry().targets.namesOf(&object);
}

void ObjectRegistry::remove(QzObject& object) {
    // An object without entries passes through both calls without effect.
    registry().objects.remove(&object);
    registry().targets.remove(&object);
}
