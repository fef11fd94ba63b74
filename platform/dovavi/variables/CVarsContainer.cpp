/*
 * Holds the variables in a hash map for quick lookup, and their names in a sorted set for walks in
 * order. Both setters go through `at`, which enters a new name in both and, during `setBy`, notes
 * the former text for `takeBack`. Text and number are worked out when a variable is set, so that
 * reading one parses nothing.
 */
#include "CVarsContainer.h"

#include <utility>

#include "Logger.h"
#include "Numbers.h"

namespace WUX {

namespace {
void logChange(const std::string& name, const std::string& from, const std::string& to) {
    if (from != to) Logger::instance().logEvent(logVariables, name + " = " + to, levelInfo);
}
}  // namespace

CVarsContainer& CVarsContainer::instance() {
    static CVarsContainer container;
    return container;
}

const CVarsContainer::Value* CVarsContainer::find(std::string_view name) const {
    const auto found = m_values.find(name);
    return found == m_values.end() ? nullptr : &found->second;
}

CVarsContainer::Value& CVarsContainer::at(const std::string& name) {
    const auto [entry, isNew] = m_values.try_emplace(name);
    // The view must be of the map's own key, which stays in place when the map grows; the caller's
    // string may soon be gone.
    if (isNew) m_names.insert(entry->first);
    // Only the first note of a name counts: set from "1" to "2" and then "3", it comes back as
    // "1". A new one is noted as none, so that `takeBack` unsets it.
    if (m_before) m_before->try_emplace(name, isNew ? std::nullopt : std::optional(entry->second.text));
    return entry->second;
}

void CVarsContainer::setVar(const std::string& name, float value) {
    Value& variable = at(name);
    const Value before = std::exchange(variable, {stage::text(value), value, true});
    m_changed = true;
    logChange(name, before.text, variable.text);
}

void CVarsContainer::setVar(const std::string& name, const std::string& value, bool changed) {
    Value& variable = at(name);
    const std::string before = std::exchange(variable.text, value);
    // So that a text which begins with no number reads 0, not the former number. "12 apples" reads
    // 12, but doesn't count as a number.
    variable.number = 0;
    stage::leadingNumber(value, variable.number);
    float whole;
    variable.isNumber = stage::readNumber(value, whole);
    if (changed) m_changed = true;
    logChange(name, before, value);
}

float CVarsContainer::getFloatVar(const std::string& name) const {
    const Value* value = find(name);
    return value ? value->number : 0;
}

std::string CVarsContainer::getStringVar(const std::string& name) const {
    const Value* value = find(name);
    return value ? value->text : "";
}

void CVarsContainer::getNextStringVar(const std::string& name, std::string& next, std::string& value) const {
    const auto found = m_names.upper_bound(name);  // never the variable named "", which would end the walk
    next = found == m_names.end() ? "" : std::string(*found);
    value = next.empty() ? "" : find(next)->text;
}

void CVarsContainer::getNextFloatVar(const std::string& name, std::string& next, float& value) const {
    auto found = m_names.upper_bound(name);
    while (found != m_names.end() && !find(*found)->isNumber) ++found;
    next = found == m_names.end() ? "" : std::string(*found);
    value = next.empty() ? 0 : find(next)->number;
}

bool CVarsContainer::varChanged(bool reset) {
    const bool changed = m_changed;
    if (reset) m_changed = false;
    return changed;
}

void CVarsContainer::unsetVar(const std::string& name) {
    // First the view, then the key: the set compares the names it holds, and their characters
    // belong to the map.
    m_names.erase(name);
    if (m_values.erase(name)) m_changed = true;
}

// Not to be nested: the inner call would end the notes of the outer one.
CVarsContainer::Before CVarsContainer::setBy(const std::function<void()>& work) {
    Before before;
    m_before = &before;
    work();
    m_before = nullptr;
    return before;
}

void CVarsContainer::takeBack(const Before& before) {
    for (const auto& [name, text] : before)
        if (text)
            setVar(name, *text, true);
        else
            unsetVar(name);
}

void CVarsContainer::clear() {
    m_names.clear();
    m_values.clear();
    m_changed = false;
}

}  // namespace WUX
