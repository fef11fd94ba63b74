/*
 * Receives the calls that Java makes into the engine and passes them on to the managers concerned.
 * The functions hold no state: they look up a singleton or an interface pointer at the moment of
 * the call, and test the pointers that may not be set. registerPlatformCallbacks ties them to
 * their Java classes and has to run before Java makes the first of these calls.
 */
#include "PlatformCallbacks.h"

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "EntryPoints.h"
#include "HubkitBannersServiceManager.h"
#include "IBannerAds.h"
#include "IPopups.h"
#include "ImagePickerController.h"
#include "LocalNotificationManager.h"
#include "QzWakeUpNotificationsManager.h"
#include "SimpleRecordEngine.h"
#include "SplashManager.h"

namespace {

// The state crosses from Java as a bare number and must equal the enumerator's value.
// LocalNotificationHandler::handle has no default case, so with any other number the tap is logged
// and nothing more happens.
void notificationTapped(const std::string& id, const std::string& text, const std::string& scene, int state) {
    if (ILocalNotificationHandler* handler =
            LocalNotificationManager::sharedManager().getNotificationHandler())
        handler->handle(id, text, scene, static_cast<ILocalNotificationHandler::ApplicationState>(state));
}

void beforeAppExit() {
    // Scheduled before the exit callback, so that the notifications are in place should that call
    // end the application.
    QzWakeUpNotificationsManager::scheduleNotifications();
    WUX::CMService::exitAppAfterCallback();
}

void notifyStopRecord() { QZRecorder::SimpleRecordEngine::sharedEngine().notifyStopRecord(); }

// Empty but still registered, because in JNI a call to a native method without an implementation
// throws UnsatisfiedLinkError.
void onConfigurationReady() {}
void onSplashScreenAdded() { SplashManager::instance().onSplashWillShow(); }
void onSplashScreenDone() { SplashManager::instance().onSplashDidFinish(); }

// Before the first page there is nothing that a popup could cover.
void onHubkitReady() {
    if (!stage::Director::get().runningScene()) return;
    // Without a popup interface just the popup is left out; the splash manager still learns that
    // the services are ready.
    if (CQZActionsInterfaces::ms_pPopups) CQZActionsInterfaces::ms_pPopups->showPopupOnSessionStart();
    SplashManager::instance().setHubkitReadyReceived(true);
}

void onBannerShown() { qzServices::HubkitBannersServiceManager::instance().notifyListener(true); }
void onBannerHidden() { qzServices::HubkitBannersServiceManager::instance().notifyListener(false); }
// A failure goes to the banner interface and not to the listener, which hears of shown and hidden
// banners alone.
void onBannerFailed() {
    if (CQZActionsInterfaces::ms_pBannerAds) CQZActionsInterfaces::ms_pBannerAds->hideBannerAdsAndScale();
}
void onBannerConfigurationUpdate() {}

}  // namespace

// Both strings are looked up by name at run time: the class and the method must be spelt as in
// Java, and renaming one side alone breaks the call without a compile error.
void registerPlatformCallbacks() {
    using java::native;
    java::registerNatives("AudioRecorder", {native<&notifyStopRecord>("notifyStopRecord")});
    java::registerNatives("ImagePickerWrapperJni",
                          {native<&ImagePickerController::notifySuccessfulPick>("notifySuccessfulPick"),
                           native<&ImagePickerController::notifyPickingCancelled>("notifyPickingCancelled")});
    java::registerNatives("LocalNotificationCallback", {native<&notificationTapped>("notificationTapped"),
                                                        native<&beforeAppExit>("beforeAppExit")});
    java::registerNatives("HubkitServicesWrapperJni", {native<&onConfigurationReady>("onConfigurationReady"),
                                                       native<&onSplashScreenAdded>("onSplashScreenAdded"),
                                                       native<&onSplashScreenDone>("onSplashScreenDone"),
                                                       native<&onHubkitReady>("onHubkitReady")});
    java::registerNatives("HubkitBannersServiceDelegateJni",
                          {native<&onBannerShown>("onBannerShown"), native<&onBannerHidden>("onBannerHidden"),
                           native<&onBannerFailed>("onBannerFailed"),
                           native<&onBannerConfigurationUpdate>("onBannerConfigurationUpdate")});
}
