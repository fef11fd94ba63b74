/*
 * Connects script behaviours with the events they want to hear of. A script names a behaviour and
 * a service; `change` finds both and adds the behaviour to the listeners of that service, or
 * removes it. Later the service turns an event into a method call on each listener that still
 * lives. Sounds and animations are reported by direct calls, rewarded videos through the
 * notification center.
 */
#include "RegistrationManager.h"

#include <algorithm>

#include "AuthorMessage.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CurrentPage.h"
#include "IBehaviorManager.h"
#include "NotificationCenter.h"
#include "QzObjectStructAnimation.h"

using WUX::Behavior;

namespace {
// Both directions share this lookup, and `title` tells the author which one failed. An unknown
// behaviour is reported before the service name is looked at, so a call with two mistakes shows
// the first.
void change(const std::string& targetId, const std::string& behaviorName, const std::string& service,
            bool wanted, const char* title) {
    const IBehaviorManager* behaviors = CQZActionsInterfaces::ms_pBehaviorManager;
    Behavior* behavior = behaviors ? behaviors->getBehavior(targetId, behaviorName) : nullptr;
    if (!behavior)
        return authorMessage("behavior not found! objId: " + targetId + " behaviorName:" + behaviorName,
                             title);
    // A generic lambda, because the three managers have no common base class: each branch compiles
    // it for its own type.
    const auto apply = [&](auto& manager) {
        wanted ? manager.registerBehavior(behavior) : manager.unRegisterBehavior(behavior);
    };
    if (service == "soundManager")
        apply(SoundManager::getInstance());
    else if (service == "animationManager")
        apply(AnimationManager::getInstance());
    else if (service == "rewardedVideos")
        apply(RewardedVideoManager::getInstance());
    else
        authorMessage("service not found! service: " + service, title);
}
}  // namespace

void Listeners::add(Behavior* behavior) {
    if (std::find(m_behaviors.begin(), m_behaviors.end(), behavior) == m_behaviors.end())
        m_behaviors.emplace_back(behavior);
}

void Listeners::call(const std::string& method, const std::vector<std::string>& arguments) {
    // A weak pointer whose behaviour died compares equal to null, so the dead are swept out here,
    // at the next event.
    std::erase(m_behaviors, nullptr);
    // The loop runs over a copy because a called script may register or unregister. One added
    // meanwhile waits for the next event; one removed meanwhile still gets this one if it lives.
    // The strong pointer keeps a behaviour alive during its own call, and is empty if an earlier
    // listener ended it.
    for (const auto& listener : std::vector(m_behaviors))
        if (const stage::Ptr<Behavior> behavior = listener.get())
            behavior->callMethod(method, arguments, false);
}

// Scripts know a sound by its place in the content, wherever that is installed.
std::string SoundManager::relativePathFromFullPath(const std::string& path) {
    // The folders are tried in this order and the first that occurs wins. If the resource path
    // doesn't match, "/x/My.app/sounds/a.mp3" has ".app/" at 5, and what follows from 10 on is
    // "sounds/a.mp3". A path with none of them is returned whole.
    for (const std::string& folder :
         {WUX::CMService::getResourcePath() + "/", std::string(".app/"), std::string("bundle/")})
        if (const size_t at = path.find(folder); at != std::string::npos)
            return path.substr(at + folder.size());
    return path;
}

void SoundManager::tell(const char* event, const std::string& owner, const std::string& path) {
    m_listeners.call(event, {owner, relativePathFromFullPath(path)});
}

// Animations reach the manager through this static pointer, so it is set as soon as the instance
// is made.
AnimationManager::AnimationManager() { QzObjectStructAnimation::ms_pAnimationManager = this; }

AnimationManager& AnimationManager::getInstance() {
    static AnimationManager manager;
    return manager;
}

void AnimationManager::stopAnimation(const std::string& objectId, const std::string& animation) {
    // An unknown id gives null and an object of another kind fails the cast; both are passed over
    // silently.
    auto* object = dynamic_cast<QzObjectStructAnimation*>(CCreativeStructHelper::getObjectByQzId(objectId));
    if (object) object->stopAnimation(animation);
}

RewardedVideoManager& RewardedVideoManager::getInstance() {
    static RewardedVideoManager manager;
    return manager;
}

// Subscribes once, when the first caller asks for the instance; what was posted before that isn't
// heard here. The instance is static, so the captured `this` stays valid while the program runs,
// and `method` points to a string literal. The data of a notification isn't passed on: listeners
// are called without arguments.
RewardedVideoManager::RewardedVideoManager() {
    static constexpr std::pair<const char*, const char*> events[]{
        {"rewardedAdShowSuccess", "onRewardedAdSuccess"}, {"rewardedAdShowFail", "onRewardedAdFail"},
        {"rewardedAdDidShowNew", "onRewardedAdDidClose"}, {"rewardedAdWillShowNew", "onRewardedAdWillShow"},
        {"rewardedAdNotReady", "onRewardedAdNotReady"},   {"rewardedAdReady", "onRewardedAdReady"}};
    for (const auto& [notification, method] : events)
        WUX::NotificationCenter::sharedNotificationCenter().addObserver(
            notification, this,
            [this, method](const std::string&, WUX::NotificationData*) { m_listeners.call(method, {}); });
}

RegistrationManager& RegistrationManager::getInstance() {
    static RegistrationManager manager;
    return manager;
}

void RegistrationManager::registerToService(const std::string& targetId, const std::string& behaviorName,
                                            const std::string& service) {
    change(targetId, behaviorName, service, true, "RegistrationManager error");
}

void RegistrationManager::unRegisterToService(const std::string& targetId, const std::string& behaviorName,
                                              const std::string& service) {
    change(targetId, behaviorName, service, false, "RegistrationManager::unRegisterToService error");
}
