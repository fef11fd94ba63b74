/*
 * Records the sounds, timers, observers and switches that a game starts, so that end can undo them
 * together. A timer lives by its target in m_timers: erasing that ends its calls. Multi-touch is
 * one switch for all scopes, so its owner and its earlier value are kept outside the class.
 */
#include "GameScope.h"

#include <algorithm>

#include "CMService.h"
#include "Director.h"
#include "QZSimpleAudioEngine.h"

namespace WUX {

namespace {
const GameScope* multiTouchOwner = nullptr;
bool multiTouchBefore = true;  // the first of the owners took it
}  // namespace

void GameScope::end() {
    cancelTimers();
    NotificationCenter::sharedNotificationCenter().removeObserver(this);
    stopEffects();
    audio().stopEffect(std::exchange(m_music, 0));
    if (multiTouchOwner == this) {
        multiTouchOwner = nullptr;
        if (stage::Director::get().hasView()) CMService::setMultipleTouchEnabled(multiTouchBefore);
    }
    // Moved out first: a step may add new ones or destroy this scope, so no member is touched from
    // here on.
    const auto steps = std::exchange(m_atEnd, {});
    std::for_each(steps.rbegin(), steps.rend(), [](const auto& giveBack) { giveBack(); });
}

int GameScope::playEffect(const std::string& file, int count, float volume) {
    if (file.empty()) return 0;
    // Forgets effects that have ended, so that the list doesn't grow with each one played.
    std::erase_if(m_effects, [](int id) { return !audio().isAlive(id); });
    return m_effects.emplace_back(audio().playEffect(file, count, volume, "-1"));
}

void GameScope::stopEffects() { audio().stopEffects(std::exchange(m_effects, {})); }

void GameScope::playMusic(const std::string& file, bool loop) {
    audio().playBackgroundMusic(file, loop);
    m_music = audio().backgroundMusicId();
}

int GameScope::schedule(std::function<void(float)> callback, stage::Scheduler::When when) {
    const auto& target = m_timers[++m_lastTimer] = stage::make<stage::Counted>();
    stage::Director::get().scheduler().schedule(target.get(), "timer", std::move(callback), when);
    return m_lastTimer;
}

// The callback needs its own id before schedule has given it. As schedule counts up exactly once,
// it is 5 when m_lastTimer is 4.
int GameScope::after(double seconds, std::function<void()> callback) {
    return schedule(
        [this, timer = m_lastTimer + 1, callback = std::move(callback)](float) {
            // Must come first, as the callback may destroy this scope.
            cancel(timer);
            callback();
        },
        {.repeat = 0, .delay = seconds});
}

int GameScope::every(double seconds, std::function<void(float)> callback) {
    return schedule(std::move(callback), {.interval = seconds});
}

void GameScope::cancel(int timer) { m_timers.erase(timer); }

void GameScope::observe(const std::string& name, NotificationCenter::Handler handler) {
    NotificationCenter::sharedNotificationCenter().addObserver(name, this, std::move(handler));
}

void GameScope::observe(const std::string& name, std::function<void()> handler) {
    observe(name, [handler = std::move(handler)](const std::string&, NotificationData*) { handler(); });
}

void GameScope::setMultiTouch(bool on) {
    // The old value is noted only while there is no owner. If A finds it on and B takes over, A's
    // end leaves it alone and B's end turns it on again.
    if (!std::exchange(multiTouchOwner, this)) multiTouchBefore = CMService::isMultipleTouchEnabled();
    CMService::setMultipleTouchEnabled(on);
}

void GameScope::atEnd(std::function<void()> giveBack) { m_atEnd.push_back(std::move(giveBack)); }

}  // namespace WUX
