/*
 * Reads a game's property list through typed lookups that fall back to empty values, so that
 * callers needn't test each step. Texts come out as copies, but dictionaries as pointers or
 * references into the settings, to be used only while those live. Where a game can't do without
 * something, `refuse` logs the reason, and the failure goes up to the caller as false or null.
 */
#include "GameSettings.h"

#include "CMService.h"
#include "Journal.h"
#include "Numbers.h"

using namespace stage;

namespace arcade {

namespace {
template <class T>
std::vector<const T*> entriesOf(const PropertyValue* value) {
    // Its size is also the next index to read, so the loop stops at the first entry whose cast
    // gives null.
    std::vector<const T*> entries;
    if (const auto* array = dynamic_cast<const PropertyArray*>(value))
        while (const auto* entry = dynamic_cast<const T*>(array->objectAtIndex(entries.size())))
            entries.push_back(entry);
    return entries;
}
}  // namespace

bool refuse(const std::string& why) {
    log(6, "QZ", "The page plays without its game: %s", why.c_str());
    return false;
}

const Dictionary* readSettings(const std::string& file) {
    const Dictionary* settings =
        WUX::CMService::lookForFile(file).empty() ? nullptr : WUX::createQZDictionaryWithFile(file);
    if (!settings) refuse("its configuration \"" + file + "\" can't be read");
    return settings;
}

const Dictionary& dictionaryIn(const Dictionary& parent, std::string_view key) {
    // Static, so that the reference to it outlives the call.
    static const Dictionary none{std::vector<Dictionary::Entry>{}};
    const Dictionary* found = parent.dictionaryForKey(key);
    return found ? *found : none;
}

Texts textTableIn(const Dictionary& parent, std::string_view key) {
    Texts table;
    // Unlike the lists, a table skips an entry of another kind and goes on.
    for (const auto& [name, value] : dictionaryIn(parent, key))
        if (const auto* entry = dynamic_cast<const PropertyText*>(value.get())) table[name] = entry->text();
    return table;
}

std::vector<const Dictionary*> dictionariesOf(const PropertyValue* array) {
    return entriesOf<Dictionary>(array);
}

std::vector<std::string> textsOf(const PropertyValue* array) {
    std::vector<std::string> texts;
    for (const PropertyText* entry : entriesOf<PropertyText>(array)) texts.push_back(entry->text());
    return texts;
}

std::string textFor(const Texts& table, const std::string& key) {
    const auto found = table.find(key);
    return found == table.end() ? "" : found->second;
}

int wholeNumber(const std::string& text) {
    int number = 0;
    leadingNumber(text, number);
    return number;
}

const Dictionary* findLevel(const PropertyValue* levels, const ExternalLayerConfig& config, Level& level,
                            const std::string& parameter, int first) {
    const std::vector<const Dictionary*> all = dictionariesOf(levels);
    const std::string asked = textFor(config.parameters, parameter);
    // In 64 bits, since the smallest int less 1 would overflow. "3" gives index 2 and level number
    // 3 when `first` is 1, but index 3 and number 4 when it is 0.
    const long long index = static_cast<long long>(wholeNumber(asked)) - first;
    // An empty text reads as 0, a valid index when `first` is 0, so it is ruled out by itself.
    if (!asked.empty() && index >= 0 && index < std::ssize(all)) {
        level = {int(index) + 1, int(all.size())};
        return all[size_t(index)];
    }
    refuse(parameter + " is \"" + asked + "\", and there are " + std::to_string(all.size()) + " levels");
    return nullptr;
}

}  // namespace arcade
