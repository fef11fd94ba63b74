/*
 * Connects the colouring game and the designer to the data of a page. registerPaintGame() makes
 * the object and the actions known; the object puts a start button on the page, whose groups send
 * commands to CQZPaintGameAction(), and that passes them on to the manager of the board or of the
 * designer. Opening and closing share the variable "paintGameInOpenCloseState" and begin only
 * while it is 0.
 */
#include "PaintGame.h"

#include "CActionsFactory.h"
#include "CAreYouSureDialogHelper.h"
#include "CCompundsFactory.h"
#include "CDesignItActionMgr.h"
#include "CPaintGameActionMgr.h"
#include "MiscCallBacks.h"
#include "Painting.h"
#include "SceneStructs.h"
#include "StartButtons.h"

namespace {

void CQZCompoundPaintGame(QzObjectStructPaintGame& game, const CompoundPlace& place) {
    constexpr const char* isMoving = "paintGameInOpenCloseState";
    QzObject& button =
        CGamesHelper::addStartObject(place.scene, "paintGameStartButtonLayer", game, game.gameStartButton);
    button.parallelActionsGroup.setInt(5);
    group(button, "automatic").then(paintGame(PaintGameCommand::clean));
    // The variable is set before the delay, so a second touch in that time doesn't start the game
    // again. The board is started before the move to its scene. This group leaves the variable at
    // 1 and the closing group needs 0, so it must be reset once the board is open.
    notificationGroup(button, Notification::startColouring)
        .orOn("onTouchesBegan")
        .whenIs(isMoving, 0)
        .then(setVariable(isMoving, "1"))
        .then(delay(1))
        .then(paintGame(PaintGameCommand::start, 0, &game))
        .then(action<QzActionStructMoveToScene>(
            "moveToScene", [](auto& made) { made.sceneName.setString(paintBoard::sceneName); }));
    // The designer posts it as well, on a page where the game must still open afterwards.
    notificationGroup(button, paintBoard::closeGame)
        .whenIs(isMoving, 0)
        .then(setVariable(isMoving, "1"))
        .then(paintGame(PaintGameCommand::end))
        .then(setVariable(isMoving, "0"));
}

void CQZPaintGameAction(const QzActionStructPaintGame& data, const ActionInfo& info) {
    using enum PaintGameCommand;
    CPaintGameActionMgr& board = CPaintGameActionMgr::instance();
    CDesignItActionMgr& designer = CDesignItActionMgr::instance();
    QzObject* object = info.pQzObject.get();
    // Several commands below dereference the object or the scenes, so nothing runs without them.
    if (!info.pQzScenes || !info.pQzScene || !object) return;
    switch (data.command) {
        case clean:
            return void(board.clean(*info.pQzScenes.get()));
        case start:
            // A command without its game is ignored.
            if (auto* game = gameOf(data)) board.start(*info.pQzScenes.get(), *info.pQzScene.get(), *game);
            return;
        case end:
            return board.fixStructure(true);
        case nextColoringPage:
            return board.turnColoringPage(1);
        case prevColoringPage:
            return board.turnColoringPage(-1);
        case setColoringPage:
            return board.setColoringPage(data.argument);
        case setColorMode:
            return board.setMode(paintBoard::colorMode);
        case setStickersMode:
            return board.setMode(paintBoard::stickersMode);
        case setBrushMode:
            return board.setMode(paintBoard::brushMode);
        case setSettingsMode:
            return board.setMode(paintBoard::settingsMode);
        case addSticker:
            return board.addSticker(*object);
        case erase:
            return board.erase(object->getEngineNode());
        case openSelectionDialog:
            return board.openSelectionDialog();
        case removeObjectIfNeeded:
            return board.removeObjectIfNeeded(*object);
        case askBeforeErasing:
            // The dialog's layer has to be written into the scene before it can be loaded by its
            // name.
            CAreYouSureDialogHelper::buildDialog(*info.pQzScene.get());
            MiscCallBacks::book().loadLayer(CAreYouSureDialogHelper::layerName);
            return;
        case replaceBrush:
            return board.replaceBrush(data.argument);
        case createTransformableObject:
            return board.createTransformableObject(*object);
        case stopTouchParticles:
            return PaintedCanvas::get().stopParticles();
        // The same repair as at the end, but with false, and followed by the report that the board
        // is shown; keep this order.
        case fixStructure:
            board.fixStructure(false);
            return board.boardIsShown();
        case eraseDesign:
            return designer.erase();
        case saveDesign:
            // Saving comes first because the fall through into unloadDesigner ends the designer.
            // The command unloadDesigner alone enters below and so leaves without saving.
            designer.saveDesign();
            designer.moveDesignerToScene();
            [[fallthrough]];
        case unloadDesigner:
            return designer.unloadDesigner();
    }
}

}  // namespace

void registerPaintGame() {
    // The compound and the action share the name "paintGame" but are registered separately, one
    // for the object on a page and one for the commands its groups send.
    CCompundsFactory::instance().addForEachScene("paintGame", CQZCompoundPaintGame);
    CActionsFactory& actions = CActionsFactory::instance();
    actions.add("paintGame", CQZPaintGameAction);
    // The plus sign turns the lambda into a plain function pointer, the same form in which
    // CQZPaintGameAction is passed.
    actions.add(
        "openDesigner", +[](const QzActionStructOpenDesigner& data, const ActionInfo& info) {
            CDesignItActionMgr::instance().openDesigner(data, info);
        });
    actions.add(
        "prepareDesigner", +[](const QzActionStructOpenDesigner& data, const ActionInfo& info) {
            CDesignItActionMgr::instance().prepareDesigner(data, info);
        });
    // Works on the designs that the object id names and, unlike the command saveDesign, doesn't
    // unload the designer.
    actions.add(
        "saveDesign", +[](const QzActionStructSaveDesign& data, const ActionInfo&) {
            CDesignItActionMgr::instance().saveDesignMultiple(data.objectId.getString());
            CDesignItActionMgr::instance().moveDesignerToScene();
        });
    actions.add(
        "resetDesign", +[](const QzActionStructSaveDesign& data, const ActionInfo&) {
            CDesignItActionMgr::instance().eraseDesignMultiple(data.objectId.getString());
        });
}
