/*
 * Drives a whole book from outside: a page is built from XML or opened as a playground, then
 * notifications, taps, drags and passing time act on it, and the outcome is judged by pixels,
 * places of nodes, posted notifications and errors. Turning away and back shows what a second
 * visit keeps and what it resets. Counts of posted notifications add up until forget() clears
 * them, so a later expectation includes what came before. Points count y from the bottom of a page
 * of 1024 by 768, rows of a picture count from the top, and positions in the XML are percentages.
 */
#include "CVarsContainer.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "Label.h"
#include "PixelAwareBaseSprite.h"
#include "ProgressTimer.h"
#include "QzTransformableObject.h"
#include "RealBook.h"
#include "RecordXml.h"
#include "Touch.h"
#include "TransformationControllerNode.h"

namespace {

using namespace stage;
using testing::ElementsAre;
using testing::HasSubstr;

struct SpecialObject : RealBook {
    SpecialObject() { writePicture("ball.png", 40, 40); }
    // The second argument is XML for the settings of the book as a whole, not of the page, such as
    // the selection time or the achievements dialogs.
    void open(const std::string& objects, const std::string& ofBook = "") {
        openPage("<qzLayer qzName='things'>" + objects + "</qzLayer>", ofBook);
    }
    // Look nodes and objects up again afterwards instead of keeping pointers: the page is left and
    // entered anew, and fired cannonballs, for one, are no longer among the children of the layer.
    void visitAgain() { turnTo("blank"), turnTo("page"); }
    static QzLayer* layer(const std::string& name = "things") {
        return CCreativeStructHelper::getLayer(CCreativeStructHelper::getCurrentScene(), name);
    }
    bool isShown(const std::string& name) const { return book().checkIfLayerIsLoaded(name); }
    // The action is pasted in front of "/>", so it should be just a type with attributes. An
    // action with child elements has to be closed by the caller, who then leaves a further one
    // open for this ending, as the gallery test does.
    static std::string on(const std::string& notification, const std::string& action) {
        return "<qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='" + notification +
               "'><qzAction " + action + "/></qzActionsGroup>";
    }
};

TEST_F(SpecialObject, withoutASelectionTimeNothingIsMarkedWhenThePageOpens) {
    const std::string sticker =
        "<qzObject qzType='transformable' qzId='sticker' qzImage='ball.png'><qzBasePosition x='50' "
        "y='50'/></qzObject>";
    open(sticker, "<qzTransformableSelectionTime>0</qzTransformableSelectionTime>");
    const Image quiet = picture();
    // A drag that ends where it began is a still finger in the middle of the sticker.
    drag(Point{512, 384}, Point{512, 384});
    EXPECT_NE(picture().bytes(), quiet.bytes()) << "a finger marks it";
    int marked = 0;
    // The ball is 40 wide and covers 492 to 532, so columns 470 to 489 lie just beside it, where
    // the ring would show on the black page. The picture from before the touch is the one
    // examined.
    for (int x = 470; x < 490; ++x) marked += quiet.pixel(x, 384) != Color4{0, 0, 0, 255};
    EXPECT_EQ(marked, 0);
}

TEST_F(SpecialObject, theRingOfATransformableHasTheColourOfTheBook) {
    open(
        "<qzObject qzType='transformable' qzId='sticker' qzImage='ball.png'><qzBasePosition x='50' y='50'/>"
        "</qzObject>");
    QzScenes& settings = *book().getScenes();
    // Both 40 percent and 0.4 give 0.4 * 255 = 102. The third case mixes the scales: red is given
    // as 100, yet an alpha of 1 still comes out as 255.
    const struct {
        QZColor4 given;
        Color4 shown;
    } cases[]{{{100, 40, 0, 100}, {255, 102, 0, 255}},  // percent
              {{1, 0.4f, 0, 1}, {255, 102, 0, 255}},    // or parts of 1, as the default
              {{100, 40, 0, 1}, {255, 102, 0, 255}}};
    for (const auto& [given, shown] : cases) {
        settings.transformablesLineColor.setColor(given);
        // The colour is changed first, then the page is entered again, so the ring that the tap
        // brings up belongs to a sticker set up under the new setting.
        visitAgain();
        tap("sticker");
        const Image all = picture();
        int marked = 0;
        for (int x = 470; x < 512; ++x) marked += all.pixel(x, 384) == shown;
        EXPECT_GT(marked, 2) << given.r << " " << given.a;
    }
}

TEST_F(SpecialObject, aCountdownPausesAndExpiresOnce) {
    open(R"(<qzObject qzType="timer" qzIsInfinite="NO" qzIsCountdown="YES" qzTotalDuration="3"
        qzStartNotificationId="start" qzStopNotificationId="stop" qzRestartNotificationId="restart"
        qzTickNotificationId="tick" qzTimeExpendedNotificationId="over"/>)");
    // Returns what the timer shows once the given time has passed after the notification.
    const auto after = [&](const char* notification, double time) {
        post(notification), seconds(time);
        return var("currentTimer");
    };
    // One full second of the 1.5 has ticked away, which leaves 3 - 1 = 2; the half second is not
    // shown.
    EXPECT_EQ(after("start", 1.5), "2");
    EXPECT_EQ(after("stop", 5), "2");
    // The half second from before the pause counts on: 0.5 + 0.7 = 1.2 s makes another tick. Were
    // it dropped, 0.7 s alone would leave the display at 2.
    EXPECT_EQ(after("start", 0.7), "1");
    EXPECT_EQ(posted("over"), 0);
    // Far more time passes than is left, yet the display stops at 0, with three ticks in all and
    // one expiry.
    EXPECT_EQ(after("start", 5), "0");
    EXPECT_EQ(posted("tick"), 3);
    EXPECT_EQ(posted("over"), 1);
    // A start after the expiry begins again at 3, and 2.1 s take two ticks from it.
    EXPECT_EQ(after("start", 2.1), "1");
    after("stop", 1);
    // A restart goes back to the full 3 even from a pause at 1, so after one tick 2 is shown.
    EXPECT_EQ(after("restart", 1.1), "2");
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(SpecialObject, progressViewsShowTheirPartOfThePicture) {
    // Which of the lower left, lower right, upper left and upper right quarter is seen at 50 percent.
    const std::pair<std::string, std::string> styles[]{{"Clockwise", ".x.x"},   {"Counterclockwise", "x.x."},
                                                       {"LeftToRight", "x.x."}, {"RightToLeft", ".x.x"},
                                                       {"BottomUp", "xx.."},    {"TopDown", "..xx"}};
    std::string views;
    // The step comes before the use, so the six views stand at 20, 30 and so on up to 70 percent
    // of the width, about 102 points apart and clear of each other.
    for (int x = 10; const auto& [style, seen] : styles)
        views += "<qzObject qzType='progress' qzImage='ball.png' qzStartingPercentage='50' qzId='" + style +
                 "' qzProgressStyle='" + style + "'><qzBasePosition y='50' x='" + std::to_string(x += 10) +
                 "'/></qzObject>";
    open(views);
    const Image page = picture();
    for (const auto& [style, expected] : styles) {
        std::string seen;
        // Row 394 is below the middle at 384, as picture rows grow downwards. An offset of 10 is
        // the middle of a quarter, whose side is 20, so the edge of the visible part is never
        // sampled.
        for (const int y : {394, 374})
            for (const int x : {-10, 10})
                seen += page.pixel(int(place(style).x) + x, y) == Color4{255, 0, 0, 255} ? 'x' : '.';
        EXPECT_EQ(seen, expected) << style;
    }
}

TEST_F(SpecialObject, aCannonEmptiesItsMagazineOncePerVisit) {
    open(R"(<qzObject qzType="regularSprite" qzId="shot" qzImage="ball.png"/>
        <qzObject qzType="cannon" qzCannonballId="shot" qzMagazineSize="3" qzRotationCoefficient="50" qzMinElevationAngle="90"
            qzMaxElevationAngle="90" qzMinMuzzleVelocity="3" qzMaxMuzzleVelocity="3" qzStartFireNotificationId="fire"
            qzStopFireNotificationId="stop"><qzBasePosition x="50" y="50"/></qzObject>
        <qzObject qzType="cannon" qzCannonballId="nothing" qzStartFireNotificationId="misfire"/>)");
    // The three objects of the XML are taken off, which leaves the cannonballs. The layer is
    // looked up at each call, so this still works after the page was turned.
    const auto balls = [] { return layer()->m_childObjects.size() - 3; };
    post("fire"), frames(4);
    // A new ball is appended to the children, so the last one is the ball just fired. It left the
    // cannon at a height of 384.
    const Node& ball = *layer()->m_childObjects.back()->getEngineNode();
    EXPECT_GT(ball.position().y, 400);
    EXPECT_LT(ball.rotation(), 0) << "pushed up on its right side";
    seconds(1.5);
    EXPECT_EQ(balls(), 2u);
    // A second "fire" doesn't refill the magazine: two balls are out, and in 3 s just the third
    // follows.
    post("fire"), seconds(3);
    EXPECT_EQ(balls(), 3u);

    visitAgain();
    EXPECT_EQ(balls(), 0u);
    // The first "fire" yields the one ball. Stopping and firing again brings no further one within
    // 0.8 s.
    for (const char* notification : {"fire", "stop", "fire"}) post(notification), seconds(0.8);
    EXPECT_EQ(balls(), 1u);
    visitAgain();
    // The page has been entered again and the cannon is firing when the errors are read, so
    // turning the page in between must not have caused any.
    post("fire"), frames(2);
    EXPECT_EQ(errors(), "");
    // The cannonball of the second cannon doesn't exist. That is reported when it fires, not when
    // the page opens, as the empty errors just before show.
    post("misfire"), frames(2);
    EXPECT_THAT(errors(), HasSubstr("no cannonball nothing"));
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(SpecialObject, throwsHitOnlyWhatIsDrawn) {
    Image disc(200, 200);
    // A new image is transparent, and just the pixels within 70 of the middle are drawn. The
    // corners of the square of 200 by 200 therefore belong to the picture but show nothing.
    for (int y = 0; y < 200; ++y)
        for (int x = 0; x < 200; ++x)
            if (std::hypot(x - 100, y - 100) < 70) disc.setPixel(x, y, {});
    disc.save(folders / "content/disc.png");
    // The least and the greatest impact height are equal, which fixes where the throw ends.
    const auto ball = [](const char* id, const char* x, const std::string& height) {
        return std::string(
                   "<qzObject qzType='tossableObject' qzImage='ball.png' qzTossDuration='0.5' qzId='") +
               id + "' qzMinImpactHeight='" + height + "' qzMaxImpactHeight='" + height +
               "' qzStartNotification='start' qzEndNotification='end' qzHitNotification='hit' "
               "qzMissNotification='miss'"
               " qzNoTossNotification='no'><qzBasePosition y='10' x='" +
               x + "'/></qzObject>";
    };
    // Two targets lie exactly on each other, yet one throw must report one hit. The corner ball
    // comes down about 82 to the right of and 77 above their middle: inside the square, but some
    // 112 from the middle and so outside the disc.
    open(
        "<qzObject qzType='target' qzImage='disc.png'><qzBasePosition x='50' y='50'/></qzObject>"
        "<qzObject qzType='target' qzImage='disc.png'><qzBasePosition x='50' y='50'/></qzObject>" +
        ball("middle", "50", "50") + ball("corner", "58", "60"));
    // Lists each name as often as it was posted, in the order of the list below and not in the
    // order of arrival. Names that stayed silent are missing from the result.
    const auto flick = [&](const char* id, float way, double time) {
        forget();
        drag(place(id), place(id) + Point{0, way}, time);
        seconds(1);
        std::string heard;
        for (const char* name :
             {"start", "end", "hit", "tossingEngineMoveHit", "miss", "tossingEngineMoveMiss", "no"})
            for (int i = posted(name); i > 0; --i) heard += name + std::string(" ");
        return heard;
    };
    // The page is also turned after the second round, so the throw after the loop starts with a
    // ball back in its place.
    for (int visit = 0; visit < 2; ++visit, visitAgain()) {
        // Neither 100 in 0.8 s, which is too slow, nor a quick flick downwards is a throw. The
        // same 100 in 0.2 s is one.
        EXPECT_EQ(flick("middle", 100, 0.8), "no ");
        EXPECT_EQ(flick("middle", -50, 0.1), "no ");
        EXPECT_EQ(flick("middle", 100, 0.2), "start end hit tossingEngineMoveHit ");
        // The ball stays where it struck, at 50 percent of the width and of the height.
        EXPECT_EQ(place("middle"), Point(512, 384));
        EXPECT_EQ(flick("corner", 100, 0.2), "start end miss tossingEngineMoveMiss ");
    }
    // The toss lasts 0.5 s, so the page is examined while the ball is still flying.
    drag(place("middle"), Point{512, 300}, 0.1);
    EXPECT_TRUE(leavesNothingBehind()) << "in mid-air";
}

TEST_F(SpecialObject, pixelsAreReadWithTheRowLengthOfTheirFile) {
    Image wide(60, 40);
    // An alpha of 1 out of 255 is the least that can count as not transparent.
    wide.setPixel(10, 30, {0, 0, 0, 1});
    wide.save(folders / "content/wide.png");
    open("");
    auto* sprite = PixelAwareBaseSprite::create("ball.png");
    // With the anchor at the lower left corner and no position set, the sprite covers 0 to 40 both
    // ways from the corner of the page.
    sprite->setAnchor({});
    // A touch counts y from the top, so 767.5 is the lowest row of the page and of the sprite.
    EXPECT_EQ(sprite->getColorOfTouch(Touch(0, {0.5f, 767.5f})), Color4(255, 0, 0, 255));
    // The rows of this file are 60 long while the sprite is 40 wide. Reading with the width of the
    // sprite would look up the wrong pixel.
    sprite->generatePixelMapFromFile("wide.png");
    // Row 30 from the top is row 40 - 1 - 30 = 9 from the bottom, and its middle is at 9.5. The
    // neighbour one column on must stay transparent.
    EXPECT_TRUE(sprite->isNonTransparentPixel(10.5f, 9.5f));
    EXPECT_FALSE(sprite->isNonTransparentPixel(11.5f, 9.5f));
}

TEST_F(SpecialObject, aTransformableIsTurnedScaledSavedAndThrownAway) {
    writePicture("frog.png", 100, 100);
    openPage(R"(<qzLayer qzName="things"><qzObject qzType="transformable" qzId="frog" qzImage="frog.png">
            <qzBasePosition x="25" y="50"/><qzActionsGroup><qzAction qzType="sendNotification" qzNotificationIdentifyer="own"/></qzActionsGroup>
        </qzObject><qzObject qzType="transformable" qzId="ball" qzImage="ball.png"><qzBasePosition x="50" y="10"/></qzObject></qzLayer>)",
             "", "qzTransformablesKillingZoneWidth='10' qzTransformablesKillingZoneHeight='10'");
    // The cast relies on the controller being the last child of the node, so a child added after
    // it would break this.
    const auto isMarked = [](const char* id) {
        return static_cast<TransformationControllerNode&>(*node(id)->children().back()).isSelected();
    };
    // The frog starts at 25 and 50 percent, which is (256, 384). Dragging it both moves and marks
    // it, and lifts it above the ball.
    drag(Point{256, 384}, Point{512, 384});
    EXPECT_TRUE(isMarked("frog") && !isMarked("ball"));
    EXPECT_GT(node("frog")->zOrder(), node("ball")->zOrder());
    // Seen from the middle of the frog the finger goes from 60 to the right to 120 straight up: a
    // quarter turn to the left, hence -90, and twice the distance, hence a scale of 2.
    drag(Point{572, 384}, Point{512, 504});
    EXPECT_NEAR(node("frog")->rotation(), -90, 0.1);
    EXPECT_NEAR(node("frog")->scale(), 2, 0.01);
    // The distance grows from 120 to 376, which would give a scale above 6 without the limit.
    drag(Point{512, 504}, Point{512, 760});
    EXPECT_NEAR(node("frog")->scale(), 2.9, 0.1) << "the book's limit is 3";
    seconds(5.1);
    EXPECT_FALSE(isMarked("frog"));
    // The frog's own action has not been set off by being dragged, turned and scaled.
    EXPECT_EQ(posted("own"), 0);

    visitAgain();
    EXPECT_EQ(place("frog"), Point(512, 384));
    EXPECT_NEAR(node("frog")->rotation(), -90, 0.1);
    // The copy starts without children, and what it writes must still equal what the original
    // writes, actions included.
    const auto copy = object("frog")->clone();
    EXPECT_TRUE(copy->m_children.empty());
    EXPECT_THAT(written(*copy), HasSubstr("own"));
    EXPECT_EQ(written(*copy), written(*object("frog")));

    // (50, 50) is within 10 percent of both the width and the height, that is 102 by 77, so the
    // ball is thrown away and the frog alone is left.
    drag(place("ball"), Point{50, 50});
    EXPECT_EQ(layer()->m_childObjects.size(), 1u);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(SpecialObject, aSelectionDialogOffersWhatIsNotFilteredOut) {
    std::string items;
    for (int i = 1; i <= 19; ++i)
        items += "<qzObject qzType='regularSprite' qzImage='ball.png' qzId='" + std::to_string(i) + "'>" +
                 on("never",
                    "qzType='sendNotification' qzNotificationIdentifyer='chosen" + std::to_string(i) + "'") +
                 "</qzObject>";
    // The second filter refers to this variable and uses its whole part: 3.7 hides item 3, not 4.
    // With 2 hidden as well, the dialog offers 1, 4, 5 and so on up to 19, which makes 17 items.
    WUX::CVarsContainer::instance().setVar("hidden", 3.7f);
    openPage("<qzLayer qzName='items' qzLoadAtInit='NO'>" + items + R"(</qzLayer><qzLayer qzName="things">
        <qzObject qzType="compoundSelectionDialog" qzId="open" qzImage="ball.png" qzGroupOfObjectsIdList="1-19"
            qzBackGroundImage="ball.png" qzCloseButtonImage="ball.png"><qzBasePosition x="5" y="5"/>
            <qzSelectionDialogPosition x="60" y="50"/><qzCloseButonPosition x="90" y="90"/>
            <qzGroupOfFiltersIndexList>2</qzGroupOfFiltersIndexList><qzGroupOfFiltersIndexList>#hidden</qzGroupOfFiltersIndexList>
        </qzObject></qzLayer>)");
    // The second round shows that a closed dialog opens again with the same filters and scrolled
    // back to its top.
    for (int time = 1; time <= 2; ++time) {
        tap("open");
        seconds(0.6);
        tap(Point{553, 150});  // the grid still slides in
        seconds(2);
        tap(Point{553, 505});  // the second of the top row
        seconds(2);
        EXPECT_EQ(posted("chosen4"), time);
        // Four items fit in a row, so the 17th stands alone in the fifth row and has to be
        // scrolled into view first.
        drag(Point{553, 220}, Point{553, 570}, 0.2);
        seconds(3);
        tap(Point{432, 250});  // the first of the last row
        seconds(2);
        EXPECT_EQ(posted("chosen19"), time);
        // This is the close button at 90 percent of both sides.
        tap(Point{921, 691});
        seconds(1);
        EXPECT_EQ(posted("2917"), time);
        EXPECT_FALSE(isShown("selectionDialogThumbnailsLayer"));
    }
    EXPECT_EQ(errors(), "");
}

// It lies on the panel, where the button is that opens the gallery; or it is as large as the page.
TEST_F(SpecialObject, theGalleryClosesByItsCrossOnceThatIsSeen) {
    Image(1024, 768).save(folders / "content/page.png");
    std::filesystem::create_directories(folders / "documents/my");
    // The gallery action has a child element and so is closed here. The delay is left open at the
    // end because on() appends the closing "/>".
    const auto gallery = [](const std::string& name, const std::string& cross) {
        return on(name,
                  "qzType='pictureGallery' qzPath='my' qzImagesSelectionDialogImage='ball.png' "
                  "qzImagesSelectionCloseButtonImage='" +
                      cross +
                      "' qzImagesSelectionDeleteButtonImage='ball.png'><qzImagesSelectionCloseButtonPosition "
                      "x='50' y='50'/></qzAction><qzAction qzType='delay'");
    };
    open("<qzObject qzType='lable' qzImage='-'>" + gallery("show", "ball.png") + gallery("veil", "page.png") +
         "</qzObject>");
    const Point middle{512, 384}, beside{20, 20};
    const auto isOpen = [&] { return isShown("loadSavedLayer"); };
    for (const bool isEmpty : {true, false}) {
        if (!isEmpty) Image(400, 300).save(folders / "documents/my/a.png");
        // The folder was changed behind the back of the stage, which is told so before the gallery
        // opens.
        stage::fileChanged("");
        post("show"), frames(6);
        // Six frames after opening, a tap on the cross does nothing, so the second tap of a double
        // tap can't close what the first one opened.
        tap(middle);
        seconds(1);
        EXPECT_TRUE(isOpen()) << "a double tap";
        tap(middle);
        seconds(1);
        EXPECT_FALSE(isOpen());
    }
    // A cross as large as the page would swallow each tap. A tap on the panel must not close the
    // gallery, and the delete button must still work; a tap outside the panel closes it.
    post("veil"), seconds(1);
    tap(middle);
    seconds(1);
    EXPECT_TRUE(isOpen());
    tap("delete0");
    EXPECT_TRUE(std::filesystem::is_empty(folders / "documents/my"));
    tap(beside);
    seconds(1);
    EXPECT_FALSE(isOpen());
}

TEST_F(SpecialObject, picturesScrolledOutOfTheGalleryAreNotDeleted) {
    for (char name = 'a'; name < 'm'; ++name) {
        folders.write(std::string("documents/my/") + name + ".png");
        Image(400, 300).save(folders / (std::string("documents/my/") + name + ".png"));
    }
    open("<qzObject qzType='lable' qzImage='-'>" +
         on("show",
            "qzType='pictureGallery' qzPath='my' qzImagesSelectionDialogImage='ball.png' "
            "qzImagesSelectionCloseButtonImage='ball.png' qzImagesSelectionDeleteButtonImage='ball.png'") +
         "</qzObject>");
    const auto left = [&] {
        return std::ranges::distance(std::filesystem::directory_iterator(folders / "documents/my"));
    };
    post("show"), frames(6);
    // This tap comes too early, right after opening, and deletes nothing, just as with the cross.
    tap("delete0");
    seconds(1);
    // Number 9 has been scrolled out of the visible part, so its button must not react although
    // its node exists. All 12 files are still there.
    tap("delete9");
    EXPECT_EQ(left(), 12);
    tap("delete0");
    tap("delete2");  // the first is still on its way out
    seconds(1);
    tap("delete3");
    // Just two of the last three taps delete a file: 12 - 2 = 10. Counted from a as 0, number 3 is
    // d.
    EXPECT_EQ(left(), 10);
    EXPECT_FALSE(std::filesystem::exists(folders / "documents/my/d.png"));
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(SpecialObject, eachAchievementsDialogTakesThePlaceOfTheLast) {
    writePicture("cup.png", 80, 80);
    std::string groups;
    for (const std::string id : {"a", "b", "c"})
        groups += on(id, "qzType='showAchievementsDialog' qzAchievementsDialogId='" + id + "'");
    // Dialog a has no position, b stands in the middle, and c is asked for below without being
    // defined.
    open("<qzObject qzType='lable' qzImage='-'>" + groups + "</qzObject>",
         "<qzAchievementsDialog qzId='a' qzBackGroundImage='ball.png'/>"
         "<qzAchievementsDialog qzId='b' qzBackGroundImage='cup.png'><qzBasePosition x='50' "
         "y='50'/></qzAchievementsDialog>");
    post("a"), seconds(1);
    post("b"), seconds(1);
    // The cup is 80 wide and reaches to 552, while a ball of 40 in the same place would end at
    // 532. Red at 548 can therefore come from the cup alone.
    EXPECT_EQ(picture().pixel(548, 384), Color4(255, 0, 0, 255));
    // This is the lower left corner, where dialog a would show if it were still open.
    EXPECT_NE(picture().pixel(5, 762), Color4(255, 0, 0, 255));
    // The layer is removed by hand first. Otherwise b would still be shown, and the check could
    // not tell whether c had opened anything.
    book().unloadLayer("achievementsDialogLayer");
    post("c"), seconds(1);
    EXPECT_FALSE(isShown("achievementsDialogLayer"));
    EXPECT_THAT(errors(), HasSubstr("no achievements dialog c"));
}

TEST_F(SpecialObject, theFairIsPlayedToItsRosette) {
    openPlayground("fair");
    const auto text = [](const char* id) { return static_cast<Label*>(node(id))->text(); };
    drag(place("fair.ball"), Point{512, 350}, 0.2);
    EXPECT_TRUE(waitFor("fair.hit", 2));
    seconds(2);
    // The target moves about, so just its range around the middle is checked.
    EXPECT_NEAR(place("fair.target").x, 512, 125);
    tap("fair.cannon");
    // The throw goes well to the right of where the target can be.
    drag(place("fair.ball"), Point{800, 300}, 0.2);
    EXPECT_TRUE(waitFor("fair.missed", 2));
    EXPECT_EQ(text("fair.score"), "1");
    EXPECT_TRUE(waitFor("fair.over"));
    seconds(1);
    EXPECT_EQ(text("fair.seconds"), "0");
    EXPECT_NEAR(static_cast<ProgressTimer*>(node("fair.ring"))->percentage(), 0, 0.01);
    EXPECT_TRUE(isShown("achievementsDialogLayer"));
    forget();
    // The round brought one hit, so the rosette covers the ball and the drag doesn't reach it.
    // After the 3 s the score is back at 0.
    drag(place("fair.ball"), Point{800, 300}, 0.2);
    seconds(3);
    EXPECT_EQ(posted("fair.thrown"), 0) << "beneath the rosette";
    EXPECT_EQ(text("fair.score"), "0");
    // This round ends with a miss as its only throw, so no rosette may appear.
    drag(place("fair.ball"), Point{800, 300}, 0.2);
    EXPECT_TRUE(waitFor("fair.over"));
    seconds(1);
    EXPECT_FALSE(isShown("achievementsDialogLayer")) << "nothing was hit";
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(SpecialObject, theCollageIsArrangedAndPhotographed) {
    openPlayground("collage");
    drag("collage.cloud", "collage.basket");
    EXPECT_FALSE(object("collage.cloud"));
    drag(place("collage.pip") + Point{125, 0}, place("collage.pip") + Point{150, 70});
    // The menu button and the two buttons tapped below it share one column.
    const Point menu{952, 691};
    tap("collage.camera");
    seconds(0.2);
    tap(menu);
    seconds(1.2);
    tap(Point{952, 430});  // retake
    seconds(1);
    // The camera is asked once on opening and once more by the retake. The Java side is absent
    // here, so the journal notes each call as skipped.
    EXPECT_THAT(journal("java"),
                testing::Contains("skipped method=CameraService.takePictureTogether").Times(2));
    // The frog is on the page beneath the photo layers, which have to catch the touch.
    const Point frog = place("collage.frog");
    drag(frog, Point{500, 500});
    EXPECT_EQ(place("collage.frog"), frog) << "the page lies behind the buttons";
    tap(menu);
    seconds(1.2);
    tap(Point{952, 560});  // save
    EXPECT_TRUE(waitFor("tookPictureTogether", 3));
    EXPECT_FALSE(isShown("takePictureTogether") || isShown("takePictureTogetherButtons"));
    EXPECT_TRUE(std::filesystem::exists(folders / "documents/takePictureTogether.png"));
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

}  // namespace
