/*
 * Moves fingers over the stage frame by frame and checks which gestures are recognised and what is
 * reported about them. The fixture is itself the sink: it turns each report into a note with
 * rounded numbers, marked with the frame it came in. A gesture has to be enabled before the
 * touches begin, and it reports its start, its progress and its end. The last test sends the same
 * through a script and adds tilting.
 */
#include "Gestures.h"

#include <gmock/gmock.h>

#include <cmath>

#include "Clock.h"
#include "Director.h"
#include "FrameLoop.h"
#include "Layer.h"
#include "Numbers.h"
#include "Run.h"

using namespace stage;

namespace {

struct GestureTest : Run, GestureSink {
    GestureTest() { gestures().setSink(this); }
    static Gestures& gestures() { return Director::get().dispatcher().gestures(); }
    static std::string pair(Point p) { return text(std::round(p.x)) + "|" + text(std::round(p.y)); }

    void pinchStarted() override { note("pinch"); }
    void pinched(float scale, Point centre) override { note("x" + text(scale) + " at " + pair(centre)); }
    void panStarted() override { note("pan"); }
    void panned(Point way) override { note("by " + pair(way)); }
    void swiped(Point speed, Point from, Point to) override {
        note("swipe " + pair(speed) + " from " + pair(from) + " to " + pair(to));
    }
    void rotateStarted() override { note("turn"); }
    void rotated(float radians) override { note("by " + text(std::round(radians * 100))); }
    void tapped() override { note("tap"); }
    // The gesture is noted as its number: in these tests 0 ends a pinch, 1 a tap, 2 a pan and 3 a
    // turn.
    void gestureEnded(Gesture gesture) override { note("end " + std::to_string(gesture)); }
};

TEST_F(GestureTest, twoFingersPinchAndTurn) {
    gestures().enable(pinch);
    gestures().enable(rotate);
    down(400, 300, 1);
    down(600, 300, 2);
    frame();
    move(390, 300, 1);
    frame();  // too little to mean anything
    // The fingers are now 300 apart instead of 200, which starts the pinch. Scales are measured
    // from this distance, so 600 in the next frame is x2.
    move(300, 300, 1);
    frame();
    move(0, 300, 1);
    frame();
    EXPECT_EQ(notes(), "3 pinch, 4 x2 at 300|300");
    // The quarter turn up to this point only starts the gesture and isn't counted. The next
    // quarter, clockwise to the right side, is reported as 1.57 radians, noted as 157.
    move(600, 900, 1);  // from the left of the other finger to above it
    frame();
    move(1200, 300, 1);
    frame();
    up(1200, 300, 1);
    frame();
    EXPECT_EQ(notes(), "1 x2 at 600|600, 1 turn, 2 x2 at 900|300, 2 by 157, 3 end 0, 3 end 3");
}

TEST_F(GestureTest, aPanFollowsItsFingersAndMayEndInASwipe) {
    gestures().enable(pan, 1, 2);
    down(100, 300);
    frame();
    // The pan starts at 120|288 and ways count from there. The finger sinks by 1 in each frame
    // while the way grows by 1, so panned counts y downwards.
    for (const float x : {120.f, 130.f, 140.f, 150.f}) {
        move(x, 300 - x / 10);
        frame();
    }
    EXPECT_EQ(notes(), "2 pan, 3 by 10|1, 4 by 20|2, 5 by 30|3");
    down(500, 285, 2);  // another finger doesn't make it jump
    frame();
    // With two fingers down their middle counts: a move of 10 by one of them adds 5, and the way
    // goes from 30 to 35.
    move(510, 285, 2);
    frame();
    EXPECT_EQ(notes(), "2 by 35|3");
    up(510, 285, 2);
    frame();
    for (const float x : {160.f, 170.f}) {
        move(x, 285);
        frame();
    }
    up(170, 285);
    frame();
    // The start is given so that it fits the way: 170 - 55 = 115 and not the 120 where the pan
    // began, since the second finger added 5. The swipe is told before the end of the pan.
    EXPECT_EQ(notes(), "2 by 45|3, 3 by 55|3, 4 swipe 400|0 from 115|288 to 170|285, 4 end 2");
    down(100, 300);
    frame();
    move(200, 300);
    frame();
    seconds(0.5);
    up(200, 300);
    frame();
    EXPECT_EQ(notes(), "2 pan, 33 end 2");  // it stood still before it lifted
}

TEST_F(GestureTest, aSwipeIsAsFastOnASlowComputer) {
    gestures().enable(pan);
    Director& director = Director::get();
    // Takes up the time that has passed so far, so that it doesn't count towards the first
    // picture.
    director.framesDue();
    down(100, 300);
    frame();
    float x = 100;
    for (int picture = 1; picture <= 3; ++picture) {
        // A picture takes 0.2 seconds but only 5 frames are run for it, each with a move of 40. By
        // the clock that is 200 / 0.2 = 1000 a second; counted in frames it would be 40 x 60 =
        // 2400.
        Clock::advance(0.2 - 5 * director.frameInterval());  // the frames do the rest
        for (int due = director.framesDue(); due > 0; --due) {
            move(x += 40, 300);
            if (picture == 3 && due == 1) up(x, 300);
            frame();
        }
    }
    EXPECT_THAT(notes(), testing::HasSubstr("swipe 1000|0"));
}

TEST_F(GestureTest, tapsAreShortStillAndCounted) {
    // Two taps are needed for one report. The base class Run has a function of the same name as
    // the gesture, so both are written with their class.
    gestures().enable(GestureSink::tap, 2, 1);
    Run::tap(100, 300);
    frame();
    Run::tap(104, 300);
    frame();
    EXPECT_EQ(notes(), "2 tap, 2 end 1");
    // None of these make a pair: the second tap comes a second too late, the next touch moves 50
    // away, and the last one is held too long.
    Run::tap(100, 300);
    seconds(1);
    Run::tap(100, 300);
    frame();
    down(100, 300);
    move(150, 300);
    up(150, 300);
    down(100, 300);
    seconds(1);
    up(100, 300);
    frame();
    EXPECT_EQ(notes(), "");
}

TEST_F(GestureTest, comeAfterTheTouchesThatMakeThem) {
    gestures().enable(GestureSink::tap);
    const auto listener = make<TouchListener>();
    listener->began = [&](Touch&, const TouchEvent&) { return note("down"), true; };
    listener->ended = [&](Touch&, const TouchEvent&) { note("up"); };
    Director::get().dispatcher().add(listener.get(), 1);
    Run::tap(100, 300);
    frame();
    EXPECT_EQ(notes(), "1 down, 1 up, 1 tap, 1 end 1");

    // The rectangle limits gestures only; the listener still hears the touch outside it.
    gestures().setActiveRect({0, 0, 50, 50});
    Run::tap(100, 300);
    frame();
    EXPECT_EQ(notes(), "1 down, 1 up");
    // An empty rectangle leaves no room for gestures, not even at its own corner 0, 0.
    gestures().setActiveRect({});
    Run::tap(0, 0);
    frame();
    EXPECT_EQ(notes(), "1 down, 1 up");
}

TEST_F(GestureTest, scriptsPinchTurnAndTilt) {
    struct Surface : Layer {
        GestureTest* test = nullptr;
        void onAcceleration(const Acceleration& a) override {
            test->note("tilted " + text(a.x) + " " + text(a.y) + " " + text(a.z));
        }
    };
    auto* surface = add(createPooled<Surface>());
    surface->test = this;
    gestures().enable(pinch);
    FrameLoop loop;
    // Scripts count y from the top, so 68 becomes 768 - 68 = 700. The pinch is played in two equal
    // steps, 1.1 and 1.1 x 1.1 = 1.21.
    ASSERT_EQ(loop.readInput("0 pinch 100 68 1.21\n0 rotate 100 100 1\n0.016 tilt 0.5 0 -1"), "");
    loop.frame();
    EXPECT_EQ(notes(), "0 pinch, 0 x1.1 at 100|700, 0 x1.21 at 100|700, 0 end 0");  // nobody wants turns
    // The tilt is due at 0.016 seconds and so falls into the second frame, which begins at 0.0167.
    // The layer must be listening by then.
    surface->setAccelerometerEnabled(true);
    loop.frame();
    surface->setAccelerometerEnabled(false);
    loop.frame();
    EXPECT_EQ(notes(), "0 tilted 0.5 0 -1");
}

}  // namespace
