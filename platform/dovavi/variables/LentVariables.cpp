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
    std::erase_if(m_kept, [&](const auto& entry) {
        const auto* held = isPageOpen ? m_variables.find(entry.first) : nullptr;
        return held && held->text != entry.second;
    });
    m_before = m_variables.setBy([&] {
        for (const auto& [name, value] : m_kept) m_variables.setVar(name, value, true);
    });
}

LentVariables::~LentVariables() {
    for (const auto& [name, value] : m_kept)
        if (m_variables.getStringVar(name) != value) keep(name);
    m_variables.takeBack(m_before);
}

void LentVariables::keep(const std::string& name) {
    m_kept[name] = m_variables.getStringVar(name);
    UserDataService::instance().put(name, m_kept[name]);
    m_before.erase(name);
}

bool LentVariables::change(const std::string& name, const std::string& script) {
    UserDataService& userData = UserDataService::instance();
    const std::string was = m_variables.getStringVar(name);
    bool worked = false;
    const auto before =
        m_variables.setBy([&] { worked = setByScript(m_variables, m_scripts, name, script); });
    if (m_kept.contains(name)) {
        if (worked) keep(name);  // where the next script may look for it
    } else if (!userData.isKept(name)) {
        if (!worked) {  // maybe only as there is no variable yet
            m_variables.takeBack(before);
            return changeFirstGift(name, script, true);
        }
        const std::string gift = m_variables.getStringVar(name);
        if (hasWord(script, name) && orZero(userData.get(name, UserDataService::firstGifts)) != orZero(was))
            changeFirstGift(name, script);
        else if (!gift.empty())
            userData.put(name, gift, UserDataService::firstGifts);
    }
    return worked;
}

bool LentVariables::changeFirstGift(const std::string& name, const std::string& script, bool othersStay) {
    UserDataService& userData = UserDataService::instance();
    bool worked = false;
    std::string gift;
    auto before = m_variables.setBy([&] {
        m_variables.setVar(name, orZero(userData.get(name, UserDataService::firstGifts)), true);
        worked = setByScript(m_variables, m_scripts, name, script);
        gift = m_variables.getStringVar(name);
    });
    if (othersStay) std::erase_if(before, [&](const auto& entry) { return entry.first != name; });
    m_variables.takeBack(before);
    if (worked && !gift.empty()) userData.put(name, gift, UserDataService::firstGifts);
    return worked;
}

}  // namespace WUX
