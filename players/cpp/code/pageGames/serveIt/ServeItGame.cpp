/*
 * Makes the game known to the player: a compound that content places on a page, and the action
 * "serveIt" that plays the steps. The compound only waits for "serveItGame.start", whose step
 * carries the game's data. The action then hands this and the later steps to the manager in the
 * page's state, which must be started before it takes any other step.
 */
#include "ServeItGame.h"

#include "AuthorMessage.h"
#include "CActionsFactory.h"
#include "CCompundsFactory.h"
#include "CServeItGameActionMgr.h"
#include "CServeItGameHelper.h"
#include "Numbers.h"
#include "qzLog.h"

namespace {
using namespace serveIt;

// An id such as "12cat" draws the message, "cat12" or "0cat" does not. The message stops nothing:
// the groups are added all the same.
void CQZCompoundServeItGame(QzObjectStructServeItGame& game, const CompoundPlace&) {
    for (const std::string& id : game.requestersIdList.getStringList())
        if (int number = 0; stage::leadingNumber(id, number) && number >= 1 && number <= 900)
            authorMessage("The id of the requester " + id +
                              " begins with a number from 1 to 900: its notifications can't reach its timers",
                          "Error in qzRequestersIdList");
    notificationGroup(game, "serveItGame.start").then(play("Start", game));
    group(game, "automatic").then(play("Cleanup", game));
}

// Steps that content writes know no game: they work on the one that was started.
void CQZServeItGameAction(const QzActionStructServeItGame& data, const ActionInfo& info) {
    const int step = data.serveItTypeEnum.getEnum();
    qzPrint("QzActionStructServeItGame::update actionType=%d --->", step);
    // These return before the manager is looked up, so they have no effect on the page.
    if (step == -1 || step == Step("Cleanup").number) return;
    auto& manager = WUX::pageState<CServeItGameActionMgr>();
    const bool starts = step == Step("Start").number;
    if (starts && data.gameStruct && info.pQzScene)
        return manager.start(*data.gameStruct.get(), *info.pQzScene.get());
    // Reached by a start that lacks its game or its scene, and by steps that come before a start.
    // They are logged and dropped, because the manager's other methods rely on a started game.
    if (starts || !manager.isStarted())
        return qzLog(6, "QZ", "serveIt %s: no game was started by \"serveItGame.start\"",
                     data.serveItTypeEnum.getStringValue());

    QzObject& object = *info.pQzObject.get();
    // Step's constructor is consteval, so the number behind a name is a constant and can be a case
    // label.
    switch (step) {
        case Step("Restart").number:
            return manager.restart();
        case Step("Stop").number:
            return manager.stop();
        case Step("SelectProduct").number:
            return manager.selectProduct(object);
        case Step("GameTimerTick").number:
            return manager.gameTimerTick(object);
        case Step("ShowRequest").number:
            return manager.showRequest(object);
        case Step("ServeRequest").number:
            return manager.serveRequest(object);
        case Step("StartRequestTimer").number:
        // Both steps share one method; the flag is true only for "StartRequestTimer", which makes
        // the timer begin from zero.
        case Step("RestartRequestTimer").number:
            return manager.restartRequestTimer(object, step == Step("StartRequestTimer").number);
    }
}
}  // namespace

void registerServeItGame() {
    CCompundsFactory::instance().add("serveItGame", CQZCompoundServeItGame);
    CActionsFactory::instance().add("serveIt", CQZServeItGameAction);
}
