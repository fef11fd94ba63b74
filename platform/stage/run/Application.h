#pragma once

namespace stage {

// The program's life cycle. The player derives its application from this; the platform calls it.
class Application {
public:
    static Application* get();  // null before the player has made its application
    Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;
    virtual ~Application();

    // Starts the book. Frames are driven by whoever owns the window.
    bool run() { return launched(); }

    virtual bool launched() { return true; }
    virtual void enteredBackground() {}
    virtual void willEnterForeground() {}

    // Asks whoever drives the frames to end the program after this one.
    static void quit() { s_quitting = true; }
    static bool quitting() { return s_quitting; }

private:
    static inline bool s_quitting = false;
};

}  // namespace stage
