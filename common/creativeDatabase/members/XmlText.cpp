/*
 * Builds elements of an XML document and formats pieces of the reference for content.
 */
#include "XmlText.h"

#include <tinyxml.h>

#include <cstdio>

// LinkEndChild hands each new node to its parent, so the returned element lives only as long as
// the parent keeps it. A text with "]]>" cannot be CDATA, as that would close the section early.
TiXmlElement& addElement(TiXmlElement& parent, const char* name, const std::string& text,
                         const Attributes& attributes) {
    auto* element = new TiXmlElement(name);
    for (const auto& [key, value] : attributes) element->SetAttribute(key.c_str(), value.c_str());
    if (!text.empty()) {
        auto* content = new TiXmlText(text);
        // The parser drops spaces, except in there.
        content->SetCDATA((text.front() == ' ' || text.back() == ' ' || text.find("  ") != text.npos) &&
                          text.find("]]>") == text.npos);
        element->LinkEndChild(content);
    }
    parent.LinkEndChild(element);
    return *element;
}

std::string childRow(const std::string& element, const std::string& section, const std::string& description) {
    return "<tr><td><a href=\"#" + section + "\">" + element + "</a></td><td>" + description + "</td></tr>";
}

// With whole set, 7.6 gives "8"; without it, 1234567 gives "1.23457e+06".
std::string documentedNumber(double value, bool whole) {
    char text[40];
    std::snprintf(text, sizeof text, whole ? "%.0f" : "%g", value);
    return text;
}
