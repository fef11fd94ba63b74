/*
 * Moves pages and objects with simulated fingers and compares where they come to rest. The base
 * fixture connects a script engine, an action manager and the variables and enters them in
 * CQZActionsInterfaces, where the actions look for them. The list tests build rows of cards, drag
 * the layer and read its position and the notifications posted on the way; the later tests let
 * single objects follow a finger. drag leaves the finger down, so letGo has to follow before a
 * throw can begin.
 */
#include "CVarsContainer.h"
#include "CannedGroups.h"
#include "LuaLuncher.h"
#include "Numbers.h"
#include "PlayedPictures.h"

namespace {

using stage::Node;
using stage::Point;

// A page that fingers move, with conditions that are asked.
struct Followed : PlayedPictures {
    Followed() {
        using Interfaces = CQZActionsInterfaces;
        Interfaces::ms_pExecutor = &scripted;
        Interfaces::ms_pOperatorCalculator = &scripted;
        Interfaces::ms_pTouchPointProvider = &engine;
        // The container is a singleton; values left there by an earlier test could change how
        // conditions turn out.
        WUX::CVarsContainer::instance().clear();
        scripts.setVariables(&WUX::CVarsContainer::instance());
        scripted.setPage(this);
        engine.setTouchObserver(&scripted);
        for (const char* name : {"up", "down", "top", "bottom", "left", "right", "first", "last"})
            WUX::NotificationCenter::sharedNotificationCenter().addObserver(
                name, this, [this](const std::string& posting, auto*) { posts += posting + " "; });
    }

    // Hands over the notes and leaves an empty string, so a call tells what was posted since the
    // last one.
    std::string posted() { return std::exchange(posts, ""); }

    QzObject& ball(const std::string& id, Point percent) {
        QzObject& object = add("regularSprite", "ball.png", percent);
        object.id.setString(id);
        return object;
    }
    Node& plane() { return *layer.getEngineNode(); }

    // A frame for each step.
    void drag(Point from, Point step, int steps) {
        down(from.x, from.y);
        frame();
        for (finger = from; steps > 0; --steps) {
            finger += step;
            move(finger.x, finger.y);
            frame();
        }
    }
    void letGo() { up(finger.x, finger.y), frame(); }

    WUX::LuaLuncher scripts;
    CActionsManager scripted{engine, &scripts};
    std::string posts;
    Point finger;
};

// --- Layers that scroll

struct Lists : Followed {
    // From the top of the page down or from its left side on; the ends are at 206 and at -212.
    void list(bool isUpright, float cross = 0, int length = 10) {
        using namespace CCreativeStructHelper;
        picture("card.png", 36, 36, {0, 0, 255, 255});
        for (int i = 0; i < length; ++i) {
            // Places are percentages: ten cards lie at 10, 30 and so on to 190, so half of them
            // are beyond the page. Upright lists count down from the top, which puts the last card
            // at 100 - 190 = -90.
            const float place = 10 + 20 * static_cast<float>(i);
            QzObject& card =
                add("regularSprite", "card.png", isUpright ? Point{50, 100 - place} : Point{place, 50});
            if (isUpright)
                createSmoothToYObjectActions(card, {8, {"up", "down", "top", "bottom"}}, cross, "851");
            else
                createSmoothToXObjectActions(card, {8, {"left", "right", "first", "last"}}, cross, "851");
        }
    }
};

TEST_F(Lists, followTheFingerAndGoOnWhenThrown) {
    // The layer moves 1.5 times as far as the finger, and half of that when pulled beyond an end.
    // Thrown: 2 steps of 6 give 12 * 1.5 = 18. Slowly: the first 5 pixels are lost, so 30 steps of
    // 1 give 25 * 1.5 = 37.5. Past the end: 60 * 1.5 / 2 = 45, and 206 + 45 = 251. On the way back
    // the full 1.5 holds: -60 + 15 * 1.5 = -37.5.
    const struct {
        const char* what;
        float from, step;
        int steps;
        double rest;
        float dragged, soon, end;  // when it is let go, a quarter of a second later, at last
        const char* posts;
    } cases[] = {
        {"thrown", 0, 6, 2, 0, 18, 87.5f, 138, "up "},
        {"slowly", 0, 1, 30, 0, 37.5f, 54.3f, 66.53f, "up "},
        {"tapped", 100, 5, 1, 0, 100, 100, 100, ""},
        {"held", 100, 10, 3, 0.07, 145, 145, 145, ""},
        {"to the end", 100, 20, 3, 0, 190, 206, 206, "bottom up "},
        {"to the beginning", 100, -20, 3, 0, 10, 0, 0, "top down "},
        {"pulled past the end", 206, 10, 6, 1, 251, 207.4f, 206, "bottom up "},
        {"pulled past the beginning", 0, -10, 6, 1, -45, -1.4f, 0, "top down "},
        {"lifted a little from there", -60, 1, 20, 1, -37.5f, -1.2f, 0, "top down "},
    };
    list(true);
    show();
    for (const auto& row : cases) {
        plane().setPosition(0, row.from);
        drag({100, 110}, {0, row.step}, row.steps);
        EXPECT_NEAR(plane().position().y, row.dragged, 0.01) << row.what;
        // A pause before letting go takes the speed away: after 0.07 seconds the held list stays
        // at 145. A list beyond its end still springs back.
        seconds(row.rest);
        // What the drag itself posted is dropped; the row expects what follows the release.
        posted();
        letGo();
        seconds(0.25);
        EXPECT_NEAR(plane().position().y, row.soon, 1) << row.what;
        seconds(2);
        EXPECT_NEAR(plane().position().y, row.end, 0.01) << row.what;
        EXPECT_EQ(posted(), row.posts) << row.what;
    }
}

TEST_F(Lists, mayLieAcross) {
    list(false);
    show();
    drag({100, 100}, {20, 0}, 2);
    EXPECT_EQ(plane().position(), (Point{30, 0})) << "half as far beyond the beginning";
    EXPECT_EQ(posted(), "right right ");
    letGo();
    seconds(1);
    EXPECT_EQ(plane().position(), Point{});
    EXPECT_EQ(posted(), "first ");
    // Three steps bring the layer to -60 * 1.5 = -90, and the throw carries it on to the end at
    // -212.
    drag({100, 100}, {-20, 0}, 3);
    letGo();
    seconds(2);
    EXPECT_EQ(plane().position(), (Point{-212, 0}));
    EXPECT_EQ(posted(), "left left left last ");
}

TEST_F(Lists, areStoppedByAFinger) {
    list(true);
    show();
    drag({100, 110}, {0, 6}, 2);
    letGo();
    seconds(0.25);
    const Point place = plane().position();
    tap(100, 100);
    seconds(1);
    EXPECT_EQ(plane().position(), place);
    // One step of 6 moves the layer by 9, so a way of more than 20 shows that it was thrown again.
    drag({100, 100}, {0, 6}, 1);
    letGo();
    seconds(2);
    EXPECT_GT(plane().position().y, place.y + 20) << "and go on again";
}

// There is nothing to scroll to.
TEST_F(Lists, thatAreShortStay) {
    for (const bool isUpright : {true, false}) {
        // list adds to the cards already there, so the upright ones have to go first.
        layer.m_childObjects.clear();
        list(isUpright, 0, 2);
        show();
        // Both lists are grabbed at their first card: 10 percent of 200 is 20 from the top, so y
        // is 180, or 20 from the left.
        const Point begin = isUpright ? Point{100, 180} : Point{20, 100};
        for (const float step : {20, -20}) {
            drag(begin, isUpright ? Point{0, step} : Point{step, 0}, 2);
            letGo();
            seconds(2);
            EXPECT_EQ(plane().position(), Point{}) << isUpright << step;
        }
    }
}

TEST_F(Lists, areMovedByArrows) {
    using namespace CCreativeStructHelper;
    list(false);
    QzObject& owner = *layer.m_childObjects[0];
    show();
    addArrowLeftAndRightNotification(owner, {8, {"left", "right", "first", "last"}}, "2055", "2056");
    const auto press = [&](const char* arrow, int times) {
        for (; times > 0; --times) scripted.executeNotification(arrow), frames(3);
        seconds(1);
        return plane().position().x;
    };
    EXPECT_EQ(press("2056", 1), -60);
    EXPECT_EQ(posted(), "left ");
    // Five more steps of 60 would lead to -360, but the end at -212 holds. In the same way four
    // steps back, 240 in all, stop at 0.
    EXPECT_EQ(press("2056", 5), -212) << "pressed quickly";
    EXPECT_EQ(posted(), "left left left last left last left last ");
    EXPECT_EQ(press("2055", 4), 0);
    EXPECT_EQ(posted(), "right right right right first ");
}

// Straight up or to the right: something is taken out.
TEST_F(Lists, letGoOfWhatIsPulledAside) {
    list(true, 40);
    // The third card lies at 100 - 50 = 50 percent, right where the drags begin. Its group answers
    // 851 with right, and the pull to the left must not set it off.
    notificationGroup(*layer.m_childObjects[2], "851").then(notify("right"));
    show();
    drag({100, 100}, {-20, 0}, 3);
    letGo();
    EXPECT_EQ(posted(), "");
    drag({100, 100}, {6, 0}, 2);
    letGo();
    EXPECT_EQ(posted(), "right ");
    drag({100, 100}, {0, 10}, 3);
    EXPECT_EQ(plane().position().y, 45) << "a new touch scrolls again";
}

// --- Objects

auto followTouch(float radius = -1) {
    // A negative radius stands for none and turns dragFromTap on, so the object keeps the distance
    // at which it was gripped. From 0 on the radius is set and dragFromTap is off.
    return action<QzActionStructMoveToPlace>("moveToTouch", [&](auto& a) {
        if (radius >= 0) a.radius.setFloat(radius);
        a.dragFromTap.setBool(radius < 0);
    });
}

TEST_F(Followed, eachFingerHasItsOwn) {
    QzObject &left = ball("left", {25, 50}), &right = ball("right", {75, 50});
    for (QzObject* each : {&left, &right}) group(*each, "onTouchesMoved").then(followTouch());
    show();
    // With the layer halved and shifted, its coordinates differ from those of the page, so a touch
    // used without conversion would miss the place.
    plane().setScale(0.5f);
    plane().setPosition(10, 0);
    const Point from[] = {seen(left), seen(right)}, grip{3, 2};
    for (const int i : {0, 1}) down(from[i].x + grip.x, from[i].y + grip.y, i + 1);
    frame();
    for (float way = 10; way <= 50; way += 20) {
        move(from[0].x + grip.x, from[0].y + grip.y + way, 1);
        move(from[1].x + grip.x, from[1].y + grip.y - way, 2);
        frame();
        EXPECT_LT(seen(left).distance(from[0] + Point{0, way}), 0.01f);
        EXPECT_LT(seen(right).distance(from[1] - Point{0, way}), 0.01f);
    }
}

TEST_F(Followed, alongARail) {
    QzObject& knob = ball("knob", {50, 50});
    group(knob, "onTouchesMoved").then(action<QzActionStructLayerInfo>("moveToTouchX"));
    show();
    // Shifted by 30, the knob is seen at y 130. The finger ends at {160, 160}, yet the knob
    // follows in x alone.
    plane().setPosition(0, 30);
    drag({100, 130}, {20, 10}, 3);
    EXPECT_EQ(seen(knob), (Point{160, 130}));
}

TEST_F(Followed, onACircle) {
    QzObject& eye = ball("eye", {20, 50});
    group(eye, "onTouchesMoved").then(followTouch(10));
    show();
    down(40, 100);
    // The eye starts at 40, 20 percent of 200. A finger 30 away draws it by 10, one 120 away by
    // 20, and a finger back at 40 brings it home.
    constexpr struct { float finger, eye; } cases[] = {{70, 50}, {160, 60}, {10, 30}, {40, 40}};
    for (const auto& row : cases) {
        move(row.finger, 100);
        frame();
        EXPECT_LT(seen(eye).distance({row.eye, 100}), 0.01f) << row.finger;
    }
}

}  // namespace
