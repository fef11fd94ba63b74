/*
 * Times the sample book: how long it takes to show its first page, and what a frame of each
 * playground page costs after random play. SampleBook works on a copy of the book in a test folder
 * and has to be opened before it is stepped. RandomFingers plays a game by stepping that same book
 * through a callback, and OpenedFiles then reports which files were opened during the measured
 * frames. The playground benchmarks aren't listed by hand but registered from the XML files found
 * in the folder.
 */
#include <benchmark/benchmark.h>
#include <sys/inotify.h>
#include <unistd.h>

#include <set>

#include "AppStarter.h"
#include "CVarsContainer.h"
#include "ConfigurationService.h"
#include "DrawingEngine.h"
#include "RandomFingers.h"
#include "Registrations.h"
#include "Switches.h"
#include "TestFolders.h"

namespace {

namespace fs = std::filesystem;
const fs::path sampleBook = SAMPLE_BOOK;

struct SampleBook : DrawingEngine {
    explicit SampleBook(const std::string& page, bool withPlayground = true) {
        registerEverything();
        // The book is copied, so that removing a file below leaves the sample itself as it is.
        fs::copy(sampleBook, folders / "content", fs::copy_options::recursive);
        if (!withPlayground) fs::remove(folders / "content/Mirovel0.xml");
        folders.use();
        // Variables and configuration belong to the whole process, so what an earlier book left
        // there is replaced before this one opens.
        WUX::CVarsContainer::instance().clear();
        WUX::ConfigurationService::instance().loadLocalConfigFile();
        stage::Switches::set("page", page);
    }
    ~SampleBook() {
        close();
        stage::Switches::clear();
    }
    bool open() {
        if (!player.emplace().startContent()) return false;
        while (player->book().getInTransition()) step();
        return true;
    }
    // The scene goes first and the player last, with a frame between them. It may run twice in a
    // row, as after the last round of SampleBookFirstPage and then in the destructor, since
    // resetting an empty optional does nothing.
    void close() {
        director.replaceScene(stage::Scene::create());
        step();
        player.reset();
    }
    void step() const {
        director.step();
        director.endFrame();
    }

    TestFolders folders;
    std::optional<Player::AppStarter> player;
};

// Tells which files below some folders were opened, by whatever library.
class OpenedFiles {
public:
    explicit OpenedFiles(std::initializer_list<fs::path> roots) {
        for (const fs::path& root : roots) {
            // A watch covers the files directly in a folder but not those in its subfolders, so
            // each subfolder that exists by now gets its own.
            inotify_add_watch(m_watch, root.c_str(), IN_OPEN);
            for (const auto& entry : fs::recursive_directory_iterator(root))
                if (entry.is_directory()) inotify_add_watch(m_watch, entry.path().c_str(), IN_OPEN);
        }
    }
    ~OpenedFiles() { ::close(m_watch); }

    std::vector<std::string> sinceLastAsked() const {
        std::vector<std::string> names;
        alignas(inotify_event) char events[4096];
        // One read can return several events. Once none is left, it returns -1 instead of waiting,
        // because of IN_NONBLOCK, and the loop ends.
        for (ssize_t size; (size = read(m_watch, events, sizeof events)) > 0;)
            for (ssize_t at = 0; at < size;) {
                const auto& event = *reinterpret_cast<const inotify_event*>(events + at);
                if (!(event.mask & IN_ISDIR)) names.push_back(event.name);
                // The name follows its event and is padded to len bytes, so events differ in size:
                // the 16 bytes of the event and a len of 16 put the next one 32 bytes further on.
                at += sizeof event + event.len;
            }
        return names;
    }

private:
    const int m_watch = inotify_init1(IN_NONBLOCK);
};

// Without the playground (0) and with it (1).
void SampleBookFirstPage(benchmark::State& state) {
    SampleBook book("", state.range());
    for (auto _ : state) {
        if (!book.open()) return state.SkipWithError("the book doesn't open");
        state.PauseTiming();
        book.close();
        state.ResumeTiming();
    }
}
BENCHMARK(SampleBookFirstPage)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// Ten seconds of a page that a child has just played with, without drawing. The label names the files that
// were opened meanwhile: only what appears for the first time may be among them.
void PlaygroundStep(benchmark::State& state, const std::string& page) {
    SampleBook book("playground/" + page);
    if (!book.open()) return state.SkipWithError("the book doesn't open");
    for (int i = 0; i < 10; ++i) book.step();  // until touches count
    // The callback advances the book by a frame, so the game goes on while the fingers play.
    RandomFingers child(1, [&] { book.step(); });
    if (!child.enter(page).empty()) return state.SkipWithError("the game doesn't start");
    child.play(25);
    for (int i = 0; i < 120; ++i) book.step();
    // Watching starts only after the play, so files that were opened until then aren't named.
    const OpenedFiles opened{book.folders / "content", stage::installedFile("resources")};
    for (auto _ : state) book.step();
    std::string names;
    for (const std::string& name : opened.sinceLastAsked()) names += name + " ";
    state.SetLabel(names);
}

// Registers the pages while the constant is initialized, which happens before main runs the
// benchmarks. It reads sampleBook and must therefore stay below it in this file.
const bool playgroundPages = [] {
    // A set, because the order in which a folder lists its files isn't specified and the report
    // should be sorted.
    std::set<std::string> pages;
    for (const auto& entry : fs::directory_iterator(sampleBook / "playground"))
        if (entry.path().extension() == ".xml") pages.insert(entry.path().stem());
    // At 60 frames a second, 600 rounds are the ten seconds mentioned above.
    for (const std::string& page : pages)
        benchmark::RegisterBenchmark(("PlaygroundStep/" + page).c_str(), PlaygroundStep, page)
            ->Iterations(600)
            ->Unit(benchmark::kMicrosecond);
    return true;
}();

}  // namespace
