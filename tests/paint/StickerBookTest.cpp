/*
 * Tests the sticker book on a real page, from picking up a sticker to saving and loading a whole
 * creation. open() writes small pictures in colours that can be told apart and builds a page with
 * the book on one layer and a helper object on another; tests post a notification, and the helper
 * makes the matching call. Fingers do the rest, and results are read from the engine, from the
 * window's pixels, from variables and from the saved files. Whether a sticker is held also shows
 * in the shared flag GestureListener::m_ignoreGestures, which has to be false again whenever a
 * sticker is let go or taken away.
 */
#include <filesystem>

#include "CVarsContainer.h"
#include "FindLayers.h"
#include "FullDisk.h"
#include "IContentController.h"
#include "MembersReport.h"
#include "QzScenes.h"
#include "RealBook.h"
#include "StickerBookMgr.h"

using namespace stage;
using qzServices::GestureListener;
using testing::HasSubstr;
namespace fs = std::filesystem;

namespace {

struct StickerBook : RealBook {
    static constexpr Color4 red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255},
        yellow{255, 255, 0, 255}, grey{90, 90, 90, 255};

    static std::string on(const std::string& notification, const std::string& actions) {
        return R"(<qzActionsGroup qzTrigger="notification" qzNotificationIdentifyer=")" + notification +
               "\">" + actions + "</qzActionsGroup>";
    }
    // The layer isn't loaded with the page, so it appears only when something asks for it.
    static std::string background(const std::string& layer, const std::string& image) {
        return R"(<qzLayer qzName=")" + layer +
               R"(" qzLoadAtInit="NO"><qzObject qzType="regularSprite" qzImage=")" + image +
               R"("><qzBasePosition x="50" y="50"/></qzObject></qzLayer>)";
    }

    // The bin is the lower left tenth. The object "helper" does what the notifications below ask for.
    void open(const std::string& attributes = "") {
        // Each picture has its own colour, so a single pixel tells which part of the page is on
        // top.
        writePicture("star.png", 100, 100, {128, 0, 0, 255});
        writePicture("hat.png", 60, 60, yellow);
        writePicture("dot.png", 10, 10, {});
        writePicture("day.png", 1024, 768, grey);
        writePicture("frame.png", 20, 700, green);
        for (const char* sound : {"pick", "stick", "bin", "twinkle"})
            folders.writeSound(std::string("content/") + sound + ".wav");
        const auto call = [](const std::string& function, const std::string& parameters = "") {
            return R"(<qzSequenceGroup><qzFunctionCall qzCall="book.)" + function + "\">" + parameters +
                   "</qzFunctionCall></qzSequenceGroup>";
        };
        openPage(
            background("day", "day.png") + background("customBackgroundlayer", "own/photo.png") +
            R"(<qzLayer qzName="sheet"><qzObject qzType="stickerBook" qzId="book" qzOpacity="0"
                qzTopLeftY="100" qzTopRightX="100" qzTopRightY="100" qzBottomRightX="100" qzStickerBarrierFriction="0"
                qzStickerPickSound="pick.wav" qzStickerReleaseSound="stick.wav" qzGarbageSound="bin.wav"
                qzDeletionAreaWidth="10" qzDeletionAreaHeight="10" qzDeletionAreaTouchMovedNotification="overBin"
                qzDeletionAreaTouchEndedNotification="binned" qzStickerPickedUpNotification="picked"
                qzStickerDroppedNotification="dropped" qzListenToPinchGesture="YES" qzListenToPanGesture="YES"
                qzListenToRotateGesture="YES" qzPanMinTouch="2" )" +
            attributes + R"(><qzImage/><qzImage>frame.png</qzImage><qzStickerFinalPosition x="25" y="50"/>
                <qzBackGroundLayerList>day</qzBackGroundLayerList><qzActionsGroup qzTrigger="automatic">)" +
            call("setStickerBookMode", "<qzIntValue>0</qzIntValue>") +
            call("setBrushImage", "<qzData>dot.png</qzData>") + R"(</qzActionsGroup></qzObject></qzLayer>
            <qzLayer qzName="tools"><qzObject qzType="regularSprite" qzId="helper" qzImage="dot.png">
                <qzBasePosition x="99" y="99"/>)" +
            on("star",
               call("addSticker", "<qzDataList>star.png</qzDataList><qzDataList>twinkle.wav</qzDataList>")) +
            on("draw", call("setStickerBookMode", "<qzIntValue>1</qzIntValue>")) +
            on("reset", call("reset")) + on("frame", call("setFrameImage", "<qzData>frame.png</qzData>")) +
            on("own", call("setActiveBackGroundLayer", "<qzDataList>customBackgroundlayer</qzDataList>")) +
            on("fun", R"(<qzAction qzType="startPhotoFun" qzPickImage="NO" qzNextSceneOnSuccess="page"
                    qzSourceLayer="#overlay" qzTargetSizeX="1024" qzTargetSizeY="768" qzTargetPercentageX="25"/>)") +
            on("save", R"(<qzAction qzType="saveLayer" qzLayerName="sheet" qzLoadIntoSceneId="1"/>)") +
            on("shelf", R"(<qzAction qzType="loadSavedLayer" qzImagesSelectionDialogImage="day.png"
                    qzImagesSelectionCloseButtonImage="dot.png"/>)") +
            R"(</qzObject></qzLayer><qzLayer qzName="costume"><qzObject qzType="regularSprite" qzImage="hat.png">
                <qzBasePosition x="90" y="90"/></qzObject></qzLayer>)");
        frames(2);
    }
    // The time has to cover what the call sets off. A new sticker needs more than 0.3 seconds to
    // arrive, so tests that touch it wait 0.6.
    void ask(const std::string& notification, double time = 0.1) { post(notification), seconds(time); }
    void photoFun(const std::string& overlay) {
        // The action in open() takes its source layer from this variable, so it must be set before
        // the notification is posted.
        WUX::CVarsContainer::instance().setVar("overlay", overlay, false);
        ask("fun", 2.5);
    }
    void loadOldest() {
        // The shelf has to be open before its first thumbnail can be tapped, and the creation is
        // there only after the wait that follows.
        ask("shelf", 1);
        tap("thumbnail0");
        seconds(3);
    }

    // The book has to be loaded, as the cast isn't checked. Fetch the engine again after a page
    // turn instead of keeping it.
    static StickerEngine& engine() { return static_cast<PaintMgr*>(node("book"))->stickerEngine(); }
    static Sprite& sticker(size_t index = 0) { return static_cast<Sprite&>(*engine().stickers().at(index)); }
    // The number is put behind five zeros, so this works for one digit only.
    std::string save(int number) const {
        return folders / ("documents/Saves/save00000" + std::to_string(number));
    }
};

TEST_F(StickerBook, aStickerFliesInGlowsFollowsTheFingerAndIsThrownAway) {
    open();
    ask("star", 0.3);
    tap(sticker().position());
    EXPECT_EQ(posted("picked"), 0) << "while it flies";
    seconds(0.3);
    // A quarter of 1024 and half of 768, the final position set in open().
    EXPECT_EQ(sticker().position(), (Point{256, 384}));
    EXPECT_EQ(var("book_stickersCounter"), "1");

    down(250, 380), frame();
    // The finger moves by 10, and a hundredth of 1024 is 10.24, so this is still a press and not a
    // drag.
    move(260, 380), frame();  // less than a hundredth of the window
    EXPECT_EQ(sticker().position(), (Point{256, 384}));
    const Image glowing = picture();
    EXPECT_GE(glowing.pixel(256, 384).g, 32);
    // The sticker is 100 wide and begins at x 206, so 205 is background that only the glow can
    // brighten.
    EXPECT_GT(glowing.pixel(205, 384).g, grey.g + 20) << "just outside it";
    up(250, 380), frame();
    EXPECT_EQ(colorAt(256, 384), (Color4{128, 0, 0, 255}));
    EXPECT_EQ(played("twinkle"), 1);

    drag(Point{256, 384}, Point{1020, 400});
    // The sticker is held back by half its width: 1024 - 50 = 974. The height of 400 is free, so
    // it follows the finger there.
    EXPECT_EQ(sticker().position(), (Point{974, 400})) << "inside the corners";
    // Dragged to the right it is mirrored, and dragged back to the left it is not.
    EXPECT_TRUE(sticker().flipX());
    // Two presses have ended by now, but the first one never moved the sticker and made no such
    // sound.
    EXPECT_EQ(played("stick.wav"), 1);

    down(974, 400), frame();
    move(50, 50), frame();
    // The bin is about 102 x 77 pixels, so (50, 50) is inside it, and the sticker darkens before
    // it is let go.
    EXPECT_EQ(sticker().color(), (Color3{40, 40, 40}));
    EXPECT_FALSE(sticker().flipX());
    up(50, 50), frame();
    EXPECT_EQ(var("book_stickersCounter"), "0");
    ask("save");  // while it shrinks
    // The sticker is still in the engine's list while it shrinks, but it no longer counts and must
    // not be saved. If the file is missing, the replacement text contains the tag, so the check
    // fails instead of passing by accident.
    EXPECT_THAT(readFile(save(1) + "/stickerbook.xml").value_or("<sticker>"), Not(HasSubstr("<sticker>")));
    seconds(0.5);
    EXPECT_TRUE(engine().stickers().empty());
    EXPECT_EQ((std::vector{posted("picked"), posted("dropped"), posted("overBin"), posted("binned"),
                           played("bin.wav")}),
              (std::vector{3, 3, 1, 1, 1}));
    EXPECT_EQ(errors(), "");
}

TEST_F(StickerBook, aSecondFingerPinchesAndTurnsTheStickerWhereItIs) {
    open();
    ask("star", 0.6);
    down(256, 384), frame();
    move(456, 384), frame();
    down(556, 384, 2), frame();
    for (float step = 1; step <= 30; ++step) {  // about their middle
        // Half the distance between the fingers grows from 50 to 170 while the line between them
        // turns by 1.5 radians, about 86 degrees. That asks for 3.4 times the size, of which 2 is
        // allowed.
        const Point arm = Point{50 + 4 * step, 0}.turned({}, step * 0.05f);
        move(506 - arm.x, 384 - arm.y, 1), move(506 + arm.x, 384 + arm.y, 2), frame();
    }
    up(520, 550, 2), frame();
    // The fingers turn about x 506, but the sticker keeps its own place.
    EXPECT_EQ(sticker().position(), (Point{456, 384}));
    EXPECT_EQ(sticker().scale(), 2) << "at most";
    EXPECT_NEAR(std::abs(sticker().rotation()), 75, 12);
    EXPECT_EQ(engine().scale(), 1);
    // The first finger still holds the sticker, so the book must go on ignoring gestures until
    // that one lifts as well.
    EXPECT_TRUE(GestureListener::m_ignoreGestures);
    up(456, 384, 1), frame();
    EXPECT_FALSE(GestureListener::m_ignoreGestures);

    input("pinch 800 600 2");
    EXPECT_EQ(engine().scale(), 2) << "without a sticker, the whole book";
}

TEST_F(StickerBook, twoFingersPanAsFarAsTheyGoWhereThePageIsScaled) {
    open();
    ask("star", 0.6);
    // With the page at 0.8, a way that isn't converted to the book's own coordinates would come
    // out as 48 instead of 60.
    node("book")->parent()->setScale(0.8f);
    // Moves two fingers up by 120 and returns how far the sticker rose in the window during the
    // second half. The first half is left out, so a slow start of the gesture doesn't matter. When
    // the fingers are away from the sticker, it rises with the book that carries it.
    const auto panFrom = [&](Point first) {
        const Point second = first + Point{60, 0}, way{0, 120};
        down(first.x, first.y, 1), frame(), down(second.x, second.y, 2), frame();
        Point began, seen;
        for (float step = 1; step <= 20; ++step) {
            const Point moved = way * (step / 20);
            move(first.x, first.y + moved.y, 1), move(second.x, second.y + moved.y, 2), frame();
            seen = engine().toWorld(engine().stickers().back()->position());
            if (step == 10) began = seen;
        }
        up(first.x, first.y + way.y, 1), up(second.x, second.y + way.y, 2), frame();
        return seen.y - began.y;
    };
    EXPECT_NEAR(panFrom(engine().toWorld(sticker().position())), 60, 1) << "the sticker";
    engine().setScale(2);
    EXPECT_NEAR(panFrom({700, 300}), 60, 1) << "the zoomed book";
}

TEST_F(StickerBook, whateverTakesAHeldStickerAwayGivesGesturesBack) {
    open(R"(qzDisableGestureOnCanvas="YES")");
    input("pinch 800 600 2");
    // Gestures on the book are switched off by the attribute, so the pinch changes nothing.
    EXPECT_EQ(engine().scale(), 1);
    for (const std::string end : {"reset", "draw", "page"}) {
        // Going away and back gives a new book, so the counter starts at 0 for each way to end.
        turnTo("blank"), turnTo("page");
        ask("star", 0.6);
        down(256, 384), frame();
        ASSERT_TRUE(GestureListener::m_ignoreGestures) << end;
        end == "page" ? turnTo("blank") : ask(end);
        // The flag is shared by all listeners. If it stayed set, gestures would be ignored on
        // later pages too.
        EXPECT_FALSE(GestureListener::m_ignoreGestures) << end;
        // Changing to drawing only takes the sticker out of the hand; the other two remove it.
        EXPECT_EQ(var("book_stickersCounter"), end == "draw" ? "1" : "0");
        // The finger lifts after its sticker was taken from it, which must do no harm.
        up(300, 384), frame();
    }
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(StickerBook, whoeverHearsOfAStickerMayUnloadTheBook) {
    open();
    for (const char* notification : {"picked", "overBin", "binned", "dropped"}) {
        ask("star", 0.6);
        WUX::GameScope listener;
        // The layer goes while the book is still in the middle of handling the touch that posted
        // the notification. After posting, the book must not rely on itself still being there.
        listener.observe(notification, [this] { book().unloadLayer("sheet"); });
        // One drag into the bin posts all four notifications, so each pass meets its own one on
        // the way.
        drag(Point{256, 384}, Point{50, 50});
        // The layer is loaded again below, so the next pass begins with a new book.
        EXPECT_FALSE(node("book")) << notification;
        EXPECT_FALSE(GestureListener::m_ignoreGestures) << notification;
        book().loadLayer("sheet");
        frames(3);
    }
}

TEST_F(StickerBook, oneFingerDrawsOnceItMovesAndTwoDoNot) {
    open();
    const auto painted = [](int x, int y) {
        return engine().getPaintEngine()->getPaintedImage().pixel(x, y).a > 0;
    };
    drag(Point{100, 600}, Point{200, 600});
    EXPECT_FALSE(painted(150, 600)) << "in sticker mode";
    ask("draw");
    down(100, 500), frame();
    // A finger that only rests doesn't paint yet; it might be the first of two.
    EXPECT_FALSE(painted(100, 500));
    move(200, 500), frame();
    EXPECT_TRUE(painted(150, 500));
    down(300, 300, 2), frame();
    move(200, 400), frame();
    // Had the first finger gone on drawing, its line from (200, 500) to (200, 400) would pass
    // through this point.
    EXPECT_FALSE(painted(200, 450));
    up(200, 400), frame(), up(300, 300, 2), frame();
    EXPECT_FALSE(painted(200, 400) || painted(300, 300)) << "nor when they lift";
    // Once both fingers are up, a single one draws again.
    drag(Point{100, 200}, Point{200, 200});
    EXPECT_TRUE(painted(150, 200));
}

TEST_F(StickerBook, aCreationComesBackWholeHoweverOftenItIsSaved) {
    open();
    photoFun("nothing");
    EXPECT_EQ(var("book_stickersCounter"), "0") << "without an overlay";
    photoFun("costume");
    fs::create_directories(folders / "documents/own");
    const auto takePhoto = [&](Color4 color) {
        // Writes a page-sized picture over the photo that the own background layer shows.
        writePicture("taken.png", 1024, 768, color);
        WUX::CMService::copyFile(folders / "content/taken.png", folders / "documents/own/photo.png", true);
    };
    takePhoto(blue);
    ask("own");
    ask("star", 0.6);
    ask("draw");
    drag(Point{100, 600}, Point{200, 600});
    const auto expectAll = [&](const char* when) {
        SCOPED_TRACE(when);
        const Image all = picture();
        EXPECT_EQ(all.pixel(50, 50), blue);
        // The drag was at y 600 counted from the bottom, while rows of the picture count from the
        // top.
        EXPECT_EQ(all.pixel(150, 767 - 600), red);
        EXPECT_EQ(all.pixel(512, 384), green);
        EXPECT_EQ(all.pixel(256, 384), (Color4{128, 0, 0, 255}));
        EXPECT_EQ(all.pixel(768, 384), yellow);
        EXPECT_EQ(var("book_stickersCounter"), "2");
    };
    // The second save starts from a book that has just been saved, so it must not lose or move
    // anything.
    ask("save"), ask("save");
    input("graphicslost");
    expectAll("after saving");

    // The photo file is replaced before loading. The creation must still show blue, so it needs
    // its own copy of the photo.
    takePhoto(grey);
    restart();
    turnTo("page");
    loadOldest();
    expectAll("after a restart");

    forget();
    tap(Point{768, 384});  // the photo sticker comes to the front
    EXPECT_EQ(posted("picked"), 1);
    ask("save");
    // The third save must not depend on pictures in the folders of the first two, so these are
    // deleted before it is loaded.
    fs::remove_all(save(1)), fs::remove_all(save(2)), fileChanged("");
    ask("reset", 1);
    // The reset takes the frame and stickers away but leaves the background, so the middle of the
    // page is blue.
    EXPECT_EQ(colorAt(512, 384), blue);
    // Grey again takes the place of the blue photo, so blue can come only from the third save.
    takePhoto(grey);
    loadOldest();
    expectAll("without the older ones");
    // The hat is 60 wide and the star 100. The hat was tapped to the front, so it must come back
    // as the second sticker.
    EXPECT_EQ(sticker(1).contentSize().width, 60);
    // Paths are saved without the folder that the test runs in, so a creation still loads when
    // that folder is another one.
    EXPECT_THAT(*readFile(save(3) + "/stickerbook.xml"), Not(HasSubstr(folders / "")));

    turnTo("blank"), turnTo("page");
    EXPECT_EQ(var("book_stickersCounter"), "0") << "a creation is loaded once";
}

TEST_F(StickerBook, aSaveThatCannotWriteItsPicturesLeavesNoHalfCreation) {
    open();
    ask("save");
    // The next folder is in the way of a picture as soon as it is there.
    const auto blocked = std::make_shared<std::string>(save(2));
    // The listener can be called after this test has ended. It holds only a weak pointer, which is
    // empty by then, so it stops doing anything. While the test runs, it puts a folder with
    // something in it where the new picture has to be written.
    onFileChanged([folder = std::weak_ptr(blocked)](const std::string&) {
        if (const auto path = folder.lock(); path && fs::exists(*path))
            fs::create_directories(*path + "/.canvas.new.png/x");
    });
    ask("save");
    EXPECT_THAT(errors(), HasSubstr("saveLayer action failed"));
    // The failed save removes its whole folder, while the first creation stays complete.
    EXPECT_FALSE(fs::exists(save(2)));
    EXPECT_TRUE(fs::exists(save(1) + "/canvas.png"));
}

TEST_F(StickerBook, theLastSaveCountsUntilTheNextIsComplete) {
    open();
    photoFun("costume");
    const std::string folder = folders / "documents/design", file = folder + "/stickerbook.xml";
    fs::create_directories(folder);
    const auto save = [&] { return static_cast<QzStickerBook*>(object("book"))->saveStickerBook(file); };
    ASSERT_TRUE(save());
    const auto saved = filesBelow(folder);
    EXPECT_EQ(saved.size(), 3u);

    // The new line makes the second save differ from the first.
    ask("draw");
    drag(Point{100, 600}, Point{200, 600});
    // The xml file is written after the pictures, so here the new pictures exist already when the
    // save fails. They have to be cleared away and the old ones kept.
    fs::create_directories(folder + "/.stickerbook.new.xml/x");  // in the way of the last file
    EXPECT_FALSE(save());
    // The obstacle is taken away before comparing, as it doesn't belong to the save.
    fs::remove_all(folder + "/.stickerbook.new.xml");
    EXPECT_EQ(filesBelow(folder), saved);
    EXPECT_TRUE(save());
    EXPECT_EQ(filesBelow(folder).size(), 3u) << "without the old pictures";
    EXPECT_NE(filesBelow(folder), saved);
}

TEST_F(StickerBook, aFileIsReadAsFarAsItMakesSense) {
    // The picture does exist in the state folder, so if it isn't used, the reason is the path that
    // leads out of the content folder.
    writePicture("secret.png", 5, 5);
    fs::copy(folders / "content/secret.png", folders / "state/secret.png",
             fs::copy_options::overwrite_existing);
    folders.write("content/start.xml", R"(<root><root>
        <customBackground>../state/secret.png</customBackground><backgroundlayer>customBackgroundlayer</backgroundlayer>
        <frame/><canvas>gone.png</canvas><sticker><image>../state/secret.png</image></sticker></root>
        <sticker><image>star.png</image><flipX>1.0</flipX><positionX>1.5e+02</positionX><positionY>far</positionY>
            <rotate>30</rotate><scaleX>2</scaleX><scaleY/><colour/></sticker></root>)");
    open(R"(qzXmlPath="start.xml" qzEnablePaint="NO")");
    // One of the two stickers remains; the one whose picture lies outside is dropped.
    ASSERT_EQ(engine().stickers().size(), 1u);
    EXPECT_TRUE(sticker().flipX());
    // 1.5e+02 is read as 150. The word far and the empty scaleY become 0 and don't stop the rest
    // of the sticker from being read.
    EXPECT_EQ((std::vector{sticker().position().x, sticker().position().y, sticker().rotation(),
                           sticker().scaleX(), sticker().scaleY()}),
              (std::vector<float>{150, 0, 30, 2, 0}));
    EXPECT_FALSE(fs::exists(folders / "documents/own/photo.png"));
    EXPECT_THAT(errors(), testing::AllOf(HasSubstr("position y wrong value."), HasSubstr("unknown value.")));

    for (const bool shown : {false, true, false}) {  // the script's call toggles the frame
        // The file's empty frame entry leaves the book without a frame. Each call then changes it,
        // so the checks go from none to shown and back to none.
        EXPECT_EQ(engine().frameImagePath().empty(), !shown);
        ask("frame");
    }
}

TEST_F(StickerBook, stickersMoveWithASavedPaintingButNotWithAnAuthorsSmallPicture) {
    open();
    writePicture("upright.png", 600, 768);
    // The saved x is 150 in each case. The content picture of 100 x 100 leaves it alone; the one
    // of 600 x 768, as high as the page, is centred and moves it by 212 to 362. In the documents
    // folder even the small picture moves it, by 462 to 612.
    const struct {
        const char *folder, *canvas;
        float x;
    } cases[]{{"content", "star.png", 150},
              {"content", "upright.png", 150 + (1024 - 600) / 2},
              {"documents", "star.png", 150 + (1024 - 100) / 2}};
    for (const auto& [folder, canvas, x] : cases) {
        // A file in documents is taken before one of the same name in content. It stays there once
        // written, so that case has to be the last.
        folders.write(
            std::string(folder) + "/start.xml",
            "<root><canvas>" + std::string(canvas) +
                "</canvas><sticker><image>hat.png</image><positionX>150</positionX></sticker></root>");
        static_cast<QzStickerBook*>(object("book"))->xmlPath.setString("start.xml");
        // The book reads its file when the page opens, so the new path needs a page turn to take
        // effect.
        turnTo("blank"), turnTo("page");
        EXPECT_EQ(sticker().position().x, x) << folder << ": " << canvas;
    }
}

TEST_F(StickerBook, aMissingOrBrokenFileLeavesAnEmptyBookThatWorks) {
    folders.write("content/broken.xml", "<root><sticker>");
    folders.write(
        "content/older.xml",
        "<root><backgroundlayer>attic</backgroundlayer><backgroundlayer>day</backgroundlayer></root>");
    open();
    for (const auto& [name, error] : {std::pair("gone.xml", "restoreFromXml Failed"),
                                      {"broken.xml", "restoreFromXml Failed"},
                                      {"older.xml", "There is no background layer attic"}}) {
        forget();
        static_cast<QzStickerBook*>(object("book"))->xmlPath.setString(name);
        turnTo("blank"), turnTo("page");
        EXPECT_THAT(errors(), HasSubstr(error)) << name;
        ask("star");
        EXPECT_EQ(var("book_stickersCounter"), "1");
        // Whatever was wrong with the file, the book ends up with day, the one background on its
        // list.
        EXPECT_TRUE(book().checkIfLayerIsLoaded("day"));
    }
}

TEST_F(StickerBook, theReferenceListsItsFunctions) {
    const std::string reference = CCreativeStructHelper::membersReport();
    // If the entry is missing, find returns npos and substr throws, so the test fails instead of
    // searching an empty text. The spelling of the expected words is that of the report itself.
    EXPECT_THAT(reference.substr(reference.find("id=\"Objects.stickerBook\"")),
                testing::AllOf(HasSubstr("<td>addSticker</td><td>qzData (Sticker image path)"),
                               HasSubstr("<td>setBrushColor</td><td>qzRedPercentage defualt")));
}

}  // namespace
