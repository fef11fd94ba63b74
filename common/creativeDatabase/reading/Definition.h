#pragma once

#include <string>
#include <vector>

class TiXmlElement;

// What macros and functions have in common: a named piece of content with parameters.
//
//     <qzMacro name="star">
//         <qzMacroParams><qzMacroParamDef name="$size"/></qzMacroParams>
//         <qzMacroBody>…</qzMacroBody>
//     </qzMacro>
//
// A function's elements begin with "qzFunction" instead.
struct Definition {
    std::string name;
    std::vector<std::string> parameters;  // their names, each with its "$"
    const TiXmlElement* body = nullptr;   // inside the element that was read

    std::string read(const TiXmlElement& element);  // answers what is wrong, "" for nothing
};

bool isParameterName(const std::string& text);
