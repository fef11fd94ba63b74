#pragma once

#include "IExternalLayer.h"

// Reading a game's property list. What is missing, or of another kind, reads as empty.
namespace arcade {

using stage::Dictionary;
using Texts = std::map<std::string, std::string>;

// Logs why the page plays without its game, and answers false.
bool refuse(const std::string& why);

// Null, after `refuse`, when there is none. It lives to the end of the frame.
const Dictionary* readSettings(const std::string& file);

const Dictionary& dictionaryIn(const Dictionary& parent, std::string_view key);
Texts textTableIn(const Dictionary& parent, std::string_view key);
// Lists end before the first entry of another kind.
std::vector<const Dictionary*> dictionariesOf(const stage::PropertyValue* array);
std::vector<std::string> textsOf(const stage::PropertyValue* array);

std::string textFor(const Texts& table, const std::string& key);
int wholeNumber(const std::string& text);  // that with which it begins, else 0

struct Level {
    int number = 0, count = 0;  // from 1
    bool isLast() const { return number == count; }
};

// The entry of a list of levels that the page's parameter names, counted from `first`. Null, after `refuse`,
// when it names none.
const Dictionary* findLevel(const stage::PropertyValue* levels, const ExternalLayerConfig& config,
                            Level& level, const std::string& parameter = "initLevel", int first = 1);

}  // namespace arcade
