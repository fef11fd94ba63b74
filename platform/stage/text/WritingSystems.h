#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct UBreakIterator;

namespace stage {

// What Unicode knows of the world's writing. It counts in UTF-16.

std::u16string toUtf16(std::u32string_view text);
std::string toUtf8(std::u16string_view text);
bool beginsLeftward(std::u16string_view text);  // by its first letter, apart from signs and numbers

// Letters of one line that are joined by the rules of one script, in one direction.
struct Stretch {
    size_t start, end;
    uint32_t script;  // its four-letter code
    int level;        // odd ones run to the left, and a higher one is a phrase inside a lower one
};
std::vector<Stretch> stretchesOf(std::u16string_view text, bool textRunsLeft);  // in reading order

// Where a text may be divided. There is one at a time of each kind, since they take long to make.
class Divisions {
public:
    enum Kind { letters, words, lines };  // a letter has its marks, a sign is a word

    Divisions(Kind kind, std::u16string_view text);
    size_t after(size_t place) const;
    size_t upTo(size_t place) const;  // the place itself, or the last one before it

private:
    UBreakIterator* m_iterator;
};

std::vector<std::string> lettersOf(const std::string& text);  // each with its marks
std::string smallLetters(const std::string& text);

}  // namespace stage
