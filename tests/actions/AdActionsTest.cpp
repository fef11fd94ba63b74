/*
 * Plays advertising actions by name and compares the note each one leaves with a table. The
 * fixture is both the banner and the pop-up service: it enters itself in CQZActionsInterfaces, so
 * an action played by the test comes back to one of its overrides, which writes the note.
 */
#include "IBannerAds.h"
#include "IPopups.h"
#include "PlayedActions.h"

namespace {

// Says which advertisements content asks for.
struct AdActions : PlayedActions, IBannerAds, IPopups {
    AdActions() {
        CQZActionsInterfaces::ms_pBannerAds = this;
        CQZActionsInterfaces::ms_pPopups = this;
    }
    // The pointers are static and outlive the fixture, so they must not keep its address.
    ~AdActions() override {
        CQZActionsInterfaces::ms_pBannerAds = nullptr;
        CQZActionsInterfaces::ms_pPopups = nullptr;
    }
    void showBannerAdsAndScale() override { note("banner"); }
    void hideBannerAdsAndScale() override { note("no banner"); }
    bool isReadyToShowPopup() override { return false; }
    void showPopup(std::function<void()>) override {}
    void showPopupAt(const std::string& location) override { note(location); }
    void showPopupOnSessionStart() override {}
    void resetSession() override {}
    void toggleAnnouncements() override { note("announced"); }
};

TEST_F(AdActions, areAskedFor) {
    listen("rewardedAdNotReady");
    constexpr struct {
        const char *type, *xml, *asked;
    } cases[] = {
        {"startAds", "", "1 banner"},
        {"stopAds", "", "1 no banner"},
        {"showPopUpAd", "", "1 inScene"},
        {"showPopup", "<qzPopupActionLocation>shop</qzPopupActionLocation>", "1 APP_shop"},
        {"showPopup", "<qzPopupActionLocation></qzPopupActionLocation>", ""},
        {"setDebugInterstitialMode", "", "1 announced"},
        {"showVideoAd", "", "2 rewardedAdNotReady"},
        {"rateUs", "", ""},
    };
    for (const auto& row : cases) {
        // Reading empties the notes, so a row can't inherit those of the row before.
        notes();
        play(row.type, row.xml);
        // showVideoAd answers in the second frame, hence the 2 in its row; the other notes come in
        // the first.
        frames(2);
        EXPECT_EQ(notes(), row.asked) << row.type;
    }
}

}  // namespace
