/*
 * Draws text labels on a 240 by 200 stage and compares the frames with named pictures, then checks
 * measured sizes, a font without its file and the font that a name leads to. The drawing tests put
 * labels on the stage, run frame() and then hand picture() to looksLike. The others ask Label or
 * Font directly and need no frame.
 */
#include "Label.h"

#include <gmock/gmock.h>

#include "Director.h"
#include "Dispatcher.h"
#include "Drawn.h"
#include "Font.h"
#include "Sprite.h"
#include "TestFolders.h"
#include "WritingSystems.h"

using namespace stage;

namespace {

struct Labels : Drawn {
    Labels() : Drawn(240, 200) {}

    // Above a grey field of the label's size.
    Label* put(Label* label, float x, float y) {
        // One grey pixel is stretched to the label's size, so a wrong contentSize shows in the
        // picture. The field is added first and therefore lies behind the label.
        Image grey(1, 1);
        grey.setPixel(0, 0, {80, 80, 80, 255});
        Sprite* field = add(Sprite::create(Texture::create(grey)));
        field->setContentSize(label->contentSize());
        field->setPosition(x, y);
        label->setPosition(x, y);
        return add(label);
    }
};

TEST_F(Labels, standInTheirBox) {
    const Size box{110, 60};
    using H = HorizontalAlign;
    using V = VerticalAlign;
    put(Label::create("Left and top, in several lines", "Arial", 14, box, H::left, V::top), 60, 165);
    put(Label::create("Right and bottom", "Georgia-Bold", 18, box, H::right, V::bottom), 180, 165);
    put(Label::create("Centre\nof all", "MarkerFelt-Thin", 20, box, H::centre, V::centre), 60, 100);
    put(Label::create("As wide as its text", "Courier", 10), 180, 100)->setColor({255, 200, 0});
    put(Label::create("Other letters: ☎ हिन्दी", "DevanagariSangamMN", 16), 120, 55);
    // Both byte runs are UTF-8 sequences cut short: C3 lacks one following byte, E2 82 lacks the
    // third. The text around them must still be drawn.
    put(Label::create("broken \xC3 \xE2\x82 text", "TimesNewRomanPS-ItalicMT", 16), 120, 25)->setOpacity(150);
    frame();
    EXPECT_TRUE(looksLike("labels", picture(), 40));
}

TEST_F(Labels, andPicturesSurviveALostGraphicsMemory) {
    add(Label::create("Still here", "Arial", 20))->setPosition(120, 100);
    const TestFolders folders;
    const std::string file = folders / "content/picture.png";
    ASSERT_TRUE(picture().save(file));
    add(Sprite::create(file))->setScale(0.2f);
    frame();
    const Image before = picture();
    int told = 0;
    Director::get().dispatcher().on("event_renderer_recreated", [&] { ++told; });
    Director::get().graphicsLost();
    frame();
    EXPECT_EQ(told, 1);
    // The label's picture was made from text and the sprite's from a file. Both must come back
    // byte for byte, with no tolerance.
    EXPECT_EQ(picture().bytes(), before.bytes());
}

TEST_F(Labels, runLikeTheirFirstLetter) {
    float y = 180;
    // Digits and punctuation have no strong direction, so "12. שלום" runs right to left because
    // its first letter is Hebrew, while "Anna (…" runs left to right.
    for (const char* text : {"שלום, Anna 12 עולם!", "12. שלום", "Anna (שלום עולם) 12!", "مرحبا ١٢٣ بالعالم",
                             "Pip: אב 12 גד, hi"}) {
        put(Label::create(text, "ArialHebrew", 20), 120, y);
        y -= 40;
    }
    frame();
    EXPECT_TRUE(looksLike("right to left", picture(), 40));
}

TEST_F(Labels, haveTheRightSizeAfterEachChange) {
    Label* label = Label::create("", "Arial", 20);
    EXPECT_EQ(label->contentSize(), Size{});
    label->setText("one line");
    const Size line = label->contentSize();
    label->setText("one line\none line");
    EXPECT_EQ(label->contentSize(), (Size{line.width, 2 * line.height}));
    label->setFontSize(40);
    // Twice the font size doubles both measures: the two lines were 2 line heights tall and are
    // now 4.
    EXPECT_EQ(label->contentSize(), (Size{2 * line.width, 4 * line.height}));
    // One point too narrow for "one line" at size 40, so both lines break in two: 4 rows of 2 line
    // heights make 8. A box height of 0 leaves the height to the text.
    label->setBox({2 * line.width - 1, 0});
    EXPECT_EQ(label->contentSize(), (Size{2 * line.width - 1, 8 * line.height}));
}

TEST_F(Labels, areEmptyWithoutTheirFontFile) {
    Font missing("no font.ttf");
    EXPECT_EQ(journal("log").size(), 1);
    Image picture(8, 8);
    const Stretch all = stretchesOf(u"text", false).front();
    // Left unset on purpose: the zeros expected below must have been written by measure.
    int reach[4];
    missing.measure(u"text", all, reach);
    EXPECT_EQ(missing.lacks(u"text"), 4);
    EXPECT_THAT(reach, testing::Each(0));
    missing.draw(u"text", all, 8, picture, 0, 8);
    EXPECT_TRUE(picture.bytes() == Image(8, 8).bytes());
}

TEST(Fonts, standInForThoseThatContentNames) {
    // Compares addresses, so two names match when they lead to one shared Font object.
    const auto same = [](const char* a, const char* b) { return &Font::named(a) == &Font::named(b); };
    for (const char* name : {"", "Arieal", "Droid Suns", "Verdana", "times"})
        EXPECT_TRUE(same(name, "ArialMT"));
    EXPECT_TRUE(same("ArialHebrew", "GeezaPro"));  // not the shorter "Arial"
    EXPECT_TRUE(same("HoeflerText-BlackItalic", "Georgia-BoldItalic"));
    EXPECT_TRUE(same("BodoniSvtyTwoITCTT-BookIta", "Georgia-Italic"));
    EXPECT_TRUE(same("TamilSangamMN", "TamilSangamMN-Italic"));  // has no slanted letters
    EXPECT_FALSE(same("Georgia", "Georgia-Bold"));
}

}  // namespace
