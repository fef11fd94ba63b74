#include <gmock/gmock.h>

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "ConfigurationService.h"
#include "FindObjects.h"
#include "NoGame.h"
#include "NotificationCenter.h"
#include "PlayedBook.h"
#include "View.h"

using WUX::CMService;

namespace {

struct BookLayers : PlayedBook {};

TEST_F(BookLayers, changeTheDeviceWhenTheyAreSpecial) {
    ASSERT_TRUE(open("", R"(<qzLayer qzName='menu' qzLoadAtInit='NO'><qzLayers>
        <qzLayer qzName='exitDialogLayer'/><qzLayer qzName='RecordNew'/></qzLayers></qzLayer>
        <qzLayer qzName='closed' qzLoadAtInit='NO'><qzLayers><qzLayer qzName='exitDialogLayer'/></qzLayers>
        </qzLayer>)"));
    const auto device = [] {
        return std::to_string(CMService::getState()) +
               (CMService::isMultipleTouchEnabled() ? " many" : " one");
    };
    EXPECT_EQ(book.loadLayer("exitDialogLayer", 0, 0, -1, true, false), 0);  // what it stands on is closed
    EXPECT_EQ(device(), "1 many");
    book.loadLayer("menu", 0, 0, -1, true, false);
    EXPECT_EQ(device(), "2 one");
    CMService::setState(0);
    EXPECT_EQ(book.loadLayer("exitDialogLayer", 0, 0, -1, true, false), 0);  // it is open
    EXPECT_EQ(device(), "2 one");
    book.unloadLayer("menu");
    EXPECT_EQ(device(), "1 many");
}

TEST_F(BookLayers, hostGames) {
    registerGame<NoGame>("pond");
    ASSERT_TRUE(open("", R"(<qzExternalGameLayer qzName='game' qzType='pond' qzLoadAtInit='NO'/>
        <qzExternalGameLayer qzName='unknown' qzType='desert' qzLoadAtInit='NO'/>)"));
    const auto shown = [] {
        return CQZActionsInterfaces::ms_pGraphicInteface->getMainLayer()->children().size();
    };
    const size_t before = shown();
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_GT(book.loadLayer("game", 30, 40, -1, true, false), 0);
        EXPECT_EQ(shown(), before + 1);
        EXPECT_EQ(book.loadLayer("game", 0, 0, -1, true, false), 0);  // again
        book.unloadLayer("game");
        EXPECT_EQ(shown(), before);
    }
    EXPECT_EQ(book.loadLayer("unknown", 0, 0, -1, true, false), 0);
    EXPECT_FALSE(book.checkIfLayerIsLoaded("unknown"));
}

TEST_F(BookLayers, loadAndUnloadSingleObjects) {
    ASSERT_TRUE(open());
    QzObject& button = *CCreativeStructHelper::getObjectByQzId("button");
    book.unLoadObject(&button);
    EXPECT_FALSE(reacts());
    book.unLoadObject(&button);
    book.loadObject(&button, 3);
    EXPECT_TRUE(reacts());
    const stage::Node* node = button.getEngineNode();
    EXPECT_EQ(node->zOrder(), 3);
    book.loadObject(&button, 5);  // it is there
    EXPECT_EQ(button.getEngineNode(), node);
}

// The panel hears that it shall stop, wherever it stands.
TEST_F(BookLayers, stopReadingAlong) {
    ASSERT_TRUE(
        open("", R"(<qzLayer qzName='readAlongLayer1' qzLoadAtInit='NO'/><qzLayer qzName='text'><qzLayers>
        <qzLayer qzName='my readAlongLayer'/></qzLayers></qzLayer>)"));
    auto& center = WUX::NotificationCenter::sharedNotificationCenter();
    center.addObserver("2011", this, [&](const std::string&, WUX::NotificationData*) { note("stop"); });
    for (const char* readByHand : {"readingMode", "finishReadAlong"}) {
        book.setVar(readByHand, 1);
        book.stopReadAlong();
        EXPECT_EQ(notes(), "") << readByHand;
        book.setVar(readByHand, 0);
    }
    book.stopReadAlong();
    EXPECT_EQ(notes(), "0 stop");
    book.unloadLayer("text");
    book.stopReadAlong();
    EXPECT_EQ(notes(), "");
    center.removeObserver(this);
}

// Each field for a story opens a list of its own, and the list closes again.
TEST_F(BookLayers, sayThatNoStoriesAreOnTheServer) {
    ASSERT_TRUE(open("", "<qzLayer qzName='debugPlayerLayer'/>"));
    auto& center = WUX::NotificationCenter::sharedNotificationCenter();
    for (const char* closed : {"1011", "1013"})
        center.addObserver(closed, this,
                           [&](const std::string& name, WUX::NotificationData*) { note(name); });
    for (int i = 0; i < 2; ++i) book.downloadServerOptions("ftp://pip:secret@pond/stories");
    const auto shown = [&] {
        std::string all;
        for (const auto& layer : book.getCurrentScene()->m_layers)
            for (const auto& object : layer->m_childObjects)
                if (object->id.getString() != "button" && object->getEngineNode()->visible())
                    all += std::to_string(layer->m_zOrder) + " " + object->image.getStringSafely(0) + "\n";
        return all;
    };
    EXPECT_EQ(book.getCurrentScene()->m_layers.size(), 8u);
    EXPECT_EQ(shown(), "");
    center.post("1023");
    frames(2);
    EXPECT_EQ(shown(),
              "4 Could not get list from under folder \" pond/stories\" ,either you dont have permissions or "
              "the folder is empty\n4 Back To Menu\n");
    tap(512, 0.42f * 768);
    frames(3);
    EXPECT_EQ(shown(), "");
    EXPECT_THAT(notes(), testing::EndsWith("1013"));
    center.removeObserver(this);
}

// The book says how large its pages are, and how they fit the window.
TEST_F(BookLayers, liveInWindowsOfTheBooksSize) {
    ASSERT_TRUE(open());
    stage::View& view = stage::Director::get().view();
    const auto configured = [&] {
        book.configureDesignResolution();
        const auto [width, height] = view.designSize();
        return std::to_string(int(width)) + "x" + std::to_string(int(height)) + " " +
               std::to_string(int(view.policy()));
    };
    view.setDesignResolution(768, 1024, stage::View::Policy::noBorder);
    EXPECT_EQ(configured(), "768x1024 1");
    QzScenes& said = *book.getScenes();
    said.resolutionPolicy.setString("ShowAll");
    EXPECT_EQ(configured(), "768x1024 2");
    said.resolutionPolicy.setString("noborder");  // as it is written counts
    EXPECT_EQ(configured(), "768x1024 2");

    WUX::ConfigurationService::instance().setBookConfigFilePath(
        folders.write("content/book.json", R"({"orientation": "portrait"})"));
    EXPECT_FALSE(book.isConfigureResolution());
    said.baseResulotionWidth.setInt(2048);
    EXPECT_TRUE(book.isConfigureResolution());
    EXPECT_EQ(configured(), "2048x768 0");
    WUX::ConfigurationService::instance().setBookConfigFilePath("");
}

}  // namespace
