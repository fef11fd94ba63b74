/*
 * Most tests here open a page written as XML, drive it with touches and posted notifications, and
 * then read pixels of the picture on screen. Easel lays out one page on which notifications choose
 * the tool, while the height of a touch decides between painting and filling. A canvas has to be
 * created before a stroke or a fill leaves a mark, and each page needs its own. The last test
 * works on image files alone, splitting a picture into an overlay and a back.
 */
#include "ImageUtils.h"
#include "RealBook.h"

using stage::Color4;
using stage::Point;

namespace {

// White paper with a black wall down its middle. A finger paints below y = 384 and fills above; notifications
// choose colours and the eraser.
struct Easel : RealBook {
    Easel() {
        writePicture("paper.png", 1024, 768, white);
        // Centred at 50 percent of 1024, the wall covers x = 488 to 536, and a fill on one side
        // must not reach the other.
        writePicture("wall.png", 48, 768, {0, 0, 0, 255});
        writePicture("brush.png", 16, 16, {255, 255, 255, 200});
        const auto at = [](const char* name, const std::string& action) {
            return "<qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='" + std::string(name) +
                   "'><qzAction " + action + "/></qzActionsGroup>";
        };
        // The corners, in percent of the page, span its full width between two heights, so 0 to 50
        // means y = 0 to 384. The base position of -9 keeps the brush picture itself off the page.
        const auto half = [](const std::string& bottom, const std::string& top, const std::string& group) {
            return "<qzObject qzType='regularSprite' qzImage='brush.png' qzTopRightX='100' "
                   "qzBottomRightX='100' "
                   "qzBottomLeftY='" +
                   bottom + "' qzBottomRightY='" + bottom + "' qzTopLeftY='" + top + "' qzTopRightY='" + top +
                   "'><qzBasePosition x='-9' y='-9'/>" + group + "</qzObject>";
        };
        openPage(
            "<qzLayer qzName='easel'><qzObject qzType='regularSprite' qzImage='paper.png' qzTopLeftY='100' "
            "qzTopRightX='100' qzTopRightY='100' qzBottomRightX='100'><qzBasePosition x='50' y='50'/>" +
            at("canvas", "qzType='createTexture'") + at("eraser", "qzType='setEraseMode' qzIntValue='1'") +
            at("pencil", "qzType='setEraseMode' qzIntValue='0'") +
            at("orange", "qzType='setBrushColor' qzRedPercentage='100' qzGreenPercentage='50'") +
            at("blue", "qzType='setBrushColor' qzBluePercentage='100'") +
            "</qzObject><qzObject qzType='regularSprite' qzImage='wall.png'><qzBasePosition x='50' "
            "y='50'/></qzObject>" +
            half("0", "50",
                 "<qzActionsGroup qzTrigger='onTouchesBegan+onTouchesMoved'><qzAction "
                 "qzType='paint'/></qzActionsGroup>") +
            half("50", "100", "<qzActionsGroup><qzAction qzType='fill'/></qzActionsGroup>") + "</qzLayer>");
    }
    // Half of 255 is 127.5 and is cut to 127. Percentages that an action leaves out count as 0,
    // which is why the blue action names only one.
    static constexpr Color4 white{255, 255, 255, 255}, orange{255, 127, 0, 255}, blue{0, 0, 255, 255};
};

TEST_F(Easel, aStrokeHasThePencilsColourAndStaysWhereItIs) {
    drag(Point{100, 100}, Point{400, 100});
    EXPECT_EQ(colorAt(250, 100), white) << "there is no canvas yet";

    post("canvas");
    // At alpha 200 of 255 a dab lets some of the colour below shine through, so the orange stroke
    // is repeated until no blue is left in the pixel.
    for (const char* color : {"blue", "orange", "orange", "orange"}) {
        post(color);
        drag(Point{100, 100}, Point{400, 100}, 0.1);
    }
    EXPECT_EQ(colorAt(250, 100), orange);
    // Image rows count from the top: rows 640 to 699 are y = 127 down to 68, around the stroke at
    // y = 100. A width of 480 ends just before the wall.
    const stage::Image left = picture().crop(0, 640, 480, 60);
    for (int i = 0; i < 20; ++i) {
        post(i % 2 ? "blue" : "orange");
        tap(Point{800, 600});
    }
    input("graphicslost");
    // The twentieth fill has i = 19, so blue comes last. It was tapped at y = 600 but has to run
    // down to the corner, and it has to outlast the lost graphics.
    EXPECT_EQ(colorAt(1000, 10), blue);
    EXPECT_TRUE(std::ranges::equal(picture().crop(0, 640, 480, 60).bytes(), left.bytes(),
                                   [](int now, int before) { return std::abs(now - before) <= 2; }));

    post("eraser");
    drag(Point{800, 200}, Point{900, 200});
    EXPECT_EQ(colorAt(850, 200), white);
    EXPECT_TRUE(leavesNothingBehind());

    turnTo("page");
    tap(Point{800, 600});
    EXPECT_EQ(colorAt(1000, 10), white) << "the corners went with the page";
    post("canvas");
    // The eraser was the last tool chosen, so the pencil is taken up again before the dab that has
    // to show.
    post("pencil");
    tap(Point{100, 100});
    EXPECT_NE(colorAt(100, 100), white) << "the first dab on a page shows";
}

TEST_F(Easel, theVeryFirstDabShows) {
    post("canvas");
    tap(Point{100, 100});
    EXPECT_NE(colorAt(100, 100), white);
}

TEST_F(Easel, linesAndOutlinesKeepTheirWidthHoweverOftenTheAreaBesideThemIsFilled) {
    post("canvas");
    drag(Point{100, 370}, Point{450, 370});  // in red
    // How much of the line and of the wall isn't orange, after the last of so many fills.
    const auto fill = [&](int times) {
        // The count has to be odd. Then orange is the last fill, and the two scans below find the
        // orange pixel at which they stop.
        for (int i = 1; i <= times; ++i) {
            post(i % 2 ? "orange" : "blue");
            tap(Point{200, 600});
        }
        const stage::Image now = picture();
        // One scan climbs from the middle of the line at y = 370, the other walks left from x =
        // 510 inside the wall. A fill that ate into a border would make its number smaller.
        int line = 0, wall = 0;
        while (now.pixel(300, 767 - 370 - line) != orange) ++line;
        while (now.pixel(510 - wall, 767 - 600) != orange) ++wall;
        return std::pair(line, wall);
    };
    const auto once = fill(1);
    EXPECT_GT(once.first, 4);
    EXPECT_GT(once.second, 4);
    EXPECT_EQ(fill(21), once);

    // The brush is still orange after 21 fills, so this stroke crosses the red line in the colour
    // of the filled area and opens a gap at x = 300. Both ends lie below 384, where touches paint.
    drag(Point{300, 380}, Point{300, 340});
    post("blue");
    tap(Point{200, 600});
    EXPECT_EQ(colorAt(300, 370), blue) << "where the line was painted away, there is no border any more";
}

TEST_F(RealBook, aSavedLayerHasAllThatWasPaintedBesideItsObjects) {
    writePicture("brush.png", 16, 16);
    openPage(R"(<qzLayer qzName="paper"><qzObject qzType="regularSprite" qzImage="brush.png" qzTopLeftY="50"
        qzTopRightX="50" qzTopRightY="50" qzBottomRightX="50"><qzBasePosition x="40" y="40"/>
        <qzActionsGroup qzTrigger="automatic"><qzAction qzType="createTexture"/></qzActionsGroup>
        <qzActionsGroup qzTrigger="onTouchesBegan"><qzAction qzType="paint"/></qzActionsGroup>
        <qzActionsGroup qzTrigger="notification" qzNotificationIdentifyer="save"><qzAction
            qzType="saveLayerToPng" qzLayerName="paper" qzFileName="paper.png"/></qzActionsGroup>
        </qzObject></qzLayer>)");
    tap(Point{100, 100});
    post("save");
    const stage::Image saved = stage::Image::fromFile(folders / "documents/paper.png");
    // The object's area is the lower left quarter of the page, 512 by 384, and the saved picture
    // has that height. Row 283 is therefore y = 383 - 283 = 100, the height of the tap.
    ASSERT_EQ(saved.height(), 384);
    EXPECT_EQ(saved.pixel(100, 283).a, 255);
    EXPECT_EQ(saved.pixel(200, 283).a, 0);
}

TEST_F(RealBook, rubbingIsDoneWhenEnoughIsTransparent) {
    writePicture("dust.png", 1024, 768);
    writePicture("cloth.png", 256, 384);
    // A group without a trigger answers the tap. Its actions run in order, so the share of
    // transparent pixels is checked after the cloth has rubbed.
    openPage(R"(<qzLayer qzName="dust"><qzObject qzType="regularSprite" qzImage="dust.png">
        <qzBasePosition x="50" y="50"/>
        <qzActionsGroup><qzAction qzType="mask" qzImage="cloth.png"/>
            <qzAction qzType="checkTransparent" qzData="dust" qzPercentageCompleted="60"/></qzActionsGroup>
        </qzObject></qzLayer>)");
    tap(Point{256, 384});
    EXPECT_EQ(posted("2858"), 0);
    tap(Point{512, 384});
    EXPECT_EQ(posted("2858"), 1);
}

TEST_F(RealBook, anOverlayOnItsBackGivesThePictureAgain) {
    const Color4 pixels[]{{0, 0, 0, 255}, {255, 255, 255, 255}, {100, 50, 0, 255}, {0, 0, 0, 0}};
    const Color4 backs[]{pixels[0], pixels[1], {255, 128, 0, 255}, {0, 0, 0, 0}};
    // The overlay's alpha is 255 minus the brightest channel, and the back is the colour divided
    // by that channel. For (100, 50, 0) this gives 255 - 100 = 155 and (255, 128, 0); laid over
    // each other they give 100 and 50 again. A transparent pixel stays empty in both.
    const uint8_t darkness[]{255, 0, 155, 0};
    stage::Image image(4, 1);
    for (int x = 0; x < 4; ++x) image.setPixel(x, 0, pixels[x]);
    const std::string file = folders / "documents/a.png", overlay = folders / "documents/o.png",
                      back = folders / "documents/b.png";
    image.save(file);
    ASSERT_TRUE(ImageUtils::createOverlayFromImage(file, overlay, back));
    for (int x = 0; x < 4; ++x) {
        EXPECT_EQ(stage::Image::fromFile(overlay).pixel(x, 0).a, darkness[x]) << x;
        EXPECT_EQ(stage::Image::fromFile(back).pixel(x, 0), backs[x]) << x;
    }
}

}  // namespace
