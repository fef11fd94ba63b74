#pragma once

#include <set>

#include "GameSettings.h"

namespace VodiradOdov {

using Ingridients = std::set<std::string>;  // by name

struct RequestItem {
    int position = 0;  // its slot in the speech bubble
    Ingridients ingridients;
    int price = 0;  // an ingredient that is listed twice counts twice
    std::string image;
};
using Request = std::map<std::string, RequestItem>;  // by type of dish

struct CustomerModel {
    std::string normalImage, angryImage, veryAngryImage, happyImage, eyesOpened, eyesClosed, thankYouSound;
};

// One level of "miniGames/serving/servingConfiguration.plist".
struct GenericServingModel {
    bool load(const ExternalLayerConfig& config);

    struct Seconds {
        int min = 0, max = 0;
    };
    arcade::Level level;
    bool debug = false;
    int maxCustomersAtOnce = 0, moneyGoal = 0, levelTime = 0;
    Seconds timeForNewCustomer, timeForNoCustomers, timeForCustomerLeaving;
    std::string backgroundImage;
    std::vector<CustomerModel> customerTypes;
    std::vector<std::pair<Request, int>> requests;  // and how often each comes in a round
    arcade::Texts makerSpecificConfiguration;
};

}  // namespace VodiradOdov
