#include "FeatureState.h"
#include "PlayedBook.h"
#include "QZSimpleAudioEngine.h"

namespace {

struct NoisyGame : WUX::FeatureState {
    int calls = 0;
    void start() {
        scope.playEffect("tone.wav", -1);
        scope.playMusic("tone.wav");
        scope.every(0, [this](float) { ++calls; });
        scope.observe("2101", [this] { ++calls; });
    }
};

TEST_F(PlayedBook, aGameEndsWithItsPageHoweverThatEnds) {
    folders.writeSound("content/tone.wav");
    open();
    const std::function<void()> ways[]{[&] { book.goTo(1, fade, 0, false); }, [&] { book.startBook(fade); },
                                       [&] { stage::Director::get().reset(), book.deleteBook(); }};
    for (const auto& leave : ways) {
        const stage::Ptr<NoisyGame> game = &WUX::pageState<NoisyGame>();
        EXPECT_EQ(game->calls, 0);
        game->start();
        frames(3);
        const int calls = game->calls;
        EXPECT_GT(calls, 0);
        leave();
        EXPECT_FALSE(WUX::findState<NoisyGame>());
        EXPECT_TRUE(audio().voices().empty());
        WUX::NotificationCenter::sharedNotificationCenter().post("2101");
        if (book.getScenes()) seconds(1.5);
        EXPECT_EQ(game->calls, calls);
    }
}

TEST_F(PlayedBook, aGameMayTurnThePageFromItsOwnTimer) {
    open();
    NoisyGame &ofPage = WUX::pageState<NoisyGame>(), &ofBook = WUX::bookState<NoisyGame>();
    ofPage.scope.setMultiTouch(false);
    ofPage.scope.after(0.1, [&] {
        book.goTo(1, fade, 0, false);
        ofBook.calls = ++ofPage.calls;
    });
    seconds(0.5);
    EXPECT_EQ(name(), "second");
    EXPECT_EQ(WUX::bookState<NoisyGame>().calls, 1);
    EXPECT_TRUE(WUX::CMService::isMultipleTouchEnabled());
}

}  // namespace
