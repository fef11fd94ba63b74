/*
 * Runs the games menu of a page by commands that arrive as "gamesMenu" actions. Opening builds the
 * objects and then posts the notifications that swing them in. A choice is remembered in
 * m_selectedGame, which closing, starting and clearing all consult, so startGame has to come
 * before clearSelection. Variables tell scripts whether the menu moves or is open, and cleanUp
 * gives back the z-orders that opening changed.
 */
#include "CActionsFactory.h"
#include "FindObjects.h"
#include "GameNotifications.h"
#include "GamesMenuBuilder.h"
#include "Menus.h"
#include "MiscCallBacks.h"
#include "Node.h"
#include "PostNotification.h"
#include "ShownLayers.h"

namespace {

// Opens and closes the games menu, and starts the game that the child picks by posting its notifications.
class CGamesMenuActionMgr : public MiscCallBacks {
public:
    void open(QzObjectStructGamesMenu& menu) {
        // A second request while the menu is moving is ignored, since building again would disturb
        // the movement.
        if (WUX::variables().getFloatVar(GamesMenu::isMoving) == 1) return;
        m_whileOpen.setMultiTouch(false);
        m_selectedGame.clear();
        beginMovement(true);
        play(GamesMenu::file("menuOpenSound.mp3"));
        CGamesMenuHelper::buildGamesMenuObjects(menu);
        // The notifications wait 0.1 seconds, so the objects built above are there to hear them.
        postAfter(0.1, GamesMenu::stateChanged);
        postAfter(0.1, GamesMenu::swingIn);
        putTextUnderMenu();
    }

    void close() {
        m_whileOpen.end();
        beginMovement(false);
        // After a choice the click has already sounded, so the closing sound is left out.
        if (m_selectedGame.empty()) play(GamesMenu::file("menuCloseSound.mp3"));
        postNotification(GamesMenu::swingOut);
        postAfter(0.5, GamesMenu::stateChanged);
    }

    void setSelection(const std::string& game) {
        beginMovement(false);
        m_selectedGame = game;
        play(m_click);
    }

    void clearSelection() {
        // The selection is emptied before anything is posted, so a repeated call posts nothing.
        const std::string game = std::exchange(m_selectedGame, "");
        if (!game.empty() && isOnPage(game)) postNotification(GamesMenu::gameChosen);
    }

    // Once the click has been heard.
    void startGame() {
        const GamesMenu::Game* game = GamesMenu::findGame(m_selectedGame);
        if (!game) return;
        const float click = lengthOf(m_click);
        if (game->hidesRecordButtons && isOnPage(m_selectedGame))
            postNotification(Notification::hideRecordButtons);
        // A game with a start notification of its own needs no more than that. Others are enabled
        // first and opened 0.1 seconds later: with a click of 0.4 seconds, at 0.4 and 0.5.
        if (game->start) return postAfter(click, game->start);
        const NotificationStruct& puzzle =
            CCreativeStructHelper::getNotificationId(CObjectsTypeEnumData.resolve(game->id));
        postAfter(click, puzzle.enable);
        postAfter(click + 0.1, puzzle.open);
    }

    void cleanUp() {
        // The list is emptied as it is read, so a second call changes nothing. Layers are looked
        // up by name again because they may have gone meanwhile.
        for (const auto& [name, z] : std::exchange(m_lowered, {}))
            if (stage::Node* node = getIteractiveLayer(&scene(), name)) setLayerZOrder(*node, z);
    }

    // Ends the multi-touch lock also when close() was not called.
    void onEnd() override { m_whileOpen.end(); }

private:
    // Pages share the menu. What waits for the end of a game would wait for ever where there is none.
    static bool isOnPage(const std::string& id) {
        // A game counts as present when at least one object of the scene listens for the
        // notification that starts it.
        const GamesMenu::Game* game = GamesMenu::findGame(id);
        const std::string start =
            game->start ? game->start
                        : CCreativeStructHelper::getNotificationId(CObjectsTypeEnumData.resolve(id)).open;
        return !CCreativeStructHelper::getListOfNotificatedObjects(&scene(), start, -1).empty();
    }

    static void beginMovement(bool opens) {
        WUX::variables().setVar(GamesMenu::isMoving, 1);
        WUX::variables().setVar(GamesMenu::isOpen, opens ? 1 : 0);
    }

    void postAfter(double seconds, const char* notification) {
        // The pointer is kept, not the text, so it must point to something that outlives the wait.
        scope.after(seconds, [notification] { postNotification(notification); });
    }

    void putTextUnderMenu() {
        const stage::Node* menu = getIteractiveLayer(&scene(), GamesMenu::layerName);
        for (const char* name : {"readAlongLayer", "RecordNew"})
            if (stage::Node* node = menu ? getIteractiveLayer(&scene(), name) : nullptr) {
                // If the menu opens twice without cleanUp between, the first z-order is kept;
                // overwriting it would save the lowered one as the original.
                m_lowered.try_emplace(name, node->zOrder());
                setLayerZOrder(*node, menu->zOrder() - 1);
            }
    }

    const std::string m_click = GamesMenu::file("buttonClickSound.mp3");
    std::string m_selectedGame;
    std::map<std::string, int> m_lowered;  // layers by name, with the z-order that they get back
    WUX::GameScope m_whileOpen;
};

void CQZGamesMenuBuildStructAction(const QzActionStructGamesMenu& data, const ActionInfo&) {
    // This check comes first because opening dereferences the game structure.
    if (!gameOf(data)) return;
    auto& manager = WUX::pageState<CGamesMenuActionMgr>();
    switch (data.command) {
        case GamesMenuCommand::open:
            return manager.open(*data.gameStruct.get());
        case GamesMenuCommand::close:
            return manager.close();
        case GamesMenuCommand::setSelection:
            return manager.setSelection(data.gameId);
        case GamesMenuCommand::clearSelection:
            return manager.clearSelection();
        case GamesMenuCommand::startGame:
            return manager.startGame();
        case GamesMenuCommand::cleanUp:
            return manager.cleanUp();
        case GamesMenuCommand::none:
            return;
    }
}

}  // namespace

void registerGamesMenu() {
    CCompundsFactory::instance().addForEachScene("gamesMenu", CQZCompoundGamesMenu);
    CActionsFactory::instance().add("gamesMenu", CQZGamesMenuBuildStructAction);
}
