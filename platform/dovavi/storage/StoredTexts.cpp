#include "StoredTexts.h"

#include <plist/plist.h>

#include <cstdio>
#include <filesystem>

#include "CMService.h"
#include "Files.h"
#include "Journal.h"
#include "PropertyList.h"

namespace WUX {

std::string StoredTexts::path() const { return CMService::getStateDir() + "/" + m_fileName; }

std::map<std::string, StoredTexts::Category>& StoredTexts::categories() {
    if (m_loaded) return m_categories;
    const std::optional<std::string> content = stage::readFile(path());
    std::error_code error;
    m_loaded =
        content || std::filesystem::status(path(), error).type() == std::filesystem::file_type::not_found;
    if (!content) return m_categories;

    const auto root = stage::PropertyValue::parse(*content);
    if (const auto* saved = dynamic_cast<stage::Dictionary*>(root.get())) {
        for (const auto& [name, value] : *saved)
            if (const auto* texts = dynamic_cast<stage::Dictionary*>(value.get()))
                for (const auto& [key, text] : *texts)
                    m_categories[name].try_emplace(key, texts->stringForKey(key));
    } else {
        const std::string aside = path() + ".damaged";
        std::rename(path().c_str(), aside.c_str());
        stage::Journal::add("files", "damaged", {{"file", path()}, {"kept", aside}});
    }
    return m_categories;
}

std::string StoredTexts::get(const std::string& category, const std::string& key) {
    const auto texts = categories().find(category);
    if (texts == m_categories.end()) return "";
    const auto found = texts->second.find(key);
    return found == texts->second.end() ? "" : found->second;
}

StoredTexts::Category StoredTexts::category(const std::string& name) {
    const auto found = categories().find(name);
    return found == m_categories.end() ? Category() : found->second;
}

void StoredTexts::put(const std::string& category, const std::string& key, const std::string& value) {
    categories()[category][key] = value;
    m_changed = true;
}

void StoredTexts::remove(const std::string& category, const std::string& key) {
    const auto texts = categories().find(category);
    if (texts != m_categories.end() && texts->second.erase(key)) m_changed = true;
}

void StoredTexts::removeCategory(const std::string& category) {
    if (categories().erase(category)) m_changed = true;
}

bool StoredTexts::save() {
    if (!m_changed) return true;
    categories();
    if (!m_loaded) {
        stage::log(6, "QZ", "%s can't be read. It stays as it is, and nothing is saved until it can be",
                   path().c_str());
        return false;
    }
    const plist_t root = plist_new_dict();
    for (const auto& [name, texts] : m_categories) {
        const plist_t category = plist_new_dict();
        for (const auto& [key, text] : texts)
            plist_dict_set_item(category, key.c_str(), plist_new_string(text.c_str()));
        plist_dict_set_item(root, name.c_str(), category);
    }
    char* content = nullptr;
    uint32_t length = 0;
    plist_to_xml(root, &content, &length);
    const bool saved = content && stage::writeFile(path(), std::string_view(content, length));
    plist_to_xml_free(content);
    plist_free(root);
    m_changed = !saved;
    return saved;
}

void StoredTexts::forget() {
    m_categories.clear();
    m_loaded = m_changed = false;
}

}  // namespace WUX
