/*
 * Times the arcade games one by one, both the step of a frame and the drawing of a picture.
 * ArcadePage writes a book with a single game layer and opens it; isOpen must be checked before
 * anything else is done. After some frames, startAnew loads the layer afresh and brings the game
 * into play, and only then does the measurement begin. Each game is registered under two names, so
 * it can be run alone.
 */
#include <benchmark/benchmark.h>

#include <map>

#include "AppStarter.h"
#include "ConfigurationService.h"
#include "Dispatcher.h"
#include "DrawingEngine.h"
#include "Random.h"
#include "Registrations.h"
#include "TestFolders.h"

namespace {

std::string configurationOf(const std::string& game) {
    // Names of games and folders don't always agree: beltTapping reads a file from wrapping, while
    // convertBeltsTap reads one from beltTapping. A game that isn't listed here gets an empty
    // name.
    static const std::map<std::string, std::string> files{{"catchingGameV2", "catchingV2/berries"},
                                                          {"hotDogEatingContestV2", "eatingV2/feast"},
                                                          {"convertBeltsTap", "beltTapping/workshop"},
                                                          {"tossingGame", "tossing/jetty"},
                                                          {"beltTapping", "wrapping/presents"}};
    return files.contains(game) ? "miniGames/" + files.at(game) + ".plist" : "";
}

// A page with the third level of a game, some seconds into its play.
struct ArcadePage : DrawingEngine {
    explicit ArcadePage(const std::string& game) : throwsBalls(game == "tossingGame") {
        registerEverything();
        // With a fixed seed the games draw the same random numbers in each run, which keeps the
        // results comparable.
        stage::Random::fixSeed(1);
        folders.write("content/config.json", R"({"orientation": "landscape"})");
        WUX::ConfigurationService::instance().loadLocalConfigFile();
        folders.write("content/Mirovel.xml", R"(<qzScenes qzLandscape="LandscapeLeft"><qzScene qzName="page">
            <qzExternalGameLayer qzName="game" qzType=")" +
                                                 game + R"(" qzConfigurationFile=")" + configurationOf(game) +
                                                 R"(">
                <qzInitParam name="numberOfItems" valueScript="return 1000"/>
                <qzInitParam name="level" valueScript="return 3"/>
                <qzInitParam name="initLevel" valueScript="return 3"/>
                <qzInitParam name="gameConfiguration" valueScript="return ')" +
                                                 configurationOf(game) + R"('"/>
                <qzInitParam name="progressBarMiniGameConfigPath" valueScript="return 'miniGames/progressBar/level3.plist'"/>
            </qzExternalGameLayer></qzScene></qzScenes>)");
        // A constructor can't return a result, so it is kept for the benchmarks to check.
        isOpen = player.startContent();
    }
    ~ArcadePage() {
        // The page has to leave the director while the player, a member, still exists.
        director.replaceScene(stage::Scene::create());
        step(1);
    }
    void step(int frames) {
        for (int i = 0; i < frames; ++i) {
            // Frames are counted only for the game that throws balls, and on every fortieth a
            // finger goes down at (512, 100) and up again at (1000, 200). The count runs on
            // through startAnew.
            if (throwsBalls && ++framesPlayed % 40 == 0) {  // beside the targets
                director.dispatcher().fingerDown(1, director.view().toView({512, 100}));
                director.dispatcher().fingerUp(1, director.view().toView({1000, 200}));
            }
            director.step();
            director.endFrame();
        }
    }
    void startAnew() {
        // The order matters: the notifications need a loaded layer that can hear them, and the tap
        // on the button comes only after 100 frames in which it can appear. The 720 frames at the
        // end are twelve seconds of play at 60 frames a second.
        player.book().unloadLayer("game");
        player.book().loadLayer("game", 0, 0, -1, true, false);
        for (int i = 0; i < 2; ++i) player.book().sendNotification("BUBBLES CONTINUE TO NEXT LEVEL", nullptr);
        step(100);
        const stage::Point goButton = director.view().toView({512, 340});
        director.dispatcher().fingerDown(1, goButton);
        director.dispatcher().fingerUp(1, goButton);
        step(12 * 60);
    }

    TestFolders folders;
    Player::AppStarter player;
    const bool throwsBalls;
    int framesPlayed = 0;
    bool isOpen = false;
};

void ArcadeStep(benchmark::State& state, const char* game) {
    // Twenty seconds at 60 frames a second, or 1200 frames.
    constexpr int framesInPlay = 20 * 60;  // before any level ends
    ArcadePage page(game);
    if (!page.isOpen) return state.SkipWithError("the book doesn't open");
    page.step(60);
    int frames = 0;
    for (auto _ : state) {
        // True for the first round and then for every 1200th, so the game is also started before
        // the first frame that counts.
        if (frames++ % framesInPlay == 0) {
            // Starting anew takes 820 frames, which would otherwise be charged to a single step.
            state.PauseTiming();
            page.startAnew();
            state.ResumeTiming();
        }
        page.step(1);
    }
}

void ArcadeDraw(benchmark::State& state, const char* game) {
    ArcadePage page(game);
    if (!page.isOpen) return state.SkipWithError("the book doesn't open");
    page.step(60);
    page.startAnew();
    // A first frame before the loop keeps what is done only once for drawing out of the
    // measurement.
    page.frame();
    for (auto _ : state) {
        // Draws without a step, so the game stands still and each round shows the same picture.
        page.director.draw();
        page.waitUntilDrawn();
    }
}

// Registers the benchmarks during initialization, before main runs them. The names are literals
// and live as long as the program, so the pointers are still good when a benchmark starts later.
const bool arcadeGames = [] {
    for (const char* game :
         {"progressBarMiniGameLayer", "balloonsHelper", "hotDogServing", "catchingGame", "catchingGameV2",
          "hotDogEatingContest", "hotDogEatingContestV2", "convertBeltsTap", "tossingGame", "beltTapping"}) {
        benchmark::RegisterBenchmark((std::string("ArcadeStep/") + game).c_str(), ArcadeStep, game)
            ->Unit(benchmark::kMicrosecond);
        // Drawing is judged by real time, because the processor time of a thread doesn't grow
        // while it sleeps until the picture is done.
        benchmark::RegisterBenchmark((std::string("ArcadeDraw/") + game).c_str(), ArcadeDraw, game)
            ->Unit(benchmark::kMillisecond)
            ->UseRealTime();
    }
    return true;
}();

}  // namespace
