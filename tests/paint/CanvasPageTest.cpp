/*
 * Tests the paint canvas as a part of a page, driven by fingers and by the function calls that
 * page objects make. One half uses the playground's canvas page with its tool buttons, the other
 * builds a small page with openCanvas() and plays its calls by number. Results are read in two
 * ways: colorAt() gives what the window shows, paint() gives the stored painting alone, without
 * background or zoom. Both count y from the bottom, like the touches.
 */
#include "IContentController.h"
#include "PaintMgr.h"
#include "RealBook.h"

using namespace stage;

namespace {

struct CanvasPage : RealBook {
    // The canvas has to be on the page: the cast isn't checked, and each call looks the node up
    // again, so no pointer outlives a page turn.
    static StickerEngine& engine() { return static_cast<PaintMgr*>(node("canvas"))->stickerEngine(); }
    static Color4 paint(int x, int y) { return engine().getPaintEngine()->getPaintedImage().pixel(x, y); }
    void choose(const std::string& id) { tap(id), seconds(0.5); }
    // Moves two fingers in a straight line, each to its own target, with a frame after each step.
    // Step 0 puts them down, so there are steps + 1 frames before they lift. At least one step is
    // needed, since the way is divided by their number. Few steps make a quick gesture with large
    // jumps.
    void twoFingers(Point first, Point second, Point firstTo, Point secondTo, int steps = 20) {
        for (int step = 0; step <= steps; ++step) {
            const float part = float(step) / float(steps);
            const Point a = first + (firstTo - first) * part, b = second + (secondTo - second) * part;
            step == 0 ? (down(a.x, a.y, 1), down(b.x, b.y, 2)) : (move(a.x, a.y, 1), move(b.x, b.y, 2));
            frame();
        }
        up(firstTo.x, firstTo.y, 1), up(secondTo.x, secondTo.y, 2);
        frame();
    }

    // A canvas on the left half. Notification "N" makes the object "brush" play the N-th of these.
    void openCanvas(const std::vector<std::string>& calls) {
        // The brush is 10 pixels wide; the gaps and edges checked below depend on that size.
        writePicture("brush.png", 10, 10, {});
        std::string groups;
        for (size_t i = 0; i < calls.size(); ++i)
            groups += R"(<qzActionsGroup qzTrigger="notification" qzNotificationIdentifyer="do)" +
                      std::to_string(i) + "\"><qzSequenceGroup>" + calls[i] +
                      "</qzSequenceGroup></qzActionsGroup>";
        openPage(R"(<qzLayer qzName="paper">
            <qzObject qzType="paint" qzId="canvas" qzImage="" qzTopLeftY="100" qzTopRightX="50" qzTopRightY="100" qzBottomRightX="50"/>
            </qzLayer><qzLayer qzName="tools"><qzObject qzType="regularSprite" qzId="brush" qzImage="brush.png">
            <qzBasePosition x="25" y="25"/>)" +
                 groups + "</qzObject></qzLayer>");
    }
    void play(int calls) { post("do" + std::to_string(calls)), frames(3); }
    static constexpr const char* takeBrush =
        R"(<qzFunctionCall qzCall="canvas.setBrushImage" qzData="brush.png"/>)";
    static constexpr Color4 red{255, 0, 0, 255};
};

TEST_F(CanvasPage, isColouredAndZoomedAndAStrokeLiesUnderTheFinger) {
    constexpr Color4 yellow{249, 211, 102, 255}, blue{124, 181, 204, 255}, brown{137, 107, 79, 255};
    openPlayground("canvas");
    seconds(5);            // until the words have left
    // No colour has been chosen yet, so this fill shows the one the page begins with.
    tap(Point{380, 470});  // Pip's head
    choose("canvas-blue");
    tap(Point{60, 300});
    EXPECT_EQ(colorAt(380, 470), yellow);
    EXPECT_EQ(colorAt(880, 130), blue);
    EXPECT_EQ(colorAt(500, 700), Color4{});

    choose("canvas-zoom");
    input("pinch 450 400 2");
    EXPECT_EQ(played("in.ogg"), 1);
    // The fingers ask for 680 to the left and 450 down, which is more than the zoomed canvas may
    // move, so the position shows its limits and not the way of the fingers.
    twoFingers({700, 600}, {800, 600}, {20, 150}, {120, 150});
    EXPECT_EQ(engine().position(), (Point{-512, -768 * 0.4f})) << "as far as it goes";
    choose("canvas-draw");
    choose("canvas-brown");
    // The canvas is zoomed and moved now, so the touch has to be turned into canvas coordinates
    // for the stroke to show up under the finger.
    drag(Point{200, 650}, Point{300, 650});
    EXPECT_GT(node("canvas")->children().size(), 1u) << "sparks";
    seconds(1);
    // The stroke is looked at only after the graphics memory is lost, so it must have been kept
    // elsewhere too.
    input("graphicslost");
    EXPECT_EQ(colorAt(250, 650), brown);
    EXPECT_EQ(colorAt(250, 690), Color4{});
    choose("canvas-eraser");
    tap(Point{250, 650});
    EXPECT_EQ(colorAt(250, 650), Color4{});

    // 2 * 0.51 = 1.02 is just above the full size, near enough to end at exactly 1.
    input("pinch 450 400 0.51");
    EXPECT_EQ(engine().boundingBox(), (Rect{0, 0, 1024, 768})) << "it snaps back";
    choose("canvas-again");
    seconds(0.5);
    EXPECT_EQ(paint(380, 470).a, 0);
    // The page is left while zoomed, which must not leave anything behind either.
    input("pinch 450 400 2");
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(CanvasPage, coversItsAreaHoweverQuickThePinch) {
    openPlayground("canvas");
    choose("canvas-zoom");
    // With 2 steps the fingers jump half the way at once, with 20 they glide. The rules for the
    // edges have to hold for both.
    for (const int steps : {2, 3, 5, 20}) {
        SCOPED_TRACE(steps);
        const auto pinch = [&](float from, float to) {  // half the way between the fingers
            twoFingers({450 - from, 400}, {450 + from, 400}, {450 - to, 400}, {450 + to, 400}, steps);
        };
        // Four times is asked for, three times is the most it gives.
        input("pinch 450 400 4");
        EXPECT_EQ(engine().scale(), 3);
        twoFingers({400, 300}, {500, 300}, {800, 700}, {900, 700});
        // The fingers close to 200 / 300 of their distance, which takes the scale from 3 to about
        // 2. As the canvas was pushed to a side before, shrinking it must also pull it back over
        // the window's edges.
        pinch(300, 200);
        const Rect canvas = engine().boundingBox();
        EXPECT_GT(engine().scale(), 1.5f);
        EXPECT_TRUE(canvas.x <= 0 && canvas.y <= 0 && canvas.maxX() >= 1024 && canvas.maxY() >= 768);
        // A sixth of the distance would make the canvas smaller than the window, so it ends at
        // full size.
        pinch(300, 50);
        EXPECT_EQ(engine().boundingBox(), (Rect{0, 0, 1024, 768}));
        seconds(2);
        forget();
        // At full size, one pinch inwards and one that widens by only 305 / 300 both end where
        // they began, so no zoom sound may be played.
        pinch(300, 50), pinch(300, 305);
        EXPECT_EQ(played("in.ogg") + played("out.ogg"), 0) << "it is in its place";
    }
}

TEST_F(CanvasPage, startsDarkAndPaintsOnlyWithABrush) {
    openCanvas({R"(<qzFunctionCall qzCall="canvas.setDrawActionType" qzIntValue="1"/>)", takeBrush});
    EXPECT_EQ(engine().getPaintEngine()->opacity(), 138);
    EXPECT_EQ(engine().getPaintEngine()->color(), (Color3{0, 0, 0}));
    play(0);
    tap(Point{100, 500});
    // The tap would fill, but there is no brush yet.
    EXPECT_EQ(paint(5, 5).a, 0);
    play(1);
    tap(Point{100, 500});
    // The tap at (100, 500) fills as far as the right edge of the canvas: half of 1024 is 512, so
    // 511 is its last column.
    EXPECT_EQ(paint(511, 5), red);
    EXPECT_EQ(paint(512, 5).a, 0);
    EXPECT_EQ(errors(), "");
}

TEST_F(CanvasPage, dabsLeaveGapsAndRandomColoursWander) {
    openCanvas({takeBrush, R"(<qzFunctionCall qzCall="canvas.setDrawMode" qzIntValue="1"/>
                              <qzFunctionCall qzCall="canvas.setRandomColor"/>)"});
    play(0), play(1);
    down(10, 500), frame();
    // The dabs lie 20 apart and are 10 wide: those at 390 and 410 end at 395 and 405, so 400 stays
    // empty.
    for (int x = 30; x < 500; x += 20) move(x, 500), frame();
    up(490, 500), frame();
    EXPECT_EQ(paint(400, 500).a, 0);
    EXPECT_NE(paint(470, 500), paint(330, 500));
    // From one dab to the next green changes by 13 at most, yet over the seven steps from 330 to
    // 470 the colour has to change.
    for (int x = 330; x < 470; x += 20) {
        EXPECT_EQ(paint(x, 500).a, 255);
        EXPECT_NEAR(paint(x, 500).g, paint(x + 20, 500).g, 13);
    }
}

TEST_F(CanvasPage, anObjectPaintsWhereItIsAndMayGo) {
    const std::string paintHere = R"(<qzFunctionCall qzCall="canvas.paint"/>)";
    // The object starts at a quarter of the page's height and moves by half of it. The two paint
    // calls are joined to a line between y 192 and 576, so 400 is painted and 600 is not.
    openCanvas({takeBrush + std::string(R"(<qzFunctionCall qzCall="canvas.setPaintingObject"/>)") +
                    paintHere + R"(<qzAction qzType="moveBy"><qzFinalPosition x="0" y="50"/></qzAction>)" +
                    paintHere,
                R"(<qzFunctionCall qzCall="canvas.startPaint"/>)" + paintHere});
    play(0);
    EXPECT_EQ(paint(256, 400), red);
    EXPECT_EQ(paint(256, 600).a, 0);
    // The brush object is on the other layer and goes on calling a canvas that is gone, which must
    // not raise an error.
    book().unloadLayer("paper");
    play(1);
    EXPECT_EQ(errors(), "");
}

TEST_F(CanvasPage, takesStampsMasksAndTexturesAndNamesWhatIsMissing) {
    writePicture("stamp.png", 100, 100, {0, 0, 255, 255});
    writePicture("hole.png", 40, 40, {0, 0, 0, 0});
    writePicture("grain.png", 10, 10, {});
    openCanvas(
        {takeBrush + std::string(R"(<qzFunctionCall qzCall="canvas.stampImageOnCanvas" qzData="stamp.png"/>
                    <qzFunctionCall qzCall="canvas.setMask" qzData="hole.png"/>
                    <qzFunctionCall qzCall="canvas.setTextureImage" qzData="grain.png"/>
                    <qzFunctionCall qzCall="canvas.setBackgroundColor" qzGreenPercentage="50"/>)"),
         R"(<qzFunctionCall qzCall="canvas.stampImageOnCanvas" qzData="gone.png"/>)"});
    play(0);
    // The stamp is 100 wide around the middle of the page, so it covers x 462 to 562. The clear
    // mask picture is 40 wide and takes the paint away from 492 to 532: 550 stays blue, 500 is
    // empty.
    EXPECT_EQ(colorAt(550, 384), (Color4{0, 0, 255, 255}));
    EXPECT_EQ(paint(500, 384).a, 0);
    // Half of 255 is 127.5, which is cut to 127. The colours that the call leaves out are 0.
    EXPECT_EQ(colorAt(900, 100), (Color4{0, 127, 0, 255}));
    play(1);
    EXPECT_THAT(errors(), testing::HasSubstr("The following path doesn't exist - gone.png"));
}

}  // namespace
