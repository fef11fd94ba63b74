/*
 * Checks that a variable reads alike whether it was set as text or as number, how a walk by name
 * moves on, and when the change flag is raised and cleared.
 */
#include <gtest/gtest.h>

#include "CVarsContainer.h"

using namespace WUX;

namespace {

TEST(Variables, textAndNumberReadAsEachOther) {
    CVarsContainer vars;
    EXPECT_FALSE(vars.containsVar("n"));
    EXPECT_EQ(vars.getFloatVar("n"), 0);
    EXPECT_EQ(vars.getStringVar("n"), "");
    vars.setVar("n", 0);
    EXPECT_EQ(vars.getStringVar("n"), "0");
    vars.setVar("n", 0.1f);
    EXPECT_EQ(vars.getStringVar("n"), "0.1");
    // Reading takes the number at the start of a text and drops the rest, so this gives 3.5.
    vars.setVar("n", "3.5 apples", true);
    EXPECT_EQ(vars.getFloatVar("n"), 3.5f);
    vars.setVar("n", "Infinity", true);
    EXPECT_EQ(vars.getFloatVar("n"), 0);
    // An entry that was found earlier stays valid when its variable is set again, and shows the
    // new text.
    const auto* kept = vars.find("n");
    vars.setVar("n", 7);
    EXPECT_EQ(kept->text, "7");
}

TEST(Variables, walksInTheOrderOfNames) {
    CVarsContainer vars;
    vars.setVar("b", 2);
    vars.setVar("a name", "text", true);
    vars.setVar("", 9);
    vars.setVar("9", "1", true);
    std::string all, numbers, name, next, value;
    // The walk starts from the empty name and ends when next is empty, so the variable with the
    // empty name isn't visited.
    for (vars.getNextStringVar("", next, value); !next.empty(); vars.getNextStringVar(name, next, value))
        all += next + "=" + value + ";", name = next;
    EXPECT_EQ(all, "9=1;a name=text;b=2;");
    float number;
    for (vars.getNextFloatVar("", next, number); !next.empty(); vars.getNextFloatVar(name, next, number))
        numbers += next + ";", name = next;
    EXPECT_EQ(numbers, "9;b;");
}

TEST(Variables, aTextMayBeSetWithoutCountingAsAChange) {
    CVarsContainer vars;
    vars.setVar("a", "1", false);
    EXPECT_FALSE(vars.varChanged(true));
    vars.setVar("a", "2", true);
    EXPECT_TRUE(vars.varChanged(false));
    EXPECT_TRUE(vars.varChanged(true));
    EXPECT_FALSE(vars.varChanged(true));
}

}  // namespace
