#pragma once

#include "Label.h"

namespace stage {

class TextField;

// Decides what becomes of typed text. The answers aren't alike: attach, detach and delete go ahead when it is
// false, and so does an insertion, since true means that the delegate has seen to it.
class TextFieldDelegate : public virtual Counted {
public:
    virtual bool onTextFieldAttachWithIME(TextField*) { return false; }
    virtual bool onTextFieldDetachWithIME(TextField*) { return false; }
    // Return arrives as "\n".
    virtual bool onTextFieldInsertText(TextField*, const std::string& /*text*/, size_t /*length*/) {
        return false;
    }
    virtual bool onTextFieldDeleteBackward(TextField*, const std::string& /*deleted*/, size_t /*length*/) {
        return false;
    }
};

// A label that a child types into. While it is empty it shows its placeholder in a colour of its own.
class TextField : public Label {
public:
    static TextField* create(const std::string& placeholder, const std::string& fontName, float fontSize,
                             Size box = {}, HorizontalAlign horizontal = HorizontalAlign::centre) {
        return createPooled<TextField>(placeholder, fontName, fontSize, box, horizontal);
    }
    ~TextField() override;
    using Node::init;
    bool init(const std::string& placeholder, const std::string& fontName, float fontSize, Size box = {},
              HorizontalAlign horizontal = HorizontalAlign::centre,
              VerticalAlign vertical = VerticalAlign::top) override;

    const std::string& string() const { return m_string; }
    void setString(const std::string& string);
    void setText(const std::string& text) override { setString(text); }
    size_t charCount() const;
    void setPlaceholderColor(Color3 color) { m_placeholderColor = color; }

    // Open and close the keyboard; one field has it at a time. False when the delegate refuses.
    bool attachWithIME();
    bool detachWithIME();
    bool attached() const { return m_attached; }
    // Also when the field leaves the stage, where the delegate isn't asked.
    virtual void keyboardDidHide() {}

    void setDelegate(TextFieldDelegate* delegate) { m_delegate = delegate; }
    TextFieldDelegate* delegate() const { return m_delegate.get(); }

    void onLeaveStage() override;

protected:
    Color3 letterColor() const override { return m_string.empty() ? m_placeholderColor : color(); }

private:
    void type(const std::string& text);
    void hideKeyboard();

    std::string m_string, m_placeholder;
    Color3 m_placeholderColor{127, 127, 127};
    Ptr<TextFieldDelegate> m_delegate;
    bool m_attached = false;
};

}  // namespace stage
