/*
 * Builds small trees of operators by hand, runs them through ExecuteOperator and compares the
 * outcome as text. A node is a constant, a variable, a script or a named operator with operands,
 * and a node with nothing set has a value too, the empty text. The fixture joins value and error
 * code in one string, so a single comparison also shows whether a failed run left the caller's
 * result alone.
 */
#include <gtest/gtest.h>

#include "CVarsContainer.h"
#include "ExecuteOperator.h"
#include "NoScripts.h"
#include "QzOperator.h"

namespace {

std::unique_ptr<QzOperator> constant(const std::string& value) {
    auto node = std::make_unique<QzOperator>();
    node->constant.setString(value);
    return node;
}

std::unique_ptr<QzOperator> variable(const std::string& name) {
    auto node = std::make_unique<QzOperator>();
    node->variable.setString(name);
    return node;
}

std::unique_ptr<QzOperator> script(const std::string& text) {
    auto node = std::make_unique<QzOperator>();
    node->script.setString(text);
    return node;
}

// Operands come by value because a unique_ptr can only be moved. The fold over the comma pushes
// them from left to right, so "minus" of 10, 3 and 2 is 10 - 3 - 2 = 5.
template <class... Operands>
std::unique_ptr<QzOperator> compute(const std::string& name, Operands... operands) {
    auto node = std::make_unique<QzOperator>();
    node->type.setString(name);
    (node->operands.push_back(std::move(operands)), ...);
    return node;
}

// Remembers what ran; the script "fail" fails.
struct Scripts : NoScripts {
    std::string ran;
    int evaluate(const std::string& text, std::string& result) override {
        ran += text + " ";
        if (text == "fail") return 7;
        result = text;
        return 0;
    }
};

struct Operator : testing::Test {
    WUX::CVarsContainer variables;
    Scripts scripts;

    std::string valueOf(const std::unique_ptr<QzOperator>& root) {
        // No case works out this text, so finding it afterwards means that execute didn't touch
        // the result.
        std::string value = "before";
        const int error = ExecuteOperator(&variables, &scripts).execute(root.get(), value);
        return error ? value + ", error " + std::to_string(error) : value;
    }
};

TEST_F(Operator, worksOutWhatContentSays) {
    variables.setVar("score", 1000000.f);
    variables.setVar("two", "2.0", true);
    const struct {
        std::unique_ptr<QzOperator> root;
        const char* value;
    } cases[] = {
        {std::make_unique<QzOperator>(), ""},
        {variable("score"), "1000000"},
        {compute("plus", variable("score"), constant("1")), "1000001"},
        {compute("plus", compute("plus", constant("1000000"), constant("234567")), constant("1")), "1234568"},
        {compute("equal", compute("plus", constant("0.1"), constant("0.2")), constant("0.3")), "1"},
        {compute("equal", variable("two"), constant("2")), "1"},
        {compute("minus", constant("10"), constant("3"), constant("2")), "5"},
        {compute("if", constant("abc"), constant("5"), constant("7")), "7"},
        {compute("not", constant("")), "1"},
        {compute("and", constant("5abc"), constant("1")), "1"},
        {compute("or", constant("0"), constant("-3")), "1"},
        {compute("and", constant("0"), constant("1")), "0"},
    };
    for (const auto& [root, value] : cases) EXPECT_EQ(valueOf(root), value) << &root - &cases[0].root;
}

TEST_F(Operator, failsAsAWholeAndKeepsTheResult) {
    EXPECT_EQ(valueOf(compute("Equal", constant("1"), constant("1"))), "before, error -1");
    EXPECT_EQ(valueOf(compute("const")), "before, error -1") << "written out, it is the name of an operator";
    EXPECT_EQ(valueOf(compute("plus", constant("1"))), "before, error -1");
    EXPECT_EQ(valueOf(compute("not", constant("1"), constant("1"))), "before, error -1");
    EXPECT_EQ(valueOf(nullptr), "before, error -1");
    // One operator with 101 operands is refused, though each of them is a plain 1.
    auto crowd = compute("plus");
    for (int i = 0; i < 101; ++i) crowd->operands.push_back(constant("1"));
    EXPECT_EQ(valueOf(crowd), "before, error -1");

    auto deep = constant("1");
    for (int i = 0; i < 1000; ++i) deep = compute("not", std::move(deep));
    EXPECT_EQ(valueOf(deep), "before, error -1");
}

TEST_F(Operator, runsTheScriptsOfAllBranchesUntilOneFails) {
    // The condition picks 5, yet 7 has run as well: the scripts of both branches run, whichever is
    // chosen.
    EXPECT_EQ(valueOf(compute("if", script("1"), script("5"), script("7"))), "5");
    EXPECT_EQ(scripts.ran, "1 5 7 ");
    // The fixture has one Scripts for all calls, so the texts from before would stay in front.
    scripts.ran.clear();
    // The first 1 would already decide an "or", but the next script still runs, and its failure
    // keeps 3 from running.
    EXPECT_EQ(valueOf(compute("or", script("1"), script("fail"), script("3"))), "before, error -1");
    EXPECT_EQ(scripts.ran, "1 fail ");
    // As the root, a script hands on its own code 7; as an operand, the same failure came out as
    // -1.
    EXPECT_EQ(valueOf(script("fail")), "before, error 7");
}

}  // namespace
