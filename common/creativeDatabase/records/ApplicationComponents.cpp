/*
 * Gives scripts access to services of the application by name. Each face is a thin layer that
 * passes calls on to an interface the platform may or may not have set, and without that interface
 * a call does nothing or answers false. applicationComponent picks the face and wraps it in a new
 * handle; the faces themselves hold no state, so one of each kind is enough for all handles.
 */
#include "ApplicationComponents.h"

#include <algorithm>

#include "AuthorMessage.h"
#include "BreadCrumbs.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "ComponentHandle.h"
#include "Director.h"
#include "Enumerations.h"
#include "IBackButtonManager.h"
#include "IBannerAds.h"
#include "IPlatformDialogManager.h"
#include "LuaDelegates.h"
#include "View.h"
#include "qzLog.h"

namespace {
using Interfaces = CQZActionsInterfaces;

// Kept for older scripts. Showing, pausing and resuming also tell the author that the interface is
// deprecated, while reset and vote are passed on without a word.
struct RateUsComponentImpl : WUX::IRateUsComponent {
    bool showRateUs(const std::string& location) override {
        ShowOnce(
            "IRateUsComponent is deprecated. please use IPlatformDialogComponent::loadDialog(\"rateUs\")");
        return Interfaces::ms_pRateUsService && Interfaces::ms_pRateUsService->showRateUsDialog(location);
    }
    void reset() override {
        if (Interfaces::ms_pRateUsService) Interfaces::ms_pRateUsService->reset();
    }
    void pause() override {
        ShowOnce("IRateUsComponent is deprecated::pause");
        if (Interfaces::ms_pRateUsService) Interfaces::ms_pRateUsService->pause();
    }
    void resume() override {
        ShowOnce("IRateUsComponent::resume is deprecated.");
        if (Interfaces::ms_pRateUsService) Interfaces::ms_pRateUsService->resume();
    }
    void vote(int value) override {
        if (Interfaces::ms_pRateUsService) Interfaces::ms_pRateUsService->vote(value);
    }
};

// The methods that take a name go through typeOf, which also tests for the manager. Once the type
// isn't -1, the manager can be used without another test.
struct PlatformDialogComponent : WUX::IPlatformDialogComponent {
    bool loadDialog(const std::string& name) override {
        const int type = typeOf(name);
        return type != -1 && Interfaces::ms_pPlatformDialogManager->loadDialog(type);
    }
    bool unloadDialog(const std::string& name) override {
        const int type = typeOf(name);
        if (type != -1) Interfaces::ms_pPlatformDialogManager->unloadDialog(type);
        // True means that the name was valid and the request was passed on, not that such a dialog
        // had been loaded.
        return type != -1;
    }
    bool isDialogLoaded(const std::string& name) override {
        const int type = typeOf(name);
        return type != -1 && Interfaces::ms_pPlatformDialogManager->isDialogLoaded(type);
    }
    void unloadAllDialogs() override {
        if (Interfaces::ms_pPlatformDialogManager) Interfaces::ms_pPlatformDialogManager->unloadAllDialogs();
    }

private:
    // An unknown name is logged, an empty one isn't; both give -1. A valid name gives -1 too when
    // there is no dialog manager.
    static int typeOf(const std::string& name) {  // −1 when there is nothing to ask
        const int type = CPlatformDialogTypeEnumData.resolve(name);
        if (type == -1 && !name.empty())
            qzPrint("loadDialog: failed  - Invalid platform dialog (no such platform dialog name)");
        return Interfaces::ms_pPlatformDialogManager ? type : -1;
    }
};

struct AdsComponentImpl : WUX::IAdsComponent {
    void showBanners() override {
        // The variable is set even when there is no banner service, so whatever reads it learns
        // what the script wants. It is set before the call, so the service already finds the new
        // value.
        WUX::variables().setVar("SHOW_ADS_IN_SCENE", 1);
        if (Interfaces::ms_pBannerAds) Interfaces::ms_pBannerAds->showBannerAdsAndScale();
    }
    void hideBanners() override {
        WUX::variables().setVar("SHOW_ADS_IN_SCENE", 0);
        if (Interfaces::ms_pBannerAds) Interfaces::ms_pBannerAds->hideBannerAdsAndScale();
    }
};

struct ApplicationComponentImpl : WUX::IApplicationComponent {
    bool activateBackButton() override {
        return Interfaces::ms_pBackButtonManager &&
               Interfaces::ms_pBackButtonManager->activatePlatformBackButton();
    }
    void disableBackButton() override {
        if (Interfaces::ms_pBackButtonManager) Interfaces::ms_pBackButtonManager->disableBackButton();
    }
    void enableBackButton() override {
        if (Interfaces::ms_pBackButtonManager) Interfaces::ms_pBackButtonManager->enableBackButton();
    }
    void showNoStoreConnectionDialog() override {
        stage::messageBox("Please check your Internet connection and try again.", "No Connection to Store");
    }
    float getResolutionRatio() override {  // at least 1; 0 for a hidden window
        const auto [width, height] = stage::Director::get().view().frameSize();
        // The longer side is divided by the shorter, so turning the device doesn't change the
        // result: 2000 by 1000 and 1000 by 2000 both give 2. The test for zero keeps a window
        // without a size from causing a division by zero.
        const auto [less, more] = std::minmax(width, height);
        return less > 0 ? more / less : 0;
    }
};

struct CrashAnalyticsToolComponentImpl : WUX::ICrashAnalyticsToolComponent {
    void addBreadCrumbLua(const std::string& text) override { BreadCrumbLog("Lua", text, "", 0); }
    void clearAllBreadCrumbs() override { WUX::CrashAnalyticsToolHandler::instance().clear(); }
};

// Each face lives as long as the program, as scripts may keep it.
template <class Face>
WUX::ComponentHandle* handle() {
    // The static belongs to one Face type, so each type gets its own object, made at the first
    // request and never deleted. Handles are new for each request, and several may share a face.
    static auto* face = new Face;
    return new WUX::ComponentHandle(face);
}
}  // namespace

// Names must match exactly, including case. Level data has a shared instance of its own and so
// doesn't go through handle. A new component needs a line here, or scripts get null.
WUX::ComponentHandle* applicationComponent(const std::string& name) {
    if (name == "IRateUsComponent") return handle<RateUsComponentImpl>();
    if (name == "IPlatformDialogComponent") return handle<PlatformDialogComponent>();
    if (name == "IAdsComponent") return handle<AdsComponentImpl>();
    if (name == "IApplicationComponent") return handle<ApplicationComponentImpl>();
    if (name == "ICrashAnalyticsToolComponent") return handle<CrashAnalyticsToolComponentImpl>();
    if (name == "GameLevelDataComponent")
        return new WUX::ComponentHandle(WUX::GameDataConfigDelegate::getSharedInstance());
    return nullptr;
}
