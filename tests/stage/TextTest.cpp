/*
 * Writes sentences of many languages in two fonts and judges the picture, then checks where text
 * may be divided. The expected divisions are written as bars inside the sample texts, which are
 * removed before the text is divided and must come back at the same places.
 */
#include "Drawn.h"
#include "Label.h"
#include "Utf8.h"
#include "WritingSystems.h"

using namespace stage;

namespace {

struct Languages : Drawn {
    // Fifteen texts at 53 points each need 795, and the four columns end at 555.
    Languages() : Drawn(560, 800) {}
};

// In a font for all purposes and in a handwriting one, each as it is and in a narrow box.
TEST_F(Languages, areWrittenWithWholeLetters) {
    float top = 795;
    for (const char* text :
         {"Where is the half-moon?", "אֵיפֹה הַיָּרֵחַ, פִּיפּ?", "Übermütig im Voll\u00ADmond\u00ADlicht",
          "Où est la lune ?", "¿Dónde está la luna?", "Perché la luna è là?", "Где же луна, ёжик?",
          "أين القمر يا بيب؟", "Não há lua à noite?", "달은 어디에 있을까요?", "月はどこ？「あそこ。」",
          "月亮在哪里？“在那儿。”", "İyi geceler, ışık Ğ!", "ดวงจันทร์อยู่ที่ไหนนะ ปิ๊ป", "चाँद कहाँ छिपा है?"}) {
        float left = 5;
        for (const char* font : {"ArialMT", "MarkerFelt-Thin"})
            for (const float width : {0.f, 80.f}) {
                // A width of 0 sets no limit; 80 forces the text to wrap. The narrow column needs
                // less room, hence the smaller step to the next one.
                Label* label = add(Label::create(text, font, 14, {width, 0}, HorizontalAlign::left));
                label->setAnchor({0, 1});
                label->setPosition(left, top);
                left += width > 0 ? 90 : 185;
            }
        top -= 53;
    }
    frame();
    // A letter that no font has would be logged, so an empty log means that all were found.
    EXPECT_EQ(journal("log").size(), 0);
    EXPECT_TRUE(looksLike("languages", picture(), 40));
}

TEST_F(Languages, sayOnceWhichLetterNoFontHas) {
    // The second label must add no further entry. The invisible characters at the end are not to
    // be reported on their own.
    for (int i = 0; i < 2; ++i) Label::create("\uE123 and ہے \u200B\uFE0F\u00AD", "ArialMT", 14);
    EXPECT_EQ(journal("log").size(), 1);
}

TEST_F(Languages, haveNoLettersForControlCharacters) {
    const auto size = [](const char* text) { return Label::create(text, "ArialMT", 14)->contentSize(); };
    // The two separators end a line just as a line feed does, while the last two characters add
    // neither width nor a line.
    EXPECT_EQ(size("one\u2028two\u2029\u0085\x7F"), size("one\ntwo\n"));
}

std::string divided(Divisions::Kind kind, const std::string& text) {
    const std::u16string whole = toUtf16(fromUtf8(text));
    const Divisions divisions(kind, whole);
    std::string result;
    // Each piece runs from one division to the next, so after must return a place beyond start or
    // the loop would not end.
    for (size_t start = 0, end; start < whole.size(); start = end) {
        end = divisions.after(start);
        result += (start > 0 ? "|" : "") + toUtf8(whole.substr(start, end - start));
    }
    return result;
}

TEST(Divisions, areWhereTheLanguageAllowsThem) {
    for (const char* lines :
         {"A |well-|known |half/|moon |– |and |“more”? |3-4", "Où |est-|il ?", "Voll\u00AD|mond",
          "ดวง|จันทร์|อยู่|ที่ไหน", "月|は|ど|こ？|「あ|そ|こ。」", "“月|亮|在|哪|里？”", "चाँद |कहाँ |छिपा |है?",
          "\uFB2A\u05B8\u05DC\uFB4B\u05DD |עולם"}) {  // with ready-made letters
        std::string text = lines;
        std::erase(text, '|');
        // The expected text takes the same way through UTF-16 and back, because that conversion
        // may write ready-made letters differently. Spaces and closing marks stay with the piece
        // before them, and 3-4 is not divided although well-known is.
        EXPECT_EQ(divided(Divisions::lines, text), toUtf8(toUtf16(fromUtf8(lines))));
    }
    // Vowel signs and accents stay with the letter they belong to, so one piece can hold several
    // code points.
    for (const char* letters : {"שָׁ|ל|וֹ|ם", "ด|ว|ง|จั|น|ท|ร์", "น้ำ", "चाँ|द", "가|위", "ب|ي|ت"}) {
        std::string text = letters;
        std::erase(text, '|');
        EXPECT_EQ(divided(Divisions::letters, text), letters);
    }
}

}  // namespace
