/*
 * Plays scripted touches of several fingers on small book pages and checks which object answers to
 * which finger. Each test builds its page as markup, opens it, and mixes touch calls with frames,
 * so that the book can react in between. Results are read back as places of objects and as counts
 * of posted notifications. A finger is known by the number given to down, move and up, so the
 * calls of one touch must share it.
 */
#include "InputScript.h"
#include "SmallBook.h"

namespace {

using stage::Point;

struct TwoFingers : SmallBook {
    // Own attributes take the place of the default type, so a caller that only wants to add a
    // scale has to repeat qzType.
    static std::string at(Text id, int x, int y, Text inside, Text attributes = "qzType='regularSprite'") {
        return "<qzObject qzImage='red.png' " + attributes + " qzId='" + id + "'><qzBasePosition x='" +
               std::to_string(x) + "' y='" + std::to_string(y) + "'/>" + inside + "</qzObject>";
    }
    static std::string when(Text trigger, Text inside) {
        return "<qzActionsGroup qzTrigger='" + trigger + "'>" + inside + "</qzActionsGroup>";
    }
    static std::string tell(Text name) {
        return act("sendNotification", "qzNotificationIdentifyer='" + name + "'");
    }
    // The object follows the touch on each move and reports the drop when touches end, so a test
    // can tell a held object from a released one.
    static std::string dragged(Text id, int x, int y) {
        return at(id, x, y,
                  when("onTouchesMoved", act("moveToTouch")) + when("onTouchesEnded", tell(id + " dropped")));
    }
};

TEST_F(TwoFingers, eachDragsWhatItBeganOn) {
    openPage(layer("main", dragged("a", 20, 20) + dragged("b", 80, 80)));
    const Point a = place("a"), b = place("b");
    down(a.x, a.y, 1);
    frame();
    down(b.x, b.y, 2);
    frame();
    for (int i = 1; i <= 20; ++i) {  // one rests while the other comes close
        // Twenty steps of 25 and 20 add up to (500, 400). The objects began 60 percent of a 1024
        // by 768 page apart, about (614, 461), so a ends roughly (114, 61) from b, which must not
        // stir.
        move(a.x + float(i) * 25, a.y + float(i) * 20, 1);
        frame();
    }
    EXPECT_EQ(place("a"), (a + Point{500, 400}));
    EXPECT_EQ(place("b"), b);
    for (int i = 1; i <= 20; ++i) {  // both move
        // The two fingers now move within the same frames. a returns to 500 - 20 * 10 = 300, and b
        // moves by 200 the other way.
        move(a.x + 500 - float(i) * 10, a.y + 400, 1);
        move(b.x, b.y - float(i) * 10, 2);
        frame();
    }
    EXPECT_EQ(place("a"), (a + Point{300, 400}));
    EXPECT_EQ(place("b"), (b - Point{0, 200}));
    up(b.x, b.y - 200, 2);
    frames(2);
    EXPECT_EQ(posted("b dropped"), 1);
    EXPECT_EQ(posted("a dropped"), 0);
    // Finger 1 has been down all along and must still drag a after the other finger has left.
    move(a.x, a.y, 1);
    frame();
    up(a.x, a.y, 1);
    frames(2);
    EXPECT_LT(place("a").distance(a), 0.01f);
    EXPECT_EQ(posted("a dropped"), 1);
    EXPECT_TRUE(leavesNothingBehind());
}

// As small children press a button, and as two hands drum on it.
TEST_F(TwoFingers, pressOneThingOnce) {
    // The picture, the button and the keys post the same three names, so a case counts what all
    // its fingers caused together, not which object answered.
    const std::string tells = when("onTouchesBegan", tell("began")) + when("onTouchesEnded", tell("ended")) +
                              when("onTap", tell("tap"));
    openPage(layer("main", at("picture", 50, 50, tells, "qzType='regularSprite' qzScale='11'") +
                               at("floor", 50, 50, when("onTap", tell("floor"))) +
                               at("button", 50, 50, tells) +
                               at("ground", 20, 20, when("onTap", tell("floor"))) +
                               at("start", 20, 20, when("onTouchesBegan", act("disableObject"))) +
                               at("key", 80, 80, tells) + at("next", 90, 80, tells)));
    // The next key stands 10 percent of the width, about 102 points, beside the first, so a slide
    // of 110 carries a finger from one to the other. Two fingers make that slide, yet only two
    // beginnings are expected.
    object("key")->m_bReleaseTouchOnExit = object("next")->m_bReleaseTouchOnExit = true;
    const Point button = place("button"), start = place("start"), key = place("key");
    const Point left{100, 500}, right{900, 500};  // on the picture alone
    struct Finger {
        double from, until;  // seconds
        // The way is the whole distance from first to last frame. The default of 2 points is a
        // tremble that must still count as a tap.
        Point place, way = {2, 0};
    };
    const struct {
        const char* name;
        int began, ended, tap;
        std::vector<Finger> fingers;
    } cases[]{
        {"a second one means nothing", 1, 1, 1, {{0, 0.2, button}, {0.05, 0.25, button}}},
        {"nor after the first has lifted", 1, 1, 1, {{0, 0.1, button}, {0.05, 0.4, button}}},
        {"what it covers hears nothing", 0, 0, 0, {{0, 0.2, start}, {0.05, 0.25, start}}},
        {"nor do keys sound twice", 2, 1, 0, {{0, 0.3, key, {110, 0}}, {0.03, 0.35, key, {110, 0}}}},
        {"a palm", 1, 1, 1, {{0, 0.4, button}, {0.05, 0.1, button}, {0.13, 0.4, button}, {0.2, 0.4, button}}},
        {"later it counts", 2, 2, 2, {{0, 0.3, button}, {0.2, 0.35, button}}},
        {"hands that drum", 3, 3, 3, {{0, 0.15, button}, {0.12, 0.27, button}, {0.24, 0.4, button}}},
        {"a thumb that rests", 3, 3, 2, {{0, 1, left}, {0.3, 0.4, left}, {0.5, 0.6, left}}},
        {"one that slid off", 3, 3, 2, {{0, 1, button, {400, 0}}, {0.5, 0.6, button}, {0.7, 0.8, button}}},
        {"two children", 2, 2, 2, {{0, 0.2, left}, {0.05, 0.25, right}}}};
    // The gap to the first finger can't decide alone: one that comes after 0.2 s counts in "later
    // it counts", but not in "a palm", where another came 0.07 s before it. Drumming in steps of
    // 0.12 s counts each time.
    for (const auto& [name, began, ended, tapped, fingers] : cases) {
        forget();
        // The longest touch lifts at frame 60, which leaves six more rounds for late events.
        for (int now = 0; now <= 66; ++now, frame())
            for (int i = 0; i < int(fingers.size()); ++i) {
                const auto& [from, until, place, way] = fingers[i];
                // Times become whole frames at 60 a second: 0.05 s is frame 3. A touch must last
                // at least one frame, as the next step divides by its length.
                const int first = int(std::lround(from * 60)), last = int(std::lround(until * 60));
                const Point point = place + way * (float(now - first) / float(last - first));
                if (now == first) down(point.x, point.y, i + 1);
                if (now > first && now < last) move(point.x, point.y, i + 1);
                if (now == last) up(point.x, point.y, i + 1);
            }
        EXPECT_EQ(posted("began"), began) << name;
        EXPECT_EQ(posted("ended"), ended) << name;
        EXPECT_EQ(posted("tap"), tapped) << name;
        EXPECT_EQ(posted("floor"), 0) << name;
    }
    EXPECT_TRUE(leavesNothingBehind());
}

// One hand rubs away what hides a thing, and the other takes it.
TEST_F(TwoFingers, reachWhatOneOfThemHasFadedAway) {
    openPage(
        layer("main", at("found", 50, 50, when("onTap", tell("found"))) +
                          at("cover", 50, 50,
                             when("onTouchesBegan", act("disableObject") + act("fadeTo", "qzOpacity='0'")))));
    const Point a = place("cover");
    // Finger 1 stays on the cover and goes on rubbing, so its touch is unfinished when finger 2
    // taps the other side.
    down(a.x - 20, a.y, 1);
    frames(3);
    move(a.x - 60, a.y, 1);
    frame();
    down(a.x + 20, a.y, 2);
    frame();
    up(a.x + 20, a.y, 2);
    frames(2);
    EXPECT_EQ(posted("found"), 1);
}

TEST_F(TwoFingers, leaveAThingThatIsDisabledForAWhileToTheFirst) {
    openPage(layer(
        "main", at("a", 50, 50,
                   when("onTouchesBegan",
                        act("disableObject") + act("delay", "qzActionDuration='2'") + act("enableObject")) +
                       when("onTouchesEnded", tell("ended")))));
    const Point a = place("a");
    down(a.x, a.y, 1);
    // The object is disabled for 2 s. The second finger comes and goes at about 1.5 s, within that
    // time, and the first lifts at about 2.5 s, after it. Only the first may end.
    seconds(1.5);
    down(a.x, a.y, 2);
    frame();
    up(a.x, a.y, 2);
    seconds(1);
    up(a.x, a.y, 1);
    frames(2);
    EXPECT_EQ(posted("ended"), 1);
}

// As when a child holds the tablet with a thumb on the picture, which may slip, and then trembles a little.
struct Thumb {
    float slip;
    PageShape shape;
};
struct RestingThumb : TwoFingers, testing::WithParamInterface<Thumb> {};
INSTANTIATE_TEST_SUITE_P(Slips, RestingThumb,
                         testing::Values(Thumb{0, shapes::landscape}, Thumb{25, shapes::landscape},
                                         Thumb{50, shapes::fine}));

TEST_P(RestingThumb, leavesTheThingToTheOther) {
    openPage(layer("main", dragged("a", 50, 50)));
    // The places are read after the restart, because they belong to the window shape of the case.
    restart(GetParam().shape);
    turnTo("page");
    seconds(1);
    const Point a = place("a");
    const float slip = GetParam().slip;
    down(a.x - 30, a.y, 1);
    frame();
    for (int i = 0; slip > 0 && i < 5; ++i) {
        // With a slip of 25 the thumb changes between 25 and 25 + 25 / 8 = 28.125. A slip of 0
        // skips the loop and leaves it still.
        move(a.x - 30, a.y + slip + slip / 8 * float(i % 2), 1);
        seconds(0.3);
    }
    down(a.x, a.y, 2);
    frame();
    for (int i = 1; i <= 10; ++i) {
        move(a.x + float(i) * 20, a.y, 2);
        frame();
    }
    EXPECT_EQ(place("a"), (a + Point{200, 0}));
    // The thumb lifts first, which must neither drop the object nor stop the other finger's drag.
    up(a.x - 30, a.y, 1);
    move(a.x, a.y + 200, 2);
    frames(2);
    EXPECT_EQ(place("a"), (a + Point{0, 200}));
    EXPECT_EQ(posted("a dropped"), 0);
    up(a.x, a.y + 200, 2);
    frames(2);
    EXPECT_EQ(posted("a dropped"), 1);
}

TEST_F(TwoFingers, tapTwoThingsAtOnce) {
    openPage(
        layer("main", at("a", 20, 20, when("onTap", tell("a"))) + at("b", 80, 80, when("onTap", tell("b")))));
    const Point a = place("a"), b = place("b");
    // No frame passes between the two touches, so the book gets both at once.
    down(a.x, a.y, 1);
    down(b.x, b.y, 2);
    frames(3);
    up(a.x, a.y, 1);
    up(b.x, b.y, 2);
    frames(3);
    EXPECT_EQ(posted("a") + posted("b"), 2);
}

// The other one's button works again when the game is over.
TEST_F(TwoFingers, startOneGame) {
    const std::string board = "qzGameBackgroundImage='blue.png' qzGameCloseButtonImage='red.png' ";
    const auto game = [](int x, Text attributes, Text inside = "") {
        return "<qzObject qzImage='red.png' qzGameStartButton='red.png' qzGroupOfObjectsIdList='thing' " +
               attributes + "><qzBasePosition y='10' x='" + std::to_string(x) + "'/>" + inside +
               "</qzObject>";
    };
    const std::string close = "<qzGameCloseButtonPosition x='90' y='90'/>";
    const std::string games = game(20, board + "qzType='countingGame'", close) +
                              game(40, board + "qzType='memoryGame'", close) +
                              game(60, "qzType='findItemInScene' qzText='Red?' qzFontSize='20'") +
                              game(80, "qzType='placementPuzzle'") + game(92, "qzType='placementPuzzle'");
    openPage(layer("main", thing("thing") + games) + layer("readAlongLayer", ""),
             "<qzReadAlongWhiteBox>red.png</qzReadAlongWhiteBox>");
    // These are the buttons' places on a 1024 by 768 page: 20 percent of the width is 205, 10
    // percent of the height is 77.
    const Point buttons[]{{205, 77}, {410, 77}, {614, 77}, {819, 77}, {942, 77}};
    const auto press = [&](int first, int second) {
        for (const int button : {first, second}) down(buttons[button].x, buttons[button].y, button);
        frames(2);
        for (const int button : {first, second}) up(buttons[button].x, buttons[button].y, button);
        seconds(4);
    };
    // Gives one sign for each of three layers, x if it is loaded: "-x-" means that the memory game
    // alone is open.
    const auto open = [&] {
        std::string all;
        for (const char* name :
             {"countingGameGameBoard", "memoryGameGameBoard", "findItemInSceneReadalong_0"})
            all += book().checkIfLayerIsLoaded(name) ? "x" : "-";
        return all;
    };
    press(0, 1);
    EXPECT_EQ(open(), "x--");
    EXPECT_EQ(posted("2731"), 0);
    // The close button stands at 90 percent both ways: 922 and 691. The game must be gone before
    // the next pair is pressed.
    tap(Point{922, 691});
    seconds(3);
    press(1, 2);
    EXPECT_EQ(open(), "-x-");
    tap(Point{922, 691});
    seconds(3);
    press(2, 3);
    EXPECT_EQ(open() + var("PuzzleIsOpen"), "--x0");
    tap(buttons[2]);
    seconds(3);

    std::vector<const QzObject*> puzzles;
    // The pointers are borrowed from the scene, so they hold only while these layers stay loaded.
    for (const auto& each : book().getCurrentScene()->m_layers)
        if (each->name.getString() == "puzzleButtonLayer") puzzles.push_back(each->m_childObjects[0].get());
    const auto toggle = [&](size_t puzzle) {
        tap(stage::InputScript::middleOf(*puzzles.at(puzzle)->getEngineNode()));
        seconds(2);
        return var("PuzzleIsOpen");
    };
    // One of the two puzzles opens. The first button then closes it and the second opens its own,
    // so the button that lost the race still works.
    press(3, 4);
    EXPECT_EQ(var("PuzzleIsOpen"), "1");
    EXPECT_EQ(toggle(0), "0");
    EXPECT_EQ(toggle(1), "1");
    EXPECT_TRUE(leavesNothingBehind());
}

}  // namespace
