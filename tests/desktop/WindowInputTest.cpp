#include "../../platform/desktop/WindowInput.h"  // of the program, which is no library

#include <SDL.h>

#include "Director.h"
#include "Dispatcher.h"
#include "Drawn.h"
#include "FrameLoop.h"
#include "View.h"

using stage::Point;

namespace {

// A mouse with a pressed button also tells its places in the borders and outside the window.
TEST_F(Drawn, theMouseDragsNothingOutOfThePage) {
    stage::Director::get().view().setDesignResolution(48, 48, stage::View::Policy::showAll);
    std::vector<Point> places;
    const auto finger = stage::make<stage::TouchListener>();
    finger->began = [](stage::Touch&, const stage::TouchEvent&) { return true; };
    finger->moved = [&](stage::Touch& touch, const stage::TouchEvent&) {
        places.push_back(touch.location());
    };
    stage::Director::get().dispatcher().add(finger.get(), 1);
    stage::FrameLoop loop;
    WindowInput window(loop);
    SDL_Event press{}, motion{};
    press.type = SDL_MOUSEBUTTONDOWN;
    press.button.button = SDL_BUTTON_LEFT;
    press.button.x = press.button.y = 20;
    motion.type = SDL_MOUSEMOTION;
    SDL_PushEvent(&press);
    window.read();
    frame();
    for (const auto& [x, y] : {std::pair(-500, 10), {30, 30}, {5000, 5000}}) {
        motion.motion.x = x, motion.motion.y = y;
        SDL_PushEvent(&motion);
        window.read();
        frame();
    }
    EXPECT_EQ(places, (std::vector<Point>{{0, 38}, {22, 18}, {47, 1}}));
}

}  // namespace
