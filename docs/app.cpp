// A small app that plays a book in its window: ./app BOOK. With a number of seconds behind it, it plays that
// long without a window. platform/desktop/main.cpp shows what else an app can offer.
#include <SDL.h>

#include <cstdio>
#include <cstdlib>

#include "Application.h"
#include "CMService.h"
#include "Clock.h"
#include "Director.h"
#include "Dispatcher.h"
#include "EngineRenderer.h"
#include "FrameLoop.h"
#include "Post.h"
#include "QZSimpleAudioEngine.h"
#include "Renderer.h"
#include "Screen.h"
#include "View.h"

using namespace stage;

// The mouse is a finger, which stays on the page while it drags something.
static void read(const SDL_Event& event) {
    Dispatcher& dispatcher = Director::get().dispatcher();
    const View& view = Director::get().view();
    const Point button{float(event.button.x), float(event.button.y)};
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
            return dispatcher.fingerDown(1, view.fromFrame(button));
        case SDL_MOUSEMOTION:
            return dispatcher.fingerMoved(1,
                                          view.nearestSeen({float(event.motion.x), float(event.motion.y)}));
        case SDL_MOUSEBUTTONUP:
            return dispatcher.fingerUp(1, view.nearestSeen(button));
        case SDL_QUIT:
            Application::quit();
    }
}

int main(int count, char** arguments) {
    if (count < 2) return std::fputs("./app BOOK [SECONDS]\n", stderr), 1;
    const std::string book = arguments[1], own = "/tmp/my-app";  // a real app keeps its files elsewhere
    const double until = count > 2 ? std::atof(arguments[2]) : 0;
    WUX::CMService::setRoots({book, book + "/packages", own + "/documents", own + "/state"});

    // The screen stays open until the end: graphics drivers lose memory when it is closed before.
    static Screen* const screen = Screen::open("My app", 1024, 768, until > 0).release();
    if (!screen) return 1;
    FrameLoop loop;
    loop.setScreen(screen);
    Clock::followComputer();
    markEngineThread();
    Director& director = Director::get();
    director.setRenderer(Renderer::create());
    if (!until) qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine().openDevice();

    nativeInit(screen->width(), screen->height());
    while (!Application::quitting() && !(until > 0 && loop.seconds() >= until)) {
        for (SDL_Event event; SDL_PollEvent(&event);) read(event);
        if (director.framesDue())
            loop.frame();
        else
            SDL_Delay(1);
    }
    const bool failed = Application::failed();
    closeBook();
    director.setRenderer(nullptr);
    return failed;
}
