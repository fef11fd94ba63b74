/*
 * Plays one frame per call: input from the script goes in first, then the `Director` steps, draws
 * if there is a screen, and ends the frame. Going to the background sets a flag that makes later
 * frames move only the frame count and the clock, until the loop is told to leave it.
 */
#include "FrameLoop.h"

#include <utility>

#include "Application.h"
#include "Clock.h"
#include "Director.h"
#include "Dispatcher.h"
#include "Journal.h"
#include "Scene.h"
#include "Screen.h"
#include "View.h"

namespace stage {

double FrameLoop::seconds() const { return static_cast<double>(m_frames) * Director::get().frameInterval(); }

void FrameLoop::frame(bool drawn) {
    Director& director = Director::get();
    if (m_screen && director.hasView())  // whose user may have resized it
        director.view().setFrameSize({float(m_screen->width()), float(m_screen->height())});
    // Played before the count rises, so the first frame gets the input of moment 0.
    m_input.play(*this, seconds());
    ++m_frames;
    // Read after the input has played, so a change that the input makes already counts in this
    // frame.
    if (m_inBackground) return Clock::advance(director.frameInterval());
    director.step();
    // A requested picture forces drawing even when `drawn` is false. Without a screen the requests
    // stay queued.
    if (m_screen && (drawn || !m_pictures.empty())) {
        director.draw();
        for (const std::string& file : std::exchange(m_pictures, {})) m_screen->picture().save(file, false);
        m_screen->show();
    }
    director.endFrame();
}

void FrameLoop::enterBackground() {
    if (std::exchange(m_inBackground, true)) return;
    Dispatcher& dispatcher = Director::get().dispatcher();
    // No step runs in the background, so the cancelled input is delivered here and not left to the
    // next frame.
    dispatcher.cancelAll();
    dispatcher.deliver(Director::get().runningScene());
    if (Application* application = Application::get()) application->enteredBackground();
    Director::get().endFrame();  // sounds follow their pauses only when a frame ends
    dispatcher.emit("background");
}

void FrameLoop::leaveBackground() {
    if (!std::exchange(m_inBackground, false)) return;
    if (Application* application = Application::get()) application->willEnterForeground();
    Director::get().dispatcher().emit("foreground");
}

}  // namespace stage
