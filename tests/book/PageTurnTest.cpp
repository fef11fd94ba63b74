#include <gmock/gmock.h>

#include "CQZActionsInterfaces.h"
#include "CurrentPage.h"
#include "IBannerAds.h"
#include "IPlatformDialogManager.h"
#include "Journal.h"
#include "PlayedBook.h"
#include "SplashManager.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

TEST_F(PlayedBook, tellsStatisticsHowLongPagesAreOpen) {
    ASSERT_TRUE(
        open("<qzActivity qzName='tale'><qzSceneNameList>first</qzSceneNameList>"
             "<qzSceneNameList>second</qzSceneNameList></qzActivity>"));
    EXPECT_THAT(
        journal("analytics"),
        ElementsAre("begin name=QZ_Scene_Transition_00",
                    "begin name=QZ_SceneDuration_first Source_Scene=", "begin name=QZ_ActivityDuration_tale",
                    "begin name=QZ_Scene Opened QZ_Page Name=first", "end name=QZ_Scene_Transition_00"));
    const auto turn = [&](int index) {
        stage::Journal::clear();
        book.goTo(index, fade, 0, false);
        seconds(0.2);
        return journal("analytics");
    };
    EXPECT_THAT(turn(1), ElementsAre("begin name=QZ_Scene_Transition_01", "end name=QZ_Scene Opened",
                                     "end name=QZ_SceneDuration_first Source_Scene=",
                                     "begin name=QZ_SceneDuration_second Source_Scene=first",
                                     "begin name=QZ_Scene Opened QZ_Page Name=second",
                                     "end name=QZ_Scene_Transition_01"));
    EXPECT_THAT(turn(2), ElementsAre("begin name=QZ_Scene_Transition_02", "end name=QZ_Scene Opened",
                                     "end name=QZ_ActivityDuration_tale",
                                     "end name=QZ_SceneDuration_second Source_Scene=first",
                                     "begin name=QZ_SceneDuration_third Source_Scene=second",
                                     "begin name=QZ_Scene Opened QZ_Page Name=third",
                                     "end name=QZ_Scene_Transition_02"));
    EXPECT_THAT(turn(2), IsEmpty());  // it is open
    stage::Director::get().replaceScene(stage::Scene::create());
    frame();
    book.deleteBook();
    EXPECT_THAT(journal("analytics"), ElementsAre("end name=QZ_Scene Opened",
                                                  "end name=QZ_SceneDuration_third Source_Scene=second"));
}

TEST_F(PlayedBook, playsThoughItsActivitiesAreWrong) {
    const auto activity = [](const std::string& name, const std::string& where) {
        return "<qzActivity qzName='" + name + "'><qzSceneNameList>" + where +
               "</qzSceneNameList></qzActivity>";
    };
    ASSERT_TRUE(open(activity("tale", "first") + activity("song", "first") + activity("game", "nowhere")));
    EXPECT_THAT(
        journal("message"),
        Contains(HasSubstr("Scene name first appears in more than 1 activities. Use it only in 1 activity\n"
                           "Activity name game contains non existing scene nowhere\n")));
    EXPECT_THAT(journal("analytics"), Contains("begin name=QZ_ActivityDuration_tale"));
}

TEST_F(PlayedBook, playsMusicOnWhenTheNextPageHasTheSame) {
    folders.writeSound("content/day.wav");
    folders.writeSound("content/night.wav");
    folders.write("content/third.xml",
                  page("third", "<qzBackgroundMusicFile>night.wav</qzBackgroundMusicFile>"));
    ASSERT_TRUE(open("<qzBackgroundMusicFile>day.wav</qzBackgroundMusicFile>"));
    std::string heard;
    const auto listen = [&] {
        for (const auto& entry : stage::Journal::entries("music"))
            heard += entry.event + " " + std::filesystem::path(entry.value("file")).stem().string() + ", ";
        heard += "| ";
        stage::Journal::clear();
    };
    for (const int index : {0, 1, 2, 1}) {
        book.goTo(index, fade, 0, false);
        seconds(0.2);
        listen();
    }
    stage::Director::get().replaceScene(stage::Scene::create());
    frame();
    book.deleteBook();
    listen();
    EXPECT_EQ(heard, "start day, | | stop day, start night, | stop night, start day, | stop day, | ");
}

TEST_F(PlayedBook, endsTheSoundsOfAPageWithIt) {
    folders.writeSound("content/song.wav");
    const auto on = [](const std::string& notification, const std::string& action) {
        return "<qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='" + notification +
               "'><qzAction " + action + "/></qzActionsGroup>";
    };
    ASSERT_TRUE(open("", "<qzLayer qzName='nest'><qzObject qzType='lable' qzImage='bird' qzId='bird'>" +
                             on("2050", "qzType='playSound' qzFile='song.wav'") +
                             on("2051", "qzType='pauseSound'") + on("2052", "qzType='resumeSound'") +
                             "</qzObject></qzLayer>"));
    const auto post = [&](const char* notification) {
        book.sendNotification(notification, nullptr);
        frames(2);
    };
    post("2050");
    post("2051");
    seconds(1);  // longer than the song
    post("2052");
    book.goTo(1, fade, 0, false);
    std::string heard;
    for (const auto& entry : stage::Journal::entries("sound")) heard += entry.event + " ";
    EXPECT_EQ(heard, "start pause resume stop ");
}

// Pages with files of their own may have functions of the same name.
TEST_F(PlayedBook, callsTheFunctionsOfTheOpenPage) {
    const auto function = [](const std::string& name, const std::string& value) {
        return "<qzFunction name='" + name +
               "'><qzFunctionBody><qzActionsGroup><qzAction qzType='setVariable' qzVariable='" + name +
               "'><qzOperator qzConst='" + value +
               "'/></qzAction></qzActionsGroup></qzFunctionBody></qzFunction>";
    };
    folders.write("content/third.xml", page("third", function("own", "3")));
    folders.write("content/fourth.xml", page("fourth", function("own", "4")));
    ASSERT_TRUE(open("<qzScenesCachingDepth>9</qzScenesCachingDepth>" + function("own", "1") +
                     function("shared", "1") + "<qzSceneImport dynamic='yes'>fourth.xml</qzSceneImport>"));
    std::string called;
    for (const int index : {2, 3, 2, 0}) {
        book.goTo(index, fade, 0, false);
        seconds(0.2);
        for (const char* name : {"own", "shared"}) {
            book.setVar(name, 0);
            book.getCurrentScene()->m_layers[0]->m_childObjects[0]->runqzFunction(name, {});
            frames(2);
            called += std::to_string(int(book.getFloatVar(name)));
        }
        called += " ";
    }
    EXPECT_EQ(called, "31 41 31 11 ");
}

TEST_F(PlayedBook, tellsThePageWhetherThereIsABanner) {
    struct : IBannerAds {
        void showBannerAdsAndScale() override { shown = true; }
        void hideBannerAdsAndScale() override { shown = false; }
        bool bannerAdsShown() const override { return shown; }
        bool shown = true;
    } banner;
    const std::string listens = R"(<qzObject qzType='lable' qzImage='x'>
        <qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='bannerAdsShown'>
        <qzAction qzType='setVariable' qzVariable='banner'><qzOperator qzConst='2'/></qzAction></qzActionsGroup></qzObject>)";
    ASSERT_TRUE(open("", "<qzLayer qzName='strip'>" + listens + "</qzLayer>"));
    CQZActionsInterfaces::ms_pBannerAds = &banner;
    book.setVar("inSetLanguage", 1);
    book.goTo(0, fade, 0.5, true);
    seconds(1);
    CQZActionsInterfaces::ms_pBannerAds = nullptr;
    EXPECT_EQ(book.getFloatVar("banner"), 2);
    EXPECT_EQ(book.getFloatVar("inSetLanguage"), 0);
}

TEST_F(PlayedBook, tellsEachPageOfTheBlockingViewThoughTheBannerStaysAsItIs) {
    struct : IBannerAds {
        void showBannerAdsAndScale() override {}
        void hideBannerAdsAndScale() override {}
    } banner;
    ASSERT_TRUE(open("", R"(<qzLayer qzName='strip'><qzObject qzType='lable' qzImage='x'>
        <qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='blockingViewAdded'>
        <qzAction qzType='setVariable' qzVariable='blocked'><qzOperator qzConst='1'/></qzAction>
        </qzActionsGroup></qzObject></qzLayer>)"));
    CQZActionsInterfaces::ms_pBannerAds = &banner;
    book.setVar("adsBlockingViewShown", 1);
    book.goTo(0, fade, 0.5, true);
    seconds(1);
    CQZActionsInterfaces::ms_pBannerAds = nullptr;
    EXPECT_EQ(book.getFloatVar("blocked"), 1);
}

// A page with a file of its own reads the packages again.
TEST_F(PlayedBook, takesPlatformDialogsFromPackagesAndPages) {
    const auto dialog = [](const std::string& type, const std::string& id) {
        return "<qzPlatformDialog qzType='" + type +
               "'><qzObject qzType='compoundJiggle' qzImage='a.png' qzId='" + id +
               "'><qzBasePosition x='50' y='50'/></qzObject></qzPlatformDialog>";
    };
    stage::Image(40, 40).save(folders / "content/a.png");
    folders.write("content/packages/asking/asking.manifest", "<Dependencies/>");
    folders.write("content/packages/asking/asking.xml",
                  dialog("exitApp", "ofPackage") + dialog("ageGate", "replaced"));
    folders.write("content/third.xml", page("third", "") + dialog("contactSupport", "ofPage"));
    folders.write("content/fourth.xml", page("fourth", ""));
    ASSERT_TRUE(
        open(dialog("ageGate", "ofBook") + "<qzSceneImport dynamic='yes'>fourth.xml</qzSceneImport>"));
    for (const int index : {2, 3, 1, 2}) {  // the second visit reads the page again
        book.goTo(index, fade, 0, false);
        seconds(0.3);
    }

    IPlatformDialogManager& dialogs = *CQZActionsInterfaces::ms_pPlatformDialogManager;
    for (const auto& [type, id] :
         {std::pair{"exitApp", "ofPackage"}, {"contactSupport", "ofPage"}, {"ageGate", "ofBook"}}) {
        ASSERT_TRUE(dialogs.loadDialog(CPlatformDialogTypeEnumData.resolve(type))) << type;
        const QzObject* jiggling = CCreativeStructHelper::getObjectByQzId(id);
        ASSERT_TRUE(jiggling && jiggling->getEngineNode()) << type;
        tap(512, 384);
        frames(5);
        EXPECT_EQ(jiggling->m_triggerCount, 1) << type << ": the compound has its group";
        dialogs.unloadAllDialogs();
    }
    EXPECT_THAT(journal("log"), testing::Each(HasSubstr("'button'"))) << "the id that all pages have";
}

TEST_F(PlayedBook, showsWhatPagesShareAlsoOnThoseThatAreReadLate) {
    folders.write("content/MirovelPageControl.xml", R"(<qzScenes><qzScene qzName='control'>
        <qzLayer qzName='pageControlLayer'><qzObject qzType='lable' qzImage='next' qzId='next' qzFontSize='80'>
            <qzBasePosition x='90' y='10'/><qzActionsGroup><qzAction qzType='nextScene'/></qzActionsGroup>
        </qzObject></qzLayer></qzScene></qzScenes>)");
    folders.write("content/fourth.xml", page("fourth", ""));
    ASSERT_TRUE(open("<qzSceneImport dynamic='yes'>fourth.xml</qzSceneImport>"));
    std::string pages;
    for (int visit = 0; visit < 2; ++visit) {
        book.goTo(1, fade, 0, false);
        for (int turn = 0; turn < 3; ++turn) {
            seconds(0.2);
            pages += name() + " ";
            tap(922, 77);
        }
        seconds(0.2);
    }
    EXPECT_EQ(pages, "second third fourth second third fourth ");
}

TEST_F(PlayedBook, startsItsPagesOnceWithWhatTheySet) {
    const auto automatic = [](const std::string& name, const std::string& value,
                              const std::string& condition) {
        return "<qzObject qzType='lable' qzImage='x'><qzActionsGroup qzTrigger='automatic'>" + condition +
               "<qzAction qzType='setVariable' qzVariable='" + name + "'><qzOperator " + value +
               "/></qzAction></qzActionsGroup></qzObject>";
    };
    ASSERT_TRUE(open("", "<qzLayer qzName='sky'>" + automatic("day", "qzConst='1'", "") +
                             automatic("visits", "qzScript='return (visits or 0) + 1'",
                                       "<qzOperator qzScript='return day == 1'/>") +
                             "</qzLayer>"));
    book.startAutomaticActions();
    seconds(0.1);
    EXPECT_EQ(book.getFloatVar("visits"), 1);
}

TEST_F(PlayedBook, startsNoPageUnderTheSplash) {
    WUX::SplashManager& splash = WUX::SplashManager::instance();
    splash.onSplashWillShow();
    ASSERT_TRUE(open());
    EXPECT_THAT(journal("book"), IsEmpty());
    splash.onSplashDidFinish();
    book.initiateScene();
    book.initiateScene();
    EXPECT_THAT(journal("book"), ElementsAre("page index=0 name=first"));
    seconds(0.2);
    EXPECT_TRUE(reacts());
}

TEST_F(PlayedBook, findsPagesAsTheyWereLeftWhereTheyWantIt) {
    ASSERT_TRUE(open("", R"(<qzInitScript>vars:setVar("visits", vars:getFloatVar("visits") + 1)</qzInitScript>
        <qzLayer qzName='kept' qzSaveLayerDisplaySettings='YES'/><qzLayer qzName='fresh'/>)"));
    const auto node = [&](size_t layer) { return book.getCurrentScene()->m_layers[layer]->getEngineNode(); };
    for (const size_t layer : {1, 2}) {
        node(layer)->setPosition(100, 50);
        node(layer)->setScale(2);
        node(layer)->setRotation(30);
    }
    for (const int index : {1, 0}) {
        book.goTo(index, fade, 0, false);
        seconds(0.2);
    }
    EXPECT_NEAR(node(1)->position().x, 100, 0.01);
    EXPECT_NEAR(node(1)->position().y, 50, 0.01);
    EXPECT_EQ(node(1)->scale(), 2);
    EXPECT_EQ(node(1)->rotation(), 30);
    EXPECT_EQ(node(2)->position().x, 0);
    EXPECT_EQ(node(2)->scale(), 1);
    EXPECT_EQ(book.getFloatVar("visits"), 2);
}

TEST_F(PlayedBook, fillsLargeMenusAfterTheTransitionToSaveMemory) {
    const std::string object = "<qzObject qzType='lable' qzImage='x'/>";
    ASSERT_TRUE(open("<qzPixelFormat>8</qzPixelFormat>",
                     "<qzLayer qzName='mainMenu'>" + object + object +
                         "<qzObject qzType='lable' qzImage='x' qzZOrder='7'/>" + object + "</qzLayer>"));
    const auto shown = [&] {
        std::string places;
        for (const auto& item : book.getCurrentScene()->m_layers[1]->m_childObjects)
            if (const stage::Node* node = item->getEngineNode())
                places += std::to_string(node->zOrder()) + " ";
        return places;
    };
    EXPECT_EQ(shown(), "0 1 7 2 ");
    book.goTo(0, fade, 0.5, true);
    seconds(0.3);
    EXPECT_TRUE(book.getCurrentScene()->m_layers[1]->getEngineNode());
    EXPECT_EQ(shown(), "");
    seconds(0.5);
    EXPECT_EQ(shown(), "0 1 7 2 ");
}

}  // namespace
