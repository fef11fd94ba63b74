#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// The attributes of one XML element, in the order in which content wrote them.
class Attributes {
public:
    Attributes() = default;
    Attributes(std::initializer_list<std::pair<std::string, std::string>> pairs) : m_pairs(pairs) {}

    void add(std::string name, std::string value) { m_pairs.emplace_back(std::move(name), std::move(value)); }
    bool has(std::string_view name) const { return find(name) != nullptr; }
    const std::string& operator[](std::string_view name) const {  // "" when absent
        static const std::string none;
        const std::string* value = find(name);
        return value ? *value : none;
    }
    const std::string& first() const {  // the value of the name that sorts first
        static const std::string none;
        return m_pairs.empty() ? none : std::min_element(m_pairs.begin(), m_pairs.end())->second;
    }
    bool empty() const { return m_pairs.empty(); }
    size_t size() const { return m_pairs.size(); }
    auto begin() const { return m_pairs.begin(); }
    auto end() const { return m_pairs.end(); }
    bool operator==(const Attributes&) const = default;

private:
    const std::string* find(std::string_view name) const {
        for (const auto& [key, value] : m_pairs)
            if (key == name) return &value;
        return nullptr;
    }
    std::vector<std::pair<std::string, std::string>> m_pairs;
};
