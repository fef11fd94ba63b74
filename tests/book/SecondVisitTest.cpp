/*
 * Plays small books written as XML strings and checks what holds when a page is entered again, the
 * program is started anew or time has gone by. The tests build their markup from short helpers,
 * open it with openPage or openBook, and drive it with taps, notifications and a clock they move
 * by hand. Results are read back as variables, pixel colours or lists of ids. Text goes into the
 * XML as it is, so scripts bring their own escapes.
 */
#include "Clock.h"
#include "SmallBook.h"
#include "Switches.h"

namespace {

// Pages that a child comes back to, and things that pages share.
struct SecondVisit : SmallBook {
    void visitAgain() { turnTo("blank"), turnTo("page"); }
    static std::string always(Text inside, Text attributes = "") {
        return "<qzActionsGroup qzTrigger='automatic' " + attributes + ">" + inside + "</qzActionsGroup>";
    }
    // The script follows a return inside single quotes, so it has to be one expression without a
    // single quote.
    static std::string ifTrue(Text script) { return "<qzOperator qzScript='return " + script + "'/>"; }
};

// Conditions of other groups see what a group sets at the start of its page, and it isn't set twice.
TEST_F(SecondVisit, whatAPageSetsAtItsStartIsSetOnce) {
    std::string boxes;
    // Twelve boxes, one for each side of both dice. The box whose condition holds copies its side
    // to diceShown or wheelShown, which match only if the condition saw this visit's roll.
    for (int side = 1; side <= 6; ++side)
        for (const std::string die : {"dice", "wheel"})
            boxes += thing("box", always(ifTrue(die + " == " + std::to_string(side)) +
                                         set(die + "Shown", "qzConst='" + std::to_string(side) + "'")));
    // Both counters are nil at first, hence the or 0: visits begins with 1 and isDay with 1 - 0 =
    // 1. If the group ran twice in a visit, visits would rise by 2 and isDay would be back at its
    // old value.
    openPage(layer("main", thing("first", always(set("dice", "qzScript='qzRand(1,6)'") +
                                                 set("wheel", "qzScript='return math.random(1, 6)'") +
                                                 set("visits", "qzScript='return (visits or 0) + 1'") +
                                                 set("isDay", "qzScript='return 1 - (isDay or 0)'"))) +
                               boxes));
    for (int visit = 1; visit <= 12; ++visit, visitAgain()) {
        seconds(0.1);
        EXPECT_EQ(var("diceShown"), var("dice")) << visit;
        EXPECT_EQ(var("wheelShown"), var("wheel")) << visit;
        EXPECT_EQ(var("visits"), std::to_string(visit));
        EXPECT_EQ(var("isDay"), std::to_string(visit % 2));
    }
}

// A night later, whether the program was closed or the tablet slept.
TEST_F(SecondVisit, whatFellDueMeanwhileChangesWhatWasKept) {
    std::string load, keep;
    for (const std::string each : {"coins", "lives", "mostLives", "pearls", "shells"}) {
        load += act("loadVariable", "qzVariable='" + each + "'");
        keep += act("setVariable", "qzSave='1' qzVariable='" + each + "'",
                    "<qzOperator qzConst='" + std::string(each == "mostLives" ? "5" : "3") + "'/>");
    }
    const auto later = [](Text variable, Text script, Text minutes, Text times) {
        return act("scheduleSetVar", "qzVariable='" + variable + "' qzScript='" + script +
                                         "' qzNotifyAfterTime='" + minutes + "' qzRepeatCount='" + times +
                                         "'");
    };
    // dive reads the saved value instead of the variable, so each of the four changes has to be
    // saved before the next is worked out.
    const std::string dive = "function dive() return persistency:get(\"pearls\") + 1 end";
    // dig is made by an action of the start group, while dive comes with the init script. After a
    // restart the changes to shells can therefore be worked out only once that group has run.
    openBook("<qzScenes><qzScene qzName='page' qzInitScript='" + dive + "'>" +
             layer("main",
                   thing("ball",
                         always(load + act("runScript", "qzScript='function dig() return 2 end'")) +
                             "<qzActionsGroup qzTrigger='onTap'>" + keep +
                             later("coins", "return coins + lives", "1.5", "2") +
                             later("lives", "if lives &lt; mostLives then return lives + 1 end", "1", "900") +
                             later("pearls", "return dive()", "60", "4") +
                             later("shells", "return shells + dig()", "60", "4") + "</qzActionsGroup>")) +
             "</qzScene></qzScenes>");
    for (const bool closed : {true, false}) {
        // The tap puts all five values back and plans the changes anew, so the second round
        // doesn't build on the first.
        tap("ball");
        if (!closed) input("background");
        stage::Clock::advance(10 * 3600);
        closed ? restart() : input("foreground");
        seconds(2);
        // Changes are made up in the order they fell due. Lives are 4 after 1 minute and 5 after
        // 2, where they stay; coins become 3 + 4 = 7 after 1.5 minutes and 7 + 5 = 12 after 3.
        // Pearls gain 1 four times, from 3 to 7, and shells 2 four times, from 3 to 11.
        EXPECT_EQ(var("coins") + " " + var("lives") + " " + var("pearls") + " " + var("shells"), "12 5 7 11")
            << closed;
    }
}

// The book opens at the meadow, which was never seen before, and without what its home sets.
TEST_F(SecondVisit, presentsAndHeartsWaitForTheirPages) {
    const auto load = [](Text variable) { return act("loadVariable", "qzVariable='" + variable + "'"); };
    const auto later = [](Text variable, Text script) {
        return act("scheduleSetVar", "qzNotifyAfterTime='60' qzRepeatCount='3' qzVariable='" + variable +
                                         "' qzScript='return " + script + "'");
    };
    // The first start goes straight to home, where the ball is; the restarts below open at meadow.
    stage::Switches::set("page", "home");
    // seen is worked out after both loads because it needs what they bring. At home, most is set
    // before hearts are loaded, since the script for hearts uses it.
    openBook("<qzScenes><qzScene qzName='meadow'>" +
             layer("main", thing("gate", always(load("presents") + load("letters") +
                                                set("seen", "qzScript='return presents + letters'")))) +
             "</qzScene><qzScene qzName='home'>" +
             layer("main", thing("ball", always(set("most", "qzConst='5'") + load("hearts")) +
                                             "<qzActionsGroup qzTrigger='onTap'>" +
                                             later("hearts", "math.min(hearts + 1, most)") +
                                             later("presents", "presents + 1") + later("letters", "7") +
                                             "</qzActionsGroup>")) +
             "</qzScene></qzScenes>");
    tap("ball");
    stage::Clock::advance(5 * 3600);
    restart();
    // Presents grow from nothing to 3 in three hourly steps and letters are 7, which makes 10.
    EXPECT_EQ(var("seen"), "10");
    turnTo("home");
    EXPECT_EQ(var("hearts"), "3");
    // What was made up is spent: another start must neither add to it nor lose it.
    restart();
    EXPECT_EQ(var("seen"), "10");
    turnTo("home");
    EXPECT_EQ(var("hearts"), "3");
}

// What a title page plans for others: a basket, where each visit begins anew, and a garden, found on the sixth day.
TEST_F(SecondVisit, aPetIsHungryEachDayAndNoFlowerIsLost) {
    const auto later = [](Text variable, Text script, Text times) {
        return act("scheduleSetVar", "qzNotifyAfterTime='2' qzVariable='" + variable + "' qzScript='return " +
                                         script + "' qzRepeatCount='" + times + "'");
    };
    const auto begin = [](Text variable, Text value) { return set(variable, "qzConst='" + value + "'"); };
    // It fails before there are flowers.
    const std::string grow =
        "function grow() local more = flowers + 1 vars:setVar(\"coins\", coins + 1) return more end";
    // grow works out the new number before it touches the coins, so a run that fails for want of
    // flowers adds no coin and can be tried again.
    openBook("<qzScenes><qzScene qzName='home' qzInitScript='" + grow + "'>" +
             layer("main",
                   thing("ball",
                         always(act("loadVariable", "qzVariable='coins'") + later("flowers", "grow()", "1")) +
                             "<qzActionsGroup qzTrigger='onTap'>" + later("hunger", "hunger + 1", "9999") +
                             later("thirst", "thirst + heat", "9999") + "</qzActionsGroup>")) +
             "</qzScene><qzScene qzName='basket'>" +
             layer("main",
                   thing("pet", always(begin("heat", "3") + begin("hunger", "0") + begin("thirst", "0")))) +
             "</qzScene><qzScene qzName='garden'>" +
             layer("main", thing("gate", always(act("loadVariable", "qzVariable='flowers'")))) +
             "</qzScene></qzScenes>");
    // Tapped once, before the loop: hunger and thirst must go on by themselves after a restart,
    // whereas a flower is planned each time home opens.
    tap("ball");
    for (int day = 1; day <= 5; ++day) {
        turnTo("basket");
        // Two digits joined, hunger and thirst. From the second day on, the hour before holds 3600
        // / 120 = 30 due changes, and none of them may be added to the fresh start.
        EXPECT_EQ(var("hunger") + var("thirst"), "00") << day;
        stage::Clock::advance(120);
        seconds(21);
        // One change is due after two minutes: hunger is 0 + 1 and thirst 0 + 3.
        EXPECT_EQ(var("hunger") + var("thirst"), "13") << day;
        EXPECT_EQ(var("flowers"), "") << day;
        stage::Clock::advance(3600);
        restart();
    }
    turnTo("garden");
    // Five flowers and five coins, kept until this page loaded the flowers. The last restart has
    // planned a sixth, but its two minutes haven't passed.
    EXPECT_EQ(var("flowers") + var("coins"), "55");
}

TEST_F(SecondVisit, aCopiedLayerKeepsThePictureThatWasChosen) {
    const auto copy = act("copyLayer", "qzName='main' qzSceneName='album'");
    // The flag begins red; 2101 moves it on to blue before 2102 copies its layer into album, and
    // the copy must not fall back to the first picture.
    openPage(layer("main", thing("flag",
                                 "<qzImage>red.png</qzImage><qzImage>blue.png</qzImage>" +
                                     on("2101", act("replaceSpriteWithNextImage")) + on("2102", copy),
                                 "qzType='regularSprite'")),
             "<qzScene qzName='album'><qzLayer qzName='paper'/></qzScene>");
    post("2101");
    post("2102");
    turnTo("album");
    EXPECT_EQ(colorAt(512, 384), (stage::Color4{0, 0, 255, 255}));
}

TEST_F(SecondVisit, anEmittedCopyGoesAlsoWhenItStopsItself) {
    openPage(layer("main", thing("a", on("2101", act("emitObject", "qzDuration='1'")) +
                                          on("2102", act("stopRunningActions")))));
    // Stopping the copy's actions must not keep it alive past its one second. The next round shows
    // that the object can send out a copy again.
    for (int twice = 0; twice < 2; ++twice) {
        post("2101");
        EXPECT_EQ(idsIn("main"), "a a ");
        post("2102");
        seconds(1.1);
        EXPECT_EQ(idsIn("main"), "a ");
    }
}

TEST_F(SecondVisit, copiesAreCountedForTheirObject) {
    // Two groups have an action each, and both allow one copy. Were copies counted for each
    // action, a third a would appear.
    const std::string emit = act("emitObject", "qzDuration='1' qzMaxInstances='1'");
    openPage(layer("main", thing("a", on("2101", emit) + on("2102", emit))));
    post("2101");
    post("2102");
    EXPECT_EQ(idsIn("main"), "a a ");
}

TEST_F(SecondVisit, aPictureThatArrivesIsShownAlsoWithoutASignOfWaiting) {
    // The file isn't there when the page opens and no waiting picture is named, yet no error may
    // be told.
    openPage(layer("main", thing("late", "", "qzType='delayed' qzImage='late.png'")));
    seconds(0.5);
    writePicture("late.png", 100, 100);
    stage::fileChanged(folders / "content/late.png");
    seconds(0.5);
    EXPECT_EQ(colorAt(512, 384), (stage::Color4{255, 0, 0, 255}));
    EXPECT_EQ(errors(), "");
}

TEST_F(SecondVisit, aPictureThatHasArrivedKeepsItsPlace) {
    const auto picture = [](Text file) { return "qzType='regularSprite' qzImage='" + file + "'"; };
    // The order is a, b, late, c: late has to lie above a and b yet below the small c, though its
    // picture comes after theirs.
    openPage(layer("main", thing("a", "", picture("blue.png")) + thing("b", "", picture("blue.png")) +
                               thing("late", "", "qzType='delayed' qzImage='late.png'") +
                               thing("c", "", "qzType='regularSprite' qzImage='blue.png' qzScale='0.2'")));
    writePicture("late.png", 100, 100);
    stage::fileChanged(folders / "content/late.png");
    for (int visit = 0; visit < 2; ++visit) {
        visitAgain();
        // 28 beside the middle is outside the small blue c but within the red picture, which is
        // 100 wide and so reaches 50 to each side.
        EXPECT_EQ(colorAt(540, 384), (stage::Color4{255, 0, 0, 255}));
        EXPECT_EQ(colorAt(512, 384), (stage::Color4{0, 0, 255, 255}));
    }
}

TEST_F(SecondVisit, aPictureLiesWhereItsExpressionPutsIt) {
    // With isInFront unset the expression gives 0, below the blue picture's 1. Once it is 1 the
    // result is 2, and the red one must lie in front on the next visit.
    openPage(
        layer("main", thing("a", "", "qzType='regularSprite' qzImage='red.png' qzZOrder='#isInFront * 2'") +
                          thing("b", on("2101", set("isInFront")),
                                "qzType='regularSprite' qzImage='blue.png' qzZOrder='1'")));
    EXPECT_EQ(colorAt(512, 384), (stage::Color4{0, 0, 255, 255}));
    post("2101");
    visitAgain();
    EXPECT_EQ(colorAt(512, 384), (stage::Color4{255, 0, 0, 255}));
}

// Its button lies above the menu, whatever other pages have below it.
TEST_F(SecondVisit, aGameStartsAlsoAfterAPageWithManyLayers) {
    std::string many;
    for (int i = 0; i < 20; ++i) many += layer("many" + std::to_string(i), "");
    folders.write("content/late.xml", "<qzScene qzName='late'>" + many + "</qzScene>");
    folders.write("content/MirovelMenu.xml",
                  "<qzScenes><qzScene>" +
                      layer("menu", thing("bar", "<qzActionsGroup>" + set("pressed") + "</qzActionsGroup>")) +
                      "</qzScene></qzScenes>");
    openPage(layer("main", thing("frog") + "<qzObject qzType='countingGame' qzId='count' qzImage='-' "
                                           "qzGameStartButton='blue.png' qzGroupOfObjectsIdList='frog'>"
                                           "<qzBasePosition x='50' y='50'/></qzObject>"),
             "<qzSceneImport dynamic='yes'>late.xml</qzSceneImport>");
    turnTo("late");
    visitAgain();
    tap("count");
    // An empty pressed means something only once the tap has had its effect, so the game's node is
    // awaited first.
    EXPECT_TRUE(waitUntil([] { return node("10014"); }));
    EXPECT_EQ(var("pressed"), "");
}

// Also while the page fades, and on the next visit.
TEST_F(SecondVisit, whatLiesOnAClippedLayerIsSeenAndTouchedOnlyInItsArea) {
    // The red picture is stretched so that it sticks out of the area on both sides; x 400 lies
    // outside the area and 512 inside.
    const std::string wide = "qzType='regularSprite' qzImage='red.png' qzScaleX='5' qzScaleY='1'",
                      area = "qzType='layerDrawingArea' qzImage='blue.png'";
    const auto tapped = [](Text variable) {
        return "<qzActionsGroup>" + set(variable) + "</qzActionsGroup>";
    };
    openPage(layer("items", "<qzObject qzType='menuItem' qzId='0' qzImage='red.png'/>", "qzLoadAtInit='NO'") +
             layer("main", thing("area", "", area) +
                               "<qzObject qzType='compoundSlider' qzId='slider' qzObjectsIdList='0-0' "
                               "qzMenuWidth='10' qzMenuHeight='10' qzNumberOfItemInRow='1' qzIsLooped='NO'>"
                               "<qzBasePosition x='60' y='45'/></qzObject>"
                               "<qzLayers>" +
                               layer("onTop", thing("wide", tapped("touched"), wide)) + "</qzLayers>") +
             layer("behind", ""));
    for (int visit = 0; visit < 2; ++visit) {
        // Without this the second visit would begin with the 1 of the first.
        WUX::CVarsContainer::instance().setVar("touched", 0);
        tap(stage::Point{400, 384});
        EXPECT_EQ(var("touched"), "0") << visit;
        tap(stage::Point{512, 384});
        EXPECT_EQ(var("touched"), "1") << visit;
        book().goTo(0, valueOf(CPageTransitionEnumData, "fade"), 1, true);
        seconds(0.2);
        // In the middle of the fade the colour may be dimmed, so some red is enough inside, while
        // outside there must be none.
        EXPECT_GT(colorAt(512, 384).r, 0);
        EXPECT_EQ(colorAt(400, 384).r, 0) << visit;
        seconds(2);
        turnTo("page");
    }
}

// A button for recording again needn't look another way.
TEST_F(SecondVisit, aSharedCharacterIsRecordedOnEachPage) {
    const auto character = [](Text x, Text again) {
        return "<qzObject qzType='recordable' qzImage='red.png' qzRecordImageRecord='red.png' " + again +
               "><qzRecordImagePos y='80' x='" + x + "'/></qzObject>";
    };
    folders.write("content/MirovelMenu.xml", "<qzScenes><qzScene><qzLayer qzName='menu'>" +
                                                 character("80", "qzRecordImageRerecord='blue.png'") +
                                                 character("20", "") + "</qzLayer></qzScene></qzScenes>");
    for (const char* x : {"80", "20"})
        folders.writeSound("documents/red_png_" + std::string(x) + "_80_0_0.3gp");
    openPage(layer("main", ""), "<qzScene qzName='recorded'><qzLayer qzName='own'/></qzScene>");
    const stage::Color4 red{255, 0, 0, 255}, blue{0, 0, 255, 255};
    // Both characters have a recording, but the first may turn blue on the page recorded alone and
    // must be red again afterwards. The second names no picture for recording again and stays red.
    // The points are 80 and 20 percent of 1024 across, 819 and 205, and 80 percent of 768, 614.
    for (const auto& [name, color] : {std::pair("page", red), {"recorded", blue}, {"page", red}}) {
        turnTo(name);
        EXPECT_EQ(colorAt(819, 614), color) << name;
        EXPECT_EQ(colorAt(205, 614), red) << name;
    }
}

TEST_F(SecondVisit, theWantedPageIsTheStartOfOneStart) {
    // The switch decides where the first start goes and is used up by it; startBook then begins at
    // the first page.
    stage::Switches::set("page", "three");
    openBook(
        "<qzScenes><qzScene qzName='cover'/><qzScene qzName='two'/><qzScene qzName='three'/></qzScenes>");
    EXPECT_EQ(page(), "three");
    book().startBook(valueOf(CPageTransitionEnumData, "fade"));
    seconds(2);
    EXPECT_EQ(page(), "cover");
}

TEST_F(SecondVisit, twoChoicesOfAPageShowTheirOwnThings) {
    const auto choice = [](Text id, Text of, int x) {
        return "<qzObject qzType='compoundSelectionDialog' qzId='" + id +
               "' qzImage='red.png' qzGroupOfObjectsIdList='" + of +
               "' qzBackGroundImage='blue.png' qzCloseButtonImage='red.png' "
               "qzCloseOnSelect='YES'><qzBasePosition y='8' x='" +
               std::to_string(x) +
               "'/><qzSelectionDialogPosition x='50' y='50'/><qzCloseButonPosition x='90' "
               "y='90'/></qzObject>";
    };
    // The dialogs take their things from a layer that isn't loaded with the page. The groups there
    // wait for never, which the test doesn't post, so a notification comes from the choice itself.
    openPage(layer("items",
                   thing("1", on("never", act("sendNotification", "qzNotificationIdentifyer='one'"))) +
                       thing("2", on("never", act("sendNotification", "qzNotificationIdentifyer='two'"))),
                   "qzLoadAtInit='NO'") +
             layer("main", choice("left", "1", 10) + choice("right", "2", 30)));
    // left comes again after right, to see that it hasn't kept the other's thing. Both dialogs
    // open at the same place, so one point hits the item in either.
    for (const auto& [button, chosen] : {std::pair("left", "one"), {"right", "two"}, {"left", "one"}}) {
        forget();
        tap(button);
        seconds(2.5);
        tap(stage::Point{330, 505});
        seconds(2.5);
        EXPECT_EQ(posted(chosen), 1) << button;
    }
    EXPECT_EQ(errors(), "");
}

}  // namespace
