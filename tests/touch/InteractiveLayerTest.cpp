/*
 * Checks how a layer turns fingers into events for its objects: which object is hit, what counts
 * as a tap or swipe, and what happens when gestures, editing or removal come in between. The
 * fixture stands in for the engine's touch observer and writes down each event with the object's
 * id. A test places its objects, calls show(), moves fingers, and reads the events with told(),
 * which lets a frame pass first because touches arrive with it. Where actions or physics must
 * really run, the manager becomes the observer instead.
 */
#include "CInteractiveLayer.h"
#include "Clock.h"
#include "Dispatcher.h"
#include "EnginePage.h"
#include "GroupBuilder.h"
#include "Layer.h"
#include "NewActions.h"
#include "ShownLayers.h"
#include "TargetedTouchDelegate.h"
#include "View.h"

using stage::Director;

namespace {

// Notes what objects are told of, by their ids.
struct Touched : EnginePage, IEventObserver {
    Touched() : EnginePage(200, 200) {
        picture("ball.png", 20, 20, {255, 0, 0, 255});
        engine.setTouchObserver(this);
    }
    bool notify(eventType event, int, QzLayer*, QzObject* object) override {
        // Indexed by the event's number, so the order must be that of eventType.
        constexpr const char* names[] = {"began", "ended", "moved", "tap", "cancelled"};
        heard += object->getTargetId() + " " + names[event] + ", ";
        // Runs in the middle of the layer's handling, so a test can let time pass or remove
        // objects there.
        if (onEvent) onEvent();
        return true;
    }
    void notifyActionComplete(QzActionsGroup*, QzObject*, QzLayer*) override {}
    // The frame comes first, as it delivers the waiting touches; then the text is taken and
    // emptied for the next reading.
    std::string told() { return frame(), std::exchange(heard, ""); }

    QzObject& ball(const std::string& id, stage::Point place, const char* trigger = nullptr) {
        // Places are given in points and stored in percent: 100 of 200 points becomes 50. The
        // picture is 20 points wide, so a ball reaches 10 to each side.
        QzObject& object = add("regularSprite", "ball.png", {place.x / 2, place.y / 2});
        object.id.setString(id);
        // Without a trigger the object has no group, and a touch passes through it to what lies
        // below.
        if (trigger) group(object, "onTap").get().trigger.setFlags(trigger);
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
    for (const char* name : {"touchBeganNotification", "touchEndedNotification"}) listen(name);
    show();
    tap(50, 50);
    // Later objects lie on top. The decoration has no group and the disabled one may not react, so
    // both are told of the press but don't keep it. "below" does, and "buried" is never asked. The
    // observer answers true each time, so the choice is the layer's own.
    EXPECT_EQ(told(), "decoration began, disabled began, below began, below ended, below tap, ");
    EXPECT_EQ(notes(), "3 touchBeganNotification, 3 touchEndedNotification");
    tap(150, 150);
    EXPECT_EQ(told(), "");
}

TEST_F(Touched, tapIsShortAndStill) {
    ball("ball", {100, 100}, "onTap");
    show();
    const auto press = [&](double length, float way) {
        down(100, 100);
        frame();
        // One frame has passed already and told() adds the one that brings the release. For 0.5
        // seconds that makes 1 + 29 + 1 frames, with 30 intervals between press and release.
        seconds(length - Director::get().frameInterval());
        if (way != 0) move(100 + way, 100);
        up(100 + way, 100);
        const std::string events = told();
        return events.find("tap") != events.npos;
    };
    // A tap must be shorter than half a second and stay within about 4 points: 0.48 seconds and
    // 3.9 points pass, 0.5 seconds and 4.1 points don't.
    EXPECT_TRUE(press(0.48, 0));
    EXPECT_FALSE(press(0.5, 0));
    EXPECT_TRUE(press(0.1, 3.9f));
    EXPECT_FALSE(press(0.1, 4.1f));
}

TEST_F(Touched, takeFingersOfOneFrameAfterTheOtherForOnePress) {
    ball("ball", {100, 100}, "onTap");
    show();
    // By the clock the second finger now comes more than half a second after the first, though it
    // is just one frame later. Both still belong to one press, so the ball hears one beginning.
    onEvent = [] { stage::Clock::advance(0.5); };  // what the first one starts takes a while
    down(95, 100, 1);
    frame();
    down(105, 100, 2);
    EXPECT_EQ(told(), "ball began, ");
}

// Catches the page turns instead of carrying them out.
struct Swiped : Touched {
    void goToNext() override { turned = "next"; }
    void goToPrevious() override { turned = "previous"; }
    std::string turned;
};

TEST_F(Swiped, pagesTurnAfterAWideAndQuickTouch) {
    ball("ball", {100, 100}, "onTap");
    show();
    const struct {
        float way;
        double length;
        const char* turned;
    } cases[] = {{90, 0.2, "next"}, {-90, 0.2, "previous"}, {70, 0.2, ""}, {90, 0.6, ""}};
    // 0.4 of the 200 points are 80, so a way of 90 turns the page and 70 doesn't. The last row
    // goes far enough but takes too long with 0.6 seconds.
    getScenes()->swipeDeltaX.setFloat(0.4f);
    for (const auto& [way, length, wanted] : cases) {
        down(100, 100);
        seconds(length);
        up(100 + way, 100);
        frame();
        // Asked for by hand, since the turn isn't made by the touch itself.
        dynamic_cast<CInteractiveLayer&>(*layer.getEngineNode()).handleTransitionIfReqiered();
        EXPECT_EQ(std::exchange(turned, ""), wanted) << way << " in " << length;
    }
}

TEST_F(Touched, hearWhereTheFingerGoes) {
    ball("dragged", {50, 50}, "onTouchesMoved");
    ball("other", {150, 150}, "onTap");
    show();
    down(50, 50);
    EXPECT_EQ(told(), "dragged began, ");
    // From here on the finger is off the object and ends above "other". The events stay with the
    // object that was pressed, and "other" hears nothing.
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

// What throws a list looks at this.
TEST_F(Touched, leaveTheCourseOfTheFinger) {
    // Ten times its size, the picture covers the whole page, so the finger never leaves it.
    ball("list", {100, 100}, "onTouchesMoved").scale.setFloat(10);
    show();
    const auto& course = dynamic_cast<InteractiveLayerInterface*>(layer.getEngineNode())->lastTouch();
    down(50, 100);
    frame();
    // Up to step 25 the finger goes 5 points a frame, to x = 175; the last five steps go 1 point
    // each, to 180. Press and release are 31 frames apart, and the release comes 6 frames after
    // step 25, the last quick move.
    for (int i = 1; i <= 30; ++i) move(50 + float(std::min(i * 5, 100 + i)), 100), frame();
    up(180, 100);
    frame();
    EXPECT_EQ(course.getStartTouchPoint(), (stage::Point{50, 100}));
    EXPECT_EQ(course.getEndTouchPoint(), (stage::Point{180, 100}));
    EXPECT_NEAR(course.getTouchEndTime() - course.getTouchStartTime(), 31 / 60., 1e-6);
    EXPECT_NEAR(course.getTouchEndTime() - course.getLastMoveTimeX(), 6 / 60., 1e-6) << "then it slowed down";
}

TEST_F(Touched, mayBeSwitchedOffMeanwhile) {
    layer.listenToPinchGesture.setBool(true);
    QzObject& object = ball("ball", {100, 100}, "onTap");
    group(object, "onTouchesMoved").then(delay(0));
    show();
    auto& plane = dynamic_cast<stage::Layer&>(*layer.getEngineNode());
    down(100, 100);
    frame();
    // A new place in the drawing order must not lose the finger: the end and the tap are still
    // heard.
    setLayerZOrder(plane, 7);
    up(100, 100);
    EXPECT_EQ(told(), "ball began, ball ended, ball tap, ");
    down(100, 100);
    frame();
    // Switching touch off drops the finger, so the release that follows is heard by nobody. After
    // switching on again, the next tap works from its beginning.
    plane.setTouchEnabled(false);
    up(100, 100);
    frame();
    plane.setTouchEnabled(true);
    Director::get().dispatcher().gestures().makePinch({100, 100}, 1.2f);
    frame();
    EXPECT_GT(plane.scale(), 1) << "the finger follows nothing any more";
    tap(100, 100);
    EXPECT_EQ(told(), "ball began, ball began, ball ended, ball tap, ");
}

TEST_F(Touched, fallWhenTheFingerIsLostToThem) {
    // The manager takes the place of the fixture, because holding a body with the finger goes
    // through it.
    engine.setTouchObserver(&manager);
    layer.sceneUsesWord.setString("YesPhysicsOn");
    const QzObject& stone = add("worldSprite", "ball.png", {50, 50});
    show();
    const auto height = [&] { return stone.getEngineNode()->position().y; };
    down(100, 100);
    seconds(1);
    EXPECT_NEAR(height(), 100, 10);
    // The finger is never lifted. If the layer kept holding the stone after touch is switched off,
    // it would stay near 100 instead of falling.
    dynamic_cast<stage::Layer&>(*layer.getEngineNode()).setTouchEnabled(false);
    seconds(1);
    EXPECT_LT(height(), 80);
}

TEST_F(Touched, areHitWhereTheyAreSeen) {
    QzObject& turned = ball("turned", {100, 100}, "onTap");
    // 80 points long after scaling and upright after the turn, so it covers y from 60 to 140:
    // (100, 138) hits and (138, 100) misses.
    turned.scaleX.setFloat(4);
    turned.rotate.setFloat(90);
    QzObject& round = ball("round", {20, 20}, "onTap");
    // The area lies apart from the picture: its centre is at (180, 180) with a radius of 10
    // points, so y = 190 still hits and 191 doesn't. The picture's own place at (20, 20) no longer
    // reacts.
    round.centerTouchPoint.setPos({90, 90});
    round.touchRadius.setFloat(5);
    QzObject& cornered = ball("cornered", {20, 20}, "onTap");
    // The corners enclose x from 20 to 40 and y from 180 to 200, again away from the picture. (30,
    // 190) is inside, (19, 190) one point outside.
    cornered.topRightX.setFloat(20);
    cornered.topRightY.setFloat(100);
    cornered.topLeftY.setFloat(100);
    cornered.topLeftX.setFloat(10);
    cornered.bottomLeftY.setFloat(90);
    cornered.bottomLeftX.setFloat(10);
    cornered.bottomRightX.setFloat(20);
    cornered.bottomRightY.setFloat(90);
    // Drawn just 2 points wide, yet touches 9 points off in both directions hit it, and one 11
    // points off doesn't.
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
        // The first word is the id of the object that was hit. Without events the whole empty
        // string is compared.
        EXPECT_EQ(events.substr(0, events.find(' ')), id) << point.x << " " << point.y;
    }
}

TEST_F(Touched, areOnlyInsideTheBoundaries) {
    ball("ball", {100, 100}, "onTap").scale.setFloat(8);
    // An object of this type isn't shown itself; its place, x from 140 to 160, becomes a second
    // area where the layer is drawn and touched.
    QzObject& window = add("layerDrawingArea", "ball.png", {75, 50});
    // In points, unlike the settings of objects: x from 40 to 60 and y from 90 to 110. The ball
    // lies under all three taps, but x = 100 is in neither area.
    layer.m_drawingBoundaries = {{40, 90, 20, 20}};
    show();
    EXPECT_FALSE(window.getEngineNode()->visible());
    for (const auto& [x, isHeard] : {std::pair(50.f, true), {100.f, false}, {150.f, true}}) {
        tap(x, 100);
        EXPECT_EQ(!told().empty(), isHeard) << x;
        EXPECT_EQ(picture().pixel(int(x), 95).r, isHeard ? 255 : 0) << x;
    }
}

// Touching a part means the whole, unless the part says otherwise. Areas of parts move with the layer.
TEST_F(Touched, haveParts) {
    struct Handle : QzObject {
        // Keeps touches for itself, so its events carry its own id. The plain part has the same id
        // but passes touches on, which is why those are told as the tree's.
        bool forwardTouchesToParent() const override { return false; }
    };
    QzObject& tree = ball("tree", {100, 100}, "onTap");
    const auto addPart = [&](std::unique_ptr<QzObject> part, stage::Point percent) -> QzObject& {
        part->id.setString("handle");
        part->image.setStringList("ball.png");
        part->basePosition.setPos({percent.x, percent.y});
        return *tree.m_children.emplace_back(std::move(part));
    };
    addPart(std::make_unique<QzObject>(), {30, 5});
    QzObject& handle = addPart(std::make_unique<Handle>(), {0, 0});
    handle.centerTouchPoint.setPos({10, 10});
    handle.touchRadius.setFloat(5);
    show();
    // Moves the handle's area from (20, 20) to (50, 20). With a radius of 10 points, a tap at the
    // old place must miss.
    layer.getEngineNode()->setPosition(30, 0);
    tap(180, 100);
    EXPECT_EQ(told(), "tree began, tree ended, tree tap, ");
    tap(50, 20);
    EXPECT_EQ(told(), "handle began, ");
    tap(20, 20);
    EXPECT_EQ(told(), "");
}

// Where the page doesn't fill the frame.
TEST_F(Touched, areClippedBetweenBorders) {
    Director::get().view().setDesignResolution(200, 100, stage::View::Policy::showAll);
    ball("ball", {100, 100}).scale.setFloat(30);
    // The page is 200 x 100 in a window of 200 x 200, so there are borders of 50 above and below.
    // The area therefore shows in rows 75 to 125 and columns 50 to 150, and the points checked lie
    // just inside and outside these edges.
    layer.m_drawingBoundaries = {{50, 25, 100, 50}};
    show();
    const stage::Image shown = picture();
    const auto isDrawn = [&](int x, int y) { return shown.pixel(x, y).r != 0; };
    EXPECT_TRUE(isDrawn(51, 76) && isDrawn(148, 123));
    EXPECT_FALSE(isDrawn(48, 100) || isDrawn(151, 100) || isDrawn(100, 73) || isDrawn(100, 126));
}

TEST_F(Touched, offerTheirOtherPicturesToAuthors) {
    picture("kite.png", 20, 20, {0, 255, 0, 255});
    picture("star.png", 20, 20, {0, 0, 255, 255});
    QzObject& object = ball("toy", {150, 150}, "onTap");
    object.image.setStringList("kite.png");
    object.image.setStringList("star.png");
    // Of ball, kite and star the kite is shown, so the menu has entries for 0 and 2 but none for
    // 1.
    object.activeImageIndex.setInt(1);
    object.editable.setBool(true);
    QzObject& fixed = ball("fixed", {150, 50}, "onTap");
    fixed.editable.setBool(true);
    show();
    QzActionStructBase toggle;
    toggle.type.setEnum("toggleEditingMode");
    // Each call switches between editing and playing.
    const auto edit = [&] { engine.playAction(&layer, &object, &toggle); };
    const auto menu = [&] { return engine.getMainLayer()->childByTag(999); };

    edit();
    // While editing, a tap opens the menu and isn't told to the observer.
    tap(150, 150);
    EXPECT_EQ(told(), "");
    ASSERT_TRUE(menu());
    EXPECT_TRUE(menu()->childByTag(0) && !menu()->childByTag(1));
    tap(85, 80);  // the second one
    EXPECT_EQ(told(), "");
    EXPECT_FALSE(menu());
    EXPECT_EQ(object.activeImageIndex.getInt(), 2);
    EXPECT_EQ(picture().pixel(155, 57), (stage::Color4{0, 0, 255, 255}));
    tap(150, 50);
    frame();
    EXPECT_FALSE(menu()) << "there is no other picture";

    tap(150, 150);
    frame();
    EXPECT_TRUE(menu());
    // Leaving the editing mode closes a menu that is still open, and taps are heard again.
    edit();
    EXPECT_FALSE(menu());
    tap(150, 150);
    EXPECT_NE(told(), "");
}

TEST_F(Touched, hearThatTheDeviceWasTurnedOver) {
    layer.sceneUsesWord.setString("YesPhysicsOn");
    ball("ball", {100, 100});
    show();
    listen("deviceWasFlipped");
    // Empties the notes and sets the frame count to 0, so that the number expected below counts
    // from the first tilt.
    notes();
    for (int i = 0; i < 4; ++i) {
        // Alternates between face up and face down, 24 frames each. Of the four positions the
        // first brings a notification, in frame 13, and the later ones bring none.
        Director::get().dispatcher().accelerometer().tilt({0, 0, i % 2 ? -1.f : 1.f});
        seconds(0.4);
    }
    EXPECT_EQ(notes(), "13 deviceWasFlipped");
}

// A group's condition may take the object away that is being touched.
TEST_F(Touched, mayDisappearMeanwhile) {
    QzObject& object = ball("ball", {100, 100}, "onTap");
    ball("other", {100, 100}, "onTap");
    show();
    down(100, 100);
    told();
    // Runs at the end event of "other", which lies on top. It is removed first, while it still has
    // index 1, then the ball. The flag keeps later events from removing them again. No tap may
    // follow for an object that is gone.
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
    // The zone covers x from 160 to 200 and y from 0 to 200. An object that is dropped there
    // counts as thrown away.
    layer.gesturesKillingZoneX.setFloat(80);
    layer.gesturesKillingZoneWidth.setFloat(20);
    layer.gesturesKillingZoneHeight.setFloat(100);
    QzObject& sticker = ball("sticker", {100, 100}, "onTap");
    sticker.listenToPinchGesture.setBool(true);
    // 80 points wide, so that both fingers, at 80 and 120, are on it.
    sticker.scale.setFloat(4);
    book.transformablesMaxScale.setFloat(5);
    ball("above", {150, 150});
    show();
    const stage::Node& node = *sticker.getEngineNode();

    down(80, 100, 1);
    down(120, 100, 2);
    frame();
    // The fingers go from 40 to 80 points apart. That would double the scale of 4, but the book
    // allows no more than 5.
    for (int i = 1; i <= 20; ++i) {
        move(80 - float(i), 100, 1);
        move(120 + float(i), 100, 2);
        frame();
    }
    EXPECT_GT(node.scale(), 4.5f);
    EXPECT_LT(node.scale(), 5);  // the book's limit
    // The pinch went to the sticker, so the layer isn't zoomed although it listens too.
    EXPECT_EQ(layer.getEngineNode()->scale(), 1);
    // The pressed object moved to the end of the list and so lies on top, before "above", which
    // was added later.
    EXPECT_EQ(layer.m_childObjects.back().get(), &sticker);
    up(60, 100, 1);
    up(140, 100, 2);
    EXPECT_TRUE(told().ends_with("sticker moved, sticker cancelled, "));  // once: one finger has it
    // The new scale is kept in the object's settings, not just in the node.
    EXPECT_EQ(sticker.scaleX.getFloat(), node.scale());

    down(100, 100);
    for (int i = 1; i <= 8; ++i) {
        frame();
        // Eight steps of 11 points bring the finger to 188, inside the zone.
        move(100 + float(i) * 11, 100);
    }
    frame();
    up(188, 100);
    frame();
    EXPECT_GT(node.position().x, 160);
    EXPECT_EQ(journal("notification").back(), "object name=856");  // it was thrown away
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
    // At 1.2 times its size the layer is 240 points wide and overhangs by 20 on each side. So a
    // drag by 100 stops at -20, where its edge meets the window's.
    EXPECT_NEAR(plane.position().x, -20, 0.1f);
}

TEST_F(Touched, leaveTheFingerWithTheirPage) {
    layer.listenToPinchGesture.setBool(true);
    ball("dragged", {50, 50}, "onTouchesMoved");
    show();
    down(50, 50);
    // In the first round the finger holds an object and the pinch is ignored. The layer is then
    // taken down and shown again without a release; if the old press were kept, the second pinch
    // would be ignored too.
    for (const float scale : {1.f, 1.2f}) {
        frame();
        Director::get().dispatcher().gestures().makePinch({100, 100}, 1.2f);
        frame();
        EXPECT_NEAR(layer.getEngineNode()->scale(), scale, 0.001f);
        layer.reset();
        show();
    }
}

// As when a dialog closes that wanted gestures only in a corner.
TEST_F(Touched, hearGesturesWhereTheTopmostLayerWantsThem) {
    layer.listenToPinchGesture.setBool(true);
    show();
    QzLayer corner;
    corner.listenToPinchGesture.setBool(true);
    // A quarter of the width, so x up to 50. The pinch at (100, 100) is outside and the layer
    // below doesn't get it either.
    corner.gesturesActiveAreaWidth.setFloat(25);
    engine.newLayer(&corner, nullptr, 5, false);
    for (const float scale : {1.f, 1.2f}) {
        Director::get().dispatcher().gestures().makePinch({100, 100}, 1.2f);
        frame();
        EXPECT_NEAR(layer.getEngineNode()->scale(), scale, 0.001f);
        // With the upper layer gone, the area of the one below must hold again, and the second
        // pinch zooms it.
        corner.reset();
    }
}

// It follows the finger by itself.
struct Canvas : QzObject, TargetedTouchDelegate {
    // The answer to a press: whether this object wants to follow the finger.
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
    layer.listenToPinchGesture.setBool(true);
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
    // Both canvases are told of the press, but the one that didn't claim it hears nothing more.
    EXPECT_EQ(canvas[0]->heard, "began ");
    EXPECT_EQ(canvas[1]->heard, "began ended ");
    tap(100, 100);
    frame();
    EXPECT_EQ(canvas[1]->heard, "began ended began ended ");
    canvas[1]->heard = "";
    down(90, 100, 1);
    down(110, 100, 2);
    frame();
    // A second finger makes it a pinch for the layer, so the canvas must lose its touch with a
    // cancel and not with a normal end.
    move(80, 100, 1);
    move(120, 100, 2);
    frame();
    up(80, 100, 1);
    up(120, 100, 2);
    frame();
    EXPECT_TRUE(canvas[1]->heard.ends_with("cancelled ")) << canvas[1]->heard;
}

TEST_F(Touched, groupsStartOnTouch) {
    // With the manager as observer the tap really plays the group. The target of 75 percent is
    // (150, 150), and 0.2 seconds are enough for a move of 0.1.
    engine.setTouchObserver(&manager);
    QzObject& object = ball("ball", {50, 50});
    group(object, "onTap").then(moveTo({75, 75}, 0.1f));
    show();
    tap(50, 50);
    seconds(0.2);
    EXPECT_EQ(object.getEngineNode()->position(), (stage::Point{150, 150}));
}

TEST_F(Touched, showAuthorsWhere) {
    QzObject& object = ball("ball", {50, 50});
    // The four corners make a frame from (20, 20) to (80, 160) in points, away from the ball's own
    // outline.
    object.bottomLeftX.setFloat(10);
    object.bottomLeftY.setFloat(10);
    object.bottomRightX.setFloat(40);
    object.bottomRightY.setFloat(10);
    object.topRightX.setFloat(40);
    object.topRightY.setFloat(80);
    object.topLeftX.setFloat(10);
    object.topLeftY.setFloat(80);
    show();
    dynamic_cast<CInteractiveLayer&>(*layer.getEngineNode()).addDebugTouchAreasView(object);
    frame();
    const stage::Image shown = Drawn::picture();
    const auto isLine = [&](int x, int y) {  // on either side of a pixel's edge
        // Looks at the two pixels that touch the point diagonally, so a line is found whichever
        // side of the edge it is drawn on. Rows count from the top, hence 199 - y.
        return shown.pixel(x, 199 - y).r + shown.pixel(x - 1, 200 - y).r > 0;
    };
    EXPECT_TRUE(isLine(50, 20) && isLine(50, 160) && isLine(20, 100) && isLine(80, 100));
    // The middle must stay empty: the area is drawn as an outline, not filled.
    EXPECT_FALSE(isLine(50, 100) || isLine(10, 100));
}

}  // namespace
