#pragma once

#include <map>
#include <set>
#include <string>

namespace WUX {

// Texts by category and key, kept in one property list of the state folder. It is read at the first use; a
// damaged file is put aside under another name and journaled, never silently replaced. Engine thread only.
//
// Other programs may play the same book. Saving therefore changes only what this one has put or removed since
// its last save, and takes over the rest from the file.
class StoredTexts {
public:
    using Category = std::map<std::string, std::string>;

    explicit StoredTexts(std::string fileName) : m_fileName(std::move(fileName)) {}

    std::string get(const std::string& category, const std::string& key);  // "" when absent
    void put(const std::string& category, const std::string& key, const std::string& value);
    void remove(const std::string& category, const std::string& key);
    void removeCategory(const std::string& category);
    Category category(const std::string& name);
    const std::map<std::string, Category>& all() { return categories(); }
    // Writes what changed since the last time. After a failure (false) the old file is untouched, and the
    // next call tries again.
    bool save();
    void forget();  // drops what wasn't saved; the next use reads the file again

private:
    struct Changes {
        bool removed = false;  // the whole category, before its keys were changed
        std::set<std::string> keys;
    };
    std::map<std::string, Category>& categories();
    std::string path() const;
    bool read();  // false: there is a file, but it can't be read
    bool write() const;

    std::string m_fileName;
    std::map<std::string, Category> m_categories;
    std::map<std::string, Changes> m_changes;  // by category, since the last save
    bool m_loaded = false;
};

}  // namespace WUX
