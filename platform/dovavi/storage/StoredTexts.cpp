/*
 * Keeps texts in memory and merges them with a file that other programs may write as well. Each
 * access goes through categories(), which reads the file until that has succeeded once. Changes
 * are made in memory and their keys are recorded in m_changes; save() reads the file again, lays
 * the recorded changes over it and writes the result. A lock file keeps programs apart while they
 * read and write.
 */
#include "StoredTexts.h"

#include <fcntl.h>
#include <plist/plist.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <thread>
#include <utility>

#include "CMService.h"
#include "Files.h"
#include "Journal.h"
#include "PropertyList.h"

namespace WUX {

namespace {
// One program at a time, also when it is killed. The file itself is replaced by each save, so it can't be the
// lock. Without one, as on some network drives or where a program that has it stands still, saving goes on.
class FileLock {
public:
    explicit FileLock(const std::string& path)
        : m_file(open(path.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0666)) {
        // Waits about two seconds at most, 200 tries of 10 ms. If the file couldn't be opened,
        // flock() fails with another error and the loop ends at once.
        for (int tries = 200; tries && flock(m_file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; --tries)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    ~FileLock() {
        // Closing the file also gives up the lock.
        if (m_file >= 0) close(m_file);
    }
    FileLock(const FileLock&) = delete;

private:
    int m_file;
};
}  // namespace

std::string StoredTexts::path() const { return CMService::getStateDir() + "/" + m_fileName; }

std::map<std::string, StoredTexts::Category>& StoredTexts::categories() {
    if (!m_loaded) {  // locked, or a file that was just mended could be put aside as damaged
        const FileLock lock(path() + ".lock");
        // After a failure this stays false, so the next access tries again.
        m_loaded = read();
    }
    return m_categories;
}

// A missing or damaged file changes nothing of what is known.
bool StoredTexts::read() {
    const std::optional<std::string> content = stage::readFile(path());
    std::error_code error;
    // A file that isn't there counts as read, since there is nothing to lose by saving. One that
    // is there but gives no content doesn't.
    if (!content)
        return std::filesystem::status(path(), error).type() == std::filesystem::file_type::not_found;

    const auto root = stage::PropertyValue::parse(*content);
    const auto* saved = dynamic_cast<stage::Dictionary*>(root.get());
    if (!saved) {
        const std::string aside = path() + ".damaged";
        std::rename(path().c_str(), aside.c_str());
        stage::Journal::add("files", "damaged", {{"file", path()}, {"kept", aside}});
        return true;
    }
    // Rebuilds the texts from the file and then repeats the unsaved changes with the values in
    // known. If a was set to 2 here and the file holds a = 1 and b = 5, the result is a = 2 and b
    // = 5.
    const auto known = std::exchange(m_categories, {});
    for (const auto& [name, value] : *saved)
        if (const auto* texts = dynamic_cast<stage::Dictionary*>(value.get()))
            for (const auto& [key, text] : *texts) m_categories[name][key] = texts->stringForKey(key);
    for (const auto& [name, changes] : m_changes) {
        // The removal comes before the keys, so that texts put after removeCategory() survive it.
        if (changes.removed) m_categories.erase(name);
        for (const std::string& key : changes.keys) {
            // at() finds the category: put() creates it, remove() leaves it even when empty, and
            // removeCategory() clears the recorded keys.
            const Category& texts = known.at(name);
            if (const auto text = texts.find(key); text != texts.end())
                m_categories[name][key] = text->second;
            else
                m_categories[name].erase(key);
        }
    }
    return true;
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
    // The value goes in before its key is recorded, because read(), which may run inside
    // categories(), looks up recorded keys in the known texts.
    categories()[category][key] = value;
    m_changes[category].keys.insert(key);
}

void StoredTexts::remove(const std::string& category, const std::string& key) {
    const auto texts = categories().find(category);
    // Only a key that was there is recorded. Removing an unknown one therefore doesn't delete what
    // another program has saved under it since.
    if (texts != m_categories.end() && texts->second.erase(key)) m_changes[category].keys.insert(key);
}

void StoredTexts::removeCategory(const std::string& category) {
    // The removal covers earlier changes of keys, so their record is dropped.
    if (categories().erase(category)) m_changes[category] = {.removed = true, .keys = {}};
}

bool StoredTexts::save() {
    if (m_changes.empty()) return true;
    // Held from reading to writing, or another program could save in between and lose its changes.
    const FileLock lock(path() + ".lock");
    m_loaded = read();
    if (!m_loaded) {
        stage::log(6, "QZ", "%s can't be read. It stays as it is, and nothing is saved until it can be",
                   path().c_str());
        return false;
    }
    if (!write()) return false;
    // Reached only after a successful write. Until then the changes stay recorded for the next
    // try.
    m_changes.clear();
    return true;
}

bool StoredTexts::write() const {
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
    const bool written = content && stage::writeFile(path(), std::string_view(content, length));
    std::free(content);
    // The root owns the categories and texts set into it, so this frees them all.
    plist_free(root);
    return written;
}

void StoredTexts::forget() {
    m_categories.clear();
    m_changes.clear();
    m_loaded = false;
}

}  // namespace WUX
