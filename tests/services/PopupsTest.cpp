/*
 * Turns pages with popups switched ready or failing for named locations, and checks whether and
 * when the page goes on. The page's continuation is a callback given to showPopup(), which leaves
 * a note. The number before that note tells how late it came, 0 meaning at once. The journal of
 * locations shows which popups were really asked to appear.
 */
#include <gmock/gmock.h>

#include "AdGeneratorService.h"
#include "EnginePage.h"
#include "PopupsMgr.h"
#include "Switches.h"

using stage::Switches;

namespace {

// A page of a book that isn't the first. Without a window, a popup closes in the frame after it was shown.
struct Popups : EnginePage {
    Popups() {
        show();
        // Uses up the first page, which gets no popup, and throws its note away so that the tests
        // begin with the second.
        popups.showPopup([] {});
        frames(5);
        notes();
    }
    bool getInSceneTransition() const override { return turning; }
    // As the book does it.
    std::string turnPage() {
        // Asked before showPopup(), as the answer is about the popup still to come.
        const bool isCovered = popups.isReadyToShowPopup();
        popups.showPopup([this] { note("page"); });
        frames(10);
        return (isCovered ? "covered " : "") + notes();
    }
    // Keeps just the entries that begin with "show", in their order, as the location journal may
    // hold others.
    static std::string reached() {
        std::string all;
        for (const std::string& entry : journal("location"))
            if (entry.starts_with("show")) all += entry + ", ";
        return all;
    }

    bool turning = false;
    // Members are built in the order of their declaration, and each of these takes a reference to
    // those above it, so the order must stay.
    qzServices::AdGeneratorService banner;
    qzServices::LocationMgrHandler locations{banner};
    qzServices::PopupsMgr popups{locations, banner};
};

TEST_F(Popups, coverThePageThatComes) {
    EXPECT_EQ(turnPage(), "0 page") << "nothing is there";
    Switches::set("location sceneTransitions ready");
    EXPECT_EQ(turnPage(), "covered 3 page");
    // A popup that fails to appear must still let the page go on, here after 2 rather than 3.
    Switches::set("location sceneTransitions fails");
    EXPECT_EQ(turnPage(), "covered 2 page");

    // The location is ready from here on, so the page's own flag, the variable and the start of a
    // book are each shown to be enough to keep the popup away. Flag and variable are set back
    // before the next one is tried.
    Switches::set("location sceneTransitions ready");
    page.blockPopupAdsOnSceneStart.setBool(true);
    EXPECT_EQ(turnPage(), "0 page");
    page.blockPopupAdsOnSceneStart.setBool(false);
    setVar("SHOW_ADS_IN_SCENE", 2);
    EXPECT_EQ(turnPage(), "0 page");
    setVar("SHOW_ADS_IN_SCENE", 0);
    popups.startBook();
    EXPECT_EQ(turnPage(), "0 page");
}

TEST_F(Popups, beginASessionOnce) {
    Switches::set("location sessionStart ready");
    popups.showPopupOnSessionStart();
    frame();  // the page asks as well, and must not wait for ever
    EXPECT_EQ(turnPage(), "4 page");
    // A second request in the same session shows nothing, and the page doesn't wait.
    popups.showPopupOnSessionStart();
    EXPECT_EQ(turnPage(), "0 page");
    EXPECT_EQ(reached(), "show name=sessionStart attributes=1, ");
    // After the reset nobody asks for the session's popup by hand: the page turn alone has to wait
    // for it.
    popups.resetSession();
    EXPECT_EQ(turnPage(), "3 page");
}

TEST_F(Popups, showWhatContentAsksFor) {
    for (const char* location : {"location APP_shop ready", "location inScene ready"})
        Switches::set(location);
    page.blockPopupAdsOnSceneStart.setBool(true);  // that is for its start only
    popups.toggleAnnouncements();
    popups.showPopupAt("APP_shop");
    EXPECT_TRUE(popups.isPopUpInView());
    // Of the four requests two are shown. This one comes while the shop's popup is open and is
    // dropped, not queued, and the last one comes while the page is turning.
    popups.showPopupAt("inScene");  // one at a time
    frames(5);
    EXPECT_FALSE(popups.isPopUpInView());
    popups.showPopupAt("inScene");
    frames(5);
    turning = true;
    popups.showPopupAt("APP_shop");
    EXPECT_EQ(reached(), "show name=APP_shop attributes=1, show name=inScene attributes=1, ");
    EXPECT_THAT(journal("message"), testing::Contains(testing::HasSubstr("from location inScene")));
}

}  // namespace
