/*
 * Holds the state of the hot dog and its bun, and lets that state decide what a drop on the
 * counter leads to. The view reports drops through the handle functions, and calls back into the
 * view show the outcome. Finished dishes and drinks go on to the game, whose answer arrives as
 * removeDishFromScene or returnDishToPlace.
 */
#include "HotDogServingViewController.h"

#include "GenericServingViewController.h"
#include "qzLog.h"

namespace VodiradOdov {

std::unique_ptr<HotDogServingViewController> HotDogServingViewController::create(
    GenericServingViewController& game) {
    auto* view =
        arcade::readScene<HotDogServingView>("miniGames/serving/hotdogServing.zvbi", "HotDogServingView");
    return view ? std::make_unique<HotDogServingViewController>(game, *view) : nullptr;
}

HotDogServingViewController::HotDogServingViewController(GenericServingViewController& game,
                                                         HotDogServingView& view)
    : m_game(game), m_view(&view) {
    view.setUp(*this, game.scope, game.model().makerSpecificConfiguration);
}

HotDogServingViewController::~HotDogServingViewController() {
    qzPrint("HotDogServingViewController:: inside destructor");
}

void HotDogServingViewController::handleHotDogOverGrill() {
    m_isOnGrill = true;
    m_isCooked ? m_view->startBurningHotDog() : m_view->startGrillingHotDog();
}

void HotDogServingViewController::handleHotDogOverBun() {
    // The test for cooked comes first because the insert would already record the hot dog on the
    // bun. The insert also turns away a second one: its flag is false when "hotdog" is there
    // already.
    if (!m_isCooked || !m_onBun.insert("hotdog").second) return;
    m_game.scope.playEffect("miniGames/serving/sounds/put_bun_in_hot_dog.mp3");
    m_view->hotDogAddedToBun();
}

void HotDogServingViewController::handleDressingOverBun(const std::string& name) {
    if (!m_onBun.insert(name).second) return;
    m_view->showDressings();
    m_game.scope.playEffect("miniGames/serving/sounds/squeez_bottle.mp3");
}

void HotDogServingViewController::handleBunOverTrashCan() {
    m_onBun.clear();
    m_view->runTrashcanAnimation();
}

void HotDogServingViewController::handleBunDropped(const stage::Node& bun) {
    // "bun" goes into a copy, so m_onBun holds just the fillings and a refused dish goes back with
    // them unchanged.
    Ingridients dish = m_onBun;
    dish.insert("bun");
    m_game.handleDishDropped("mainDish", dish, bun);
}

void HotDogServingViewController::handleDrinkDropped(const std::string& name, const stage::Node& cup) {
    m_game.handleDishDropped("drink", {name}, cup);
}

void HotDogServingViewController::removeDishFromScene(const std::string& type) {
    if (type == "mainDish") m_onBun.clear();
    m_view->removeDishAnimation();
}

}  // namespace VodiradOdov
