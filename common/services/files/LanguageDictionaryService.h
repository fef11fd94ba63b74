#pragma once

#include <string>

#include "QZDictionary.h"

// Translates what labels show. A book writes its texts, or keys in their place, and lists their translations
// in "de.lproj/language.plist" and the like; "language.plist" serves languages without a list of their own.
class LanguageDictionaryService {
public:
    static LanguageDictionaryService& instance();  // has read the list

    // To be read again when another language was chosen. Without a list, texts show as they are written.
    void initLanguageDictionary();
    void setLanguageDictionary(WUDictionary* dictionary) { m_dictionary = dictionary; }
    WUDictionary* getLanguageDictionary() const { return m_dictionary.get(); }

    std::string getTranslation(const std::string& key) const;  // the key itself when there is none

private:
    LanguageDictionaryService() { initLanguageDictionary(); }

    stage::Ptr<WUDictionary> m_dictionary;
};
