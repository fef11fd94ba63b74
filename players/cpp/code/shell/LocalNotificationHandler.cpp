/*
 * Answers tapped reminders according to the state the application was in when the tap came. Java's
 * call arrives through notificationTapped in PlatformCallbacks.cpp, which looks this object up in
 * LocalNotificationManager; hence the constructor registers it and the destructor puts nullptr in
 * its place. A running application gets its answer a moment later through soon, while a starting
 * one has to fetch the scene's name itself. The remote configuration can also withdraw what is
 * scheduled.
 */
#include "LocalNotificationHandler.h"

#include "Analytics.h"
#include "ConfigurationService.h"
#include "GameApplication.h"
#include "qzLog.h"

using WUX::ConfigurationService;

LocalNotificationHandler::LocalNotificationHandler(GameApplication& application)
    : m_application(application) {
    LocalNotificationManager::sharedManager().registerNotificationHandler(this);
    ConfigurationService::instance().addDelegate(this);
}

LocalNotificationHandler::~LocalNotificationHandler() {
    LocalNotificationManager::sharedManager().registerNotificationHandler(nullptr);
    ConfigurationService::instance().removeDelegate(this);
}

void LocalNotificationHandler::handle(const std::string& id, const std::string& text,
                                      const std::string& scene, ApplicationState state) {
    qzPrint("id=%s text=%s", id.c_str(), text.c_str());
    WUX::Analytics::logEvent(false, "QZ_Local Notifications", {{"QZ_ID", id}, {"QZ_Text", text}});
    switch (state) {
        case notStarted:
            // A later tap overwrites the name, and getAndClearNotificationSceneName empties it, so
            // a start uses it once.
            m_scene = scene;
            break;
        case inBackground:  // after a long time the book starts anew before
            soon([this, scene] { m_application.goToSceneNamed(scene); });
            break;
        case active:
            soon([this, id] { m_application.sendBookNotification(id); });
            break;
    }
}

// Reminders of the same minute arrive together, and none may take another's place.
void LocalNotificationHandler::soon(std::function<void()> act) {
    m_waiting.push_back(std::move(act));
    // A new timer takes the old one's place, so the acts wait in m_waiting and not in the timer.
    // Whichever fires runs them all in order of arrival. The list is emptied first, so an act that
    // calls soon again fills a fresh one.
    m_timer = stage::Timer(0.001, [this] {
        for (const auto& next : std::exchange(m_waiting, {})) next();
    });
}

void LocalNotificationHandler::configurationUpdateDone() {
    // A setting that is absent counts as true, so reminders stay unless the configuration turns
    // them off.
    if (ConfigurationService::instance().getBool("enableActionNotification", true)) return;
    qzPrint(
        "LocalNotificationHandler::configurationUpdateDone, Action notifications disabled, remove all "
        "currently schedule configuration.");
    LocalNotificationManager::sharedManager().removeAllNotification();
}
