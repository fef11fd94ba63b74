#pragma once

#include <vector>

#include "PropertyList.h"

namespace Qz2dCommon {

// How long a level lasts, and what happens when. Each entry of the level's "gameEvents" has "secondsLeft": a
// number, or a list such as "28,25.5,20".
class GameClockModel : public virtual stage::Counted {
public:
    static GameClockModel* create(const stage::Dictionary* level) {
        return stage::createPooled<GameClockModel>(level);
    }
    void init(const stage::Dictionary* level);
    void setDuration(double seconds) { m_duration = seconds; }

private:
    friend class GameClock;
    struct Event {
        double secondsLeft;
        std::string name;
    };
    std::vector<Event> m_events;  // in the order in which they come
    double m_duration = 0;
};

class GameClockObserver {
public:
    virtual void notifyTimeIsChanged(int secondsLeft) = 0;  // rounded up
    virtual void notifyEvent(const std::string& name) = 0;
    virtual void notiftyTimeIsOver() = 0;

protected:
    ~GameClockObserver() = default;
};

// Counts a level's time down. An event comes once for each of its times, when no more than that is left.
//
// Observers are called only from the clock's own step, and may stop or drop it. They aren't owned.
class GameClock : public virtual stage::Counted {
public:
    static GameClock* create(GameClockModel* model) { return stage::createPooled<GameClock>(model); }
    bool init(GameClockModel* model);

    void registerObserver(GameClockObserver* observer) { m_observers.push_back(observer); }
    void unregisterObserver(GameClockObserver* observer) { std::erase(m_observers, observer); }

    void start();
    void stop();
    void addTime(double seconds);                  // may be negative
    void setSpeed(double factor, double seconds);  // for so many seconds of real time

    void update(float seconds);

private:
    void tell(const auto& what);

    stage::Ptr<GameClockModel> m_model;
    std::vector<GameClockObserver*> m_observers;
    size_t m_nextEvent = 0;
    double m_left = 0, m_speed = 1, m_speedLasts = 0;
    int m_told = 0;
    bool m_runs = false;
};

}  // namespace Qz2dCommon
