/*
 * Sends one or two fingers, shakes and window changes to the painting page and checks the canvas,
 * the stickers and the sounds. Touch points count y from the bottom, and so does paint(), while
 * saved and captured pictures count rows from the top. Many checks depend on timing: fills and
 * rockets land some time after the tap, so a test either waits for them or interrupts them on
 * purpose.
 */
#include <filesystem>

#include "CMService.h"
#include "PaintGamePage.h"
#include "View.h"

using namespace stage;

namespace {

// Runs the same test on pages of several sizes. The book's resolution and, for an upright page,
// the configuration are set in the constructor because open() comes later and has to find them.
struct PaintPageOf : PaintGamePage, testing::WithParamInterface<std::pair<int, int>> {
    const float width = float(GetParam().first), height = float(GetParam().second);
    PaintPageOf() {
        if (width < height) configure("{}");
        ofBook = "<qzBaseResulotionWidth>" + std::to_string(GetParam().first) +
                 "</qzBaseResulotionWidth><qzBaseResulotionHeight>" + std::to_string(GetParam().second) +
                 "</qzBaseResulotionHeight>";
    }
};
INSTANTIATE_TEST_SUITE_P(PaintGame, PaintPageOf,
                         testing::Values(std::pair(768, 1024), std::pair(2048, 1536), std::pair(1662, 768)));

TEST_P(PaintPageOf, everyMarkerPaintsInEveryCorner) {
    open();
    // Each drag moves the bar left by 0.8 of the width, about 614 points on a page 768 wide, to
    // bring the brown marker within reach.
    for (int i = 0; i < 2; ++i) {
        const float markers = place("marker-red").y;
        drag(Point{0.9f * width, markers}, Point{0.1f * width, markers}), seconds(1);
    }
    tap("marker-brown"), seconds(0.5);
    // The lower corners start 9 points above the button, so that the taps reach the canvas instead
    // of the bar.
    const float above = place("_menuMoveButton").y + 9;
    for (const Point corner :
         {Point{9, above}, {width - 9, above}, {9, height - 9}, {width - 9, height - 9}}) {
        tap(corner), seconds(0.5);
        EXPECT_EQ(paint(int(corner.x), int(corner.y)), (Color4{138, 95, 63, 255}))
            << corner.x << " " << corner.y;
    }

    chooseDrawing(2, 0);
    const Point chin = tinsora::place({50, 26});
    tap(chin);
    EXPECT_EQ(paint(int(chin.x), int(chin.y)).a, 255) << "the mask of an upright face is longer";

    game().resetAll(), seconds(1);
    paintModel().setCurrentBrushTextureIndex(0);
    Image photo(30, 20);
    // Fills the photo row by row: i = 599 gives the last pixel, (29, 19). So small a photo has to
    // be enlarged to reach both sides of the picture.
    for (int i = 0; i < 600; ++i) photo.setPixel(i % 30, i / 30, {0, 255, 0, 255});
    paintModel().setBackgroundImage(photo);
    const Image seen = picture();
    for (const int x : {3, 1020})
        EXPECT_EQ(seen.pixel(x, 3), (Color4{0, 255, 0, 255})) << "a photo of any size";
}

TEST_F(PaintGamePage, twoFingersZoomOrBothPaint) {
    open();
    spreadTwoFingers();
    EXPECT_GT(node("_zoomObjectsLayer")->scale(), 1.5f);
    EXPECT_TRUE(isEmpty());

    // The keys are changed before the restart so that the book starts with them. The same two
    // fingers must now leave two strokes and the scale at 1.
    changeKeys(config, {{"shouldUseGestures", "0"}, {"sfxSoundsCount", "0"}});
    restart();
    turnTo("page");
    spreadTwoFingers();
    EXPECT_EQ(node("_zoomObjectsLayer")->scale(), 1);
    EXPECT_EQ(paint(470, 400), red);
    EXPECT_EQ(paint(630, 400), red);
    EXPECT_EQ(played("sfx/sfx"), 0);
}

TEST_F(PaintGamePage, aFingerOnTheBarDoesNotDisturbTheOneThatPaints) {
    open();
    down(300, 500, 0), frame();
    // The second finger comes and goes while the first is still down. The first stroke must go on
    // through (350, 500) and be reported once, not split in two.
    down(1020, 2, 1), frame(), up(1020, 2, 1), frame();
    move(400, 500, 0), frame(), up(400, 500, 0), frame();
    EXPECT_EQ(paint(350, 500), red);
    EXPECT_EQ(events("paintedWithColor"), "paintedWithColor brush mode=red\n");
    EXPECT_FALSE(qzServices::GestureListener::m_ignoreGestures);
}

TEST_F(PaintGamePage, aSecondFingerTurnsTheStickerAndNothingElse) {
    open();
    press("_backgroundsButtonMenuItem"), choose("background-1");
    press("_stickersMenuItem"), choose("sticker-owl");
    // Either finger may lift first. The sticker is put back each round so that both rounds start
    // alike.
    for (const int liftsFirst : {0, 1}) {
        topSticker().setPosition(512, 384), topSticker().setRotation(0), topSticker().setScale(1);
        down(512, 384, 0), frame(), move(300, 400, 0), frame();
        down(400, 400, 1), frame();
        // Finger 0 rests while finger 1 goes from its right to above it, a quarter turn to the
        // left, hence the negative rotation. The distance doubles from 100 to 200, yet the scale
        // stops at 1.5. The middle moves by (-50, 100), which takes the sticker about 112 points
        // from (300, 400), within the 120 allowed.
        moveBoth({300, 400}, {300, 400}, {400, 400}, {300, 600});
        EXPECT_LT(topSticker().position().distance({300, 400}), 120)
            << "it pans with the middle of the fingers";
        EXPECT_LT(topSticker().rotation(), -60);
        EXPECT_EQ(topSticker().scale(), 1.5f);
        const Point left = topSticker().position(), fingers[]{{300, 400}, {300, 600}};
        up(fingers[liftsFirst].x, fingers[liftsFirst].y, liftsFirst), frame();
        // The finger that is left moves far away, but the sticker must stay where the pair put it.
        move(700, 600, 1 - liftsFirst), frame(), up(700, 600, 1 - liftsFirst), seconds(0.5);
        EXPECT_EQ(topSticker().position(), left);
        EXPECT_EQ(node("_zoomObjectsLayer")->scale(), 1);
        EXPECT_TRUE(isEmpty());
    }
}

TEST_F(PaintGamePage, aStickerFacesItsWayStaysInTheWindowAndGoesIntoTheCan) {
    open();
    press("_stickersMenuItem"), choose("sticker-pip");
    drag(Point{512, 384}, Point{1020, 760});
    // The sticker is held back 85 points from the edges, at (939, 683), although the finger went
    // on to (1020, 760).
    EXPECT_EQ(topSticker().position(), (Point{1024 - 85, 768 - 85}));
    EXPECT_TRUE(topSticker().flipX());
    down(940, 680), frame(), move(920, 200), seconds(0.4);
    EXPECT_EQ(topSticker().color(), (Color3{40, 40, 40}));
    // A cancelled touch over the can only gives the sticker its colour back. It takes a real lift,
    // as in the tap below, to throw it away.
    input("cancel"), frame();
    EXPECT_EQ(topSticker().color(), Color3{});
    tap(Point{920, 200}), seconds(0.6);
    EXPECT_EQ(stickerCount(), 0u);
    EXPECT_EQ(played("stickerTrash"), 1);
}

TEST_F(PaintGamePage, aCanThatIsZoomedOutOfSightTakesNoSticker) {
    open();
    press("_stickersMenuItem"), choose("sticker-pip");
    // With everything doubled around x = 100, a can near x = 920 comes to 100 + 820 * 2 = 1740,
    // well outside a window 1024 wide.
    input("pinch 100 384 2"), frames(2);
    ASSERT_GT(node("_zoomObjectsLayer")->scale(), 1.9f);
    drag(topSticker().parentToWorld() * topSticker().position(), Point{850, 200}), seconds(0.6);
    ASSERT_EQ(stickerCount(), 1u);
    EXPECT_NEAR((topSticker().parentToWorld() * topSticker().position()).y, 200, 1);
}

TEST_F(PaintGamePage, theNextPageGoesOnWhereThisOneWasLeft) {
    const std::string layer = "<qzExternalGameLayer qzName='game' qzType='tinsora'/>";
    openPage(layer,
             "<qzScene qzName='next'>" + layer + "<qzLayer qzName='StickersPlaceholderLayer'/></qzScene>");
    drag(Point{100, 600}, Point{200, 600});
    press("_stickersMenuItem"), tap("sticker-sun"), frames(5);
    // The sticker is still held when the page turns, and the finger lifts on the next page. It
    // must end up in the middle and fully opaque, not stuck halfway through the drag.
    down(512, 200), frame();
    ASSERT_TRUE(paintModel().getStickerMgr()->isStickerSelected());
    turnTo("next");
    up(512, 200), frame();
    EXPECT_EQ(paint(150, 600), red);
    EXPECT_EQ(paintModel().getStickerMgr()->parent(), node("StickersPlaceholderLayer"));
    EXPECT_EQ(topSticker().position(), (Point{512, 384}));
    EXPECT_EQ(topSticker().opacity(), 255);
    spreadTwoFingers();
    EXPECT_EQ(topSticker().scale(), 1.5f);
    const Image seen = picture();
    game().saveToGallery(), frames(3), forget();
    std::filesystem::copy_file(WUX::CMService::getStateDir() + "/album/1.png", folders / "content/album.png");
    // In the exact middle the row is 384 whether counted from the top or the bottom, so no
    // conversion is needed.
    EXPECT_EQ(Image::fromFile("album.png").pixel(512, 384), seen.pixel(512, 384)) << "the sticker";

    game().resetPainting(), frames(5);
    turnTo("page");
    EXPECT_TRUE(isEmpty());
    drag(Point{100, 600}, Point{200, 600}), seconds(5);
    EXPECT_EQ(picture().pixel(150, 768 - 600), red) << "not half faded";
    // The finger stays down on purpose: an unfinished stroke must not leave anything behind
    // either.
    down(100, 500), frame();
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(PaintGamePage, thePictureStaysWholeInWindowsOfOtherShapes) {
    // Where points of the 1024 by 768 page are found in another window. At 1600 wide the page is
    // centred, so x = 150 moves by (1600 - 1024) / 2 to 438. At 600 wide it also shrinks to 0.75
    // around the middle: height 600 becomes 384 + 216 * 0.75 = 546.
    struct Row {
        Size window;
        Point stroke, sticker, corner;  // the last can't be seen on the usual page
    };
    for (const Row& row : {Row{{1600, 768}, {438, 600}, {800, 384}, {1500, 700}},
                           Row{{600, 768}, {60, 546}, {300, 384}, {500, 740}}}) {
        open();
        const auto visit = [&](Size window) {
            Director::get().view().setFrameSize(window);
            Director::get().view().setDesignResolution(1024, 768, View::Policy::fixedHeight);
            turnTo("page");
        };
        const auto isRed = [](Point point) { return paint(int(point.x), int(point.y)) == red; };
        drag(Point{100, 600}, Point{200, 600});
        paintModel().getStickerMgr()->addSticker("miniGames/tinsora/painter/stickers/sun.png"), seconds(1);
        const Image first = canvas().getPaintedImage();
        visit(row.window);
        EXPECT_TRUE(isRed(row.stroke)) << row.window.width;
        EXPECT_LT(topSticker().position().distance(row.sticker), 1) << row.window.width;
        // Several small changes in a row would add up any rounding, and the comparison byte by
        // byte below would show it.
        for (float narrower : {1, 2}) visit({row.window.width - narrower, 768});
        visit({1024, 768});
        EXPECT_EQ(canvas().getPaintedImage().bytes(), first.bytes()) << row.window.width;
        EXPECT_LT(topSticker().position().distance({512, 384}), 0.01) << row.window.width;

        visit(row.window);
        // This paint lies outside the usual page. It must survive a visit there, even with more
        // painting done meanwhile.
        tap(row.corner);
        visit({1024, 768});
        tap(Point{512, 500});
        visit(row.window);
        EXPECT_TRUE(isRed(row.corner) && isRed(row.stroke)) << row.window.width;
        game().resetAll(), frame();
        visit({1024, 768});
        EXPECT_TRUE(isEmpty()) << row.window.width;

        const auto opaquePixels = [] {
            const Image& painted = canvas().getPaintedImage();
            size_t count = 0;
            // Every fourth byte from index 3 on is an alpha value; only fully opaque pixels count.
            for (size_t i = 3; i < painted.bytes().size(); i += 4) count += painted.bytes()[i] == 255;
            return count;
        };
        paintModel().loadDrawing(2, 0), seconds(1);
        drag(Point{100, 400}, Point{900, 600});
        const size_t insideMask = opaquePixels();
        // The same count after the detour means that the mask has neither let paint through nor
        // cut any off.
        visit(row.window), visit({1024, 768});
        EXPECT_EQ(opaquePixels(), insideMask) << row.window.width;
        game().resetAll(), frame();
        EXPECT_EQ(errors(), "");
    }
}

TEST_F(PaintGamePage, aFillOutrunsItsDropWhenItIsSavedOrLeftAndDoesNotLandOnAnotherDrawing) {
    open();
    press("_bucketMenuItem");
    const Point point{500, 500};
    const std::function<void()> keeping[]{
        [&] { game().savePaintLayerToPng("saved.png"); },
        [&] { game().saveToGallery(), frames(3); },
        [&] { turnTo("blank"); },
        [&] { book().unloadLayer("game"), frames(2); },
    };
    for (const auto& keep : keeping) {
        // Some of the cases end on another page or without the game layer, so each round has to
        // bring the layer back first.
        turnTo("blank"), turnTo("page");
        game().resetAll(), frame();
        tap(point);
        // Proves that the drop is still on its way, otherwise keep() would have nothing to hurry.
        ASSERT_TRUE(isEmpty());
        keep();
        EXPECT_EQ(paint(500, 500), red) << &keep - keeping;
    }
    std::filesystem::copy_file(WUX::CMService::getStateDir() + "/album/1.png", folders / "content/album.png");
    // Height 500 on the canvas is row 768 - 500 = 268 in a file.
    for (const char* file : {"documents/saved.png", "content/album.png"})
        EXPECT_EQ(Image::fromFile(folders / file).pixel(500, 268), red) << file;

    const std::function<void()> leaving[]{
        [&] { game().resetPainting(); },
        [&] { game().setImage("miniGames/tinsora/colorings/garden/garden0.png"); },
        [&] { paintModel().loadDrawing(0, 0); },
    };
    turnTo("page");
    for (const auto& leave : leaving) {
        game().resetAll(), frame();
        // The opposite of the cases above: here the pending fill must be dropped. The 2.2 seconds
        // give it time to land if it was not.
        tap(point), leave(), seconds(2.2);
        EXPECT_TRUE(isEmpty()) << &leave - leaving;
        leave(), frame(), tap(Point{20, 740}), seconds(2.2);
        EXPECT_EQ(paint(20, 740), red) << "while the old drawing fades";
    }
}

TEST_F(PaintGamePage, shakesAndTapsFireRocketsThatFill) {
    open();
    tap("marker-fireworks"), seconds(0.8);
    // The taps go from height 280 to 630, all at x = 500. The canvas is still empty 1.2 seconds
    // later, and in the end even (50, 700) is covered, far from any tap.
    for (int i = 0; i < 8; ++i) tap(Point{500, 280.f + 50 * float(i)});
    tap("marker-fireworks");  // the hint goes, but no rocket with it
    seconds(1.2);
    EXPECT_TRUE(isEmpty());
    seconds(2);
    EXPECT_EQ(played("firework_boom"), 7);
    EXPECT_EQ(paint(50, 700).a, 255);

    const auto shake = [&](double rest) {
        input("tilt 2 -1 0"), frames(3), input("tilt 0 -1 0"), seconds(rest);
    };
    // The second shake follows the first by about 0.5 seconds and is ignored; the third comes
    // about 1.2 seconds after the first and counts. That makes two results, not three.
    shake(0.5), shake(0.7), shake(4);  // the second comes too soon
    EXPECT_EQ(results, "fireworks=onAcceleration fireworks=onAcceleration ");
    EXPECT_GT(played("firework_boom"), 8);
    tap("marker-red"), shake(0.1);
    EXPECT_EQ(results, "fireworks=onAcceleration fireworks=onAcceleration ");

    tap("marker-fireworks");
    game().scriptTookOver();  // so that the bar leaves the lower edge free
    forget();
    tap(Point{500, 5}), seconds(0.3);
    EXPECT_GE(played("firework_shoot"), 1) << "for a target below its start";
    // The layer goes 0.3 seconds after the tap, with the rocket hardly under way, and the wait
    // would bring out anything that outlives it.
    book().unloadLayer("game"), seconds(3);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

}  // namespace
