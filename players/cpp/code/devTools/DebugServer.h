#pragma once

#include <set>

#include "Logger.h"

// Sends the book's events to a log viewer on a tester's computer, as lines of text:
//
//     +node|Errors|MirovelLog                                  a module
//     +log|MirovelLog|Errors|Warning|07:08:09: what happened   an event
//     -node|MyGame                                             the end of a module that isn't built in
class DebugServer : public IDebugLayerObserver {
public:
    static constexpr int port = 28777;

    DebugServer() { s_current = this; }
    ~DebugServer() override;
    DebugServer(const DebugServer&) = delete;
    static DebugServer* get() { return s_current; }  // null while no app runs

    // To an address like "192.168.1.7", in place of the viewer before. Waits for it up to 2 s.
    void connectToServer(const std::string& address);
    void disconnectFromServer();

    void OnDebugEvent(tLogModuleEnum module, const std::string& text, const std::string& level) override;
    void OnDebugEvent(const std::string& module, const std::string& text, const std::string& level) override;

private:
    void writeEvent(const std::string& module, const std::string& text, const std::string& level);
    void write(const std::string& line);

    static inline DebugServer* s_current = nullptr;
    int m_socket = -1;
    std::string m_cutOff;                   // of the last line, which the viewer didn't take whole
    std::set<std::string> m_customModules;  // that the viewer knows
};
