/*
 * Checks how a text of comma-separated parts is written out as single values, searched for a
 * number, or read as floats.
 */
#include "Ranges.h"

#include <gtest/gtest.h>

namespace {

TEST(Ranges, giveEachValueInTheOrderOfTheText) {
    // A part counts as a range only with a number on both sides of the dash; red-hat stays a text.
    // Reading stops at the first empty or falling part, so 7,5-3 gives just 7 and 5,,6 just 5.
    const struct {
        const char* text;
        std::vector<std::string> values;
    } cases[] = {
        {"2,1-3,door,2", {"2", "1", "2", "3", "door", "2"}},
        {"7,5-3", {"7"}},
        {"red-hat,hat-2,2-hats,3-4 ", {"red-hat", "hat-2", "2-hats", "3", "4"}},
        {"5,,6", {"5"}},
        {"5,", {"5"}},
        {",5", {}},
        {"", {}},
    };
    for (const auto& [text, values] : cases) EXPECT_EQ(qzUtils::getVectorFromRange(text), values) << text;
}

TEST(Ranges, areTestedWithoutWritingThemOut) {
    // The upper end is the largest 32-bit int, so listing the values first would exhaust memory.
    // The list itself is cut off at 10000 values, as checked below.
    EXPECT_TRUE(qzUtils::isInRange("7,1-2147483647", 5000000));
    EXPECT_FALSE(qzUtils::isInRange("1-3,5", 4));
    EXPECT_TRUE(qzUtils::isInRange("1-3,5", 5));
    EXPECT_LE(qzUtils::getVectorFromRange("1-2147483647").size(), 10000);
    EXPECT_EQ(qzUtils::getFloatsFromRange("1.5,-2,x"), (std::vector<float>{1.5f, -2, 0}));
}

}  // namespace
