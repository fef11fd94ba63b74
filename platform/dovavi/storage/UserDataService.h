#pragma once

#include <string>

#include "StoredTexts.h"

namespace WUX {

// What a child did and wrote, kept over restarts: session counters, saved variables, typed texts, recordings.
// Any text is a key. Engine thread only.
class UserDataService {
public:
    // The category of variables which pages have loaded before anything was kept of them.
    static constexpr const char* loadedVariables = "loadedVariables";
    // What scheduled scripts have given before any page has loaded the variable.
    static constexpr const char* firstGifts = "firstGifts";

    static UserDataService& instance();

    std::string get(const std::string& key, const std::string& category = {});  // "" when absent
    bool isKept(const std::string& variable);                                   // or was loaded by a page
    void put(const std::string& key, const std::string& value, const std::string& category = {});
    void remove(const std::string& key, const std::string& category = {});
    void removeCategory(const std::string& category);
    StoredTexts::Category category(const std::string& name) { return m_texts.category(name); }
    bool save();  // writes everything put so far; after a failure the old file is untouched
    void saveWithFrame();  // the same, once at the end of the frame, however often it is asked for

    // Where a save has failed, as on a full disk: before the book closes or goes to the background.
    void tryAgain() {
        if (m_failed) save();
    }

    void forget();  // drops what wasn't saved; the next use reads the file again

private:
    StoredTexts m_texts{"userdata.plist"};
    bool m_failed = false;
};

}  // namespace WUX
