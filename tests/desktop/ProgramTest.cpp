/*
 * Starts the finished program as a user would, mostly without a window, and judges it by its exit
 * code, its printed text, its journal and its pictures. Where hands are needed, a test writes an
 * input file of timed commands for the program to follow. Tests that start the program several
 * times share one set of folders between the runs, so the order of those runs is part of the test.
 */
#include <gmock/gmock.h>

#include "Drawn.h"
#include "Files.h"
#include "Paths.h"
#include "RunProgram.h"
#include "TestFolders.h"

using stage::readFile;
using testing::HasSubstr;

namespace {

// The arguments are one piece of a command line, so callers quote paths that may contain spaces. A
// run that prints nothing gives exactly "exit 0", which is why some tests compare the whole text
// and others only its end.
std::string run(const std::string& arguments) {
    return runProgram(quoted(paths::build + "/bin/mirovel") + " " + arguments);
}

TEST(Program, theSameInputGivesTheSameJournalAndPicture) {
    const TestFolders folders;
    const std::string journal = folders / "journal", picture = folders / "picture.png";
    // Each line is a time in seconds, a command and its values; for a finger these are its number,
    // x and y.
    const std::string input =
        folders.write("input", "0.1 down 1 232 23\n0.2 up 1 232 23\n0.7 shot " + picture + "\n0.8 quit\n");
    // Both runs write to the same two files, so each must be read before the next run begins.
    const auto play = [&] {
        EXPECT_THAT(run(quoted(paths::sampleBook) + " --headless --size 256x192 --seed 7 --input " + input +
                        " --journal " + journal),
                    testing::EndsWith("exit 0"));
        return std::pair(readFile(journal), readFile(picture));
    };
    const auto first = play(), second = play();
    // Two runs that wrote nothing would be equal as well, so the files have to exist before they
    // are compared.
    ASSERT_TRUE(first.first && first.second);
    EXPECT_THAT(*first.first, HasSubstr("6 0.100 input down finger=1 x=232 y=23\n"));
    EXPECT_EQ(first, second);
}

// Java sets the locale of the whole program. In Turkish, numbers have commas and "i" has another capital.
TEST(Program, aGameIsTheSameInEveryLocale) {
    const TestFolders folders;
    // Builds a Turkish locale under a name that no system has, so it is found only where LOCPATH
    // leads to it.
    ASSERT_EQ(runProgram("localedef -i tr_TR -f UTF-8 " + (folders / "tr_XX.UTF-8")), "exit 0");
    const std::string journal = folders / "journal";
    const std::string input = folders.write(
        "input", "2 down 1 128 170\n2.1 move 1 128 130\n2.2 move 1 128 100\n2.3 up 1 128 100\n5 quit\n");
    // The environment is the same in both runs except for LOCPATH: "none" is a folder without
    // locales, and "" is the folder with the Turkish one.
    const auto play = [&](const char* locales) {
        EXPECT_EQ(runProgram(
                      "ASAN_OPTIONS=intercept_tls_get_addr=0:detect_leaks=0 LC_ALL=tr_XX.UTF-8 LOCPATH=" +
                      (folders / locales) + " " + quoted(paths::build + "/bin/mirovel") + " " +
                      quoted(paths::sampleBook) + " --headless --page jetty --size 256x192 --seed 7 --java " +
                      quoted(paths::build + "/java") + " --input " + input + " --documents " +
                      (folders / "Bücher") + " --journal " + journal),
                  "exit 0");
        return readFile(journal).value_or("");
    };
    const std::string usual = play("none");
    // Makes sure that the game was really played and won; otherwise the comparison below could
    // hold for two journals in which nothing happened.
    EXPECT_THAT(usual, HasSubstr("tossingGame-success"));
    EXPECT_EQ(play(""), usual);
}

TEST(Program, beginsWithThePageThatIsAskedFor) {
    const TestFolders folders;
    const std::string start =
        quoted(paths::sampleBook) + " --headless --size 64x48 --until 0.3 --journal " + (folders / "journal");
    // The short name is enough: the journal shows the page with its folder, as playground/piano.
    EXPECT_EQ(run(start + " --page piano"), "exit 0");
    EXPECT_THAT(*readFile(folders / "journal"), HasSubstr("name=playground/piano"));
    // For a name that no page has, the program lists the pages, one to a line, and ends with 1.
    EXPECT_THAT(run(start + " --page toads"),
                testing::AllOf(HasSubstr("\n  frogs\n"), testing::EndsWith("exit 1")));
}

// Twice a second, a script function and a controller are asked for that don't exist.
TEST(Program, tellsAuthorsOfTheirMistakesOnceAndOnlyWhenAsked) {
    const TestFolders folders;
    folders.write("content/Mirovel.xml",
                  R"(<qzScenes><qzScene qzName='pond'><qzLayer><qzObject qzType='lable' qzImage='Frog'>
        <qzActionsGroup qzTrigger='automatic' qzAutoActionRunEvery='0.5'>
        <qzAction qzType='rotate' qzActionRotateAngle='script:leap'/>
        <qzAction qzType='sendMessageToController' qzControllerName='fly' qzMessage='buzz'/>
        </qzActionsGroup></qzObject></qzLayer></qzScene></qzScenes>)");
    // Returns one digit for each fault, in the order of the list: "111" means that each was told
    // once. In four seconds the actions run about eight times, so a message that isn't held back
    // would give a higher number.
    const auto told = [&](const std::string& settings) {
        folders.write("content/config.json", settings);
        const std::string printed = run((folders / "content") + " --headless --size 64x48 --until 4");
        EXPECT_THAT(printed, testing::EndsWith("exit 0"));
        std::string counts;
        for (const char* fault : {"script:leap - function doesn't exist\n",
                                  "Cannot find controller object fly", "(fly) - Controller not found\n"}) {
            int count = 0;
            // Going on one letter after each find is enough to count them all and keeps the loop
            // from finding the same place again.
            for (size_t at = 0; (at = printed.find(fault, at)) != printed.npos; ++at) ++count;
            counts += std::to_string(count);
        }
        return counts;
    };
    // Without logEnable the mistakes are there all the same, but nothing is said of them.
    EXPECT_EQ(told("{}"), "000");
    EXPECT_EQ(told(R"({ "logEnable": "yes" })"), "111");
    // The second setting must not bring the repetitions back.
    EXPECT_EQ(told(R"({ "logEnable": "yes", "debugPlayer": "yes" })"), "111");
}

TEST(Program, plansItsWakeUpsWhenItEnds) {
    const TestFolders folders;
    folders.write("content/Mirovel.xml", R"(<qzScenes><qzScene qzName='pond'><qzLayer/></qzScene>
        <qzWakeUpNotification qzHasntPlayedDays='3'><qzHasntPlayed qzMessageBody='Come back'/>
        </qzWakeUpNotification></qzScenes>)");
    // The run lasts 0.3 seconds and the reminder is for three days without play, so the journal
    // can only show that it was planned.
    EXPECT_EQ(run((folders / "content") + " --headless --size 64x48 --until 0.3 --journal " +
                  (folders / "journal")),
              "exit 0");
    EXPECT_THAT(*readFile(folders / "journal"), HasSubstr("reminder schedule id=MirovelWakeUpNotification0"));
}

TEST(Program, takesNoLibraryFromTheFolderInWhichItStarts) {
    const TestFolders folders;
    folders.write("content/Mirovel.xml", "<qzScenes><qzScene qzName='sky'/></qzScenes>");
    // Has the name of a library that the program uses. A loader that searched the current folder
    // would meet this file, and the run would not end with 0.
    folders.write("content/libSDL2-2.0.so.0");
    // The book is given as ".", so the folder of the book is also the one in which the program
    // starts.
    EXPECT_EQ(runProgram("cd " + (folders / "content") + " && " + quoted(paths::build + "/bin/mirovel") +
                         " . --headless --size 64x48 --until 0.3"),
              "exit 0");
}

TEST(Program, opensAWindowThatFitsTheBook) {
    const TestFolders folders;
    folders.write("content/Mirovel.xml", "<qzScenes><qzScene qzName='sky'/></qzScenes>");
    const std::string picture = folders / "picture.png";
    const std::string input = folders.write("input", "0.1 shot " + picture + "\n0.2 quit\n");
    const auto size = [&] {
        // No --size here: the program has to choose the size itself.
        EXPECT_EQ(run((folders / "content") + " --headless --input " + input), "exit 0");
        // If there is no picture, 24 spaces keep the reads below in bounds and give 32 * 256 + 32
        // = 8224 for both sides, which no expectation matches.
        const auto png = readFile(picture).value_or(std::string(24, ' '));
        // PNG stores numbers with the high byte first. Without the cast, a byte above 127 could
        // count as negative.
        const auto number = [&](size_t at) { return uint8_t(png[at]) * 256 + uint8_t(png[at + 1]); };
        // Width and height take four bytes each, from 16 and from 20. The lower two are enough
        // below 65536: a width of 768 has 3 and 0 at 18 and 19.
        return std::pair(number(18), number(22));  // of its header
    };
    // Without settings the book stands upright; "landscape" swaps the sides.
    EXPECT_EQ(size(), std::pair(768, 1024));
    folders.write("content/config.json", R"({ "orientation": "landscape" })");
    EXPECT_EQ(size(), std::pair(1024, 768));
}

// On each page the finger does what the words ask for.
TEST(Program, playsTheSampleBookToItsEnd) {
    const TestFolders folders;
    const std::string journal = folders / "journal", next = "241 177";
    std::string input;
    double time = 0;
    // Pauses count from the command before, and time is their running sum, so a changed pause
    // moves all that follows. The first tap is down at 1 and up at 1.05, and the look after it
    // comes at 1.3.
    const auto after = [&](double pause, const std::string& command) {
        input += std::to_string(time += pause) + " " + command + "\n";
    };
    const auto tap = [&](double pause, const std::string& place) {
        after(pause, "down 1 " + place);
        after(0.05, "up 1 " + place);
    };
    std::vector<std::string> pictures;
    const auto look = [&](double pause) {
        // The number of pictures so far is the name of the next one, beginning with 0.png.
        pictures.push_back(folders / ("content/" + std::to_string(pictures.size()) + ".png"));
        after(pause, "shot " + pictures.back());
    };

    tap(1, "107 125");  // Pip hops
    look(0.25);
    tap(0.3, "211 77");  // "Read to me"
    // Adds to the pause of the first frog only, which is touched 1.7 seconds after the finger
    // leaves "Read to me".
    time += 0.7;
    for (const char* frog : {"61 83", "138 65", "207 84"}) tap(1, frog);
    look(0.5);
    tap(0.3, next);
    look(3);  // the star has fallen
    tap(0.3, next);
    after(1.5, "down 1 158 73");  // its bubble is dragged into the corner
    after(0.2, "move 1 200 40");
    look(0.7);
    after(0.2, "up 1 200 40");
    tap(0.3, next);
    tap(1.5, "188 134");  // the door of the owl
    look(1);
    tap(0.3, "189 31");  // closes its room
    tap(0.3, next);
    tap(1.5, "184 111");
    after(0.3, "text Ana");
    look(0.3);
    tap(0.3, next);
    tap(6, next);  // here it asks "Once more?"
    look(0.5);
    // Answers the question; the last page in the expected list, pip again, comes from this tap.
    tap(0.3, "102 102");
    after(2, "quit");
    EXPECT_THAT(
        run(quoted(paths::sampleBook) + " --headless --size 256x192 --seed 7 --state " + (folders / "state") +
            " --input " + folders.write("input", input) + " --journal " + journal),
        testing::EndsWith("exit 0"));

    std::istringstream lines(readFile(journal).value_or(""));
    std::string pages;
    // Keeps only what follows "book page ", which is 10 letters long, so the times in front of it
    // don't matter to the comparison.
    for (std::string line; std::getline(lines, line);)
        if (const size_t page = line.find("book page "); page != line.npos)
            pages += line.substr(page + 10) + '\n';
    // The page that opens the book is listed too, so seven turns give eight lines.
    EXPECT_EQ(pages,
              "index=0 name=pip\nindex=1 name=frogs\nindex=2 name=star\nindex=3 name=bubbles\n"
              "index=4 name=owl\nindex=5 name=flight\nindex=6 name=home\n"
              "index=0 name=pip\n");

    constexpr int width = 128, height = 96, columns = 4;  // half as large
    // Two rows of four have room for eight pictures, and the seven looks above leave the last
    // place unused. An eighth look would still fit; a ninth would need another row.
    stage::Image all(columns * width, 2 * height);
    // Takes every second pixel of every second line, from 256x192 to 128x96. Picture 5 goes to
    // column 1 of row 1, so its corner is at 128, 96.
    for (int i = 0; i < int(pictures.size()); ++i) {
        const stage::Image page = stage::Image::fromFile(pictures[size_t(i)]);
        // Reading at 2 * x needs a page that is twice as wide as its place here.
        ASSERT_EQ(page.width(), 2 * width) << pictures[size_t(i)];
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                all.setPixel(i % columns * width + x, i / columns * height + y, page.pixel(2 * x, 2 * y));
    }
    EXPECT_TRUE(looksLike("sample book", all));
}

TEST(Program, remindsAndChangesVariablesAlsoWhenItWasClosed) {
    const TestFolders folders;
    folders.write("content/Mirovel.xml", R"(<qzScenes><qzScene qzName="pond"><qzLayer>
        <qzObject qzType="lable" qzImage="come back" qzFontSize="80"><qzBasePosition x="50" y="50"/>
            <qzActionsGroup>
                <qzAction qzType="scheduleSetVar" qzVariable="gift" qzScript="return 1" qzNotifyAfterTime="60"
                          qzAddLocalNotification="yes" qzNotifcationId="2101" qzMessageBody="A gift!"/>
            </qzActionsGroup>
            <qzActionsGroup qzTrigger="notification" qzNotificationIdentifyer="2101">
                <qzOperator qzScript="return gift == 1"/>
                <qzAction qzType="logEvent" qzLogEventName="unpacked"/>
            </qzActionsGroup>
        </qzObject></qzLayer></qzScene></qzScenes>)");
    const std::string journal = folders / "journal";
    // The runs share the state folder, as one installation would, and --clock sets the time at
    // which each begins, in seconds.
    const auto play = [&](int64_t clock, const std::string& input) {
        EXPECT_EQ(run((folders / "content") + " --headless --size 256x192 --until 2 --state " +
                      (folders / "state") + " --clock " + std::to_string(clock) + " --input " +
                      folders.write("input", input) + " --journal " + journal),
                  "exit 0");
        return readFile(journal).value_or("");
    };
    // The touch lands in the middle of the page, where the label is, and schedules the gift; the
    // other line taps the reminder that came of it.
    const std::string touch = "1 down 1 128 96\n1.1 up 1 128 96\n", tap = "1.5 set tap 2101\n";
    EXPECT_THAT(play(1'700'000'000, touch), HasSubstr("reminder schedule id=2101"));
    // The 60 of the book are minutes: after 3000 seconds the reminder isn't due, after 3700 the
    // 3600 are over.
    EXPECT_THAT(play(1'700'003'000, ""), testing::Not(HasSubstr("reminder due")));
    // The group for the tapped reminder has the condition gift == 1, so "unpacked" also proves
    // that the variable was set though the program was closed when its time came.
    EXPECT_THAT(play(1'700'003'700, tap),
                testing::AllOf(HasSubstr("reminder due id=2101 text=A gift!"), HasSubstr("unpacked")));
}

// Where nobody may write, as in the home of a guest.
TEST(Program, needsNoHomeWhenItIsToldWhereToKeepFiles) {
    const TestFolders folders;
    folders.write("content/Mirovel.xml", "<qzScenes><qzScene qzName='sky'/></qzScenes>");
    // /dev/null is no folder, so nothing can be created below it, whoever runs the test. Without
    // the two display variables there is no screen to open a window on either.
    const auto open = [&](const std::string& options) {
        return runProgram("env -u XDG_DATA_HOME -u DISPLAY -u WAYLAND_DISPLAY HOME=/dev/null " +
                          quoted(paths::build + "/bin/mirovel") + " " + (folders / "content") + options);
    };
    const std::string state = " --state " + (folders / "state");
    // The state alone isn't enough: the documents would still go below HOME, and the message names
    // that place.
    EXPECT_THAT(open(state), testing::AllOf(HasSubstr("/dev/null/"), HasSubstr("exit 1")));
    // With both folders given, the program gets as far as drawing and only stops there, for want
    // of a screen.
    EXPECT_THAT(open(state + " --documents " + (folders / "documents")), HasSubstr("can't draw"));
}

TEST(Program, namesWhatWasMadeInABookBeforeItWasMoved) {
    const TestFolders folders;
    for (const char* book : {"old/Emma's book", "another/Emma's book"})
        folders.write(book + std::string("/Mirovel.xml"), "<qzScenes><qzScene qzName='sky'/></qzScenes>");
    // Without a screen no window opens; the test looks only at what is printed before that.
    // XDG_DATA_HOME keeps the files out of the real home.
    const auto open = [&](const std::string& place) {
        return runProgram("env -u DISPLAY -u WAYLAND_DISPLAY XDG_DATA_HOME=" + (folders / "data") + " " +
                          quoted(paths::build + "/bin/mirovel") + " " +
                          quoted(folders / (place + "/Emma's book")));
    };
    // Ends at the dash, since what follows it in the folder's name isn't known here.
    const auto namesOlder = HasSubstr("--documents \"" + (folders / "data/mirovel/Emma's book-"));
    EXPECT_THAT(open("old"), testing::Not(namesOlder));
    // A second book of the same name isn't taken for the first one moved, as that is still in its
    // place.
    EXPECT_THAT(open("another"), testing::Not(namesOlder));
    std::filesystem::rename(folders / "old", folders / "new");
    // Now the old place is gone, so the program names the folder with what was made there. It does
    // so once: the next start from the same place is silent.
    EXPECT_THAT(open("new"), namesOlder);
    EXPECT_THAT(open("new"), testing::Not(namesOlder));
}

TEST(Program, endsWithItsTerminalAsWithItsWindow) {
    const TestFolders folders;
    folders.write("content/Mirovel.xml", "<qzScenes><qzScene qzName='sky'/></qzScenes>");
    const std::string journal = folders / "journal";
    // A thousand seconds are far more than the test needs, so it is the signal that ends the
    // program and not its time limit.
    const std::string start = quoted(paths::build + "/bin/mirovel") + " " + (folders / "content") +
                              " --headless --size 64x48 --until 1000 --journal ";
    // Waits until the journal names a page, so that the signal meets a running book; kill -0 ends
    // the waiting if the program has died before. The wait at the end hands on the program's own
    // exit code, which must be 0.
    EXPECT_EQ(runProgram("sh -c " + quoted(start + journal + " & until grep -qs 'book page' " + journal +
                                           " || ! kill -0 $!; do sleep 0.1; done; kill -HUP $!; wait $!")),
              "exit 0");
}

TEST(Program, mistakesAreTold) {
    const TestFolders folders;
    // The time is good and only the command is unknown, so the message has to be about the
    // command.
    const std::string input = folders.write("input", "1 dance");
    // Each row is a command line and a part of the sentence expected for it. The name of 300
    // letters is longer than the 255 that Linux file systems usually allow, so looking for it
    // fails in another way than for /nowhere, yet the answer is the same.
    const std::pair<std::string, std::string> cases[] = {
        {"", "no content folder"},
        {(folders / "documents") + " --headless", "no Mirovel.xml"},
        {"/nowhere", "there is no folder /nowhere"},
        {std::string(300, 'x'), "there is no folder xxx"},
        {quoted(paths::sampleBook) + " --fly", "unknown option: --fly"},
        {quoted(paths::sampleBook) + " --until", "--until needs SECONDS"},
        {quoted(paths::sampleBook) + " --size 10", "--size needs WxH, not: 10"},
        {quoted(paths::sampleBook) + " --headless --input " + input, "line 1, \"1 dance\": unknown command"},
        {quoted(paths::sampleBook) + " --headless --input /nowhere", "can't read /nowhere"},
    };
    for (const auto& [arguments, mistake] : cases)
        EXPECT_THAT(run(arguments), testing::AllOf(HasSubstr(mistake), HasSubstr("exit 1")));
}

}  // namespace
