#include "BuildObjects.h"
#include "Dispatcher.h"
#include "EnginePage.h"
#include "GroupBuilder.h"
#include "NewActions.h"
#include "TargetedTouchDelegate.h"

using stage::Director;

namespace {

// Notes what objects are told of, by their ids.
struct Touched : EnginePage, IEventObserver {
    Touched() : EnginePage(200, 200) {
        picture("ball.png", 20, 20, {255, 0, 0, 255});
        engine.setTouchObserver(this);
    }
    bool notify(eventType event, int, QzLayer*, QzObject* object) override {
        constexpr const char* names[] = {"began", "ended", "moved", "tap", "cancelled"};
        heard += object->getTargetId() + " " + names[event] + ", ";
        if (onEvent) onEvent();
        return true;
    }
    void notifyActionComplete(QzActionsGroup*, QzObject*, QzLayer*) override {}
    std::string told() { return frame(), std::exchange(heard, ""); }

    QzObject& ball(const std::string& id, stage::Point place, const char* trigger = nullptr) {
        QzObject& object = add("regularSprite", "ball.png", {place.x / 2, place.y / 2});
        object.id.setString(id);
        if (trigger) CCreativeStructHelper::addNewActionGroup(object, CTriggerFlagsData.resolve(trigger));
        return object;
    }

    std::string heard;
    std::function<void()> onEvent;
    using Run::tap;
};

// From the top down, until one takes it.
TEST_F(Touched, findTheObjectThatReacts) {
    ball("buried", {50, 50}, "onTap");
    ball("below", {50, 50}, "onTap");
    ball("disabled", {50, 50}, "onTap").enabled.setBool(false);
    ball("decoration", {50, 50});
    show();
    tap(50, 50);
    EXPECT_EQ(told(), "decoration began, disabled began, below began, below ended, below tap, ");
    EXPECT_EQ(notes(), "3 touchBeganNotification, 3 touchEndedNotification");
    tap(150, 150);
    EXPECT_EQ(told(), "");
}

TEST_F(Touched, tapIsShortAndStill) {
    ball("ball", {100, 100}, "onTap");
    show();
    const auto press = [&](int length, float way) {
        down(100, 100);
        frames(length);
        if (way != 0) move(100 + way, 100);
        up(100 + way, 100);
        const std::string events = told();
        return events.find("tap") != events.npos;
    };
    EXPECT_TRUE(press(29, 0));
    EXPECT_FALSE(press(30, 0));  // half a second
    EXPECT_TRUE(press(2, 3.9f));
    EXPECT_FALSE(press(2, 4.1f));
}

TEST_F(Touched, hearWhereTheFingerGoes) {
    ball("dragged", {50, 50}, "onTouchesMoved");
    ball("other", {150, 150}, "onTap");
    show();
    down(50, 50);
    EXPECT_EQ(told(), "dragged began, ");
    move(100, 100);
    EXPECT_EQ(told(), "dragged moved, ");
    move(150, 150);
    EXPECT_EQ(told(), "dragged moved, ");
    up(150, 150);
    EXPECT_EQ(told(), "dragged ended, ");  // and no tap
    EXPECT_EQ(engine.getTouchEndedPoint(), (stage::Point{150, 150}));
}

TEST_F(Touched, keysOfInstrumentsPlayAsTheFingerSlides) {
    for (const auto& [id, x] : {std::pair("c", 50.f), {"d", 100.f}})
        ball(id, {x, 50}, "onTouchesBegan").m_bReleaseTouchOnExit = true;
    show();
    down(50, 50);
    move(100, 50);
    EXPECT_EQ(told(), "c began, d began, ");
    up(100, 50);
    EXPECT_EQ(told(), "d ended, ");
}

TEST_F(Touched, areHitWhereTheyAreSeen) {
    QzObject& turned = ball("turned", {100, 100}, "onTap");
    turned.scaleX.setFloat(4);
    turned.rotate.setFloat(90);
    QzObject& round = ball("round", {20, 20}, "onTap");
    round.centerTouchPoint.setPos({90, 90});
    round.touchRadius.setFloat(5);
    QzObject& cornered = ball("cornered", {20, 20}, "onTap");
    cornered.topRightX.setFloat(20);
    cornered.topRightY.setFloat(100);
    cornered.topLeftY.setFloat(100);
    cornered.topLeftX.setFloat(10);
    cornered.bottomLeftY.setFloat(90);
    cornered.bottomLeftX.setFloat(10);
    cornered.bottomRightX.setFloat(20);
    cornered.bottomRightY.setFloat(90);
    ball("small", {180, 40}, "onTap").scale.setFloat(0.1f);
    show();
    const std::pair<stage::Point, const char*> cases[] =
        {
            {{100, 138}, "turned"}, {{138, 100}, ""},     {{180, 190}, "round"},
            {{180, 191}, ""},       {{20, 20}, ""},       {{30, 190}, "cornered"},
            {{19, 190}, ""},        {{189, 49}, "small"}, {{191, 40}, ""},  // a near miss counts
        };
    for (const auto& [point, id] : cases) {
        tap(point.x, point.y);
        const std::string events = told();
        EXPECT_EQ(events.substr(0, events.find(' ')), id) << point.x << " " << point.y;
    }
}

TEST_F(Touched, areOnlyInsideTheBoundaries) {
    ball("ball", {100, 100}, "onTap").scale.setFloat(8);
    QzObject& window = add("layerDrawingArea", "ball.png", {75, 50});
    layer.m_drawingBoundaries = {{40, 90, 20, 20}};
    show();
    EXPECT_FALSE(window.getEngineNode()->visible());
    for (const auto& [x, isHeard] : {std::pair(50.f, true), {100.f, false}, {150.f, true}}) {
        tap(x, 100);
        EXPECT_EQ(!told().empty(), isHeard) << x;
        EXPECT_EQ(picture().pixel(int(x), 95).r, isHeard ? 255 : 0) << x;
    }
}

// A group's condition may take the object away that is being touched.
TEST_F(Touched, mayDisappearMeanwhile) {
    QzObject& object = ball("ball", {100, 100}, "onTap");
    ball("other", {100, 100}, "onTap");
    show();
    down(100, 100);
    told();
    onEvent = [&, done = false]() mutable {
        if (!std::exchange(done, true)) layer.remove(*layer.m_childObjects[1]), layer.remove(object);
    };
    up(100, 100);
    EXPECT_EQ(told(), "other ended, ");
    tap(100, 100);
    EXPECT_EQ(told(), "");
}

// One finger presses the object, the other one helps.
TEST_F(Touched, arePinchedTurnedAndDragged) {
    layer.listenToPinchGesture.setBool(true);
    layer.listenToPanGesture.setBool(true);
    layer.listenToRotateGesture.setBool(true);
    layer.enableScrollPan.setBool(true);
    layer.gesturesKillingZoneX.setFloat(80);
    layer.gesturesKillingZoneWidth.setFloat(20);
    layer.gesturesKillingZoneHeight.setFloat(100);
    QzObject& sticker = ball("sticker", {100, 100}, "onTap");
    sticker.listenToPinchGesture.setBool(true);
    sticker.scale.setFloat(4);
    book.transformablesMaxScale.setFloat(5);
    ball("above", {150, 150});
    show();
    const stage::Node& node = *sticker.getEngineNode();

    down(80, 100, 1);
    down(120, 100, 2);
    frame();
    for (int i = 1; i <= 20; ++i) {
        move(80 - float(i), 100, 1);
        move(120 + float(i), 100, 2);
        frame();
    }
    EXPECT_GT(node.scale(), 4.5f);
    EXPECT_LT(node.scale(), 5);  // the book's limit
    EXPECT_EQ(layer.getEngineNode()->scale(), 1);
    EXPECT_EQ(layer.m_childObjects.back().get(), &sticker);
    up(60, 100, 1);
    up(140, 100, 2);
    EXPECT_TRUE(told().ends_with("moved, sticker cancelled, "));
    EXPECT_EQ(sticker.scaleX.getFloat(), node.scale());

    notes();
    down(100, 100);
    for (int i = 1; i <= 8; ++i) {
        frame();
        move(100 + float(i) * 11, 100);
    }
    frame();
    up(188, 100);
    frame();
    EXPECT_GT(node.position().x, 160);
    EXPECT_NE(notes().find("856"), std::string::npos);  // it was thrown away
    seconds(0.5);
    EXPECT_NEAR(node.position().x, 191, 1);  // and slid on a bit
}

TEST_F(Touched, wholeLayersAreZoomedButCoverTheWindow) {
    layer.listenToPinchGesture.setBool(true);
    layer.listenToPanGesture.setBool(true);
    show();
    const stage::Node& plane = *layer.getEngineNode();
    Director::get().dispatcher().gestures().makePinch({100, 100}, 1.2f);
    frame();
    EXPECT_NEAR(plane.scale(), 1.2f, 0.001f);
    down(150, 100);
    for (int i = 1; i <= 10; ++i) {
        frame();
        move(150 - float(i) * 10, 100);
    }
    frame();
    EXPECT_NEAR(plane.position().x, -20, 0.1f);
}

// It follows the finger by itself.
struct Canvas : QzObject, TargetedTouchDelegate {
    bool claims = true;
    std::string heard;
    bool isHandleTouches() const override { return true; }
    bool handleTouchBegan(stage::Touch&, const stage::TouchEvent&) override {
        return heard += "began ", claims;
    }
    void handleTouchMoved(stage::Touch&, const stage::TouchEvent&) override { heard += "moved "; }
    void handleTouchEnded(stage::Touch&, const stage::TouchEvent&) override { heard += "ended "; }
    void handleTouchCancelled(stage::Touch&, const stage::TouchEvent&) override { heard += "cancelled "; }
};

TEST_F(Touched, mayFollowTheFingerThemselves) {
    ball("background", {100, 20});
    Canvas* canvas[2];
    for (Canvas*& each : canvas) {
        auto made = std::make_unique<Canvas>();
        made->image.setStringList("ball.png");
        made->basePosition.setPos({50, 50});
        each = made.get();
        layer.add(std::move(made));
    }
    canvas[0]->claims = false;  // the lower one
    show();
    down(100, 100);
    frame();
    move(150, 100);
    frame();
    up(150, 100);
    frame();
    EXPECT_EQ(canvas[0]->heard, "began ");
    EXPECT_EQ(canvas[1]->heard, "began ended ");
    tap(100, 100);
    frame();
    EXPECT_EQ(canvas[1]->heard, "began ended began ended ");
}

TEST_F(Touched, groupsStartOnTouch) {
    engine.setTouchObserver(&manager);
    QzObject& object = ball("ball", {50, 50});
    group(object, "onTap").then(moveTo({75, 75}, 0.1f));
    show();
    tap(50, 50);
    seconds(0.2);
    EXPECT_EQ(object.getEngineNode()->position(), (stage::Point{150, 150}));
}

}  // namespace
