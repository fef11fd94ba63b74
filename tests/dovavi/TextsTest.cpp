/*
 * Checks that splitting keeps empty pieces and blanks, and that replacing goes on behind each
 * match, so "aaa" leaves one "a".
 */
#include "Texts.h"

#include <gtest/gtest.h>

using namespace qzUtils;

namespace {

TEST(Texts, areSplitAndReplaced) {
    using Parts = std::vector<std::string>;
    EXPECT_EQ(splitDelimitedText("a,, b,"), (Parts{"a", "", " b"}));
    EXPECT_EQ(splitDelimitedText(""), Parts{});
    EXPECT_EQ(findReplace("aaa", "aa", "b"), "ba");
    EXPECT_EQ(findReplace("a.png", ".png", "_mask.png"), "a_mask.png");
    EXPECT_EQ(findReplace("a", "", "b"), "a");
}

}  // namespace
