#pragma once

#include <memory>
#include <string>

#include "Image.h"

struct SDL_Window;

namespace stage {

// The window with its drawing context. Without a window the same is drawn into memory.
class Screen {
public:
    // Null, with a log line, when there is no display or no OpenGL ES 2.0.
    static std::unique_ptr<Screen> open(const std::string& title, int width, int height, bool headless);
    static Size fitting(Size page);  // this size, or what the display has room for, in the same shape
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;
    ~Screen();

    int width() const;  // in pixels
    int height() const;
    void show();            // what was drawn since the last time
    Image picture() const;  // what was drawn, until it is shown
    SDL_Window* window() const { return m_window; }

private:
    Screen() = default;

    SDL_Window* m_window = nullptr;
    void* m_context = nullptr;
    bool m_headless = false;
    unsigned m_frames = 0;
};

}  // namespace stage
