// A small app that plays a book in its window: ./app BOOK. With a number of seconds behind it, it plays that
// long without a window. platform/desktop/main.cpp shows what else an app can offer.
//
// Installed are two programs, two libraries with their headers, and share/, which the libraries find beside
// themselves.
// - Letters come from the font packages that tools/packages names.
// - The thread that plays the book writes numbers with a point, whichever locale the app sets.
// - The installed `mirovel` records and takes photos only with --java /opt/mirovel/share/mirovel/java, an
//   app only when it calls java::startMachine with that folder.
// - To hand an app on, link it with -Wl,-rpath,'$ORIGIN/../lib', and put it into a folder bin/ beside copies
//   of the installed share/ and of the two libraries in lib/.
// - The CMake setting MIROVEL_TERMS_URL is the address that the info button opens when a book names none.
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "Application.h"
#include "CMService.h"
#include "Clock.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "EngineRenderer.h"
#include "FrameLoop.h"
#include "MessageBox.h"
#include "MessagePanel.h"
#include "Post.h"
#include "QZSimpleAudioEngine.h"
#include "Renderer.h"
#include "Screen.h"
#include "WindowInput.h"

using namespace stage;

int main(int count, char** arguments) {
    if (count < 2) return std::fputs("./app BOOK [SECONDS]\n", stderr), 1;
    const std::string book = arguments[1];
    const double until = count > 2 ? std::atof(arguments[2]) : 0;
    // Each book needs a folder of its own: all keep their stars under the same names. A real app has it elsewhere.
    const std::string own = "/tmp/my-app" + std::filesystem::weakly_canonical(book).string();
    WUX::CMService::setRoots({book, book + "/packages", own + "/documents", own + "/state"});

    const Size page = WUX::ConfigurationService::instance().isLandscape() ? Size{1024, 768} : Size{768, 1024};
    const Size size = Screen::fitting(page);
    // The screen stays open until the end: graphics drivers lose memory when it is closed before.
    static Screen* const screen =
        Screen::open("My app", int(size.width), int(size.height), until > 0).release();
    if (!screen) return 1;
    FrameLoop loop;
    loop.setScreen(screen);
    WindowInput window(loop);
    setMessagePanel(showMessagePanel);
    Clock::followComputer();
    markEngineThread();
    Director& director = Director::get();
    director.setRenderer(Renderer::create());
    if (!until) audio().openDevice();

    nativeInit(screen->width(), screen->height());
    while (!Application::quitting() && !(until > 0 && loop.seconds() >= until))
        window.play(director.framesDue());
    const bool failed = Application::failed();
    closeBook();
    director.setRenderer(nullptr);
    return failed;
}
