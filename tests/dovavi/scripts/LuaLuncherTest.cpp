#include "LuaLuncher.h"

#include <gtest/gtest.h>

#include "CVarsContainer.h"
#include "Journal.h"
#include "TestFolders.h"

using namespace WUX;

namespace {

struct Scripts : testing::Test {
    CVarsContainer variables;
    LuaLuncher luncher;

    Scripts() {
        luncher.setVariables(&variables);
        stage::Journal::clear();
    }

    std::string evaluate(const std::string& text) {
        std::string result;
        return luncher.evaluate(text, result) == 0 ? result : "failed";
    }
    static std::vector<std::string> logged() {
        std::vector<std::string> lines;
        for (const auto& entry : stage::Journal::entries("log")) lines.push_back(entry.line());
        return lines;
    }
};

TEST_F(Scripts, resultsAsTextAndCondition) {
    variables.setVar("one", 1);
    variables.setVar("tenth", "0.1", true);
    variables.setVar("word", "12 apples", true);
    const struct {
        const char *script, *text;
        bool condition;
    } cases[] = {
        {"return", "", false},
        {"return nil", "", false},
        {"return true", "1", true},
        {"return false", "0", false},
        {"return 0", "0", false},
        {"return '0'", "0", false},
        {"return 'false'", "false", false},
        {"return '0.0'", "0.0", true},
        {"return 0.1 + 0.2", "0.3", true},
        {"return 2^40", "1099511627776", true},
        {"return 1e-7", "0.0000001", true},
        {"return (one == 1)", "1", true},
        {"return (tenth == 0.1)", "1", true},
        {"return word", "12 apples", true},
        {"return (neverSet == nil)", "1", true},
        {"print = 5; return print + one", "6", true},
    };
    for (const auto& [script, text, condition] : cases) {
        EXPECT_EQ(evaluate(script), text) << script;
        bool result = !condition;
        EXPECT_EQ(luncher.evaluateCondition(script, result), 0) << script;
        EXPECT_EQ(result, condition) << script;
    }
    variables.setVar("one", 2);
    EXPECT_EQ(evaluate("return (one == 1)"), "0");
    EXPECT_EQ(logged(), std::vector<std::string>{});
}

}  // namespace
