/*
 * Turns the placement puzzles of a page, jigsaws left out, into hidden labels and gives each one a
 * numbered button that opens and closes its deck. Nothing is played here: the worker only attaches
 * action groups, which run later and work together through notifications and two variables.
 * PuzzleGame::isOpen is 0 while the deck is closed, 2 while it is opening or being closed by
 * touch, and 1 once it is open. The other variable holds the number of the button in use, with 0
 * for none, so that several buttons can listen to the same touches and notices without answering
 * for each other.
 */
#include "PuzzleWorker.h"

#include "CGamesHelper.h"
#include "FindObjects.h"
#include "ForEachLayer.h"
#include "GameActionStructs.h"
#include "GameNotifications.h"
#include "PuzzleActionStructs.h"
#include "PuzzleGame.h"
#include "StartButtons.h"
#include "qzLog.h"

namespace {
// The number of the button that opened the deck, from 1 on: the other buttons of the page don't close it.
constexpr const char* buttonInUse = "PuzzleButtonInUse";

// The real type has to be saved before it is overwritten, because the notifications and the rating
// are chosen by puzzleGameType later. The saved value also marks the puzzle as converted.
void becomeLabel(QzObjectStructPlacementPuzzle& puzzle) {
    puzzle.puzzleGameType = puzzle.type.getEnum();
    puzzle.type.setEnum(valueOf(CObjectsTypeEnumData, "lable"));
    puzzle.image.setStringList("pco");
    puzzle.visible.setBool(false);
    const auto* words = dynamic_cast<const QzObjectStructVocabulary*>(&puzzle);
    if (!words) return;
    // A negative enum means that the type was not recognised; vocabularyMode then keeps the value
    // it had.
    if (words->vocabularyType.getEnum() >= 0)
        puzzle.vocabularyMode = words->vocabularyType.getEnum();
    else
        qzLog(6, "QZ",
              "CQZPuzzleTouchEndedAction::runVocabularyAction - Error not supported Vocabulary type.");
}

// The child looks at the whole picture before the deck comes.
void addTimeToMemorize(GroupBuilder open, const QzObjectMemorizeAndPlace& puzzle) {
    // These steps are appended to the opening sequence, so they delay the button's move aside and
    // with it the moment when the deck can be closed. A highlight of 0 sends nothing.
    open.then(delay(puzzle.memorizeDuration.getFloat()));
    const int highlight = puzzle.highlightNotification.getInt();
    if (highlight != 0 && !puzzle.markItemsOrSendNotification.getBool())
        open.then(notify(std::to_string(highlight)));
}

void createPuzzleButton(QzScene& scene, QzObjectStructPlacementPuzzle& puzzle, int number) {
    using namespace CCreativeStructHelper;
    // Looked up by the saved type, so becomeLabel must have run for this puzzle first.
    const NotificationStruct& game = getNotificationId(puzzle.puzzleGameType);
    const bool hasMenu = checkIfMenuExistInScene(&scene);
    const float aside = getPuzzleButtonMovePositions(puzzle), scale = puzzle.scale.getFloat();
    const auto state = [](const char* value) { return setVariable(PuzzleGame::isOpen, value); };
    const std::string isInUse = std::string("(") + buttonInUse + " == " + std::to_string(number) + ")";

    QzObject& button = CGamesHelper::addStartButton(CGamesHelper::addLayer(scene, "puzzleButtonLayer"),
                                                    puzzle, puzzle.gameStartButton);
    // On a page with a menu the button starts hidden and disabled; it appears with gamesMenuClosed
    // and takes touches after game.enable.
    button.visible.setBool(!hasMenu);
    button.enabled.setBool(!hasMenu);
    group(button, "automatic").then(state("0"), setVariable(buttonInUse, "0"), hasMenu ? disable() : nullptr);
    if (puzzle.menuIsOpenOnStart.getBool()) group(button, "automatic").then(notify(game.open));
    notificationGroup(button, Notification::gamesMenuClosed).then(show(), fadeIn(0.7f));
    notificationGroup(button, game.enable).then(enable(), fadeOut(0));
    notificationGroup(button, game.hide).then(disable(), hide());
    group(button, "automatic")
        .orNotification(game.show)
        .every(10)
        .then(eased(scaleTo(scale, 1), "easeBounceOut"))
        .then(rotate(360, 3))
        .then(scaleTo(0.8f * scale, 0.2f));

    // Opening needs state 0 and sets 2 at once. Further touches then match neither this group nor
    // the closing one, which needs 1, until the sequence is through.
    GroupBuilder open = group(button, "onTouchesBegan")
                            .orNotification(game.open)
                            .whenIs(PuzzleGame::isOpen, 0)
                            .then(state("2"), setVariable(PuzzleGame::isSolved, "0"))
                            .then(action<QzActionStructPuzzleBase>("puzzleBuildStruct",
                                                                   [&](auto& a) { a.gameConfig = &puzzle; }))
                            .then(setVariable(buttonInUse, std::to_string(number)), notify(game.isOpen));
    if (const auto* memorize = dynamic_cast<const QzObjectMemorizeAndPlace*>(&puzzle))
        addTimeToMemorize(open, *memorize);
    open.then(moveBy({aside, 0}, 1)).then(state("1"));

    // The move is the exact reverse of the opening one, so the button ends where it began. State 0
    // comes last, so that no deck opens while the button still slides.
    group(button, "onTouchesBegan")
        .when("return ((PuzzleIsOpen == 1) and " + isInUse + ")")
        .then(state("2"), setVariable(buttonInUse, "0"), stopSound())
        .then(notify(game.isClose), moveBy({-aside, 0}, 1))
        .then(state("0"));

    const bool isRated = isPuzzleGameType(puzzle.puzzleGameType) && puzzle.showStarsDialog.getBool();
    // All buttons of the page hear this notice, and the number picks the one whose deck was
    // solved.
    notificationGroup(button, PuzzleGame::solved)
        .whenIs(buttonInUse, number)
        .then(isRated ? action<QzActionStructStarsDialog>("starsDialog") : nullptr)
        .then(state("0"), setVariable(PuzzleGame::isSolved, "1"), setVariable(buttonInUse, "0"))
        .then(notify(game.isClose), moveBy({-aside, 0}, 1));
}
}  // namespace

// A puzzle in a layer that pages share is a label from its first page on.
void PuzzleWorker(QzScenes&, QzScene& scene) {
    // Collected before anything is built, since createPuzzleButton adds to the layers that are
    // being walked here.
    std::vector<QzObjectStructPlacementPuzzle*> puzzles;
    forEachLayer(&scene, [&](const QzLayer& layer) {
        for (const auto& object : layer.m_childObjects)
            if (auto* puzzle = dynamic_cast<QzObjectStructPlacementPuzzle*>(object.get());
                puzzle && !dynamic_cast<QzObjectStructJigsawPuzzle*>(puzzle))
                puzzles.push_back(puzzle);
    });
    for (size_t i = 0; i < puzzles.size(); ++i) {
        qzPrint("PuzzleWorker::postObjectVisit ---> %d", puzzles[i]->type.getEnum());
        // Only a puzzle not yet converted has -1. On a second page that shares the layer,
        // becomeLabel would save the label type as the game's type.
        if (puzzles[i]->puzzleGameType == -1) becomeLabel(*puzzles[i]);
        // Numbers start at 1 because 0 means that no button is in use.
        createPuzzleButton(scene, *puzzles[i], int(i + 1));
        qzPrint("PuzzleWorker::postObjectVisit <---");
    }
}
