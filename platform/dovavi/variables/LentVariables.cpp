/*
 * Puts the saved values into the container for a round of scripts, runs them one by one through
 * `change`, and gives the container back its former values in the destructor. What a script has
 * changed is saved and struck from `m_before`, so that it outlasts the round. Gifts for variables
 * no page knows yet are summed apart, in a run whose traces are taken back.
 */
#include "LentVariables.h"

#include "HasWord.h"
#include "ScriptExecutionInterface.h"
#include "UserDataService.h"

namespace WUX {

namespace {
std::string orZero(const std::string& text) { return text.empty() ? "0" : text; }
}  // namespace

bool setByScript(CVarsContainer& variables, ScriptExecutionInterface& scripts, const std::string& name,
                 const std::string& script) {
    std::string value;
    if (scripts.evaluate(script, value) != 0) return false;
    // Looked up only now, as the script may have set the variable itself. On an empty answer
    // "Anna" becomes "", while "5" stays and an unset variable remains unset.
    const auto* variable = variables.find(name);
    if (!value.empty() || (variable && !variable->isNumber)) variables.setVar(name, value, true);
    return true;
}

LentVariables::LentVariables(CVarsContainer& variables, ScriptExecutionInterface& scripts, bool isPageOpen)
    : m_variables(variables), m_scripts(scripts) {
    UserDataService& userData = UserDataService::instance();
    m_kept = userData.category(UserDataService::loadedVariables);
    for (const auto& [name, value] : userData.category(""))
        if (!value.empty()) m_kept[name] = value;
    // With a page open, a variable saved as "3" that the page has at "5" isn't lent, so scripts go
    // on from 5. Unset ones are lent all the same.
    std::erase_if(m_kept, [&](const auto& entry) {
        const auto* held = isPageOpen ? m_variables.find(entry.first) : nullptr;
        return held && held->text != entry.second;
    });
    m_before = m_variables.setBy([&] {
        for (const auto& [name, value] : m_kept) m_variables.setVar(name, value, true);
    });
}

LentVariables::~LentVariables() {
    // A script may also have set kept variables other than its own; these are saved here. This
    // comes before `takeBack`, which would undo them. `keep` only overwrites an entry that is
    // there, so the loop may go on.
    for (const auto& [name, value] : m_kept)
        if (m_variables.getStringVar(name) != value) keep(name);
    m_variables.takeBack(m_before);
}

void LentVariables::keep(const std::string& name) {
    m_kept[name] = m_variables.getStringVar(name);
    UserDataService::instance().put(name, m_kept[name]);
    m_before.erase(name);
}

void LentVariables::keepFirstGift(const std::string& name) {
    const std::string gift = m_variables.getStringVar(name);
    if (!gift.empty()) UserDataService::instance().put(name, gift, UserDataService::firstGifts);
}

bool LentVariables::change(const std::string& name, const std::string& script, bool onlyForFirstLoad) {
    UserDataService& userData = UserDataService::instance();
    if (onlyForFirstLoad && !userData.isKept(name)) return changeFirstGift(name, script);
    const std::string was = orZero(m_variables.getStringVar(name));
    bool worked = false;
    const auto before =
        m_variables.setBy([&] { worked = setByScript(m_variables, m_scripts, name, script); });
    if (m_kept.contains(name)) {
        if (worked) keep(name);  // where the next script may look for it
        return worked;
    }
    // Kept but not lent: the answer stays with the page's value and isn't saved here.
    if (userData.isKept(name)) return worked;
    if (!worked) {  // maybe only as there is no variable yet
        m_variables.takeBack(before);
        return changeFirstGift(name, script, true);
    }
    // If the session has 5 and the gifts 2, a script that adds 1 has just made 6; it runs again on
    // the 2 and stores 3. Where both were equal, or the script doesn't name the variable, the one
    // answer serves for both.
    if (was != orZero(userData.get(name, UserDataService::firstGifts)) && hasWord(script, name))
        changeFirstGift(name, script);
    else
        keepFirstGift(name);
    return true;
}

// Runs the script with what earlier ones have given. No page finds a trace of that, unless what it sets besides stays.
bool LentVariables::changeFirstGift(const std::string& name, const std::string& script, bool othersStay) {
    bool worked = false;
    auto before = m_variables.setBy([&] {
        const std::string gifts = UserDataService::instance().get(name, UserDataService::firstGifts);
        m_variables.setVar(name, orZero(gifts), true);
        worked = setByScript(m_variables, m_scripts, name, script);
        // Before `takeBack`, as the gift is read from the variable.
        if (worked) keepFirstGift(name);
    });
    if (othersStay) std::erase_if(before, [&](const auto& entry) { return entry.first != name; });
    m_variables.takeBack(before);
    return worked;
}

}  // namespace WUX
