/*
 * Turns SDL's events into numbered fingers, gestures, text and keys for the Dispatcher, and into
 * background changes for the FrameLoop. For each frame that is due, play pumps SDL's queue, lets
 * read handle a share of it, and then runs the frame, so the frame already sees that input.
 * Positions pass through the View on their way from pixels to points. Mouse buttons have fixed
 * finger numbers, while fingers on a touchscreen get theirs from m_touches for as long as they are
 * down.
 */
#include "WindowInput.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "Application.h"
#include "Director.h"
#include "Dispatcher.h"
#include "FrameLoop.h"
#include "View.h"

namespace stage {

namespace {

// The left button is finger 1, the right button finger 2, and touchscreens count from 3, so the
// numbers of mouse and touchscreen can't collide.
enum Finger { first = 1, mirrored, firstOfTouchscreen };

Point pixel(Finger finger, int x, int y) {
    const Point mouse{static_cast<float>(x), static_cast<float>(y)};
    const Size frame = Director::get().view().frameSize();
    // The second finger is the mouse mirrored through the centre of the frame: in 800 x 600 a
    // mouse at (100, 50) puts it at (700, 550). With both buttons held, one mouse moves two
    // fingers towards or away from each other.
    return finger == first ? mouse : Point{frame.width, frame.height} - mouse;
}

void turnWheel(float notches) {
    int x = 0, y = 0;
    SDL_GetMouseState(&x, &y);
    const Point mouse = Director::get().view().fromFrame({float(x), float(y)});
    Gestures& gestures = Director::get().dispatcher().gestures();
    // A power makes equal turns back and forth cancel out: two notches enlarge by 1.21, and two
    // back shrink by the same factor. With Ctrl and Shift both held, the wheel pinches and
    // rotates.
    if (SDL_GetModState() & KMOD_CTRL) gestures.makePinch(mouse, std::pow(1.1f, notches));
    if (SDL_GetModState() & KMOD_SHIFT) gestures.makeRotation(mouse, 0.1f * notches);
}

bool isArrow(int key) { return key == SDLK_LEFT || key == SDLK_RIGHT || key == SDLK_UP || key == SDLK_DOWN; }

// Things fall where the arrows point.
void tilt() {
    const Uint8* down = SDL_GetKeyboardState(nullptr);
    const auto x = static_cast<float>(down[SDL_SCANCODE_RIGHT] - down[SDL_SCANCODE_LEFT]);
    const auto y = static_cast<float>(down[SDL_SCANCODE_UP] - down[SDL_SCANCODE_DOWN]);
    // Opposite arrows held together cancel out. When nothing is left, gravity points straight down
    // again.
    Director::get().dispatcher().accelerometer().tilt(x || y ? Vec3{x, y, 0} : Vec3{0, -1, 0});
}

// Without an array to fill, SDL counts all matching events and leaves them in the queue; the 0 is
// no limit then.
int waiting(Uint32 first, Uint32 last) { return SDL_PeepEvents(nullptr, 0, SDL_PEEKEVENT, first, last); }

bool next(SDL_Event& event, SDL_eventaction action) {
    return SDL_PeepEvents(&event, 1, action, SDL_FIRSTEVENT, SDL_LASTEVENT) == 1;
}

bool isPress(const SDL_Event& event) {
    return event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN;
}

int waitingPresses() {
    return waiting(SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONDOWN) + waiting(SDL_FINGERDOWN, SDL_FINGERDOWN);
}

// Two fingers that press or lift together are told from one.
bool comeTogether(const SDL_Event& event, const SDL_Event& after) {
    const bool isLift = event.type == SDL_MOUSEBUTTONUP || event.type == SDL_FINGERUP;
    return after.type == event.type && (isPress(event) || isLift);
}

// SDL 2.26 keeps fingers down that a Wayland desktop takes for a gesture of its own; later versions lift them. When one
// of them touches again, it is lifted right before, with the pressure of the new touch, where other lifts have none.
bool wasTaken(const SDL_TouchFingerEvent& lifted) {
    SDL_Event after;
    return !SDL_VERSION_ATLEAST(2, 27, 0) && lifted.pressure > 0 && next(after, SDL_PEEKEVENT) &&
           after.type == SDL_FINGERDOWN && after.tfinger.touchId == lifted.touchId &&
           after.tfinger.fingerId == lifted.fingerId;
}

}  // namespace

WindowInput::WindowInput(FrameLoop& loop) : m_loop(loop) {
    for (const char* doubling : {SDL_HINT_TOUCH_MOUSE_EVENTS, SDL_HINT_MOUSE_TOUCH_EVENTS})
        SDL_SetHintWithPriority(doubling, "0", SDL_HINT_OVERRIDE);  // or each finger would come twice
}

void WindowInput::play(int frames) {
    if (frames == 0) SDL_Delay(1);
    for (; frames > 0; --frames) {
        SDL_PumpEvents();
        read(frames);
        // Only the last of the due frames gets true.
        m_loop.frame(frames == 1);
    }
}

// Stops after a press: what it starts still asks in this frame where the finger is. But no press waits for the next
// picture, which may show another page.
void WindowInput::read(int frames) {
    // Rounded up, so that the last frame leaves nothing over: 7 events in 3 frames are shared out
    // as 3, 2 and 2 if no more arrive. With fewer events than frames, the early frames take them.
    int share = (waiting(SDL_FIRSTEVENT, SDL_LASTEVENT) + frames - 1) / frames;
    for (SDL_Event event, after; next(event, SDL_GETEVENT);) {
        handle(event);
        --share;
        // This goes on even when the share is used up, since a pair split between two frames would
        // look like one finger after the other.
        if (next(after, SDL_PEEKEVENT) && comeTogether(event, after)) continue;
        // After a press, the frames still to come can take one press each. With 3 frames left, 2
        // more waiting presses fit into the other two and reading stops; with 3 waiting it has to
        // go on. In the last frame it stops only when no press is left.
        if (share <= 0 || (isPress(event) && waitingPresses() < frames)) return;
    }
}

void WindowInput::handle(const SDL_Event& event) {
    Dispatcher& dispatcher = Director::get().dispatcher();
    const View& view = Director::get().view();
    const auto& button = event.button;
    const auto& motion = event.motion;
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (button.button == SDL_BUTTON_LEFT || button.button == SDL_BUTTON_RIGHT) {
                const Finger finger = button.button == SDL_BUTTON_LEFT ? first : mirrored;
                const Point point = pixel(finger, button.x, button.y);
                // A press keeps its real place, even in the border beside the page, while a lift
                // is drawn to the nearest visible point, as moves are.
                event.type == SDL_MOUSEBUTTONDOWN ? dispatcher.fingerDown(finger, view.fromFrame(point))
                                                  : dispatcher.fingerUp(finger, view.nearestSeen(point));
            }
            break;
        case SDL_MOUSEMOTION:  // reaches the fingers that are down, also when the mouse has left the page
            for (const Finger finger : {first, mirrored})
                dispatcher.fingerMoved(finger, view.nearestSeen(pixel(finger, motion.x, motion.y)));
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            touch(event.tfinger);
            break;
        case SDL_MOUSEWHEEL:
            turnWheel(event.wheel.preciseX + event.wheel.preciseY);  // Shift makes some mice turn sideways
            break;
        case SDL_KEYDOWN:
            press(event.key);
            [[fallthrough]];
        case SDL_KEYUP:
            if (isArrow(event.key.keysym.sym)) tilt();
            break;
        case SDL_TEXTINPUT:
            dispatcher.text(event.text.text);
            break;
        case SDL_WINDOWEVENT:
            follow(event.window);
            break;
        case SDL_QUIT:
            Application::quit();
            break;
    }
}

// Fingers on a touchpad only move the mouse.
void WindowInput::touch(const SDL_TouchFingerEvent& change) {
    // The types above DIRECT are the touchpads. A device of unknown type has a lower value and
    // counts as a touchscreen.
    if (SDL_GetTouchDeviceType(change.touchId) > SDL_TOUCH_DEVICE_DIRECT) return;
    Dispatcher& dispatcher = Director::get().dispatcher();
    const std::pair<int64_t, int64_t> its{change.touchId, change.fingerId};
    auto finger = std::ranges::find(m_touches, its, &decltype(m_touches)::value_type::second);
    if (finger != m_touches.end() && change.type == SDL_FINGERUP && wasTaken(change)) {
        // This makes the iterator in finger invalid, so the function has to return without using
        // it.
        m_touches.clear();  // the desktop takes all or none
        return dispatcher.cancelAll();
    }
    if (finger == m_touches.end()) {
        // The lowest free number is taken: with 3 and 5 in use the next finger becomes 4. Numbers
        // of lifted fingers are used again.
        int number = firstOfTouchscreen;
        while (m_touches.contains(number)) ++number;
        finger = m_touches.emplace(number, its).first;
    }

    const View& view = Director::get().view();
    const Size frame = view.frameSize();
    // SDL gives touches as fractions from 0 to 1. In a frame 800 wide, 1 becomes 799, which is
    // still inside.
    const Point pixel{change.x * (frame.width - 1), change.y * (frame.height - 1)};
    switch (change.type) {
        case SDL_FINGERDOWN:
            return dispatcher.fingerDown(finger->first, view.fromFrame(pixel));
        case SDL_FINGERMOTION:
            return dispatcher.fingerMoved(finger->first, view.nearestSeen(pixel));
        case SDL_FINGERUP:
            dispatcher.fingerUp(finger->first, view.nearestSeen(pixel));
            // Erased last, because the dispatcher needs the number from this entry.
            m_touches.erase(finger);
    }
}

void WindowInput::follow(const SDL_WindowEvent& change) {
    switch (change.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
            return m_loop.enterBackground();
        case SDL_WINDOWEVENT_RESTORED:
        // A minimised window can also come back maximised.
        case SDL_WINDOWEVENT_MAXIMIZED:
            return m_loop.leaveBackground();
    }
}

void WindowInput::press(const SDL_KeyboardEvent& change) {
    Dispatcher& dispatcher = Director::get().dispatcher();
    switch (change.keysym.sym) {
        case SDLK_ESCAPE:
            // A held key repeats, but "back" is sent only once. Return and Backspace below do
            // repeat.
            if (!change.repeat) dispatcher.key("back");
            break;
        case SDLK_RETURN:
            // SDL sends no text event for Return or Backspace, so they are passed on as characters
            // here.
            dispatcher.text("\n");
            break;
        case SDLK_BACKSPACE:
            dispatcher.text("\b");
            break;
        case SDLK_F5:
            // Goes to the background and back at once, without minimising the window.
            m_loop.enterBackground();
            m_loop.leaveBackground();
            break;
        case SDLK_F6:
            dispatcher.accelerometer().shake();
            break;
    }
}

}  // namespace stage
