/*
 * Cooks through the kitchen pages the way a child does, from mixing, rolling and baking to biting,
 * pouring and blending. The playground tests play whole pages and go on by their arrows, so a step
 * that fails stops the ones after it. The tests with pages of their own take one step out and try
 * its limits: order, timing, repeated visits and missing objects. Progress is followed through
 * notifications, most of them numbers, and through variables, positions and pixels.
 */
#include "Cook.h"
#include "IContentController.h"
#include "QZSimpleAudioEngine.h"
#include "QzObject.h"

namespace {
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

// --- Mixing and rolling

TEST_F(Cook, mixesAndRollsADough) {
    openPlayground("kitchen");
    // An egg dropped beside the bowl goes back to its place at 16 percent of the width, which is x
    // 164.
    drag(place("kitchenEgg"), {300, 700});
    EXPECT_TRUE(waitFor("2855"));
    EXPECT_NEAR(place("kitchenEgg").x, 164, 1);
    for (const char* ingredient : {"kitchenEgg", "kitchenFlour", "kitchenBerries"}) {
        // The spoon waits beyond the left edge until the ingredients are in, so the child can't
        // stir too early.
        EXPECT_LT(place("kitchenSpoon").x, 0);
        drag(ingredient, "kitchenBowl");
        seconds(1);
    }
    ASSERT_TRUE(waitFor("2881"));
    EXPECT_EQ(posted("2820"), 1);
    seconds(0.1);
    // A tap here must not turn the page before the stirring is done, or the spoon would be missing
    // in the next step.
    tap(stage::Point{963, 61});  // the hidden arrow
    ASSERT_TRUE(circle("kitchenSpoon", place("kitchenBowl"), 60, "2882"));
    EXPECT_EQ(var("mixingFrameIndex"), "3");
    EXPECT_EQ(played("stir"), 1);

    goOn("kitchenMixed", "kitchen/rolling");
    ASSERT_TRUE(circle("kitchenPin", place("kitchenBoard"), 90, "2884"));
    EXPECT_GT(played("roll.ogg"), 2);
    goOn("kitchenRolled", "kitchen/oven");
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Cook, stirsThroughTheFramesAnewOnEachVisit) {
    openPage(layer(square("spoon", 50, 50, "",
                          on("stir", "qzType='mixingAnimation' qzActionDuration='2' qzNumberOfFrames='4'"))));
    // The second round shows that a new visit starts again at the first frame. It also sets the
    // variable to 1, which posts the change of colour; 0.9 is not enough.
    for (const bool colored : {false, true}) {
        book().setVar("mixingBlueVariable", colored ? 1 : 0.9f);
        std::vector<int> changes;
        for (int step = 1; step <= 26; ++step) {
            post("stir");
            // The step is noted when the count of 2824 has grown beyond the changes seen so far.
            // ssize is signed like that count.
            if (posted("2824") > std::ssize(changes)) changes.push_back(step);
        }
        // Four frames have three changes between them, six stirs apart. The 26 stirs run on past
        // the end, and 2882 must still be posted just once.
        EXPECT_EQ(changes, (std::vector{6, 12, 18}));
        EXPECT_EQ(posted("2825"), 26);
        EXPECT_EQ(posted("2882"), 1);
        EXPECT_EQ(posted("replaceMixingColor"), int(colored));
        turnTo("page");
        forget();
    }
}

TEST_F(Cook, aQueueOfElevenPassesOverAnUnknownIngredient) {
    std::string objects = square("plate", 50, 80) + square("spoon", 90, 80), list;
    for (int i = 0; i <= 10; ++i) {
        const std::string id = "food" + std::to_string(i);
        const std::string vanishes =
            "<qzActionsGroup><qzAction qzType='scale' qzScaleTo='0'/></qzActionsGroup>";
        // food1 stays in the list but gets no object. The queue has to report it and go from food0
        // straight to food2, or it would wait for ever.
        if (i != 1) objects += square(id, 5 + 9 * i, 20, "", vanishes);
        list += "<qzIngredienObjectsIdList>" + id + "</qzIngredienObjectsIdList>";
    }
    openPage(layer(
        objects +
        "<qzObject qzType='compoundIngredientMixing' qzImage='square.png' qzMixingPlateObjectId='plate' "
        "qzShakerObjectId='spoon' qzQueueIngredients='YES'>" +
        list + "</qzObject>"));
    EXPECT_THAT(errors(), HasSubstr("Can't find object with qzId food1"));
    // food0 is due first, so food2 is refused here and has to be dragged again below.
    drag("food2", "plate");
    EXPECT_EQ(posted("2821"), 0) << "out of turn";
    for (const int i : {0, 2, 3, 4, 5, 6, 7, 8, 9, 10}) {
        drag("food" + std::to_string(i), "plate");
        seconds(0.5);
    }
    EXPECT_TRUE(waitFor("2881"));
    // Although food2 was dragged twice, 2802 is posted once. Nor does the eleventh ingredient lead
    // to a 2810.
    EXPECT_EQ(posted("2802"), 1);
    EXPECT_EQ(posted("2810"), 0);
    EXPECT_EQ(posted("2820"), 1);
}

TEST_F(Cook, eachIngredientCountsOnceAndOnlyWhileItLiesOnThePlate) {
    const std::string hides = "<qzActionsGroup><qzAction qzType='fadeTo' qzOpacity='0'/></qzActionsGroup>";
    openPage(layer(square("plate", 50, 50) + square("spoon", 90, 90) + square("egg", 10, 20, "", hides) +
                   square("milk", 10, 80) +
                   "<qzObject qzType='compoundIngredientMixing' qzImage='square.png' "
                   "qzMixingPlateObjectId='plate' qzShakerObjectId='spoon'><qzIngredienObjectsIdList>egg"
                   "</qzIngredienObjectsIdList><qzIngredienObjectsIdList>milk</qzIngredienObjectsIdList>"
                   "</qzObject>"));
    drag("egg", "plate");
    seconds(0.6);
    // The egg is already on the plate, so tapping it where it lies must not raise the count.
    for (int taps = 0; taps < 2; ++taps) {
        tap("egg");
        seconds(0.6);
    }
    EXPECT_EQ(var("numberOfIngedientInPlace"), "1");
    // Taking the egg off the plate lowers the count again, and the mixing does not begin.
    drag(place("egg"), {200, 200});
    seconds(1);
    EXPECT_EQ(var("numberOfIngedientInPlace"), "0");
    EXPECT_FALSE(waitFor("2881", 2.5));

    // Both notifications come before the next frame, and neither may be lost: the count goes from
    // 0 to 2.
    post("2800");  // both arrive in one frame
    post("2801");
    EXPECT_TRUE(waitFor("2881", 3));
    EXPECT_EQ(var("numberOfIngedientInPlace"), "2");
}

TEST_F(Cook, rollingWithoutADurationIsDoneAtOnce) {
    openPage(layer(square("dough", 50, 50, "qzScale='0.5'",
                          "<qzActionsGroup qzTrigger='onTouchesMoved'><qzAction "
                          "qzType='rollingAnimation'/></qzActionsGroup>")));
    // The first move brings the dough from half its size to full size in both directions, as there
    // is no duration to spread it over.
    drag(stage::Point{512, 384}, {512, 500});
    EXPECT_EQ(node("dough")->scaleX(), 1);
    EXPECT_EQ(node("dough")->scaleY(), 1);
    EXPECT_EQ(posted("2884"), 1);
}

// --- Baking

TEST_F(Cook, bakesUntilItIsGoldenOrBurned) {
    openPlayground("kitchen/oven");
    // Puts the tray into the oven and switches it on. The order is part of the test: the switch
    // does nothing without the tray, and the tray is refused while the door is shut. The journal
    // is emptied first so that the counts belong to this round.
    const auto switchOn = [&] {
        forget();
        tap("kitchenSwitch");
        drag("kitchenTray", "kitchenDoor");
        // Counts can't be negative, so a sum of 0 means that neither was posted.
        EXPECT_EQ(posted("2828") + posted("2834"), 0) << "the door is closed";
        tap("kitchenDoor");
        seconds(2);
        EXPECT_EQ(place("kitchenOvenHint"), place("kitchenTray"));
        drag("kitchenTray", "kitchenDoor");
        EXPECT_TRUE(waitFor("2887"));
        tap("kitchenSwitch");
    };
    switchOn();
    turnTo("playground/kitchen/oven");  // in the middle of it

    // Leaving in the middle of baking must not spoil the next visit. This time nobody switches the
    // oven off, and it ends as burned, state 2.
    switchOn();
    ASSERT_TRUE(waitFor("2889"));
    EXPECT_EQ(var("foodBakingState"), "2");
    EXPECT_EQ(played("hiss"), 1);
    goOn("kitchenBakeAgain", "kitchen/oven");

    // Switching off before the food is ready is a pause and not a result: 2888 is held back, and
    // the next tap goes on with the time already baked.
    switchOn();
    seconds(1);
    tap("kitchenSwitch");  // too early: it goes on from there
    EXPECT_EQ(posted("2888"), 0);
    tap("kitchenSwitch");
    ASSERT_TRUE(waitFor("foodIndicatorChangedToReady"));
    seconds(1);
    tap("kitchenSwitch");
    EXPECT_TRUE(waitFor("2888", 1));
    goOn("kitchenBaked", "kitchen/biting");
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Cook, anOvenWithoutDoorAndButtonBakesAgainAfterARestart) {
    const stage::Color4 white{255, 255, 255, 255}, black{9, 9, 9, 255};
    // The three stages get different colours, so one pixel shows both where the indicator is and
    // which image it has.
    writePicture("raw.png", 20, 20, white);
    writePicture("ready.png", 20, 20);
    writePicture("burned.png", 20, 20, black);
    openPage(layer(square("58888", 50, 50) + square("cake", 20, 50) + R"(
        <qzObject qzType="compoundBakingIndicator" qzImage="square.png" qzBakedObjectId="cake" qzOvenDoorId="58888" qzBakingDuration="4"
                  qzSuccessRange="25-50">
            <qzStartPosition x="75" y="25"/><qzEndPosition x="75" y="75"/>
            <qzIndicatorImages>raw.png</qzIndicatorImages><qzIndicatorImages>ready.png</qzIndicatorImages>
            <qzIndicatorImages>burned.png</qzIndicatorImages>
        </qzObject>)"));
    // There is nothing to open or switch here, so the baking starts as soon as the cake reaches
    // the door.
    drag("cake", "58888");
    // With 4 seconds and a range of 25 to 50 percent the cake is ready from second 1 to second 2.
    // So 0.8 gives state 0, 1.2 gives 1, and 2.2 gives 2; 4.2 is past the end. The restart is
    // tried both from the end and from the middle.
    for (const bool toTheEnd : {true, false, true}) {
        seconds(0.8);
        EXPECT_EQ(var("foodBakingState"), "0");
        seconds(0.4);
        EXPECT_EQ(var("foodBakingState"), "1");
        seconds(toTheEnd ? 3 : 1);
        EXPECT_EQ(var("foodBakingState"), "2");
        if (toTheEnd) {
            // Rows count from the top, so 192 is the end position at 75 percent of the height, and
            // 576 below is the start at 25 percent.
            EXPECT_EQ(picture().pixel(768, 192), black);
        }
        // A restart puts the indicator back with its first image and leaves it there; a second
        // later it has not moved. It takes 2828 to set it going again.
        post("restartBakingIndicator");
        seconds(1);
        EXPECT_EQ(picture().pixel(768, 576), white);
        post("2828");
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(Cook, anOvenCanBeWonWhicheverWayItsNeedleGoes) {
    // The needle goes down, to the right, and slanting down to the left, so progress can't be read
    // from a growing y alone.
    const std::string ways[] = {"<qzStartPosition x='75' y='75'/><qzEndPosition x='75' y='25'/>",
                                "<qzStartPosition x='20' y='10'/><qzEndPosition x='80' y='10'/>",
                                "<qzStartPosition x='80' y='60'/><qzEndPosition x='20' y='40'/>"};
    std::string pages;
    // The difference of the two addresses is the index of the way, which names the scenes 0, 1 and
    // 2.
    for (const std::string& way : ways)
        pages +=
            "<qzScene qzName='" + std::to_string(&way - ways) + "'>" +
            layer(square("cake", 20, 50) +
                  "<qzObject qzType='compoundBakingIndicator' qzImage='square.png' qzBakedObjectId='cake' "
                  "qzBakingDuration='4' qzSuccessRange='25-50'>" +
                  way + "<qzIndicatorImages>square.png</qzIndicatorImages></qzObject>") +
            "</qzScene>";
    openPage("<qzLayer/>", pages);
    for (const char* page : {"0", "1", "2"}) {
        turnTo(page);
        post("2828");
        std::string states;
        // The waits add up to 0.8, 1.2, 1.8 and 2.2 seconds, and the ready time runs from 1 to 2.
        // The comma makes the wait come before the state is read.
        for (const double time : {0.8, 0.4, 0.6, 0.4}) seconds(time), states += var("foodBakingState") + " ";
        EXPECT_EQ(states, "0 1 1 2 ") << page;
    }
}

// --- Biting

TEST_F(Cook, eatsTheBiscuitBiteByBite) {
    openPlayground("kitchen/biting");
    tap(stage::Point{400, 500});
    seconds(1.7);
    EXPECT_EQ(posted("2858"), 0);
    tap(stage::Point{102, 215});  // a fresh one
    seconds(2);
    // The bite at 400, 500 is compared with its mirror image at 1024 - 400 = 624, in the row 768 -
    // 500 = 268 from the top. Equal colours mean that the new biscuit has no bite in it.
    EXPECT_EQ(picture().pixel(400, 268), picture().pixel(624, 268));
    // Four rows of four taps, 120 points apart, cover the biscuit. Some may meet a place that is
    // already eaten, so the number of bites is only given a lower bound.
    for (float y = 230; y < 600; y += 120)
        for (float x = 330; x < 700; x += 120) tap(stage::Point{x, y});
    ASSERT_TRUE(waitFor("2858", 2));
    seconds(2.2);
    const int bites = played("crunch");
    EXPECT_GE(bites, 10);
    tap(stage::Point{450, 400});
    EXPECT_EQ(played("crunch"), bites) << "an empty plate";
    EXPECT_EQ(var("averageHealthValue"), "2");
    goOn("kitchenEaten", "kitchen/blender");
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Cook, bitingInASharedLayerWorksOnEveryPage) {
    writePicture("square.png", 40, 40);
    folders.writeSound("content/crunch.wav");
    // The biscuit stands in a layer of another file and not on the page itself, and has to be in
    // place before the book is opened.
    folders.write("content/MirovelGames.xml", R"(<qzScenes><qzScene><qzLayer qzName="snack">
        <qzObject qzType="compoundBiting" qzImage="square.png" qzName="food" qzSuccessSoundList="crunch.wav" qzPercentageCompleted="0"
                  qzTopLeftY="100" qzTopRightX="100" qzTopRightY="100" qzBottomRightX="100"/>
        </qzLayer></qzScene></qzScenes>)");
    // The page's own layer bears the same name as the biscuit, and the bite must still find the
    // biscuit.
    openPage("<qzLayer qzName='food'/>");
    tap(stage::Point{500, 400});
    EXPECT_EQ(played("crunch"), 1);
    EXPECT_EQ(errors(), "");
}

// --- Drinks

constexpr stage::Point overGlass{492, 538}, overBlender{553, 614};

TEST_F(Cook, drinksAndThenBlendsAMilkshake) {
    openPlayground("kitchen/drinking");
    // Dragging the straw to where it already is keeps the finger on it for the given time.
    const auto hold = [&](double time) { drag(place("kitchenStraw"), place("kitchenStraw"), time); };
    // The glass is still empty, so there is a sound but no drinking. The height of the drink now
    // is where it must end later.
    hold(0.2);
    EXPECT_EQ(played("slurp"), 1);
    EXPECT_EQ(posted("2851"), 0);
    const float empty = place("kitchenDrink").y;
    ASSERT_TRUE(circle("kitchenPitcher", overGlass, 5, "2844"));
    EXPECT_EQ(played("pour.ogg"), 1);
    EXPECT_NEAR(place("kitchenDrink").y, 342.5, 1);
    seconds(1);
    // One second does not finish the glass, and the three seconds without a finger must not count.
    hold(1);
    seconds(3);
    EXPECT_EQ(posted("2853"), 0) << "it sinks only while the straw is held";
    hold(3);
    EXPECT_EQ(posted("2853"), 1);
    EXPECT_NEAR(place("kitchenDrink").y, empty, 1);
    EXPECT_EQ(var("averageHealthValue"), "2");

    // The second round shows that a new visit starts with an empty blender, although the first one
    // was left with fruit and milk in it.
    for (int visit = 0; visit < 2; ++visit) {
        turnTo("playground/kitchen/blender");
        forget();
        const stage::Point home = place("kitchenFruit");
        EXPECT_FALSE(circle("kitchenJug", overBlender, 5, "2841", 0.3)) << "the fruit comes first";
        // The fruit is dropped far from the blender. It is still up there right afterwards and is
        // home a second later.
        drag(home, {200, 600});
        EXPECT_GT(place("kitchenFruit").y, 500);
        seconds(1);
        EXPECT_NEAR(place("kitchenFruit").y, home.y, 1);
        drag("kitchenFruit", "kitchenBlender");
        seconds(1);
        // In the blender the fruit sits at 60 percent of the width, 614.
        EXPECT_NEAR(place("kitchenFruit").x, 614, 1);
        tap("kitchenBlend");
        EXPECT_EQ(posted("2847"), 0) << "then the milk";
        ASSERT_TRUE(circle("kitchenJug", overBlender, 5, "2844"));
    }
    // The first tap starts the blender and the second stops it, so the whirring must be gone from
    // the voices and 2849 must not come. The third tap lets it finish.
    tap("kitchenBlend");
    tap("kitchenBlend");
    EXPECT_EQ(posted("2848"), 1);
    std::string heard;
    for (const auto& voice : qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine().voices())
        heard += voice.file + " ";
    EXPECT_THAT(heard, AllOf(HasSubstr("knock"), Not(HasSubstr("whirr")))) << "it clicks";
    EXPECT_FALSE(waitFor("2849", 4));
    tap("kitchenBlend");
    ASSERT_TRUE(waitFor("2849"));
    goOn("kitchenBlended", "kitchen/drinking");
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Cook, stepsWithoutTheirObjectsLeaveAPageThatWorks) {
    // These steps lack the objects they work with. Each has to be reported by name, and the page
    // must go on answering notifications.
    openPage(layer(square("bell", 50, 50, "",
                          on("ring", "qzType='runBakingIndicator'") +
                              on("ring", "qzType='milkShakeEntranceAnimation'")) +
                   "<qzObject qzType='compoundIngredientMixing' qzImage='square.png'/><qzObject "
                   "qzType='compoundMilkShake' qzImage='square.png'/>"
                   "<qzObject qzType='compoundDrinking' qzImage='square.png' qzStrawId='noStraw'/>"));
    post("ring");
    for (const char* told : {"qzMixingPlateObjectId property is missing",
                             "cant find objects with pPouringObject", "cant find objects with pLiquidObject",
                             "noStraw", "runBakingIndicator", "milkShakeEntranceAnimation works only"})
        EXPECT_THAT(errors(), HasSubstr(told));
    EXPECT_EQ(posted("2880"), 1);
    EXPECT_TRUE(leavesNothingBehind());
}

}  // namespace
