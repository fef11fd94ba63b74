#include "Ranges.h"

#include <gtest/gtest.h>

namespace {

TEST(Ranges, giveEachValueInTheOrderOfTheText) {
    const struct {
        const char* text;
        std::vector<std::string> values;
    } cases[] = {
        {"2,1-3,door,2", {"2", "1", "2", "3", "door", "2"}},
        {"7,5-3", {"7"}},
        {"5,,6", {"5"}},
        {"5,", {"5"}},
        {",5", {}},
        {"", {}},
    };
    for (const auto& [text, values] : cases) EXPECT_EQ(qzUtils::getVectorFromRange(text), values) << text;
}

}  // namespace
