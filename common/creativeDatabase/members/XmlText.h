#pragma once

#include <string>

#include "Attributes.h"

class TiXmlElement;

// Appends <name …>text</name>.
TiXmlElement& addElement(TiXmlElement& parent, const char* name, const std::string& text = {},
                         const Attributes& attributes = {});

// A row of the reference of the content language: an element that a record may hold, and the section that
// describes it.
std::string childRow(const std::string& element, const std::string& section, const std::string& description);

// A number as the reference of the content language shows it: whole, or with six digits.
std::string documentedNumber(double value, bool whole);
