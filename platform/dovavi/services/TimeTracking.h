#pragma once

#include <string>

namespace WUX {

// When the app started, began a session, left the screen and came back.
class TimeTracking {
public:
    static void recordApplicationStart();
    static void recordSessionStart();
    static void recordBackground();
    static void recordForeground();

    // When the app last went to the background, in seconds since 1970; "0" = never.
    static std::string getBackgroundTime();
    static bool inBackground();
};

// How long a page turn takes, for the log.
class CSceneTransitionTimer {
public:
    static void start();
    static void stop();  // does nothing without a start
};

}  // namespace WUX

using WUX::CSceneTransitionTimer;
