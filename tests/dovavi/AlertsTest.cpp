/*
 * Checks that equal alerts are gathered in one journal entry, and that an alert also becomes a
 * message once the book's configuration sets debugPlayer to yes.
 */
#include "Alerts.h"

#include <gtest/gtest.h>

#include "ConfigurationService.h"
#include "Journal.h"
#include "TestFolders.h"

using namespace WUX;

namespace {

TEST(Alerts, areShownToAuthorsOnly) {
    const TestFolders folders;
    stage::Journal::clear();
    for (int i = 0; i < 3; ++i) qz_alert_user("Title", "text");
    const auto alerts = stage::Journal::entries("alert");
    ASSERT_EQ(alerts.size(), 1u);
    // Three equal calls leave a single entry with a count of 3, which ends the joined text.
    EXPECT_EQ(alerts[0].event + alerts[0].value("text") + std::to_string(alerts[0].count), "Titletext3");
    EXPECT_TRUE(stage::Journal::entries("message").empty());

    ConfigurationService& configuration = ConfigurationService::instance();
    configuration.setBookConfigFilePath(folders.write("content/story.json", R"({"debugPlayer": "yes"})"));
    qz_alert_user("Title", "for authors");
    // Reset before the assertion, which may leave the test early while the shared configuration
    // lives on.
    configuration.setBookConfigFilePath("");
    const auto messages = stage::Journal::entries("message");
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_EQ(messages[0].event, "Title");
}

}  // namespace
