#include "DataStructs.h"
#include "DebugActions.h"
#include "EnginePage.h"
#include "Label.h"
#include "TextField.h"
#include "UserDataService.h"

namespace {

// The menu with which authors try their stories: text fields for the server and the story.
struct StoryMenu : EnginePage {
    StoryMenu() : EnginePage(1024, 768) {
        registerDebugActions();
        for (const char* id : {"10000", "10001"}) add("textFieldInput", "", {50, 80}).id.setString(id);
        show();
        field(0).setString("ftp://ann:secret@server");
    }
    stage::TextField& field(size_t index) const {
        return dynamic_cast<stage::TextField&>(*layer.m_childObjects[index]->getEngineNode());
    }
    void play(const char* action) {
        QzActionStructData data;
        data.type.setEnum(action);
        data.data.setString("10001");
        engine.playAction(&layer, layer.m_childObjects[0].get(), &data);
        frame();
    }
    std::string message() const {
        const auto* label = dynamic_cast<const stage::Label*>(engine.getMainLayer()->childByTag(10001));
        return label ? label->text() : "";
    }
    void downloadServerOptions(const std::string& server) override { note(server); }
};

TEST_F(StoryMenu, deletesNothingButStories) {
    auto& data = WUX::UserDataService::instance();
    const std::string picture = folders.write("documents/picture.png");
    const std::string file = folders.write("documents/pond/Mirovel.xml");
    const struct {
        const char *typed, *action, *message;
        bool isThere;
    } cases[] = {
        {"pond.zip", "downloadBook", "Error downloading file: pond", true},
        {"pond", "playBook", "Error downloading file: pond", true},
        {"pond", "clearDynamicContent", "", true},
        {"", "deleteBook", "No story specified...", true},
        {".zip", "deleteBook", "No story specified...", true},
        {"pnod", "deleteBook", "Story pnod can't be deleted", true},
        {".", "deleteBook", "Story . can't be deleted", true},
        {"../documents/pond", "deleteBook", "Story ../documents/pond can't be deleted", true},
        {"pond.zip", "deleteBook", "Story pond has been deleted", false},
    };
    data.put("pond", "yes");
    for (const auto& [typed, action, shown, isThere] : cases) {
        field(1).setString(typed);
        play(action);
        EXPECT_EQ(message(), shown) << action;
        EXPECT_EQ(WUX::CMService::checkFileExistence(file), isThere) << typed;
        EXPECT_EQ(data.get("pond"), isThere ? "yes" : "") << typed;
    }
    EXPECT_TRUE(WUX::CMService::checkFileExistence(picture));
}

TEST_F(StoryMenu, asksTheServerForItsStories) {
    notes();
    play("downloadS3Options");
    EXPECT_EQ(notes(), "1 ftp://ann:secret@server");
}

}  // namespace
