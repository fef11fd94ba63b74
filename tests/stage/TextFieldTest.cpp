/*
 * Sends typed text through the dispatcher and checks which field receives it and what the delegate
 * lets through. One field at a time has the keyboard, and another gets it only if the first one's
 * delegate agrees.
 */
#include "TextField.h"

#include "Director.h"
#include "Dispatcher.h"
#include "Run.h"

using namespace stage;

namespace {

struct TextFields : Run {
    // Takes three characters at most, and writes line breaks itself.
    struct ShortName : TextFieldDelegate {
        // Returning true keeps the text out of the field. A line break is answered by writing a
        // slash instead, and anything else is refused once three characters are there.
        bool onTextFieldInsertText(TextField* field, const std::string& text, size_t) override {
            if (text == "\n") field->setString(field->string() + "/");
            return text == "\n" || field->charCount() >= 3;
        }
        // True holds on to the keyboard, which makes another field's attempt to attach fail.
        bool onTextFieldDetachWithIME(TextField*) override { return stays; }
        bool stays = false;
    };
    struct Field : TextField {
        void keyboardDidHide() override { ++hidden; }
        int hidden = 0;
    };
    static void type(const std::string& text) { Director::get().dispatcher().text(text); }
};

TEST_F(TextFields, takeWhatTheirDelegateAllows) {
    Field* field = add(createPooled<Field>("Your name", "Arial", 20.f));
    const auto delegate = make<ShortName>();
    field->setDelegate(delegate.get());
    type("x");  // nobody has the keyboard
    frame();
    EXPECT_EQ(field->string(), "");
    // The placeholder is shown but is not part of the string.
    EXPECT_EQ(field->text(), "Your name");

    field->attachWithIME();
    // Goes é, éa, é, éo, éo/ and then refuses z. Characters are counted, not bytes: é takes two
    // bytes but counts once.
    for (const char* text : {"é", "a", "\b", "o", "\n", "z"}) type(text);
    frame();
    EXPECT_EQ(field->string(), "éo/");
    EXPECT_EQ(field->charCount(), 3u);
    EXPECT_EQ(field->text(), "éo/");

    TextField* other = add(TextField::create("", "Arial", 20));
    delegate->stays = true;
    EXPECT_FALSE(other->attachWithIME());
    delegate->stays = false;
    EXPECT_TRUE(other->attachWithIME());
    EXPECT_EQ(field->hidden, 1);
    type("b");
    frame();
    EXPECT_EQ(other->string(), "b");
    EXPECT_EQ(field->string(), "éo/");

    field->attachWithIME();
    // Leaving the tree gives up the keyboard as well, which the second hiding shows.
    field->removeFromParent();
    EXPECT_EQ(field->hidden, 2);
    EXPECT_FALSE(field->attached());
}

}  // namespace
