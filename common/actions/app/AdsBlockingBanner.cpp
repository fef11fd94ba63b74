/*
 * Makes a layer move between two places as the banner appears and disappears. The service's
 * callbacks become notifications, and a hidden carrier object in the layer answers them by moving
 * it. For the opening of a page, the layer's position is replaced by two variables, which scripts
 * set from the banner's state at that time. Expanding the compound prepares those scripts, and a
 * later step for the scene hands them over.
 */
#include <algorithm>
#include <cctype>

#include "BuildObjects.h"
#include "CCompundsFactory.h"
#include "CMService.h"
#include "GroupBuilder.h"
#include "HubkitBannersServiceManager.h"
#include "Journal.h"
#include "NewActions.h"
#include "Numbers.h"
#include "PanelStructs.h"

// A layer that steps aside while a banner covers its place. Where it stands when a page opens, that page's
// init script works out.

namespace {

constexpr const char *bannerShown = "bannerAdsShown", *bannerHidden = "bannerAdsHidden";
constexpr const char* bannerCarrier = "adsblockingBannerDummy";

void listenToBanner() {
    static bool listens = false;  // the service keeps its listeners for good
    auto& banners = qzServices::HubkitBannersServiceManager::instance();
    // With a banner at the top nothing is marked as done, so the next such layer asks again.
    if (listens || banners.isAlignedToTop()) return;
    listens = true;
    banners.setOnShowCallback([] { WUX::CMService::sendToNotificationCenter(bannerShown); });
    banners.setOnHideCallback([] { WUX::CMService::sendToNotificationCenter(bannerHidden); });
}

// The name stands in a script and in an expression: only letters and digits of the layer's stay as they are.
std::string positionVariable(const CompoundPlace& place, const char* axis) {
    // In scene 3 the layer "my-ad" gives "3_my_45ad_x", 45 being the code of the hyphen. The
    // scene's number keeps layers of the same name on different pages apart. The letters are
    // unsigned because isalnum doesn't accept negative values.
    std::string name = std::to_string(place.scene.m_sceneIndex) + "_";
    for (const unsigned char letter : place.layer.name.getString())
        name += std::isalnum(letter) || letter == '_' ? std::string(1, char(letter))
                                                      : "_" + std::to_string(letter);
    return name + "_" + axis;
}

// For 20 and 60 the script picks 20 while adsBlockingViewShown is 0 or not set, else 60. The form
// "a and b or c" works since every number, even 0, counts as true in Lua.
std::string positionScript(const std::string& variable, float own, float aside) {
    return "vars:setVar(\"" + variable + "\", (adsBlockingViewShown or 0) == 0 and " + stage::text(own) +
           " or " + stage::text(aside) + ")";
}

void CQZAdsBlockingBanner(QzObjectStructAdsBlockingBanner& banner, const CompoundPlace& place) {
    QzLayer& layer = place.layer;
    // The carrier's image marks a layer that already has its banner; a second one would move the
    // same layer.
    const bool hasOne = std::ranges::any_of(layer.m_childObjects, [](const auto& object) {
        return object->image.getStringSafely(0) == bannerCarrier;
    });
    if (layer.name.atDefault() || layer.name.getString().empty() || hasOne)
        return stage::messageBox("Layer that contain ads blocking must have a uniqe name !", "XML Error");
    listenToBanner();

    // Both places have to be read now, because the last line here overwrites the layer's own
    // position with the variables.
    const Percentages own = layer.basePosition.getPos(), aside = banner.adBlockingBannerShownPos.getPos();
    QzObject& carrier = CCreativeStructHelper::addHiddenLabel(layer, bannerCarrier);
    // Far outside the page: the carrier only carries the two groups.
    carrier.basePosition.setPos({-100, -100});
    carrier.parallelActionsGroup.setInt(10);
    notificationGroup(carrier, bannerShown).onLayer().then(moveTo(aside, 0.5f));
    notificationGroup(carrier, bannerHidden).onLayer().then(moveTo(own, 0.5f));

    const std::string x = positionVariable(place, "x"), y = positionVariable(place, "y");
    banner.initScripts = {positionScript(x, own.x, aside.x), positionScript(y, own.y, aside.y)};
    layer.basePosition.setPos("#" + x, "#" + y);
}

void setLayerPositionAccordingToAds(QzObjectStructAdsBlockingBanner& banner, const CompoundPlace& place) {
    for (const std::string& script : banner.initScripts) place.scene.initScript.setStringList(script);
}

}  // namespace

// One name, two steps: the first expands the compound in its layer, the second needs the scripts
// which that left in the banner.
void registerAdsBlockingBanner() {
    CCompundsFactory::instance().add("adsBlockingBanner", CQZAdsBlockingBanner);
    CCompundsFactory::instance().addForEachScene("adsBlockingBanner", setLayerPositionAccordingToAds);
}
