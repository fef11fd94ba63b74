/*
 * Times a book as a whole: opening it, turning its pages, and filling or painting on a page. Book
 * writes ten pages of text and offers the frames that everything here depends on, because
 * transitions, touches and scene changes only move on while frames run. Easel sets up a single
 * page with a paper and a brush object, and its benchmarks send touches through the dispatcher.
 * Each benchmark replaces the scene by an empty one before its player is destroyed.
 */
#include <benchmark/benchmark.h>

#include "AppStarter.h"
#include "Director.h"
#include "Dispatcher.h"
#include "DrawingEngine.h"
#include "Painting.h"
#include "Registrations.h"
#include "TestFolders.h"
#include "View.h"

namespace {

constexpr int fade = 4;

// A book of ten pages with 100 texts each, whose pages turn at once.
struct Book {
    Book() {
        registerEverything();
        auto view = std::make_unique<stage::View>();
        view->setFrameSize({1024, 768});
        stage::Director::get().setView(std::move(view));
        std::string text = "<qzScenes>";
        for (int page = 0; page < 10; ++page) {
            text += "<qzScene qzName='" + std::to_string(page) + "'><qzLayer qzName='all'>";
            // Every text brings an automatic group along, so that showing a page also starts 100
            // groups.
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
    // An empty scene takes over from the page, and the frame lets the change happen while the
    // player is still there.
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
        // Closing the page and destroying the player, which sits in a pointer for this purpose,
        // stay out of the measured time.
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
        // The book opens at page 0 and this asks for 1, 2 and so on up to 9, then 0 again, so each
        // turn leads to a page other than the current one.
        player.book().goTo(++page % 10, fade, 0, true);
        Book::waitForPage(player);
    }
    Book::close();
}
BENCHMARK(PageTurn)->Unit(benchmark::kMicrosecond);

// A page of paper whose one object paints or fills; a "comb" has teeth that are twelve pixels wide.
struct Easel : DrawingEngine {
    Easel(const std::string& action, bool comb) {
        registerEverything();
        stage::Image paper(width, height), brush(32, 32);
        for (stage::Image* image : {&paper, &brush}) std::ranges::fill(image->bytes(), 255);
        // Draws black bars four pixels wide at every sixteenth column, from row 16 down: for x =
        // 32, y = 5 sets the pixel (33, 17). The twelve white columns between two bars are a
        // tooth. The top 16 rows stay white and join the teeth, so a fill that starts in one can
        // reach them all.
        for (int x = 0; comb && x < width; x += 16)
            for (int y = 0; y < (height - 16) * 4; ++y) paper.setPixel(x + y % 4, y / 4 + 16, {0, 0, 0, 255});
        // The corner attributes of the second object span the range from 0 to 100, so that it
        // hears touches anywhere on the page, although its own place is at (-9, -9).
        folders.write(
            "content/Mirovel.xml",
            "<qzScenes><qzScene qzName='easel'><qzLayer qzName='all'><qzObject qzType='regularSprite' "
            "qzImage='paper.png'><qzBasePosition x='50' y='50'/></qzObject><qzObject qzType='regularSprite' "
            "qzImage='brush.png' "
            "qzTopLeftY='100' qzTopRightX='100' qzTopRightY='100' qzBottomRightX='100'><qzBasePosition "
            "x='-9' y='-9'/>"
            "<qzActionsGroup qzTrigger='automatic'><qzAction qzType='createTexture'/></qzActionsGroup>"
            "<qzActionsGroup qzTrigger='onTouchesBegan+onTouchesMoved'><qzAction qzType='" +
                action + "'/></qzActionsGroup></qzObject></qzLayer></qzScene></qzScenes>");
        paper.save(folders / "content/paper.png");
        brush.save(folders / "content/brush.png");
        player.emplace().startContent();
        // Gives the automatic group with createTexture time to run before the first touch arrives.
        for (int i = 0; i < 120; ++i) Book::frame();
    }
    // Runs before the members are destroyed, so the scene is gone while the player and its files
    // still exist.
    ~Easel() { Book::close(); }

    TestFolders folders;
    // Optional, so that the player is made only after the registrations and after the files have
    // been written.
    std::optional<Player::AppStarter> player;
    stage::Dispatcher& fingers = director.dispatcher();
};

// All of the page (0) or the comb (1).
void PageFill(benchmark::State& state) {
    const Easel easel("fill", state.range(0));
    for (auto _ : state) {
        // Turns a value v into 100 - v, such as 20 into 80 and back, so that a fill has a
        // different color from the one before it.
        Brush::get().color[1] = 100 - Brush::get().color[1];
        easel.fingers.fingerDown(1, {8, 8});
        Book::frame();
        easel.fingers.fingerUp(1, {8, 8});
        Book::frame();
        easel.waitUntilDrawn();
    }
    // This pixel is far below the touched point (8, 8) and, with the comb, inside the first tooth,
    // which covers the columns 4 to 15. If it is still transparent, the fill didn't get there.
    if (!PaintedCanvas::get().canvas || PaintedCanvas::get().canvas->newImage().pixel(8, 400).a == 0)
        state.SkipWithError("nothing was filled");
}
BENCHMARK(PageFill)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.5);

// What a fill can't do without: the same page drawn into a texture, read back and uploaded.
void PageFillFloor(benchmark::State& state) {
    const Easel easel("fill", false);
    // A single fill before the loop, so that the page which is drawn again and again has paint on
    // it.
    easel.fingers.fingerDown(1, {8, 8});
    Book::frame();
    const stage::Ptr<stage::RenderTexture> picture = stage::RenderTexture::create(easel.width, easel.height);
    for (auto _ : state) {
        picture->begin();
        easel.director.runningScene()->visit();
        picture->end();
        picture->texture()->update(picture->readPixels({0, 0, easel.width, easel.height}).data());
        // Asks for the id so that an upload which is put off until the texture is used would be
        // counted too.
        picture->texture()->id();
    }
}
BENCHMARK(PageFillFloor)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.5);

// Forty points of a stroke, on a fresh canvas (0) and after 2000 others (1).
void StrokeSegment(benchmark::State& state) {
    const Easel easel("paint", false);
    // Each point gets a frame of its own, so one call adds one segment to the stroke.
    const auto moveTo = [&](int x, int y) {
        easel.fingers.fingerMoved(1, {float(x), float(y)});
        Book::frame();
    };
    // The finger is never lifted, so all the points that follow belong to the same stroke.
    easel.fingers.fingerDown(1, {100, 100});
    // Jumps between the left and the right side while y moves on by 7 and wraps at 760: (0, 0),
    // (1000, 7), (0, 14). With argument 0 the loop doesn't run.
    for (int i = 0; i < state.range(0) * 2000; ++i) moveTo(i % 2 * 1000, i * 7 % 760);
    int step = 0;
    for (auto _ : state) {
        // Goes back and forth between x = 140 and x = 100, which gives segments of 40 points in
        // the same place.
        moveTo(100 + ++step % 2 * 40, 100);
        easel.waitUntilDrawn();
    }
}
// The number of rounds is fixed because each adds to the stroke; otherwise the two cases would be
// measured with different amounts of paint on the canvas.
BENCHMARK(StrokeSegment)->Arg(0)->Arg(1)->Iterations(500)->Unit(benchmark::kMicrosecond);

}  // namespace
