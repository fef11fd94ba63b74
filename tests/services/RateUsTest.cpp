/*
 * Checks when the two services for ratings may open their dialog, and what the newer one reports.
 * The fixture is both the book and the dialog manager: it tells the scene's index, keeps whether a
 * dialog is open, and passes a closing on to the newer service. Both find it through the static
 * pointers of CQZActionsInterfaces, which therefore must be set before a service is used.
 */
#include <gmock/gmock.h>

#include "CQZActionsInterfaces.h"
#include "ConfigurationService.h"
#include "IPlatformDialogManager.h"
#include "NoBook.h"
#include "RateUsService.h"
#include "Run.h"
#include "TestFolders.h"
#include "UserDataService.h"

using testing::ElementsAre;

namespace {

// A book open at its second page, with a dialog that asks for a rating.
struct RateUs : Run, NoBook, IPlatformDialogManager {
    RateUs() {
        CQZActionsInterfaces::ms_pContentController = this;
        CQZActionsInterfaces::ms_pPlatformDialogManager = this;
        CQZActionsInterfaces::ms_pRateUsService = &service;
        WUX::UserDataService::instance().forget();
    }
    // The static pointers would outlive the fixture and point to freed memory, so they are set to
    // null. The user data is shared as well, and is forgotten at both ends to let each test start
    // without an earlier answer.
    ~RateUs() override {
        CQZActionsInterfaces::ms_pContentController = nullptr;
        CQZActionsInterfaces::ms_pPlatformDialogManager = nullptr;
        CQZActionsInterfaces::ms_pRateUsService = nullptr;
        WUX::UserDataService::instance().forget();
    }
    int getSceneIndex() const override { return scene; }
    void addDialog(std::shared_ptr<QzPlatformDialog>) override {}
    // Assigns and returns in one: opening succeeds for every id, and the dialog counts as loaded
    // from then on.
    bool loadDialog(int) override { return isOpen = true; }
    // The newer service learns of a closing only by this call, so its tests must close with
    // unloadDialog() and not by clearing isOpen.
    void unloadDialog(int) override {
        isOpen = false;
        service.onClose();
    }
    bool isDialogLoaded(int) const override { return isOpen; }
    void unloadAllDialogs() override {}

    TestFolders folders;
    int scene = 1;
    bool isOpen = false;
    qzServices::RateUsServiceNew service;
    qzServices::RateUsServiceDeprecated old;
};

TEST_F(RateUs, asksOnceForEachVersion) {
    EXPECT_TRUE(service.showRateUsDialog("end"));
    EXPECT_FALSE(service.showRateUsDialog("end")) << "it is open";
    // Closed without a vote, so the question may be asked again, even from another place.
    unloadDialog(0);
    EXPECT_TRUE(service.showRateUsDialog("shop"));
    // A vote settles it, so after this closing the service refuses until it is reset.
    service.vote(4);
    unloadDialog(0);
    EXPECT_FALSE(service.showRateUsDialog("shop"));
    service.reset();
    // The dialog opens for an empty location too, but isn't reported: three openings leave two
    // events named QZ_QZ_RateUsDialog below.
    EXPECT_TRUE(service.showRateUsDialog(""));
    service.vote(6);  // counts as an answer, but isn't reported
    service.pause();
    unloadDialog(0);
    EXPECT_FALSE(service.showRateUsDialog("end"));
    EXPECT_THAT(
        journal("analytics"),
        ElementsAre("event name=QZ_QZ_RateUsDialog QZ_Location ID=end",
                    "event name=QZ_QZ_RateUsResult QZ_Location ID=QZ_Close_end QZ_Is Suppressed=QZ_No",
                    "event name=QZ_QZ_RateUsDialog QZ_Location ID=shop",
                    "event name=QZ_QZ_RateUsResult QZ_Location ID=QZ_High_shop",
                    "event name=QZ_QZ_RateUsResult QZ_Location ID=QZ_Close_shop QZ_Is Suppressed=QZ_Yes"));
}

TEST_F(RateUs, olderScriptsAskWhenTheyAreArmed) {
    // Clears the flag itself rather than by unloadDialog(), which would tell the newer service of
    // a dialog it never opened. Without that, the next question would find a dialog open.
    const auto asks = [this] {
        const bool did = old.showRateUsDialog("end");
        isOpen = false;
        return did;
    };
    EXPECT_FALSE(asks());
    old.arm(true);
    // Neither the cover nor a pause uses up the arming: the question at the second page succeeds
    // later without another arm().
    scene = 0;
    EXPECT_FALSE(asks()) << "on the cover";
    scene = 1;
    old.pause();
    EXPECT_FALSE(asks());
    old.resume();
    EXPECT_TRUE(asks());
    // Armed again, but the last question was a moment ago. After 600 seconds the same steps
    // succeed.
    old.arm(true);
    EXPECT_FALSE(asks()) << "so soon";
    seconds(600);
    old.arm(true);
    EXPECT_TRUE(asks());
}

}  // namespace
