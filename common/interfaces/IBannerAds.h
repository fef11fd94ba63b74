#pragma once

namespace stage {
class Node;
}

// The strip of advertisements; the page makes room for it.
class IBannerAds {
public:
    virtual ~IBannerAds() = default;
    virtual void showBannerAdsAndScale() = 0;
    virtual void hideBannerAdsAndScale() = 0;
    virtual void scaleSceneToFullScreen() {}  // whatever becomes of the banner
    // A page that is being built makes room before anyone sees it. The node is the one that holds its layers.
    virtual void scaleNewPage(stage::Node&) {}

    virtual bool isActive() const { return false; }  // pages that want a banner have one
    virtual bool bannerAdsShown() const { return false; }
    virtual float getAdHeight() const { return 0; }  // in pixels of the frame
};
