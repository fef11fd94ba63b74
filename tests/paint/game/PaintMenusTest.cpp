/*
 * Plays a child at the paint game: taps, drags and posted notifications go in, and painted pixels,
 * stickers, events, messages and music are read back. A test first writes or changes the
 * configuration, then opens the page, because a later change is read only after a restart. From
 * there press raises the bar if it is down and waits for the screen it opens, and paint looks at
 * the canvas itself in the coordinates of the taps, while picture looks at the window and counts
 * its rows from the top. Turning to "blank" and back builds the page again, which shows what the
 * game keeps between visits.
 */
#include <filesystem>

#include "CMService.h"
#include "CVarsContainer.h"
#include "GameHelpers.h"
#include "PaintEffects.h"
#include "PaintGamePage.h"
#include "QZSimpleAudioEngine.h"
#include "ReadAndTapGate.h"
#include "View.h"

using namespace stage;
using testing::HasSubstr;

namespace {

// The integer is a position in the colors array, so 0 picks the first entry. A configuration
// written by configureGame takes the place of the app's and has to bring a marker of its own.
const std::string onlyRed =
    "<key>brushColors</key><array><integer>0</integer></array><key>colors</key><array><dict>"
    "<key>name</key><string>red</string></dict></array>";

// The gate is searched for by its type through the whole running scene, so it doesn't matter which
// node it was added to.
bool showsGate() {
    return std::ranges::any_of(getAllChildrenOfNode(*Director::get().runningScene()), [](const auto& node) {
        return dynamic_cast<ReadAndTapGateView*>(node.get());
    });
}

// Plays the phone's part by handing over a photo of a single colour. The highest byte is the
// opacity, so 0xff00ff00 is opaque green and -1 is opaque white.
void answerWithPhoto(int argb) {
    ImagePickerController::notifySuccessfulPick(std::vector<int>(1024 * 768, argb), 1024, 768, false, 1, 0, 0,
                                                0);
}

// One long visit in which the order of the presses matters: the list of clicks near the end
// repeats it, so a button added or moved here needs the same change there.
TEST_F(PaintGamePage, aChildPressesEveryButton) {
    openPlayground("painting");
    press("drawingsButton");
    choose("category-1");
    tap(Point{500, 200});  // nothing of the screen: it isn't painted either
    choose("backToCategories");
    choose("category-0");
    choose("page-0");
    // Only paint counts here. The outlines of the chosen page may be showing, but each byte of the
    // painted image is still zero, so the tap beside the pages left no mark.
    EXPECT_TRUE(isEmpty());

    press("_bucketMenuItem");
    tap("marker-blue");
    tap(Point{100, 230});
    // The fill comes between 1.4 and 2 seconds after the tap. Both waits count from the same tap,
    // 1.4 + 0.6, so a longer animation needs new numbers in both.
    seconds(1.4);
    EXPECT_TRUE(isEmpty()) << "the drop is still on its way";
    seconds(0.6);
    // The same height as the tap but 800 further right, so the colour has run across the page. The
    // next pixel lies 220 above the tap, where it must not reach.
    EXPECT_EQ(paint(900, 230), blue);
    EXPECT_EQ(paint(100, 450).a, 0) << "beyond the water's edge";

    tap("marker-red");
    for (int i = 0; i < 2; ++i) press("_brushMenuItem");  // the last size, then the next
    drag(Point{60, 450}, Point{220, 450});
    // The pixel is 20 above the line of the stroke, so the brush must be at least 40 broad. The
    // eraser is checked at the same pixel and has to be as broad.
    EXPECT_EQ(paint(140, 470), red);
    EXPECT_EQ(played("sfx0"), 1);
    tap("marker-eraser");
    tap(Point{140, 450});
    EXPECT_EQ(paint(140, 470).a, 0);

    press("_moreBrushesButton");
    choose("brush-2");
    EXPECT_EQ(paintModel().getCurrentBrushTexture().name, "dots");
    press("_backgroundsButtonMenuItem");
    choose("background-2");
    EXPECT_EQ(canvas().color(), (Color3{207, 234, 243}));
    press("_stickersMenuItem");
    // The row of stickers takes the place of the row of markers, whose nodes are gone and not
    // merely hidden.
    EXPECT_FALSE(node("marker-red"));
    choose("sticker-frog");
    // A new sticker appears in the middle of the page, 512 by 384, so the finger has to take hold
    // of it there.
    drag(Point{512, 384}, Point{850, 400});
    EXPECT_EQ(topSticker().position(), (Point{850, 400}));
    press("_saveMenuItem");
    EXPECT_EQ(posted("photoSavedToGallery"), 1);
    press("trashButton");
    EXPECT_TRUE(isEmpty());
    EXPECT_EQ(stickerCount(), 0u);

    EXPECT_FALSE(node("_moreAppsButton"));
    // The button for more apps doesn't exist until this notification arrives, which is why its
    // absence is checked first.
    post("2951");
    for (const char* button : {"_moreAppsButton", "infoButton"}) {
        press(button);
        EXPECT_TRUE(showsGate()) << button;
        input("background"), input("foreground"), seconds(1);  // which closes it
    }
    std::string clicks;
    for (const char* click : {"Drawings", "Bucket", "Brush_Type", "Brush_Type", "Textures", "Background",
                              "Stickers", "Save", "Restart", "More_Apps", "info"})
        clicks += std::string("Lower_Menu_Bar Clicks=") + click + "\n";
    EXPECT_EQ(events("Lower_Menu_Bar"), clicks);
    // The brush was pressed twice but switched once: coming from the bucket, the first press just
    // takes up the brush again, and the second changes its size.
    EXPECT_EQ(events("Brush_Type Switch"), "Brush_Type Switch_To=Thick\n");
    EXPECT_THAT(journal("log"), testing::IsEmpty());
    EXPECT_TRUE(leavesNothingBehind());
}

// The stickers are chosen before the bucket and again before the brush because these two tools
// show the same markers. Were they pressed one after the other, a row left over from the first
// would look right for the second.
TEST_F(PaintGamePage, theNextVisitShowsTheRowOfTheToolThatWasLeft) {
    open();
    for (const auto& [button, shown] : {std::pair{"_stickersMenuItem", "sticker-sun"},
                                        {"_bucketMenuItem", "marker-red"},
                                        {"_stickersMenuItem", "sticker-sun"},
                                        {"_brushMenuItem", "marker-red"}}) {
        press(button);
        turnTo("blank"), turnTo("page");
        // Both items are looked up for each tool, so a page that showed the two rows at once would
        // fail as well.
        for (const char* item : {"sticker-sun", "marker-red"})
            EXPECT_EQ(node(item) != nullptr, std::string(item) == shown) << button << " " << item;
    }
}

TEST_F(PaintGamePage, infoAndMoreAppsOpenTheirPagesOrTellTheBook) {
    // Without the parental gate the button leads straight to the page, so three frames are enough.
    open({{"useParentalGate", "0"}});
    tap("infoButton"), frames(3);
    EXPECT_THAT(journal("web"), testing::Contains(HasSubstr("info/game_info.html")));

    // The new setting is read at the restart. From then on the two buttons open nothing themselves
    // but post a notification that the book can answer.
    changeKeys(config, {{"useNewInfoAndMoreApps", "1"}});
    restart();
    turnTo("page");
    post("showMoreApps");
    press("infoButton"), press("_moreAppsButton");
    EXPECT_EQ(posted("tinsoraInfo"), 1);
    EXPECT_EQ(posted("tinsoraMoreApps"), 1);
    EXPECT_EQ(errors(), "");
}

TEST_F(PaintGamePage, theBrushButtonMayOpenTheBrushTypes) {
    open({{"useNewBrushTypeModal", "1"}});
    press("_brushMenuItem");
    // The three taps follow each other without a wait, so the last two arrive while the first
    // choice is being carried out.
    tap("brush-4"), tap("brush-1"), tap("close_button");  // only the first counts
    seconds(1.5);
    tap(Point{500, 500});
    // The pixel is 20 to the right of the tap, which a single dot reaches only if its radius is at
    // least that.
    EXPECT_EQ(paint(520, 500), red) << "the thick one";
    EXPECT_EQ(events("selected brush"), "selected brush type brush_type_name=thick\n");
    EXPECT_EQ(errors(), "");
}

// The layer gets a base position so that the view stands away from the origin. The assertion on it
// matters: with the view at zero, a screen that put it back to zero would pass by luck.
TEST_F(PaintGamePage, everyScreenClosesAndPutsTheViewBackWhereItStood) {
    open({}, "<qzBasePosition x='2' y='1'/>");
    const Point stood = game().getMainView()->position();
    ASSERT_NE(stood, Point{});
    for (const char* button : {"drawingsButton", "_moreBrushesButton", "_backgroundsButtonMenuItem"}) {
        press(button);
        // While a screen is open the main view stands one page height, 768, above its place.
        // Closing has to bring it back exactly, or the error would grow with each screen.
        EXPECT_EQ(game().getMainView()->position().y, stood.y + 768);
        choose("close_button");
        EXPECT_EQ(game().getMainView()->position(), stood);
        EXPECT_FALSE(node("close_button")) << button;
    }
    EXPECT_EQ(var("SHOW_ADS_IN_SCENE"), "2");
    // The page is left with a screen still open, so the screen has to go together with the game.
    press("drawingsButton");
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(PaintGamePage, onAWideScreenTheBarKeepsItsProportionsAndHidesItsButtons) {
    open();
    View& screen = Director::get().view();
    screen.setFrameSize({1280, 720});
    for (const View::Policy policy : {View::Policy::exactFit, View::Policy::showAll}) {
        screen.setDesignResolution(1024, 768, policy);
        turnTo("blank"), turnTo("page");
        // Long enough for the bar to sink by itself, with nobody touching the screen.
        seconds(7.5);
        const Node& button = *node("trashButton");
        const Rect box = button.parentToWorld() * button.boundingBox();
        EXPECT_NEAR(screen.toFrame(box).width, screen.toFrame(box).height, 1);
        // The upper edge of the button is at or below the bottom of the page, so nothing of it
        // peeps out.
        EXPECT_LE(box.maxY(), 0);
        const auto& view = static_cast<PaintSceneView&>(*game().getMainView());
        // A point just below the handle's still belongs to the menus although the bar is down, so
        // a finger there doesn't paint.
        EXPECT_FALSE(view.isTouchAboveMenus(place("_menuMoveButton") - Point{0, 2}));
    }
}

TEST_F(PaintGamePage, aDrawingComesAndGoesWithAllThatBelongsToIt) {
    open();
    // Looked up anew at each call, since the page is built again during the test and a kept node
    // would belong to the old one.
    const auto pupils = [] { return node("_pupilsNodePlaceHolder")->children(); };
    press("_bucketMenuItem");
    // Choosing the same drawing twice must replace its eyes, not add to them: two pupils remain,
    // not four.
    for (int i = 0; i < 2; ++i) chooseDrawing(2, 0);
    ASSERT_EQ(pupils().size(), 2u);
    const Point base = pupils()[0]->position();
    down(base.x - 250, base.y), frame();
    // The finger is 250 to the left, but the pupil follows it by just 14, and it returns to its
    // base when the finger is lifted.
    EXPECT_NEAR(pupils()[0]->position().x, base.x - 14, 0.01);
    move(500, 400), frame(), up(500, 400), frame();
    EXPECT_EQ(pupils()[0]->position(), base);
    EXPECT_EQ(paint(500, 400), red) << "a body is painted with the brush";
    EXPECT_EQ(paint(int(base.x) - 250, int(base.y)).a, 0) << "outside the mask";
    turnTo("blank"), turnTo("page");
    EXPECT_EQ(pupils().size(), 2u);

    // A drawing is taken away in two ways, by the category that clears the page and by a page that
    // is a plain colour. After both, the pupils, the blinking eyes, the overlay and the background
    // must be gone, and the mask must no longer keep paint off.
    for (const bool clears : {true, false}) {
        chooseDrawing(2, 0);
        clears ? (press("drawingsButton"), choose("category-4")) : chooseDrawing(3, 1);
        for (const char* holder : {"_pupilsNodePlaceHolder", "_blinkNodePlaceHolder", "_overlayPlaceHolder"})
            EXPECT_THAT(node(holder)->children(), testing::IsEmpty()) << holder;
        EXPECT_TRUE(canvas().getBackgroundImage().empty());
        tap(Point{50, 600});
        EXPECT_EQ(paint(50, 600), red);
    }
    EXPECT_EQ(canvas().color(), (Color3{253, 241, 214}));
    EXPECT_EQ(errors(), "");
}

TEST_F(PaintGamePage, anAuthorsDrawingKeepsItsEyesInWindowsOfAnyShape) {
    writePicture("miniGames/tinsora/colorings/mine/mine0.png", 20, 20);
    configureGame(onlyRed + R"(<key>drawingCategories</key><array><dict>
        <key>name</key><string>mine</string><key>numOfItems</key><integer>1</integer>
        <key>pupils</key><dict><key>0</key><array><dict>
            <key>posX</key><real>25</real><key>posY</key><real>55.5</real><key>scale</key><real>1</real>
            <key>pupilsPath</key><string>miniGames/tinsora/colorings/mine/mine0.png</string>
        </dict></array></dict></dict></array>)");
    ofBook = "<qzResolutionPolicy>FixedHeight</qzResolutionPolicy>";
    open();
    // The drawing is loaded before the window changes. So it is first shown at 1600 after loading
    // in the starting window, then at 600 after loading at 1600, and at last loaded and shown at
    // 600.
    for (const float width : {1600.f, 600.f, 600.f}) {  // the last time it was chosen there
        paintModel().loadDrawing(0, 0);
        Director::get().view().setFrameSize({width, 768});
        turnTo("blank"), turnTo("page");
        const Node &pupil = *node("_pupilsNodePlaceHolder")->children().at(0),
                   &outlines = *canvas().children().back();
        // The pupil is set at 25 percent and the outlines stand in the middle, at 50. The 25
        // percent between them are 256 of 1024, scaled like the pupil, so the eyes stay in the
        // face at each width.
        EXPECT_NEAR(outlines.position().x - pupil.position().x, 256 * pupil.scale(), 1) << width;
        EXPECT_NEAR(outlines.position().y, pupil.position().y, 1) << width;
        EXPECT_NEAR(outlines.scale(), 1.5f * pupil.scale(), 0.01) << width;
    }
}

TEST_F(PaintGamePage, theRingGivesTheColourUnderTheFinger) {
    // The ring is a picture of one colour, so the test needn't know which place of it is touched.
    writePicture("miniGames/tinsora/pallate_selection_screen/color_ring.png", 420, 420, {128, 64, 0, 255});
    open();
    tap("marker-eraser"), choose("marker-color_brush");
    tap("marker-blue");  // beside the ring: it closes, and nothing was chosen
    seconds(0.6);
    EXPECT_EQ(results, "");

    for (const bool byKey : {false, true}) {
        choose("marker-color_brush");
        tap(Point{380, 420});
        byKey ? input("key back") : tap("_currentColor");
        seconds(0.6);
        // The host is told percentages: 128 of 255 is 50, 64 is 25. Emptying the results here
        // makes the second way of closing report for itself.
        EXPECT_EQ(std::exchange(results, ""), "colorSelected=50.25.0 ");
    }
    EXPECT_TRUE(isEmpty());
    // The ring is closed now, so the same tap paints. The colour is the exact 128, 64, 0 of the
    // picture; made from the percentages it would have been a little darker.
    tap(Point{380, 420});
    EXPECT_EQ(paint(380, 420), (Color4{128, 64, 0, 255}));

    tap("marker-color_brush");
    EXPECT_TRUE(leavesNothingBehind());
    // The flag is static and outlives the page, so leaving with the ring open must reset it, or
    // slide menus elsewhere would stay locked.
    EXPECT_FALSE(WUSlideMenu::m_disableAllSliders);
    EXPECT_EQ(errors(), "");
}

TEST_F(PaintGamePage, theRingIsRoundWhereTheSidesOfThePageAreCutOff) {
    open();
    View& screen = Director::get().view();
    screen.setFrameSize({600, 768});
    // The height fits at a scale of 1, so 600 of the 1024 units are visible and 212 are cut off at
    // each side. The ring has to lie inside what is left.
    screen.setDesignResolution(1024, 768, View::Policy::noBorder);
    turnTo("blank"), turnTo("page");
    choose("marker-blue"), choose("marker-color_brush");
    const Node& ring = *node("_colorRing");
    const Rect box = screen.toFrame(ring.parentToWorld() * ring.boundingBox());
    EXPECT_NEAR(box.width, box.height, 1);
    EXPECT_TRUE(box.minX() > 0 && box.maxX() < 600) << box.minX() << " " << box.maxX();
}

TEST_F(PaintGamePage, whatIsSeenIsSavedOnceAndPraisedOnlyThen) {
    open();
    drag(Point{400, 500}, Point{700, 500});
    // The fingers go from 100 apart to 200 apart, which should about double the zoom. The saved
    // picture must show this enlarged view and not the plain canvas.
    spreadTwoFingers();
    ASSERT_GT(node("_zoomObjectsLayer")->scale(), 1.5f);
    const Point seen = canvas().toWorld({700, 500});
    // The second request comes 0.4 seconds after the first, while that is still being carried out,
    // and must not make a second file.
    game().saveToGallery(), seconds(0.4), game().saveToGallery(), seconds(1);
    const std::vector saved(std::filesystem::directory_iterator(WUX::CMService::getStateDir() + "/album"),
                            {});
    ASSERT_EQ(saved.size(), 1u);
    std::filesystem::copy_file(saved[0].path(), folders / "content/saved.png");
    const Image album = Image::fromFile("saved.png");
    // Files count their rows from the top, hence 768 minus the height. Just past the end of the
    // stroke its round tip is still red, and 30 away there is nothing.
    EXPECT_EQ(album.pixel(int(seen.x) + 12, 768 - int(seen.y)), red);
    EXPECT_EQ(album.pixel(int(seen.x) + 30, 768 - int(seen.y)), Color4{});
    EXPECT_THAT(journal("message"), testing::ElementsAre(HasSubstr(" drawing was saved in the Photo Album")));

    // Forgets the earlier message and notification, so that what follows belongs to the save that
    // fails.
    forget();
    input("set album off");
    press("_saveMenuItem");
    EXPECT_EQ(posted("photoSavedToGallery"), 0);
    EXPECT_THAT(journal("message"), testing::ElementsAre(HasSubstr("could not be saved")));
}

TEST_F(PaintGamePage, itsOwnMusicPlaysWhileItsPageIsOpen) {
    const auto& music = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();
    for (const char* tune : {"game", "book"}) folders.writeSound("content/" + std::string(tune) + ".wav");
    writePicture("switch.png", 10, 10);
    configureGame(onlyRed + "<key>backgroundMusic</key><string>game.wav</string>");
    openPage(R"(<qzExternalGameLayer qzName="game" qzType="tinsora"/><qzLayer qzName="switch">
        <qzObject qzType="regularSprite" qzImage="switch.png"><qzActionsGroup qzTrigger="notification"
        qzNotificationIdentifyer="2101"><qzAction qzType="resumeBackgroundMusic"/></qzActionsGroup></qzObject></qzLayer>)",
             "<qzBackgroundMusicFile>book.wav</qzBackgroundMusicFile>");
    // The second visit shows that the game's tune is taken up again after the book's has come back
    // in between.
    for (int visit = 0; visit < 2; ++visit) {
        post("2101");
        EXPECT_THAT(music.backgroundMusicFile(), testing::EndsWith("game.wav"));
        turnTo("blank");
        EXPECT_THAT(music.backgroundMusicFile(), testing::EndsWith("book.wav"));
        turnTo("page");
    }
    // The layer goes but the page stays open, so the same notification must now resume the book's
    // tune.
    book().unloadLayer("game");
    post("2101");
    EXPECT_THAT(music.backgroundMusicFile(), testing::EndsWith("book.wav")) << "the game has gone";
    turnTo("blank");
    // With the music switched off, opening the page stays silent, but the game's tune must still
    // be remembered for the moment when it is resumed.
    WUX::CVarsContainer::instance().setVar("stopBackgroundMusic", 1);
    turnTo("page");
    EXPECT_FALSE(music.isBackgroundMusicPlaying()) << "the child has switched it off";
    post("2101");
    EXPECT_TRUE(music.isBackgroundMusicPlaying());
    EXPECT_THAT(music.backgroundMusicFile(), testing::EndsWith("game.wav"));
    EXPECT_THAT(journal("music").back(), testing::EndsWith("volume=1"));
}

TEST_F(PaintGamePage, closedEyesKeepTheirOwnSize) {
    writePicture("open.png", 60, 40), writePicture("closed.png", 50, 10);
    const Ptr<Node> eyes = BlinkingEyes::create("open.png", "closed.png");
    Director::get().runningScene()->addChild(eyes.get());
    std::set<float> heights;
    // The comma runs the insertion each time and lets the size decide: waiting ends when both
    // heights, 40 open and 10 closed, have been seen. The set sorts them, so 10 comes first below.
    waitUntil([&] { return heights.insert(eyes->contentSize().height), heights.size() == 2; });
    EXPECT_THAT(heights, testing::ElementsAre(10, 40));
}

TEST_F(PaintGamePage, photosBecomeTheBackground) {
    open();
    const auto background = [] { return canvas().getBackgroundImage().pixel(500, 400); };
    // Without a phone the request is cancelled a frame later, so the photo must come at once.
    const auto pick = [&](const char* button, uint32_t argb) {
        const Point where = place(button);
        // The touches are made by hand, a frame each, because the waits in choose would let the
        // request be cancelled before the answer.
        down(where.x, where.y), frame(), up(where.x, where.y), frame();
        answerWithPhoto(int(argb));
    };
    press("_backgroundsButtonMenuItem");
    EXPECT_FALSE(node("last_image_button"));
    choose("gallery_button");  // without a phone there is none
    EXPECT_EQ(std::exchange(results, ""), "pickImage=fail ");
    pick("camera_button", 0xff00ff00), frame();
    EXPECT_EQ(picture().pixel(500, 300), (Color4{0, 255, 0, 255})) << "the screen has closed at once";

    press("_backgroundsButtonMenuItem");
    pick("gallery_button", 0xff0000ff), seconds(1);
    // While the photo is being placed, two fingers belong to it, so the zoom of the canvas beneath
    // must stay at 1.
    spreadTwoFingers();
    EXPECT_EQ(node("_zoomObjectsLayer")->scale(), 1);
    tap(Point{512, 30}), seconds(1);  // the editor's "OK"
    EXPECT_EQ(results, "pickImage=success gallery=success ");
    EXPECT_EQ(Image::size("lastImageThumbnail.png"), (Size{180, 178}));

    press("_backgroundsButtonMenuItem"), choose("background-0");
    EXPECT_EQ(background().a, 0);
    press("_backgroundsButtonMenuItem");
    choose("last_image_button");
    EXPECT_EQ(background(), (Color4{0, 0, 255, 255}));
    chooseDrawing(3, 0);
    EXPECT_EQ(background().a, 0) << "a colour takes its place, also one among the drawings";
    press("_backgroundsButtonMenuItem"), choose("last_image_button");

    // The game is unloaded between the request and the answer. The white photo then finds nobody,
    // and the blue one stays.
    game().openGallery();
    book().unloadLayer("game");
    answerWithPhoto(-1), seconds(1);
    EXPECT_EQ(background(), (Color4{0, 0, 255, 255})) << "a game that has gone takes none";
    EXPECT_EQ(errors(), "");
}

}  // namespace
