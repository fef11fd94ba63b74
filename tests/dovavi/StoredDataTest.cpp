/*
 * Checks how texts are kept in property list files in the state folder, through the user data, the
 * key-value storage and the plain StoredTexts below them. Calling forget drops what is in memory,
 * so the next read comes from the file as after a restart. Two StoredTexts on the same file stand
 * for two programs, whose changes have to be merged when they save. Other tests damage, hide or
 * lock the file and check that no text is lost.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/resource.h>
#include <unistd.h>

#include <future>

#include "Counted.h"
#include "Journal.h"
#include "KeyValueStorage.h"
#include "TestFolders.h"
#include "UserDataService.h"

using namespace WUX;

namespace {

struct StoredData : testing::Test {
    // Both services are shared between tests, so they are emptied before and after each one. The
    // destructor's body runs while the folders still exist.
    StoredData() { UserDataService::instance().forget(), KeyValueStorage::forget(); }
    ~StoredData() override { UserDataService::instance().forget(), KeyValueStorage::forget(); }
    TestFolders folders;
    UserDataService& data = UserDataService::instance();
};

TEST_F(StoredData, userDataSurvivesARestartOnceSaved) {
    // Markup, quotes, a line break and outer blanks must come back unchanged, as a key and as a
    // value.
    const std::string odd = " a/b.c <&> \"ü\"\n ";
    data.put(odd, odd);
    data.put("k", "1", "soundfiles");
    // The same key in another category is a text of its own.
    data.put("k", "2");
    EXPECT_TRUE(data.save());
    // Put after the save, so forget loses it.
    data.put("later", "x");
    data.forget();
    EXPECT_EQ(data.get(odd), odd);
    EXPECT_EQ(data.get("k", "soundfiles"), "1");
    EXPECT_EQ(data.get("k"), "2");
    EXPECT_EQ(data.get("later"), "");

    data.removeCategory("soundfiles");
    data.remove("k");
    EXPECT_TRUE(data.save());
    data.forget();
    EXPECT_EQ(data.get("k", "soundfiles") + data.get("k"), "");
    EXPECT_EQ(data.get(odd), odd);
}

TEST_F(StoredData, aFailedSaveIsReportedAndTriedAgain) {
    data.put("k", "old");
    ASSERT_TRUE(data.save());
    data.put("k", "new");
    std::filesystem::rename(folders / "state", folders / "away");
    EXPECT_FALSE(data.save());
    std::filesystem::rename(folders / "away", folders / "state");
    // The change is still pending after the failed save, so it is written without another put.
    EXPECT_TRUE(data.save());
    data.forget();
    EXPECT_EQ(data.get("k"), "new");
}

TEST_F(StoredData, aDamagedFileIsKeptAside) {
    folders.write("state/userdata.plist", "<plist><dict><key>x");
    stage::Journal::clear();
    EXPECT_EQ(data.get("k"), "");
    data.put("k", "1");
    // The unreadable file is moved aside by its new name before a fresh one takes its place, and
    // this is journaled once.
    EXPECT_TRUE(data.save());
    EXPECT_EQ(stage::readFile(folders / "state/userdata.plist.damaged"), "<plist><dict><key>x");
    EXPECT_EQ(stage::Journal::entries("files").size(), 1u);
}

TEST_F(StoredData, aFileThatCannotBeReadStaysUntilItCan) {
    data.put("k", "old");
    ASSERT_TRUE(data.save());
    data.forget();
    ASSERT_EQ(data.get("k"), "old");  // the sanitizer, too, opens files when it first sees a stream read
    data.forget();
    rlimit usual;
    getrlimit(RLIMIT_NOFILE, &usual);
    // With a limit of 0 no file can be opened. The upper limit stays as it was, so that the usual
    // one can be set again.
    const rlimit none{0, usual.rlim_max};
    setrlimit(RLIMIT_NOFILE, &none);
    const std::string unread = data.get("k");
    setrlimit(RLIMIT_NOFILE, &usual);
    EXPECT_EQ(unread, "");
    data.put("new", "1");
    EXPECT_TRUE(data.save());
    data.forget();
    // The save merged the new key into the file it could now read, although the earlier read had
    // given nothing.
    EXPECT_EQ(data.get("k") + data.get("new"), "old1");
}

// A book that is open in two windows.
TEST_F(StoredData, programsChangeOnlyWhatTheyHaveSetOrRemoved) {
    const char* const file = "shared.plist";
    const auto kept = [&] {
        std::string all;
        // A fresh object has nothing in memory, so this shows what the file holds.
        StoredTexts stored(file);
        for (const auto& [name, texts] : stored.all())
            for (const auto& [key, text] : texts) all += name + "." + key + "=" + text + " ";
        return all;
    };
    StoredTexts one(file), other(file);
    for (const char* key : {"a", "b", "c"}) one.put("x", key, "1"), one.put("y", key, "1");
    EXPECT_TRUE(one.save());
    // This read matters: other now remembers a as 1, and must not write that back later.
    EXPECT_EQ(other.get("x", "a"), "1");
    one.put("x", "a", "2");
    one.remove("x", "b");
    one.removeCategory("y");
    one.put("y", "d", "2");
    EXPECT_TRUE(one.save());
    other.put("x", "c", "3");
    EXPECT_TRUE(other.save());
    // Other wrote only its own change, c. The a, the removed b and the category y stay as the
    // first program left them.
    EXPECT_EQ(kept(), "x.a=2 x.c=3 y.d=2 ");
    EXPECT_EQ(other.get("x", "a"), "2");

    one.put("x", "e", "4");
    folders.write("state/shared.plist", "<plist><dict><key>x");
    EXPECT_TRUE(one.save());
    // With no readable file to merge into, one writes its whole memory. There c is still 1, as it
    // has not read the file since other set it to 3.
    EXPECT_EQ(kept(), "x.a=2 x.c=1 x.e=4 y.d=2 ") << "all that it knows";
    other.put("x", "e", "5");
    std::filesystem::remove(folders / "state/shared.plist");
    EXPECT_TRUE(other.save());
    EXPECT_EQ(kept(), "x.a=2 x.c=3 x.e=5 y.d=2 ");
}

TEST_F(StoredData, programsMaySaveAtTheSameTime) {
    const auto save = [](char name) {
        StoredTexts texts("shared.plist");
        for (char key = '0'; key <= '9'; ++key) {
            // The two letters make the key, from "a0" to "b9", so the threads never write the same
            // one.
            texts.put("", {name, key}, "x");
            EXPECT_TRUE(texts.save());
        }
    };
    {
        // The futures wait for their threads when the block ends, so both are done before the
        // texts are counted.
        const auto a = std::async(std::launch::async, save, 'a'),
                   b = std::async(std::launch::async, save, 'b');
    }
    EXPECT_EQ(StoredTexts("shared.plist").category("").size(), 20u);
}

TEST_F(StoredData, aProgramThatStandsStillStopsNoOther) {
    StoredTexts texts("shared.plist");
    texts.put("", "a", "x");
    // Opened without O_CREAT, so the lock file must exist by now. A lock belongs to the opened
    // file, so it holds out texts even within the same process.
    const int lock = open((folders / "state/shared.plist.lock").c_str(), O_RDWR);
    ASSERT_EQ(flock(lock, LOCK_EX | LOCK_NB), 0);
    EXPECT_TRUE(texts.save());
    close(lock);
    EXPECT_EQ(StoredTexts("shared.plist").get("", "a"), "x");
}

TEST_F(StoredData, keyValuesAreKeptTogetherWithTheUserData) {
    StoredTexts older("keyvalues.plist");  // of a version that had them there
    older.put("", ".1.DefaultUser.plan", "1");
    older.put("", ".1.DefaultUser.other", "1");
    ASSERT_TRUE(older.save());
    KeyValueStorage storage;
    // Acts as a restart and joins what is then found for plan, other and k.
    const auto start = [&] {
        data.forget(), KeyValueStorage::forget();
        return storage.get("plan") + storage.get("other") + data.get("k");
    };
    EXPECT_EQ(start(), "11");
    for (const bool isSaved : {false, true}) {
        storage.put("plan", "2");
        storage.remove("other");
        data.put("k", "3");
        if (isSaved) data.save();
        // Unsaved changes are lost together, which gives "11" again. Once saved, plan is 2, k is
        // 3, and the removed key does not return from the older file.
        EXPECT_EQ(start(), isSaved ? "23" : "11");
    }
}

TEST_F(StoredData, keyValuesOfAnEarlierVersionReplaceNoneOfAnotherProgram) {
    StoredTexts older("keyvalues.plist");
    older.put("", ".1.DefaultUser.plan", "1");
    ASSERT_TRUE(older.save());
    const KeyValueStorage storage;
    EXPECT_EQ(storage.get("plan"), "1");
    stage::Counted::drainPool();  // as a frame ends
    StoredTexts other("userdata.plist");
    other.remove("keyValues", ".1.DefaultUser.plan");
    ASSERT_TRUE(other.save());
    data.put("k", "1");
    data.save();
    // The value taken over from the older file was not set by this program, so saving k does not
    // bring back what the other one removed.
    EXPECT_EQ(storage.get("plan"), "");
}

}  // namespace
