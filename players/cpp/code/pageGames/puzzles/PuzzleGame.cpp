/*
 * Keeps the page quiet while a deck game is played and returns it afterwards. Opening blocks
 * touches on the page's ordinary layers, resets the progress and plays the opening sounds; closing
 * announces the end and lets the page be touched again, unless it is about to turn. A flag
 * remembers whether the page is blocked, so that taking the deck down unblocks it just when
 * needed. The number of pieces is not reset on opening, because the deck's builder sets it.
 */
#include "PuzzleGame.h"

#include "Actions.h"
#include "FindObjects.h"
#include "ForEachLayer.h"
#include "GameNotifications.h"
#include "Layer.h"
#include "ObjectSounds.h"
#include "PostNotification.h"
#include "StarsDialog.h"
#include "StartButtons.h"
#include "qzLog.h"

namespace {
// Layers whose names contain one of these take touches while a puzzle is open.
constexpr const char* protectedLayers[] = {"pageControlLayer",
                                           "puzzleDeckItemsLayer",
                                           "puzzleArrowsLayer",
                                           "dressUpCategoriesLayer",
                                           "dressUpCategoriesArrowsLayer",
                                           "dressUpLayer",
                                           "puzzleButtonLayer",
                                           "jigsawPuzzleDeckLayer",
                                           "jigsawPuzzleBoardLayer",
                                           "jigsawPuzzlePiecesLayer",
                                           "actionsMenuLayer",
                                           "readAlongLayer",
                                           "helthButtonLayer",
                                           "helthPanelLayer",
                                           "gamesMenuLayer",
                                           "appShelfBlockerLayer",
                                           "appShelfLayer",
                                           "appShelfMainLayer"};
}  // namespace

void PuzzleGame::setIsTouched(bool touched) {
    m_pageIsBlocked = !touched;
    forEachLayer(&scene(), [&](const QzLayer& layer) {
        qzPrint("CQZPuzzleOpenAction::setIsTouched - layerName %s isTouched %d",
                layer.name.getString().c_str(), touched);
        const auto isNamed = [name = layer.name.getString()](const char* part) {
            // Part of a name is enough, so "puzzleArrowsLayer2" is protected as well.
            return name.find(part) != std::string::npos;
        };
        auto* node = dynamic_cast<stage::Layer*>(layer.getEngineNode());
        // Protected layers are passed over in both directions: neither blocking nor unblocking
        // changes their touch state.
        if (node && std::ranges::none_of(protectedLayers, isNamed)) node->setTouchEnabled(touched);
    });
}

void PuzzleGame::open(const QzObjectStructPlacementPuzzle& puzzle, QzObject& speaker) {
    scope.setMultiTouch(false);
    OpenGame::begin(*this, puzzle.hideReadAlong.getBool());  // again for each picture of a jigsaw
    setIsTouched(false);
    CGamesHelper::stopAutoPageTurn(scene());
    isPieceMoving = false;
    m_numberOfPlacedPuzzles = 0;

    QzScenes& root = *book().getScenes();
    // The count goes up at every opening, with or without instructions. With a maximum of 3, the
    // openings that find 0, 1 and 2 explain the game and the fourth does not.
    const bool explains = root.m_instructionsPlayCount++ < root.maxNumberToPlayGameInstructions.getInt();
    // The sounds start later from a sequence, so the speaker is held weakly.
    const auto say = [owner = stage::Weak(&speaker)](const std::string& file) {
        return stage::Call::create([=] { playSoundOf(owner.get(), file); });
    };
    if (stage::Node* node = speaker.getEngineNode())
        node->run(stage::Sequence::create(stage::Delay::create(0.8), say(puzzle.menuOpenSound.getString()),
                                          stage::Delay::create(puzzle.openSoundDelay.getFloat()),
                                          say(explains ? puzzle.puzzleInstructionsSound.getString() : "")));
}

void PuzzleGame::close(const QzObjectStructPlacementPuzzle& puzzle) {
    scope.setMultiTouch(true);
    if (CCreativeStructHelper::checkIfMenuExistInScene(&scene())) {
        postNotification(CCreativeStructHelper::getNotificationId(puzzle.puzzleGameType).hide);
        scope.after(0.2, [] { postNotification(Notification::gameEnded); });
    }
    postNotification(Notification::showRecordButtons);
    // When the stars dialog is going to end a solved game, it must not be ended here as well.
    const bool isBeingRated =
        WUX::variables().getFloatVar(isSolved) != 0 && CStarsDialogActionMgr::willEndGame();
    if (OpenGame::is(*this) && !isBeingRated) OpenGame::end();
    // Clearing the flag also keeps a later takeDown() from unblocking the page.
    if (OpenGame::goOnReading(isComplete()))
        m_pageIsBlocked = false;  // the page is about to turn: it stays as it is
    else
        setIsTouched(true);
}

void PuzzleGame::takeDown() {
    marks.remove();
    layers.giveBack();
    if (m_pageIsBlocked) setIsTouched(true);
}

// Differs from takeDown(): the layers are forgotten, not given back, and touches are left as they
// are.
void PuzzleGame::onEnd() {
    marks.remove();
    layers.forget();
    WUX::variables().setVar(isOpen, 0);
}
