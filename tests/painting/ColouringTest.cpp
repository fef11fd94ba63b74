/*
 * Tests the colouring book and the designer of clothes, two boards on which a child fills, draws
 * and saves, mostly through places on the screen given in percent. The helpers open a board and
 * wait until it is ready, then a test presses its tools and compares the colours on the screen.
 * Designs go through the documents folder: saving writes files there, the page's object takes one
 * as its image, and a restart or a return to the page has to find it again. Many tests end by
 * leaving the page and checking that nothing stays behind.
 */
#include <filesystem>

#include "CMService.h"
#include "Files.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "QZSimpleAudioEngine.h"
#include "QzScene.h"
#include "RealBook.h"

using stage::Color4;
using stage::Point;
using WUX::CMService;

namespace {

struct Studio : RealBook {
    static Point at(float x, float y) { return {x * 10.24f, y * 7.68f}; }  // percentages
    static Point pencil(int index, bool ofDesigner = false) {
        // The pencils are 52 high and stacked downwards from 91.3 percent of the height, or from
        // 86.3 in the designer. The half puts the tap in the middle: pencil 0 is at 701 - 26 =
        // 675.
        return {200, (ofDesigner ? 86.3f : 91.3f) * 7.68f - 52 * (float(index) + 0.5f)};
    }
    void press(Point point, double andWait = 1.3) {
        tap(point);
        seconds(andWait);
    }
    bool shows(Point point, Color4 color) {
        const Color4 seen = colorAt(int(point.x), int(point.y));
        // The differences of red, green and blue are added up and must stay below 12, which allows
        // for blending but keeps the colours used here apart.
        return std::abs(seen.r - color.r) + std::abs(seen.g - color.g) + std::abs(seen.b - color.b) < 12;
    }
    static bool isSaved(const std::string& name) { return !CMService::getDocumentsFile(name).empty(); }

    // The selection is loaded before it can be used, hence the wait of 2 seconds after its layer
    // is there. An ASSERT in a helper leaves just the helper, and the test goes on after it.
    void openColouringBook() {
        tap(at(41, 41));
        ASSERT_TRUE(waitUntil([&] { return book().checkIfLayerIsLoaded("paintSelectionDialogCloseLayer"); }));
        seconds(2);
        press(at(22, 66), 2.5);
    }
    void openDesigner() {
        // Must come before the tap: the wait below looks for a notification, and one from an
        // earlier opening would end it too soon.
        forget();
        // The fraction is dropped when the files are named: 2.7 gives names that begin with
        // DesignerItem_2.
        book().setVar("dressupModelIndex", 2.7f);
        tap("designerShirt");
        ASSERT_TRUE(waitFor("showDesigner"));
        seconds(1.7);
    }
    void designShirt(int color) {
        openDesigner();
        press(pencil(color, true));
        tap(shirtOnBoard);
        // This button saves the design and goes back to Pip, unlike the one at 94, 88, which
        // leaves without saving.
        press(at(94, 24));
    }

    static constexpr Color4 white{255, 255, 255, 255}, orange{255, 102, 8, 255}, yellow{255, 255, 0, 255},
        green{79, 199, 13, 255};
    const Point corner = at(34, 92), shirtOnBoard = at(63.7f, 50), shirtOnPip = at(41, 40);
};

TEST_F(Studio, aSmallColouringBookBeginsWithItsFirstPage) {
    writePicture("a.png", 100, 100, white);
    writePicture("page.png", 100, 100, {0, 0, 0, 0});
    // The pencil picture is left out on purpose and is the one that the complaint must name. The
    // board opens at once here, without a choice of pages.
    openPage(R"(<qzLayer qzName="a"><qzObject qzType="paintGame" qzImage="a.png" qzGameStartButton="a.png"
        qzColoringPageImage="page.png" qzGameBackgroundImage="a.png" qzBackImage="a.png" qzFillBrush="a.png">
        <qzBasePosition x="50" y="50"/></qzObject></qzLayer>)");
    tap(at(50, 50));
    ASSERT_TRUE(waitUntil([&] { return page() == "paint_game" && !book().getInTransition(); }));
    seconds(2);
    EXPECT_THAT(complaints(), testing::EndsWith("these pictures: qzPencilImage\n"));
    tap(at(64, 58));
    // The pixel is the tapped place, 64 and 58 percent of 1024 by 768. An invisible node over the
    // board would have taken the touch and left it white.
    EXPECT_NE(colorAt(655, 445), white) << "nothing lies over it";
}

TEST_F(Studio, eachColouringBookHasItsOwnBoardPagesAndMusic) {
    // Both books share the small picture for their tools and differ in background and page, so a
    // mix-up shows in the colour or in the name of the thumbnail.
    const auto game = [](const std::string& name, const std::string& attributes) {
        return "<qzLayer qzName='l'><qzObject qzType='paintGame' qzImage='dot.png' "
               "qzGameStartButton='dot.png' "
               "qzPencilImage='dot.png' qzFillBrush='dot.png' qzBackImage='dot.png' "
               "qzThumbnailFrame='dot.png' "
               "qzGameBackgroundImage='" +
               name + ".png' qzColoringPageImage='" + name + "-page.png' " + attributes +
               "><qzBasePosition x='50' y='50'/></qzObject></qzLayer>";
    };
    writePicture("dot.png", 20, 20);
    for (const auto& [name, color] : {std::pair{"first", orange}, {"second", green}}) {
        writePicture(std::string(name) + ".png", 100, 100, color);
        writePicture(std::string(name) + "-page.png", 100, 100, {0, 0, 0, 0});
    }
    for (const char* tune : {"book", "first"}) folders.writeSound("content/" + std::string(tune) + ".wav");
    openPage(game("first", "qzBackgroundMusicFile='first.wav'"),
             "<qzBackgroundMusicFile>book.wav</qzBackgroundMusicFile><qzScene qzName='second'>" +
                 game("second", "") + "</qzScene>");
    // The first book is opened again after the second, to show that nothing of the second is kept.
    // The second names no music of its own, so the book's tune plays on there.
    for (const auto& [page, color, tune] :
         {std::tuple{"page", orange, "first"}, {"second", green, "book"}, {"page", orange, "first"}}) {
        turnTo(page);
        tap(at(50, 50));
        ASSERT_TRUE(waitUntil([&] { return book().checkIfLayerIsLoaded("paintSelectionDialogLayer"); }));
        seconds(1);
        // Near the corner of the window the board's background is visible, not a thumbnail.
        EXPECT_TRUE(shows(at(2, 2), color)) << page;
        const QzLayer* choice =
            CCreativeStructHelper::getLayer(book().getCurrentScene(), "paintSelectionDialogThumbnailsLayer");
        EXPECT_EQ(choice->m_childObjects[1]->m_children[0]->image.getStringSafely(0),
                  (color == orange ? "first" : "second") + std::string("-page.png"));
        EXPECT_THAT(qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine().backgroundMusicFile(),
                    testing::EndsWith(tune + std::string(".wav")));
    }
}

TEST_F(Studio, aPageIsFilledDrawnOnStuckOnTurnedAndThrownAway) {
    openPlayground("colouring");
    openColouringBook();
    tap(corner);
    // Orange is the colour a fresh board begins with; no pencil was chosen yet.
    EXPECT_TRUE(shows(corner, orange));

    press(pencil(9));
    press(at(7.6f, 75));  // brushes
    press(at(21.9f, 69.5f));
    drag(at(40, 90), at(60, 90));
    EXPECT_TRUE(shows(at(50, 90), green));

    press(at(21.9f, 36));  // the eraser takes what other brushes made
    // The eraser crosses the green stroke from above to below at 57, so the crossing at 90 must be
    // white while the rest of the stroke stays for later checks.
    drag(at(57, 93), at(57, 87));
    EXPECT_TRUE(shows(at(57, 90), white));
    press(at(21.9f, 69.5f));

    press(at(7.6f, 25));  // stickers
    const Point star = at(88, 84);
    drag(at(21.9f, 85), star, 0.6);
    drag(at(70, 92), at(76, 92));
    EXPECT_TRUE(shows(at(73, 92), orange)) << "no brush paints meanwhile";
    EXPECT_FALSE(shows(star, orange));
    // The graphics memory is lost here, so the drawing must be restored from a copy kept
    // elsewhere.
    input("graphicslost");
    EXPECT_TRUE(shows(at(50, 90), green));

    press(at(7.6f, 50));
    press(at(93.8f, 24.3f));  // the next page
    // A new page has neither the strokes nor the stickers of the last one, but the chosen brush
    // and green stay in use, as the next stroke shows.
    EXPECT_TRUE(shows(at(50, 90), white) && shows(star, white));
    drag(at(40, 90), at(60, 90));
    EXPECT_TRUE(shows(at(50, 90), green));
    press(at(64.5f, 7), 2);  // the trash
    EXPECT_TRUE(shows(at(50, 90), white));
    // Painting goes on after the trash, which has to empty the page without leaving the board
    // locked.
    drag(at(40, 90), at(60, 90));
    EXPECT_TRUE(shows(at(50, 90), green));

    press(at(7.6f, 95), 3);
    EXPECT_EQ(page(), "playground/colouring");
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Studio, theCameraKeepsThePageAsTheChildSeesIt) {
    openPlayground("colouring");
    openColouringBook();
    tap(corner);
    // The screen is kept before the camera is pressed, since its effects would show in the
    // picture.
    const stage::Image seen = picture();
    press(at(49, 7), 2);
    std::filesystem::copy_file(CMService::getStateDir() + "/album/1.png", folders / "content/album.png");
    // The photo holds just the drawing area, so the same rectangle is cut out of the screen. Each
    // byte may differ by 2, for rounding.
    EXPECT_TRUE(std::ranges::equal(stage::Image::fromFile(folders / "content/album.png").bytes(),
                                   seen.crop(315, 19, 689, 608).bytes(),  // the drawing area
                                   [](int one, int other) { return std::abs(one - other) <= 2; }));
}

TEST_F(Studio, eachToolAnswersInItsWholeRow) {
    const auto tapEveryRow = [&] {
        std::string chosen;
        // Three taps fall in each row of 11.2 percent, 3.73 apart, near its top, middle and
        // bottom. From 85 down to 32.7 that makes fifteen taps for five rows.
        for (float y = 85; y > 31; y -= 11.2f / 3) {  // a row is 11.2 percent high
            tap(at(21.9f, y)), seconds(0.3);
            chosen += var("active_brush") + " ";
        }
        return chosen;
    };
    // The value of active_brush for each tap, three times the same for a row. A gap between rows
    // would repeat the value of the row before and shift the pattern.
    const std::string rows = "-2 -2 -2 0 0 0 1 1 1 2 2 2 -1 -1 -1 ";
    openPlayground("colouring");
    openColouringBook();
    press(at(7.6f, 75));
    EXPECT_EQ(tapEveryRow(), rows);
    restart();
    turnTo("playground/designer");
    openDesigner();
    press(at(7.5f, 81));
    EXPECT_EQ(tapEveryRow(), rows);
}

TEST_F(Studio, aBoardThatIsLeftInTheMiddleOfSomethingOpensLikeNew) {
    openPlayground("colouring");
    // The next page, the trash and the stickers each start a change that takes time. The tap has
    // no wait after it, so the back key arrives in the middle.
    for (const Point button : {at(93.8f, 24.3f), at(64.5f, 7), at(7.6f, 25)}) {
        openColouringBook();
        tap(corner);
        ASSERT_TRUE(shows(corner, orange));
        tap(button);
        input("key back");
        seconds(3);
        ASSERT_EQ(page(), "playground/colouring");
    }
    openColouringBook();
    // These variables mark a change in progress. One that stayed set would lock the board at the
    // next opening.
    for (const char* name : {"colorPageChange", "colorPageErase", "paintModeChange"})
        EXPECT_EQ(var(name), "0");
    tap(corner);
    EXPECT_TRUE(shows(corner, orange));
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Studio, pipWearsHisDesignBeforeAndAfterTheColouringBook) {
    // This file carries a name shared by designs of the same category. It is put there first, to
    // show that saving a shirt doesn't write over it.
    const std::string shared =
        folders.write("documents/designerLastOrigImageName1.png", "of an older design");
    openPlayground("designer");
    designShirt(5);
    EXPECT_EQ(stage::readFile(shared), "of an older design");
    for (const char* ending : {".png", "_mask.png", "_TN.png"})
        EXPECT_TRUE(isSaved(std::string("DesignerItem_2_1_designerShirt") + ending)) << ending;
    EXPECT_EQ(object("designerShirt")->getActiveImageName(), "DesignerItem_2_1_designerShirt.png")
        << "the documents may move";
    EXPECT_TRUE(shows(shirtOnPip, yellow));

    turnTo("playground/colouring");
    openColouringBook();
    tap(corner);
    // The designer was left with yellow, but the colouring book still begins with its own orange.
    EXPECT_TRUE(shows(corner, orange));

    turnTo("playground/designer");
    designShirt(5);
    // Another object of the category was painted meanwhile, over a yellow picture.
    for (const char* name : {"1_2.png", "1.png"})
        writePicture("../documents/designerLastOrigImageName" + std::string(name), 400, 400, yellow);
    openDesigner();
    EXPECT_TRUE(shows(shirtOnBoard, yellow));
    // The plain shirt is back on the board only. Leaving without saving must keep the yellow one
    // on Pip.
    press(at(7.5f, 31));  // the trash brings back the plain shirt
    EXPECT_FALSE(shows(shirtOnBoard, yellow));
    press(at(94, 88));  // without saving
    EXPECT_TRUE(shows(shirtOnPip, yellow));
    designShirt(1);
    EXPECT_TRUE(shows(shirtOnPip, orange));
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Studio, theDeckOffersASavedDesignAgain) {
    openPlayground("designer");
    designShirt(5);
    // The design must be offered both when the book has run on and when it has started again and
    // knows it from the files alone.
    for (const bool restarts : {false, true}) {
        SCOPED_TRACE(restarts);
        restarts ? restart() : turnTo("playground/doors");
        turnTo("playground/designer");
        // The designer isn't opened in this round, so the index that belongs to the saved design
        // has to be set here.
        book().setVar("dressupModelIndex", 2);
        press(at(92, 88));
        EXPECT_EQ(object("designerShirt")->image.getStringListSize(), 3u);
        press(at(92, 51));  // the blue shirt
        EXPECT_FALSE(shows(shirtOnPip, yellow));
        // The same place serves twice: the first press opens the deck, and the next one, after
        // another shirt was put on, takes the saved design that lies there.
        press(at(92, 88));
        EXPECT_TRUE(shows(shirtOnPip, yellow));
    }

    press(at(76, 88));  // closes the deck
    designShirt(1);
    press(at(92, 88));
    EXPECT_TRUE(shows(at(92, 88), orange)) << "the new design takes the place of the old one";
    // Still three pictures: the second design replaced the first instead of making the deck
    // longer.
    EXPECT_EQ(object("designerShirt")->image.getStringListSize(), 3u);
    for (const auto& [item, image] : {std::pair{at(92, 51), "shirt-blue"}, {at(92, 88), "DesignerItem_"}}) {
        press(item);
        turnTo("playground/doors");
        turnTo("playground/designer");  // which is read anew
        EXPECT_THAT(object("designerShirt")->getActiveImageName(), testing::HasSubstr(image));
        // Opens the deck again, since the page was read anew and the next item is pressed in it.
        press(at(92, 88));
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(Studio, aDesignThatCannotBeSavedLeavesPipHisShirt) {
    openPlayground("designer");
    const Color4 plain = colorAt(int(shirtOnPip.x), int(shirtOnPip.y));
    // A folder with something in it stands under the name of the design, so no file can be written
    // there or put in its place.
    std::filesystem::create_directories(CMService::getDocumentsDir() +
                                        "/DesignerItem_2_1_designerShirt.png/in the way");
    designShirt(5);
    EXPECT_TRUE(shows(shirtOnPip, plain));
    EXPECT_THAT(errors(), testing::HasSubstr("could not be saved"));
}

TEST_F(Studio, aDesignForAnotherPageIsAsLargeAsItsItemAndLeadsThere) {
    writePicture("hat.png", 100, 80, white);
    writePicture("a.png", 40, 40);
    openPage(
        R"(<qzLayer qzName='l'>
        <qzObject qzType='regularSprite' qzId='open' qzImage='a.png'><qzBasePosition x='10' y='10'/><qzActionsGroup>
            <qzAction qzType='openDesigner' qzGroupOfObjectsIdList='hat' qzInitialIndex='0' qzAlphaPercentage='100'
                      qzSaveDesignSceneName='mirror' qzMaskWidth='300' qzMaskHeight='300'/></qzActionsGroup></qzObject>
        <qzObject qzType='paintDesigner' qzImage='a.png' qzGameBackgroundImage='a.png' qzFillBrush='a.png'
                  qzInitialColorIndex='5'>
            <qzSaveDesignButtonImage>a.png</qzSaveDesignButtonImage><qzSaveDesignButtonImage>a.png</qzSaveDesignButtonImage>
        </qzObject></qzLayer>)",
        R"(<qzScene qzName='mirror'><qzLayer qzName='m'><qzObject qzType='regularSprite' qzId='hat' qzImage='hat.png'>
            <qzBasePosition x='20' y='50'/></qzObject></qzLayer></qzScene>)");
    // The second visit finds the design of the first already saved and has to go through in the
    // same way.
    for (int visit = 0; visit < 2; ++visit) {
        forget();
        tap("open");
        ASSERT_TRUE(waitFor("showDesigner"));
        seconds(1.7);
        tap(at(63.7f, 53.8f));
        press(at(95, 94), 2);
        ASSERT_EQ(page(), "mirror");
        EXPECT_TRUE(shows(at(20, 50), yellow));
        // The mask is 300 by 300, but the design comes back in the 100 by 80 of the item, or it
        // would be drawn too large on the other page.
        EXPECT_EQ(node("hat")->contentSize(), (stage::Size{100, 80}));
        turnTo("page");
    }
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(Studio, theStoryNeverTurnsToTheBoard) {
    writePicture("a.png", 8, 8);
    openPage("<qzLayer qzName='l'><qzObject qzType='paintGame' qzImage='a.png'/></qzLayer>");
    // The board is a page of its own, "paint_game", that comes with the game. Turning onwards from
    // the last page of the story must not land on it.
    book().goToNext();
    seconds(2);
    EXPECT_EQ(page(), "page");
}

// The page shows a copy of the item, on which the child paints with whatever the page offers.
TEST_F(Studio, aPreparedDesignShowsInThePlaceOfItsOriginal) {
    writePicture("hat.png", 100, 80, white);
    writePicture("dot.png", 20, 20, green);
    const auto on = [](const std::string& name, const std::string& action) {
        return "<qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='" + name + "'><qzAction " +
               action + "/></qzActionsGroup>";
    };
    // The mask's name is the part that varies. Three of the prepared actions put it among the
    // saved games, in different spellings, and must write nothing.
    const auto prepare = [](const std::string& mask) {
        return "qzType='prepareDesigner' qzGroupOfObjectsIdList='hat' qzImageCopyFileName='copy.png' "
               "qzMaskFileName='" +
               mask + "' qzTopOverlayFileName='top.png' qzAlphaPercentage='100'";
    };
    openPage(
        "<qzLayer qzName='l'><qzObject qzType='designableObject' qzId='hat' "
        "qzImage='hat.png'><qzBasePosition x='20' y='50'/>" +
        on("early", "qzType='saveDesign' qzObjectId='canvas'") +
        on("evil", prepare("Saves/save000001/page.png")) +
        on("rooted", prepare("/Saves/save000001/page.png")) +
        on("roundabout", prepare("../documents/Saves/save000001/page.png")) +
        on("prepare", prepare("mask.png")) + on("save", "qzType='saveDesign' qzObjectId='canvas'") +
        "</qzObject><qzObject qzType='regularSprite' qzId='canvas' qzImage='hat.png'><qzBasePosition x='70' "
        "y='50'/></qzObject>"
        "<qzObject qzType='regularSprite' qzImage='dot.png'><qzBasePosition x='70' "
        "y='50'/></qzObject></qzLayer>");
    // "early" asks for saving before anything was prepared, so no design may come of it.
    for (const char* name : {"early", "evil", "rooted", "roundabout"}) post(name);
    EXPECT_FALSE(isSaved("hat_Designed.png") || isSaved("Saves/save000001/page.png"));
    post("prepare");
    EXPECT_TRUE(isSaved("copy.png") && isSaved("mask.png") && isSaved("top.png"));
    post("save");
    // The copy, the mask and the overlay are needed between preparing and saving only, and the
    // saving removes them.
    EXPECT_FALSE(isSaved("copy.png") || isSaved("mask.png") || isSaved("top.png"));
    EXPECT_TRUE(shows(at(20, 50), green));
    restart();
    turnTo("page");
    EXPECT_TRUE(shows(at(20, 50), green));
    // The dot reaches 10 from the middle and the hat 50. This place is 30 away, so the white of
    // the hat must still be there.
    EXPECT_TRUE(shows(at(23, 50), white));

    // Only the left half of the new hat is opaque. The design has to follow the shape that the
    // book has now, not the one it was first made for.
    stage::Image half(100, 80);
    for (int y = 0; y < 80; ++y)
        for (int x = 0; x < 50; ++x) half.setPixel(x, y, white);
    half.save(folders / "content/hat.png");  // an update of the book
    restart();
    turnTo("page");
    for (const char* name : {"prepare", "save"}) post(name);
    const Point middle = at(20, 50);
    // The dot covers 10 to both sides of the middle, but the hat ends at the middle: 5 to the left
    // is green, and 5 to the right is cut away.
    EXPECT_TRUE(shows({middle.x - 5, middle.y}, green));
    EXPECT_FALSE(shows({middle.x + 5, middle.y}, green)) << "beside the hat";
}

}  // namespace
