/*
 * Keeps small texts in one category of the user data, under prefixed keys. Each access goes
 * through prefix(), whose first use also takes over the older file. Changes are written by
 * saveWithFrame(), not at once.
 */
#include "KeyValueStorage.h"

#include "ConfigurationService.h"
#include "StoredTexts.h"
#include "UserDataService.h"

namespace WUX {

namespace {
constexpr const char* keyValues = "keyValues";

// Earlier versions kept them in a file of their own. It stays; the mark is saved together with what came from it.
void takeOverOlderFile() {
    constexpr const char* mark = "takenOver";
    UserDataService& userData = UserDataService::instance();
    // The mark has no prefix, so startingWith() doesn't return it.
    if (!userData.get(mark, keyValues).empty()) return;
    const auto older = StoredTexts("keyvalues.plist").category("");
    if (older.empty()) return;
    // Keys are copied unchanged, and only those that already begin with the present prefix can be
    // found later.
    for (const auto& [key, value] : older) userData.put(key, value, keyValues);
    userData.put(mark, "yes", keyValues);
    userData.saveWithFrame();  // a later save would bring back what another program has changed since
}
}  // namespace

std::string KeyValueStorage::s_prefix;

std::string KeyValueStorage::getApplicationName() {
    return ConfigurationService::instance().getValue("applicationName");
}

const std::string& KeyValueStorage::prefix() {
    if (s_prefix.empty()) {
        // With the name "Tale", the key "coins" is stored as "Tale.1.DefaultUser.coins". The name
        // is fixed here until forget(), so the configuration must be loaded before the first use.
        s_prefix = getApplicationName() + ".1.DefaultUser.";
        takeOverOlderFile();
    }
    return s_prefix;
}

std::string KeyValueStorage::get(const std::string& key) const {
    return UserDataService::instance().get(prefix() + key, keyValues);
}

void KeyValueStorage::put(const std::string& key, const std::string& value) {
    UserDataService::instance().put(prefix() + key, value, keyValues);
    UserDataService::instance().saveWithFrame();
}

void KeyValueStorage::remove(const std::string& key) {
    UserDataService::instance().remove(prefix() + key, keyValues);
    UserDataService::instance().saveWithFrame();
}

std::map<std::string, std::string> KeyValueStorage::startingWith(const std::string& keyBeginning) const {
    const std::string beginning = prefix() + keyBeginning;
    std::map<std::string, std::string> result;
    // The prefix is cut off again, so the keys returned can be passed to get() or remove().
    for (const auto& [key, value] : UserDataService::instance().category(keyValues))
        if (key.starts_with(beginning)) result[key.substr(prefix().size())] = value;
    return result;
}

}  // namespace WUX
