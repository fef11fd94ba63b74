#include <benchmark/benchmark.h>

#include "AppStarter.h"
#include "Director.h"
#include "Registrations.h"
#include "TestFolders.h"
#include "View.h"

namespace {

constexpr int fade = 4;

// A book of ten pages with 100 texts each, whose pages turn at once.
struct Book {
    Book() {
        static const bool registered = (registerEverything(), true);
        benchmark::DoNotOptimize(registered);
        auto view = std::make_unique<stage::View>();
        view->setFrameSize({1024, 768});
        stage::Director::get().setView(std::move(view));
        std::string text = "<qzScenes>";
        for (int page = 0; page < 10; ++page) {
            text += "<qzScene qzName='" + std::to_string(page) + "'><qzLayer qzName='all'>";
            for (int object = 0; object < 100; ++object)
                text += "<qzObject qzType='lable' qzImage='word'><qzBasePosition x='" +
                        std::to_string(object) +
                        "' y='50'/><qzActionsGroup qzTrigger='automatic'><qzAction qzType='fadeOut'/>"
                        "</qzActionsGroup></qzObject>";
            text += "</qzLayer></qzScene>";
        }
        folders.write("content/Mirovel.xml", text + "</qzScenes>");
    }
    ~Book() { stage::Director::get().reset(); }

    static void frame() {
        stage::Director::get().step();
        stage::Director::get().endFrame();
    }
    static void waitForPage(Player::AppStarter& player) {  // until what it begins with has started
        while (player.book().getInTransition()) frame();
    }
    static void close() {
        stage::Director::get().replaceScene(stage::Scene::create());
        frame();
    }

    TestFolders folders;
};

void StartToFirstPage(benchmark::State& state) {
    const Book book;
    for (auto _ : state) {
        auto player = std::make_unique<Player::AppStarter>();
        if (!player->startContent()) state.SkipWithError("the book doesn't open");
        Book::waitForPage(*player);
        state.PauseTiming();
        Book::close();
        player = nullptr;
        state.ResumeTiming();
    }
}
BENCHMARK(StartToFirstPage)->Unit(benchmark::kMillisecond);

// Without its transition, and without drawing.
void PageTurn(benchmark::State& state) {
    const Book book;
    Player::AppStarter player;
    if (!player.startContent()) state.SkipWithError("the book doesn't open");
    Book::waitForPage(player);
    int page = 0;
    for (auto _ : state) {
        player.book().goTo(++page % 10, fade, 0, true);
        Book::waitForPage(player);
    }
    Book::close();
}
BENCHMARK(PageTurn)->Unit(benchmark::kMicrosecond);

}  // namespace
