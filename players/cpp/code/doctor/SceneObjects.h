#pragma once

#include <algorithm>
#include <vector>

#include "QzObject.h"

namespace DoctorGame {

// Whoever hears a notification may delete any object, so controllers hold all of them weakly.
using Object = stage::Weak<QzObject>;

inline std::string idOf(const Object& object) { return object ? object->id.getString() : ""; }
inline bool same(const Object& a, const Object& b) { return a.get() == b.get(); }

// Objects in the order in which they were added. One that was deleted no longer counts.
class ObjectList {
public:
    void add(const Object& object) { m_objects.push_back(object); }  // even a second time
    void addOnce(const Object& object) {
        if (!contains(object)) add(object);
    }
    void remove(const Object& object) { std::erase(m_objects, object.get()); }  // all its entries
    void clear() { m_objects.clear(); }

    template <class Test>
    Object first(const Test& test) const {  // or null; the test must not change the list
        for (const Object& object : m_objects)
            if (object && test(object)) return object;
        return {};
    }
    bool contains(const Object& wanted) const {
        return bool(first([&](const Object& object) { return same(object, wanted); }));
    }
    bool empty() const {
        return !first([](const Object&) { return true; });
    }
    std::vector<Object> all() const {  // a copy, to walk while notifications go out
        std::vector<Object> living = m_objects;
        std::erase(living, nullptr);
        return living;
    }

private:
    std::vector<Object> m_objects;
};

// A value for each of some objects, in the order in which they got one.
template <class Value>
class ObjectMap {
public:
    using Entry = std::pair<Object, Value>;

    Value& operator[](const Object& object) {
        const auto found = std::ranges::find(m_entries, object.get(), [](Entry& e) { return e.first.get(); });
        return found == m_entries.end() ? m_entries.emplace_back(object, Value{}).second : found->second;
    }
    void erase(const Object& object) {
        std::erase_if(m_entries, [&](const Entry& entry) { return same(entry.first, object); });
    }
    void clear() { m_entries.clear(); }

    template <class Test>
    Object first(const Test& test) const {  // for which test(object, value) holds, or null
        for (const auto& [object, value] : m_entries)
            if (object && test(object, value)) return object;
        return {};
    }

private:
    std::vector<Entry> m_entries;
};

}  // namespace DoctorGame
