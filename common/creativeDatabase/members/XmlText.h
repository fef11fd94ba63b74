#pragma once

#include <string>

#include "Attributes.h"

class TiXmlElement;

// While one lives, texts and truth values that name a variable or a script are written as content wrote them,
// not with what they give at the moment.
class WritingSource {
public:
    WritingSource() { ++s_alive; }
    ~WritingSource() { --s_alive; }
    WritingSource(const WritingSource&) = delete;
    static bool isOn() { return s_alive > 0; }

private:
    static inline int s_alive = 0;
};

// Appends <name …>text</name>.
TiXmlElement& addElement(TiXmlElement& parent, const char* name, const std::string& text = {},
                         const Attributes& attributes = {});

// A row of the reference of the content language: an element of a record, and the section that describes it.
std::string childRow(const std::string& element, const std::string& section, const std::string& description);

// A number as the reference of the content language shows it: whole, or with six digits.
std::string documentedNumber(double value, bool whole);
