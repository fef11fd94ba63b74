#pragma once

#include <string>
#include <unordered_map>
#include <vector>

class QzObject;

namespace WUX {
class IBehaviorTarget;
}

// What is filed under a name: several things under one name, and one thing under several.
template <class T>
class NameIndex {
public:
    void add(const std::string& name, T* thing) {
        m_things[name].push_back(thing);
        m_names.emplace(thing, name);
    }
    bool remove(T* thing) {  // all its entries; false when there was none
        const auto [first, last] = m_names.equal_range(thing);
        for (auto entry = first; entry != last; ++entry) {
            const auto found = m_things.find(entry->second);
            if (found == m_things.end()) continue;
            std::erase(found->second, thing);
            if (found->second.empty()) m_things.erase(found);
        }
        const bool any = first != last;
        m_names.erase(first, last);
        return any;
    }
    const std::vector<T*>& find(const std::string& name) const {  // the newest comes last
        static const std::vector<T*> none;
        const auto found = m_things.find(name);
        return found == m_things.end() ? none : found->second;
    }

    std::vector<std::string> namesOf(const T* thing) const {
        std::vector<std::string> names;
        const auto [first, last] = m_names.equal_range(const_cast<T*>(thing));
        for (auto entry = first; entry != last; ++entry) names.push_back(entry->second);
        return names;
    }

private:
    std::unordered_map<std::string, std::vector<T*>> m_things;
    std::unordered_multimap<T*, std::string> m_names;
};

// Finds the objects of all loaded pages by id, and behaviour targets by tag. An object enters when its id is
// set and leaves both when it dies.
class ObjectRegistry {
public:
    // Files the object under its id. A second object with an id is reported; with unique ids it isn't filed.
    // Generated objects may share theirs.
    static bool add(QzObject& object);
    static const std::vector<QzObject*>& withId(const std::string& id);  // the newest comes last
    static void requireUniqueIds(bool required);
    // Objects that are read while one lives will replace those with their ids: a second object with an id is
    // neither reported nor filed.
    struct ReadingReplacements {
        ReadingReplacements();
        ~ReadingReplacements();
    };

    static void tag(const std::string& tag, WUX::IBehaviorTarget& target);
    static const std::vector<WUX::IBehaviorTarget*>& withTag(const std::string& tag);  // likewise

    static std::vector<std::string> tagsOf(const QzObject& object);

    static void remove(QzObject& object);
};
