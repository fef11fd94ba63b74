/*
 * Evaluates expression texts and checks the number or text they give and the messages they leave
 * in the journal. The evaluator reaches variables, scripts and object fields through one context
 * shared by all expressions, which the fixture points at its own members. Some tests replace that
 * context or change a variable halfway, so the order of their steps matters.
 */
#include "Expression.h"

#include <cmath>

#include "CVarsContainer.h"
#include "Journal.h"
#include "NoScripts.h"
#include "Run.h"
#include "XmlExpressionEvaluator.h"

namespace {

using Evaluator = XmlExpressionEvaluator;

// The return codes stand for success (0), a missing function (1) and a result that is no number
// (-1). A result is filled in even on failure, so an evaluator that ignored the code would be
// caught with 3 or Ada.
struct Scripts : NoScripts {
    std::string called;
    int callFunction(const std::string& name, float& result) override {
        called += name + " ";
        if (name == "getTitle") return -1;
        result = 3;
        return name == "getLevel" ? 0 : 1;
    }
    int callFunction(const std::string& name, std::string& result) override {
        result = "Ada";
        return name == "getTitle" ? 0 : 1;
    }
};

struct Expressions : Run {
    Expressions() {
        // The lookup knows only the field x. The id 12900 is there for "#picked@x", where the
        // value of a variable becomes the id, so the number has to turn into exactly that text.
        Evaluator::setContext({&variables, &scripts, [](const std::string& id, const std::string& field) {
                                   if (field != "x") return 0.f;
                                   return id == "ball" ? 40.f : id == "12900" ? 7.f : 0.f;
                               }});
        variables.setVar("score", 1234567.5f);
        variables.setVar("level", 2);
        variables.setVar("picked", 12900);
        variables.setVar("", 9);
    }
    // The context holds pointers to the members below, so it is emptied while they still exist.
    ~Expressions() override { Evaluator::setContext({}); }

    WUX::CVarsContainer variables;
    Scripts scripts;
};

TEST_F(Expressions, giveNumbers) {
    const struct {
        const char* text;
        float value;
    } cases[] = {
        {"5", 5},
        {"+3", 3},
        {"1e-5", 1e-5f},
        {"1.23457e+06", 1234570},
        {"level", 2},
        {"", 9},
        {"#level+1", 3},
        {"(1+2)*3", 9},
        {"2+3*4", 14},
        {"8/2/2", 2},
        {"#score*1", 1234567.5f},  // not rounded on the way
        {"abc + 1", 1},
        // a minus is a sign wherever a value is awaited
        {"3-1", 2},
        {"-5-2", -7},
        {"4-(-3)", 7},
        {"4--3", 7},
        {"2*-3", -6},
        {"-#level*-ball@x", 80},
        {"-(1+2)*2", -6},
        {"ball@x * 2", 80},
        {"ball@width + nosuch@x", 0},
        {"#picked@x", 7},
        {"script:getLevel", 3},
    };
    for (const auto& [text, value] : cases) {
        const Expression expression(text);
        EXPECT_EQ(expression.evaluate(), value) << text;
        // The same object is read twice, since a first evaluation must not use up or alter what
        // the second one needs.
        EXPECT_EQ(expression.evaluate(), value) << text << " at the second read";
    }
    EXPECT_TRUE(std::isinf(Expression("5/0").evaluate()));
    // Neither the unknown names nor the division by zero above count as errors worth a message.
    EXPECT_EQ(journal("message"), std::vector<std::string>());

    const Expression next("#level+1");
    EXPECT_EQ(next.evaluate(), 3);
    // An expression keeps its text and not its result: the same object gives 3 with level 2 and 8
    // with level 7.
    variables.setVar("level", 7);
    EXPECT_EQ(next.evaluate(), 8);
}

TEST_F(Expressions, thatCantBeWorkedOutSayWhyAndReadZero) {
    // Brackets alone may be nested without limit here: this fails only because they are never
    // closed, and the balanced text at the end of the test gives 5. The chain below leaves an
    // addition open at each of its 1000 levels, and that is refused.
    const std::string deep(100'000, '(');
    std::string chain = "1";
    for (int i = 0; i < 1000; ++i) chain = "1+(" + chain + ")";
    const std::pair<std::string, std::string> cases[] = {
        {"1 2 + 3", "Too many values"},
        {" ", "Too many values"},
        {"(1+2", "Parentheses mismatch"},
        {"1+2)", "Parentheses mismatch"},
        {deep, "Parentheses mismatch"},
        {chain, "Too deeply nested"},
        {"1 % 2", "Unknown token \"%\""},
        {"1\t+ 2", "Unknown token \"\t\""},
        {"5 − 2", "Unknown token \"−\""},
        {"2*", "Insufficient arguments for operator \"*\""},
        {"-", "Insufficient arguments for operator \"-\""},
        {"ball@-3", "Insufficient arguments for operator \"@\""},
    };
    for (const auto& [text, error] : cases) {
        // Cleared for each case, because the check expects exactly one message.
        stage::Journal::clear();
        EXPECT_EQ(Expression(text).evaluate(), 0);
        EXPECT_EQ(journal("message"), std::vector{"XML ERROR text=" + error + "\nIn expression: " + text +
                                                  "\n\"0\" value will be used"});
    }
    EXPECT_EQ(Expression(deep + "5" + std::string(deep.size(), ')')).evaluate(), 5);
}

TEST_F(Expressions, mayLeadBackToThemselves) {
    // Reading here asks there, which asks here again. That inner read gives 0, so there is 0+0+2 =
    // 2 and here is 3. Starting from the other end, here is 0+1 = 1 and there is 1+1+2 = 4.
    static const Expression here("there@x + 1"), there("here@x + here@x + 2");
    Evaluator::setContext({nullptr, nullptr, [](const std::string& id, const std::string&) {
                               return (id == "here" ? here : there).evaluate();
                           }});
    EXPECT_EQ(here.evaluate(), 3);
    // The circle is met twice, as there names here two times, but it is reported once.
    EXPECT_EQ(journal("message").size(), 1u);
    EXPECT_EQ(there.evaluate(), 4);
}

TEST_F(Expressions, areToldFromPlainNumbers) {
    // A minus in front or within an exponent doesn't make an expression, so "-5" and "1e-5" are
    // plain while "1e-5-1" below is not.
    for (const char* text : {"", "5", "-5", "+3", "1e-5", "1.23457e+06", "abc", "12px", "-info"})
        EXPECT_FALSE(Evaluator::isExpression(text)) << text;
    for (const char* text : {"3-1", "-5-2", "#a", "ball@x", "+a", "2*3", "8/2", "script:f", "1e-5-1"})
        EXPECT_TRUE(Evaluator::isExpression(text)) << text;
}

TEST_F(Expressions, callOnlyNamedFunctions) {
    EXPECT_EQ(Evaluator::evaluateFloat("script:getTitle"), 0);
    EXPECT_EQ(Evaluator::evaluateFloat("script:missing"), 0);
    EXPECT_EQ(Evaluator::evaluateFloat("script:os.exit"), 0);
    EXPECT_EQ(Evaluator::evaluateFloat("script:quit() getLevel"), 0);
    EXPECT_EQ(Evaluator::evaluateFloat("script:"), 0);
    // The last three texts never reach the scripts: only a plain name is passed on, without dots,
    // brackets or anything behind it.
    EXPECT_EQ(scripts.called, "getTitle missing ");
    EXPECT_EQ(
        journal("alert")[0],
        "XML ERROR text=evaluateFloat - Error executing script:getTitle - returned value is not a float");
    EXPECT_EQ(journal("alert")[1],
              "XML ERROR text=evaluateFloat - Error executing script:missing - function doesn't exist");
    EXPECT_FALSE(Evaluator::evaluateBool("script:missing"));
}

TEST_F(Expressions, giveTexts) {
    variables.setVar("my title", "Ball", true);
    // A name after # may contain spaces but has to begin with a letter, otherwise the text stays
    // as it is. The missing function gives nothing, although the stub fills in Ada.
    const std::pair<const char*, const char*> cases[] = {
        {"#my title", "Ball"},        {"#1abc", "#1abc"},         {"#_x", "#_x"},
        {"plain text", "plain text"}, {"script:getTitle", "Ada"}, {"script:missing", ""}};
    for (const auto& [text, value] : cases) EXPECT_EQ(Evaluator::evaluateString(text), value);
}

}  // namespace
