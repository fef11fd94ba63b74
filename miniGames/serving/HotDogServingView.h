#pragma once

#include "GameController.h"

namespace VodiradOdov {

using arcade::Outlet;
class HotDogServingViewController;

// The things on the counter, and the one finger that drags them.
class HotDogServingView : public arcade::TouchedLayer, public arcade::SceneRoot {
public:
    ~HotDogServingView() override;
    void setUp(HotDogServingViewController& maker, WUX::GameScope& scope, const arcade::Texts& settings);
    void setPaused(bool paused);

    // --- For what is dragged just now
    void returnMovingSpriteToPlace();
    void removeDishAnimation();
    void runTrashcanAnimation();
    void hotDogAddedToBun();

    void showDressings();  // those that the maker has on its bun
    void startGrillingHotDog();
    void startBurningHotDog();

private:
    // Levels switch bottles and drinks on by their names.
    struct Dressing {
        const char* name;
        Outlet<QzBaseSprite> bottle;
        Outlet<stage::Sprite> onBun;
    };
    struct Drink {
        const char* name;
        Outlet<QzBaseSprite> cup;
    };

    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override;
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent&) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent&) override;
    QzBaseSprite* pickUp(const stage::Touch& touch);
    bool isDragging(const stage::Touch& touch) const {
        return !m_paused && m_dragged && touch.id() == m_finger;
    }
    const Dressing* draggedDressing() const;
    void dropHotDog();
    void placeHotDog(const stage::Node* holder);
    void resetHotDog();
    void showBun();
    void playGrillSound(const char* file, int count);
    void stopGrillSound();
    stage::Action* createHotDogBurningSequence();
    stage::Action* renew(QzBaseSprite* dish);

    Outlet<QzBaseSprite> m_bun{*this, "m_bun"}, m_hotDog{*this, "m_hotDog"};
    Dressing m_dressings[3]{{"ketchup", {*this, "m_ketchupBottle"}, {*this, "m_ketchupDressing"}},
                            {"mustard", {*this, "m_mustardBottle"}, {*this, "m_mustardDressing"}},
                            {"mayo", {*this, "m_mayoBottle"}, {*this, "m_mayoDressing"}}};
    Drink m_drinks[3]{{"redSoda", {*this, "m_redDrink"}},
                      {"greenSoda", {*this, "m_greenDrink"}},
                      {"yellowSoda", {*this, "m_yellowDrink"}}};
    Outlet<> m_grill{*this, "m_grill"}, m_grillPlacementHolder{*this, "m_grillPlacementHolder"};
    Outlet<> m_hotDogPlacementHolder{*this, "m_hotDogPlacementHolder"}, m_trashCan{*this, "m_trashCan"};
    Outlet<stage::Sprite> m_trashFront{*this, "m_trashFront"};

    // The maker and the scope live as long as the stand, of which this view is a part.
    HotDogServingViewController* m_maker = nullptr;
    WUX::GameScope* m_scope = nullptr;
    QzBaseSprite* m_dragged = nullptr;  // one of the outlets
    int m_finger = 0, m_grillSound = 0, m_grillTime = 2, m_burnTime = 4;
    bool m_paused = true;
};

}  // namespace VodiradOdov
