#pragma once

#include <map>
#include <string>

namespace WUX {

// Texts by category and key, kept in one property list of the state folder. Read at the first use; a damaged
// file is put aside under another name and journaled, never silently replaced.
class StoredTexts {
public:
    explicit StoredTexts(std::string fileName) : m_fileName(std::move(fileName)) {}

    std::string get(const std::string& category, const std::string& key);  // "" when absent
    void put(const std::string& category, const std::string& key, const std::string& value);
    void remove(const std::string& category, const std::string& key);
    void removeCategory(const std::string& category);
    const std::map<std::string, std::string>& category(const std::string& name);
    bool save();    // writes when something changed since the last time; false when it fails
    void forget();  // the next use reads the file again

private:
    using Category = std::map<std::string, std::string>;
    std::map<std::string, Category>& categories();

    std::string m_fileName;
    std::map<std::string, Category> m_categories;
    bool m_loaded = false, m_changed = false;
};

}  // namespace WUX
