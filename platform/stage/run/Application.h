#pragma once

#include <string>

namespace stage {

class Node;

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

    // For scripted input: what shows the object with this id, and the value of a variable.
    virtual Node* objectNode(const std::string&) const { return nullptr; }
    virtual std::string variable(const std::string&) const { return ""; }

    // Asks whoever drives the frames to end the program after this one.
    static void quit() { s_quitting = true; }
    static bool quitting() { return s_quitting; }
    // There is nothing to play. A window stays open, so that its messages can be read.
    static void fail() { s_failed = true; }
    static bool failed() { return s_failed; }

private:
    static inline bool s_quitting = false, s_failed = false;
};

}  // namespace stage
