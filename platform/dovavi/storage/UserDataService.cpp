#include "UserDataService.h"

namespace WUX {

UserDataService& UserDataService::instance() {
    static UserDataService service;
    return service;
}

std::string UserDataService::get(const std::string& key, const std::string& category) {
    return m_texts.get(category, key);
}

void UserDataService::put(const std::string& key, const std::string& value, const std::string& category) {
    m_texts.put(category, key, value);
}

void UserDataService::remove(const std::string& key, const std::string& category) {
    m_texts.remove(category, key);
}

void UserDataService::removeCategory(const std::string& category) { m_texts.removeCategory(category); }
bool UserDataService::save() { return m_texts.save(); }

}  // namespace WUX
