/*
 * Covers the list of open dialogs, the platform dialogs and the components through which scripts
 * reach the application. The fixture implements the back button, banner and rating services itself
 * and registers itself as each of them. Calls are written down with note(), and notes() hands over
 * what has gathered since it was last read, so a test can check the showing and the closing of a
 * dialog separately.
 */
#include "CVarsContainer.h"
#include "IBackButtonManager.h"
#include "IBannerAds.h"
#include "LogicStructs.h"
#include "OpenBook.h"
#include "QzPlatformDialog.h"
#include "ScriptServices.h"
#include "UserDataService.h"

namespace {

struct Dialogs : OpenBook, IBackButtonManager, IBannerAds, WUX::RateUsInterface {
    Dialogs() {
        // The list of dialogs and the variables are shared by the whole process, so what an
        // earlier test left behind has to go first.
        QzDialogLayer::dialogLayers.clear();
        WUX::CVarsContainer::instance().clear();
        CQZActionsInterfaces::ms_pBackButtonManager = this;
        CQZActionsInterfaces::ms_pBannerAds = this;
        WUX::CVarsContainer::instance().clear();
        CQZActionsInterfaces::ms_pRateUsService = this;
    }
    ~Dialogs() override {
        // The services are this fixture, which ends with the test, so the global pointers must not
        // keep it.
        CQZActionsInterfaces::ms_pBackButtonManager = nullptr;
        CQZActionsInterfaces::ms_pBannerAds = nullptr;
        CQZActionsInterfaces::ms_pRateUsService = nullptr;
    }
    bool activatePlatformBackButton() override { return note("back"), true; }
    void disableBackButton() override { note("back off"); }
    void enableBackButton() override { note("back on"); }
    // Records the variable as it is at the moment of the call. A note of "banner 1" therefore
    // proves that it was set before the service was asked.
    void showBannerAdsAndScale() override { note("banner" + adsInScene()); }
    void hideBannerAdsAndScale() override { note("no banner" + adsInScene()); }
    void vote(int value) override { note("vote " + std::to_string(value)); }
    bool showRateUsDialog(const std::string& location) override { return note("rate at " + location), true; }
    void arm(bool) override {}
    void resume() override {}
    void pause() override {}
    void reset() override {}
    void onClose() override { note("rated"); }

    using OpenBook::loadLayer;
    void load(QzLayer& layer, int z = 0) {
        loadLayer(&layer, nullptr, 0, 0, -1, true, false);
        // The node exists only after loading, so the depth can't be set earlier.
        layer.getEngineNode()->setZOrder(z);
    }
    static std::string topName() {
        // The name has to be saved first; it is then read back from the user data.
        QzDialogLayer::saveTopDialogNameForAnalytics();
        return WUX::UserDataService::instance().get("dialogName");
    }
    static std::string adsInScene() {
        const std::string shown = WUX::CVarsContainer::instance().getStringVar("SHOW_ADS_IN_SCENE");
        return shown.empty() ? "" : " " + shown;
    }
    static float exitDialogUsed() { return WUX::CVarsContainer::instance().getFloatVar("exitDialogUsed"); }
};

// The highest depth wins, and among equals the one loaded last: first and last both have 5, so
// last is on top. Loading low later with depth 1 doesn't change that.
TEST_F(Dialogs, theLastOneInFrontIsOnTop) {
    EXPECT_EQ(topName(), "No qzDialog");
    QzDialogLayer low, first, last;
    auto gone = std::make_unique<QzDialogLayer>();
    first.name.setString("first");
    load(first, 5);
    EXPECT_EQ(topName(), "first");
    load(last, 5);
    load(low, 1);
    load(*gone, 9);
    // With depth 9 this one was in front. Its destructor must take it out of the list, or the next
    // query would return a dead dialog.
    gone = nullptr;
    EXPECT_EQ(QzDialogLayer::topDialogLayer(), &last);
    EXPECT_EQ(topName(), "Unnamed qzDialog");
    last.reset();  // its page was left
    // The dialog that was reset is skipped. Popping then goes on by depth, 5 before 1, and ends
    // with nullptr.
    EXPECT_EQ(QzDialogLayer::popTopDialogLayer(), &first);
    EXPECT_EQ(QzDialogLayer::popTopDialogLayer(), &low);
    EXPECT_EQ(QzDialogLayer::popTopDialogLayer(), nullptr);
    load(last);
    unloadLayer(&last);
    EXPECT_EQ(QzDialogLayer::topDialogLayer(), nullptr);
}

TEST_F(Dialogs, mayEndWithTheirOwnClosing) {
    // Declared ahead of its value, because the callback captures it by reference and destroys the
    // dialog through it.
    std::unique_ptr<QzUnloadCallbackDialogLayer> blocker;
    blocker = std::make_unique<QzUnloadCallbackDialogLayer>(
        [&, text = std::string("a text of its own, on the heap")] {
            // The callback is cleared and its dialog deleted while it is still running. The
            // captured text is used after that, so the dialog must not run the callback from its
            // own member.
            blocker->setPaintBlockerCallback({});
            blocker = nullptr;
            note(text);
        });
    load(*blocker);
    unloadLayer(blocker.get());
    EXPECT_EQ(blocker, nullptr);
    EXPECT_EQ(notes(), "0 a text of its own, on the heap");
    EXPECT_EQ(QzDialogLayer::topDialogLayer(), nullptr);
}

// A row gives the type, what is noted when the dialog opens and what is noted when it closes. The
// age gate turns the back button off while it is open and brings the banner back afterwards.
TEST_F(Dialogs, ofThePlatformDoWhatTheirTypeAsksFor) {
    const struct {
        const char *type, *shown, *closed;
    } cases[] = {
        {"rateUs", "", "0 rated"},
        {"exitApp", "", ""},
        {"ageGate", "0 back off", "0 back on, 0 banner"},
        {"contactSupport", "", ""},
    };
    for (const auto& [type, shown, closed] : cases) {
        QzPlatformDialog dialog;
        dialog.type.setEnum(std::string(type));
        dialog.onLoadFinished();
        EXPECT_EQ(dialog.getTargetId(), type);
        EXPECT_TRUE(dialog.loadDialog());
        EXPECT_EQ(notes(), shown) << type;
        // The comparison yields 1 for exitApp and 0 for the others, which is what the variable
        // must hold while the dialog is open. It must be 0 again after closing.
        EXPECT_EQ(exitDialogUsed(), type == std::string("exitApp")) << type;
        EXPECT_FALSE(dialog.loadDialog()) << "it is open";
        dialog.unloadDialog();
        EXPECT_EQ(notes(), closed) << type;
        EXPECT_EQ(exitDialogUsed(), 0);
    }
    // Without a content controller the exit dialog can't open, and a failed attempt must not leave
    // the variable set.
    CQZActionsInterfaces::ms_pContentController = nullptr;
    QzPlatformDialog exit;
    exit.type.setEnum("exitApp");
    EXPECT_FALSE(exit.loadDialog());
    EXPECT_EQ(exitDialogUsed(), 0) << "nothing was shown";
}

TEST_F(Dialogs, thatAskForARatingCloseWhenTouchedAnywhere) {
    const std::string closes = "GeneralPlatformDialogCloseNotification";
    const auto post = [&] { WUX::NotificationCenter::sharedNotificationCenter().post(closes); };
    // The first round has no notification of its own, so the touch area posts the general one and
    // the dialog closes on it. In the second round the area posts "2000", and the general one must
    // leave the dialog open.
    for (const char* ownNotification : {"", "2000"}) {
        auto dialog = std::make_unique<QzPlatformDialog>();
        dialog->type.setEnum("rateUs");
        dialog->onCloseNotification.setString(ownNotification);
        addObject(*dialog, "star");
        dialog->onLoadFinished();
        // The generated area comes before star in the list and is 100 wide from its left to its
        // right corner.
        const QzObject& area = *dialog->m_childObjects.at(0);  // behind everything else
        EXPECT_TRUE(area.isGenerated());
        EXPECT_EQ(area.topRightX.getFloat() - area.topLeftX.getFloat(), 100);
        EXPECT_TRUE(area.containsActionGroup(valueOf(CTriggerFlagsData, "onTouchesBegan")));
        const auto& action = *area.m_actionGroups[0]->sequences.at(0)->actions.at(0);
        // Casting a reference throws if the action is of another type, so a wrong action fails the
        // test too.
        EXPECT_EQ(dynamic_cast<const QzActionStructNotification&>(action).notificationIdentifyer.getString(),
                  *ownNotification ? ownNotification : closes);
        dialog->loadDialog();
        post();
        EXPECT_EQ(notes(), *ownNotification ? "" : "0 rated");
        dialog = nullptr;
        // The dialog is destroyed, so its subscription must be gone. A note made here in the first
        // round would turn up in the second round's notes().
        post();
    }
}

TEST_F(Dialogs, scriptsReachTheApplication) {
    // The second argument is a typed null pointer that only tells the compiler which Face to use.
    // The handle is deleted on return, so the face must belong to something that lives longer.
    const auto face = [this]<class Face>(const char* name, Face*) {
        const std::unique_ptr<WUX::ComponentHandle> handle(book.getComponent(name));
        return handle ? static_cast<Face*>(handle->face()) : nullptr;
    };
    auto* ads = face("IAdsComponent", static_cast<WUX::IAdsComponent*>(nullptr));
    ads->showBanners();
    ads->hideBanners();
    // The variable changes before the service is called: 1 for showing, 0 for hiding.
    EXPECT_EQ(notes(), "0 banner 1, 0 no banner 0");
    auto* application = face("IApplicationComponent", static_cast<WUX::IApplicationComponent*>(nullptr));
    EXPECT_TRUE(application->activateBackButton());
    EXPECT_EQ(notes(), "0 back");
    EXPECT_FLOAT_EQ(application->getResolutionRatio(), 1024.f / 768);
    EXPECT_TRUE(face("IRateUsComponent", static_cast<WUX::IRateUsComponent*>(nullptr))->showRateUs("end"));
    EXPECT_EQ(notes(), "0 rate at end");
    // An unknown component gives nullptr, and so does a known one asked for with a second name.
    EXPECT_EQ(book.getComponent("IXmlEngineComponent"), nullptr);
    EXPECT_EQ(book.getComponent("IAdsComponent", "any"), nullptr);
}

}  // namespace
