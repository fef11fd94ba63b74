/*
 * Checks when a web page opens over the book, what happens to the banner meanwhile, and what
 * clicks inside the web page lead to. The fixture takes the place of both the banner and the
 * message panel: each call leaves a note, and the panel's closing callback is kept in close until
 * a test calls it. Tests post a notification through after and read the notes it caused.
 */
#include <gmock/gmock.h>

#include "CQZActionsInterfaces.h"
#include "IBannerAds.h"
#include "Journal.h"
#include "MessageBox.h"
#include "NotificationCenter.h"
#include "PlayedBook.h"
#include "Switches.h"

namespace {

using WUX::NotificationData;

// Each web page stays open until it is closed here.
struct WebView : PlayedBook, IBannerAds {
    WebView() {
        CQZActionsInterfaces::ms_pBannerAds = this;
        folders.write("content/pages/help.html");
        stage::setMessagePanel(
            [this](const std::string& text, const std::string&, std::function<void()> closed) {
                note(text);
                close = std::move(closed);
            });
        const auto opens = [](const char* notification, const std::string& page) {
            return std::string(
                       "<qzObject qzType='lable' qzImage='help'><qzActionsGroup qzTrigger='notification' "
                       "qzNotificationIdentifyer='") +
                   notification + "'><qzAction qzType='webView' " + page + "/></qzActionsGroup></qzObject>";
        };
        open("", "<qzLayer qzName='help'>" + opens("2101", "qzWebViewURL='https://mirovel.example'") +
                     opens("2102", "qzWebViewURL='pages/help.html' qzWebViewIsLocalFile='YES'") +
                     "</qzLayer>");
        // Reading the notes empties them, so what opening the book left behind is dropped here.
        notes();
    }
    // The banner pointer and the panel both lead to this fixture and outlive it, so they must be
    // reset before it goes.
    ~WebView() override {
        CQZActionsInterfaces::ms_pBannerAds = nullptr;
        stage::setMessagePanel(nullptr);
        stage::Switches::clear();
    }
    void showBannerAdsAndScale() override { note("banner"); }
    void hideBannerAdsAndScale() override { note("no banner"); }
    bool bannerAdsShown() const override { return hasBanner; }

    std::string after(const std::string& notification) {
        book.sendNotification(notification, nullptr);
        seconds(0.3);
        return notes();
    }

    std::function<void()> close;
    bool hasBanner = false;
};

TEST_F(WebView, waitsUntilTheBannerHasGone) {
    hasBanner = true;
    EXPECT_THAT(after("2101"), testing::EndsWith(" no banner"));
    // The page was not yet open 0.3 seconds after the request, as the banner had to go first; now
    // it has had time.
    seconds(0.4);
    EXPECT_THAT(notes(), testing::EndsWith(" https://mirovel.example"));
    close();
    seconds(0.3);

    after("2101");
    // The page is left during that same wait, and the web page must then not open at all.
    book.goTo(1, fade, 1, true);
    seconds(2);
    EXPECT_THAT(notes(), testing::Not(testing::HasSubstr("https"))) << "its page was left";
}

TEST_F(WebView, liesAboveThePageUntilItIsClosed) {
    EXPECT_THAT(after("2101"), testing::EndsWith("no banner, 1 https://mirovel.example"));
    EXPECT_FALSE(reacts());
    // The first page is still open, so the last note is about the banner and no second address
    // follows.
    EXPECT_THAT(after("2102"), testing::EndsWith(" no banner")) << "one at a time";
    close();
    seconds(0.3);
    EXPECT_THAT(notes(), testing::EndsWith(" banner"));
    EXPECT_TRUE(reacts());

    EXPECT_THAT(after("2102"), testing::EndsWith(" pages/help.html"));
    book.goTo(1, fade, 0, true);
    seconds(0.5);
    // Closed while another page is shown. A web page must still be able to open after the return.
    close();
    book.goTo(0, fade, 0, true);
    seconds(0.5);
    notes();
    EXPECT_THAT(after("2101"), testing::EndsWith(" https://mirovel.example")) << "its page was left";
}

TEST_F(WebView, leavesTheShelfUncovered) {
    stage::Switches::set("shelf on");
    // Flag 0 leaves the banner hidden, and flag 1 brings it back.
    for (const double flag : {0, 1}) {
        after("2101");
        WUX::NotificationCenter::sharedNotificationCenter().post(
            "WebViewClosed", NotificationData::create()->set("flag", flag));
        seconds(0.3);
        EXPECT_EQ(notes().ends_with(" banner"), flag == 1) << "the shelf is ready, but not open";
    }
}

TEST_F(WebView, leadsIntoTheApp) {
    // The journal is emptied first, so that a check sees the effect of this click alone.
    const auto click = [](const char* scheme) {
        stage::Journal::clear();
        WUX::NotificationCenter::sharedNotificationCenter().post(
            "WebViewURLClicked", NotificationData::create()->set("scheme", scheme));
    };
    click("rate");
    EXPECT_THAT(journal("apps"), testing::IsEmpty()) << "no web page is open";
    after("2101");
    click("rate");
    EXPECT_THAT(journal("apps"), testing::ElementsAre("open store"));
    click("mail");
    EXPECT_THAT(journal("message"), testing::ElementsAre("Error text=Sending emails is not allowed"));
}

}  // namespace
