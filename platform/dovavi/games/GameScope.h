#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "NotificationCenter.h"
#include "Scheduler.h"

namespace WUX {

// What a game has started or switched, and what must not outlive it:
//
//     m_scope.playEffect("miniGames/balloons/pop.mp3");
//     m_scope.after(1.5, [this] { nextLevel(); });
//     m_scope.observe("2520", [this] { close(); });
//
// `end`, which the destructor calls too, ends it all; the scope can be used again afterwards. Any callback
// may end or destroy its own scope. A game without a better place for one derives from `FeatureState`.
class GameScope {
public:
    GameScope() = default;
    GameScope(const GameScope&) = delete;
    ~GameScope() { end(); }
    void end();

    // --- Sounds. An effect answers the audio engine's id; "" plays nothing and answers 0.
    int playEffect(const std::string& file, int count = 1, float volume = 1);
    void stopEffects();
    // Stops at the end, unless another plays by then.
    void playMusic(const std::string& file, bool loop = true);

    // --- Timers, by ids that are never 0. They don't fire in the frame in which they were set.
    int after(double seconds, std::function<void()> callback);
    int every(double seconds, std::function<void(float passed)> callback);  // 0: each frame
    void cancel(int timer);
    void cancelTimers() { m_timers.clear(); }

    // --- Notifications; one handler for each name, the first
    void observe(const std::string& name, NotificationCenter::Handler handler);
    void observe(const std::string& name, std::function<void()> handler);

    // --- Switches. Multi-touch gets its value back, unless another scope has taken it since.
    void setMultiTouch(bool on);
    void atEnd(std::function<void()> giveBack);  // for any other; the last one first

private:
    int schedule(std::function<void(float)> callback, stage::Scheduler::When when);

    std::vector<int> m_effects;
    int m_music = 0;
    std::map<int, stage::Ptr<stage::Counted>> m_timers;  // a call ends with its target
    int m_lastTimer = 0;
    std::vector<std::function<void()>> m_atEnd;
};

}  // namespace WUX
