#include "WindowInput.h"

#include <SDL.h>

#include <cmath>
#include <string>
#include <utility>

#include "Director.h"
#include "Dispatcher.h"
#include "Drawn.h"
#include "FrameLoop.h"
#include "View.h"

using namespace stage;

namespace {

// A square page in the middle of a wider window, which tells what it hears of fingers.
struct WindowInputTest : Drawn {
    WindowInputTest() {
        Director::get().view().setDesignResolution(48, 48, View::Policy::showAll);
        page->began = hear("down");
        page->moved = hear("move");
        page->ended = hear("up");
        page->cancelled = hear("lost");
        dispatcher.add(page.get(), 1);
        SDL_PumpEvents();
        SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);  // of the window
    }

    std::function<bool(Touch&, const TouchEvent&)> hear(const std::string& what) {
        return [=, this](Touch& touch, const TouchEvent&) {
            const auto [x, y] = touch.location();
            heard += what + std::to_string(touch.id()) + ":" + std::to_string(std::lround(x)) + "," +
                     std::to_string(std::lround(y)) + " ";
            return true;
        };
    }
    std::string play(int frames = 1) {
        window.play(frames);
        return std::exchange(heard, "");
    }
    std::string send(SDL_Event event) {
        SDL_PushEvent(&event);
        return play();
    }
    static SDL_Event ofMouse(Uint32 type, int x, int y) {
        SDL_Event event{};
        event.type = type;
        if (type == SDL_MOUSEMOTION)
            event.motion.x = x, event.motion.y = y;
        else
            event.button.button = SDL_BUTTON_LEFT, event.button.x = x, event.button.y = y;
        return event;
    }
    std::string mouse(Uint32 type, int x, int y) { return send(ofMouse(type, x, y)); }
    std::string touch(Uint32 type, SDL_TouchID screen, SDL_FingerID finger, float x, float y) {
        SDL_Event event{};
        event.tfinger = {type, 0, screen, finger, x, y, 0, 0, 1, 0};
        return send(event);
    }

    Dispatcher& dispatcher = Director::get().dispatcher();
    const Ptr<TouchListener> page = make<TouchListener>();
    std::string heard;
    FrameLoop loop;
    WindowInput window{loop};
};

// A mouse with a pressed button also tells its places in the borders and outside the window.
TEST_F(WindowInputTest, theMouseDragsNothingOutOfThePage) {
    EXPECT_EQ(mouse(SDL_MOUSEBUTTONDOWN, 20, 20), "down1:12,28 ");
    EXPECT_EQ(mouse(SDL_MOUSEMOTION, -500, 10), "move1:0,38 ");
    EXPECT_EQ(mouse(SDL_MOUSEMOTION, 30, 30), "move1:22,18 ");
    EXPECT_EQ(mouse(SDL_MOUSEMOTION, 5000, 5000), "move1:47,1 ");
}

// Touchscreens number their fingers as they like, two of them alike, and tell places in parts of the window.
TEST_F(WindowInputTest, eachFingerOnATouchscreenIsOne) {
    constexpr SDL_FingerID large = 1ll << 40;
    EXPECT_EQ(touch(SDL_FINGERDOWN, 7, large, 0.5f, 0), "down3:24,48 ");
    EXPECT_EQ(mouse(SDL_MOUSEBUTTONDOWN, 20, 20), "down1:12,28 ");
    EXPECT_EQ(touch(SDL_FINGERDOWN, 8, large, 0.5f, 1), "down4:24,1 ");
    EXPECT_EQ(touch(SDL_FINGERMOTION, 7, large, 0.25f, 0.5f), "move3:8,25 ");
    EXPECT_EQ(touch(SDL_FINGERUP, 7, large, 0, 2), "up3:0,1 ");
    EXPECT_EQ(touch(SDL_FINGERDOWN, 7, large + 1, 0.5f, 0), "down3:24,48 ");
}

// SDL 2.26 only tells that a desktop has taken two fingers when the first of them comes down again.
TEST_F(WindowInputTest, fingersThatTheDesktopTookAreLost) {
    if (SDL_VERSION_ATLEAST(2, 27, 0)) GTEST_SKIP() << "SDL lifts them at once.";
    EXPECT_EQ(touch(SDL_FINGERDOWN, 7, 0, 0.5f, 0), "down3:24,48 ");
    EXPECT_EQ(touch(SDL_FINGERDOWN, 7, 1, 0.5f, 0.5f), "down4:24,25 ");
    SDL_Event lifted{};
    lifted.tfinger = {SDL_FINGERUP, 0, 7, 0, 0.5f, 0, 0, 0, 1, 0};
    SDL_PushEvent(&lifted);
    EXPECT_EQ(touch(SDL_FINGERDOWN, 7, 0, 0.5f, 0), "lost3:24,48 lost4:24,25 down3:24,48 ");
    EXPECT_EQ(touch(SDL_FINGERUP, 7, 0, 0.5f, 0), "up3:24,48 ");
}

// A slow computer brings all that a hand did since its last picture at once: d and u are a press and a lift, m is a
// step to the right.
TEST_F(WindowInputTest, framesThatCatchUpShareWhatTheHandDid) {
    Director::get().onFrameEnd([this] { heard += "| "; });
    const auto hand = [this](const std::string& steps, int frames) {
        int x = 10;
        for (const char step : steps) {
            if (step == 'm') x += 5;
            SDL_Event event = ofMouse(step == 'd'   ? SDL_MOUSEBUTTONDOWN
                                      : step == 'm' ? SDL_MOUSEMOTION
                                                    : SDL_MOUSEBUTTONUP,
                                      x, 20);
            SDL_PushEvent(&event);
        }
        return play(frames);
    };
    EXPECT_EQ(hand("dudu", 5), "down1:2,28 | up1:2,28 | down1:2,28 | up1:2,28 | | ");
    EXPECT_EQ(hand("dmmmmmmu", 5), "down1:2,28 | move1:12,28 | move1:22,28 | move1:32,28 | up1:32,28 | ");
    EXPECT_EQ(hand("dmu", 1), "down1:2,28 | ") << "at full speed, too";
    EXPECT_EQ(play(), "move1:7,28 up1:7,28 | ");

    // Those that came while a page was loaded aren't meant for it.
    hand("mmmmmmmmdudu", 2);
    EXPECT_EQ(play(), "up1:42,28 | ") << "no press is late";
}

TEST_F(WindowInputTest, fingersThatChangeTogetherAreHeardTogether) {
    const auto both = [this](Uint32 type, int frames) {
        for (const SDL_FingerID finger : {0, 1}) {
            SDL_Event event{};
            event.tfinger = {type, 0, 7, finger, 0.5f, 0, 0, 0, 0, 0};
            SDL_PushEvent(&event);
        }
        return frames ? play(frames) : "";
    };
    Director::get().onFrameEnd([this] { heard += "| "; });
    both(SDL_FINGERDOWN, 0);
    EXPECT_EQ(both(SDL_FINGERUP, 1), "down3:24,48 down4:24,48 | ");
    EXPECT_EQ(play(), "up3:24,48 up4:24,48 | ");
    EXPECT_EQ(both(SDL_FINGERDOWN, 2), "down3:24,48 down4:24,48 | | ");
    EXPECT_EQ(both(SDL_FINGERUP, 2), "up3:24,48 up4:24,48 | | ");
}

// A hand that rests on Escape leaves one page; a held Backspace goes on deleting.
TEST_F(WindowInputTest, theKeyboardRepeatsOnlyWhatIsTyped) {
    const int handle = dispatcher.on("key back", [this] { heard += "back "; });
    dispatcher.setTypist([this](const std::string& text) { heard += text == "\b" ? "delete " : text; });
    for (const auto& [key, expected] :
         {std::pair(SDLK_ESCAPE, "back "), std::pair(SDLK_BACKSPACE, "delete delete ")}) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        std::string all = send(event);
        event.key.repeat = 1;
        EXPECT_EQ(all += send(event), expected);
    }
    dispatcher.setTypist({});
    dispatcher.off(handle);
}

}  // namespace
