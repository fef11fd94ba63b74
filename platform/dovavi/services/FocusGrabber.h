#pragma once

#include <map>
#include <string>
#include <vector>

namespace WUX {

enum class PauseService { scene = 0, touches = 1, effects = 2, music = 3 };

// Quiets the page while something else has the child's attention: a popup, the photo picker, the splash.
//
// The running scene's actions and its nodes' timers stand still, touches aren't heard, sounds wait: whichever
// of these the grabber asks for. Frames, posted functions and the timers of other objects go on, so that the
// popup's answer arrives. What several grabbers hold goes on when the last one stops.
class FocusGrabber {
public:
    explicit FocusGrabber(std::map<PauseService, bool> services = {}, std::string name = {});
    ~FocusGrabber() { onStop(); }
    FocusGrabber(const FocusGrabber&) = delete;

    void setRequiresService(PauseService service, bool required) { m_services[service] = required; }
    void onStart();  // a second one, and a stop without start, do nothing
    void onStop();

private:
    std::map<PauseService, bool> m_services;
    std::string m_name;
    std::vector<PauseService> m_held;
};

}  // namespace WUX
