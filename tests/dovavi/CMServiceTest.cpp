/*
 * Checks how file names are resolved across the documents, packages and content folders, and which
 * changes to files are allowed. Most tests build their own folders, write files into them and
 * compare the path found with the path written. An empty string stands for not found. The service
 * is reached through static calls backed by one shared instance, so a test that replaces the
 * instance has to put the default back.
 */
#include "CMService.h"

#include <gtest/gtest.h>

#include <thread>

#include "Configured.h"
#include "Image.h"
#include "Journal.h"

using WUX::CMService;
namespace fs = std::filesystem;

namespace {

TEST(CMService, looksInDocumentsThenPackagesThenContent) {
    const TestFolders folders;
    EXPECT_EQ(CMService::lookForFile("a.png"), "");
    const std::string shipped = folders.write("content/a.png");
    EXPECT_EQ(CMService::lookForFile("a.png"), shipped);
    const std::string packed = folders.write("packages/a.png");
    EXPECT_EQ(CMService::lookForFile("a.png"), packed);
    const std::string saved = folders.write("documents/a.png");
    EXPECT_EQ(CMService::lookForFile("a.png"), saved);
    // Full paths inside the roots stand for themselves, so the shipped file can be reached
    // although two others hide its name.
    EXPECT_EQ(CMService::lookForFile(saved), saved);
    EXPECT_EQ(CMService::lookForFile(shipped), shipped);
    // Deleting the saved copy uncovers the packed one beneath it.
    EXPECT_TRUE(CMService::deleteFile(saved));
    EXPECT_EQ(CMService::lookForFile("a.png"), packed);

    const std::string scene = folders.write("content/scenes/game.zvbi");
    // A name without its extension finds the .zvbi file, while a folder doesn't count as a file.
    EXPECT_EQ(CMService::lookForFile("scenes/game"), scene);
    EXPECT_EQ(CMService::lookForFile("scenes"), "");
    EXPECT_EQ(CMService::getFileContent("scenes/game"), "x");
    EXPECT_EQ(CMService::getFileContent("nothing"), "");
}

TEST(CMService, namesNeverLeaveTheRoots) {
    const TestFolders folders;
    folders.write("outside.txt");
    folders.write("state/userdata.plist");
    folders.write("content/in/side.txt");
    // This link leads out of the content folder and must be refused; the next one stays inside and
    // must work.
    fs::create_symlink(folders / "outside.txt", folders / "content/link.txt");
    fs::create_directory_symlink(folders / "content/in", folders / "content/inner");
    for (const std::string& name :
         {std::string("../outside.txt"), std::string("in/../../outside.txt"), folders / "outside.txt",
          std::string("link.txt"), std::string("/etc/passwd"), std::string("../state/userdata.plist"),
          folders / "state/userdata.plist"})
        EXPECT_EQ(CMService::lookForFile(name), "") << name;
    // Dots are fine as long as the path ends up inside a root.
    EXPECT_NE(CMService::lookForFile("in/../in/side.txt"), "");
    EXPECT_NE(CMService::lookForFile("inner/side.txt"), "");
    EXPECT_TRUE(CMService::getDirContents("..", "", false).empty());
}

// Unless the book is set to landscape, a file of the app is replaced by its _portrait twin. A file
// that the book brings itself is returned under the very name asked for, even with such a twin
// beside it.
TEST(CMService, onlyTheAppsOwnFilesGiveWayToTheirUprightTwins) {
    const Configured book;
    const std::string name = "miniGames/serving/genericServing";
    book.configure(R"({"orientation": "landscape"})");
    EXPECT_TRUE(CMService::lookForFile(name + ".zvbi").ends_with("Serving.zvbi"));
    book.configure("{}");
    EXPECT_TRUE(CMService::lookForFile(name + ".zvbi").ends_with("Serving_portrait.zvbi"));
    book.folders.write("content/" + name + "_portrait.zvbi");
    const std::string own = book.folders.write("content/" + name + ".zvbi");
    EXPECT_EQ(CMService::lookForFile(name + ".zvbi"), own);
}

TEST(CMService, tellsWhenOnlyTheCaseDiffers) {
    const TestFolders folders;
    folders.write("content/Pictures/Cat.png");
    stage::Journal::clear();
    EXPECT_EQ(CMService::lookForFile("pictures/cat.PNG"), "");
    // No file matches this name in any case, so it adds no line: the single entry expected below
    // belongs to the cat.
    EXPECT_EQ(CMService::lookForFile("pictures/dog.png"), "");
    const auto lines = stage::Journal::entries("log");
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].value("text").find("Pictures/Cat.png"), std::string::npos);
}

TEST(CMService, listsFoldersOfAllRootsByName) {
    const TestFolders folders;
    folders.write("content/packages/zoo/zoo.lua");
    folders.write("content/packages/zoo/a.bvr");
    folders.write("content/packages/zoo/a.xml");
    folders.write("packages/packages/farm/farm.lua");
    using Names = std::set<std::string>;
    // The folders of several roots are merged into one sorted set; parental_gate isn't written by
    // this test and comes from elsewhere.
    EXPECT_EQ(CMService::getDirContents("packages", "", true), (Names{"farm", "parental_gate", "zoo"}));
    // Endings are separated by semicolons, so a.xml drops out.
    EXPECT_EQ(CMService::getDirContents("packages/zoo", ".lua;.bvr", false), (Names{"a.bvr", "zoo.lua"}));
    // With true only folders are listed, and zoo holds nothing but files.
    EXPECT_EQ(CMService::getDirContents("packages/zoo", "", true), Names{});
    EXPECT_EQ(CMService::getDirContents("none", "", false), Names{});
}

TEST(CMService, changesFilesInTheDocumentsFolderOnly) {
    const TestFolders folders;
    const std::string shipped = folders.write("content/a.png", "new");
    const std::string mine = folders.write("documents/mine.png", "old");
    EXPECT_FALSE(CMService::copyFile("missing.png", mine, true));
    // Without the last flag an existing file is kept, as its old content shows.
    EXPECT_FALSE(CMService::copyFile(shipped, mine, false));
    EXPECT_EQ(CMService::getFileContent(mine), "old");
    // The source may be a bare name found in any root, but the target has to lie in the documents
    // folder.
    EXPECT_TRUE(CMService::copyFile("a.png", mine, true));
    EXPECT_EQ(CMService::getFileContent(mine), "new");

    EXPECT_FALSE(CMService::copyFile(mine, shipped, true));
    EXPECT_FALSE(CMService::deleteFile(shipped));
    EXPECT_FALSE(CMService::renameFile(mine, folders / "elsewhere.png"));
    EXPECT_FALSE(CMService::createDir("../new", true));
    // Seen from the documents folder, this path climbs out, passes through new and comes back in.
    // Whatever the call returns, it must not create new on the way.
    CMService::createDir("n/../../new/../documents/inside", true);
    EXPECT_FALSE(fs::exists(folders / "new"));
    EXPECT_TRUE(fs::exists(shipped));

    EXPECT_TRUE(CMService::createDir("saved", false));
    // A folder that already exists counts as success.
    EXPECT_TRUE(CMService::createDir(folders / "documents/saved", false));
    // The parent folder one is missing and is not created without the flag.
    EXPECT_FALSE(CMService::createDir("one/two", false));
    EXPECT_TRUE(CMService::renameFile(mine, "saved/mine.png"));
    // The folder still holds mine.png, so it is kept here and goes only with the default flag.
    // Deleting it once more succeeds although it is gone.
    EXPECT_FALSE(CMService::deleteFolder("saved", false));
    EXPECT_TRUE(CMService::deleteFolder("saved"));
    EXPECT_TRUE(CMService::deleteFolder("saved"));
    EXPECT_EQ(CMService::getDocumentsFile("saved/mine.png"), "");
}

TEST(CMService, anEmptyNameNeverDeletesEverything) {
    const TestFolders folders;
    folders.write("documents/drawing.png");
    // All three names lead to the documents folder itself, which has to survive with its files.
    for (const char* name : {"", ".", "../documents"})
        EXPECT_FALSE(CMService::instance().deleteDirectoryInDocumentsDir(name)) << name;
    EXPECT_NE(CMService::getDocumentsFile("drawing.png"), "");
}

TEST(CMService, recordingsOutliveDownloadedSounds) {
    const TestFolders folders;
    folders.write("documents/song.mp3");
    const std::string recording = folders.write("documents/page_1.3gp");
    // The .mp3 goes and the .3gp stays; the recording is then found by its name without the
    // ending.
    CMService::deleteSoundFiles();
    EXPECT_EQ(CMService::getDocumentsFile("song.mp3"), "");
    EXPECT_EQ(CMService::getDocumentsSoundFile("page_1"), recording);
    EXPECT_EQ(CMService::getDocumentsSoundFile("page_2"), "");
}

TEST(CMService, aStoryResolvesNamesInItsOwnWay) {
    struct Story : CMService {
        // The static lookForFile goes through this virtual method once the instance is set, so
        // bare names are looked up below story.
        std::string resolveFilename(const std::string& name, bool flag) override {
            return CMService::resolveFilename("story/" + name, flag);
        }
    };
    const TestFolders folders;
    const std::string shipped = folders.write("content/a.png"), own = folders.write("documents/story/a.png");
    EXPECT_EQ(CMService::lookForFile("a.png"), shipped);
    CMService::setInstance(std::make_unique<Story>());
    EXPECT_EQ(CMService::lookForFile("a.png"), own);
    // A full path still leads to itself in spite of the prefix.
    EXPECT_EQ(CMService::lookForFile(own), own);
    // The replaced instance counts for other threads as well. The join keeps the local path alive
    // until the thread is done.
    std::thread([&] { EXPECT_EQ(CMService::lookForFile("a.png"), own); }).join();
    // Brings back the default behaviour, on which the other tests rely.
    CMService::setInstance(nullptr);
    EXPECT_EQ(CMService::lookForFile("a.png"), shipped);
}

TEST(CMService, rawPixelsArePremultiplied) {
    const TestFolders folders;
    stage::Image image(2, 1);
    image.setPixel(1, 0, {255, 100, 0, 128});
    ASSERT_TRUE(image.save(folders / "content/a.png"));
    int width = 0, height = 0;
    const auto bytes = CMService::getBitMapRawData("a.png", width, height);
    ASSERT_TRUE(bytes);
    EXPECT_EQ(width * 10 + height, 21);
    // Two pixels of four bytes each. The first was left unset and is all zero; in the second each
    // colour is scaled by alpha: 255 * 128 / 255 = 128 and 100 * 128 / 255 = 50.2, cut to 50.
    // Alpha itself stays 128.
    EXPECT_EQ(std::vector<int>(&bytes[0], &bytes[8]), (std::vector<int>{0, 0, 0, 0, 128, 50, 0, 128}));
    EXPECT_FALSE(CMService::getBitMapRawData("none.png", width, height));
}

}  // namespace
