#pragma once

#include <map>
#include <string>
#include <variant>
#include <vector>

namespace WUX {

// Values that a scene file gives a node beyond what its class knows: "$points" of the file is "points" here.
class ZVBDynamicProperties {
public:
    using Value = std::variant<bool, int, float, std::string>;
    virtual ~ZVBDynamicProperties() = default;

    void setProperty(const std::string& name, Value value) { m_values[name] = std::move(value); }
    bool hasProperty(const std::string& name) const { return m_values.contains(name); }
    // Empty when there is none, or one of another type; whole numbers also count as others.
    bool getBoolProperty(const std::string& name) const { return get<bool>(name); }
    int getIntProperty(const std::string& name) const { return get<int>(name); }
    float getFloatProperty(const std::string& name) const {
        return std::holds_alternative<int>(find(name)) ? float(get<int>(name)) : get<float>(name);
    }
    std::string getStringProperty(const std::string& name) const { return get<std::string>(name); }
    std::vector<std::string> getStringsProperty(const std::string& name, char separator) const;
    std::map<std::string, Value> getPropertiesByPrefix(const std::string& prefix) const;
    std::string toString() const;  // a line for each, for authors

private:
    const Value& find(const std::string& name) const;
    template <class T>
    T get(const std::string& name) const {
        const T* value = std::get_if<T>(&find(name));
        return value ? *value : T{};
    }

    std::map<std::string, Value> m_values;
};

}  // namespace WUX
