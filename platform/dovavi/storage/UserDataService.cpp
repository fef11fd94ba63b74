/*
 * Hands the user data to one StoredTexts, which takes the category before the key, the reverse of
 * the order here. Saving happens at once through save(), or once for many changes through
 * saveWithFrame().
 */
#include "UserDataService.h"

#include "Counted.h"

namespace WUX {

UserDataService& UserDataService::instance() {
    static UserDataService service;
    return service;
}

std::string UserDataService::get(const std::string& key, const std::string& category) {
    return m_texts.get(category, key);
}

bool UserDataService::isKept(const std::string& variable) {
    // A variable with an empty text counts as not kept.
    return !get(variable).empty() || !get(variable, loadedVariables).empty();
}

void UserDataService::put(const std::string& key, const std::string& value, const std::string& category) {
    m_texts.put(category, key, value);
}

void UserDataService::remove(const std::string& key, const std::string& category) {
    m_texts.remove(category, key);
}

void UserDataService::removeCategory(const std::string& category) { m_texts.removeCategory(category); }
bool UserDataService::save() {
    const bool saved = m_texts.save();
    m_failed = !saved;
    return saved;
}

void UserDataService::forget() {
    m_texts.forget();
    m_failed = false;
}

// The pool is emptied at the end of each frame, and once more before the book closes.
void UserDataService::saveWithFrame() {
    struct Saving : stage::Counted {
        // The save happens when the last reference goes, which is when the pool lets go of the
        // object.
        ~Saving() override { instance().save(); }
    };
    static stage::Weak<Saving> saving;
    // While one save waits, more calls add none: ten changes in a frame are written together.
    if (saving) return;
    const auto made = stage::make<Saving>();
    saving = made.get();
    stage::releaseLater(made);
}

}  // namespace WUX
