#pragma once

#include "GenericServingModel.h"
#include "HotDogServingView.h"
#include "VodiradOdovMakerInterface.h"

namespace VodiradOdov {

class GenericServingViewController;

// The dish maker of a hot-dog stand: what is on the grill and in the bun. It serves a "mainDish" of "bun",
// "hotdog" and dressings, or a "drink" of one soda.
class HotDogServingViewController : public VodiradOdovMakerInterface {
public:
    // Null when the scene file is of no use.
    static std::unique_ptr<HotDogServingViewController> create(GenericServingViewController& game);
    HotDogServingViewController(GenericServingViewController& game, HotDogServingView& view);
    ~HotDogServingViewController() override;

    void removeDishFromScene(const std::string& type) override;
    void returnDishToPlace() override { m_view->returnMovingSpriteToPlace(); }
    void pauseGame() override { m_view->setPaused(true); }
    void unPauseGame() override { m_view->setPaused(false); }
    stage::Node* getView() override { return m_view.get(); }

    // --- For the view
    bool isOnBun(const std::string& ingridient) const { return m_onBun.contains(ingridient); }
    bool isHotDogOnGrill() const { return m_isOnGrill; }
    void handleHotDogOverGrill();
    void hotDogGrillingEnded() { m_isCooked = true; }
    void hotDogBurningEnded() { m_isCooked = m_isOnGrill = false; }
    void handleHotDogOverBun();
    void handleDressingOverBun(const std::string& name);
    void handleBunOverTrashCan();
    void handleBunDropped(const stage::Node& bun);
    void handleDrinkDropped(const std::string& name, const stage::Node& cup);

private:
    GenericServingViewController& m_game;
    const stage::Ptr<HotDogServingView> m_view;
    Ingridients m_onBun;
    bool m_isCooked = false;
    bool m_isOnGrill = false;  // it belongs there, also while it is dragged
};

}  // namespace VodiradOdov
