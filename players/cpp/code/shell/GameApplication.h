#pragma once

#include "AppStarter.h"
#include "Application.h"
#include "BackButtonManager.h"
#include "DebugLayerManager.h"
#include "DebugServer.h"
#include "FocusGrabber.h"
#include "LocalNotificationHandler.h"
#include "SingleCallPublisher.h"

// The player as the device sees it: it starts with the book's first page, leaves the screen and comes back.
// After a while away a new session begins; after a long one the book starts anew.
class GameApplication : public stage::Application {
public:
    GameApplication();
    ~GameApplication() override;

    bool launched() override;
    void enteredBackground() override;
    void willEnterForeground() override;
    stage::Node* objectNode(const std::string& id) const override;
    std::string variable(const std::string& name) const override;

    void reloadContent(bool debugPlayer, bool plainContentManager);  // see QzEngineRestartScene
    bool goToSceneNamed(const std::string& name);
    void sendBookNotification(const std::string& name);
    std::string getState() const;  // what covers the page, for statistics

    SingleCallPublisher& sessionSubscribers() { return m_sessionSubscribers; }
    SingleCallPublisher& restartSubscribers() { return m_restartSubscribers; }
    CBook* book() const { return m_starter ? &m_starter->book() : nullptr; }  // null before the start

private:
    void start();
    void startContent(Player::AppStarter::Choice choice = {});
    void startRunning();
    void onSceneLoaded();
    void updateSessionParams();
    void reloadServicesIfNeeded();
    void restartBook();
    void startBook();

    std::unique_ptr<Player::AppStarter> m_starter;
    BackButtonManager m_backButton;
    WUX::FocusGrabber m_focusGrabber{{{WUX::PauseService::touches, true},
                                      {WUX::PauseService::effects, true},
                                      {WUX::PauseService::music, true}},
                                     "GameApplication"};
    SingleCallPublisher m_sessionSubscribers, m_restartSubscribers;
    LocalNotificationHandler m_reminders{*this};
    DebugLayerManager m_debugLayer;
    DebugServer m_debugServer;
    stage::Timer m_timer;
    // Until the first page, also of a restarted book, is shown: nothing is restarted meanwhile.
    bool m_startingProcess = true;
    bool m_restartAfterTransition = false;
};
