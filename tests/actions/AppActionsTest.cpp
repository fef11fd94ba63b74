/*
 * Checks what content can ask of the application: platform dialogs, a new start of the book,
 * leaving it, and the back button. The fixture stands in for the dialog manager, so requests for
 * dialogs and starts come back to it as notes that begin with the number of the frame. Leaving is
 * read from journals, and the back state from CMService.
 */
#include <gmock/gmock.h>

#include "CMService.h"
#include "IPlatformDialogManager.h"
#include "PlayedActions.h"
#include "Post.h"
#include "Switches.h"

namespace {

// The application around the book notes what content asks of it.
struct AppActions : PlayedActions, IPlatformDialogManager {
    AppActions() { CQZActionsInterfaces::ms_pPlatformDialogManager = this; }
    ~AppActions() override { CQZActionsInterfaces::ms_pPlatformDialogManager = nullptr; }

    std::string asked(const std::string& type, const std::string& xml = "") {
        // Drops old notes, so that the answer holds what this one action caused within a frame.
        notes();
        play(type, xml);
        frame();
        return notes();
    }

    void addDialog(std::shared_ptr<QzPlatformDialog>) override {}
    bool loadDialog(int type) override { return note("open " + std::to_string(type)), true; }
    void unloadDialog(int type) override { note("close " + std::to_string(type)); }
    bool isDialogLoaded(int) const override { return false; }
    void unloadAllDialogs() override {}

    void startBook(int transition) override { note("start " + std::to_string(transition)); }
    bool isConfigureResolution() const override { return otherSize; }
    void configureDesignResolution() override { note("size"); }
    bool otherSize = false;
};

TEST_F(AppActions, openAndCloseDialogsButDoNotAskForARating) {
    const auto type = [](const char* name) {
        return "<qzDialogType>" + std::string(name) + "</qzDialogType>";
    };
    EXPECT_EQ(asked("loadPlatformDialog", type("exitApp")), "1 open 2");
    // The rating dialog isn't opened, but closing it is passed on with its number 0.
    EXPECT_EQ(asked("loadPlatformDialog", type("rateUs")), "");
    EXPECT_EQ(asked("unLoadPlatformDialog", type("rateUs")), "1 close 0");
}

TEST_F(AppActions, startTheBookAgain) {
    const std::string curl = "<qzTransitionType>flipX</qzTransitionType>";
    EXPECT_EQ(asked("startBook", curl),
              "1 start " + std::to_string(CPageTransitionEnumData.resolve("flipX")));
    // With another size to set, the start no longer comes in the first frame: the curtain falls,
    // then the size is set, then the book starts.
    otherSize = true;
    stage::setFileResolver(&WUX::CMService::lookForFile);  // the curtain is a picture of the app
    EXPECT_EQ(asked("startBook", curl), "");               // it falls first
    seconds(1);
    // The frame numbers are left open; what counts is that the size comes before the start.
    EXPECT_THAT(notes(), testing::MatchesRegex("[0-9]+ size, [0-9]+ start 4"));
}

TEST_F(AppActions, leaveTheApplication) {
    for (const bool wasAsked : {false, true}) {
        WUX::CVarsContainer::instance().setVar("exitDialogUsed", wasAsked);
        play("exitApplication");
        frame();
        EXPECT_EQ(journal("device").back(), "exit");
        // The bool is the expected count: no entry if the variable was false, one if it was true.
        EXPECT_EQ(journal("analytics").size(), wasAsked);
    }
}

TEST_F(AppActions, pressTheBackButton) {
    listen("androidBackButtonPressed");
    EXPECT_EQ(asked("simulateBackButtonPressed"), "1 androidBackButtonPressed");
    play("setBackState", "<qzIntValue>2</qzIntValue>");
    frame();
    EXPECT_EQ(WUX::CMService::getState(), 2);
    // The state is static and would otherwise stay 2 for later tests.
    WUX::CMService::setState(1);
}

}  // namespace
