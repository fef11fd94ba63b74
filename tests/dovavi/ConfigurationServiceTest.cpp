/*
 * Checks how settings from several JSON files are laid over each other: the content file first,
 * then the numbered ones of the state folder, then the book's own. Reports turns the callbacks
 * into one string, so a single comparison covers both outcome and order. The service is shared, so
 * the test ends by unloading what it has loaded.
 */
#include "ConfigurationService.h"

#include <gtest/gtest.h>

#include "TestFolders.h"

using namespace WUX;

namespace {

struct Reports : IRemoteConfigurationFilesDelegate {
    std::string all;
    static std::string name(const std::string& path) { return std::filesystem::path(path).filename(); }
    void fileLoaded(const std::string& path) override { all += "+" + name(path) + " "; }
    void fileDoesntExist(const std::string& path) override { all += "?" + name(path) + " "; }
    void fileNotReachable(const std::string& path) override { all += "!" + name(path) + " "; }
    void configurationUpdateDone() override { all += "done "; }
};

TEST(ConfigurationService, laterFilesWin) {
    const TestFolders folders;
    auto& service = ConfigurationService::instance();
    folders.write("content/config.json",
                  R"({"a": 1, "b": true, "c": "x", "d": 2.5, "apiKey": "abc", "e": {"f": 1}})");
    folders.write("state/configuration/1.json", R"({"a": 2, "c": "y"})");
    // The text is left open, so this file is reported as not reachable and its c does not replace
    // the y of 1.json.
    folders.write("state/configuration/2.json", R"({"c": "z)");
    const std::string story = folders.write("documents/story/config.json", R"({"a": "3"})");

    Reports reports;
    service.addDelegate(&reports);
    service.loadLocalConfigFile();
    service.loadExteranlConfigFiles();
    EXPECT_EQ(service.getInt("a"), 2);
    service.setBookConfigFilePath(story);
    EXPECT_EQ(service.getInt("a"), 3);
    EXPECT_EQ(service.getValue("c"), "y");
    EXPECT_TRUE(service.getBool("b"));
    EXPECT_EQ(service.getFloat("d"), 2.5f);
    EXPECT_EQ(service.getValue("e"), "");
    EXPECT_EQ(service.getInt("none", 300), 300);
    EXPECT_TRUE(service.getBool("none", true));

    const std::string all = service.getConfigValuesAsString();
    EXPECT_NE(all.find("a = 3\n"), std::string::npos);
    // The value of apiKey is kept out of the listing.
    EXPECT_EQ(all.find("abc"), std::string::npos);

    // A missing book file still takes the former book's values away: a falls from 3 back to the 2
    // of 1.json.
    service.setBookConfigFilePath(folders / "none.json");
    EXPECT_EQ(service.getInt("a"), 2);
    EXPECT_EQ(reports.all, "+config.json done +1.json !2.json done +config.json done ?none.json done ");
    service.removeDelegate(&reports);
    std::filesystem::remove_all(folders / "state/configuration");
    service.loadExteranlConfigFiles();
    service.setBookConfigFilePath("");
    std::filesystem::remove(folders / "content/config.json");
    service.loadLocalConfigFile();
    EXPECT_EQ(service.getConfigValuesAsString(), "");
}

}  // namespace
