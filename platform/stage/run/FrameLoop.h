#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "InputScript.h"

namespace stage {

class Screen;

// Runs the engine frame by frame, with input from a script, for the program and for tests. With a
// screen each frame is drawn.
class FrameLoop {
public:
    void setScreen(Screen* screen) { m_screen = screen; }
    std::string readInput(const std::string& text) { return m_input.read(text); }  // see InputScript::read
    void frame(bool drawn = true);
    double seconds() const;  // played so far

    // In the background time passes, but the engine stands still. The player's application hears of both, and
    // so do listeners to the custom events "background" and "foreground".
    void enterBackground();
    void leaveBackground();

    void savePicture(const std::string& file) { m_pictures.push_back(file); }  // of the next frame

private:
    Screen* m_screen = nullptr;
    InputScript m_input;
    std::vector<std::string> m_pictures;
    uint64_t m_frames = 0;
    bool m_inBackground = false;
};

}  // namespace stage
