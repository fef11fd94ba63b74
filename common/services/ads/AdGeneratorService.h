#pragma once

#include <vector>

#include "Actions.h"
#include "IBannerAds.h"
#include "Scheduler.h"

namespace qzServices {

enum class SceneScaleState { fullScreen, partialScreen };

// Shows and hides the banner. While there is one, the page is squeezed into the part of the screen that it
// leaves free; it takes its new height within half a second.
class AdGeneratorService : public IBannerAds, public stage::Watched {
public:
    AdGeneratorService();
    ~AdGeneratorService() override;

    // They call back once: true when the page has its new height, false at once when there is no banner.
    using Callback = std::function<void(bool success)>;
    void showBannerAdsAndScale(const Callback& done);
    void hideBannerAdsAndScale(const Callback& done);
    void showBannerAdsAndScale() override {
        showBannerAdsAndScale([](bool) {});
    }
    void hideBannerAdsAndScale() override {
        hideBannerAdsAndScale([](bool) {});
    }

    void scaleNewPage(stage::Node& page) override;
    void scaleSceneToFullScreen() override;
    bool isActive() const override;
    bool bannerAdsShown() const override;
    float getAdHeight() const override;

    // Scripts allow them on a page, or forbid them, by the variable "SHOW_ADS_IN_SCENE".
    bool shouldShowAds() const;
    // Tells content whether it must keep touches away from the strip.
    static void blockingViewSendNotification();

private:
    void scaleScene(SceneScaleState state, std::function<void()> done);
    void scaleSceneOriginal(SceneScaleState state);  // the Java side changed the banner
    void startScaling(stage::Node& page, SceneScaleState state);
    void onScalingEnded();
    void hideForDebugging(bool hidden);

    bool m_adsHiddenByDebug = false;
    bool m_bannerRequestInProgress = false;  // what is reported next was asked for here, and may be outdated
    // The page that was scaled last, and what it has or is on its way to. Others fill the screen.
    stage::Weak<stage::Node> m_page;
    SceneScaleState m_state = SceneScaleState::fullScreen;
    stage::Ptr<stage::Action> m_scaling;
    stage::Timer m_end;  // not an action: a page turn stops those of the page, and callers wait
    std::vector<std::function<void()>> m_pendingCallbacks;
};

}  // namespace qzServices
