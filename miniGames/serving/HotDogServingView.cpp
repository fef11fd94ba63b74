/*
 * Lets the player drag the bun, the hot dog, the bottles and the drinks, and plays the cooking of
 * the hot dog. One item at a time is held in m_dragged; moves and drops are reported to the maker,
 * which keeps what is on the bun and grill, and whose answers come back as calls that animate
 * m_dragged. Cooking is a single chain of actions on the hot dog, from raw through ready and
 * burned to a fresh one, and picking the hot dog up breaks it off. setUp has to come before the
 * first touch, as the handlers use the maker and the scope.
 */
#include "HotDogServingView.h"

#include "GameMoves.h"
#include "HotDogServingViewController.h"
#include "qzLog.h"

namespace VodiradOdov {

using namespace arcade;
using namespace stage;

namespace {
constexpr const char* sizzle = "miniGames/serving/sounds/sizeling_sound.mp3";

void showFood(Sprite* sprite, const char* picture) {
    showPicture(sprite, std::string("miniGames/serving/images/hotdogMaking/") + picture);
}
}  // namespace

HotDogServingView::~HotDogServingView() { qzPrint("HotDogServingView:: inside destructor"); }

void HotDogServingView::setUp(HotDogServingViewController& maker, WUX::GameScope& scope,
                              const Texts& settings) {
    m_maker = &maker;
    m_scope = &scope;
    // A time missing from the settings leaves the member's own value in force.
    if (settings.contains("grillTime")) m_grillTime = wholeNumber(settings.at("grillTime"));
    if (settings.contains("burnTime")) m_burnTime = wholeNumber(settings.at("burnTime"));
    const auto offer = [&](const char* name, QzBaseSprite* item) {
        // An item is offered only for the exact text "1"; otherwise it stays as the scene has it.
        if (textFor(settings, name) != "1") return;
        item->setEnabled(true);
        item->setVisible(true);
    };
    for (const Dressing& dressing : m_dressings) offer(dressing.name, dressing.bottle);
    for (const Drink& drink : m_drinks) offer(drink.name, drink.cup);
}

// What lies on the grill goes on grilling.
void HotDogServingView::setPaused(bool paused) {
    m_paused = paused;
    if (paused) stopGrillSound();
}

// --- The finger

bool HotDogServingView::onTouchBegan(Touch& touch, const TouchEvent&) {
    // pickUp comes last because it already acts on what it finds, with sounds and stopped actions.
    // A second finger is turned away while something is held.
    if (m_paused || m_dragged || !(m_dragged = pickUp(touch))) return false;
    m_finger = touch.id();
    m_dragged->bringToFront();
    return true;
}

QzBaseSprite* HotDogServingView::pickUp(const Touch& touch) {
    // The order decides where items overlap: a touch on both bun and hot dog takes the bun.
    if (m_bun->isTouched(touch)) return m_bun;
    if (m_hotDog->isTouched(touch)) {
        stopGrillSound();
        // Ends the burning sequence, which would otherwise turn the hot dog to coal and move it
        // away while it is held.
        m_hotDog->stopAllActions();
        return m_hotDog;
    }
    for (const Dressing& dressing : m_dressings)
        if (dressing.bottle->isTouched(touch)) {
            dressing.bottle->run(RotateBy::create(0.2, 135));
            // Stays disabled until returnMovingSpriteToPlace has brought the bottle home.
            dressing.bottle->setEnabled(false);
            m_scope->playEffect("miniGames/serving/sounds/dressing_picking.mp3");
            return dressing.bottle;
        }
    for (const Drink& drink : m_drinks)
        if (drink.cup->isTouched(touch)) {
            m_scope->playEffect("miniGames/serving/sounds/pick_up_soda.mp3");
            return drink.cup;
        }
    return nullptr;
}

const HotDogServingView::Dressing* HotDogServingView::draggedDressing() const {
    for (const Dressing& dressing : m_dressings)
        if (dressing.bottle == m_dragged) return &dressing;
    return nullptr;
}

void HotDogServingView::onTouchMoved(Touch& touch, const TouchEvent&) {
    if (!isDragging(touch)) return;
    m_dragged->moveToTouch(touch);
    // From here on the maker may hear of the same overlap at each further move, until the finger
    // lifts or the item leaves the bun.
    if (!m_dragged->isTouchingObject(m_bun)) return;
    if (const Dressing* dressing = draggedDressing()) m_maker->handleDressingOverBun(dressing->name);
    // Comes last, since the maker may answer with hotDogAddedToBun, which clears m_dragged.
    if (m_dragged == m_hotDog) m_maker->handleHotDogOverBun();
}

void HotDogServingView::onTouchEnded(Touch& touch, const TouchEvent&) {
    if (!isDragging(touch)) return;
    // The trash can is tested before the ordinary drop, so a bun over it is not offered to
    // customers.
    if (m_dragged == m_bun && m_bun->isTouchingObject(m_trashCan)) {
        m_scope->playEffect("miniGames/serving/sounds/trash.mp3");
        m_maker->handleBunOverTrashCan();
    } else if (m_dragged == m_bun) {
        m_maker->handleBunDropped(*m_bun);
    } else if (m_dragged == m_hotDog) {
        dropHotDog();
    } else if (draggedDressing()) {
        returnMovingSpriteToPlace();
    } else {
        for (const Drink& drink : m_drinks)
            if (drink.cup == m_dragged) m_maker->handleDrinkDropped(drink.name, *drink.cup);
    }
    // Cleared only after the maker has answered, because the animations it asks for during the
    // call work on m_dragged.
    m_dragged = nullptr;
}

void HotDogServingView::returnMovingSpriteToPlace() {
    // The callback runs after onTouchEnded has cleared m_dragged, so it needs its own pointer.
    // Turning to 0, not back by 135, straightens the bottle even if it was let go before its 0.2
    // second tilt was over.
    QzBaseSprite* sprite = m_dragged;
    if (draggedDressing())
        play(sprite, together(RotateTo::create(0.2, 0), sprite->getGoToAction()),
             call([sprite] { sprite->setEnabled(true); }));
    else
        sprite->run(sprite->getGoToAction());
}

// --- The hot dog

void HotDogServingView::dropHotDog() {
    // On the grill, the hot dog settles there. Dropped elsewhere although the maker still counts
    // it as on the grill, it flies back first and the maker is told on its arrival. Otherwise it
    // goes back to its base position.
    if (m_hotDog->isTouchingObject(m_grill)) {
        m_maker->handleHotDogOverGrill();
        placeHotDog(m_grillPlacementHolder);
    } else if (m_maker->isHotDogOnGrill()) {
        play(m_hotDog, m_hotDog->getGoToAction(), call([this] { m_maker->handleHotDogOverGrill(); }));
    } else {
        returnMovingSpriteToPlace();
    }
}

void HotDogServingView::placeHotDog(const Node* holder) {
    // The base position moves along, so that a later return leads to this holder and not to the
    // former one.
    m_hotDog->setBasePosition(holder->position());
    m_hotDog->setPosition(holder->position());
}

void HotDogServingView::startGrillingHotDog() {
    playGrillSound(sizzle, 10);
    // Not to be picked up until the flip is over, so the step that tells the maker it is ready is
    // not cut off.
    m_hotDog->setEnabled(false);
    const auto ready = [this] {
        showFood(m_hotDog, "HD_stage1.png");
        m_maker->hotDogGrillingEnded();
    };
    // One full turn in 0.5 seconds, while it rises by 100 and falls by 100 in 0.25 seconds each,
    // ending where it began.
    Action* flip = together(RotateBy::create(0.5, 360),
                            inTurn(MoveBy::create(0.25, {0, 100}), MoveBy::create(0.25, {0, -100})));
    play(m_hotDog, delay(m_grillTime), call(ready), flip, call([this] { m_hotDog->setEnabled(true); }),
         createHotDogBurningSequence());
}

void HotDogServingView::startBurningHotDog() {
    // The burn time starts from its full length again, however long the hot dog had lain there
    // before it was lifted.
    playGrillSound(sizzle, 10);
    m_hotDog->run(createHotDogBurningSequence());
}

Action* HotDogServingView::createHotDogBurningSequence() {
    const auto burned = [this] {
        qzPrint("hot dog burned, reseting hotdog");
        m_hotDog->setEnabled(false);
        showFood(m_hotDog, "HD_stage2.png");
    };
    const auto exploded = [this] {
        playGrillSound("miniGames/serving/sounds/poof.mp3", 1);
        showFood(m_hotDog, "HD_stage3.png");
    };
    // With a burn time of 5 it is burned after 5 seconds, explodes after 6.5 and is replaced after
    // 7. It is disabled once burned, so it can be rescued only before that.
    return inTurn(delay(m_burnTime), call(burned), delay(1.5), call(exploded), delay(0.5),
                  call([this] { resetHotDog(); }));
}

void HotDogServingView::resetHotDog() {
    // The maker is told this also when the hot dog went into the bun, since hotDogAddedToBun
    // resets it the same way.
    m_maker->hotDogBurningEnded();
    showFood(m_hotDog, "hotDogNotReady.png");
    placeHotDog(m_hotDogPlacementHolder);
    m_hotDog->setEnabled(true);
}

void HotDogServingView::playGrillSound(const char* file, int count) {
    // Just one sound number is kept; without this stop the earlier sound could no longer be ended.
    stopGrillSound();
    m_grillSound = m_scope->playEffect(file, count);
}

void HotDogServingView::stopGrillSound() { audio().stopEffect(m_grillSound); }

// --- Dishes

void HotDogServingView::hotDogAddedToBun() {
    // showBun asks the maker what is on the bun, so the maker must have noted the hot dog before
    // calling. The drag is dropped at the end, or the finger would pull the fresh hot dog along.
    showBun();
    resetHotDog();
    m_dragged = nullptr;
}

void HotDogServingView::showDressings() {
    for (const Dressing& dressing : m_dressings) dressing.onBun->setVisible(m_maker->isOnBun(dressing.name));
}

void HotDogServingView::showBun() {
    showFood(m_bun, m_maker->isOnBun("hotdog") ? "bunFull.png" : "emptyBunOpen.png");
    showDressings();
}

// The dish that has gone is a new one at its place.
Action* HotDogServingView::renew(QzBaseSprite* dish) {
    // The dish is passed in because m_dragged is cleared by the time this runs. The bun's picture
    // follows the maker's state at that moment, and scale 1 undoes the shrinking of either
    // animation.
    return call([this, dish] {
        if (dish == m_bun) showBun();
        dish->setPosition(dish->getBasePosition());
        dish->setScale(1);
    });
}

void HotDogServingView::removeDishAnimation() {
    // Needs a held dish, so it has to be called while a drop is being handled.
    play(m_dragged, ScaleTo::create(0.2, 0.6f), renew(m_dragged));
}

void HotDogServingView::runTrashcanAnimation() {
    // The target is converted from the world to the dish's own surroundings, as the two nodes may
    // have different parents.
    const Point above = positionAt(m_dragged, worldPosition(m_trashFront)) + Point{0, 200};
    play(m_dragged, together(MoveTo::create(0.3, above), ScaleTo::create(0.3, 0.5f)),
         MoveBy::create(0.2, {0, -160}), renew(m_dragged));
    // The front appears after 0.3 seconds, when the bun begins to fall, and goes after another
    // 0.2, when the fall is over.
    play(m_trashFront, delay(0.3), Show::create(), delay(0.2), Hide::create());
}

}  // namespace VodiradOdov
