/*
 * Equips the shared director with a renderer and a view for benchmarks, and resets it at the end;
 * two of these can't live side by side.
 */
#pragma once

#include "Clock.h"
#include "Director.h"
#include "Drawing.h"
#include "Renderer.h"
#include "Screen.h"
#include "View.h"

// A window's worth of engine, without a window.
struct DrawingEngine {
    static constexpr int width = 1024, height = 768;

    // Opened before the constructor's body creates the renderer, and closed only after the
    // destructor's body has let go of it.
    std::unique_ptr<stage::Screen> screen = stage::Screen::open("", width, height, true);
    stage::Director& director = stage::Director::get();

    DrawingEngine() {
        stage::Clock::startAt(0);
        director.setRenderer(stage::Renderer::create());
        director.setView(std::make_unique<stage::View>());
        director.view().setFrameSize({width, height});
    }
    ~DrawingEngine() {
        director.reset();
        director.setRenderer(nullptr);
    }
    void frame() const {
        director.step();
        director.draw();
        director.endFrame();
    }
    // Reading a pixel back can't finish before the drawing ahead of it has.
    static void waitUntilDrawn() { stage::gl::readPixels(0, 0, 1, 1); }
};
