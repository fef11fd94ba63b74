/*
 * Lets typed text into a label and sees to it that one field at a time has the keyboard. A field
 * that attaches first has the other one give it up, then asks its own delegate, and then registers
 * with the dispatcher, which passes typed text to type(). Unless the delegate steps in, type()
 * changes the string through setString(), which also chooses between string and placeholder.
 */
#include "TextField.h"

#include <SDL.h>

#include "Director.h"
#include "Dispatcher.h"
#include "Utf8.h"

namespace stage {

namespace {
Weak<TextField> withKeyboard;
}

TextField::~TextField() {
    // Without keyboardDidHide(), since a subclass is already destroyed here and its version
    // wouldn't be called.
    if (m_attached) hideKeyboard();
}

bool TextField::init(const std::string& placeholder, const std::string& fontName, float fontSize, Size box,
                     HorizontalAlign horizontal, VerticalAlign vertical) {
    m_placeholder = placeholder;
    return Label::init(placeholder, fontName, fontSize, box, horizontal, vertical);
}

void TextField::setString(const std::string& string) {
    m_string = string;
    // Names the base class, since the field's own setText() calls this method and would do so
    // without end.
    Label::setText(string.empty() ? m_placeholder : string);
}

size_t TextField::charCount() const { return fromUtf8(m_string).size(); }

bool TextField::attachWithIME() {
    if (m_attached) return true;
    // Keeps the field alive while delegates run, as they may let go of it.
    const Ptr<TextField> alive = this;
    if (const Ptr<TextField> other = withKeyboard.get(); other && !other->detachWithIME()) return false;
    if (m_delegate && m_delegate->onTextFieldAttachWithIME(this)) return false;
    withKeyboard = this;
    m_attached = true;
    SDL_StartTextInput();
    // A weak reference, so that the dispatcher doesn't keep the field alive.
    Director::get().dispatcher().setTypist([field = Weak<TextField>(this)](const std::string& text) {
        if (const Ptr<TextField> typed = field.get()) typed->type(text);
    });
    return true;
}

bool TextField::detachWithIME() {
    if (!m_attached) return true;
    const Ptr<TextField> alive = this;
    if (m_delegate && m_delegate->onTextFieldDetachWithIME(this)) return false;
    hideKeyboard();
    keyboardDidHide();
    return true;
}

void TextField::hideKeyboard() {
    m_attached = false;
    withKeyboard = nullptr;
    SDL_StopTextInput();
    Director::get().dispatcher().setTypist({});
}

void TextField::onLeaveStage() {
    Label::onLeaveStage();
    if (!m_attached) return;
    hideKeyboard();
    keyboardDidHide();
}

void TextField::type(const std::string& text) {
    if (text != "\b") {
        const bool seenTo = m_delegate && m_delegate->onTextFieldInsertText(this, text, text.size());
        if (!seenTo) setString(m_string + text);
        return;
    }
    if (m_string.empty()) return;
    const std::u32string letters = fromUtf8(m_string);
    // The last code point, which may be less than a letter: an accent stored on its own goes
    // first, its letter with the next stroke.
    const std::string last = toUtf8(std::u32string_view(letters).substr(letters.size() - 1));
    if (m_delegate && m_delegate->onTextFieldDeleteBackward(this, last, last.size())) return;
    const std::u32string now = fromUtf8(m_string);  // the delegate may have changed it
    if (!now.empty()) setString(toUtf8(std::u32string_view(now).substr(0, now.size() - 1)));
}

}  // namespace stage
