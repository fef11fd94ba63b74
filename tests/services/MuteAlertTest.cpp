/*
 * Drives the mute alert's wrapper through time, user settings and help pages, and reads from the
 * journal which calls would have reached the device or the web view. The user data is a shared
 * instance, so the tests clear it when they are done.
 */
#include <gmock/gmock.h>

#include "DialogStructs.h"
#include "Journal.h"
#include "MuteAlertWrapper.h"
#include "PlayingBook.h"
#include "TestFolders.h"
#include "UserDataService.h"

namespace {

using qzServices::MuteAlertWrapper;
using testing::ElementsAre;
using testing::IsEmpty;

struct MuteAlert : PlayingBook {
    ~MuteAlert() override { WUX::UserDataService::instance().forget(); }
    // Empties the whole journal after reading, so the next call returns just what was added since.
    static std::vector<std::string> calls() {
        const auto all = journal("java");
        stage::Journal::clear();
        return all;
    }
    MuteAlertWrapper alert;
};

TEST_F(MuteAlert, comesOnceAndLeavesTimeToBegin) {
    alert.displayMuteAlert();
    alert.displayMuteAlert();
    // Two requests are pending by now, yet nothing may be called before two seconds are nearly
    // over, and later just one call comes.
    seconds(1.9);
    EXPECT_THAT(calls(), IsEmpty());
    seconds(3);
    EXPECT_THAT(calls(), ElementsAre("skipped method=AudioManagerService.displayMuteAlert"));
}

TEST_F(MuteAlert, isPreparedOnlyIfItMayCome) {
    alert.muteTestResponse(true);
    alert.initMuteTest(nullptr);
    EXPECT_THAT(calls(), ElementsAre("skipped method=AudioManagerService.initMuteTest"));
    WUX::UserDataService::instance().put("show_mute_alert", "0");
    alert.muteTestResponse(true);
    alert.initMuteTest(nullptr);
    EXPECT_FALSE(alert.isDeviceMuted());
    // Neither forgetting the setting nor resetting the session brings the test or the alert back
    // in this wrapper: the journal stays empty to the end.
    WUX::UserDataService::instance().forget();
    alert.resetSession();
    alert.initMuteTest(nullptr);
    alert.displayMuteAlert();
    seconds(3);
    EXPECT_THAT(calls(), IsEmpty());
}

TEST_F(MuteAlert, hasAPageOfHelp) {
    TestFolders folders;
    folders.write("content/pages/sound.html");
    alert.showMuteHelp();  // there is none yet
    book.m_pMuteHelpPage = std::make_shared<QzActionStructWebView>();
    // One address lies in the book's content and one on the web. Both must reach the web view
    // unchanged, and the earlier call without a page must add no entry.
    for (const char* help : {"pages/sound.html", "https://mirovel.example/sound"}) {
        book.m_pMuteHelpPage->webViewURL.setString(help);
        alert.showMuteHelp();
        frame();
        setVar("webViewIsShown", 0);  // it was closed
    }
    EXPECT_THAT(journal("web"),
                ElementsAre("open address=pages/sound.html", "open address=https://mirovel.example/sound"));
}

}  // namespace
