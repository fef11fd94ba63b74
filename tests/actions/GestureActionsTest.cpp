/*
 * Registers and unregisters gestures by action and asks the dispatcher which kinds it then
 * recognises. after plays the action on the ball and lists the enabled kinds; pinched sends a
 * pinch and returns the scale of the layer, which shows whether the gesture took effect.
 */
#include "Dispatcher.h"
#include "PlayedPictures.h"

namespace {

struct GestureActions : PlayedPictures {
    // Which gestures are recognised then.
    std::string after(const char* type, const std::string& xml) {
        play(ball, type, xml);
        frame();
        std::string all;
        // The kind itself is the index, so this order must match the values in stage::GestureSink.
        const char* const names[]{"pinch ", "tap ", "pan ", "rotate "};
        for (const auto gesture : {Kind::pinch, Kind::tap, Kind::pan, Kind::rotate})
            if (recognised.enabled(gesture)) all += names[gesture];
        return all;
    }
    float pinched() {
        recognised.makePinch({50, 50}, 1.2f);
        frame();
        return layer.getEngineNode()->scale();
    }
    QzObject& ball = add("regularSprite", "ball.png", {50, 50});
    using Kind = stage::GestureSink;
    stage::Gestures& recognised = stage::Director::get().dispatcher().gestures();
};

TEST_F(GestureActions, letALayerBeMovedUntilTheyAreTakenBack) {
    // A width of 50 percent, which on the page of 200 becomes the 100 in activeRect below.
    layer.gesturesActiveAreaWidth.setFloat(50);
    EXPECT_EQ(after("registerGesture", "<qzGestureType>pan</qzGestureType>"), "") << "not on show yet";
    show();
    EXPECT_EQ(after("registerGesture", "<qzGestureType>pinch</qzGestureType>"), "pinch ");
    EXPECT_EQ(recognised.activeRect(), (stage::Rect{0, 0, 100, 200}));
    EXPECT_GT(pinched(), 1.1f);

    EXPECT_EQ(after("registerGesture", "<qzGestureType>pinch+tap</qzGestureType>"), "pinch tap ");
    EXPECT_EQ(after("unregisterGesture", "<qzGestureType>tap+pan</qzGestureType>"), "pinch ");
    const float once = layer.getEngineNode()->scale();
    EXPECT_GT(pinched(), once * 1.1f) << "each pinch is heard";
    // An empty type means all four kinds, for taking back as for registering.
    EXPECT_EQ(after("unregisterGesture", ""), "");
    EXPECT_EQ(after("registerGesture", ""), "pinch tap pan rotate ");
}

}  // namespace
