#include <SDL.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "Application.h"
#include "BreadCrumbs.h"
#include "CMService.h"
#include "Clock.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "EngineRenderer.h"
#include "EntryPoints.h"
#include "Files.h"
#include "FrameLoop.h"
#include "HubkitLocationMgrWrapper.h"
#include "Journal.h"
#include "Machine.h"
#include "MessageBox.h"
#include "MessagePanel.h"
#include "Options.h"
#include "Post.h"
#include "QZSimpleAudioEngine.h"
#include "Random.h"
#include "Renderer.h"
#include "Screen.h"
#include "Switches.h"
#include "TurnPictures.h"
#include "View.h"
#include "WindowInput.h"

using namespace stage;

namespace {

constexpr double usualStart = 1'700'000'000;  // of the clock without a window: 14 November 2023

int fail(const std::string& what) {
    std::fprintf(stderr, "mirovel: %s\nmirovel --help tells more.\n", what.c_str());
    return 1;
}

// The name of a book's folder, and a checksum of its full path: many are called "content".
std::string nameOfBook(const std::string& folder) {
    const std::filesystem::path path = std::filesystem::canonical(folder);
    uint32_t sum = 2166136261;  // FNV-1a, which is the same with every compiler
    for (const unsigned char byte : path.string()) sum = (sum ^ byte) * 16777619;
    char digits[10];
    std::snprintf(digits, sizeof digits, "-%08x", sum);
    return path.filename().string() + digits;
}

// A book that was moved begins anew, as if all that was made in it were lost. Other books have the same name, but are
// still where they were.
void tellOfOlder(const std::filesystem::path& created) {
    const std::string name = created.filename(), beginning = name.substr(0, name.rfind('-') + 1);
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator(created.parent_path(), ignored)) {
        const std::string other = entry.path().filename();
        if (other != name && other.size() == name.size() && other.starts_with(beginning) &&
            !std::filesystem::exists(entry.path() / "book", ignored))
            std::fprintf(stderr,
                         "mirovel: if this book was moved, go on with what was made in it before:\n"
                         "    --documents \"%s/documents\" --state \"%s/state\"\n",
                         entry.path().c_str(), entry.path().c_str());
    }
}

// Where the book keeps its files unless told otherwise: in a window its own of the last time, without one a
// new folder, so that runs repeat.
class Home {
public:
    std::string open(const std::string& book, bool temporary) {  // answers what is wrong, "" for nothing
        if (temporary) {
            char path[] = "/tmp/mirovel-XXXXXX";
            if (!mkdtemp(path)) return "can't write into /tmp";
            m_path = path;
            m_temporary = true;
            return "";
        }
        char* const path = SDL_GetPrefPath(nullptr, "mirovel");
        if (!path) return SDL_GetError();  // which names the folder
        m_path = path + nameOfBook(book);
        SDL_free(path);
        std::error_code ignored;
        if (std::filesystem::create_directory(m_path, ignored)) tellOfOlder(m_path);
        std::filesystem::create_directory_symlink(std::filesystem::canonical(book), m_path + "/book", ignored);
        return access(m_path.c_str(), W_OK | X_OK) == 0 ? "" : "can't write into " + m_path;
    }
    ~Home() {
        std::error_code ignored;
        if (m_temporary) std::filesystem::remove_all(m_path, ignored);
    }
    std::string folder(const std::string& wanted, const char* name) const {
        return wanted.empty() ? m_path + "/" + name : wanted;
    }

private:
    bool m_temporary = false;
    std::string m_path;
};

// As the book wants it, or smaller where the display is.
void chooseSize(Options& options) {
    const Size page = WUX::ConfigurationService::instance().isLandscape() ? Size{1024, 768} : Size{768, 1024};
    const Size size = options.headless ? page : Screen::fitting(page);
    options.width = static_cast<int>(size.width);
    options.height = static_cast<int>(size.height);
}

void setTime(const Options& options) {
    if (options.headless)
        Clock::startAt(options.clock.value_or(usualStart));
    else
        Clock::followComputer(options.clock);
    Random::reseed();
    if (options.seed) Random::fixSeed(static_cast<uint32_t>(*options.seed));
}

void startEngine(const Screen& screen) {
    markEngineThread();
    Director& director = Director::get();
    auto view = std::make_unique<View>();
    view->setFrameSize({static_cast<float>(screen.width()), static_cast<float>(screen.height())});
    director.setView(std::move(view));
    director.setRenderer(Renderer::create());
}

bool startServices(const Options& options) {
    WUX::CrashAnalyticsToolHandler::instance();
    WUX::HubkitLocationMgrWrapper::instance();  // follows its switches
    setMessagePanel([headless = options.headless](const std::string& text, const std::string& title,
                                                  std::function<void()> closed) {
        std::fprintf(stderr, "%s: %s\n", title.c_str(), text.c_str());
        headless ? post(std::move(closed)) : showMessagePanel(text, title, std::move(closed));
    });
    if (!options.headless) audio().openDevice();
    return options.java.empty() || java::startMachine({options.java, WUX::CMService::getStateDir(),
                                                       WUX::CMService::getDocumentsDir(), options.headless});
}

// SDL takes this signal for a closed window: the book ends as then, and nothing is lost.
void end(int) { std::raise(SIGTERM); }

void play(FrameLoop& loop, const Options& options) {
    WindowInput window(loop);
    while (!Application::quitting() && !(options.until && loop.seconds() >= *options.until)) {
        if (options.headless && Application::failed()) Application::quit();  // this frame prints the messages
        window.play(options.headless ? 1 : Director::get().framesDue());
    }
}

}  // namespace

int main(int argumentCount, char** arguments) {
    Options options;
    if (const std::string mistake = options.read(argumentCount, arguments); !mistake.empty())
        return fail(mistake);
    if (options.help) return std::fputs(Options::manual().c_str(), stdout), 0;
    std::error_code error;
    const bool isFolder = std::filesystem::is_directory(options.content, error);
    if (error == std::errc::permission_denied || (isFolder && access(options.content.c_str(), X_OK) != 0))
        return fail("the folder " + options.content + " may not be entered");
    if (!isFolder) return fail("there is no folder " + options.content);

    std::signal(SIGXFSZ, SIG_IGN);  // a limit on the size of files fails a write, as a full disk does
    if (std::signal(SIGHUP, end) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);  // `nohup` lets the book go on
    // Who reads what is printed may end before the book, as `head` does. Without a window nobody else would end it.
    std::signal(SIGPIPE, options.headless ? end : SIG_IGN);
    FrameLoop loop;
    if (!options.input.empty()) {
        const auto input = readFile(options.input);
        if (!input) return fail("can't read " + options.input);
        if (const std::string mistake = loop.readInput(*input); !mistake.empty())
            return fail(options.input + ", " + mistake);
    }
    if (!options.journal.empty() && !Journal::writeTo(options.journal))
        return fail("can't write " + options.journal);

    Home home;
    if (options.documents.empty() || options.state.empty())
        if (const std::string mistake = home.open(options.content, options.headless); !mistake.empty())
            return fail(mistake);
    WUX::CMService::setRoots(
        {options.content, options.packages.empty() ? options.content + "/packages" : options.packages,
         home.folder(options.documents, "documents"), home.folder(options.state, "state")});
    if (WUX::CMService::lookForFile("Mirovel.xml").empty() &&
        WUX::CMService::lookForFile("BootMirovel.xml").empty())
        return fail("there is no book in " + options.content + ": no Mirovel.xml");

    if (!options.width) chooseSize(options);
    // Stays open until the end: graphics drivers lose memory when they are closed before.
    static Screen* const screen =
        Screen::open("Mirovel app", options.width, options.height, options.headless).release();
    if (!screen) return fail("can't draw; --headless plays without a window");
    loop.setScreen(screen);

    setTime(options);
    startEngine(*screen);
    if (!startServices(options)) return fail("can't start Java");
    Switches::set("page", options.page);
    nativeInit(screen->width(), screen->height());
    bool drawn = true;
    if (options.turns.empty())
        play(loop, options);
    else
        drawn = savePageTurns(loop, *screen, options.turns);
    const bool failed = Application::failed();
    java::enter("LocalNotificationCallback", "beforeAppExit");
    runPosted();
    closeBook();
    Director::get().setRenderer(nullptr);
    if (!options.headless) SDL_Delay(100);  // the last sounds still fade
    return drawn ? failed : fail("can't draw page turns into " + options.turns);
}
