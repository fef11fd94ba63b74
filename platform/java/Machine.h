#pragma once

#include <string>

namespace java {

// What stands in for a phone: the folders of the program (see Desktop.java), and whether there is a window.
struct Phone {
    std::string classes, state, documents;
    bool headless = false;
};

// Starts a Java machine with the app's classes. Once per program; false, with a log line, when there is none.
// Whoever catches signals does so before: the machine needs some for itself and passes the others on.
bool startMachine(const Phone& phone);

}  // namespace java
