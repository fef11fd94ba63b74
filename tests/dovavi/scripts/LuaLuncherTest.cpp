/*
 * Hands a LuaLuncher short scripts and checks the text, the condition, the return code and the
 * lines left in the journal. Scripts see the values of the bound variable container as globals, so
 * what C++ sets there is what the next script reads. The journal is shared by the program and is
 * therefore cleared as a test begins. Later tests add files found through the look-up, a set clock
 * and random seed, and C++ objects that a setup delegate publishes as globals.
 */
#include "LuaLuncher.h"

#include <gtest/gtest.h>

#include "CVarsContainer.h"
#include "Clock.h"
#include "ConfigTables.h"
#include "Journal.h"
#include "LuaSetupDelegateInterface.h"
#include "Random.h"
#include "ScriptTypes.h"
#include "TestFolders.h"

using namespace WUX;

namespace {

// The container is declared before the luncher that gets its address, so it is destroyed after it.
struct Scripts : testing::Test {
    CVarsContainer variables;
    LuaLuncher luncher;

    Scripts() {
        luncher.setVariables(&variables);
        stage::Journal::clear();
    }

    // Any return code but 0 becomes the word "failed", so one comparison covers both the outcome
    // and the text.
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
    // The condition is not Lua's own truth: 0, '0' and 'false' give false here, yet '0.0' gives
    // true. Numbers come back in plain digits without an exponent, 2^40 as 1099511627776. A script
    // may even put a number in place of a built-in function: print = 5 with one = 1 gives 6.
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
        // Starts as the opposite of what is expected, so a call that writes nothing is noticed.
        bool result = !condition;
        EXPECT_EQ(luncher.evaluateCondition(script, result), 0) << script;
        EXPECT_EQ(result, condition) << script;
    }
    // The same script text gave 1 above, while the variable was 1. A result kept from then would
    // show here.
    variables.setVar("one", 2);
    EXPECT_EQ(evaluate("return (one == 1)"), "0");
    EXPECT_EQ(logged(), std::vector<std::string>{});
}

TEST_F(Scripts, aFailingOneIsLoggedOnceAndChangesNothing) {
    // The first doesn't parse, the second fails while running, and the third raises a table
    // instead of a message.
    for (const std::string script : {"return (", "return nothing.at.all", "local x = 1 error({})"}) {
        std::string text = "old";
        bool condition = true;
        for (int i = 0; i < 3; ++i) {
            EXPECT_EQ(luncher.run(script), -1);
            EXPECT_EQ(luncher.evaluate(script, text), -1);
            EXPECT_EQ(luncher.evaluateCondition(script, condition), -1);
        }
        // Failing calls leave the text as it was, but the condition has been set to false.
        EXPECT_EQ(text, "old");
        EXPECT_FALSE(condition);
        EXPECT_EQ(logged().size(), 1u) << script;
        stage::Journal::clear();
    }
}

TEST_F(Scripts, functionsByName) {
    // callFunction gives 0 for success, -1 when the function fails or its result doesn't fit the
    // variable, and 1 when no global function has that name.
    ASSERT_EQ(luncher.run("function half() return 0.5 end function yes() return true end "
                          "function word() return 'w' end function bad() error('x') end t = { f = half }"),
              0);
    variables.setVar("variable", 1);
    float number = 9;
    bool flag = false;
    std::string text;
    EXPECT_EQ(luncher.callFunction("half", number), 0);
    EXPECT_EQ(number, 0.5f);
    EXPECT_EQ(luncher.callFunction("yes", flag), 0);
    EXPECT_TRUE(flag);
    EXPECT_EQ(luncher.callFunction("word", text), 0);
    EXPECT_EQ(text, "w");
    EXPECT_EQ(luncher.callFunction("half", text), 0);
    EXPECT_EQ(text, "0.5");

    EXPECT_EQ(luncher.callFunction("word", number), -1);
    EXPECT_EQ(luncher.callFunction("half", flag), -1);
    EXPECT_EQ(luncher.callFunction("bad", number), -1);
    // A variable from the container, a path into a table, the table itself and a call expression
    // are not names of functions.
    for (const char* name : {"none", "variable", "t.f", "t", "half()"})
        EXPECT_EQ(luncher.callFunction(name, number), 1) << name;
    EXPECT_EQ(number, 0.5f);
}

TEST_F(Scripts, filesComeThroughTheLookUp) {
    const TestFolders folders;
    // Both calls of require must share one loading of the file: loads is 1, each gives 20 + 1, and
    // the sum is 42. Loaded twice, it would be 21 + 22.
    folders.write("content/scripts/app.lua", "ready = require 'lib.words' + require('lib.words')");
    folders.write("packages/lib/words.lua", "loads = (loads or 0) + 1 return 20 + loads, ...");
    folders.write("content/empty.lua", "");
    folders.write("content/bad.lua", "\n\nerror('why')");
    folders.write("outside.lua", "return 1");
    std::string error;
    EXPECT_TRUE(luncher.runFile("scripts/app.lua", error)) << error;
    EXPECT_EQ(evaluate("return ready"), "42");
    EXPECT_TRUE(luncher.runFile(folders / "content/empty.lua", error)) << error;
    EXPECT_FALSE(luncher.runFile("bad.lua", error));
    EXPECT_EQ(error, "bad.lua:3: why");
    EXPECT_FALSE(luncher.runFile("none.lua", error));
    EXPECT_EQ(error, "cannot read none.lua");
    EXPECT_EQ(evaluate("return CMService:getFileContent('bad.lua')"), "\n\nerror('why')");
    // The file outside.lua exists just above the content folder and would return 1, so it doesn't
    // fail for being absent.
    for (const std::string script :
         {"return dofile('../outside.lua')", "return require('...outside')", "return dofile('/etc/passwd')"})
        EXPECT_EQ(evaluate(script), "failed") << script;
    EXPECT_EQ(evaluate("return CMService:getFileContent('../outside.lua')"), "");
}

TEST_F(Scripts, timeAndChanceAreTheEngines) {
    // In universal time this second falls at 22:13, which follows the ten digits of os.time() in
    // the text.
    stage::Clock::startAt(1'700'000'000);
    stage::Random::seed(7);
    const std::string script = "return os.time() .. os.date('!%H:%M') .. math.random() .. math.random(2, 4)";
    const std::string first = evaluate(script);
    EXPECT_TRUE(first.starts_with("170000000022:13")) << first;
    stage::Random::seed(7);
    EXPECT_EQ(evaluate(script), first);
    // The clock belongs to the whole program, and later tests would otherwise go on from this
    // date.
    stage::Clock::followComputer();
}

// As the player publishes its services.
struct Publisher : LuaSetupDelegateInterface {
    VarsContainerInterface* vars;
    ConfigTables* config;
    // Both pointers must be set before the luncher gets this delegate. Each lua_setglobal pops the
    // object pushed just before it.
    void setup(lua_State* lua) override {
        tolua_tolua_open(lua);
        tolua_pushusertype(lua, vars, "VarsContainerInterface");
        lua_setglobal(lua, "vars");
        tolua_pushusertype(lua, config, "ConfigTables");
        lua_setglobal(lua, "config");
    }
};

TEST_F(Scripts, globalsOfThePlayer) {
    const TestFolders folders;
    folders.write("content/GameConfig.plist", R"(<plist><dict><key>levels</key><array><dict>
        <key>speed</key><real>0.5</real><key>name</key><string>one</string><key>hard</key><false/>
        </dict></array></dict></plist>)");
    Publisher setup;
    setup.vars = &variables;
    const std::unique_ptr<ConfigTables> config(ConfigTables::initFromPlistFile("GameConfig.plist"));
    setup.config = config.get();
    luncher.setup(&setup);

    EXPECT_EQ(evaluate("vars:setVar('a', 0.1) vars:setVar('b', '007') vars:setVar('c', true) return a + 1"),
              "1.1");
    // The pieces are 0.1, then 007 with its zeros kept because it was set as text, then true as 1.
    EXPECT_EQ(variables.getStringVar("a") + variables.getStringVar("b") + variables.getStringVar("c"),
              "0.10071");
    EXPECT_EQ(evaluate("return config:get('levels/1/speed') + #config:get('levels')"), "1.5");
    EXPECT_EQ(evaluate("local level = config:get('levels')[1] return level.name .. tostring(level.hard)"),
              "onefalse");
    EXPECT_EQ(evaluate("return config:get('levels/2/speed')"), "");

    // Calls with missing or foreign arguments, and attempts to write into the object or its class,
    // must end as errors.
    for (const std::string script : {"vars:setVar()", "vars.setVar(config, 'a', 1)", "vars.a = 1",
                                     "VarsContainerInterface.getFloatVar = nil"})
        EXPECT_EQ(luncher.run(script), -1) << script;
    EXPECT_EQ(evaluate("return type(getmetatable(vars))"), "boolean");
}

}  // namespace
