/*
 * Fills a deck with pieces and ties each to the objects on the page it stands for. The id lists of
 * the puzzle are first turned into sources, one for each object or group; createPuzzleObjects then
 * makes a piece per source, fits its size, adds its touch actions and finally spreads the pieces
 * over the deck. The objects on the page get marks that darken or hide them when the deck opens
 * and give their look back on closing or when their piece is placed. Sizes depend on the number of
 * sources and positions on the finished sizes, so this order has to stay.
 */
#include "CPuzzleHelper.h"
#include "Figures.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "PageLooks.h"
#include "PuzzleActionStructs.h"
#include "Ranges.h"
#include "Rounding.h"
#include "Vocabulary.h"
#include "qzLog.h"

// The pieces of a deck, and what the objects do that they stand for.

using namespace CGamesHelper;
using stage::Point;

namespace {
// Tells the sources that their piece is in place.
std::string getPuzzleNotificationId(const NotificationStruct& game, const QzObject& source) {
    // The number is followed by the id as text: "100" and the id "7" make 2200 and then "7", so
    // "22007". Each source object thus gets a notification of its own for each game.
    return std::to_string(std::atoi(game.isClose) * 22) + source.id.getString();
}

// An entry without any attributes belongs to every category.
bool isEntryOfCategory(int category, const CBaseStringList& list, size_t entry) {
    // -1 asks for the entries of every category.
    return category == -1 || list.getParamAttribute(entry).empty() ||
           std::atoi(list.getAttribute(entry, "category").c_str()) == category;
}

// Stops with false at the first entry that has an unknown id. Entries before it have already been
// passed to `use`, so the caller may hold a partly filled list and has to look at the result.
// `key` just names the list in the error message.
template <class Use>
bool forEachEntry(const CBaseStringList& list, const char* key, int category, const QzScene& scene,
                  const Use& use) {
    for (size_t i = 0; i < list.getStringListSize(); ++i) {
        if (!isEntryOfCategory(category, list, i)) continue;
        const std::string ids = list.getStringSafely(i);
        std::string missing;
        const auto objects = CCreativeStructHelper::getObjectsByQzId(
            qzUtils::getVectorFromRange(ids), &scene, MiscCallBacks::book().getScenes(), &missing);
        if (!missing.empty()) {
            stage::messageBox("Can't find object with qzId " + ids, std::string("Error in ") + key);
            return false;
        }
        qzPrint("found a puzzle ids %s", ids.c_str());
        use(objects, list.getParamAttribute(i));
    }
    return true;
}

// In percent of the window
float heightOnDeck(const QzObjectStructPuzzle& piece) {
    // A piece 200 points high at scale 0.5 takes 100 points, which is 10 in a window 1000 points
    // high.
    return percentOf({0, piece.pieceHeight * piece.scale.getFloat()}).y;
}
}  // namespace

// --- Sources

bool CPuzzleHelper::getObjectsByRange(Sources& sources, int category) const {
    return forEachEntry(m_puzzle.objectsIdList, "qzObjectsIdList", category, m_scene,
                        [&](const std::vector<QzObject*>& objects, const Attributes& entry) {
                            // Each object becomes a source, and so a piece, of its own. Its touch
                            // sound stays empty, which makes the touch use the puzzle's list.
                            for (QzObject* object : objects)
                                sources.push_back({{object}, "", "", entry["particles"], entry["type"]});
                        });
}

bool CPuzzleHelper::getGroupedObjectsByRange(Sources& sources, int category) const {
    return forEachEntry(m_puzzle.groupOfObjectsIdList, "qzGroupOfObjectsIdList", category, m_scene,
                        [&](const std::vector<QzObject*>& objects, const Attributes& entry) {
                            // An entry without objects is left out, because the first object of a
                            // source is used later without a check.
                            if (!objects.empty())
                                sources.push_back({objects, entry["touchSound"], entry["notificationId"],
                                                   entry["particles"], entry["type"], true});
                        });
}

// --- Pieces

void CPuzzleHelper::createPuzzleObjects(QzLayer& layer, const Sources& sources) {
    // Set before any piece is made: calculateScaleForMenu divides the deck by this number.
    m_game.m_numberOfPuzzles = int(sources.size());
    if (sources.empty()) return;
    // Made first because the touch actions keep a plain pointer to it. Handing it to the layer at
    // the end moves the ownership, not the object, so the pointer still fits. It may be null, and
    // then there is nothing to block or add.
    std::unique_ptr<QzObject> closeButton = Vocabulary::createCloseButton(m_puzzle);

    std::vector<QzObjectStructPuzzle*> pieces;
    std::vector<bool> areShadows;
    for (const CGroupOfObjectsIdList& source : sources) {
        const std::vector<QzObject*> shown = shownOf(source.objects);
        areShadows.push_back(PageLooks::isShadow(shown));
        QzObject& first = *shown[0];
        const bool hasThumbnail = first.thumbnails.getStringListSize() > 0;  // in its own colours
        const CBaseStringList& images = hasThumbnail ? first.thumbnails : first.image;
        QzObjectStructPuzzle& piece =
            createPuzzleObject(layer, first, images.getStringSafely(0), images.getParamAttribute(0));
        // A thumbnail is shown as it is; the object's own image has to take on the object's colour
        // first.
        if (!hasThumbnail) colorLike(piece, first, shown);
        // Replaces the size and scale that createPuzzleObject worked out from the first object
        // alone.
        if (source.isGroup) addObjectsToPiece(piece, shown, true, 0);
        pieces.push_back(&piece);
    }
    // Only now: an object may belong to several pieces, and what is kept of a shadow is no longer black.
    for (size_t i = 0; i < pieces.size(); ++i)
        buildActionsForPuzzleObject(*pieces[i], sources[i], int(i), areShadows[i], closeButton.get());
    // Has to wait for the last piece, since the gap depends on the heights of them all.
    positionObjectsOnDeck(calculateGapOnDeck(pieces), pieces, insideStart(), insideEnd());

    if (!closeButton) return;
    Vocabulary::addTouchBlocker(*m_deck);
    layer.add(std::move(closeButton));
}

QzObjectStructPuzzle& CPuzzleHelper::createPuzzleObject(QzLayer& layer, QzObject& source,
                                                        const std::string& image,
                                                        const Attributes& ofImage) const {
    std::unique_ptr<QzObjectStructPuzzle> made;
    // A masked object needs a masked piece, or the piece would show the whole picture and not the
    // cut-out.
    if (const auto* masked = dynamic_cast<const QzObjectStructMaskedItem*>(&source)) {
        auto cut = std::make_unique<QzObjectStructPuzzleMasked>();
        cut->type.setEnum(valueOf(CObjectsTypeEnumData, "maskedPuzzleObject"));
        static_cast<MaskedPicture&>(*cut) = *masked;
        cut->m_children = source.m_children;
        made = std::move(cut);
    } else {
        made = std::make_unique<QzObjectStructPuzzle>();
        made->type.setEnum(valueOf(CObjectsTypeEnumData, "puzzleObject"));
    }
    QzObjectStructPuzzle& piece = *made;
    // The layer owns the piece from here on; the reference taken before the move stays good.
    layer.add(std::move(made));
    piece.setGenerated(true);
    addImage(piece, image, ofImage);
    piece.preserveAspectRatio = source.preserveAspectRatio;
    lookLike(piece, source);

    const stage::Size size = boxOf(piece).size();
    piece.pieceWidth = size.width;
    piece.pieceHeight = size.height;
    piece.baseScale = source.scale.getFloat();
    piece.scale.setFloat(calculateScaleForMenu(size, piece.baseScale));
    // The height on the deck follows in positionObjectsOnDeck, which keeps this x.
    piece.basePosition.setPos({getDeckMiddlePoint(), 0});
    return piece;
}

// The middle of the whole comes to lie where that of the first part was.
void CPuzzleHelper::addObjectsToPiece(QzObjectStructPuzzle& piece, const std::vector<QzObject*>& sources,
                                      bool colored, size_t image) const {
    const Composite whole = addObjectsToObject(piece, sources, colored, image);
    piece.pieceWidth = whole.size.width;
    piece.pieceHeight = whole.size.height * roundingOfHeight(piece);
    piece.contentOffset = whole.offset;
    // With 5 as the source's scale the upper limit is 1.3 * 5 = 6.5, so the room on the deck
    // decides unless the whole would have to grow beyond that.
    piece.scale.setFloat(calculateScaleForMenu({piece.pieceWidth, piece.pieceHeight}, 5));
    const auto [x, y] = piece.basePosition.getPos();
    // Needs the scale set just above, as the offset shrinks with the piece. Only x is corrected
    // here; positionObjectsOnDeck does the same for the height.
    piece.basePosition.setPos({x - locationToPercentage(piece.offsetAt(piece.scale.getFloat())).x, y});
}

// Within the deck's width and an even share of its height, and not much larger than on the page.
float CPuzzleHelper::calculateScaleForMenu(stage::Size size, float sourceScale) const {
    const int count = m_game.m_numberOfPuzzles;
    // From 10 to 90 percent with four pieces, each has a share of 20, of which it may fill 18. The
    // fixed 20 avoids a division by zero when there are no pieces.
    const float share = count ? (insideEnd() - insideStart()) / float(count) : 20;
    const Point room = percentageToLocation({0.8f * m_puzzle.menuWidth.getFloat(), 0.9f * share});
    // An object at scale 0.5 gets at most 0.65 on the deck, however much room there is.
    return std::min(scaleToFitInto({room.x, room.y}, size), 1.3f * sourceScale);
}

// What the pieces leave free is split evenly, with a gap before the first and after the last one
// too: 80 percent of height and three pieces of 16 leave 32, which makes four gaps of 8.
float CPuzzleHelper::calculateGapOnDeck(const std::vector<QzObjectStructPuzzle*>& pieces) const {
    float room = m_puzzle.menuHeightEnd.getFloat() - m_puzzle.menuHeightStart.getFloat();
    for (const QzObjectStructPuzzle* piece : pieces) room -= heightOnDeck(*piece);
    return room / float(pieces.size() + 1);
}

void CPuzzleHelper::positionObjectsOnDeck(float gap, const std::vector<QzObjectStructPuzzle*>& pieces,
                                          float start, float end) const {
    // `edge` is where the last slot ended. Filling upwards from 10 with gaps of 8 and heights of
    // 16, the middles lie at 26, 50 and 74 and the edge moves to 34, 58 and 82.
    const float direction = fillsFromTop() ? -1 : 1;
    float edge = fillsFromTop() ? end : start;
    for (QzObjectStructPuzzle* piece : pieces) {
        const float height = heightOnDeck(*piece);
        const float offset = locationToPercentage(piece->offsetAt(piece->scale.getFloat())).y;
        // Without the offset a composed piece would have its first part, not its whole, in the
        // middle of the slot.
        piece->basePosition.setPos(
            {piece->basePosition.getPos().x, edge + direction * (gap + height / 2) - offset});
        edge += direction * (gap + height);
    }
}

void CPuzzleHelper::buildActionsForPuzzleObject(QzObjectStructPuzzle& piece,
                                                const CGroupOfObjectsIdList& source, int index, bool isShadow,
                                                QzObject* closeButton) {
    const std::vector<QzObject*> shown = shownOf(source.objects);
    // The object that the piece's picture was made from, so the piece fits exactly where this one
    // is on the page.
    QzObject* target = shown[0];
    // One notification for the whole source: every object of a group gets its look back at the
    // same moment.
    const std::string placed = getPuzzleNotificationId(m_notifications, *source.objects[0]);
    // Gives an action the game and the target, without which Touched::by refuses the touch or the
    // piece finds no place.
    const auto touch = [&]<class Struct>(std::unique_ptr<Struct> made) {
        made->gameConfig = &m_puzzle;
        made->targetObject = target;
        return made;
    };

    auto began = touch(action<QzActionStructPuzzleTouchBegan>("puzzleTouchBegan"));
    began->itemIndex = index;
    began->touchSound = source.touchSound;
    group(piece, "onTouchesBegan").whenIs(PuzzleGame::isOpen, 1).then(std::move(began));

    auto moved = touch(action<QzActionStructPuzzleMoved>("puzzleMoved"));
    moved->tailParticle = m_puzzle.tailParticle;
    moved->successParticle = m_puzzle.successParticle;
    moved->inPlaceSound = m_puzzle.inPlaceSound;
    moved->successSoundList = m_puzzle.successSoundList;
    moved->notificationId = placed;
    moved->groupNotificationId = source.notificationId;
    moved->inPlaceSoundDelay = m_puzzle.inPlaceSoundDelay.getFloat();
    moved->inPlaceTolerance = m_puzzle.inPlaceTolerance.getInt();
    group(piece, "onTouchesMoved").whenIs(PuzzleGame::isOpen, 1).then(std::move(moved));

    auto ended = touch(action<QzActionStructPuzzleTouchEnded>("puzzleTouchEnded"));
    ended->snapBackDuration = m_puzzle.snapBackDuration;
    ended->snapBackSound = m_puzzle.snapBackSound;
    ended->itemIndex = index;
    ended->closeButton = closeButton;
    // Has no condition, unlike the two before: a drag that has begun must be finished even if the
    // game's variable changes in the meantime, or the piece would stay where it was let go.
    group(piece, "onTouchesEnded").then(std::move(ended));

    notificationGroup(piece, m_notifications.internalOpen).atEveryTrigger().then(action("puzzleclearParams"));
    // Goes through the whole source, not just the objects shown. The look is kept before the marks
    // are added, since they are what changes it and later asks for it back.
    for (QzObject* object : source.objects) {
        WUX::pageState<PageLooks>().keep(*object, std::ranges::count(shown, object), isShadow);
        markOriginalObject(*object, placed);
        object->registerNotificationHandlers();
    }
}

// --- The objects on the page

GroupBuilder CPuzzleHelper::addMark(QzObject& source, const std::string& notification) {
    // The game remembers each mark so that takeDown() and onEnd() can remove it from the page
    // again.
    GroupBuilder added = notificationGroup(source, notification).atEveryTrigger();
    m_game.marks.remember(source, added.get());
    return added;
}

GroupBuilder::Action CPuzzleHelper::darken(float seconds) const {
    return m_puzzle.fadeOutPuzzleObjects.getBool() ? fadeTo(0, seconds) : tint(0, 0, 0, seconds);
}

// A puzzle leaves its objects either dark or faded out, not both.
GroupBuilder::Action CPuzzleHelper::giveBackLook(float seconds) const {
    // Memorizing ends with the objects faded out whatever the setting says, so it is their opacity
    // that has to come back.
    const bool isFaded = m_puzzle.fadeOutPuzzleObjects.getBool() ||
                         m_puzzle.puzzleGameType == valueOf(CObjectsTypeEnumData, "memorizeAndPlace");
    return call([=](ActionInfo& info) {
        auto& looks = WUX::pageState<PageLooks>();
        const QzObject& source = *info.pQzObject.get();
        isFaded ? looks.giveBackOpacity(source, seconds) : looks.giveBackColor(source, seconds);
    });
}

// The look returns within a second on closing, but at once on placing, because putInPlace hides
// the piece at the same moment and the object takes over from it.
void CPuzzleHelper::markOriginalObject(QzObject& source, const std::string& placedNotification) {
    GroupBuilder mark = addMark(source, m_notifications.internalOpen);
    if (const auto* memorize = dynamic_cast<const QzObjectMemorizeAndPlace*>(&m_puzzle))
        markToMemorize(mark, source, *memorize);
    else
        mark.then(darken(1));
    addMark(source, m_notifications.isClose).then(giveBackLook(1));
    addMark(source, placedNotification).then(giveBackLook(0));
}

// It blinks once in two seconds, then it is gone. Content may show it in a way of its own instead.
void CPuzzleHelper::markToMemorize(GroupBuilder group, const QzObject& source,
                                   const QzObjectMemorizeAndPlace& puzzle) const {
    if (puzzle.markItemsOrSendNotification.getBool()) {
        // The look is read while the deck is being built; each blink returns to these values.
        const auto [color, opacity, isHidden] = PageLooks::of(source);
        // Darkening and returning take a second each, and the division drops the rest: a duration
        // of 5 gives two blinks in four seconds, and the final fade fills the fifth. Below 2 there
        // is no blink, just the fade.
        for (int blink = 0; blink < int(puzzle.memorizeDuration.getFloat()) / 2; ++blink)
            group.then(darken(1)).then(puzzle.fadeOutPuzzleObjects.getBool()
                                           ? fadeTo(opacity, 1)
                                           : tint(color[0], color[1], color[2], 1));
    } else if (puzzle.highlightNotification.getInt() != 0 || puzzle.fadeOutPuzzleObjects.getBool()) {
        // The group gets no action here, so not even the final fade takes place.
        return;
    }
    group.then(fadeTo(0, 1));
}
