/*
 * Plays the game that asks for one object of the page after another until each is tapped. The
 * fixture's page has three animals that post notifications when touched, which lets a test see if
 * a tap reached the page's own actions or only the game. The variable findItemActiveItem tells
 * which entry of the list is asked for, and awaitQuestion waits for it before a test taps. Further
 * tests cover stars, sounds, hints, skipped entries and the state of the page after the game.
 */
#include "Paths.h"
#include "PlayedGame.h"

namespace {

struct Finding : PlayedGame {
    static constexpr const char* button = "findItemInSceneLayer";

    // The notification stands for the page's own answer to a touch. With a condition, an operator
    // in the group makes the action depend on a script, such as return awake == 1.
    static std::string posts(const std::string& notification, const std::string& trigger = "onTouchesBegan",
                             const std::string& condition = "") {
        return "<qzActionsGroup qzTrigger='" + trigger + "'>" +
               (condition.empty() ? "" : "<qzOperator qzScript='return " + condition + "'/>") +
               "<qzAction qzType='sendNotification' qzNotificationIdentifyer='" + notification +
               "'/></qzActionsGroup>";
    }
    // The cat has a condition of the author's, the dog a round touch area, the cow a colour.
    void openWith(const std::vector<std::string>& items, const std::vector<std::string>& texts,
                  const std::string& attributes = "") {
        openGame(
            thing("cat", 20, 50, posts("meow", "onTouchesBegan", "awake == 1")) +
                thing("dog", 50, 50,
                      "<qzCenterTouchPoint x='50' y='50'/>" + posts("woof") + posts("wag", "onTouchesEnded"),
                      "qzTouchRadius='10'") +
                thing("cow", 80, 50, posts("moo"), "qzRedPercentage='60'") +
                "<qzObject qzType='findItemInScene' qzFontSize='30' " +
                "qzImage='red.png' qzGameStartButton='red.png' qzInstructionsButtonImage='red.png' " +
                attributes + ">" + at(90, 10) + "<qzInstructionsButtonPosition x='10' y='10'/>" +
                list("qzGroupOfObjectsIdList", items) + list("qzText", texts) + "</qzObject>",
            starsLayer);
    }
    void awaitQuestion(int index) {
        // The index counts the entries of the list from 0, also those that are skipped, so the
        // first question can have index 1.
        ASSERT_TRUE(waitUntil([&] { return var("findItemActiveItem") == std::to_string(index); }, 5));
        seconds(1.2);
    }
    // What the animals say when each is tapped, asleep and awake.
    std::string answers() {
        std::string heard;
        for (const float awake : {0.f, 1.f}) {
            forget();
            book().setVar("awake", awake);
            for (const char* animal : {"cat", "dog", "cow"}) tap(animal);
            tap(stage::Point{512 + 90, 384});  // beside the dog's picture
            for (const char* sound : {"meow", "woof", "wag", "moo"}) heard += std::to_string(posted(sound));
        }
        book().setVar("awake", 0);
        return heard;
    }
};

TEST_F(Finding, everythingIsFoundAndRated) {
    openPlayground("finding");
    tapOn(button);
    const char* items[] = {"frog", "snail", "little_mushroom", "butterfly", "owl"};
    for (int turn = 0; turn < 5; ++turn) {
        // Between questions the variable may be -1 or empty, which gives no index into the items.
        ASSERT_TRUE(
            waitUntil([&] { return var("findItemActiveItem") != "-1" && var("findItemActiveItem") != ""; }));
        seconds(1.2);
        // The duck isn't in the list, so this is the one miss.
        if (turn == 1) tap("finding_duck");
        // The order of the questions isn't assumed: a 2 in the variable leads to
        // finding_little_mushroom.
        const std::string found = std::string("finding_") + items[std::stoi(var("findItemActiveItem"))];
        // The second tap on a found item must not count as a miss.
        for (int taps = 0; taps < 2; ++taps) tap(found);
    }
    ASSERT_TRUE(waitFor("2767"));
    EXPECT_EQ(stars(), 4) << "one miss";
    EXPECT_EQ(played("again.ogg"), 1);
    EXPECT_EQ(played("things/frog") + played("things/duck"), 0);
    EXPECT_EQ(posted("2526"), 1);
    ASSERT_TRUE(waitUntil([&] { return isLoaded("readAlongLayer"); }));
    EXPECT_TRUE(musicPlays());
    seconds(1), tapOn(button);  // too early: the button still turns back
    EXPECT_TRUE(waitUntil([&] { return var("findItemInSceneActive") == "0"; }));
    // The picture is checked before each tap: the first tap starts the game, the second stops it,
    // and the third leaves it running for the check that follows.
    for (const char* picture :
         {"playground/things/play.png", "pictures/close.png", "playground/things/play.png"}) {
        EXPECT_EQ(objectOn(button).getActiveImageName(), picture);
        tapOn(button), seconds(2.5);
    }
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Finding, leavesTheGameAloneThatOpensAfterItsStars) {
    openGame(thing("cat", 20, 50) +
                 "<qzObject qzType='findItemInScene' qzFontSize='30' qzImage='red.png' "
                 "qzGameStartButton='red.png' qzText='Cat?' qzGroupOfObjectsIdList='cat'>" +
                 at(90, 10) +
                 "</qzObject><qzObject qzType='countingGame' qzImage='red.png' qzGameStartButton='red.png' "
                 "qzGameBackgroundImage='red.png' qzGroupOfObjectsIdList='cat'>" +
                 at(90, 90) + "</qzObject>",
             starsLayer);
    tapOn(button);
    awaitQuestion(0);
    tap("cat");
    ASSERT_TRUE(waitFor("2767", 5));
    seconds(2);
    tapOn("starsDialog", 7);
    ASSERT_TRUE(waitUntil([&] { return !isLoaded("starsDialog"); }, 2));
    tapOn("countingGameStartButton");
    // Time for anything the first game might still do late, such as bringing back the text layer.
    seconds(5);
    EXPECT_TRUE(isLoaded("countingGameGameBoard") && !isLoaded("readAlongLayer"));
}

TEST_F(Finding, thePageAnswersAsBeforeHoweverTheGameEnds) {
    openWith({"cat", "dog"}, {"Cat?", "Dog?"}, "qzShowStarsDialog='NO'");
    const std::string before = answers();
    // Asleep gives 0221: no meow, two woofs, two wags and one moo. The dog answers twice because
    // the tap beside its picture still lies in its touch radius. Awake gives 1221.
    ASSERT_EQ(before, "02211221");
    const size_t layers = book().getCurrentScene()->m_layers.size();

    for (const std::string end : {"found", "stopped", "left"}) {
        forget();
        tapOn(button);
        awaitQuestion(0);
        for (const char* other : {"dog", "cow"}) tap(other);
        EXPECT_EQ(posted("2509") + posted("woof") + posted("moo"), 0) << end;
        // The cat is accepted though awake is 0 and its own condition fails, so finding an item
        // doesn't depend on the page's conditions.
        tap("cat");
        awaitQuestion(1);
        if (end == "found") tap("dog");
        if (end == "stopped") tapOn(button);
        if (end == "left") turnTo("blank"), turnTo("page"), seconds(0.2);
        ASSERT_TRUE(waitUntil([&] { return var("findItemInSceneActive") == "0"; }));
        EXPECT_EQ(answers(), before) << end;
        EXPECT_EQ(book().getCurrentScene()->m_layers.size(), layers) << end;
    }
}

TEST_F(Finding, theGreetingStopsWithTheGameButThePraiseIsHeardOut) {
    for (const std::string song : {"day.ogg", "night.ogg"})  // long ones
        std::filesystem::copy(paths::sampleBook + "/sounds/" + song, folders / "content");
    openWith({"cat"}, {"Cat?"}, "qzGameOpenSound='day.ogg' qzSuccessSoundList='night.ogg'");
    // Looks at the voices present at this moment and compares only the end of the file name, so a
    // path may stand before it.
    const auto plays = [](const std::string& song) {
        return std::ranges::any_of(audio().voices(),
                                   [&](const auto& voice) { return voice.file.ends_with(song); });
    };
    tapOn(button);
    awaitQuestion(0);
    EXPECT_TRUE(plays("day.ogg"));
    tapOn(button);
    EXPECT_FALSE(plays("day.ogg"));

    seconds(3);
    tapOn(button);
    awaitQuestion(0);
    tap("cat");
    ASSERT_TRUE(waitUntil([&] { return var("findItemInSceneActive") == "0"; }));
    EXPECT_TRUE(plays("night.ogg"));
}

TEST_F(Finding, withoutBlockingOnlyTheItemAskedForIsHeldBack) {
    openWith({"dog", "cow"}, {"Dog?", "Cow?"}, "qzBlockScene='NO'");
    tapOn(button);
    awaitQuestion(0);
    // The cow isn't asked for and keeps its own answer. The five stars at the end show that this
    // tap was no miss.
    tap("cow");
    tap("dog");
    EXPECT_EQ(posted("moo"), 1);
    EXPECT_EQ(posted("woof") + posted("wag"), 0);
    awaitQuestion(1);
    tap("dog");
    EXPECT_EQ(posted("woof") + posted("wag"), 2);
    tap("cow");
    ASSERT_TRUE(waitFor("2767"));
    EXPECT_EQ(stars(), 5);
}

TEST_F(Finding, itRepeatsItsQuestionAndGivesHints) {
    openWith({"cow"}, {"Cow?"});
    tapOn(button);
    seconds(3);
    tap(stage::Point{102, 77});
    EXPECT_EQ(posted("991"), 1);
    EXPECT_TRUE(waitUntil([&] { return node("cow")->color() == stage::Color3{0, 0, 0}; }, 3));
    // 60 percent of 255 is 153, so after the hint the cow has its own colour back and not plain
    // white.
    EXPECT_TRUE(waitUntil([&] { return node("cow")->color() == stage::Color3{153, 0, 0}; }, 2));
}

TEST_F(Finding, noHintShowsWhatIsNotYetAskedFor) {
    openWith({"cow", "dog"}, {"Cow?", "Dog?"},
             "qzSuccessSoundList='music.wav' qzInitialDelay='0' qzIntervalDelay='0.1'");
    tapOn(button);
    awaitQuestion(0);
    tap("cow");
    const stage::Point home = place("dog");
    // Looks at every frame between the found cow and 2509, with the hint delays set close to
    // nothing. The limit ends the loop if the notification never comes.
    for (int i = 0; !posted("2509"); ++i) {
        ASSERT_LT(i, 1800);
        EXPECT_EQ(node("dog")->color(), (stage::Color3{255, 255, 255}));
        EXPECT_EQ(place("dog"), home);
        frame();
    }
}

TEST_F(Finding, whatCantBeAskedForIsSkipped) {
    openWith({"horse", "cow", "dog"}, {"Horse?", "Cow?"});
    tapOn(button);
    // The horse has no object and the dog, as third entry, has no text, which leaves only entry 1.
    awaitQuestion(1);
    tap("cow");
    EXPECT_EQ(posted("2526"), 1);
    EXPECT_THAT(errors(), testing::AllOf(testing::HasSubstr("horse"), testing::HasSubstr("dog")));
}

TEST_F(Finding, withoutItemsItDoesntStart) {
    openWith({}, {});
    tapOn(button);
    EXPECT_TRUE(isLoaded("readAlongLayer"));
    EXPECT_TRUE(waitUntil([&] { return var("findItemInSceneActive") == "0"; }, 3));
    EXPECT_THAT(errors(), testing::HasSubstr("nothing to ask for"));
}

}  // namespace
