#include <gmock/gmock.h>
#include <minizip/zip.h>

#include "ConfigurationService.h"
#include "FindLayers.h"
#include "Label.h"
#include "PlayedBook.h"
#include "ProgressTimer.h"
#include "Switches.h"
#include "TextField.h"
#include "UserDataService.h"

namespace {

// The menu with which authors try their stories: fields for the server and the story, and a row of buttons.
struct StoryMenu : PlayedBook {
    enum Button { download, play, erase, clear, list };

    StoryMenu() {
        allow("yes");
        std::string objects;
        int x = -10;
        for (const std::string type :
             {"downloadBook' qzData='10001", "playBook' qzData='10001", "deleteBook' qzData='10001",
              "clearDynamicContent", "downloadS3Options"})
            objects += "<qzObject qzType='lable' qzImage='go' qzFontSize='60'><qzBasePosition y='90' x='" +
                       std::to_string(x += 20) + "'/><qzActionsGroup><qzAction qzType='" + type +
                       "'/></qzActionsGroup></qzObject>";
        for (const std::string id : {"10000", "10001"})
            objects += "<qzObject qzType='textFieldInput' qzImage='-' qzId='" + id +
                       "'><qzBasePosition x='50' y='70'/></qzObject>";
        open("", "<qzLayer qzName='debugPlayerLayer'>" + objects + "</qzLayer>");
        field("10000").setString("ftp://ann:secret@server");
        stage::Switches::set("server", folders / "server");
    }
    ~StoryMenu() override {
        folders.write("content/config.json", "{}");
        WUX::ConfigurationService::instance().loadLocalConfigFile();
    }

    void allow(const std::string& answer) const {
        folders.write("content/config.json",
                      R"({"orientation": "landscape", "debugPlayer": ")" + answer + "\"}");
        WUX::ConfigurationService::instance().loadLocalConfigFile();
    }
    stage::TextField& field(const char* id) const {
        const QzLayer* layer = CCreativeStructHelper::getLayer(book.getCurrentScene(), "debugPlayerLayer");
        return dynamic_cast<stage::TextField&>(
            *CCreativeStructHelper::getObjectByQzId(layer, id)->getEngineNode());
    }
    std::string press(Button button, const std::string& story) {  // answers what the tester reads then
        field("10001").setString(story);
        tap(102 + 205 * float(button), 690);
        seconds(0.5);
        return status();
    }
    static std::string status() {
        const stage::Node* page = CQZActionsInterfaces::ms_pGraphicInteface->getMainLayer();
        const auto* label = dynamic_cast<const stage::Label*>(page->childByTag(10001));
        return label ? label->text() : "";
    }
    bool has(const std::string& file) const {
        return std::filesystem::exists(folders / ("documents/" + file));
    }
    static std::string marker(const char* story) { return WUX::UserDataService::instance().get(story); }

    void serveLongStory() const {  // "pond", which is still coming when `press` returns
        std::string pictures;
        for (int i = 0; i < 90; ++i) {
            pictures += "<qzImage>" + std::to_string(i) + ".png</qzImage>";
            folders.write("server/pond/" + std::to_string(i) + ".png");
        }
        folders.write("server/pond/Mirovel.xml", "<qzScenes>" + pictures + "</qzScenes>");
    }

    using Files = std::vector<std::pair<std::string, std::string>>;
    void pack(const std::string& name, const Files& files) const {
        zipFile archive = zipOpen64(folders.write("server/" + name).c_str(), APPEND_STATUS_CREATE);
        for (const auto& [file, content] : files) {
            zipOpenNewFileInZip(archive, file.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr, 0, 0);
            zipWriteInFileInZip(archive, content.data(), unsigned(content.size()));
            zipCloseFileInZip(archive);
        }
        zipClose(archive, nullptr);
    }

    const std::string ready = "Story is ready to play...";
};

TEST_F(StoryMenu, theBarMovesWithEachFile) {
    serveLongStory();
    press(download, "pond");
    const stage::Node* page = CQZActionsInterfaces::ms_pGraphicInteface->getMainLayer();
    const auto* bar = dynamic_cast<const stage::ProgressTimer*>(page->childByTag(10002));
    ASSERT_TRUE(bar);
    const float before = bar->percentage();
    EXPECT_GT(before, 10);
    frame();
    frame();
    EXPECT_GT(bar->percentage(), before);
}

TEST_F(StoryMenu, fetchesAStoryWholeOrSaysWhatIsMissing) {
    folders.write("server/pond/Mirovel.xml", R"(<qzScenes><qzSceneImport
        dynamic="yes">pages/one.xml</qzSceneImport></qzScenes>)");
    folders.write("server/pond/pages/one.xml", R"(<qzScene><qzImport>pages/one.xml</qzImport>
        <qzObject qzImage="art/frog.png"><qzImage>art/lily.PNG</qzImage><qzImage>images/progressbar.png</qzImage>
        <qzAction qzFileName="mine.png"/><qzImage>mine.png</qzImage><qzImage>$any.png</qzImage></qzObject></qzScene>)");
    folders.write("server/pond/art/frog.png");
    EXPECT_EQ(press(download, "pond"), "Error downloading file: art/lily.PNG");
    EXPECT_EQ(marker("pond"), "");

    folders.write("server/pond/art/lily.PNG");
    EXPECT_EQ(press(download, "pond"), ready);
    EXPECT_EQ(marker("pond"), "yes");
    EXPECT_TRUE(has("pond/pages/one.xml") && has("pond/art/frog.png") && has("pond/art/lily.PNG"));
    EXPECT_EQ(WUX::CMService::lookForFile("art/frog.png"), "");  // the open book keeps its own files
    EXPECT_EQ(press(play, "pond"), ready);
    EXPECT_EQ(press(clear, "pond"), "");

    std::filesystem::remove(folders / "server/pond/Mirovel.xml");
    EXPECT_EQ(press(download, "pond"), "Error downloading file: Mirovel.xml");
    EXPECT_EQ(marker("pond"), "");
    EXPECT_EQ(press(erase, "pond"), "Story pond has been deleted");
    EXPECT_FALSE(has("pond"));
}

TEST_F(StoryMenu, asksSixTimesForAFileThatCannotBeReached) {
    serveLongStory();
    for (const int refusals : {5, 6}) {
        press(erase, "pond");
        ASSERT_THAT(press(download, "pond"), testing::StartsWith("Downloading: "));
        const std::string pending = status().substr(std::string("Downloading: ").size());
        stage::Switches::set("server", "");
        frames(refusals);
        stage::Switches::set("server", folders / "server");
        seconds(2);
        EXPECT_EQ(status(), refusals == 5 ? ready : "Error downloading file: " + pending);
    }
}

TEST_F(StoryMenu, deletingAStoryEndsItsDownload) {
    serveLongStory();
    ASSERT_THAT(press(download, "pond"), testing::StartsWith("Downloading: "));
    EXPECT_EQ(press(erase, "pond"), "Story pond has been deleted");
    EXPECT_FALSE(has("pond"));
}

TEST_F(StoryMenu, unpacksEveryArchiveIntoTheFolderOfItsStory) {
    const std::string named = "<qzScenes qzImage='a.png'/>";
    const struct {
        Files files;
        std::string told;
    } cases[]{
        {{{"Mirovel.xml", named}, {"a.png", "x"}}, ready},
        {{{"pond/", ""}, {"pond/Mirovel.xml", named}, {"pond/a.png", "x"}, {"Saves/a.png", "x"}}, ready},
        {{{"pond/pond.zvbi", "<zvbi/>"}}, ready},
        {{{"Mirovel.xml", named}}, "Error downloading file: a.png"},
        {{{"Saves/a.png", "x"}}, "Error downloading file: Mirovel.xml"},
        {{{"Mirovel.xml", "<qzScenes/>"}, {"../a.png", "x"}}, "Failed to unzip: pond.zip"},
    };
    for (const auto& [files, told] : cases) {
        pack("pond.zip", files);
        EXPECT_EQ(press(download, "pond.zip"), told) << files[0].first;
        EXPECT_EQ(marker("pond") == "yes", told == ready);
        EXPECT_TRUE(told != ready || has("pond/Mirovel.xml"));
        EXPECT_EQ(press(erase, "pond.zip"), "Story pond has been deleted");
        EXPECT_FALSE(has("Saves") || has("a.png") || has("pond"));
    }
}

TEST_F(StoryMenu, touchesNothingButStories) {
    for (const std::string folder : {"Saves", "cache", "photos"}) {
        folders.write("documents/" + folder + "/mine.png", "mine");
        folders.write("server/" + folder + "/Mirovel.xml", "<qzScenes/>");
    }
    for (const std::string story : {"Saves", "cache", "photos", ".", "../documents/photos"})
        for (const Button button : {download, erase}) EXPECT_EQ(press(button, story), story + " is no story");
    EXPECT_EQ(press(erase, ""), "No story name specified...");
    EXPECT_EQ(press(erase, "pnod"), "Story pnod can't be deleted");

    folders.write("server/pond/Mirovel.xml", "<qzScenes qzImage='../photos/mine.png'/>");
    folders.write("server/photos/mine.png", "theirs");
    EXPECT_EQ(press(download, "pond"), "Error downloading file: ../photos/mine.png");
    EXPECT_EQ(stage::readFile(folders / "documents/photos/mine.png"), "mine");

    field("10000").setString("server");
    EXPECT_EQ(press(download, "pond"), "Error downloading file: pond");
    allow("no");
    press(erase, "pond");
    EXPECT_TRUE(has("pond") && has("Saves/mine.png"));
}

TEST_F(StoryMenu, remembersTheServerWithoutItsLogin) {
    field("10000").keyboardDidHide();
    EXPECT_EQ(WUX::UserDataService::instance().get("TextField10000"), "ftp://server");
    EXPECT_EQ(field("10000").string(), "ftp://ann:secret@server");
}

TEST_F(StoryMenu, offersTheStoriesOfTheServer) {
    for (const std::string story : {"pond", "zipPackages", "owl", "star"})
        folders.write("server/" + story + "/x");
    press(list, "");
    book.sendNotification("1021", nullptr);
    seconds(0.1);
    tap(768, 269);  // the second of the first row
    seconds(0.1);
    EXPECT_EQ(field("10001").string(), "pond");
}

}  // namespace
