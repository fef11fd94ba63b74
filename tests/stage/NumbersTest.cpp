/*
 * Checks how numbers become text and how text becomes numbers again. Writing must be short yet
 * exact, so that reading gives back the same value. Reading comes in two kinds: leadingNumber
 * takes what stands at the beginning, readNumber wants the whole text to be a number.
 */
#include "Numbers.h"

#include <gtest/gtest.h>

#include <limits>

using namespace stage;

namespace {

TEST(Numbers, textIsShortExactAndWithoutExponent) {
    EXPECT_EQ(text(0.f), "0");
    EXPECT_EQ(text(-0.f), "0");
    EXPECT_EQ(text(1.f), "1");
    EXPECT_EQ(text(0.1f), "0.1");
    EXPECT_EQ(text(-2.5), "-2.5");
    EXPECT_EQ(text(1e7f), "10000000");
    EXPECT_EQ(text(1e-7f), "0.0000001");
    EXPECT_EQ(text(0.1 + 0.2), "0.30000000000000004");
    // The extremes of float would show an exponent or lost digits at once, since the value read
    // back must be equal and not just near.
    for (const float number :
         {std::numeric_limits<float>::max(), std::numeric_limits<float>::denorm_min(), 1 / 3.f}) {
        float back = 0;
        EXPECT_TRUE(readNumber(text(number), back));
        EXPECT_EQ(back, number);
    }
    EXPECT_EQ(sixDigits(0.1), "0.1");
    EXPECT_EQ(sixDigits(1234567), "1.23457e+06");
}

TEST(Numbers, leadingNumbersIgnoreWhatFollows) {
    // Where nothing is found, the variable must keep the 7 it had before. Numbers out of range are
    // found but held at the nearest limit. "1e2" is 100 as a float and 1 as an int, because whole
    // numbers stop at the "e".
    const struct {
        const char* text;
        bool found;
        float number;
        int whole;
    } cases[] = {
        {"12px", true, 12, 12},
        {" \t+3abc", true, 3, 3},
        {"-1.9", true, -1.9f, -1},
        {"1e2", true, 100, 1},
        {"", false, 7, 7},
        {"  ", false, 7, 7},
        {"Infinity", false, 7, 7},
        {"nancy", false, 7, 7},
        {"+-3", false, 7, 7},
        {"-", false, 7, 7},
        {"99999999999", true, 1e11f, std::numeric_limits<int>::max()},
        {"-99999999999", true, -1e11f, std::numeric_limits<int>::min()},
        {"-1e99", true, std::numeric_limits<float>::lowest(), -1},
        {"1e-99", true, 0, 1},
    };
    for (const auto& c : cases) {
        float number = 7;
        int whole = 7;
        EXPECT_EQ(leadingNumber(c.text, number), c.found) << c.text;
        EXPECT_EQ(number, c.number) << c.text;
        EXPECT_EQ(leadingNumber(c.text, whole), c.found) << c.text;
        EXPECT_EQ(whole, c.whole) << c.text;
    }
    float number = 7;
    // Text after the number makes readNumber fail, and the target stays as it was.
    EXPECT_FALSE(readNumber("12 apples", number));
    EXPECT_EQ(number, 7);
}

}  // namespace
