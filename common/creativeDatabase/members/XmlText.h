#pragma once

#include <string>

#include "Attributes.h"

class TiXmlElement;

// Appends <name …>text</name>.
void addElement(TiXmlElement& parent, const char* name, const std::string& text,
                const Attributes& attributes = {});

// A number as the reference of the content language shows it: whole, or with six digits.
std::string documentedNumber(double value, bool whole);
