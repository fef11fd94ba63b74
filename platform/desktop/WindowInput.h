#pragma once

#include "Values.h"

union SDL_Event;
struct SDL_WindowEvent;

namespace stage {
class FrameLoop;
}

// The window's mouse and keys, as fingers and keys of the book.
class WindowInput {
public:
    explicit WindowInput(stage::FrameLoop& loop) : m_loop(loop) {}
    void read();

private:
    void handle(const SDL_Event& event);
    void follow(const SDL_WindowEvent& change);
    void press(int key);

    stage::FrameLoop& m_loop;
};
