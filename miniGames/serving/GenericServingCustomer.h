#pragma once

#include "GenericServingModel.h"
#include "Layer.h"
#include "SceneRoot.h"

namespace VodiradOdov {

using arcade::Outlet;
class GenericServingViewController;

// How a customer looks and moves. Only its root node is shown.
class GenericServingCustomerView : public stage::Layer, public arcade::SceneRoot {
public:
    using Then = std::function<void()>;
    static GenericServingCustomerView* read();  // null when the scene file is of no use

    stage::Node* getRootNode() const { return m_customerPlaceholder; }
    stage::Point getMoneyFromPosition() const;  // in the world

    void createNewCustomer(const CustomerModel& type, const Request& request, int location, stage::Point from,
                           Then arrived);
    void warnBeforeChangingState();
    void changeCustomerMood(int mood, const std::string& image);
    void removeCustomerRequestItem(const std::string& dishType);
    void onCustomerRecievedOrder(const std::string& image);  // "" keeps the face
    void onCustomerLeavingScene(Then gone);
    void onPause();

private:
    Outlet<> m_customerPlaceholder{*this, "m_customerPlaceholder"}, m_customerNode{*this, "m_customerNode"};
    Outlet<> m_bodyNode{*this, "m_bodyNode"}, m_eyesPlaceHolder{*this, "m_eyesPlaceHolder"};
    Outlet<> m_requestItemsPlaceholder{*this, "m_requestItemsPlaceholder"};
    Outlet<stage::Sprite> m_bubble{*this, "m_bubble"}, m_money{*this, "m_money"};
    Outlet<stage::Sprite> m_hearts[2]{{*this, "m_heart0"}, {*this, "m_heart1"}};

    stage::Ptr<stage::Sprite> m_body, m_eyes;
    std::map<std::string, stage::Ptr<stage::Sprite>> m_dishes;  // by type
};

// A customer's order and patience. The game holds it until it has left; its timer is one of the game's scope.
class GenericServingCustomerViewController : public stage::Counted {
public:
    GenericServingCustomerViewController(GenericServingViewController& game, GenericServingCustomerView& view,
                                         int location, const Request& request, const CustomerModel& type,
                                         int patience);

    GenericServingCustomerView& getView() const { return *m_view; }
    const CustomerModel& getCustomerType() const { return m_type; }
    bool getCustomerAcceptsDishes() const { return m_acceptsDishes; }
    bool isMatchCustomerRequest(const std::string& dishType, const Ingridients& ingridients) const;
    void handleCustomerAcceptedDish(const std::string& dishType);

private:
    using Step = void (GenericServingCustomerViewController::*)();
    void after(double seconds, Step step);  // in place of the step that was due
    void onCustomerEnterScene();
    void stayInMood();
    void warnBeforeChangingState();
    void changeState();
    void onCustomerLeavingScene();

    GenericServingViewController& m_game;
    const stage::Ptr<GenericServingCustomerView> m_view;
    const Request& m_request;  // of the game's model, like the type
    const CustomerModel& m_type;
    const int m_location, m_patience;
    Request m_remaining;
    int m_mood = 0;  // content, angry, very angry
    int m_timer = 0;
    bool m_acceptsDishes = false;
};

}  // namespace VodiradOdov
