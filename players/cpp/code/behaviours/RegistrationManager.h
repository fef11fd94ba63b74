/*
 * Declares the services that tell script behaviours of events, and the front through which scripts
 * reach them. Each service owns a list of listeners and forwards registration to it; its events
 * become calls of script methods by name. The lists hold weak pointers, so a behaviour needn't
 * unregister before it dies. The sound service belongs to the open book, while the others are made
 * at first use and stay until the program ends.
 */
#pragma once

#include <string>
#include <vector>

#include "Behavior.h"
#include "FeatureState.h"
#include "ScriptServices.h"

// Behaviours that want to hear of something: of sounds, of animations that end, of films that earn rewards.
// Those that died are forgotten.
class Listeners {
public:
    void add(WUX::Behavior* behavior);  // once, however often it is added
    // Removing one that isn't listed does nothing.
    void remove(WUX::Behavior* behavior) { std::erase(m_behaviors, behavior); }
    void call(const std::string& method, const std::vector<std::string>& arguments);

private:
    // Being listed keeps no behaviour alive. Entries stay in the order of registration, which is
    // also the order of the calls.
    std::vector<stage::Weak<WUX::Behavior>> m_behaviors;
};

// It hears of sounds as long as the book is open.
class SoundManager : public WUX::ISoundManager, public WUX::FeatureState {
public:
    // The player's sound code reports to whichever instance is set, so construction puts this one
    // in place and `onEnd` takes it away before it goes with the book.
    SoundManager() { setInstance(this); }
    void onEnd() override { setInstance(nullptr); }
    // The instance comes from the state of the book, so don't keep the reference beyond that book.
    // Its listeners go with it.
    static SoundManager& getInstance() { return WUX::bookState<SoundManager>(); }
    ISoundManager* init() override { return this; }
    void registerBehavior(WUX::Behavior* behavior) override { m_listeners.add(behavior); }
    void unRegisterBehavior(WUX::Behavior* behavior) override { m_listeners.remove(behavior); }
    // The four events differ in the name of the script method alone: `tell` passes the owner and
    // the shortened path to each listener.
    void onPlay(const std::string& owner, const std::string& path) override { tell("onPlay", owner, path); }
    void onPause(const std::string& owner, const std::string& path) override { tell("onPause", owner, path); }
    void onResume(const std::string& owner, const std::string& path) override {
        tell("onResume", owner, path);
    }
    void onStop(const std::string& owner, const std::string& path) override { tell("onStop", owner, path); }
    static std::string relativePathFromFullPath(const std::string& path);

private:
    void tell(const char* event, const std::string& owner, const std::string& path);
    Listeners m_listeners;
};

// Passes the end of animations on to listeners, and lets scripts stop an animation by the id of
// its object. Unlike the sound service it outlives a book, and behaviours that died with their
// book drop out at the next event.
class AnimationManager : public WUX::IAnimationManager {
public:
    AnimationManager();
    static AnimationManager& getInstance();
    IAnimationManager* init() override { return this; }
    void registerBehavior(WUX::Behavior* behavior) override { m_listeners.add(behavior); }
    void unRegisterBehavior(WUX::Behavior* behavior) override { m_listeners.remove(behavior); }
    // Listeners get the notification as their single argument and must tell by it which animation
    // ended.
    void onStopAnimation(const std::string& closeNotification) override {
        m_listeners.call("onStopAnimation", {closeNotification});
    }
    void stopAnimation(const std::string& objectId, const std::string& animation) override;

private:
    Listeners m_listeners;
};

class RewardedVideoManager {
public:
    static RewardedVideoManager& getInstance();
    void registerBehavior(WUX::Behavior* behavior) { m_listeners.add(behavior); }
    void unRegisterBehavior(WUX::Behavior* behavior) { m_listeners.remove(behavior); }

private:
    // Private, so that `getInstance` makes the one instance and the notifications are observed
    // once. A second one would call its own listeners for the same events.
    RewardedVideoManager();
    Listeners m_listeners;
};

// Where scripts say which behaviour hears of what: "soundManager", "animationManager" or "rewardedVideos".
class RegistrationManager : public WUX::IRegistrationManager {
public:
    // It holds no state of its own: registrations live in the services.
    static RegistrationManager& getInstance();
    IRegistrationManager* init() override { return this; }
    void registerToService(const std::string& targetId, const std::string& behaviorName,
                           const std::string& service) override;
    void unRegisterToService(const std::string& targetId, const std::string& behaviorName,
                             const std::string& service) override;
};
