/*
 * Puts a parental gate before actions of a page and checks when it appears, how it is passed and
 * what happens to the action it held up. A test first writes its settings with configure(), which
 * builds the gate and registers it with the engine. Then play() runs a group whose second action
 * moves a ball, so the ball's position tells whether the group went on. Other tests open the gate
 * directly and count its callbacks. Taps on the octopus pass it, while a tap outside or the close
 * button ends it.
 */
#include "ParentalGateManager.h"

#include <gmock/gmock.h>

#include "ConfigurationService.h"
#include "EnginePage.h"
#include "GameHelpers.h"
#include "GroupBuilder.h"
#include "Journal.h"
#include "Label.h"
#include "NewActions.h"
#include "NotificationCenter.h"
#include "ReadAndTapGate.h"
#include "SceneStructs.h"

namespace {

using testing::ElementsAre;
using WUX::ConfigurationService;

// A page with a ball, and the gate's pictures: the octopus is at 46, 22, the close button at 54, 35.
struct ParentalGate : EnginePage {
    static constexpr const char* pictures = "packages/parental_gate/";

    ParentalGate() {
        // Only one, three and ten have a text here. The odd wordings "once" and "thrice" show that
        // a text on the panel was taken from this file.
        folders.write(
            std::string("content/") + pictures + "Gate_ReadAndTap_Config.plist",
            "<plist><dict><key>one</key><string>once</string><key>three</key><string>thrice</string>"
            "<key>ten</key><string>ten</string></dict></plist>");
        picture(std::string(pictures) + "Gate_ReadAndTap_BG.png", 60, 40, {200, 200, 255, 255});
        picture(std::string(pictures) + "Gate_Octopus.png", 8, 8, {255, 0, 255, 255});
        picture(std::string(pictures) + "Gate_Close.png", 6, 6, {255, 0, 0, 255});
        picture("ball.png", 8, 8, {0, 255, 0, 255});
        show();
    }
    // The configuration service outlives the fixture, so empty settings are loaded to keep these
    // from the next test.
    ~ParentalGate() override { configure("{}"); }

    // The order matters: the file must be there before it is loaded, and the settings loaded
    // before the gate is built from them. emplace() destroys the gate before it, so the new one is
    // registered afresh. Until a test calls this, gate is empty and must not be used.
    void configure(const std::string& json) {
        folders.write("content/config.json", json);
        ConfigurationService::instance().loadLocalConfigFile();
        gate.emplace(ConfigurationService::instance());
        engine.registerActionInjector(&*gate);
    }
    void configureTaps(const std::string& word) {
        configure(R"({"parentalGateFrequency": "always", "orientation": "landscape",
                      "ReadAndTapNumberOfTaps": ")" +
                  word + "\"}");
    }
    // Finds the gate by its type among the main layer's children. Null means that no gate is
    // standing, which the tests use as their sign that it has closed.
    stage::Node* view() const {
        for (const auto& node : engine.getMainLayer()->children())
            if (dynamic_cast<ReadAndTapGateView*>(node.get())) return node.get();
        return nullptr;
    }
    // Joins the labels in the order of the node tree, each followed by a full stop and a space. It
    // dereferences view(), so a gate must be standing.
    std::string texts() const {
        std::string all;
        for (const auto& node : getAllChildrenOfNode(*view()))
            if (const auto* label = dynamic_cast<stage::Label*>(node.get())) all += label->text() + ". ";
        return all;
    }
    // Plays the given action followed by a move that takes no time. The ball is put back to 0
    // first, so moved() is 0 if the group was held or dropped and 16 if it got to its end.
    void play(GroupBuilder::Action first) {
        // The variable hides the function of the same name within its own initializer, hence the
        // leading colons.
        QzActionsGroup& group = ::group(ball, "onTap").then(std::move(first)).then(moveBy({25, 0}, 0)).get();
        ball.getEngineNode()->setPosition(0, 0);
        engine.playActionGroup(&layer, &ball, &group, 0, false, nullptr);
        seconds(1);
    }
    float moved() const { return ball.getEngineNode()->position().x; }
    // Zero or fewer times makes no tap, which the test of the count relies on when one tap is
    // enough.
    void tapOctopus(int times) {
        for (int i = 0; i < times; ++i) tap(46, 22), seconds(0.4);
    }

    // This initializer runs before the constructor's body, so the ball joins the page before its
    // picture is written. show() comes last in the body, when both are there.
    QzObject& ball = add("regularSprite", "ball.png", {50, 50});
    std::optional<ParentalGateManager> gate;
};

TEST_F(ParentalGate, standsBeforeWhatTheSettingsName) {
    const std::string always = R"("parentalGateFrequency": "always")";
    // Each letter stands at a fixed place and a dash means no gate. Without a list, all but the
    // page turn are gated; with one, just the actions it names. Unknown and empty names are passed
    // over, and so is white space around a name: in the raw string \n and \t remain escapes, which
    // become white space when the JSON is read.
    const struct {
        std::string settings;
        const char* asks;  // links, the shelf, web pages, a page turn, ratings, advertisements
    } cases[] = {
        {"", "------"},
        {R"("parentalGateFrequency": "never", "parentalGateActions": "webView")", "------"},
        {always, "lsw-ra"},
        {always + R"(, "parentalGateActions": "rateUs")", "----r-"},
        {always + R"(, "parentalGateActions": "nonsense,webView,,nextScene")", "--wn--"},
        {always + R"(, "parentalGateActions": " openLocalApp, webView\n,\trateUs ")", "l-w-r-"},
    };
    const auto shelf = [](int mode) {
        return action<QzActionStructStartBookShelf>("startBookshelf", [=](auto& it) { it.shelfMode = mode; });
    };
    for (const auto& [settings, asks] : cases) {
        configure("{" + settings + "}");
        const auto answers = [&] {
            const auto mark = [](bool asked, char letter) { return asked ? letter : '-'; };
            // A braced list is evaluated from left to right, so the letters come in the order of
            // the table. The last two don't go through takesOver() but through calls of their own.
            return std::string{mark(gate->takesOver(*action("openLocalApp")), 'l'),
                               mark(gate->takesOver(*shelf(0)), 's'),
                               mark(gate->takesOver(*action("webView")), 'w'),
                               mark(gate->takesOver(*action("nextScene")), 'n'),
                               mark(gate->displayGateBeforeRateUs("https://pip.example", "", true), 'r'),
                               mark(gate->displayGateChartboost(), 'a')};
        };
        EXPECT_EQ(answers(), asks) << settings;
        // The shelf can also be asked for directly, and that must agree with the answer for its
        // action in mode 0. The other modes are let through under all settings.
        EXPECT_EQ(gate->displayGateBeforeAppSheflf(), asks[1] == 's') << settings;
        for (const int closesOrMoves : {1, 2, 3}) EXPECT_FALSE(gate->takesOver(*shelf(closesOrMoves)));
        EXPECT_FALSE(gate->takesOver(*action("rateUs")));
        // Disabling overrides the settings without losing them: after enable() the web page is
        // asked for again just as the row says.
        gate->disable();
        EXPECT_EQ(answers(), "------") << settings;
        gate->enable();
        EXPECT_EQ(gate->takesOver(*action("webView")), asks[2] == 'w') << settings;
    }
}

TEST_F(ParentalGate, letsAGroupPlayWhenAGrownUpHasPassed) {
    configureTaps("three");
    // An action that isn't gated plays straight on, and the move of 25 brings the ball to 16.
    play(action("delay"));
    EXPECT_FALSE(view());
    EXPECT_EQ(moved(), 16);

    play(action("webView"));
    ASSERT_TRUE(view());
    EXPECT_EQ(texts(), "GROWN UPS ONLY!. TAP THE OCTOPUS. thrice. TIMES TO CONTINUE. ");
    // Two of three taps, then one on the panel beside the octopus, which neither counts nor closes
    // the gate. The group is still waiting, so the ball hasn't moved.
    tapOctopus(2);
    tap(20, 22);  // inside the panel
    seconds(1);
    EXPECT_TRUE(view());
    EXPECT_EQ(moved(), 0);
    // The third tap passes. The tap outside that follows at once would end a waiting gate, but
    // must not take back the pass.
    tapOctopus(1);
    tap(1, 1);  // too late to fail
    seconds(1);
    EXPECT_FALSE(view());
    EXPECT_EQ(moved(), 16);
}

TEST_F(ParentalGate, dropsTheGroupOtherwise) {
    configureTaps("one");
    const auto post = [](const char* event) {
        WUX::NotificationCenter::sharedNotificationCenter().post(event);
    };
    // The four ways to end it: a tap outside the panel, the close button, and the app going to the
    // background or coming back.
    const std::function<void()> ends[] = {[&] { tap(1, 1); }, [&] { tap(54, 35); },
                                          [&] { post("applicationEnterBackground"); },
                                          [&] { post("applicationEnterForground"); }};
    for (const auto& end : ends) {
        // A new gate has to come up in each round, so a dropped group must not leave the engine or
        // the gate blocked.
        play(action("webView"));
        EXPECT_TRUE(view());
        end();
        seconds(1);
        EXPECT_FALSE(view());
        EXPECT_EQ(moved(), 0);
    }
}

// A count that can't be told is none: there must be a text for it, and nine is the most.
TEST_F(ParentalGate, tellsHowManyTapsItTakes) {
    for (const char* word : {"one", "three", "two", "ten", ""}) {
        configureTaps(word);
        // Just "one" settles the count for this test. For the other words it is read off the
        // panel, and several rounds are played as it may differ.
        for (int i = 0; i < 5; ++i) {
            int passed = 0;
            ASSERT_TRUE(ParentalExternalGateManager::createReadAndTapGate([&] { ++passed; }));
            seconds(1);
            const std::string text = texts();
            const auto says = [&](const char* count) { return text.find(count) != std::string::npos; };
            // TWO and FOUR aren't in the fixture's file, so such texts come from elsewhere. A text
            // with none of the four leaves 0.
            const int taps = says("once") ? 1 : says("TWO") ? 2 : says("thrice") ? 3 : says("FOUR") ? 4 : 0;
            EXPECT_EQ(says("once"), word == std::string("one"));
            // The gate must open at exactly the tap it names: for "thrice", two taps leave passed
            // at 0 and the third makes it 1.
            tapOctopus(taps - 1);
            seconds(1);
            EXPECT_EQ(passed, 0) << text;
            tapOctopus(1);
            seconds(1);
            EXPECT_EQ(passed, 1) << text;
        }
    }
}

TEST_F(ParentalGate, opensTheLinkToARating) {
    configureTaps("one");
    for (const bool deferred : {true, false}) {
        EXPECT_TRUE(gate->displayGateBeforeRateUs("https://pip.example", "7", deferred));
        seconds(1);
        // Nothing is opened while the gate stands. The link and the store's id are kept until it
        // is passed, whether deferred or not.
        EXPECT_THAT(journal("apps"), ElementsAre());
        tapOctopus(1);
        seconds(1);
        EXPECT_THAT(journal("apps"), ElementsAre("open id= link=https://pip.example store id=7"));
        // The second round expects a journal with just its own entry.
        stage::Journal::clear();
    }
}

// Who is told of the end may ask again.
TEST_F(ParentalGate, tellsOthersOfFailure) {
    configureTaps("one");
    // The callback hands itself on to the next gate, so it captures its own variable by reference
    // and needs a std::function with a name. That variable must live as long as a gate may still
    // fail.
    std::function<void()> failed = [&] {
        note("failed");
        ParentalExternalGateManager::createReadAndTapGate([&] { note("passed"); }, failed);
    };
    // This gate is meant to fail, so it gets an empty callback for success.
    ParentalExternalGateManager::createReadAndTapGate({}, failed);
    seconds(1);
    tap(1, 1);
    // Leaves time for the first gate to go and for the second, opened from within its failure, to
    // come up.
    seconds(2);
    tapOctopus(1);
    seconds(1);
    // The pattern must match the whole text: one failure from the first gate, then one pass from
    // the second.
    EXPECT_THAT(notes(), testing::MatchesRegex("[0-9]+ failed, [0-9]+ passed"));
}

}  // namespace
