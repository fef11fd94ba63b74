/*
 * Looks up, lists and prints the values that a scene file gave to a node.
 */
#include "ZVBDynamicProperties.h"

#include "Numbers.h"
#include "Texts.h"

namespace WUX {

const ZVBDynamicProperties::Value& ZVBDynamicProperties::find(const std::string& name) const {
    // Holds the first type of the variant, a bool that is false; getters of other types see a
    // mismatch and return their own empty value.
    static const Value none;
    const auto found = m_values.find(name);
    return found == m_values.end() ? none : found->second;
}

std::vector<std::string> ZVBDynamicProperties::getStringsProperty(const std::string& name,
                                                                  char separator) const {
    return qzUtils::splitDelimitedText(getStringProperty(name), separator);
}

std::map<std::string, ZVBDynamicProperties::Value> ZVBDynamicProperties::getPropertiesByPrefix(
    const std::string& prefix) const {
    std::map<std::string, Value> found;
    // The map is sorted, so names with one prefix stand together: for "pt" the walk takes "pt1"
    // and "pt2" and stops at "q".
    for (auto each = m_values.lower_bound(prefix); each != m_values.end() && each->first.starts_with(prefix);
         ++each)
        found.insert(*each);
    return found;
}

std::string ZVBDynamicProperties::toString() const {
    struct {
        // Without a case of its own, a bool wouldn't print as a word.
        std::string operator()(bool value) const { return value ? "true" : "false"; }
        std::string operator()(int value) const { return std::to_string(value); }
        std::string operator()(float value) const { return stage::text(value); }
        std::string operator()(const std::string& value) const { return value; }
    } text;
    std::string all;
    for (const auto& [name, value] : m_values) all += name + " = " + std::visit(text, value) + "\n";
    return all;
}

}  // namespace WUX
