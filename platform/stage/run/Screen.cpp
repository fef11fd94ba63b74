/*
 * Opens an SDL window with an OpenGL ES 2.0 context and owns both, along with one count on SDL's
 * video subsystem. Drawing goes to the back buffer; picture reads it there, so it has to come
 * before show swaps it away. The destructor undoes open in reverse order and also cleans up after
 * an open that got only halfway.
 */
#include "Screen.h"

#include <SDL.h>

#include <algorithm>
#include <string_view>

#include "Drawing.h"
#include "Journal.h"

namespace stage {

std::unique_ptr<Screen> Screen::open(const std::string& title, int width, int height, bool headless) {
    if (headless) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    std::unique_ptr<Screen> screen(new Screen);
    screen->m_headless = headless;
    bool ready = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    // Without a display SDL draws into memory by itself, where nobody would see it.
    if (ready && !headless && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
        SDL_SetError("no display");
        ready = false;
    }
    if (ready) {
        // SDL reads these attributes when it creates the window and the context, so they have to
        // be set before both.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 16);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
        screen->m_window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                            width, height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
        if (screen->m_window) screen->m_context = SDL_GL_CreateContext(screen->m_window);
    }
    // A failure in any step above ends here with no context. The error is logged before the return
    // destroys the half-built screen, whose destructor calls SDL again.
    if (screen->m_context) return screen;
    log(6, "QZ", "There is no screen to draw on: %s", SDL_GetError());
    return nullptr;
}

Size Screen::fitting(Size page) {
    constexpr int border = 64;  // for the title bar and the frame, whose size only an open window knows
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return page;
    SDL_Rect usable{};
    SDL_GetDisplayUsableBounds(0, &usable);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    if (usable.w <= border || usable.h <= border) return page;
    // For a page of 1024 x 768 and a usable 800 x 664 this is min(1, 736/1024, 600/768) = 0.71875,
    // which gives 736 x 552. The 1 keeps small pages from being enlarged.
    const float scale =
        std::min({1.f, float(usable.w - border) / page.width, float(usable.h - border) / page.height});
    return {page.width * scale, page.height * scale};
}

Screen::~Screen() {
    if (m_context) SDL_GL_DeleteContext(m_context);
    if (m_window) SDL_DestroyWindow(m_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

int Screen::width() const {
    int width = 0;
    SDL_GL_GetDrawableSize(m_window, &width, nullptr);
    return width;
}

int Screen::height() const {
    int height = 0;
    SDL_GL_GetDrawableSize(m_window, nullptr, &height);
    return height;
}

Image Screen::picture() const {
    const int w = width(), h = height();
    // OpenGL hands out the bottom row first.
    return upsideDown({w, h, gl::readPixels(0, 0, w, h)});
}

void Screen::show() {
    SDL_GL_SwapWindow(m_window);
    // Without a window this draws nothing, and the driver would keep the commands of all frames.
    if (m_headless && ++m_frames % 16 == 0) gl::finish();
}

}  // namespace stage
