#pragma once

#include <functional>
#include <vector>

namespace qzServices {

// The strip of advertisements, as the app's Java side has it. Without a Java side there is none.
class HubkitBannersServiceManager {
public:
    static HubkitBannersServiceManager& instance();

    bool show() const;  // false: there is nothing to show
    void hide() const;
    bool isActive() const;
    bool shouldScaleScene() const;      // pages make room, else it covers them
    bool isAlignedToTop() const;        // else it lies at the bottom
    bool isBlockingViewNeeded() const;  // content keeps touches away from what lies under it
    float getAdHeight() const;
    float getDensity() const;  // pixels of the frame for one unit of the height

    bool bannerAdsShown() const { return m_shown; }  // as was last reported
    // Called at each report, in the order of registration, for as long as the program runs.
    void setOnShowCallback(std::function<void()> callback) { m_showListeners.push_back(std::move(callback)); }
    void setOnHideCallback(std::function<void()> callback) { m_hideListeners.push_back(std::move(callback)); }
    void notifyListener(bool shown);  // the Java side reports

private:
    bool m_shown = false;
    std::vector<std::function<void()>> m_showListeners, m_hideListeners;
};

}  // namespace qzServices
