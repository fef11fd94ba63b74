#pragma once

#include <map>
#include <string>
#include <vector>

namespace WUX {

// What scripts hand to content functions and games. In a script each is a plain table.

// { level = 3 }
class MapWrapper {
public:
    using Map = std::map<std::string, std::string>;
    MapWrapper(Map map = {}) : m_map(std::move(map)) {}
    const Map& getMap() const { return m_map; }

private:
    Map m_map;
};

// { qzId = "ball", qzBasePosition = { x = 50, y = 50 } }: texts, and attributes by key.
class DoubleMapWrapper {
public:
    using Map = MapWrapper::Map;
    using DoubleMap = std::map<std::string, Map>;
    DoubleMapWrapper(Map map = {}, DoubleMap doubleMap = {})
        : m_map(std::move(map)), m_doubleMap(std::move(doubleMap)) {}
    const Map& getMap() const { return m_map; }
    const DoubleMap& getDoubleMap() const { return m_doubleMap; }

private:
    Map m_map;
    DoubleMap m_doubleMap;
};

class IStringifyable {
public:
    virtual ~IStringifyable() = default;
    virtual std::string toString() const = 0;
};

// { "first", 2, true }: values in order, owned by the container.
class ParamsContainer {
public:
    void add(std::string text) { m_values.emplace_back(std::move(text)); }
    std::vector<IStringifyable*> getParamsVector() const {
        std::vector<IStringifyable*> params;
        for (const Value& value : m_values) params.push_back(const_cast<Value*>(&value));
        return params;
    }

private:
    struct Value : IStringifyable {
        explicit Value(std::string value) : text(std::move(value)) {}
        std::string toString() const override { return text; }
        std::string text;
    };
    std::vector<Value> m_values;
};

}  // namespace WUX
