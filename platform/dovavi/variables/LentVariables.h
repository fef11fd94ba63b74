#pragma once

#include <map>
#include <string>

#include "CVarsContainer.h"

namespace WUX {

class ScriptExecutionInterface;

// Sets the variable to what the script answers. An empty answer clears a text, and leaves all else as it is. False: the
// script has failed.
bool setByScript(CVarsContainer& variables, ScriptExecutionInterface& scripts, const std::string& name,
                 const std::string& script);

// Lends the variables their saved values while scheduled scripts run, and at the end takes back what none has changed.
// For such a script, a variable is
//   kept   if a page has saved or loaded it: the script finds the saved value, and its answer is saved;
//   held   if it is kept, but the open page has another value by now: the script changes this one, which the page may
//          save later;
//   new    if no page has ever saved or loaded it: the script changes the value of this session. Apart from that, its
//          gifts add up from 0 over all sessions, and the first page that loads the variable gets their sum.
class LentVariables {
public:
    LentVariables(CVarsContainer& variables, ScriptExecutionInterface& scripts, bool isPageOpen);
    ~LentVariables();
    LentVariables(const LentVariables&) = delete;
    LentVariables& operator=(const LentVariables&) = delete;

    // False: the script has failed. If `onlyForFirstLoad`, the session's value of a new variable stays.
    bool change(const std::string& name, const std::string& script, bool onlyForFirstLoad);

private:
    bool changeFirstGift(const std::string& name, const std::string& script, bool othersStay = false);
    void keepFirstGift(const std::string& name);
    void keep(const std::string& name);

    CVarsContainer& m_variables;
    ScriptExecutionInterface& m_scripts;
    std::map<std::string, std::string> m_kept;  // by name, as it is kept now
    CVarsContainer::Before m_before;            // of what was lent and no script has changed
};

}  // namespace WUX
