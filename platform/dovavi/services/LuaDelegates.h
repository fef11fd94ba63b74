/*
 * Declares the objects behind the script interfaces, so that scripts can reach analytics, alerts,
 * user data, reminders, social posts and level data. They hold no state of their own and forward
 * each call to a shared service or the journal.
 */
#pragma once

#include "ScriptServices.h"
#include "VMService.h"

namespace WUX {

// What scripts reach as globals, on top of the layer's services.

class LuaAnalyticsDelegat : public LuaAnalyticsInterface {
public:
    void logEvent(const std::string& name, const MapWrapper& values, bool timed) override;
    void endTimedEvent(const std::string& name, const MapWrapper& values) override;
};

class LuaServicesDelegate : public LuaServicesInterface {
public:
    void debugMessageBox(const std::string& title, const std::string& text) override;
};

// What is put here lands in the same user data that the player itself uses, so keys must not
// collide.
class Persistency : public PersistencyInterface {
public:
    void put(const std::string& key, const std::string& value) override;
    std::string get(const std::string& key) override;
    bool save() override;
};

class LuaLocalNotificationsDelegate : public LuaLocalNotificationsInterface {
public:
    // The time is in seconds since 1970; an id used before is replaced.
    void schedule(const std::string& id, double time, const std::string& text, const std::string& sound,
                  const MapWrapper& values) override;
    void remove(const std::string& id) override;
};

class LuaSocialServiceDelegate : public LuaSocialServiceInterface {
public:
    // Writes the text to the journal and nothing else.
    void post(const std::string& text) override;
};

// The level data that the Java side holds; "" without one.
class GameDataConfigDelegate : public GameDataConfigInterface {
public:
    // Points to a static object, which the caller must not delete.
    static GameDataConfigDelegate* getSharedInstance();
    void setVM2Hubkit(JavaVM* machine);
    std::string getData(const std::string& file, const std::string& key) override;
};

}  // namespace WUX
