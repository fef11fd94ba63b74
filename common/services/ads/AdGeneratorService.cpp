/*
 * Shows and hides the banner and fits the page on show into the space beside it. Both requests go
 * through scaleScene(), which decides whether the page has to change and who must wait;
 * startScaling() then runs the actions and sets the timer m_end. When that fires, onScalingEnded()
 * puts the page exactly in place and calls those who waited in m_pendingCallbacks. Changes that
 * the Java side reports enter by scaleSceneOriginal(). m_page and m_state belong together: the
 * state says nothing about any other page.
 */
#include "AdGeneratorService.h"

#include <algorithm>

#include "Audience.h"
#include "CQZActionsInterfaces.h"
#include "Call.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "HubkitBannersServiceManager.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "NotificationCenter.h"
#include "QZMoves.h"
#include "QzScene.h"
#include "View.h"
#include "qzLog.h"

using Interfaces = CQZActionsInterfaces;
using stage::Node;
using WUX::NotificationCenter;

namespace qzServices {

namespace {
constexpr float scalingTime = 0.5;

HubkitBannersServiceManager& banner() { return HubkitBannersServiceManager::instance(); }

const char* scaleBooleanToString(SceneScaleState state) {
    return state == SceneScaleState::partialScreen ? "Scale-To-Partial-Screen(for showing banners)"
                                                   : "Scale-To-Full-Screen(for hiding banners)";
}

Node* pageOnShow() {
    return Interfaces::ms_pGraphicInteface ? Interfaces::ms_pGraphicInteface->getMainLayer() : nullptr;
}

// The strip never covers the shelf with more apps.
void setBookshelfInView(bool shown) { java::call("EngineActivity", "bookshelfInView", "(Z)V", shown); }

// Content has something that keeps touches away from the strip.
void setBlockingView(bool needed) {
    // The variable has to be set first, because the notification is chosen by its value.
    WUX::variables().setVar("adsBlockingViewShown", needed);
    AdGeneratorService::blockingViewSendNotification();
}

struct Layout {
    float scaleY = 1;
    stage::Point position;
};

// A page is scaled about its middle, so half of the strip's height brings its edge to that of the strip.
Layout layoutOf(SceneScaleState state) {
    stage::Director& director = stage::Director::get();
    const float frame = director.view().frameSize().height;
    // The default layout is the unscaled page at the origin. This also keeps a frame without
    // height out of the division below.
    if (state == SceneScaleState::fullScreen || frame <= 0) return {};
    const float height = banner().getAdHeight(), density = banner().getDensity();
    qzPrint("AdGeneratorService::scaleScene(to partial for hiding): adHeight %f density %f", double(height),
            double(density));
    // The share of the frame under the strip: a height of 50 at density 2 in a frame of 1000 gives
    // 0.1, so the page is scaled to 0.9. The limit of 1 keeps the scale from turning negative.
    const float covered = std::min(height * density / frame, 1.f);
    // With a window 640 high and 0.1 covered, the page loses 32 at each edge. Moving it by 32 away
    // from the strip closes the gap on the far side and leaves 64 free for the strip.
    const float way = covered * director.winSize().height / 2;
    return {1 - covered, {0, banner().isAlignedToTop() ? -way : way}};
}
}  // namespace

AdGeneratorService::AdGeneratorService() {
    auto& notifications = NotificationCenter::sharedNotificationCenter();
    notifications.addObserver("showAdsDebug", this, [this](auto&, auto*) { hideForDebugging(false); });
    notifications.addObserver("hideAdsDebug", this, [this](auto&, auto*) { hideForDebugging(true); });
    // The banner manager keeps its callbacks for good, so they must not rely on this object being
    // alive.
    const stage::Weak<AdGeneratorService> alive = this;
    banner().setOnShowCallback([alive] {
        if (alive) alive->scaleSceneOriginal(SceneScaleState::partialScreen);
    });
    banner().setOnHideCallback([alive] {
        if (alive) alive->scaleSceneOriginal(SceneScaleState::fullScreen);
    });
}

AdGeneratorService::~AdGeneratorService() {
    // The observers hold a plain pointer to this object and must not outlive it.
    NotificationCenter::sharedNotificationCenter().removeObserver(this);
}

bool AdGeneratorService::isActive() const { return !m_adsHiddenByDebug && banner().isActive(); }
bool AdGeneratorService::bannerAdsShown() const { return banner().bannerAdsShown(); }
float AdGeneratorService::getAdHeight() const { return banner().getAdHeight() * banner().getDensity(); }

bool AdGeneratorService::shouldShowAds() const {
    const IContentController* book = Interfaces::ms_pContentController;
    const QzScene* scene = book ? book->getBookCurrentScene() : nullptr;
    if (!scene) return true;
    // 1 shows the banner on every page and 2 or more on none; other values below 2 leave it to the
    // page's own setting.
    const float choice = WUX::variables().getFloatVar("SHOW_ADS_IN_SCENE");
    return scene->showAdsInScene.getBool() ? choice < 2 : choice == 1;
}

void AdGeneratorService::blockingViewSendNotification() {
    NotificationCenter::sharedNotificationCenter().post(
        WUX::variables().getFloatVar("adsBlockingViewShown") == 1 ? "blockingViewAdded"
                                                                  : "blockingViewRemoved");
}

void AdGeneratorService::showBannerAdsAndScale(const Callback& done) {
    if (!shouldShowAds()) return done(false);
    setBookshelfInView(false);
    // Remembers that the Java side will report a banner asked for here, so that
    // scaleSceneOriginal() doesn't act on that report as well.
    m_bannerRequestInProgress = banner().show();
    if (!m_bannerRequestInProgress) return done(false);
    scaleScene(SceneScaleState::partialScreen, [done] { done(true); });
    setBlockingView(banner().isBlockingViewNeeded());
}

void AdGeneratorService::hideBannerAdsAndScale(const Callback& done) {
    setBookshelfInView(true);
    banner().hide();
    // No flag is set for hiding. If a report follows, it asks for the full screen once more, and
    // scaleScene() joins the scaling under way or returns at once.
    scaleScene(SceneScaleState::fullScreen, [done] { done(true); });
    setBlockingView(false);
}

void AdGeneratorService::hideForDebugging(bool hidden) {
    // While this is set, isActive() answers false, so scaleNewPage() leaves new pages alone.
    m_adsHiddenByDebug = hidden;
    WUX::variables().setVar("adsBlockingViewShown", !hidden);
    postNotification(hidden ? "blockingViewRemoved" : "blockingViewAdded");
    hidden ? hideBannerAdsAndScale() : showBannerAdsAndScale();
}

// --- Room for the banner

void AdGeneratorService::scaleSceneOriginal(SceneScaleState state) {
    // Reading the flag clears it: it silences a single report, and the next one scales the page.
    if (std::exchange(m_bannerRequestInProgress, false)) return;
    qzPrint("AdGeneratorService::will scaleScene because banners were shown/hidden isScaling:%d <--- ",
            m_end.pending());
    scaleScene(state, [] {});
}

void AdGeneratorService::scaleScene(SceneScaleState state, std::function<void()> done) {
    const char* const name = scaleBooleanToString(state);
    qzPrint("AdGeneratorService::scaleScene newState: %s lastState: %s --> ", name,
            scaleBooleanToString(m_state));
    Node* page = pageOnShow();
    if (!page) {
        qzPrint("AdGeneratorService::scaleScene mainLayer == NULL value: %s <--- ", name);
        return done();
    }
    const bool isPartial = state == SceneScaleState::partialScreen;
    // A page other than the one scaled last has not been squeezed yet, so it counts as full
    // screen.
    const SceneScaleState current = page == m_page.get() ? m_state : SceneScaleState::fullScreen;
    std::vector<std::function<void()>> interrupted;
    // The banner lies over the page and needs no room. A request for the full screen with no
    // active banner goes on to the next branch, so that a page squeezed earlier still gets its
    // height back.
    if (!banner().shouldScaleScene() && (isPartial || banner().isActive())) {
        qzPrint("AdGeneratorService::scaleScene checks value: %s --> ", name);
        // It comes and goes over the page, which takes its time on a wide screen.
        if (!WUX::ConfigurationService::instance().isLandscape()) return done();
        // Nothing moves here; the caller only waits for the usual time, or for the end of a
        // scaling already under way.
        if (!m_end.pending()) m_end = stage::Timer(scalingTime, [this] { onScalingEnded(); });
    } else if (state != current) {
        // Without a height there is no room to make. m_state stays as it was, so a later request
        // can still scale the page.
        if (isPartial && getAdHeight() == 0) return done();
        // These waited for a scaling that is now overtaken. They are told below, not at the end of
        // the new one.
        interrupted.swap(m_pendingCallbacks);
        // The page is already on its way to this state: the caller joins those who wait. If it has
        // arrived, the caller is answered at once.
        startScaling(*page, state);
    } else if (!m_end.pending()) {
        qzPrint("AdGeneratorService::scaleScene lastScaleState value: %s --> ", name);
        return done();
    }
    m_pendingCallbacks.push_back(std::move(done));
    // Comes last, because a callback may ask for another scaling; by now the new state and the new
    // caller are recorded. The local list stays untouched by that.
    for (const auto& callback : interrupted) callback();
}

void AdGeneratorService::startScaling(Node& page, SceneScaleState state) {
    qzPrint("AdGeneratorService::scaleScene SCALING! value: %s and isScaling:%d duration:%f<--- ",
            scaleBooleanToString(state), m_end.pending(), double(scalingTime));
    // m_scaling is set only until onScalingEnded(), so this stops an action that would otherwise
    // compete with the new one.
    if (m_page && m_scaling) {
        qzPrint(
            "AdGeneratorService::scaleScene INTERRUPT while scaling! Trying now to: %s and last state: %s "
            "duration:%f<--- ",
            scaleBooleanToString(state), scaleBooleanToString(m_state), double(scalingTime));
        m_page->stopAction(m_scaling.get());
    }
    m_page = &page;
    m_state = state;
    const auto [scaleY, position] = layoutOf(state);
    m_scaling = stage::Together::create(stage::ScaleTo::create(scalingTime, 1, scaleY),
                                        QZMoveTo::create(scalingTime, position));
    page.run(m_scaling.get());
    m_end = stage::Timer(scalingTime, [this] { onScalingEnded(); });
}

void AdGeneratorService::onScalingEnded() {
    const char* const name = scaleBooleanToString(m_state);  // a callback may begin the next scaling
    qzPrint("AdGeneratorService::onScalingEnded value: %s --> ", name);
    // The timer and the actions are separate, and the actions may have been stopped early or lack
    // their last step. So the target is set outright, worked out anew in case the banner's height
    // has changed. After a mere wait m_scaling is empty and the page is left alone.
    if (m_page && m_scaling) {
        m_page->stopAction(m_scaling.get());
        const auto [scaleY, position] = layoutOf(m_state);
        m_page->setScale(1, scaleY);
        m_page->setPosition(position);
    }
    m_scaling = nullptr;
    // The list is emptied before the calls, so a callback added by one of them waits for the next
    // end.
    for (const auto& callback : std::exchange(m_pendingCallbacks, {})) callback();
    qzPrint("AdGeneratorService::onScalingEnded value: %s <-- ", name);
}

void AdGeneratorService::scaleNewPage(Node& page) {
    constexpr int onlyWithBanner = 4;
    const bool mayWait = Audience::getSharedInstance()->getAudienceType() != onlyWithBanner;
    // For this one audience type a new page is squeezed only if the banner has been reported as
    // shown; for the others an active banner is enough.
    if (!isActive() || !banner().shouldScaleScene() || !shouldShowAds() || !(mayWait || bannerAdsShown()))
        return;
    // Begins the scaling and ends it at once, so the new page appears at its final height without
    // movement. The timer is cancelled, or the end would come a second time. Callers still waiting
    // for the page before are answered here too.
    startScaling(page, SceneScaleState::partialScreen);
    m_end.cancel();
    onScalingEnded();
}

void AdGeneratorService::scaleSceneToFullScreen() {
    // Callers still waiting stay in the list and are answered when this scaling ends.
    if (Node* page = pageOnShow()) startScaling(*page, SceneScaleState::fullScreen);
}

}  // namespace qzServices
