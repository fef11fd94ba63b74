#pragma once

#include <map>
#include <memory>
#include <vector>

#include "NameTable.h"
#include "Words.h"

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
    // Names of types, separated by blanks. A misspelt one doesn't compile.
    struct Types {
        consteval Types(const char* text) : names(text) {
            forEachWord(names, [](std::string_view name) {
                if (Table.resolve(name) == -1) throw "no such type";
            });
        }
        std::string_view names;
    };
    template <class T>
    void add(Types types) {
        forEachWord(types.names,
                    [this](std::string_view name) { this->template add<T>(Table.resolve(name)); });
    }
    using TFactory<int, Base>::add;  // by number, for a type without a name
};
