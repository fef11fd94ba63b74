/*
 * Packs small archives with minizip and unpacks them with the functions under test. One test
 * covers what must arrive on disk or be found inside the archive, the other the archives that must
 * be refused without a trace outside the target folder. pack() writes to the same path each time,
 * so an archive lasts only until the next call.
 */
#include "ZipUtilities.h"

#include <gtest/gtest.h>
#include <minizip/zip.h>

#include "Files.h"
#include "TestFolders.h"

using namespace qzUtils::ZipUtilities;

namespace {

struct Zip : testing::Test {
    std::string pack(const std::vector<std::pair<std::string, std::string>>& files) const {
        const std::string path = folders / "content/book.zip";
        zipFile archive = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
        for (const auto& [name, content] : files) {
            zipOpenNewFileInZip(archive, name.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED,
                                9);
            zipWriteInFileInZip(archive, content.data(), unsigned(content.size()));
            zipCloseFileInZip(archive);
        }
        zipClose(archive, nullptr);
        return path;
    }
    TestFolders folders;
};

TEST_F(Zip, unpacksWholeBooks) {
    const std::string big(300000, 'x');
    // A name that ends in a slash stands for a folder, and what lies under __MACOSX is left out.
    const std::string path = pack({{"__MACOSX/a", "notes"}, {"empty/", ""}, {"pics/a.png", big}, {"b", ""}});
    EXPECT_TRUE(unzipAllFilesToPath(path, folders / "documents/book"));
    EXPECT_EQ(stage::readFile(folders / "documents/book/pics/a.png"), big);
    EXPECT_EQ(stage::readFile(folders / "documents/book/b"), "");
    EXPECT_TRUE(std::filesystem::is_directory(folders / "documents/book/empty"));
    EXPECT_FALSE(std::filesystem::exists(folders / "documents/book/__MACOSX"));

    EXPECT_TRUE(doesFileExistsInZip(path, "pics/a.png"));
    EXPECT_FALSE(doesFileExistsInZip(path, "Pics/a.png"));
    // An empty file and a missing one are different answers: an empty string and no value.
    EXPECT_EQ(getFileDataFromZip(path, "b"), "");
    EXPECT_EQ(getFileDataFromZip(path, "c"), std::nullopt);
}

TEST_F(Zip, tellsWhatItCouldNotUnpack) {
    const std::string target = folders / "documents/book";
    // Three names lead out of the target: upwards, by an absolute path, and upwards after a
    // harmless beginning. The fourth is longer than the 255 characters that common file systems
    // take.
    for (const std::string& name :
         {std::string("../evil"), folders / "evil", std::string("a/../../evil"), std::string(300, 'n')})
        EXPECT_FALSE(unzipAllFilesToPath(pack({{name, "evil"}}), target)) << name;
    EXPECT_FALSE(std::filesystem::exists(folders / "documents/evil"));
    EXPECT_FALSE(std::filesystem::exists(folders / "evil"));

    folders.write("documents/book/taken");
    EXPECT_FALSE(unzipAllFilesToPath(pack({{"taken/a", "a"}}), target));  // a file is in the way
    std::string damaged = *stage::readFile(pack({{"a", "a text that is packed"}}));
    // The local header takes 30 bytes and the name one, so byte 40 lies within the packed data,
    // not in the fields around it.
    damaged[40] ^= 1;
    EXPECT_FALSE(unzipAllFilesToPath(folders.write("content/damaged.zip", damaged), target));
    EXPECT_FALSE(unzipAllFilesToPath("nowhere.zip", target));
}

}  // namespace
