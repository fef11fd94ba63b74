/*
 * Builds what stays on the page from picture to picture: the start button, the panel, the close
 * button, the buttons below the board and the selection dialog. Presses reach the game as
 * jigsawAction commands. The fades hang on notifications: boardComes brings the buttons in,
 * boardGoes takes the board away. A hidden host object carries the steps that must not depend on
 * an image, among them the `begin` callback that hands control back to the game. The variables
 * buttonsAnswer and isAfterSuccess decide whether the lower buttons react.
 */
#include "CJigsawPuzzleHelper.h"
#include "PictureChoice.h"
#include "StartButtons.h"

// What stays while the pictures change.

using namespace CGamesHelper;

namespace {
// Without a game the command goes to the one that is running; start is the one command here that
// has to name its object.
auto jigsawAction(JigsawCommand command, QzObjectStructJigsawPuzzle* game = nullptr) {
    return gameAction<QzActionStructJigsawPuzzle>("jigsawPuzzle", command, game);
}

struct DialogAnswers : CSelectionDialogTouchInterface {
    std::unique_ptr<QzSequenceGroup> addOnTouchEndActionsToItem(unsigned index) override {
        auto choose = jigsawAction(JigsawCommand::toIndex);
        choose->puzzleIndex = index;
        auto sequence = std::make_unique<QzSequenceGroup>();
        sequence->actions.push_back(std::move(choose));
        return sequence;
    }
    std::unique_ptr<QzActionStructBase> addOnTouchEndActionCloseButton() override {
        return jigsawAction(JigsawCommand::closeSelectionDialog);
    }
};

// The button starts invisible. As boardComes is posted anew with every picture, this group also
// brings a dimmed arrow back to full opacity.
QzObject& addBoardButton(QzLayer& layer, const CBaseStringList& images, Percentages place) {
    QzObject& button = addPicture(layer, images.getStringSafely(0), place);
    button.opacity.setInt(0);
    notificationGroup(button, CJigsawPuzzleHelper::boardComes).then(fadeTo(255, 1));
    return button;
}
}  // namespace

void CJigsawPuzzleHelper::CQZCompoundJigsawPuzzle(QzObjectStructJigsawPuzzle& jigsaw,
                                                  const CompoundPlace& place) {
    // The type is kept here because buildPuzzleStruct later needs it to find the notification ids
    // of this kind of puzzle.
    jigsaw.puzzleGameType = jigsaw.type.getEnum();
    jigsaw.enabled.setBool(false);
    QzObject& button = addStartObject(place.scene, "puzzleButtonLayer", jigsaw, jigsaw.gameStartButton);
    group(button, "onTouchesBegan")
        .orNotification(Notification::startJigsaw)
        .then(delay(1.5f))
        .then(jigsawAction(JigsawCommand::start, &jigsaw));
}

// It leaves the deck its side of the window.
stage::Rect CJigsawPuzzleHelper::boardRect() const {
    // The values are percentages of the window. With the deck on the right the board reaches from
    // 41 - 31.25 = 9.75 to 72.25, with the deck on the left from 27.75 to 90.25.
    constexpr float side = 62.5f;
    const bool deckIsRight = m_jigsaw.menuPosition.getEnum() == valueOf(CPositionEnumData, "right");
    return {(deckIsRight ? 41.f : 59.f) - side / 2,
            (m_jigsaw.openInNewScene.getBool() ? 59.f : 61.f) - side / 2, side, side};
}

QzObject& CJigsawPuzzleHelper::addPuzzleCloseAnimation(QzObject& object) {
    notificationGroup(object, boardGoes).then(fadeTo(0, 1));
    return object;
}

void CJigsawPuzzleHelper::buildPuzzleBoard(BorrowedLayers& layers, std::function<void()> begin) const {
    QzLayer& layer = layers.borrow(m_scene, "jigsawPuzzleBoardLayer");
    QzObject& panel =
        addPuzzleCloseAnimation(addPicture(layer, m_jigsaw.gameBackgroundImage.getStringSafely(0), {50, 50}));
    coverWindow(panel);
    if (m_jigsaw.openInNewScene.getBool()) {  // it is what the page fades in with
        const stage::Point size = percentOf(boxOf(panel).size());
        panel.scaleX.setFloat(scaleToReach(100, size.x));
        panel.scaleY.setFloat(scaleToReach(100, size.y));
    } else {
        panel.basePosition.setPos({50, 57.5f});
        panel.scale.setFloat(0);
        group(panel, "automatic").then(eased(scaleToFit(95, 80, 0.2f), "easeInOut"));
    }

    // Not the panel's: the game must go on also when that has no picture.
    QzObject& host = addHiddenLabel(layer, "jigsawDummyObject");
    group(host, "automatic").then(call([begin = std::move(begin)](ActionInfo&) { begin(); }));
    // Startup asks for the dialog through this notification. The condition drops the request while
    // a solved picture is still being shown.
    notificationGroup(host, dialogComesSoon)
        .whenIs(isAfterSuccess, 0)
        .then(delay(1.1f))
        .then(jigsawAction(JigsawCommand::openSelectionDialog));
    // Setting isAfterSuccess first locks the lower buttons for the 3.5 seconds in which the
    // finished picture is shown; toNext sets it back to 0.
    notificationGroup(host, PuzzleGame::solved)
        .then(setVariable(isAfterSuccess, "1"))
        .then(delay(3.5f))
        .then(jigsawAction(JigsawCommand::toNextOrDialog));

    buildCloseButton(layer);
    buildLowerMenu(layer);
}

// Over a page of the book everything fades out first.
void CJigsawPuzzleHelper::buildCloseButton(QzLayer& layer) const {
    QzObject& button = addPuzzleCloseAnimation(
        addBoardButton(layer, m_jigsaw.gameCloseButtonImage, m_jigsaw.gameCloseButtonPosition.getPos()));
    notificationGroup(button, Notification::selectionToggled).then(toggleVisibility());
    GroupBuilder press =
        group(button, "onTouchesBegan").then(setVariable(PuzzleGame::isOpen, "2")).then(stopSound());
    // Over a page, a press counts only while isOpen is 1, so not while the child memorizes the
    // picture, when it is 2. The group itself sets 2 first, which shuts out a second press. The
    // two seconds let the one-second fades of boardGoes finish before `end` takes the layers away.
    if (m_jigsaw.openInNewScene.getBool())
        CCreativeStructHelper::addButtonAnimation(press, m_jigsaw.arrowTapSound.getString(), false, 1);
    else
        press.whenIs(PuzzleGame::isOpen, 1)
            .then(notify(m_notifications.isClose), notify(boardGoes))
            .then(delay(2));
    press.then(setVariable(PuzzleGame::isOpen, "0")).then(jigsawAction(JigsawCommand::end));
}

void CJigsawPuzzleHelper::buildLowerMenu(QzLayer& layer) const {
    const std::string sound = m_jigsaw.arrowTapSound.getString();
    const auto addButton = [&](const CBaseStringList& images, float aside) -> QzObject& {
        return addPuzzleCloseAnimation(addBoardButton(
            layer, images, {boardRect().midX() + aside, m_jigsaw.openInNewScene.getBool() ? 21 : 24.5f}));
    };
    // A press locks all three buttons at once by clearing buttonsAnswer. The game must set it to 1
    // again, as toNext, toPrev, buildPuzzleStruct and closeSelectionDialog do; a new command that
    // forgets this leaves the buttons dead.
    const auto onPress = [](QzObject& button) {
        return group(button, "onTouchesBegan")
            .when(std::string("return ((") + buttonsAnswer + " == 1) and (" + isAfterSuccess + " == 0))")
            .then(setVariable(buttonsAnswer, "0"));
    };

    for (const bool isNext : {true, false}) {
        QzObject& arrow = isNext ? addButton(m_jigsaw.imagesSelectionRightArrowImage, 22)
                                 : addButton(m_jigsaw.imagesSelectionLeftArrowImage, -22);
        // Anchored at their inner edges, the arrows grow outwards, so wide images don't run into
        // the middle button.
        arrow.anchorPositionX.setFloat(isNext ? 0 : 1);
        GroupBuilder press = onPress(arrow);
        CCreativeStructHelper::addArrowAnimation(press, sound, 0, 1);
        press.then(jigsawAction(isNext ? JigsawCommand::toNext : JigsawCommand::toPrev));
        notificationGroup(arrow, isNext ? dimNext : dimPrevious).then(fadeTo(128, 0));
    }
    GroupBuilder press = onPress(addButton(m_jigsaw.imagesSelectionButtonImage, 0));
    CCreativeStructHelper::addButtonAnimation(press, sound, false, 1);
    press.then(jigsawAction(JigsawCommand::openSelectionDialog));
}

// Each thumbnail shows how its picture will be cut.
void CJigsawPuzzleHelper::buildSelectionDialog(const Collection& pictures) const {
    Collection thumbnails;
    std::vector<QzObject*> items;
    for (const auto& picture : pictures) {
        auto cuts = std::make_unique<QzObject>();
        // items.size() is still the index of this picture, since it is pushed further down. It
        // must match the index used in buildPuzzleStruct, or the thumbnail would show another cut
        // than the game.
        cuts->image.setStringList(JigsawGrid::ofPicture(items.size()).mask("full_TN"));
        const stage::Size size = boxOf(*picture).size();
        cuts->scale.setFloat(scaleToFitInto(size, boxOf(*cuts).size()));
        // The dialog gets clones, because the game goes on building its boards from the pictures
        // themselves.
        items.push_back(thumbnails.emplace_back(picture->clone()).get());
        addPart(*items.back(), std::move(cuts), percentOf(size) / 2, 1);
    }
    SelectionDialog::create(m_scene, dialogLayers, items, std::make_shared<DialogAnswers>(),
                            pictureChoiceOf(m_jigsaw));
}
