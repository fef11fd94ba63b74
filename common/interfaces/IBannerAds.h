#pragma once

// The strip of advertisements; the page makes room for it.
class IBannerAds {
public:
    virtual ~IBannerAds() = default;
    virtual void showBannerAdsAndScale() = 0;
    virtual void hideBannerAdsAndScale() = 0;
    virtual bool bannerAdsShown() const { return false; }
    virtual float getAdHeight() const { return 0; }  // in pixels of the frame
    // The page alone, without asking for a banner.
    virtual void scaleScene() {}  // makes room for one
    virtual void scaleSceneToFullScreen() {}
};
