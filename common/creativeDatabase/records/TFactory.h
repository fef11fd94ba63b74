#pragma once

#include <initializer_list>
#include <map>
#include <memory>
#include <vector>

#include "NameTable.h"

// Makes things of one family by key: each call a new one, with the defaults of its class.
template <class Key, class Base>
class TFactory {
public:
    template <class T>
    bool add(const Key& key) {  // false for a known key: the first class stays
        return m_makers.emplace(key, [] { return std::unique_ptr<Base>(std::make_unique<T>()); }).second;
    }
    std::unique_ptr<Base> get(const Key& key) const {  // null for an unknown key
        const auto found = m_makers.find(key);
        return found == m_makers.end() ? nullptr : found->second();
    }
    std::vector<Key> keys() const {  // ascending
        std::vector<Key> keys;
        for (const auto& entry : m_makers) keys.push_back(entry.first);
        return keys;
    }

private:
    std::map<Key, std::unique_ptr<Base> (*)()> m_makers;
};

// A factory whose keys are the numbers of a name table.
template <class Base, const auto& Table>
class TypeFactory : public TFactory<int, Base> {
public:
    // A type by name, checked at compile time; by number only where the table has no name for it.
    struct Type {
        consteval Type(const char* name) : number(valueOf(Table, name)) {}
        constexpr Type(int value) : number(value) {}
        int number;
    };
    template <class T>
    void add(std::initializer_list<Type> types) {
        for (const Type type : types) TFactory<int, Base>::template add<T>(type.number);
    }
};
