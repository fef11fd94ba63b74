/*
 * Times ReadAlongScanner on books that differ only in their number of pages, once over the whole
 * book and once for a single page. TextBook writes the book, in which every page has the same
 * layer with a frame and three lines. Its measure function loads the book anew for each round,
 * makes a scanner for it and times nothing but the pass that it was given. The book is loaded but
 * not started, so no frames run here.
 */
#include <benchmark/benchmark.h>

#include "AppStarter.h"
#include "Director.h"
#include "Image.h"
#include "ReadAlongScanner.h"
#include "Registrations.h"
#include "TestFolders.h"
#include "View.h"

namespace {

// Pages of three lines each.
struct TextBook {
    explicit TextBook(int64_t pages) {
        registerEverything();
        auto view = std::make_unique<stage::View>();
        view->setFrameSize({1024, 768});
        stage::Director::get().setView(std::move(view));
        stage::Image(400, 100).save(folders.write("content/frame.png"));
        stage::Image(40, 40).save(folders.write("content/b.png"));

        // All pages share this text, so the size of the book depends on the page count alone.
        std::string text =
            "<qzLayer qzName='readAlongLayer'><qzObject qzType='regularSprite' qzImage='frame.png'/>";
        for (const char* line : {"Once upon a time", "a duckling sailed", "across the pond."})
            text +=
                std::string("<qzObject qzType='compoundReadAlong' qzStopTime='2' qzImage='") + line + "'/>";
        text += "</qzLayer>";
        std::string book =
            "<qzScenes qzReadAlongWhiteBox='frame.png' qzReadAlongStopButton='b.png' "
            "qzReadAlongRecordButton='b.png' "
            "qzReadAlongOpenCloseButton='b.png' qzReadAlongButtonsBackground='b.png' qzRecordImage='b.png' "
            "qzUseMyRecordingImage='b.png'><qzRecordImage>b.png</qzRecordImage>"
            "<qzUseMyRecordingImage>b.png</qzUseMyRecordingImage>";
        for (int page = 0; page < pages; ++page)
            book += "<qzScene qzName='" + std::to_string(page) + "'>" + text + "</qzScene>";
        folders.write("content/Mirovel.xml", book + "</qzScenes>");
    }
    ~TextBook() { stage::Director::get().reset(); }

    // Only the pass is timed, each time on a book that was just loaded.
    template <class Pass>
    static void measure(benchmark::State& state, const Pass& pass) {
        for (auto _ : state) {
            state.PauseTiming();
            // A new player for each round keeps a pass from meeting records that an earlier pass
            // has already been through.
            auto player = std::make_unique<Player::AppStarter>();
            if (!player->book().loadXml(BookPaths::find()))
                return state.SkipWithError("the book doesn't open");
            CreativeStruct::ReadAlongScanner scanner(*player->book().getGraphicsInfoInterface());
            state.ResumeTiming();
            pass(scanner, *player->book().getScenes());
            state.PauseTiming();
            player = nullptr;
            // No frame runs in this loop, so the pool is emptied by hand before objects pile up in
            // it from round to round.
            stage::Counted::drainPool();
            // The timer has to be running at the end of a round, because the next one starts by
            // pausing it.
            state.ResumeTiming();
        }
    }

    TestFolders folders;
};

void ReadAlongPassOverBook(benchmark::State& state) {
    // The temporary TextBook lives until measure returns, so its files are there for every round.
    TextBook(state.range()).measure(state, [](auto& scanner, QzScenes& book) { scanner.run(book); });
}
BENCHMARK(ReadAlongPassOverBook)->Arg(40)->Unit(benchmark::kMillisecond);

// What it adds to a page that is read on demand, by the size of the book.
void ReadAlongPassOverPage(benchmark::State& state) {
    TextBook(state.range()).measure(state, [](auto& scanner, QzScenes& book) {
        // Takes the last page of the book. If the time grows from 4 to 400 pages, the pass over
        // one page depends on the rest of the book.
        scanner.run(book, *book.m_scenes.back());
    });
}
// Loading isn't timed but takes place in every round. With a fixed 20 rounds the library doesn't
// repeat it until the short passes add up to its minimum time.
BENCHMARK(ReadAlongPassOverPage)->Arg(4)->Arg(40)->Arg(400)->Iterations(20)->Unit(benchmark::kMicrosecond);

}  // namespace
