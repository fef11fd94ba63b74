/*
 * Plays the actions that open a store, look for installed applications and report events, and
 * compares the journal entries, variables and visibility that follow. The configured store decides
 * which of an action's ids and links count, so comeFrom() has to run before the action is played.
 * Its after() returns the entry which an action has added to one area of the journal.
 */
#include "Configured.h"
#include "PlayedActions.h"
#include "Switches.h"

namespace {

struct StoreActions : PlayedActions, Configured {
    void comeFrom(const std::string& store) { configure(R"({"store": ")" + store + "\"}"); }
    // The journal's new entry.
    std::string after(const char* area, const std::string& type, const std::string& xml) {
        // The count before the action tells a new entry from an old one. An action that reports
        // nothing gives "" instead of the previous entry.
        const size_t before = journal(area).size();
        play(type, xml);
        frame();
        const auto entries = journal(area);
        return entries.size() > before ? entries.back() : "";
    }
};

TEST_F(StoreActions, openTheStoreFromWhichTheApplicationCame) {
    const std::string all =
        "<qzAppleBundleID>a.pip</qzAppleBundleID><qzAppleAppID>7</qzAppleAppID>"
        "<qzAmazonBundleID>m.pip</qzAmazonBundleID><qzGoogleBundleID>g.pip</qzGoogleBundleID>";
    const std::string list = "<qzDataList>pip</qzDataList><qzDataList>https://pip.example</qzDataList>";
    // Without a configured store the Apple values count. A link made from the store's ids gives
    // way to one in the action. The id alone isn't enough for Apple, nor the link alone for
    // Google, and a file link opens nothing. Any other store needs the data list with all three
    // entries: id, link and store id.
    const struct {
        const char* store;
        std::string xml;
        const char* opened;
    } cases[] = {
        {"", all, "open id=a.pip link=https://apps.apple.com/app/id7 store id=7"},
        {"", "<qzAppleBundleID>a.pip</qzAppleBundleID>", ""},
        {"", "<qzAppleBundleID>a.pip</qzAppleBundleID><qzAppleLink>https://pip.example</qzAppleLink>",
         "open id=a.pip link=https://pip.example store id="},
        {"amazon", all, "open id=m.pip link=http://www.amazon.com/gp/mas/dl/android?p=m.pip store id="},
        {"google", all, "open id=g.pip link=https://play.google.com/store/apps/details?id=g.pip store id="},
        {"google", all + "<qzGoogleLink>https://pip.example</qzGoogleLink>",
         "open id=g.pip link=https://pip.example store id="},
        {"google", all + "<qzGoogleLink>market://pip</qzGoogleLink>",
         "open id=g.pip link=market://pip store id="},
        {"google", all + "<qzGoogleLink>file:///pip</qzGoogleLink>", ""},
        {"google", "<qzGoogleLink>https://pip.example</qzGoogleLink>", ""},
        {"other", all, ""},
        {"other", all + list, ""},
        {"other", all + list + "<qzDataList>9</qzDataList>",
         "open id=pip link=https://pip.example store id=9"},
    };
    for (const auto& row : cases) {
        comeFrom(row.store);
        EXPECT_EQ(after("apps", "openLocalApp", row.xml), row.opened) << row.store << " " << row.xml;
    }
}

TEST_F(StoreActions, askWhichApplicationsAreThere) {
    comeFrom("google");
    stage::Switches::set("app g.pip installed");
    const std::string there = "<qzGoogleBundleID>g.pip</qzGoogleBundleID>";
    const std::string other = "<qzGoogleBundleID>g.owl</qzGoogleBundleID>";
    // Two of these name no variable and one names no application. They must do no harm to the two
    // that ask properly, whose answers are 1 and 0.
    for (const std::string& app :
         {there, other, there + "<qzVariable>hasPip</qzVariable>", other + "<qzVariable>hasOwl</qzVariable>",
          std::string("<qzVariable>x</qzVariable>")}) {
        play("setVarIfAppIsInstalled", app);
        frame();
    }
    EXPECT_EQ(variable("hasPip") + " " + variable("hasOwl"), "1 0");
    // The missing application comes first, so the ball is hidden and then has to appear again.
    for (const char* app : {"g.owl", "g.pip"}) {
        play("visibleIfInstalled", "<qzDataList>" + std::string(app) + "</qzDataList>");
        frame();
        // One side is a std::string because two C strings would be compared by address.
        EXPECT_EQ(ball.getEngineNode()->visible(), app == std::string("g.pip"));
    }
}

TEST_F(StoreActions, reportEvents) {
    // Names and values are paired by position: page gets 3, and child, which has no value, stays
    // empty.
    const std::string values =
        "<qzLogEventParam>page</qzLogEventParam><qzLogEventParam>child</qzLogEventParam>"
        "<qzLogEventVal>3</qzLogEventVal>";
    const std::string played = "<qzLogEventName>played</qzLogEventName>";
    EXPECT_EQ(after("analytics", "logEvent", played + values), "event name=played page=3 child=");
    EXPECT_EQ(after("analytics", "logEvent", played + "<qzLogEventTimed>yes</qzLogEventTimed>"),
              "begin name=played");
    EXPECT_EQ(after("analytics", "endTimedEvent", played + values), "end name=played page=3 child=");
    // An event without a name isn't reported.
    EXPECT_EQ(after("analytics", "logEvent", values), "");
}

}  // namespace
