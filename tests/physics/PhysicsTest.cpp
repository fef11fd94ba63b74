/*
 * Puts bodies on a page of 960 by 640, lets time pass in frames and checks where their nodes end
 * up. Bodies and layer settings are prepared first, and show() then brings the page to life, so
 * changes to type, size or gravity come before it. Touches carry a finger number, which ties a
 * later move or lift to the body that the finger took hold of. The last test does without a page
 * and uses a world and its objects directly.
 */
#include "Dispatcher.h"
#include "EnginePage.h"
#include "GroupBuilder.h"
#include "NewActions.h"
#include "PhysicalWorld.h"
#include "QzObjectStructPhysics.h"

using namespace stage;

namespace {

struct Physics : EnginePage {
    Physics() : EnginePage(960, 640) {
        picture("ball.png", 32, 32, {255, 0, 0, 255});
        layer.gravityX.setFloat(0);
        layer.sceneUsesWord.setString("YesPhysicsOn");
    }
    // The cast to a reference throws when the type named doesn't make a physical object, so a
    // wrong name ends the test at once. Positions are percentages: {50, 50} is (480, 320).
    QzObjectStructPhysics& body(const char* type, Point percent, float radius) {
        auto& object = dynamic_cast<QzObjectStructPhysics&>(add(type, "ball.png", percent));
        object.radius.setFloat(radius);
        return object;
    }
    static Point place(const QzObject& object) { return object.getEngineNode()->position(); }
};

TEST_F(Physics, ballsFallBounceAndStayInside) {
    const QzObject& ball = body("worldSprite", {50, 50}, 0.5f);
    const QzObject& still = [&]() -> QzObject& {
        auto& object = body("worldSprite", {20, 50}, 0.5f);
        object.bodyType.setEnum("staticBody");
        return object;
    }();
    show();
    seconds(0.5);
    // Gravity comes to 320 pixels per second squared, so half a second of fall is 0.5 * 320 * 0.25
    // = 40 pixels, from 320 to 280.
    EXPECT_NEAR(place(ball).y, 280, 5);
    float lowest = 320, after = 0;
    for (int i = 0; i < 120; ++i) {
        frame();
        // While the ball falls, each frame sets a new low, so the other branch sees only frames
        // after the impact. The low is the radius of 0.5 at 32 pixels per unit, or 16.
        if (place(ball).y < lowest)
            lowest = place(ball).y;
        else
            after = std::max(after, place(ball).y);
    }
    EXPECT_NEAR(lowest, 16, 3);
    EXPECT_GT(after, 250);  // nothing is lost but what the steps round off
    EXPECT_EQ(place(still), (Point{192, 320}));
}

TEST_F(Physics, fingersDragBodies) {
    layer.gravityY.setFloat(0);
    const QzObject &ball = body("worldSprite", {50, 50}, 0.5f), &other = body("worldSprite", {20, 20}, 0.5f);
    show();
    down(480, 320, 1);
    down(192, 128, 2);
    move(700, 400, 1);
    move(200, 500, 2);
    seconds(2);
    EXPECT_LT(place(ball).distance({700, 400}), 2);
    EXPECT_LT(place(other).distance({200, 500}), 2);
    up(700, 400, 1);
    frame();
    // Finger 1 has been lifted, so its further move must not pull the first ball away from (700,
    // 400), while finger 2 still leads the other.
    move(100, 100, 1);
    move(400, 500, 2);
    seconds(1);
    EXPECT_LT(place(ball).distance({700, 400}), 10);
    EXPECT_LT(place(other).distance({400, 500}), 10);
}

// Whoever lifts, and however long the others have rested.
TEST_F(Physics, aBodyHangsOnEachOfItsFingers) {
    // A radius of 2 is 64 pixels, wide enough for three fingers around the middle. Gravity stays
    // on here, so a ball that loses its hold shows it by sinking.
    const QzObject& ball = body("worldSprite", {50, 50}, 2);
    show();
    down(470, 320, 1);
    down(490, 320, 2);
    seconds(1.2);
    down(480, 330, 3);
    seconds(0.1);
    up(480, 330, 3);
    seconds(0.5);
    EXPECT_GT(place(ball).y, 300);
    up(470, 320, 1);
    move(490, 420, 2);
    seconds(1);
    EXPECT_GT(place(ball).y, 400);
    up(490, 420, 2);
    seconds(1);
    EXPECT_LT(place(ball).y, 300);
}

TEST_F(Physics, aBodyThatNoFingerDragsIsPressedOnce) {
    auto& button = body("worldSprite", {50, 50}, 2);
    button.bodyType.setEnum("staticBody");
    group(button, "onTouchesBegan").then(notify("pressed"));
    listen("pressed");
    show();
    down(470, 320, 1);
    frame();
    down(490, 320, 2);
    frames(2);
    EXPECT_EQ(notes(), "3 pressed");
}

TEST_F(Physics, aBodyIsNotPulledThroughAWall) {
    layer.gravityY.setFloat(0);
    const QzObject& ball = body("worldSprite", {50, 50}, 2);
    show();
    down(480, 350);  // above its middle
    move(480, 2);
    seconds(1);
    // The finger would drag the middle below the floor. A ball with a radius of 64 pixels rests at
    // y = 64, so anything above 60 means that the floor held.
    EXPECT_GT(place(ball).y, 60);
    up(480, 2);
    seconds(3);
    EXPECT_GT(place(ball).y, 60);
}

TEST_F(Physics, bodiesGoWithTheirNodes) {
    QzObject& upper = body("revoluteJointSprite", {50, 50}, 0.5f);
    QzObject& lower = body("distanceJointSprite", {60, 50}, 0.5f);
    show();
    frames(3);
    down(480, 320);
    frames(2);
    engine.removeSprite(&layer, &upper);  // while it is dragged, and another one hangs on it
    seconds(0.5);
    EXPECT_LT(place(lower).y, 300);
    // The finger is lifted after its body has gone, and this must do no harm.
    up(480, 320);
    frame();

    engine.clearWorld();  // the next visit begins afresh
    // Removing the sprite took only the node. The object is still in the layer, so showing the
    // page again builds a new body at the old place.
    show();
    EXPECT_NEAR(place(upper).y, 320, 1);
    seconds(0.5);
    EXPECT_LT(place(upper).y, 300);
}

TEST_F(Physics, tiltingTheDeviceIsGravity) {
    layer.gravityY.setFloat(0);
    const QzObject& ball = body("worldSprite", {50, 50}, 0.5f);
    show();
    seconds(0.5);
    EXPECT_EQ(place(ball), (Point{480, 320}));
    Director::get().dispatcher().accelerometer().tilt({1, 0, 0});
    seconds(0.5);
    // Without gravity the ball rested exactly; a tilt of 1 along x pulls it about 40 pixels in
    // half a second, to 520, and leaves y untouched.
    EXPECT_GT(place(ball).x, 510);
    EXPECT_EQ(place(ball).y, 320);
    listen("deviceWasFlipped");
    notes();
    for (const float z : {1.f, 0.f, 1.f, 0.f}) {  // over, and back, and over again
        Director::get().dispatcher().accelerometer().tilt({0, -1, z});
        seconds(0.25);
    }
    EXPECT_EQ(notes(), "5 deviceWasFlipped");
}

// Sizes of nothing, and less, end nobody's program.
TEST_F(Physics, bodiesWithoutSizeFall) {
    for (const float size : {0.f, -1.f, NAN}) {
        auto& box = body("worldSprite", {50, 50}, 0);
        box.dynamicBoxX.setFloat(size);
        box.linearDamping.setFloat(size);
        // Without a joint each body has to fall by itself and can't be carried down by the one
        // before it.
        body("distanceJointSprite", {50, 50}, size).jointToLastObject.setBool(false);
    }
    layer.worldTopLeftX.setFloat(NAN);
    layer.worldTopRightY.setFloat(0);
    show();
    seconds(0.3);
    // In 0.3 seconds a body falls about 14 pixels, from 320 to 306. A position that became NaN
    // fails too, as it compares as less than nothing.
    for (const auto& object : layer.m_childObjects) EXPECT_LT(place(*object).y, 310);
}

TEST_F(Physics, codeThrowsThings) {
    const auto node = make<Node>();
    node->setContentSize({66, 66});
    node->setPosition(100, 100);
    auto world = make<PhysicalWorld>(32.f, 0.f);
    VisiblePhysicalObject ball({.density = 0, .restitution = 1}, node.get());
    world->add(ball);
    world->start();
    frame();
    EXPECT_EQ(node->position(), (Point{101, 101}));
    ball.applyLinearImpulse({}, {60, 0});
    seconds(0.5);
    // The impulse of 60 gives 60 pixels per second, so half a second leads from 101 to 131.
    EXPECT_NEAR(node->position().x, 131, 1);
    world->setWorldBoundaries(150, 100, 200, 200);
    seconds(3);
    // Unhindered, three more seconds would take the node to 131 + 180 = 311, so staying under 250
    // means that the new boundaries turned it back.
    EXPECT_LT(node->position().x, 250);

    struct Ball : VisiblePhysicalObject {
        using VisiblePhysicalObject::VisiblePhysicalObject;
        // The world calls this as it goes, and the object frees itself. It therefore has to come
        // from new, unlike the ball on the stack, which outlives the world and must still take an
        // impulse without one.
        void onWorldDestruction() override { delete this; }
    };
    world->add(*new Ball({.density = 1}, node.get()));
    world = nullptr;  // before the objects
    frame();
    ball.applyLinearImpulse({}, {60, 0});
}

}  // namespace
