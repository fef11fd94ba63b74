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
    static void quit();
    static bool quitting();
    // There is nothing to play. A window stays open, so that its messages can be read.
    static void fail();
    static bool failed();
};

}  // namespace stage
