#pragma once

#include "GameController.h"
#include "GenericServingCustomer.h"
#include "VodiradOdovMakerInterface.h"

namespace VodiradOdov {

class GenericServingView;

// The rules of the stand: who comes when, who takes a dish, what it pays, and when the level ends.
class GenericServingViewController : public arcade::GameController {
public:
    static constexpr int places = 3;

    ~GenericServingViewController() override;
    const GenericServingModel& model() const { return m_model; }

    // --- For the view
    void startLevel();
    void checkIfReachedGoal();
    void forceEnd(bool won);

    // --- For the dish maker, which hears the answer before this returns
    void handleDishDropped(const std::string& type, const Ingridients& ingridients, const stage::Node& dish);

    // --- For customers
    stage::Point farLeft() const;  // from where they walk in, seen from their place
    void getPaidForRequest(const Request& request, int mood, stage::Point from);
    void removeCustomerFromLocation(int location);

private:
    bool build(const ExternalLayerConfig& config) override;
    void loadRequestIndices();
    void handleNoCustomers();
    void scheduleNewCustomer(GenericServingModel::Seconds wait);
    void createNewCustomerNow();
    int generateRandomFreeLocation() const;
    const CustomerModel& chooseRandomCustomerType() const;
    void setMoney(int money);
    void onLevelEnded();

    GenericServingModel m_model;
    stage::Weak<GenericServingView> m_view;
    std::unique_ptr<VodiradOdovMakerInterface> m_maker;
    std::map<int, stage::Ptr<GenericServingCustomerViewController>> m_customers;  // by location
    std::vector<size_t> m_requestOrder;  // the next one is at the back
    int m_money = 0, m_newCustomerTimer = 0;
};

}  // namespace VodiradOdov
