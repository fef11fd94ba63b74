/*
 * Holds the one dictionary of translations, loaded when the instance is first asked for, and falls
 * back to the key itself.
 */
#include "LanguageDictionaryService.h"

#include "CMService.h"

using WUX::CMService;

LanguageDictionaryService& LanguageDictionaryService::instance() {
    static LanguageDictionaryService service;
    return service;
}

void LanguageDictionaryService::initLanguageDictionary() {
    const std::string path = CMService::lookForFile("language.plist");
    // Without a file the earlier dictionary is dropped too.
    setLanguageDictionary(path.empty() ? nullptr : WUDictionary::createWithContentsOfFile(path));
}

std::string LanguageDictionaryService::getTranslation(const std::string& key) const {
    return m_dictionary ? m_dictionary->stringForKey(key, key) : key;
}
