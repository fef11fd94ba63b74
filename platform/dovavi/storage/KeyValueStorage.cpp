#include "KeyValueStorage.h"

#include "ConfigurationService.h"
#include "StoredTexts.h"

namespace WUX {

namespace {
StoredTexts& texts() {
    static StoredTexts result("keyvalues.plist");
    return result;
}
}  // namespace

std::string KeyValueStorage::s_prefix;

std::string KeyValueStorage::getApplicationName() {
    return ConfigurationService::instance().getValue("applicationName");
}

const std::string& KeyValueStorage::prefix() {
    if (s_prefix.empty()) s_prefix = getApplicationName() + ".1.DefaultUser.";
    return s_prefix;
}

std::string KeyValueStorage::get(const std::string& key) const { return texts().get("", prefix() + key); }

bool KeyValueStorage::put(const std::string& key, const std::string& value) {
    texts().put("", prefix() + key, value);
    return texts().save();
}

bool KeyValueStorage::remove(const std::string& key) {
    texts().remove("", prefix() + key);
    return texts().save();
}

std::map<std::string, std::string> KeyValueStorage::startingWith(const std::string& keyBeginning) const {
    std::map<std::string, std::string> result;
    for (const auto& [key, value] : texts().category(""))
        if (key.starts_with(prefix() + keyBeginning)) result[key.substr(prefix().size())] = value;
    return result;
}

void KeyValueStorage::forget() {
    texts().forget();
    s_prefix.clear();
}

}  // namespace WUX
