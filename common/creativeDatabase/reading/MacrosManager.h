#pragma once

#include <map>
#include <string>
#include <vector>

#include "Definition.h"

// The macros of one reader. They are expanded while content is read: the body of a macro is read where it is
// invoked, with the values of the invocation in place of its parameters.
//
//     <qzMacroInvoke macro_name="star">
//         <qzMacroParam name="$size" value="3"/>
//     </qzMacroInvoke>
//
// The bodies stand in documents, which must outlive the manager.
class MacrosManager {
public:
    std::string createMacroFromXml(const TiXmlElement& element);  // answers what is wrong, "" for nothing

    // Between the two, the invocation's values count. `begin` answers the body to read; null and no error
    // when a silent invocation names no macro.
    const TiXmlElement* begin(const TiXmlElement& invocation, std::string& error);
    void end() { m_invocations.pop_back(); }

    // The value of a parameter, given with its "$"; null for an unknown one and outside of macros.
    const std::string* resolveParameter(const std::string& name) const;
    // Puts values in place of all parameters in a text. False when that isn't possible.
    bool resolveParametersInside(std::string& text) const;

private:
    struct Invocation {
        std::string macro;
        bool silent = false;
        std::map<std::string, std::string> values;
    };
    std::string read(const TiXmlElement& element, Invocation& invocation) const;
    void resolveWhole(std::string& text) const;

    std::map<std::string, Definition> m_macros;
    std::vector<Invocation> m_invocations;  // the innermost comes last
};
