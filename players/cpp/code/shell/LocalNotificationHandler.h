#pragma once

#include "IConfigurationService.h"
#include "LocalNotificationManager.h"
#include "Scheduler.h"

class GameApplication;

// What a tapped reminder does: the running book hears of it, one that comes back opens the reminder's page,
// and one that isn't there yet will start with it.
class LocalNotificationHandler : public ILocalNotificationHandler,
                                 public WUX::IRemoteConfigurationFilesDelegate {
public:
    explicit LocalNotificationHandler(GameApplication& application);
    ~LocalNotificationHandler() override;
    void handle(const std::string& id, const std::string& text, const std::string& scene,
                ApplicationState state) override;
    std::string getAndClearNotificationSceneName() override { return std::exchange(m_scene, ""); }
    void configurationUpdateDone() override;

private:
    void soon(std::function<void()> act);

    GameApplication& m_application;
    std::string m_scene;
    std::vector<std::function<void()>> m_waiting;
    stage::Timer m_timer;
};
