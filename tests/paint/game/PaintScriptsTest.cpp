/*
 * Controls the paint game as a script does, through its methods and configured entries, and checks
 * what reaches the canvas, the stickers, the sounds and the files. The studio in the playground is
 * such a script at work; the other tests open the game's own page and call the game directly.
 * Configurations built from the four colours show how positions are counted, and wrong entries or
 * calls have to end in a message while the rest goes on working.
 */
#include <filesystem>

#include "CMService.h"
#include "PaintGamePage.h"
#include "QZSimpleAudioEngine.h"

using namespace stage;
using testing::HasSubstr;

namespace {

// The order matters, since brushColors refers to it: 0 is red, 1 the eraser, 2 the colour brush
// and 3 blue.
constexpr const char* fourColors = R"(<key>colors</key><array>
    <dict><key>name</key><string>red</string><key>color</key><string>224,82,63</string></dict>
    <dict><key>name</key><string>eraser</string></dict>
    <dict><key>name</key><string>color_brush</string></dict>
    <dict><key>name</key><string>blue</string><key>color</key><string>69,146,207</string></dict></array>)";

// Positions outside the list are written as they come, which the test of wrong entries needs. The
// parentheses make the second part a string first; without them two plain character pointers would
// be added, which doesn't compile.
std::string brushColors(const std::vector<int>& positions) {
    std::string list;
    for (const int position : positions) list += "<integer>" + std::to_string(position) + "</integer>";
    return fourColors + ("<key>brushColors</key><array>" + list + "</array>");
}

TEST_F(PaintGamePage, aScriptDrivesTheStudio) {
    openPlayground("studio");
    EXPECT_FALSE(node("_menusNode"));
    choose("studio-again");
    drag(Point{100, 130}, Point{900, 200}, 2);  // where the bar would be
    EXPECT_EQ(paint(100, 130).a, 255);
    // One stroke, yet its two ends differ: the colour changes on the way.
    EXPECT_NE(paint(100, 130), paint(900, 200));
    EXPECT_EQ(var("studioStrokes"), "1");

    choose("studio-stars");
    drag(Point{100, 500}, Point{200, 500});
    // Stars are stamped at a distance from each other, so halfway along the stroke the page is
    // still bare, while its end has one.
    EXPECT_EQ(paint(150, 500).a, 0);
    EXPECT_EQ(paint(200, 500), (Color4{249, 204, 63, 255}));
    choose("studio-ring");
    tap(Point{512, 580});
    choose("_closeButton");
    // The pattern accepts a red in the eighties or nineties with a green and a blue in the
    // twenties, in percent, so a slightly different pixel of the ring still passes.
    EXPECT_THAT(var("studioColor"), testing::MatchesRegex("[89].\\.2.\\.2."));

    choose("studio-frog");
    drag(Point{512, 384}, Point{200, 300});
    EXPECT_EQ(played("studio/frog"), 2);
    EXPECT_TRUE(waitUntil([] { return node("frog")->scaleX() > 1.1f; }, 5)) << "it stirs after a rest";
    choose("studio-owl");
    drag(Point{512, 384}, Point{940, 260}), seconds(0.6);
    // The owl was let go near the right edge and doesn't stay there, so the frog alone is counted.
    EXPECT_EQ(stickerCount(), 1u);
    choose("studio-rockets");
    tap(Point{512, 700}), seconds(3);
    EXPECT_EQ(paint(512, 740).a, 255);
    EXPECT_EQ(var("studioStrokes"), "5");
    EXPECT_EQ(errors(), "");

    // The page is left right after the tap, while the new sticker is still arriving. On the return
    // the frog must stir again, so its timer has to start anew.
    tap("studio-owl");
    EXPECT_TRUE(leavesNothingBehind());
    turnTo("playground/studio");
    EXPECT_TRUE(waitUntil([] { return node("frog")->scaleX() > 1.1f; }, 5)) << "it is still alive";
}

TEST_F(PaintGamePage, theBarGoesWhenAScriptAsksForTheGame) {
    open();
    EXPECT_TRUE(node("_menusNode"));
    // The places are noted while the bar exists, because its nodes can't be found afterwards.
    const Point marker = place("marker-blue"), handle = place("_menuMoveButton");
    // Deleting the component is enough to take the bar away. What it covered becomes canvas again,
    // which the taps at the old places show.
    delete CCreativeStructHelper::getLayer(book().getCurrentScene(), "game")
        ->getComponent("IPaintLayerComponent");
    EXPECT_FALSE(node("_menusNode"));
    for (const Point point : {marker, handle}) {
        tap(point);
        EXPECT_EQ(paint(int(point.x), int(point.y)), red);
    }
}

TEST_F(PaintGamePage, aLivingStickerIsHeldWhereItIsDrawnAndGivesItsSoundBack) {
    folders.write("content/bar.zvbi", R"(<zvbi><node class="PaintAnimationItem">
        <sprite class="QzBaseSprite" image="bar.png"/></node><timeline name="start" length="9"/></zvbi>)");
    writePicture("bar.png", 200, 20);
    open();
    const auto& audio = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();
    const char* sound = "miniGames/tinsora/sounds/painter/shake_to_paint.mp3";
    game().mute(true);
    for (int i = 0; i < 25; ++i) game().addSticker("bar.zvbi", sound);
    // Twenty-five stickers are added, but no more than twenty voices are held. Clearing the page
    // has to give them all back, or later stickers would find none.
    EXPECT_EQ(audio.voices().size(), 20u);
    game().resetPainting(), frame();
    EXPECT_EQ(audio.voices().size(), 0u);
    game().addSticker("bar.zvbi", sound);
    EXPECT_EQ(audio.voices().size(), 1u);

    seconds(0.7);
    // The bar of 200 by 20 is now upright, 30 wide and 300 high, and reaches from 234 to 534. So
    // the finger at 520 holds it, 136 above its middle.
    topSticker().setRotation(90), topSticker().setScale(1.5f);
    drag(Point{512, 520}, Point{412, 520});
    EXPECT_EQ(topSticker().position(), (Point{412, 384}));
    // The sticker's middle is at 412 and half its width is 15, so 480 is beside it and gets paint.
    // Measured without the turn it would reach to 562 and catch the tap.
    tap(Point{480, 384});
    EXPECT_EQ(paint(480, 384), red);
    EXPECT_EQ(played("sfx/sfx"), 0) << "muted";
}

TEST_F(PaintGamePage, aLivingStickerThatBeginsWithAPictureIsDrawnInItsSize) {
    folders.write("content/leaf.zvbi", R"(<zvbi><sprite image="leaf.png"><sprite image="dot.png"/></sprite>
        <timeline name="start" length="9"/></zvbi>)");
    writePicture("leaf.png", 200, 20, blue);
    writePicture("dot.png", 4, 4);
    open();
    game().addSticker("leaf.zvbi", "");
    seconds(0.7);
    // The leaf is 200 wide, so 90 to each side of the middle is still inside. The small dot in it
    // must not decide the size.
    EXPECT_EQ(colorAt(512 + 90, 384), blue);
    EXPECT_EQ(colorAt(512 - 90, 384), blue);
    // Held near its right end and moved by 100, the leaf has its middle at 412 and its left end at
    // 312, so 332 is covered.
    drag(Point{512 + 90, 384}, Point{412 + 90, 384});
    EXPECT_EQ(colorAt(512 - 180, 384), blue);
}

TEST_F(PaintGamePage, coloursCountByTheirPlaceAmongTheMarkers) {
    // Three markers in an order of their own: blue is the first and so the colour to begin with.
    configureGame(brushColors({3, 2, 1}));
    open();
    tap(Point{500, 500});
    EXPECT_EQ(paint(500, 500), blue);
    game().setModeToEraser();
    tap(Point{500, 500});
    EXPECT_EQ(paint(500, 500).a, 0);
    game().setCustomColor(100, 50, 0);
    tap(Point{500, 500});
    // The custom colour is given in percent: 100 becomes 255, and 50 is 127.5, cut to 127.
    EXPECT_EQ(paint(500, 500), (Color4{255, 127, 0, 255}));
    EXPECT_EQ(errors(), "");
}

TEST_F(PaintGamePage, whatIsNotConfiguredIsToldAndSkipped) {
    // Four colours have positions 0 to 3, so 4 is just past the end and -1 before the beginning.
    // Red alone is left as a marker, which makes colour 1 in the next call wrong too.
    configureGame(brushColors({0, 4, -1}) + "<key>startAppWithCategoryIndex</key><integer>2</integer>");
    open();
    game().setColorByTag(1), game().setModeToFireWorks(), game().openColorSelectionModal();
    game().addSticker("miniGames/tinsora/painter/stickers/sun.png"), game().setIdleAnimationTime(1);
    game().setTrashShowPercentageLocationAndArea(1, 1, 1, 1);
    press("_stickersMenuItem"), press("trashButton");
    tap(Point{500, 500});
    EXPECT_EQ(paint(500, 500), red);
    for (const char* part :
         {"holds 4", "holds -1", "category 2", "colour 1", "\"fireworks\"", "\"color_brush\""})
        EXPECT_THAT(errors(), HasSubstr(part));

    // An empty configuration has no markers at all. The page must still open, bear a tap and
    // close.
    configureGame("");
    restart();
    turnTo("page");
    EXPECT_THAT(errors(), HasSubstr("needs \"brushColors\""));
    tap(Point{500, 500});
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(PaintGamePage, aScriptPlacesOutlinesAndSavesInsideTheDocuments) {
    writePicture("block.png", 100, 100);
    open();
    game().setImageRectangle(10, 20, 60, 90, true), game().setImage("block.png"), seconds(0.7);
    const Image shown = picture();  // half the window's width, around (35 %, 55 %)
    // The middle of 10 and 60 is 35 percent, or 358, and half of 512 is 256, so the picture begins
    // at 102: 106 is inside it and 98 outside. Row 346 is 45 percent from the top.
    EXPECT_EQ(shown.pixel(106, 346), (Color4{0, 0, 0, 255}));
    EXPECT_EQ(shown.pixel(98, 346), Color4{});

    tap(Point{900, 700});
    // The first name needs a folder that has to be made. The second leads out of the documents, so
    // it is refused with an error and no file appears.
    game().savePaintLayerToPng("a/b.png"), game().savePaintLayerToPng("../out.png");
    const std::string documents = WUX::CMService::getDocumentsDir();
    EXPECT_EQ(Image::fromFile(documents + "/a/b.png").pixel(900, 68), red);
    EXPECT_FALSE(std::filesystem::exists(documents + "/../out.png"));
    EXPECT_THAT(errors(), HasSubstr("../out.png"));
}

}  // namespace
