#include <gmock/gmock.h>

#include "Files.h"
#include "RunProgram.h"
#include "TestFolders.h"

using stage::readFile;
using testing::HasSubstr;

namespace {

std::string run(const std::string& arguments) { return runProgram(PROGRAM " " + arguments); }

TEST(Program, theSameInputGivesTheSameJournalAndPicture) {
    const TestFolders folders;
    const std::string journal = folders / "journal", picture = folders / "picture.png";
    const std::string input =
        folders.write("input", "0.1 down 1 232 23\n0.2 up 1 232 23\n0.7 shot " + picture + "\n0.8 quit\n");
    const auto play = [&] {
        EXPECT_THAT(
            run(SAMPLE_BOOK " --headless --size 256x192 --seed 7 --input " + input + " --journal " + journal),
            testing::EndsWith("exit 0"));
        return std::pair(readFile(journal), readFile(picture));
    };
    const auto first = play(), second = play();
    ASSERT_TRUE(first.first && first.second);
    EXPECT_THAT(*first.first, HasSubstr("6 0.100 input down finger=1 x=232 y=23\n"));
    EXPECT_EQ(first, second);
}

TEST(Program, mistakesAreTold) {
    const TestFolders folders;
    const std::string input = folders.write("input", "1 dance");
    const std::pair<std::string, std::string> cases[] = {
        {"", "no content folder"},
        {"/nowhere", "there is no folder /nowhere"},
        {SAMPLE_BOOK " --fly", "unknown option: --fly"},
        {SAMPLE_BOOK " --until", "--until needs SECONDS"},
        {SAMPLE_BOOK " --size 10", "--size needs WxH, not: 10"},
        {SAMPLE_BOOK " --headless --input " + input, "line 1, \"1 dance\": unknown command"},
        {SAMPLE_BOOK " --headless --input /nowhere", "can't read /nowhere"},
    };
    for (const auto& [arguments, mistake] : cases)
        EXPECT_THAT(run(arguments), testing::AllOf(HasSubstr(mistake), HasSubstr("exit 1")));
}

}  // namespace
