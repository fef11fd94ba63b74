/*
 * Plays scripts of timed input through the frame loop and checks in which frame each command takes
 * effect. A script is read as a whole before the first frame; reading returns an empty string on
 * success and a message otherwise. The tests also follow the loop through a stay in the background
 * and compare its clock with the director's count of frames.
 */
#include "FrameLoop.h"

#include <gmock/gmock.h>

#include "Clock.h"
#include "Director.h"
#include "Dispatcher.h"
#include "Numbers.h"
#include "Run.h"

using namespace stage;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct FrameLoopTest : Run {
    FrameLoop loop;
    std::vector<std::string> heard;

    void listen(const std::string& event) {
        Director::get().dispatcher().on(event,
                                        [=, this] { heard.push_back(event + " " + text(loop.seconds())); });
    }
    void play(int count) {
        for (int i = 0; i < count; ++i) loop.frame();
    }
};

TEST_F(FrameLoopTest, playsInputInTheFrameThatBeginsAtItsTime) {
    // The lines needn't be in the order of their times, and empty ones are skipped. Commands with
    // the same time keep their order, so the key comes before the text.
    EXPECT_EQ(loop.readInput("0.5 key back\n\n  0.1 key menu\n0.5 text a b\n"), "");
    listen("key back"), listen("key menu");
    Director::get().dispatcher().setTypist([this](const std::string& typed) { heard.push_back(typed); });
    // The 30th frame begins at 29 / 60 = 0.483 seconds, just too early for 0.5; the 31st begins at
    // exactly 0.5. A handler already sees the time at the end of its frame, 31 / 60 = 0.517.
    play(30);
    EXPECT_EQ(heard.size(), 1u);
    play(1);
    EXPECT_THAT(heard, ElementsAre(HasSubstr("key menu 0.11"), HasSubstr("key back 0.51"), "a b"));
}

TEST_F(FrameLoopTest, inTheBackgroundTimePassesButTheEngineStandsStill) {
    EXPECT_EQ(loop.readInput("0 down 1 10 10\n0.1 background\n2.1 foreground"), "");
    const auto finger = make<TouchListener>();
    finger->began = [](Touch&, const TouchEvent&) { return true; };
    finger->cancelled = [this](Touch&, const TouchEvent&) { heard.push_back("finger cancelled"); };
    Director::get().dispatcher().add(finger.get(), 1);
    listen("background"), listen("foreground");
    const double begun = Clock::now();
    const uint64_t frame = Director::get().frame();
    play(60);
    EXPECT_THAT(heard, ElementsAre("finger cancelled", HasSubstr("background")));
    // Six frames begin before 0.1 seconds; the rest only let time pass. The return at 2.1 seconds
    // falls into frame 127, so 24 of the 150 frames follow and 6 + 24 = 30 are counted.
    EXPECT_EQ(Director::get().frame(), frame + 6);
    play(90);
    EXPECT_THAT(heard.back(), HasSubstr("foreground 2.1"));
    EXPECT_EQ(Director::get().frame(), frame + 30);
    EXPECT_NEAR(Clock::now() - begun, 2.5, 1e-6);
}

TEST_F(FrameLoopTest, aMistakeIsToldWithItsLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"down 1 2 3", "without a time"},          {"-1 quit", "without a time"},
        {"0.5 dwn 1 2 3", "unknown command"},      {"0.5", "unknown command"},
        {"0.5 down 1 2", "down needs finger x y"}, {"0.5 down 1 2 x", "down needs finger x y"},
        {"0.5 quit now", "quit needs nothing"},    {"0.5 shot", "shot needs FILE"},
    };
    for (const auto& [line, mistake] : cases)
        EXPECT_THAT(loop.readInput("0 down 1 2 3\n" + std::string(line)),
                    testing::AllOf(HasSubstr("line 2"), HasSubstr(line), HasSubstr(mistake)));
}

}  // namespace
