/*
 * Checks the actions that zoom layers, scale the page, turn an object and play picture sequences.
 * The tests play an action, let a chosen time pass and then read scales, places and angles from
 * the engine's nodes. For sequences each picture has its own shade of blue, so one pixel of the
 * page tells which is shown. Many steps start from what the step before left behind.
 */
#include <cstring>

#include "PlayedPictures.h"

namespace {

using stage::Node;
using stage::Point;

TEST_F(PlayedPictures, zoomALayerToAnObject) {
    QzObject& star = add("regularSprite", "ball.png", {70, 40});
    QzLayer &own = addLayer(page.m_layers, ""), &other = addLayer(page.m_layers, "meadowland");
    show();
    for (QzLayer* each : {&own, &other}) each->m_tag = engine.newLayer(each, nullptr, -1, false);
    // Not a place but two scales side by side: x is the meadow's, y that of the meadowland.
    const auto scales = [&] { return Point{layer.getEngineNode()->scale(), other.getEngineNode()->scale()}; };
    const std::string second = "<qzActionDuration>1</qzActionDuration>";
    play(star, "zoomLayerToObject", second + "<qzScale>2</qzScale>");
    frame();
    seconds(0.5);
    EXPECT_NEAR(scales().x, 1.5f, 0.02f) << "on its way";
    seconds(0.6);
    EXPECT_LT(seen(star).distance({100, 100}), 0.01f);
    EXPECT_EQ(scales(), (Point{2, 2})) << "and what is called alike";
    EXPECT_EQ(own.getEngineNode()->scale(), 1);

    play(star, "zoomLayerToObject", second + "<qzScale>1</qzScale>");
    seconds(1.1);
    EXPECT_EQ(layer.getEngineNode()->position(), Point{});

    layer.name.setString("");
    // An empty text is part of every name, so without a rule of its own this layer would take all
    // the others along.
    play(star, "zoomLayerToObject", "<qzScale>3</qzScale>");
    frames(2);
    EXPECT_EQ(scales(), (Point{3, 1})) << "a layer without a name zooms alone";

    // Part of a name is enough here: "land" finds the meadowland, and the layer without a name
    // keeps its 3.
    play(star, "scaleLayerByName", "<qzData>land</qzData><qzScaleTo>4</qzScaleTo>");
    frames(2);
    EXPECT_EQ(scales(), (Point{3, 4}));
}

TEST_F(PlayedPictures, scaleThePage) {
    const QzObject& star = add("regularSprite", "ball.png", {50, 50});
    show();
    QzObject& any = *layer.m_childObjects[0];
    // The star sits in the middle and stays there when the page shrinks. Only the 10 percent move
    // it, by 20 points up from 100.
    play(any, "scaleScene", "<qzScaleX>0.5</qzScaleX><qzScaleY>0.5</qzScaleY><qzBasePosition x='0' y='10'/>");
    seconds(0.6);
    EXPECT_EQ(seen(star), (Point{100, 120}));
    play(any, "scaleScene");
    seconds(0.6);
    EXPECT_EQ(seen(star), (Point{100, 100}));
}

// The further the dragged one is from its place.
TEST_F(PlayedPictures, turnWithAnother) {
    QzObject& arrow = add("regularSprite", "ball.png", {50, 50});
    QzObject &dragged = add("regularSprite", "ball.png", {10, 10}),
             &goal = add("regularSprite", "ball.png", {50, 10});
    dragged.id.setString("dragged");
    goal.id.setString("goal");
    show();
    // The dragged ball starts at 20 and its goal is at 100, a way of 80 points. At 40 it has gone
    // a quarter of it, which is 22.5 degrees, cut to 22 by the int. Beyond the goal the angle
    // stays at 90.
    for (const auto& [x, angle] : {std::pair(20, 0), {40, 22}, {60, 45}, {100, 90}, {150, 90}}) {
        dragged.getEngineNode()->setPositionX(float(x));
        play(arrow, "rotateAccordingToDistance",
             "<qzActionRotateAngle>90</qzActionRotateAngle><qzBaseObjectId>dragged</qzBaseObjectId>"
             "<qzToObjectId>goal</qzToObjectId>");
        frame();
        EXPECT_EQ(int(arrow.getEngineNode()->rotation()), angle) << x;
    }
}

struct Frames : PlayedPictures {
    Frames() {
        for (int i = 1; i <= 4; ++i)
            picture("walk0" + std::to_string(i) + ".png", 20, 20, {0, 0, static_cast<uint8_t>(i), 255});
        show();
    }
    // The picture covers 90 to 110 and its upper half is white, so the pixel is taken at 105, in
    // the coloured half.
    int shown() { return PlayedPictures::picture().pixel(100, 105).b; }
    // At every tenth of a second, in its middle.
    std::string course(double length) {
        // Four frames lead into the middle of the first picture, and six more, a tenth of a
        // second, into that of the next. Callers ask for half a step less than they want letters,
        // so rounding can't add one: 0.45 gives five.
        std::string all;
        frames(4);
        for (; length > 0; length -= 0.1, frames(6)) all += std::to_string(shown());
        return all;
    }
    QzObject& dog = add("regularSprite", "walk04.png", {50, 50});
    using PlayedPictures::picture;
};

TEST_F(Frames, followEachOther) {
    // A sequence stays on its last picture unless it restores, and then it goes back to the first
    // of its range, not to the picture shown before. It may run backwards, and -1 repeats it
    // without end, which is why that row comes last.
    constexpr struct {
        const char *from, *to, *more, *shown;
    } cases[] = {
        {"1", "4", "<qzActionRepeat>2</qzActionRepeat>", "1234123444"},
        {"1", "3", "<qzAnimationRestoreOriginalFrame>yes</qzAnimationRestoreOriginalFrame>", "12311"},
        {"3", "1", "", "32111"},
        {"2", "3", "<qzFrameFileName>walk</qzFrameFileName><qzActionRepeat>-1</qzActionRepeat>", "23232323"},
    };
    for (const auto& row : cases) {
        play(dog, "animation",
             std::string("<qzFrameBegin>") + row.from + "</qzFrameBegin><qzFrameEnd>" + row.to +
                 "</qzFrameEnd>" + row.more);
        EXPECT_EQ(course(0.1 * double(strlen(row.shown)) - 0.05), row.shown);
    }
}

TEST_F(Frames, areDrivenByTheNewest) {
    const std::string restores = "<qzAnimationRestoreOriginalFrame>yes</qzAnimationRestoreOriginalFrame>";
    play(dog, "animation", "<qzFrameBegin>1</qzFrameBegin><qzFrameEnd>2</qzFrameEnd>" + restores);
    frames(2);
    play(dog, "animation", "<qzFrameBegin>3</qzFrameBegin><qzFrameEnd>4</qzFrameEnd>" + restores);
    EXPECT_EQ(course(0.15), "34");
    // Both sequences restore, but the first one's picture would be 1. Seeing 3 means that the
    // newer has taken over completely.
    dog.getEngineNode()->stopAllActions();
    frame();
    EXPECT_EQ(shown(), 3) << "stopped, it shows its first picture again";
}

}  // namespace
