/*
 * Opens small books written as XML strings and checks that unusual pages, files and moments still
 * give the right picture, sound or message. A test first writes the files its page refers to, then
 * opens the book, then drives it with notifications, taps and passing time. The group that
 * on("2101", ...) writes is set off by post("2101"). The outcome is read back from pixel colours,
 * variables, error texts and journals. Objects lie in the middle of the page unless a test places
 * them elsewhere, so their colour is mostly looked up at (512, 384).
 */
#include "BoardStructs.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "Director.h"
#include "FileList.h"
#include "IGraphicInteface.h"
#include "Label.h"
#include "LocalNotificationManager.h"
#include "MessageBox.h"
#include "MessagePanel.h"
#include "NotificationCenter.h"
#include "Overlay.h"
#include "ReadAndTapGate.h"
#include "ResourceLists.h"
#include "Scene.h"
#include "ScriptExecutionInterface.h"
#include "SmallBook.h"

using stage::Color4;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

struct OddPages : SmallBook {
    static std::string scene(Text name, Text inside) {
        return "<qzScene qzName='" + name + "'>" + inside + "</qzScene>";
    }
    // The cast is to a reference, so a node that is no Label throws std::bad_cast and fails the
    // test. The object must have a node when this is called.
    static std::string textOf(Text id) { return dynamic_cast<stage::Label&>(*node(id)).text(); }
    // Compared for equality with single pixels, so blue has to stay the colour that SmallBook
    // gives blue.png.
    static constexpr Color4 red{255, 0, 0, 255}, blue{0, 0, 255, 255};
};

// Both pages have a layer main, an object ball and a behaviour Hook. The property page differs,
// and Hook puts it before each note, so a note shows which page's behaviour was called.
TEST_F(OddPages, targetsOfOneNameHaveTheirOwnBehaviours) {
    const auto pageOf = [](Text name) {
        const std::string own = "<qzBehavior qzName='Hook'><qzProperties page='" + name + ":'/></qzBehavior>";
        return scene(
            name,
            layer("main",
                  own + thing("ball",
                              own + on("2101",
                                       act("runBehaviorMethod",
                                           "qzTargetId='main' qzBehaviorName='Hook' qzMethod='hello'")))));
    };
    openBook("<qzScenes>" + pageOf("one") + pageOf("two") + "</qzScenes>");
    // Page two comes first, so that page one is checked on its second visit, after both have been
    // open.
    for (const std::string name : {"two", "one"}) {
        turnTo(name);
        // The text may begin with farewells of the page just left, hence EndsWith. Reading it also
        // empties it, so the check after the tap can compare the whole text.
        EXPECT_THAT(said(), testing::EndsWith(name + ":ball.start " + name + ":main.start "));
        // Far from the ball in the middle, so the touch is noted by the layer alone.
        tap(stage::Point{100, 100});
        post("2101");
        EXPECT_EQ(said(), name + ":main.touch " + name + ":main.hello ");
    }
}

TEST_F(OddPages, tellWhatIsMissing) {
    // The text object is given no frame, and tune.ogg isn't among the files SmallBook writes. One
    // opening of the page must report both.
    openPage(layer("readAlongLayer", "<qzObject qzType='compoundReadAlong' qzImage='Hop!'/>"),
             "<qzBackgroundMusicFile>tune.ogg</qzBackgroundMusicFile>");
    for (const char* part : {"The text of \"readAlongLayer\" has no frame", "Can't play the music tune.ogg"})
        EXPECT_THAT(errors(), HasSubstr(part));
}

TEST_F(OddPages, groupsThatStartThemselvesPlayOnceAndThoseThatMultiplyAreStopped) {
    // Object a answers 2015 with the same action that d and e play by themselves. The limit of 2
    // below allows one post for each of those two groups; a chain that kept setting itself off
    // would exceed it.
    const auto voice = act("usereadersound");
    // The move ends by posting the notification that starts it. With b and c both listening, one
    // post starts two moves, their two ends start four, and so on as far as two parallel runs of a
    // group allow.
    const std::string multiplies =
        on("2101", act("moveToPoint", "qzActionDuration='0.02' qzNotificationIdentifyer='2101'"));
    const std::string many = "qzType='regularSprite' qzImage='red.png' qzParallelActionsGroup='2'";
    openPage(layer("main", thing("a", on("2015", voice)) +
                               thing("photographer", on("screenIsCaptured",
                                                        act("saveLayerToPng", "qzFileName='photo.png'"))) +
                               thing("b", multiplies, many) + thing("c", multiplies, many)) +
             layer("readAlongLayer",
                   thing("d", "<qzActionsGroup qzTrigger='automatic'>" + voice + "</qzActionsGroup>") +
                       thing("e", "<qzActionsGroup qzTrigger='automatic'>" + voice + "</qzActionsGroup>")));
    EXPECT_LE(posted("2015"), 2);
    post("screenIsCaptured");
    EXPECT_TRUE(std::filesystem::exists(folders / "documents/photo.png"));
    // Nothing has been complained of up to here, so the complaint read at the end comes from the
    // 2101 groups.
    EXPECT_EQ(complaints(), "");
    post("2101");
    frames(30);
    // MatchesRegex compares the whole text, so there must be exactly one line, however many groups
    // were stopped.
    EXPECT_THAT(complaints(), testing::MatchesRegex("Endless actions[^\n]*\n"));
}

// They lie below and above all others, and touches follow.
TEST_F(OddPages, theFarthestLayersKeepTheirOrder) {
    // The id serves as layer name, object id and noted value, so the variable tells which layer
    // got the touch.
    const auto touched = [](Text id, Text z) {
        return layer(
            id, thing(id, "<qzActionsGroup>" + set("touched", "qzConst='" + id + "'") + "</qzActionsGroup>" +
                              on("2101", act("setLayerZIndex", "qzIntValue='" + z + "'"))));
    };
    // These are the largest 32-bit int and its negative, where arithmetic on the order, such as
    // adding one to the first, would overflow. The layer high is written first, so it comes to lie
    // on top only through its new index.
    openPage(touched("high", "2147483647") + touched("low", "-2147483647"));
    post("2101");
    // Both objects have the same place, so this tap aims at the two of them and the upper one
    // takes it.
    tap("low");
    EXPECT_EQ(var("touched"), "high");
}

TEST_F(OddPages, aFrameOfALoadedSheetIsFoundByItsNameAlone) {
    // The frame is a 50 x 50 piece of blue.png. Pages below name it without naming the sheet, so
    // it can be found only after the sheet was loaded.
    folders.write("content/sheet.plist", R"(<plist><dict>
        <key>textureFileName</key><string>blue.png</string>
        <key>frames</key><dict><key>a cloud</key><string>0,0,50,50</string></dict></dict></plist>)");
    openPage(layer("main",
                   thing("loader", on("2101", act("loadAtlasMap", "qzData='sheet.plist'"))) +
                       thing("choice", "",
                             "qzType='compoundSelectionDialog' qzImage='red.png' qzBackGroundImage='red.png' "
                             "qzCloseButtonImage='red.png' qzGroupOfObjectsIdList='2103'")) +
             layer("late",
                   thing("2103",
                         "<qzImage>a cloud</qzImage><qzImage>red.png</qzImage>" +
                             on("2102", act("replaceSpriteWithNextImage")) +
                             on("2104", act("changeTexture", "qzFile='a cloud'")),
                         "qzType='regularSprite'"),
                   "qzLoadAtInit='NO'"));
    // The sheet has to be loaded before the layer late, whose first picture is a frame of it. That
    // is why the layer isn't loaded with the page.
    post("2101");
    book().loadLayer("late");
    EXPECT_EQ(colorAt(512, 384), blue);
    post("2102");
    EXPECT_EQ(colorAt(512, 384), red);
    post("2104");
    // This point is 38 to the right of the middle. A frame 50 wide would end at 25, while the
    // replaced picture, 100 wide, reaches 50; blue here means that the frame was stretched to the
    // old size.
    EXPECT_EQ(colorAt(550, 384), blue) << "as large as the old picture";
    // changeTexture doesn't move the place in the list: that is still at red.png, the second
    // picture, so the next one wraps round to the cloud.
    post("2102");
    EXPECT_EQ(colorAt(512, 384), blue);
    EXPECT_EQ(errors(), "");
    // The dialog must show the picture of object 2103 although the layer of that object is closed
    // again.
    book().unloadLayer("late");
    tap("choice");
    seconds(2);
    EXPECT_EQ(colorAt(330, 567), blue);
}

TEST_F(OddPages, picturesOfSheetsChangeAlsoAfterALayerHasClosed) {
    // Writes a sheet that names no texture, so its picture has to be found by the sheet's own
    // name: first.plist goes with first.png. The returned tag refers to the frame in that sheet.
    const auto sheet = [&](Text name, Text frame) {
        folders.write("content/" + name + ".plist",
                      "<plist><dict><key>frames</key><dict><key>" + frame +
                          "</key><string>0,0,100,100</string></dict></dict></plist>");
        return "<qzImage spriteSheet='" + name + ".plist'>" + frame + "</qzImage>";
    };
    writePicture("first.png", 100, 100, blue);
    writePicture("second.png", 100, 100, red);
    writePicture("third.png", 100, 100, {0, 255, 0, 255});
    writePicture("file.png", 100, 100, {255, 255, 0, 255});
    // Wanted for the file alone. The page names the frame "of none" without a sheet, and it is
    // found because the loader loads third.plist.
    sheet("third", "of none");
    // The object has four pictures: a frame called "same" in each of two sheets, a frame without a
    // sheet, and a plain file whose tag names a sheet that doesn't contain it.
    openPage(
        layer("main", thing("named",
                            sheet("first", "same") + sheet("second", "same") + "<qzImage>of none</qzImage>" +
                                "<qzImage spriteSheet='first.plist'>file.png</qzImage>" +
                                on("2102", act("replaceSpriteWithNextImage")),
                            "qzType='regularSprite'") +
                          thing("loader", on("2101", act("loadAtlasMap", "qzData='third.plist'")),
                                "qzType='regularSprite' qzImage='red.png' qzVisible='NO'")) +
        layer("popup", ""));
    post("2101");
    // Closing a layer must not take away sheets whose frames the remaining object has yet to show.
    book().unloadLayer("popup");
    // The object begins with blue. Five changes lead through the other three pictures, back to
    // blue and on to red, so the sheets are used a second time after the wrap.
    for (const Color4 next : {red, Color4{0, 255, 0, 255}, Color4{255, 255, 0, 255}, blue, red}) {
        post("2102");
        EXPECT_EQ(colorAt(512, 384), next);
    }
    EXPECT_EQ(errors(), "");
}

// In an image group as without one; but what isn't seen yet begins with its first picture.
TEST_F(OddPages, theNextPictureOfAGroupFollowsTheOneThatIsSeen) {
    const std::string next = act("replaceSpriteWithNextImage"), none;
    const auto then = [](Text action) { return "<qzSequenceGroup>" + action + "</qzSequenceGroup>"; };
    const auto first = [](Text action) {
        return "<qzActionsGroup qzTrigger='automatic'>" + action + "</qzActionsGroup>";
    };
    // A case holds the attributes, the content and the 2101 actions of an object with the pictures
    // red and blue, and the picture expected at the end. The first case is seen with red, so the
    // next is blue; the second starts at index 1, so the next wraps to red. The others are hidden,
    // transparent or of scale 0 at first, and get red, their first picture, whether the change
    // comes before or after the action that shows them.
    const struct {
        std::string begins, inside, change;
        const char* shown;
    } cases[]{{none, none, next, "blue.png"},
              {"qzActiveImageIndex='1'", none, next, "red.png"},
              {"qzVisible='NO'", none, then(act("makeVisible")) + then(next), "red.png"},
              {"qzVisible='NO'", none, then(next) + then(act("makeVisible")), "red.png"},
              {"qzOpacity='0'", none, next + act("fadeIn", "qzActionDuration='0.1'"), "red.png"},
              {"qzScale='0'", none, next + act("scale", "qzScaleTo='1'"), "red.png"},
              {none, first(act("makeInvisible")), then(act("makeVisible")) + then(next), "red.png"}};
    std::string things;
    // Counts 1 to 7 for ids and image groups, so that no two cases share a group.
    int group = 0;
    for (const auto& [begins, inside, change, shown] : cases) {
        const std::string number = std::to_string(++group);
        things += thing("t" + number,
                        "<qzImage>red.png</qzImage><qzImage>blue.png</qzImage>" + inside + on("2101", change),
                        "qzType='regularSprite' qzImageGroupIndex='" + number + "' " + begins);
    }
    openPage(layer("main", things));
    post("2101");
    // Longer than the fade of 0.1 seconds, so that the sequences have run to their end.
    seconds(0.3);
    // Counting starts again, so that each case is compared with the object that was made from it.
    group = 0;
    for (const auto& [begins, inside, change, shown] : cases)
        EXPECT_EQ(object("t" + std::to_string(++group))->getActiveImageName(), shown) << begins << change;
}

TEST_F(OddPages, aGameIsTappedByItsId) {
    // The game is given its own place, away from the frog in the middle, so that a tap aimed at
    // its id can't be meant for the frog.
    openPage(layer("main", thing("frog") + "<qzObject qzType='countingGame' qzId='count' qzImage='-' "
                                           "qzGameStartButton='blue.png' qzGroupOfObjectsIdList='frog'>"
                                           "<qzBasePosition x='20' y='20'/></qzObject>"));
    tap("count");
    // The node is waited for, as the game may need some frames to open; if it never comes, the
    // errors are printed.
    EXPECT_TRUE(waitUntil([] { return node("10014"); })) << errors();
}

TEST_F(OddPages, aDelayedPictureShowsWhenAnotherProgramBringsIt) {
    openPage(layer(
        "main", thing("late", "", "qzType='delayed' qzImage='late.png' qzWaitingBackgroudImage='blue.png'")));
    // While the file is missing, no node is found under the id, even after a whole second.
    seconds(1);
    EXPECT_FALSE(node("late"));
    // The file is put there without a notification, so the object has to notice it by itself
    // within 0.3 seconds.
    std::filesystem::copy_file(folders / "content/red.png", folders / "documents/late.png");
    seconds(0.3);
    EXPECT_EQ(colorAt(540, 400), red);
}

TEST_F(OddPages, aCountdownCountsAndTellsItsDay) {
    std::tm eve{};
    // tm counts years from 1900 and months from 0, so this is 9 June 2025, 23:58:50 local time.
    // With -1, mktime finds out itself whether summer time applies.
    eve.tm_year = 125, eve.tm_mon = 5, eve.tm_mday = 9, eve.tm_hour = 23, eve.tm_min = 58, eve.tm_sec = 50,
    eve.tm_isdst = -1;
    // The clock is set before the page opens, so that the first text is already reckoned from this
    // time.
    stage::Clock::startAt(double(std::mktime(&eve)));
    openPage(layer("main",
                   thing("days",
                         "<qzActionsGroup qzTrigger='automatic' qzAutoActionRunEvery='1'>" +
                             act("refreshCounter", "qzNotificationIdentifyer='2101'") + "</qzActionsGroup>",
                         "qzType='countdown' qzImage='20250610:1200'")));
    // From 23:58:50 to noon of the next day are 0 days, 12 hours, 1 minute and 10 seconds; the
    // seconds aren't shown. After 15 seconds, 12 hours and 55 seconds are left, which gives minute
    // 0.
    EXPECT_EQ(textOf("days"), "0 \n12 \n1 ");
    seconds(15);
    EXPECT_EQ(textOf("days"), "0 \n12 \n0 ");
    seconds(60);
    // By now 75 seconds have passed, and the 10th began after 70. The counter has been refreshed
    // several times since midnight, yet the day is told once.
    EXPECT_EQ(posted("2101"), 1);
}

TEST_F(OddPages, layersKeepTheirOrderWithoutTheLoadPasses) {
    openPage(layer("below", thing("a"), "qzLoadAtInit='NO'") +
                 layer("above", thing("b", "", "qzType='regularSprite' qzImage='blue.png'")),
             "<qzExecuteWorkers>NO</qzExecuteWorkers>");
    // The lower layer is loaded last, so it would cover the blue picture if layers were simply put
    // on top as they arrive.
    book().loadLayer("below");
    EXPECT_EQ(colorAt(512, 384), blue);
}

TEST_F(OddPages, namelessSharedLayersReachPagesThatAreReadOnDemand) {
    // x and y lie in two layers without a name, so both must arrive though nothing tells their
    // layers apart. The layer "named" stays out even though the late page has one of that name.
    folders.write("content/MirovelGames.xml",
                  "<qzScenes>" +
                      scene("games", "<qzLayer>" + thing("x") + "</qzLayer><qzLayer>" + thing("y") +
                                         "</qzLayer>" + layer("named", thing("z"))) +
                      "</qzScenes>");
    folders.write("content/late.xml", scene("late", "<qzLayer/>" + layer("named", "")));
    openBook("<qzScenes>" + scene("first", "<qzLayer/>") +
             "<qzSceneImport dynamic='yes'>late.xml</qzSceneImport></qzScenes>");
    book().goTo(1, 0, 0, true);
    // Time for the second page, which is read from its file only when it is gone to.
    seconds(0.5);
    EXPECT_TRUE(node("x") && node("y"));
    EXPECT_FALSE(node("z"));
}

TEST_F(OddPages, soundsWaitInTheBackgroundAndThoseOfChildrenEndWithThePage) {
    // The sound is started by b, an object inside a, so ending the page must reach sounds of
    // nested objects too. A repeat of -1 keeps it going until something stops it.
    openPage(layer(
        "main",
        thing("a",
              parts(thing("b", on("2101", act("playSound", "qzFile='tone.wav' qzActionRepeat='-1'")))))));
    post("2101");
    seconds(0.1);
    input("background");
    const double place = audio().voices().at(0).seconds;
    audio().mix(nullptr, 4410);  // as the sound card goes on to ask for
    EXPECT_EQ(audio().voices().at(0).seconds, place);
    input("foreground");
    seconds(0.1);
    // The sound goes on from where it stopped: neither the time away nor the request for samples
    // has moved it.
    EXPECT_NEAR(audio().voices().at(0).seconds, place + 0.1, 1e-4);
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(OddPages, musicReturnsWhenThePageIsTurnedDuringARecording) {
    openPage(layer("main", thing("a", on("2101", act("startrecord")))),
             "<qzBackgroundMusicFile>tone.wav</qzBackgroundMusicFile>");
    post("2101");
    seconds(0.3);
    // An assertion, because the checks after the page turn would prove nothing had the recording
    // not paused the music.
    ASSERT_TRUE(audio().isBackgroundMusicPaused());
    turnTo("blank");
    EXPECT_FALSE(audio().isBackgroundMusicPaused());
    // Music that runs but stays muted would pass the check before.
    EXPECT_GT(audio().voices().at(0).volume, 0);
}

TEST_F(OddPages, theTimeOfARecordingIsOverInTheBackground) {
    // Object a starts the recording on one notification and stops it on 2742, which is counted
    // here as the sign that its time is over.
    openPage(layer("main", thing("a", on("2101", act("startrecord", "qzActionDuration='5'")) +
                                          on("2742", act("stoprecord")))));
    const auto awayAndBack = [&] { input("background"), input("foreground"); };
    post("2101");
    awayAndBack();  // before it has begun
    EXPECT_EQ(posted("2742"), 0);
    seconds(1);
    // The recording has begun but has about four of its five seconds left, and still leaving the
    // program ends it at once.
    awayAndBack();
    EXPECT_EQ(posted("2742"), 1);
    awayAndBack();
    // Longer than the full five seconds, so a timer that was left running would post a second time
    // within it.
    seconds(6);
    EXPECT_EQ(posted("2742"), 1);
}

TEST_F(OddPages, aBodyThatNoObjectHoldsFallsOn) {
    openPage(layer("main", thing("ball", "", "qzType='worldSprite' qzImage='red.png' qzRadius='1.6'"),
                   "qzSceneUsesWord='YesPhysicsOn' qzGravityX='0' qzGravityY='-2'"));
    const stage::Point touched = place("ball");
    // The touch takes hold of the ball and lets it go again. Afterwards gravity must move it as if
    // it had never been held.
    tap(touched);
    seconds(1.5);
    // Heights are counted upwards and gravity is negative, so falling makes y smaller.
    EXPECT_LT(place("ball").y, touched.y - 50);
}

TEST_F(OddPages, aPictureBackFromAnotherLayerLiesBelowTheLabelAgain) {
    const auto takes = [](Text variable) { return "<qzActionsGroup>" + set(variable) + "</qzActionsGroup>"; };
    // One word names both the notification and the layer it leads to.
    const auto moves = [](Text to) { return on(to, act("moveObjectToLayer2", "qzLayerName='" + to + "'")); };
    openPage(layer("main", thing("picture", takes("picture") + moves("main") + moves("other")) +
                               thing("label", takes("label"), "qzType='lable' qzImage='Hello'")) +
             layer("other", ""));
    post("other");
    post("main");
    // Picture and label share one place, and the label was written later, so it lies above. Had
    // the picture come back on top, it would take this tap and the result would be "1,".
    tap("label");
    EXPECT_EQ(var("picture") + "," + var("label"), ",1");
}

TEST_F(OddPages, actionsSayWhenTheyFindNothingToWorkOn) {
    const std::string design = on("save", act("saveDesign", "qzObjectId='canvas'")) +
                               on("reset", act("resetDesign", "qzObjectId='canvas'"));
    // The layer sky doesn't exist and the variable home has no value. The first must be reported
    // by name, while the second counts as not chosen yet and stays silent.
    openPage(layer("main", thing("canvas",
                                 design + on("move", act("moveObjectToLayer2", "qzLayerName='sky'")) +
                                     on("zoom", act("zoomLayerToObject", "qzApplyLayer='sky'")) +
                                     on("later", act("loadVariable", "qzVariable='home'") +
                                                     act("moveObjectToLayer2", "qzLayerName='#home'") +
                                                     act("zoomLayerToObject", "qzApplyLayer='#home'")) +
                                     on("part", act("zoomLayerToObject", "qzApplyLayer='ma' qzScale='2'")))),
             "<qzScene qzName='wardrobe'>" +
                 layer("rail", thing("hat", design + on("prepare", act("prepareDesigner",
                                                                       "qzGroupOfObjectsIdList='hat'")))) +
                 "</qzScene>");
    const auto told = [this](Text notification) {
        // Earlier errors are dropped first, so the returned text belongs to this notification
        // alone.
        forget();
        post(notification);
        return errors();
    };
    EXPECT_EQ(told("save") + told("reset"), "") << "nothing was prepared yet";
    EXPECT_EQ(told("move"), "QZ text=moveObjectToLayer2: there is no layer sky on page page\n");
    EXPECT_EQ(told("zoom"), "QZ text=zoomLayerToObject: there is no layer sky on page page\n");
    EXPECT_EQ(told("later"), "") << "the variable names no layer yet";
    EXPECT_EQ(told("part"), "");
    EXPECT_EQ(layerNamed("main").getEngineNode()->scale(), 2) << "a part of its name is enough";

    // Preparing the hat on another page changes the answer for the canvas: until then saving was
    // silent, now it says what is missing. On wardrobe that is the object, back on page it is the
    // preparation.
    turnTo("wardrobe");
    EXPECT_EQ(told("prepare"), "");
    EXPECT_EQ(told("save"), "QZ text=saveDesign: there is no object canvas on page wardrobe\n");
    turnTo("page");
    EXPECT_EQ(told("save"), "QZ text=saveDesign: the design on canvas wasn't prepared on page page\n");
    EXPECT_EQ(told("reset"), "QZ text=resetDesign: the design on canvas wasn't prepared on page page\n");
    // The failed moves have neither taken the object out of its layer nor doubled it.
    EXPECT_EQ(idsIn("main"), "canvas ");
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(OddPages, showWhatIsNotThereYet) {
    folders.write("content/sparks.plist",
                  "<plist><dict><key>totalCount</key><integer>5</integer><key>duration</key><real>-1</real></"
                  "dict></plist>");
    // Three things are missing here: the variable score was never set, the part lies inside a
    // canvas that is drawn as a texture, and the seed has scale 0.
    openPage(layer(
        "main", thing("score", "", "qzType='lable' qzImage='#score'") +
                    thing("canvas", parts(thing("part")),
                          "qzType='renderTexture' qzImage='red.png' qzTopRightX='20' qzTopLeftY='20'") +
                    thing("seed", on("2101", act("startParticleWithFile", "qzParticlesPlist='sparks.plist'")),
                          "qzType='regularSprite' qzImage='red.png' qzScale='0'")));
    EXPECT_EQ(textOf("score"), "0");
    EXPECT_TRUE(object("part")->getEngineNode());
    post("2101");
    // The sparks start in the middle of the 100 x 100 picture. Reckoned from the scaled size,
    // which is 0, they would start in its corner.
    EXPECT_EQ(object("seed")->getEngineNode()->children().at(0)->position(), (stage::Point{50, 50}));
}

TEST_F(OddPages, aChangeOfTextureCountsDuringAFade) {
    writePicture("green.png", 100, 100, {0, 255, 0, 255});
    // Begins with a space because it is also appended directly to another attribute.
    const std::string slowly = " qzActionDuration='2' qzFadeType='follow'";
    openPage(layer("main", thing("a", "<qzImage>green.png</qzImage>" +
                                          on("next", act("replaceSpriteWithNextImage", slowly)) +
                                          on("green", act("changeTexture", "qzFile='green.png'" + slowly)) +
                                          on("blue", act("changeTexture", "qzFile='blue.png'")))));
    for (const char* fade : {"next", "green"}) {
        post(fade);
        seconds(0.5);
        // Comes after 0.5 of the 2 seconds of the fade. Two seconds later the fade is over, and
        // its end must not bring green back over the blue that was asked for last.
        post("blue");
        seconds(2);
        EXPECT_EQ(colorAt(512, 384), blue) << fade;
    }
}

TEST_F(OddPages, aRubbedPictureOutlastsTheGraphicsMemory) {
    writePicture("rubber.png", 10, 10);
    openPage(layer(
        "main", thing("a", "<qzActionsGroup>" + act("mask", "qzImage='rubber.png'") + "</qzActionsGroup>")));
    tap(stage::Point{490, 410});
    input("graphicslost");
    // The rubbed spot lies 26 above the middle, the next one 26 below it. Checking both shows that
    // the picture comes back with its hole, and not upside down.
    EXPECT_NE(colorAt(490, 410), red);
    EXPECT_EQ(colorAt(490, 358), red);
}

TEST_F(OddPages, theTextPanelKeepsItsPlaceHoweverOftenItIsHidden) {
    openPage(layer("readAlongLayer", thing("word")));
    layerNamed("readAlongLayer").getEngineNode()->setPosition(30, 40);
    // The panel is hidden twice in a row. If the second call took the hidden place for the one to
    // return to, the panel would never come back to (30, 40).
    book().hideReadAlong();
    book().hideReadAlong();
    book().unhideReadAlong(true);
    book().hideReadAlong();  // while it waits outside the window
    book().unhideReadAlong(true);
    seconds(1.5);
    EXPECT_EQ(layerNamed("readAlongLayer").getEngineNode()->position(), (stage::Point{30, 40}));
}

TEST_F(OddPages, aFailedLoadEndsItsTimedEvent) {
    // The unknown key makes reading the page fail once the link is followed.
    folders.write("content/late.xml", scene("late", "<qzNoSuchKey/>"));
    openBook(
        "<qzScenes>" +
        scene("first", layer("main", thing("a", on("2101", act("moveToSceneAsync", "qzSceneName='late'"))))) +
        "<qzSceneImport dynamic='yes'>late.xml</qzSceneImport></qzScenes>");
    post("2101");
    seconds(0.5);
    // The event is noted twice, at its beginning and its end. A load that failed without ending it
    // would leave one entry.
    EXPECT_THAT(journal("analytics"), Contains(HasSubstr("QZ_Scene_Async_Load_")).Times(2));
}

TEST_F(OddPages, aLinkToAFileWorksAlsoOnceItsPageHasAnotherName) {
    // The file is called late but its page night, and the link uses the name of the file.
    folders.write("content/late.xml", scene("night", layer("main", "")));
    openBook("<qzScenes>" +
             scene("first", layer("main", thing("a", on("2101", act("moveToScene", "qzSceneName='late'"))))) +
             "<qzSceneImport dynamic='yes'>late.xml</qzSceneImport></qzScenes>");
    // On the first visit the page is read from the file. On the second it is already known as
    // night, and the link must still lead there.
    for (int visit = 0; visit < 2; ++visit) {
        post("2101");
        seconds(2);
        EXPECT_EQ(page(), "night");
        turnTo("first");
    }
}

TEST_F(OddPages, scriptsStartGroupsOfWhatHasNoPicture) {
    // The hook on the layer puts main into hooks.targets, through which the script finds the
    // ghost. The group names no notification, so it is the script that starts it.
    openPage(layer("main",
                   hook + thing("ghost",
                                "<qzActionsGroup qzName='boo' qzTrigger='notification' qzApplyOn='scene'>" +
                                    set("heard") + "</qzActionsGroup>",
                                "qzType='regularSprite' qzImage=''")));
    std::string started;
    CQZActionsInterfaces::ms_pScriptExecution->evaluate(
        "return tostring(hooks.targets.main:getTargetById('ghost'):activateActionsGroup('boo'))", started);
    frames(2);
    // The call must report success, and the group must really have run and set its variable to 1.
    EXPECT_EQ(started + var("heard"), "true1");
}

TEST_F(OddPages, anUprightBookThatSaysItsSizeKeepsIt) {
    // Has to come before the book is opened. The size below is upright as well, 768 x 1024.
    configure(R"({"orientation": "portrait"})");
    openPage("<qzLayer/>",
             "<qzBaseResulotionWidth>768</qzBaseResulotionWidth><qzBaseResulotionHeight>1024</"
             "qzBaseResulotionHeight>");
    EXPECT_FALSE(book().isConfigureResolution());
}

TEST_F(OddPages, activitiesAndStarsComeFromAnyFile) {
    const auto activity = [](Text name) {
        return "<qzActivity qzName='" + name + "'><qzSceneNameList>" + name +
               "</qzSceneNameList></qzActivity>";
    };
    // One activity comes from a file of a package and the other from the shared games file;
    // neither stands in the book's own text.
    folders.write("content/packages/hooks/hooks.xml", activity("page"));
    folders.write("content/MirovelGames.xml", "<qzScenes>" + activity("blank") + "</qzScenes>");
    folders.write("content/star.xml", thing("imported"));
    openPage("<qzLayer/>", "<qzMacro name='star'><qzMacroBody>" + thing("called") +
                               "</qzMacroBody></qzMacro><qzStarsDialog>" +
                               parts("<qzMacroInvoke macro_name='star'/><qzImport>star.xml</qzImport>") +
                               "</qzStarsDialog>");
    for (const char* event : {"QZ_ActivityDuration_page", "QZ_ActivityDuration_blank"})
        EXPECT_THAT(journal("analytics"), Contains(HasSubstr(event)));
    // One child comes from the macro and one from the imported file.
    EXPECT_EQ(book().getScenes()->m_pStarsDialog->m_children.size(), 2u);
}

TEST_F(OddPages, wakeUpsOfAnEarlierBookAreRemoved) {
    auto& reminders = LocalNotificationManager::sharedManager();
    // Both are set before the book opens, because it is the opening that tidies up. They lie 1000
    // seconds ahead, so neither falls due meanwhile.
    for (const char* id : {"MirovelWakeUpNotification7", "water"})
        reminders.scheduleNotification(id, stage::Clock::now() + 1000, "", "", {});
    openPage("<qzLayer/>");
    EXPECT_THAT(journal("reminder"), Contains("remove id=MirovelWakeUpNotification7"));
    EXPECT_THAT(journal("reminder"), Not(Contains("remove id=water")));
    // The manager is shared, so "water" would otherwise still be there for later tests.
    reminders.removeAllNotification();
}

TEST_F(OddPages, picturesOfHotSpotsAndSceneFilesCountAsUsed) {
    for (const char* name : {"spot.png", "frame.png"}) writePicture(name, 4, 4);
    // frame.png is named only by a key of the timeline, so a search of the sprites alone would
    // miss it.
    folders.write("content/swing.zvbi",
                  "<zvbi><layer><sprite name='s' image='blue.png'/></layer><timeline name='t' length='1'>"
                  "<track node='s' property='image' keys='0:blue.png 1:frame.png'/></timeline></zvbi>");
    openPage(layer("main", thing("a", "", "qzType='compoundHotspot' qzImage='spot.png'") +
                               thing("b", "", "qzType='animation' qzPath='swing.zvbi'")));
    FileList files;
    CCreativeStructHelper::processQzSceneIntoResourceList(*book().getCurrentScene(), files);
    // Other files of the page may be listed too, so a superset is enough.
    EXPECT_THAT(files.names(), testing::IsSupersetOf({"spot.png", "blue.png", "frame.png"}));
}

// --- Ways out of the book

TEST_F(OddPages, aWebViewOpensOnlyWebPagesAndFilesOfTheBook) {
    // Refused are two schemes other than the web's, an empty address, an absolute path, and a path
    // that leads out of the content folder.
    const char* const refused[]{"qzWebViewURL='file:///etc/passwd'", "qzWebViewURL='javascript:go()'",
                                "qzWebViewURL=''", "qzWebViewURL='/etc/passwd' qzWebViewIsLocalFile='YES'",
                                "qzWebViewURL='../state/x' qzWebViewIsLocalFile='YES'"};
    // This file exists, so its address is refused for where it lies and not because nothing is
    // found.
    folders.write("state/x");
    std::string actions;
    for (const char* address : refused) actions += act("webView", address);
    openPage(layer("main", thing("a", on("2101", actions))));
    post("2101");
    EXPECT_THAT(journal("web"), testing::IsEmpty());
    // One message for each address, so none is dropped silently.
    EXPECT_THAT(journal("log"), Contains(HasSubstr("isn't opened")).Times(std::size(refused)));
    EXPECT_FALSE(book().checkIfLayerIsLoaded("webViewLayer"));
    EXPECT_EQ(var("webViewIsShown"), "0");
}

TEST_F(OddPages, linksOfAWebPageLeadThroughTheGate) {
    configure(
        R"({"orientation": "landscape", "parentalGateFrequency": "always", "parentalGateActions": "rateUs,startBookshelf"})");
    // The scheme is in capitals, so it must be recognised whatever its case.
    openPage(layer("main", thing("a", on("2101", act("webView", "qzWebViewURL='HTTPS://mirovel.example'")))));
    stage::setMessagePanel(stage::showMessagePanel);
    input("set shelf on");
    // True if the child that was added last to the running scene is an Overlay; for another type
    // the cast gives null.
    const auto isCovered = [] {
        return dynamic_cast<stage::Overlay*>(stage::Director::get().runningScene()->children().back().get());
    };
    for (const char* link : {"rate", "moreapps"}) {
        // Each round begins on a freshly opened page, without the gate that the round before has
        // left open.
        turnTo("page");
        post("2101");
        ASSERT_EQ(var("webViewIsShown"), "1");
        EXPECT_TRUE(isCovered());
        // Stands for a tap on a link within the web page. The view must close and the gate must
        // open in its place.
        WUX::NotificationCenter::sharedNotificationCenter().post(
            "WebViewURLClicked", WUX::NotificationData::create()->set("scheme", link));
        frames(2);
        EXPECT_EQ(var("webViewIsShown"), "0");
        EXPECT_FALSE(isCovered());
        EXPECT_TRUE(dynamic_cast<ReadAndTapGateView*>(
            book().getGraphicsInterface()->getMainLayer()->children().back().get()))
            << link;
        // As long as the gate hasn't been passed, no other program is opened.
        EXPECT_THAT(journal("apps"), testing::IsEmpty());
    }
    stage::setMessagePanel(nullptr);
}

}  // namespace
