#include <gmock/gmock.h>

#include "Files.h"
#include "RunProgram.h"
#include "TestFolders.h"

using testing::HasSubstr;

namespace {

constexpr const char* book = TESTS_FOLDER "/creativeDatabase/reading/book";

std::string check(const std::string& arguments) { return runProgram(CHECKER " " + arguments); }

TEST(Check, printsABookAndWritesOneThatReadsAlike) {
    const TestFolders folders;
    const std::string copy = folders / "copy", again = folders / "again";
    const std::string tree = *stage::readFile(TESTS_FOLDER "/check/book.tree") + "exit 0";
    EXPECT_EQ(check(std::string("--tree --write ") + copy + " " + book), tree);
    EXPECT_EQ(check("--tree --write " + again + " " + copy), tree);

    const std::string written = *stage::readFile(copy + "/Mirovel.xml");
    for (const char* element : {"qzFunction", "qzActivity", "qzPlatformDialog", "qzStarsDialog", "qzTag",
                                "qzHealthCompound", "qzMuteHelpPage", "qzBackBehaviour", "qzSoundList"})
        EXPECT_THAT(written, HasSubstr(std::string("<") + element));
    for (const char* file : {"/Mirovel.xml", "/MirovelMenu.xml", "/scenes/night.xml"})
        EXPECT_EQ(stage::readFile(again + file), stage::readFile(copy + file));
}

TEST(Check, tellsEachFaultInOneLine) {
    const TestFolders folders;
    const std::string path = folders.write("content/Mirovel.xml"), content = folders / "content";
    const std::string scene = "<qzScene>\n<qzLayer><qzObject qzType='regularSprite' qzImage='a'>";
    const auto told = [&](const std::string& xml) {
        folders.write("content/Mirovel.xml", xml);
        return check(content);
    };
    EXPECT_EQ(told("<qzScenes>\n<qzSky>2</qzSky></qzScenes>"),
              path +
                  ":2: Property <qzSky> under <qzScenes> is not part of XML struct.  The Value of this node "
                  "is 2\nexit 1");
    EXPECT_EQ(told(scene + "<qzActionsGroup><qzAction qzType='fly'/></qzActionsGroup></qzObject></qzLayer>"
                           "</qzScene>"),
              path + ":2: warning: Can't create action from type - \"fly\"\nexit 0");
    EXPECT_EQ(told(""), path + ":1: there is no book\nexit 1");

    folders.write("content/packages/p/p.manifest", "<Dependencies/>");
    const std::string script = folders.write("content/packages/p/p.lua", "a = 1\nb = = 2");
    EXPECT_EQ(told("<qzScenes/>"), script + ":2: unexpected symbol near '='\nexit 1");
}

TEST(Check, findsNoFaultInTheSampleBook) { EXPECT_EQ(check(SAMPLE_BOOK), "exit 0"); }

TEST(Check, refusesWhatItCantDo) {
    const std::string folder = book;
    EXPECT_THAT(check("--reference"), HasSubstr("--reference needs a value"));
    EXPECT_THAT(check("--fly " + folder), HasSubstr("unknown option: --fly"));
    EXPECT_THAT(check("--write " + folder + " " + folder), HasSubstr("--write needs another folder"));
    EXPECT_THAT(check("--write /proc/none " + folder), HasSubstr("could be written\nexit 1"));
}

}  // namespace
