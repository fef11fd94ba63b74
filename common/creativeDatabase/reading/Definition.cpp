/*
 * Checks the form of a macro or function element and takes its name, parameters and body from it.
 * Definition::read goes through the children in order and returns at the first fault, by which
 * time some members may be filled already. The body is a pointer into the tree, which therefore
 * has to outlive the Definition.
 */
#include "Definition.h"

#include <tinyxml.h>

#include <algorithm>

bool isParameterName(const std::string& text) { return text.starts_with('$'); }

std::string Definition::read(const TiXmlElement& element) {
    // For "qzMacro" this gives "Macro" to begin a message with, and "macro" for the middle of one.
    // The name of the element must have a capital as its third letter.
    const std::string tag = element.ValueStr(), Kind = tag.substr(2);
    const std::string kind = char(Kind[0] + ('a' - 'A')) + Kind.substr(1);
    const std::string illegal = Kind + " element has a child of an illegal type.";

    const char* text = element.Attribute("name");
    if (!text) return "The " + kind + " element has no name.";
    name = text;

    const TiXmlNode* child = element.FirstChild();
    if (!child) return Kind + " element doesn't have child nodes.";
    // A node that isn't an element is refused, for instance text before the body.
    if (!child->ToElement()) return illegal;
    // The parameters may be left out, and then the first child must be the body. Names are built
    // from the tag, so "qzFunctionParams" doesn't fit in a "qzMacro".
    if (child->ValueStr() == tag + "Params") {
        for (const TiXmlNode* node = child->FirstChild(); node; node = node->NextSibling()) {
            const TiXmlElement* parameter = node->ToElement();
            if (!parameter) return "The " + kind + " params element has a child of an illegal type.";
            if (parameter->ValueStr() != tag + "ParamDef")
                return "Found " + parameter->ValueStr() + " inside " + kind +
                       " params element. Expected a single paremeter.";
            text = parameter->Attribute("name");
            if (!text) return "Found a parameter without a name.";
            if (!isParameterName(text)) return "All parameter names must start with the dollar sign.";
            // The list isn't emptied at the start, so every reading needs a new Definition;
            // otherwise names from the last one would count as duplicates.
            if (std::find(parameters.begin(), parameters.end(), text) != parameters.end())
                return "The parameter " + std::string(text) + " was defined more than once.";
            parameters.push_back(text);
        }
        child = child->NextSibling();
        if (!child) return "The " + kind + " body is absent.";
        if (!child->ToElement()) return illegal;
    }
    if (child->ValueStr() != tag + "Body")
        return Kind + " tag can contain only a parameters tag and a body tag.";
    if (child->NextSibling()) return "The body tag must be the last tag inside the " + kind + " element.";
    body = child->ToElement();
    return "";
}
