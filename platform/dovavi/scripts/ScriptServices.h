#pragma once

#include <string>

#include "ValueBags.h"

namespace WUX {

class Behavior;

// What scripts find as globals. The layer implements the first group, the player the second. An object that
// is published as a global lives as long as the program.

class ScoresInterface {  // scores
public:
    virtual ~ScoresInterface() = default;
    virtual void add(const std::string& name, int value) = 0;
    virtual void set(const std::string& name, int value) = 0;
    virtual int get(const std::string& name) = 0;  // 0 for a score that nobody touched yet
};

class LevelInterface {  // levelService
public:
    virtual ~LevelInterface() = default;
    virtual int level() const = 0;
    virtual void setLevel(int level) = 0;
};

class LuaAnalyticsInterface {  // analytics
public:
    virtual ~LuaAnalyticsInterface() = default;
    virtual void logEvent(const std::string& name, const MapWrapper& values, bool timed) = 0;
    virtual void endTimedEvent(const std::string& name, const MapWrapper& values) = 0;
};

class LuaServicesInterface {  // services
public:
    virtual ~LuaServicesInterface() = default;
    virtual void debugMessageBox(const std::string& title, const std::string& text) = 0;
};

class PersistencyInterface {  // persistency
public:
    virtual ~PersistencyInterface() = default;
    virtual void put(const std::string& key, const std::string& value) = 0;
    virtual std::string get(const std::string& key) = 0;  // "" when absent
    virtual bool save() = 0;
};

class LuaLocalNotificationsInterface {  // localNotifications
public:
    virtual ~LuaLocalNotificationsInterface() = default;
    // `time` counts seconds since 1970, as `os.time()` does.
    virtual void schedule(const std::string& id, double time, const std::string& text,
                          const std::string& sound, const MapWrapper& values) = 0;
    virtual void remove(const std::string& id) = 0;
};

class LuaSocialServiceInterface {  // socialService
public:
    virtual ~LuaSocialServiceInterface() = default;
    virtual void post(const std::string& text) = 0;
};

class GameDataConfigInterface {  // gameData
public:
    virtual ~GameDataConfigInterface() = default;
    virtual std::string getData(const std::string& file, const std::string& key) = 0;  // "" when absent
};

class IRegistrationManager {  // registrationManager
public:
    virtual ~IRegistrationManager() = default;
    virtual IRegistrationManager* init() = 0;
    virtual void registerToService(const std::string& targetId, const std::string& behaviorName,
                                   const std::string& service) = 0;
    virtual void unRegisterToService(const std::string& targetId, const std::string& behaviorName,
                                     const std::string& service) = 0;
};

class IAnimationManager {  // animationManager
public:
    virtual ~IAnimationManager() = default;
    virtual IAnimationManager* init() = 0;
    virtual void registerBehavior(Behavior* behavior) = 0;
    virtual void unRegisterBehavior(Behavior* behavior) = 0;
    virtual void onStopAnimation(const std::string& closeNotification) = 0;
    virtual void stopAnimation(const std::string& objectId, const std::string& animation) = 0;
};

class RateUsInterface {  // rateUsService
public:
    virtual ~RateUsInterface() = default;
    virtual void vote(int value) = 0;
    virtual bool showRateUsDialog(const std::string& location) = 0;
    virtual void arm(bool armed) = 0;
    virtual void resume() = 0;
    virtual void pause() = 0;
    virtual void reset() = 0;
    virtual void onClose() = 0;
};

// No global. It hears of every effect that has an owner, with the full path of its file.
class ISoundManager {
public:
    static void setInstance(ISoundManager* manager);  // not owned; null ends the reports
    virtual ~ISoundManager() = default;
    virtual ISoundManager* init() = 0;
    virtual void registerBehavior(Behavior* behavior) = 0;
    virtual void unRegisterBehavior(Behavior* behavior) = 0;
    virtual void onPlay(const std::string& owner, const std::string& path) = 0;
    virtual void onPause(const std::string& owner, const std::string& path) = 0;
    virtual void onResume(const std::string& owner, const std::string& path) = 0;
    virtual void onStop(const std::string& owner,
                        const std::string& path) = 0;  // also when it ends by itself
};

}  // namespace WUX
