/*
 * Opens pages written as markup in the test itself, drives them with touches, posted notifications
 * and passing time, and checks what is shown, posted or kept in variables. The fixture writes
 * three pictures of equal size and wraps objects in one layer, so that a test can name an object
 * by its picture. Tests that need several scenes or a layer shared between pages write their files
 * first and then open a whole book, which reads them. Where something could be left over from an
 * earlier visit, the same steps run again in a loop and must give the same result.
 */
#include "HubkitBannersServiceManager.h"
#include "IGraphicInteface.h"
#include "ShownBook.h"

// Compounds and actions that furnish a page: main menu, mail button, blocking view, banner, tips.

namespace {

struct FurnishedPage : ShownBook {
    FurnishedPage() {
        // Objects are looked up by the end of their picture's name, so no name here may be the
        // ending of another.
        for (const char* name : {"a.png", "b.png", "c.png"}) writePicture(name, 60, 60);
    }
    // The scene made by openPage is called page; turning to that name enters it anew.
    void open(const std::string& objects) { openPage("<qzLayer qzName='all'>" + objects + "</qzLayer>"); }
};

TEST_F(FurnishedPage, mainMenuCopiesItsGroupAndOffersMailAndShelfOnlyWhenAllowed) {
    open(
        R"(<qzObject qzType="compoundMainMenu" qzImage="menu" qzSendMailImage="a.png" qzMoreAppsImage="b.png">
        <qzSendMailPosition x="20" y="50"/><qzMoreAppsPosition x="50" y="50"/>
        <qzActionsGroup><qzAction qzType="sendNotification" qzNotificationIdentifyer="1200"/></qzActionsGroup>
        </qzObject><qzObject qzType="compoundEmail" qzImage="c.png"><qzBasePosition x="80" y="50"/></qzObject>)");
    // The button is touched where it lies even though it is transparent, and its group must not
    // run.
    press("b.png");
    EXPECT_EQ(posted("1200"), 0);
    EXPECT_EQ(showing("a.png").scale(), 0);
    EXPECT_EQ(showing("b.png").opacity(), 0);
    EXPECT_FALSE(showing("c.png").visible());

    for (const char* name : {"sendMailEnabled", "showMoreAppsButton"}) book().setVar(name, 1);
    // The variables are set before the page is entered again, and half a second is left for the
    // buttons to appear.
    turnTo("page");
    seconds(0.5);
    EXPECT_EQ(showing("a.png").scale(), 1);
    EXPECT_EQ(showing("b.png").opacity(), 255);
    EXPECT_TRUE(showing("c.png").visible());
    press("b.png");
    EXPECT_EQ(posted("1200"), 1);
}

TEST_F(FurnishedPage, aNewPhotoOpensTheNextPageWithoutItsStickers) {
    openBook(scenes(
        "",
        sceneWith("menu",
                  R"(<qzObject qzType="compoundMainMenu" qzImage="menu" qzOpenCameraImage="a.png"/>)") +
            R"(<qzScene qzName="photo"><qzLayer qzName="dressUpLayer"><qzObject qzType="transformable" qzImage="b.png"/>
           <qzObject qzType="regularSprite" qzImage="c.png"/></qzLayer></qzScene>)"));
    // Posting this by hand takes the place of a picture really taken. The scene after the menu
    // must open by itself.
    post("CameraTookPicture");
    seconds(2);
    // Both objects lie in the same layer: the regular sprite stays and only the transformable one
    // is left out.
    EXPECT_EQ(allShowing("c.png").size(), 1u);
    EXPECT_TRUE(allShowing("b.png").empty());
}

TEST_F(FurnishedPage, eachEndingLeadsBackToTheFirstPage) {
    const std::string ending = R"(<qzObject qzType="compoundTheEnd" qzImage="a.png">
            <qzActionsGroup><qzAction qzType="delay" qzActionDuration="1"/></qzActionsGroup></qzObject>
        <qzObject qzType="regularSprite" qzImage="b.png"><qzBasePosition x="50" y="50"/>
            <qzActionsGroup><qzAction qzType="nextScene"/></qzActionsGroup></qzObject>)";
    openBook(scenes("", sceneWith("first") + sceneWith("happy", ending) + sceneWith("sad", ending)));
    // After happy the next scene in order would be sad, and after sad there is none. Both must
    // still lead to first.
    for (const char* name : {"happy", "sad"}) {
        turnTo(name);
        press("b.png", 3);
        EXPECT_EQ(page(), "first") << name;
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(FurnishedPage, restartDialogStaysOrGoesToTheFirstPage) {
    folders.write("content/MirovelPageControl.xml", scenes("", sceneWith("control")));
    openBook(scenes("", sceneWith("first") + sceneWith("second")));
    turnTo("second");
    // The touch that stays comes first, because the second round needs the page second to be open
    // still. A touch at 690 stays, one at 340 leaves.
    for (const auto& [x, after] : {std::pair(690.f, "second"), {340.f, "first"}}) {
        book().loadLayer("restartLayer");
        seconds(0.5);
        // The variable is 1 only while the dialog is open; it must be back at 0 whichever answer
        // was given.
        EXPECT_EQ(var("backFromBackground"), "1");
        tap(stage::Point{x, 300});
        seconds(2);
        EXPECT_EQ(page(), after);
        EXPECT_FALSE(layer("restartLayer"));
        EXPECT_EQ(var("backFromBackground"), "0");
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(FurnishedPage, blockingViewCoversThePageUntilItIsTouched) {
    open("<qzObject qzType='blockingViewObject' qzImage='a.png'/>");
    for (int time = 1; time <= 2; ++time) {
        EXPECT_TRUE(allShowing("a.png").empty());
        post("showBlockingView");
        post("hideBlockingView");  // too soon
        seconds(1.2);
        // The picture measures 60 by 60, so it must have been stretched over the whole window, and
        // the early request to hide must have had no effect.
        EXPECT_EQ(showing("a.png").boundingBox().size(), (stage::Size{1024, 768}));
        // Asking again for a view that is already shown must not stack a second one: a single
        // touch still removes it.
        post("showBlockingView");
        tap(stage::Point{10, 10});
        seconds(1);
        // Nothing is forgotten between the rounds, so the count grows by exactly one in each.
        EXPECT_EQ(posted("blockingViewTouched"), time);
    }
    for (int visit = 0; visit < 2; ++visit) {  // left while it is shown
        // On the second visit this shows that the view didn't survive the page being left while it
        // was shown.
        EXPECT_TRUE(allShowing("a.png").empty());
        post("showBlockingView");
        seconds(0.6);
        EXPECT_EQ(showing("a.png").opacity(), 255);
        turnTo("page");
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(FurnishedPage, sharedLayerStepsAsideForTheBannerOnEveryPage) {
    // The double quote and the bracket test that a layer's name may hold such characters; the
    // markup puts the name in single quotes, so it mustn't contain one.
    const std::string name = "top\") bar";
    folders.write("content/MirovelMenu.xml", scenes("", "<qzScene><qzLayer qzName='" + name + R"('>
        <qzObject qzType="adsBlockingBanner"><qzAdBlockingBannerShownPos x="0" y="25"/></qzObject></qzLayer></qzScene>)"));
    folders.write("content/later.xml", "<qzScene><qzLayer qzName='own'/></qzScene>");
    openBook(scenes("", sceneWith("first") + "<qzSceneImport dynamic='yes'>later.xml</qzSceneImport>"));
    restart();
    auto& banner = qzServices::HubkitBannersServiceManager::instance();
    // Clears what was posted until now, so that the count below belongs to this one call.
    forget();
    banner.notifyListener(true);
    EXPECT_EQ(posted("bannerAdsShown"), 1);
    seconds(1);
    // The layer rises by the 25 percent given as the shown position: a quarter of 768 is 192.
    EXPECT_EQ(layer(name)->position().y, 192);
    banner.notifyListener(false);
    seconds(1);
    EXPECT_EQ(layer(name)->position().y, 0);

    // Page 1 is the one read on demand. It is entered twice, so that its first loading and a later
    // return are both covered.
    for (const auto& [index, covered] : {std::pair{1, 1.f}, {0, 0.f}, {1, 1.f}}) {
        book().setVar("adsBlockingViewShown", covered);
        book().goTo(index, valueOf(CPageTransitionEnumData, "fade"), 0, true);
        // This is checked before any time passes: the layer must already be in place as the page
        // changes, not glide there afterwards.
        EXPECT_EQ(layer(name)->position().y, 192 * covered) << index;
        seconds(1);
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(FurnishedPage, instrumentWithoutOctavesIsReported) {
    open("<qzObject qzType='compoundMusicalInstruments' qzImage='a.png'/>");
    EXPECT_THAT(errors(), testing::HasSubstr("no qzOctaveList"));
}

TEST_F(FurnishedPage, instrumentWithoutPicturesOfItsOwnPlaysTheKeysThatThereAre) {
    folders.writeSound("content/note.wav");
    open(
        R"(<qzObject qzType="regularSprite" qzId="1" qzImage="a.png"><qzBasePosition x="25" y="50"/></qzObject>
        <qzObject qzType="regularSprite" qzId="key" qzImage="b.png"><qzBasePosition x="75" y="50"/></qzObject>
        <qzObject qzType="compoundMusicalInstruments" qzImage="piano"><qzOctaveList qzButonId="1">
            <qzSoundList qzKeyObjectId="lost" qzSoundFile="note.wav"/>
            <qzSoundList qzKeyObjectId="key" qzSoundFile="note.wav"/></qzOctaveList></qzObject>)");
    // The button with id 1 comes first to choose the octave, then the key. One note in all means
    // that the button itself is silent.
    for (const char* image : {"a.png", "b.png"}) press(image);
    EXPECT_EQ(played("note"), 1);
    // The whole text is compared: the key that can't be found is reported once, and the octave
    // keeps its other key.
    EXPECT_EQ(errors(), "QZ text=Could not find object with id lost\n");
}

TEST_F(FurnishedPage, recordableSharesItsSoundAndPlayImageWithItsGroup) {
    folders.writeSound("content/hello.wav");
    writePicture("play.png", 20, 20);
    open(
        R"(<qzObject qzType="regularSprite" qzId="8" qzImage="b.png"><qzBasePosition x="75" y="50"/></qzObject>
        <qzObject qzType="recordable" qzImage="a.png" qzRecordImageRecord="c.png" qzPlayImage="play.png"
                  qzSoundFile="hello.wav" qzGroupOfObjectsIdList="7-8" qzId="parrot">
            <qzBasePosition x="25" y="50"/><qzRecordImagePos x="25" y="20"/></qzObject>)");
    // The list 7-8 is a range, so object 8 belongs to the group and its touch plays the parrot's
    // sound.
    press("b.png");
    EXPECT_EQ(played("hello"), 1) << "though there is no object 7";
    // The expected 512 is the middle of the window, and also halfway between the parrot at 256 and
    // object 8 at 768.
    EXPECT_NEAR(stage::InputScript::middleOf(*object("parrot")->m_children.at(0)->getEngineNode()).x, 512,
                0.1);
}

TEST_F(FurnishedPage, tipsPulseOnWhatCanBeTouchedAndGo) {
    openBook(scenes("qzTipsFileName='c.png'", sceneWith("page", R"(
        <qzObject qzType="regularSprite" qzImage="b.png" qzEnabled="NO"><qzActionsGroup/></qzObject>
        <qzObject qzType="regularSprite" qzImage="b.png"><qzBasePosition x="75" y="50"/></qzObject>
        <qzObject qzType="regularSprite" qzImage="a.png"><qzBasePosition x="25" y="50"/>
            <qzActionsGroup><qzAction qzType="showTips"/></qzActionsGroup></qzObject>)")));
    // This is a reference to the live list, so its size changes as tips come and go.
    const auto& onPage = book().getGraphicsInterface()->getMainLayer()->children();
    const size_t before = onPage.size();
    // Moves the picture's parent, so that its position in the parent and its place in the window
    // differ. The tip must follow the latter.
    showing("a.png").parent()->setPosition(30, 20);
    press("a.png", 6.5);
    // One tip only: the first b.png has a group but is disabled, and the second has no group.
    ASSERT_EQ(onPage.size(), before + 1);
    EXPECT_EQ(onPage.back()->position(), at("a.png"));
    // The scale belongs to this moment of the pulse, so changing the wait of 6.5 seconds changes
    // the number expected here.
    EXPECT_NEAR(onPage.back()->scale(), 0.5, 0.01);
    seconds(1);
    EXPECT_EQ(onPage.size(), before);
}

}  // namespace
