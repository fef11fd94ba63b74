#include "LanguageDictionaryService.h"

#include "CMService.h"
#include "DeviceServices.h"

using WUX::CMService;

LanguageDictionaryService& LanguageDictionaryService::instance() {
    static LanguageDictionaryService service;
    return service;
}

void LanguageDictionaryService::initLanguageDictionary() {
    const std::string name = "language.plist";
    std::string path =
        CMService::lookForFile(WUX::LanguageService::getPreferredLanguage() + ".lproj/" + name);
    if (path.empty()) path = CMService::lookForFile(name);
    if (!path.empty()) setLanguageDictionary(WUDictionary::createWithContentsOfFile(path));
}

std::string LanguageDictionaryService::getTranslation(const std::string& key) const {
    return m_dictionary ? m_dictionary->stringForKey(key, key) : key;
}
