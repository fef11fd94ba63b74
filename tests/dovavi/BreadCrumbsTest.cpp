/*
 * Checks that crumbs are listed oldest first, that older ones give way to the last hundred, and
 * that they are written out when the program aborts.
 */
#include "BreadCrumbs.h"

#include <gtest/gtest.h>

using namespace WUX;

namespace {

TEST(BreadCrumbs, keepTheLastHundredSteps) {
    auto& crumbs = CrashAnalyticsToolHandler::instance();
    crumbs.clear();
    {
        // Leaves one crumb here and another, marked (end), when the block closes.
        const ScopedCrumbClass step("AppFlow", "turn", "Book.cpp", 7);
        BreadCrumbLog("AppFlow", std::string(1000, 'x'), "Book.cpp", 8);
    }
    const std::string lines = crumbs.lines();
    EXPECT_EQ(lines.find("AppFlow: turn Book.cpp:7\nAppFlow: xxx"), 0u);
    EXPECT_NE(lines.find("AppFlow: turn (end)"), std::string::npos);
    // Exactly a hundred, so that crumb 0 comes first only if all the earlier ones are gone.
    for (int i = 0; i < 100; ++i) BreadCrumbLog("n", std::to_string(i), "", 0);
    EXPECT_EQ(crumbs.lines().find("n: 0 :0\nn: 1 "), 0u);
}

TEST(BreadCrumbsDeathTest, areWrittenWhenTheProgramDies) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_DEATH(
        {
            BreadCrumbLog("AppFlow", "last step", "Book.cpp", 7);
            abort();
        },
        "AppFlow: last step Book.cpp:7");
}

}  // namespace
