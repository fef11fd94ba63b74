#pragma once

#include <cstdint>
#include <map>
#include <utility>

#include "Values.h"

union SDL_Event;
struct SDL_KeyboardEvent;
struct SDL_TouchFingerEvent;
struct SDL_WindowEvent;

namespace stage {

class FrameLoop;

// The window's mouse, touchscreen and keys, as fingers and keys of the book.
class WindowInput {
public:
    explicit WindowInput(FrameLoop& loop);
    // Plays the frames that are due, or waits a little when there are none. What the hand has done since the last
    // picture is shared out among them, or short touches would be over before the book has seen them.
    void play(int frames);

private:
    void read(int frames);
    void handle(const SDL_Event& event);
    void touch(const SDL_TouchFingerEvent& change);
    void follow(const SDL_WindowEvent& change);
    void press(const SDL_KeyboardEvent& change);

    FrameLoop& m_loop;
    // The touchscreen and its own number for each finger that is down.
    std::map<int, std::pair<int64_t, int64_t>> m_touches;
};

}  // namespace stage
