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

    static void showNextFrames() {  // until the page has started
        for (int i = 0; i < 3; ++i) {
            stage::Director::get().step();
            stage::Director::get().endFrame();
        }
    }

    TestFolders folders;
};

void StartToFirstPage(benchmark::State& state) {
    const Book book;
    for (auto _ : state) {
        Player::AppStarter player;
        if (!player.startContent()) state.SkipWithError("the book doesn't open");
        Book::showNextFrames();
        stage::Director::get().replaceScene(stage::Scene::create());
        Book::showNextFrames();
    }
}
BENCHMARK(StartToFirstPage)->Unit(benchmark::kMillisecond);

// Without its transition, and without drawing.
void PageTurn(benchmark::State& state) {
    const Book book;
    Player::AppStarter player;
    if (!player.startContent()) state.SkipWithError("the book doesn't open");
    Book::showNextFrames();
    int page = 0;
    for (auto _ : state) {
        player.book().goTo(++page % 10, fade, 0, true);
        Book::showNextFrames();
    }
    stage::Director::get().replaceScene(stage::Scene::create());
    Book::showNextFrames();
}
BENCHMARK(PageTurn)->Unit(benchmark::kMicrosecond);

}  // namespace
