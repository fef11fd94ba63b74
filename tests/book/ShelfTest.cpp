/*
 * Opens the app shelf over a page and checks that the page is quiet meanwhile and wakes up
 * afterwards. The fixture gathers the shelf's notifications in heard, in the order they come, and
 * the tests compare that string with the state of the music, the gestures and the book's
 * variables.
 */
#include <gmock/gmock.h>

#include "Dispatcher.h"
#include "HubkitMoreAppsManager.h"
#include "MessageBox.h"
#include "NotificationCenter.h"
#include "PlayedBook.h"
#include "Switches.h"

namespace {

// A page with a button for the shelf in its lower left corner.
struct Shelf : PlayedBook {
    Shelf() {
        open("", R"(<qzLayer qzName='apps'><qzObject qzType='lable' qzImage='apps' qzFontSize='80'>
            <qzBasePosition x='10' y='10'/>
            <qzActionsGroup><qzAction qzType='startBookshelf' qzLocation='moreApps'/></qzActionsGroup>
            </qzObject></qzLayer>)");
        for (const char* name : {"showAppShelf", "appShelfSlider.popMenuItem", "closeAppShelf", "popAppShelf",
                                 "unPopAppShelf", "closeMoreApps"})
            WUX::NotificationCenter::sharedNotificationCenter().addObserver(
                name, this, [this](const std::string& posted, auto*) { heard += posted + " "; });
        stage::Switches::set("shelf on");
        frames(2);
    }
    // The observers write to heard through this, so they have to go before the fixture does.
    ~Shelf() override { WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this); }

    // Gives up after 600 frames without failing, so the checks that follow must notice a
    // notification that didn't come.
    void runUntil(const std::string& notification) {
        for (int i = 0; i < 600 && heard.find(notification) == heard.npos; ++i) frame();
    }
    static bool hasGestures() {
        return stage::Director::get().dispatcher().gestures().activeRect().width > 0;
    }

    std::string heard;
};

TEST_F(Shelf, quietsThePageUntilItHasClosed) {
    EXPECT_EQ(book.getFloatVar("showMoreApps"), 1);
    for (int visit = 0; visit < 2; ++visit) {
        heard.clear();
        tap(102, 77);
        runUntil("showAppShelf");
        EXPECT_FALSE(hasGestures());
        EXPECT_EQ(WUX::CMService::getState(), 0);
        seconds(2);
        // The whole string is compared, so a notification that came twice or out of turn fails
        // too.
        EXPECT_EQ(heard, "showAppShelf appShelfSlider.popMenuItem closeAppShelf closeMoreApps ");
        EXPECT_EQ(book.getFloatVar("closeMoreApps"), 1);
        EXPECT_EQ(WUX::CMService::getState(), 1);
        EXPECT_TRUE(hasGestures() && reacts());
    }
    qzServices::HubkitMoreAppsManager::get()->close(true);  // once too often
    seconds(0.1);
    EXPECT_TRUE(hasGestures());
}

TEST_F(Shelf, thatIsGoneAtTheLastMomentLeavesNothingBehind) {
    qzServices::HubkitMoreAppsManager::get()->show(true);
    seconds(3.4);
    stage::Switches::set("shelf off");
    seconds(1);
    // The shelf went without closeMoreApps, so the page must get its state and gestures back in
    // another way.
    EXPECT_EQ(heard, "popAppShelf unPopAppShelf ");
    EXPECT_EQ(book.getFloatVar("showMoreApps"), 0);
    EXPECT_EQ(journal("progress").back(), "hide");
    EXPECT_EQ(WUX::CMService::getState(), 1);
    EXPECT_TRUE(hasGestures());

    stage::Switches::set("shelf on");
    tap(102, 77);
    seconds(2);
    // heard still holds the first part of the test, hence only its end is looked at.
    EXPECT_THAT(heard, testing::EndsWith("closeMoreApps "));
}

}  // namespace
