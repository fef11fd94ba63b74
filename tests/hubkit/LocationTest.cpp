/*
 * Asks the location manager for named places and checks what its delegate hears, and in which
 * frame. The fixture is that delegate and writes the calls into one text. Switches decide
 * beforehand how a location behaves. The manager is shared by the program and outlives the
 * fixture, which therefore takes itself out again at the end.
 */
#include "CVarsContainer.h"
#include "HubkitLocationMgrWrapper.h"
#include "MessageBox.h"
#include "NotificationCenter.h"
#include "Run.h"
#include "Switches.h"

using stage::Switches;

namespace {

struct Locations : Run, WUX::IHubkitLocationMgrWrapperDelegate {
    WUX::HubkitLocationMgrWrapper& manager = WUX::HubkitLocationMgrWrapper::instance();
    std::string heard;

    Locations() {
        manager.setDelegate(this);
        frame();
    }
    ~Locations() override { manager.setDelegate(nullptr); }
    // Returns what came during exactly one frame, since the text is emptied first.
    std::string afterNextFrame() {
        heard.clear();
        frame();
        return heard;
    }

    void onConfigurationLoaded() override {}
    void onLocationLoaded(const std::string& name, int64_t) override { heard += "loaded " + name + ". "; }
    void onLocationFailed(const std::string& name, const std::string&) override {
        heard += "failed " + name + ". ";
    }
    void onLocationShown(const std::string&, int64_t) override { heard += "shown. "; }
    void onLocationClosed(const std::string&, int64_t) override { heard += "closed. "; }
    void onLocationShowFailed(const std::string&, int64_t) override { heard += "show failed. "; }
};

TEST_F(Locations, everyRequestIsAnsweredOnceInALaterFrame) {
    // The number is what show() returns at once; the texts are for the next two frames. A 1
    // doesn't promise that the location appears, as the last case shows, and after a 0 there is no
    // answer about showing at all.
    const struct {
        std::string outcome;
        int64_t attributes;
        std::string first, second;
    } cases[] = {{"", 0, "failed inScene. ", ""},
                 {"ready", 1, "loaded inScene. shown. ", "closed. "},
                 {"sound", 3, "loaded inScene. shown. ", "closed. "},
                 {"fails", 1, "loaded inScene. show failed. ", ""}};
    for (const auto& expected : cases) {
        Switches::set("location inScene", expected.outcome);
        heard.clear();
        manager.reportLocation("inScene");
        EXPECT_EQ(manager.show("inScene"), expected.attributes);
        // Nothing may be heard while the calls are still running.
        EXPECT_EQ(heard, "");
        EXPECT_EQ(afterNextFrame(), expected.first) << expected.outcome;
        EXPECT_EQ(afterNextFrame(), expected.second) << expected.outcome;
        EXPECT_EQ(afterNextFrame(), "");
    }
}

TEST_F(Locations, areShownAlsoWhileNobodyListens) {
    // Without a delegate the panel is the one that can still write into the text.
    stage::setMessagePanel([this](const std::string& name, auto&, auto) { heard += name; });
    Switches::set("shelf on");
    manager.setDelegate(nullptr);
    manager.show("moreApps");
    EXPECT_EQ(afterNextFrame(), "moreApps");
}

TEST_F(Locations, theShelfSwitchOpensTheShelf) {
    auto& center = WUX::NotificationCenter::sharedNotificationCenter();
    center.addObserver("2951", this, [this](auto&, auto*) { heard += "available. "; });
    Switches::set("shelf on");
    // The observer is gone before the next frame, so the notification must have come while the
    // switch was being set.
    center.removeObserver(this);
    EXPECT_EQ(heard, "available. ");
    EXPECT_EQ(WUX::CVarsContainer::instance().getFloatVar("showMoreAppsButton"), 1);
    EXPECT_EQ(afterNextFrame(), "loaded moreApps. ");
    EXPECT_EQ(manager.isLocationReady("moreAppsInThisSeries"), 1);
}

}  // namespace
