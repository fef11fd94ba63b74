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
    static void quit(int status = 0) { s_status = status; }
    static bool quitting() { return s_status >= 0; }
    static bool failed() { return s_status > 0; }

private:
    static inline int s_status = -1;
};

}  // namespace stage
