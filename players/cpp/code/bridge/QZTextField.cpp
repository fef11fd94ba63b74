/*
 * A text field that remembers what was written, under the id of its object. Writing starts when
 * the keyboard is attached: the field is noted as the active one and its cursor blinks until the
 * keyboard is hidden. The text is stored at that moment and also when the app goes to the
 * background. Fields whose id is a high number serve as list entries, and their outline shows
 * their state.
 */
#include "QZTextField.h"

#include "Director.h"
#include "Numbers.h"
#include "Scheduler.h"
#include "UserDataService.h"
#include "Utf8.h"

using namespace stage;

namespace {
constexpr const char* activeField = "ActiveEditBox";

WUX::UserDataService& userData() { return WUX::UserDataService::instance(); }
std::string keyOf(const std::string& id) { return "TextField" + id; }

// A name and password in a server's address aren't kept.
std::string withoutLogin(std::string text) {
    constexpr std::string_view scheme = "ftp://";
    // The last @ counts, as a password may contain one itself. Everything up to it is replaced by
    // the bare scheme.
    if (const size_t at = text.rfind('@'); text.starts_with(scheme) && at != text.npos)
        text.replace(0, at + 1, scheme);
    return text;
}

// Lists to choose from are text fields, too.
bool isListEntry(const std::string& id) {
    int number = 0;
    return leadingNumber(id, number) && number >= 10000;
}
}  // namespace

class QZTextFieldDelegate : public TextFieldDelegate {
public:
    explicit QZTextFieldDelegate(size_t maxLength) : m_maxLength(maxLength) {}

    bool onTextFieldAttachWithIME(TextField* field) override {
        static_cast<QZTextField*>(field)->startWriting();
        return false;
    }
    // What is too long is cut.
    bool onTextFieldInsertText(TextField* field, const std::string& text, size_t) override {
        if (m_maxLength == 0) return false;
        if (field->charCount() >= m_maxLength) return true;  // the author's own text may be longer
        // Cut in characters and not in bytes, so no letter is split: with a limit of 5, "abcd" and
        // "xyz" give "abcdx".
        field->setString(toUtf8(fromUtf8(field->string() + text).substr(0, m_maxLength)));
        return true;
    }

private:
    size_t m_maxLength;  // in characters; 0 = any
};

QZTextField::QZTextField(const QzObjectStructEditableLabel& object) : QzNodeDrawer(&object) {
    // Without an id the field has no limit of length and is never stored.
    if (object.id.atDefault()) return;
    m_id = object.id.getString();
    m_showTouchArea = isListEntry(m_id);
    userData().remove(activeField);
    // A negative length becomes 0 and so means any length.
    setDelegate(make<QZTextFieldDelegate>(static_cast<size_t>(std::max(object.maxLength.getInt(), 0))).get());
}

void QZTextField::showStoredText(const std::string& otherwise) {
    const std::string stored = m_id.empty() ? "" : userData().get(keyOf(m_id));
    // An empty stored text counts as none, so a field that was cleared shows the other text again.
    setString(stored.empty() ? otherwise : stored);
}

void QZTextField::startWriting() {
    userData().put(activeField, m_id);
    userData().save();
    m_writing.observe("applicationEnterBackground", [this] { store(); });  // the app may be ended there
    Director::get().scheduler().schedule(this, &QZTextField::blink, {.interval = 0.5});
}

// The cursor is only shown: the text itself never contains it.
void QZTextField::blink(float) {
    // text() is what is shown and string() what was written. If they are equal the cursor is off
    // and gets added, otherwise it is taken away.
    if (text() == string())
        Label::setText(string() + "|");
    else
        setString(string());
}

void QZTextField::keyboardDidHide() {
    // The blinking stops first, then the plain text is shown again, so that no cursor is left
    // behind.
    Director::get().scheduler().unschedule(this, &QZTextField::blink);
    m_writing.end();
    setString(string());
    store();
}

void QZTextField::store() {
    if (m_id.empty()) return;
    userData().put(keyOf(m_id), withoutLogin(string()));
    userData().save();
}

void QZTextField::draw(Renderer& renderer, const Affine& transform, unsigned flags) {
    TextField::draw(renderer, transform, flags);
    drawOver(*this, renderer, transform);
}

// Green is chosen, blue was downloaded.
Color3 QZTextField::outlineColor(const QzObject& object) const {
    if (isListEntry(m_id)) {
        // Being chosen goes before being downloaded. The download is noted under the name without
        // its ending: for "book.zip" the key is "book".
        if (userData().get(activeField) == m_id) return {0, 255, 0};
        std::string name = string();
        if (name.ends_with(".zip")) name.resize(name.size() - 4);
        if (userData().get(name) == "yes") return {0, 0, 255};
    }
    return QzNodeDrawer::outlineColor(object);
}
