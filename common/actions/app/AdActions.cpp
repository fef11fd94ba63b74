/*
 * Passes content's wishes about advertisements on to the services that show them. Each function
 * makes one call and returns at once. Banners and popups go through pointers that may be null, and
 * then nothing happens; the rewarded video comes from its own factory. Only showPopup reads
 * anything from its record.
 */
#include "AuthorMessage.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "DeviceServices.h"
#include "DialogStructs.h"
#include "IBannerAds.h"
#include "IPopups.h"
#include "qzLog.h"

// Advertisements. Whether one may be shown now is for the services to decide; nobody waits for it here.

using Interfaces = CQZActionsInterfaces;

namespace {

void CQZStartAds(const QzActionStructBase&, const ActionInfo&) {
    if (Interfaces::ms_pBannerAds) Interfaces::ms_pBannerAds->showBannerAdsAndScale();
}

void CQZStopAds(const QzActionStructBase&, const ActionInfo&) {
    if (Interfaces::ms_pBannerAds) Interfaces::ms_pBannerAds->hideBannerAdsAndScale();
}

void CQZShowPopUpAd(const QzActionStructBase&, const ActionInfo&) {
    if (Interfaces::ms_pPopups) Interfaces::ms_pPopups->showPopupAt("inScene");
}

// The prefix keeps content's places apart from the fixed "inScene" of showPopUpAd: "shop" is asked
// for as "APP_shop". An empty place is only logged.
void CQZShowPopup(const QzActionStructShowPopup& data, const ActionInfo&) {
    const std::string location = data.popupActionLocation.getString();
    if (location.empty())
        qzPrint("CQZShowPopup::update ERROR: qzPopupActionLocation is not configured!!!");
    else if (Interfaces::ms_pPopups)
        Interfaces::ms_pPopups->showPopupAt("APP_" + location);
}

void CQZShowVideoAd(const QzActionStructBase&, const ActionInfo&) {
    qzPrint("CQZShowVideoAd:: showing rewarded ad video");
    RewardedAdsServiceFactory::getRewardedAdsService()->show();
}

// A toggle, not a setting: a second action undoes the first.
void CQZSetDebugInterstitialMode(const QzActionStructBase&, const ActionInfo&) {
    if (Interfaces::ms_pPopups) Interfaces::ms_pPopups->toggleAnnouncements();
}

// Opens no rating; it only tells the author to use the service instead.
void CQZRateUs(const QzActionStructBase&, const ActionInfo&) {
    ShowOnce("Using old AppRater - is deprecated. Please use the new rate us service");
}

}  // namespace

void registerAdActions(CActionsFactory& actions) {
    actions.add("startAds", CQZStartAds);
    actions.add("stopAds", CQZStopAds);
    actions.add("showPopUpAd", CQZShowPopUpAd);
    actions.add("showPopup", CQZShowPopup);
    actions.add("setDebugInterstitialMode", CQZSetDebugInterstitialMode);
    actions.add("showVideoAd", CQZShowVideoAd);
    actions.add("rateUs", CQZRateUs);
}
