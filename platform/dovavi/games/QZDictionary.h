#pragma once

#include "PropertyList.h"

// The names under which games and pages read their property lists; one implementation serves all.
namespace qzhubkit {
using QZObject = stage::PropertyValue;
using QZString = stage::PropertyText;
using QZArray = stage::PropertyArray;
using QZDictionary = stage::Dictionary;
}  // namespace qzhubkit
using WUDictionary = stage::Dictionary;

namespace WUX {
// Looks the name up itself; null when there is no such list.
inline qzhubkit::QZDictionary* createQZDictionaryWithFile(const std::string& name) {
    return qzhubkit::QZDictionary::createWithContentsOfFile(name);
}
}  // namespace WUX
