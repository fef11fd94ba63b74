/*
 * Runs a deck game from its buttons and carries a piece from the deck to its place on the page.
 * The build, open and close actions hand over to PuzzleGame and the helpers that fill the deck. A
 * drag then goes through three actions: the first touch enlarges the piece, each move lets it
 * follow the finger and tests whether it is close enough, and the lift either takes it off the
 * deck or sends it back. The move tells the lift its result through the piece's `placed` flag,
 * while PuzzleGame holds the counts, the drag flag and the tail particle. registerPuzzles has to
 * run before content can use these actions by name.
 */
#include "PuzzleActions.h"

#include "Actions.h"
#include "CActionsFactory.h"
#include "CDressUpHelper.h"
#include "CQZActionsInterfaces.h"
#include "DressUpGame.h"
#include "GameHelpers.h"
#include "ITouchPointProvider.h"
#include "Layer.h"
#include "PageWorkers.h"
#include "PostNotification.h"
#include "PuzzleActionStructs.h"
#include "PuzzleWorker.h"
#include "Rounding.h"
#include "StartButtons.h"
#include "TraceScope.h"
#include "Units.h"
#include "Vocabulary.h"
#include "qzLog.h"

namespace {
using stage::Node;
using stage::Point;

constexpr float parkedX = -1000;

// What a touch works on. Only a builder's actions know all of it.
struct Touched {
    QzObjectStructPlacementPuzzle& puzzle;
    QzObjectStructPuzzle& piece;
    Node& node;

    // Empty when the object is no puzzle piece, the action has no game, or the node is missing or
    // has no parent. Past this check the handlers may use node.parent() without testing it. The
    // references are borrowed, so a Touched is for use within one handler call.
    static std::optional<Touched> by(const QzActionStructPuzzleBase& data, const ActionInfo& info) {
        auto* piece = dynamic_cast<QzObjectStructPuzzle*>(info.pQzObject.get());
        Node* node = piece ? piece->getEngineNode() : nullptr;
        if (!data.gameConfig || !node || !node->parent()) return {};
        return Touched{*data.gameConfig.get(), *piece, *node};
    }
};

// Null without a target or while the target has no node; then a piece keeps its size when touched
// and can't be placed.
Node* placeOf(const QzActionStructPuzzleBase& data) {
    return data.targetObject ? data.targetObject->getEngineNode() : nullptr;
}

// 255 is as solid as each of its parts is on the page.
void setOpacityWithParts(const QzObject& piece, int opacity) {
    // Starts from the opacity in the part's own description, not from what its node shows now, so
    // repeated calls don't add up. A part with 128 at opacity 200 gets 128 * 200 / 255 = 100. The
    // argument has to stay within 0 to 255 to fit the byte.
    if (Node* node = piece.getEngineNode()) node->setOpacity(uint8_t(piece.opacity.getInt() * opacity / 255));
    for (const auto& part : piece.m_children) setOpacityWithParts(*part, opacity);
}

// The size a piece has while it waits. It undoes the growth from CQZPuzzleTouchBeganAction, with
// the height corrected by the same rounding factor.
stage::Action* scaleForDeck(const QzObject& piece, float seconds) {
    const float scale = piece.scale.getFloat();
    return stage::ScaleTo::create(seconds, Qz2Engine::scaleX(scale),
                                  Qz2Engine::scaleY(scale) * roundingOfHeight(piece));
}

void removeTailParticle() {
    // The pointer is emptied along with the removal, so the next drag finds none and makes a new
    // tail.
    if (Node* tail = std::exchange(PuzzleGame::instance().m_pTailParticle, nullptr).get())
        tail->removeFromParent();
}

// --- A piece under a finger

// It grows to the size of its place.
void CQZPuzzleTouchBeganAction(const QzActionStructPuzzleTouchBegan& data, const ActionInfo& info) {
    const auto touched = Touched::by(data, info);
    if (!touched) return;
    const auto& [puzzle, piece, node] = *touched;
    PuzzleGame& game = PuzzleGame::instance();
    const float seconds = puzzle.clickScaleDuration.getFloat();
    // A piece that keeps its aspect ratio takes both scales from the place's width; otherwise it
    // is stretched to the place's own two scales.
    if (const Node* place = placeOf(data))
        node.run(stage::ScaleTo::create(seconds, place->scaleX(),
                                        piece.preserveAspectRatio.getBool()
                                            ? place->scaleX() * roundingOfHeight(piece)
                                            : place->scaleY()));
    // The same offset is taken off the finger's position in CQZPuzzleMovedAction, so the piece
    // doesn't jump by it at the first move.
    node.setPosition(node.position() - piece.contentOffset);
    setOpacityWithParts(piece, puzzle.objectOpacity.getInt());

    // A sound given for a group goes before the puzzle's own list.
    game.play(data.touchSound.empty() ? game.anyOf(puzzle.touchSound) : data.touchSound);
    if (puzzle.vocabularyMode) return;  // it is named when it is in place
    // The cast turns a negative index into a huge one, so it ends here too. The piece can still be
    // dragged, it just isn't named.
    if (size_t(data.itemIndex) >= puzzle.puzzleNamesSoundList.getStringListSize())
        return qzPrint("too many object but too less qzPuzzleNamesSoundList");
    // The name waits until the piece has grown: 0.3 seconds of growth and a delay of 0.5 start it
    // after 0.8.
    game.play(puzzle.puzzleNamesSoundList.getStringSafely(size_t(data.itemIndex)),
              seconds + puzzle.touchSoundDelay.getFloat());
}

// Runs while the finger is still down. The piece is hidden but not removed, because leaveDeck
// still runs an action on its node when the finger lifts.
void putInPlace(const QzActionStructPuzzleMoved& data, QzObjectStructPuzzle& piece, Node& place) {
    PuzzleGame& game = PuzzleGame::instance();
    removeTailParticle();
    piece.placed = true;
    piece.getEngineNode()->setVisible(false);
    game.play(data.inPlaceSound.getString());
    game.play(game.anyOf(data.successSoundList), data.inPlaceSoundDelay);
    const stage::Size size = place.contentSize();
    // The point is in the place's own unscaled coordinates, hence half of its content size and the
    // piece's offset at scale 1.
    game.addParticles(data.successParticle.getString(), data.targetObject.get(), &place, -1,
                      Point{size.width / 2, size.height / 2} + piece.offsetAt(1));
    // The first one lets the objects on the page take back their look, see markOriginalObject; the
    // second is the one content gave for a group.
    for (const std::string& notification : {data.notificationId, data.groupNotificationId})
        postNotification(notification);
}

// It is in place as soon as it comes close, not when the finger lifts. The deck may have moved and scrolled,
// and the page may be narrowed: everything is compared in the deck's layer.
void CQZPuzzleMovedAction(const QzActionStructPuzzleMoved& data, const ActionInfo& info) {
    const auto touched = Touched::by(data, info);
    // Once placed, a piece ignores the rest of the finger's way. Otherwise it would be counted in
    // place again and repeat its sounds and particles.
    if (!touched || touched->piece.placed) return;
    const auto& [puzzle, piece, node] = *touched;
    Node& layer = *node.parent();
    const Point finger = layer.toNode(CQZActionsInterfaces::ms_pTouchPointProvider->getTouchMovedPoint());
    node.setPosition(finger - piece.contentOffset);

    if (Node* place = placeOf(data)) {
        const stage::Size size = place->contentSize();
        const Point goal = layer.toNode(place->toWorld({size.width / 2, size.height / 2}));
        // The node's own position is compared, not the middle of a composed piece: the node was
        // made from the same object that is the target here.
        const Point way = node.position() - goal;
        qzPrint("CQZPuzzleMovedAction diff %f %f touch %f %f final %f %f", way.x, way.y, finger.x, finger.y,
                goal.x, goal.y);
        qzPrint("CQZPuzzleMovedAction node %f %f ", place->position().x, place->position().y);
        // The larger of the two distances counts, so the tolerance is a square around the goal.
        // Fractions are dropped: with a tolerance of 50 points, a way of (50.9, -30) is close
        // enough and (51, 0) is not.
        if (std::trunc(std::max(std::abs(way.x), std::abs(way.y))) <=
            xPercentageToPoint(float(data.inPlaceTolerance))) {
            node.setPosition(goal);
            return putInPlace(data, piece, *place);
        }
    }

    PuzzleGame& game = PuzzleGame::instance();
    // The exchange gives false for the first move of a drag only, so the start is announced once.
    // CQZPuzzleTouchEndedAction resets the flag.
    if (!std::exchange(game.isPieceMoving, true)) {
        postNotification(PuzzleGame::dragBegan);
        if (!game.m_pTailParticle)
            game.m_pTailParticle =
                game.addParticles(data.tailParticle.getString(), data.targetObject.get(), &layer, 0, finger);
    }
    if (game.m_pTailParticle) game.m_pTailParticle->setPosition(finger);
}

// The pieces below a placed one move up by the smallest step between neighbours. When there are none, the
// deck scrolls back to those above.
void narrowGapsInMenu(const QzObject& placed, const QzLayer& layer) {
    const auto heightOf = [](const QzObject& object) { return object.basePosition.getPos().y; };
    // The first object has no neighbour before it. Measured against 5000 its step is so large that
    // a real one wins: heights 80, 60 and 41 give steps of 4920, 20 and 19, so the gap is 19. With
    // the piece at 80 placed, the others go to 79 and 60.
    float gap = 5000, previous = 5000;
    for (const auto& object : layer.m_childObjects) {
        if (!object->visible.getBool()) continue;
        const float step =
            std::abs(std::trunc(heightOf(*object) - std::exchange(previous, heightOf(*object))));
        // Objects at nearly the same height are no neighbours; their step would shrink the gap to
        // almost nothing.
        if (step >= 2) gap = std::min(gap, step);
    }
    bool moved = false;
    for (const auto& object : layer.m_childObjects) {
        Node* node = object->getEngineNode();
        // Leaves out pieces that leaveDeck has disabled, and the placed one itself, which is not
        // below its own height.
        if (!node || !object->visible.getBool() || !object->enabled.getBool() ||
            heightOf(*object) >= heightOf(placed))
            continue;
        // The new base position holds at once, not after the half second of movement, so a piece
        // that snaps back or a further narrowing already works with it.
        object->basePosition.setPos({object->basePosition.getPos().x, heightOf(*object) + gap});
        auto* move = stage::MoveTo::create(0.5, Qz2Engine::point(object->basePosition));
        node->run(stage::Ease::create(stage::Ease::create(move, stage::Ease::backIn), stage::Ease::out, 2));
        moved = true;
    }
    if (!moved) postNotification(CPuzzleHelper::scrollUp);
}

void leaveDeck(const QzActionStructPuzzleTouchEnded& data, const Touched& touched) {
    const auto& [puzzle, piece, node] = touched;
    PuzzleGame& game = PuzzleGame::instance();
    piece.placed = false;
    piece.enabled.setBool(false);  // or it could be placed again while it is presented
    // Has to come before isComplete() is asked below, or the last piece would not end the game.
    ++game.m_numberOfPlacedPuzzles;
    qzPrint("CQZPuzzleTouchEndedAction m_numberOfPlacedPuzzles %d m_numberOfPuzzles %d ",
            game.m_numberOfPlacedPuzzles, game.m_numberOfPuzzles);

    const auto* words =
        puzzle.vocabularyMode ? dynamic_cast<const QzObjectStructVocabulary*>(&puzzle) : nullptr;
    stage::Action* leave =
        words ? Vocabulary::getVocabularyAction(*words, piece, size_t(data.itemIndex), data.closeButton.get())
              : getReturnToMenuAction(piece);
    // The game counts as solved after the last piece has finished leaving, which in a vocabulary
    // includes its presentation. The deck is not narrowed any more then.
    if (game.isComplete()) {
        leave =
            stage::Sequence::create(leave, stage::Call::create([] { postNotification(PuzzleGame::solved); }));
    } else if (puzzle.puzzleGameType == valueOf(CObjectsTypeEnumData, "jigsawPuzzle") && piece.m_pLayer) {
        narrowGapsInMenu(piece, *piece.m_pLayer.get());
        postNotification(Notification::deckMoved);
        WUX::variables().setVar("jigsawPuzzleMovement", 0);
    }
    node.run(leave);
}

// No other piece can be taken until it is back.
void snapBack(const QzActionStructPuzzleTouchEnded& data, const Touched& touched) {
    // The layer is held weakly because the callback at the end of the flight may come after the
    // layer is gone.
    const auto setTouch = [layer = stage::Weak(dynamic_cast<stage::Layer*>(touched.node.parent()))](bool on) {
        if (layer) layer->setTouchEnabled(on);
    };
    const float seconds = data.snapBackDuration.getFloat();
    setTouch(false);
    removeTailParticle();
    PuzzleGame::instance().play(data.snapBackSound.getString());
    touched.node.run(stage::Sequence::create(
        stage::Together::create(scaleForDeck(touched.piece, seconds),
                                stage::MoveTo::create(seconds, Qz2Engine::point(touched.piece.basePosition))),
        stage::Call::create([=] { setTouch(true); })));
}

void CQZPuzzleTouchEndedAction(const QzActionStructPuzzleTouchEnded& data, const ActionInfo& info) {
    qzPrint("CQZPuzzleTouchEndedAction::update");
    const auto touched = Touched::by(data, info);
    if (!touched) return;
    // Ends the see-through look that the piece got from objectOpacity when it was touched.
    setOpacityWithParts(touched->piece, data.opacity.getInt());
    (touched->piece.placed ? leaveDeck : snapBack)(data, *touched);
    PuzzleGame::instance().isPieceMoving = false;
    postNotification(PuzzleGame::dragEnded);
}

// Makes a piece ready for a new game when the deck opens: it undoes the disabling in leaveDeck and
// the hiding and parking in getReturnToMenuAction. The scale is not set here, since that action
// has already put it back.
void CQZClearPuzzleObjectParamsAction(const QzActionStructBase&, const ActionInfo& info) {
    auto* piece = dynamic_cast<QzObjectStructPuzzle*>(info.pQzObject.get());
    Node* node = piece ? piece->getEngineNode() : nullptr;
    if (!node) return;
    piece->placed = false;
    piece->enabled.setBool(true);
    node->setVisible(true);
    node->setPosition(Qz2Engine::point(piece->basePosition));
}

void CQZPuzzleCloseVocabularyAction(const QzActionStructBase&, const ActionInfo&) { Vocabulary::close(); }

// --- The game

QzObjectStructPlacementPuzzle* puzzleOf(const QzActionStructPuzzleBase& data) {
    if (!data.gameConfig) logMissingGame(data);
    return data.gameConfig.get();
}

void CQZPuzzleBuildStructAction(const QzActionStructPuzzleBase& data, const ActionInfo& info) {
    const TraceScope trace("CQZPuzzleBuildStructAction::update", "---");
    auto* puzzle = puzzleOf(data);
    if (!puzzle) return;
    if (OpenGame::isOn()) {  // another finger has started another game: the button does no more
        WUX::variables().setVar(PuzzleGame::isOpen, 0);
        return CGamesHelper::stopActionsOf(info.pQzObject.get());
    }
    // The game is begun before its deck is built, so a second button finds OpenGame::isOn() true
    // and stops above.
    OpenGame::begin(PuzzleGame::instance(), puzzle->hideReadAlong.getBool());
    if (CCreativeStructHelper::isDressUpType(puzzle->puzzleGameType))
        CDressUpHelper(*puzzle, PuzzleGame::scene()).createDressUp();
    else
        CPuzzleHelper(*puzzle, PuzzleGame::scene()).buildPuzzleObjects();
}

void CQZPuzzleOpenAction(const QzActionStructPuzzleBase& data, const ActionInfo& info) {
    DressUpGame::instance().selections = 0;
    if (const auto* puzzle = puzzleOf(data)) PuzzleGame::instance().open(*puzzle, *info.pQzObject.get());
}

void CQZPuzzleCloseAction(const QzActionStructPuzzleBase& data, const ActionInfo& info) {
    // Without a game the closing is skipped, but the sounds of the layer still stop.
    if (const auto* puzzle = puzzleOf(data)) PuzzleGame::instance().close(*puzzle);
    PuzzleGame::book().stopSoundsOnLayer(info.pQzLayer.get());
}
}  // namespace

stage::Action* getReturnToMenuAction(const QzObject& piece) {
    // Scaling with a duration of 0 gives the piece its deck size while it is unseen, ready for the
    // next game.
    return stage::Sequence::create(stage::Hide::create(), stage::Place::create({parkedX, 0}),
                                   scaleForDeck(piece, 0));
}

void registerPuzzles() {
    // The names for touches and for clearing must match, letter by letter, those that
    // CPuzzleHelper::buildActionsForPuzzleObject gives to its actions.
    PageWorkers::add(PuzzleWorker);
    CActionsFactory& actions = CActionsFactory::instance();
    actions.add("puzzleBuildStruct", CQZPuzzleBuildStructAction);
    actions.add("puzzleOpen", CQZPuzzleOpenAction);
    actions.add("puzzleClose", CQZPuzzleCloseAction);
    actions.add("puzzleTouchBegan", CQZPuzzleTouchBeganAction);
    actions.add("puzzleMoved", CQZPuzzleMovedAction);
    actions.add("puzzleTouchEnded", CQZPuzzleTouchEndedAction);
    actions.add("puzzleclearParams", CQZClearPuzzleObjectParamsAction);
    actions.add("puzzleCloseVocabulary", CQZPuzzleCloseVocabularyAction);
}
