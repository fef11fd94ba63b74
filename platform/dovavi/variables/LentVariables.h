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

// The variables, as long as scheduled scripts run that no page plays. For these scripts a variable is
//   kept   if a page has saved or loaded it. They find what pages will load, and what they set is kept.
//   held   if the open page has another value than is kept. They change this one, which the page may keep later.
//   new    if no page has saved or loaded it yet. They find what the session has, if anything. What they give adds up
//          beside it, from start to start, and is there for the first page that loads the variable.
// At the end, all that no script has changed is as it was before.
class LentVariables {
public:
    LentVariables(CVarsContainer& variables, ScriptExecutionInterface& scripts, bool isPageOpen);
    ~LentVariables();
    LentVariables(const LentVariables&) = delete;
    LentVariables& operator=(const LentVariables&) = delete;

    bool change(const std::string& name, const std::string& script);  // false: the script has failed

    // Of a new variable, only what the first page to load it will find. What the script sets besides is taken back
    // unless `othersStay`.
    bool changeFirstGift(const std::string& name, const std::string& script, bool othersStay = false);

private:
    void keep(const std::string& name);

    CVarsContainer& m_variables;
    ScriptExecutionInterface& m_scripts;
    std::map<std::string, std::string> m_kept;  // by name, as it is kept now
    CVarsContainer::Before m_before;            // of what was lent and no script has changed
};

}  // namespace WUX
