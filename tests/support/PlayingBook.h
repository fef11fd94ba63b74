/*
 * Joins an open book to a real actions manager, group player and Lua host, so that action groups
 * run on plain nodes without pictures. touch() reports an event to the manager, which reaches the
 * player through playActionGroup(), and the player reports back to the manager as its observer.
 * The fixture serves as controller, graphics interface and page at once, so all parts see the same
 * scene and layers. Groups are added first, then load() is called, and touches come last.
 */
#pragma once

#include "CActionsManager.h"
#include "CVarsContainer.h"
#include "FindLayers.h"
#include "GroupBuilder.h"
#include "GroupPlayer.h"
#include "LuaLuncher.h"
#include "NewActions.h"
#include "NoGraphics.h"
#include "OpenBook.h"

// An open book whose groups play: objects are touched, scripts run, notifications are noted.
//
//     group(ball, "onTap").then(moveTo({50, 50}, 1)).then(notify("2101"));
//     load();
//     touch(ball);
//     seconds(2);
//     EXPECT_EQ(notes(), "61 2101");
struct PlayingBook : OpenBook, NoGraphics, IPage {
    PlayingBook() {
        using Interfaces = CQZActionsInterfaces;
        Interfaces::ms_pGraphicInteface = this;
        Interfaces::ms_pExecutor = &manager;
        Interfaces::ms_pOperatorCalculator = &manager;
        Interfaces::ms_pScriptExecution = &scripts;
        // The variables belong to the whole process, so those of an earlier test are dropped
        // before the scripts get to see them.
        WUX::CVarsContainer::instance().clear();
        scripts.setVariables(&WUX::CVarsContainer::instance());
        manager.setPage(this);
        player.setPage(this);
        player.setObserver(&manager);
    }
    ~PlayingBook() override {
        using Interfaces = CQZActionsInterfaces;
        // The handlers from listen() capture this, so they must be gone before the fixture is.
        WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this);
        Interfaces::ms_pGraphicInteface = nullptr;
        Interfaces::ms_pExecutor = nullptr;
        Interfaces::ms_pOperatorCalculator = nullptr;
        Interfaces::ms_pScriptExecution = nullptr;
    }

    void load() { loadLayer(&layer, nullptr, 0, 0, -1, true, false); }
    bool touch(QzObject& object, IEventObserver::eventType event = IEventObserver::tap) {
        // The layer must be loaded first, as loading links the object to it and gives it the tag
        // passed here.
        return manager.notify(event, object.m_pLayer->m_tag, object.m_pLayer.get(), &object);
    }
    void listen(const std::string& name) {
        WUX::NotificationCenter::sharedNotificationCenter().addObserver(
            name, this, [this](const std::string& posted, WUX::NotificationData*) { note(posted); });
    }
    static std::string variable(const std::string& name) {
        return WUX::CVarsContainer::instance().getStringVar(name);
    }

    using OpenBook::loadLayer;
    int loadLayer(const std::string& name, float x, float y, int, bool, bool) override {
        QzLayer* wanted = CCreativeStructHelper::getLayer(getScene(), name);
        // Gives 0 for a name that the current scene doesn't have, and also for a layer that is
        // already loaded, which then stays where it is.
        if (!wanted || !loadLayer(wanted, nullptr, x, y, -1, true, false)) return 0;
        // OpenBook's loadLayer() ignores the offset, so it is applied here, once the node exists.
        if (x != 0 || y != 0) wanted->getEngineNode()->setPosition(x, y);
        return wanted->m_tag;
    }
    using OpenBook::unloadLayer;
    void unloadLayer(const std::string& name) override {
        if (QzLayer* loaded = CCreativeStructHelper::getLayer(getScene(), name)) unloadLayer(loaded);
    }
    // Needs page to be the index of a scene in the book; the "garden" scene added below makes 0
    // valid from the start.
    QzScene* getScene() const override { return book.m_scenes[size_t(page)].get(); }
    QzScene* getCurrentScene() const override { return getScene(); }
    QzScenes* getScenes() const override { return &book; }
    stage::Scene* getActiveScene() const override { return scene; }
    void playActionGroup(QzLayer* on, QzObject* object, QzActionsGroup* group, float delay,
                         bool fromPreviousStart, stage::Action* extra) override {
        player.playActionGroup(on, object, group, delay, fromPreviousStart, extra);
    }

    WUX::LuaLuncher scripts;
    GroupPlayer player{*this};
    // Declared after scripts and player, so it is destroyed before them and its pointer to scripts
    // stays valid as long as it lives.
    CActionsManager manager{*this, &scripts};
    QzLayer& layer = addLayer(addScene("garden").m_layers, "grass");
};
