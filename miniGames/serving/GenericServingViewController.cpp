/*
 * Runs a level of the stand by timers and by calls from the view, the dish maker and the
 * customers. One timer at a time brings the next customer, who takes a free place, an unused type
 * and the next request of a shuffled round; a further arrival is scheduled when somebody comes in
 * or leaves. A dropped dish is matched against the customers standing there, and a payment raises
 * m_money, by which the level is judged. build has to succeed before startLevel, and the time
 * limit, the goal and a forced end all meet in onLevelEnded.
 */
#include "GenericServingViewController.h"

#include <algorithm>

#include "GameDataManager.h"
#include "GameHelpers.h"
#include "GenericServingView.h"
#include "HotDogServingViewController.h"
#include "Random.h"
#include "ServingGame.h"
#include "qzLog.h"

namespace VodiradOdov {

using namespace stage;

namespace {
int drawSeconds(GenericServingModel::Seconds range) {
    const int seconds = getRandomIntInRange(range.min, range.max);
    qzPrint("$$$$tRand is: %d", seconds);
    return seconds;
}
}  // namespace

GenericServingViewController::~GenericServingViewController() {
    qzPrint("GenericServingViewController::inside destructor");
}

bool GenericServingViewController::build(const ExternalLayerConfig& config) {
    qzPrint("GenericServingViewController::init");
    // Reading a customer's view here is a trial: an unusable scene file stops the build instead of
    // showing up at the first arrival.
    if (!m_model.load(config) || !GenericServingCustomerView::read()) return false;
    m_view = readView<GenericServingView>("miniGames/serving/genericServing.zvbi", "GenericServingView");
    if (m_view) m_maker = HotDogServingViewController::create(*this);
    // The maker is made only for an existing view, so this one test covers the failure of either.
    if (!m_maker) return false;
    m_view->getMakerPlaceHolder()->addChild(m_maker->getView());
    loadRequestIndices();
    if (m_requestOrder.empty() || m_model.customerTypes.empty())
        log(6, "QZ", "Nobody comes in level %d of the serving game: it has no customer types or no requests",
            m_model.level.number);
    setMoney(0);
    return true;
}

// Fills a round with each request's index as often as its quantity says, then shuffles it.
// Quantities 2, 0 and 1 give 0, 0, 2 before the shuffle; a negative quantity counts as 0. Swapping
// position k with one drawn from 0 to k makes all orders equally likely, given even draws.
void GenericServingViewController::loadRequestIndices() {
    qzPrint("loading requests appearance order");
    for (size_t index = 0; index < m_model.requests.size(); ++index)
        m_requestOrder.insert(m_requestOrder.end(), size_t(std::max(m_model.requests[index].second, 0)),
                              index);
    for (size_t k = 1; k < m_requestOrder.size(); ++k)
        std::swap(m_requestOrder[k], m_requestOrder[size_t(Random::below(int(k) + 1))]);
}

void GenericServingViewController::startLevel() {
    m_maker->unPauseGame();
    handleNoCustomers();
    // This timer ends the level; the view's clock is started with the same number of seconds.
    scope.after(m_model.levelTime, [this] { onLevelEnded(); });
}

// --- Customers

Point GenericServingViewController::farLeft() const { return m_view->pagePoint({-150, 0}); }

void GenericServingViewController::handleNoCustomers() {
    qzPrint("GenericServingViewController::handleNoCustomers");
    // A customer who is already due is dropped in favour of a wait from the range for an empty
    // stand. The timer's number has to become 0 too, or scheduleNewCustomer would take it for a
    // pending one and do nothing.
    scope.cancel(std::exchange(m_newCustomerTimer, 0));
    scheduleNewCustomer(m_model.timeForNoCustomers);
}

// A customer who is due already keeps that time.
void GenericServingViewController::scheduleNewCustomer(GenericServingModel::Seconds wait) {
    qzPrint("GenericServingViewController::scheduleNewCustomer");
    if (levelHasEnded() || m_newCustomerTimer) return;
    m_newCustomerTimer = scope.after(drawSeconds(wait), [this] {
        qzPrint("GenericServingViewController::createNewCustomer");
        // Cleared first, because createNewCustomerNow schedules the next arrival and would be
        // turned away by the old number.
        m_newCustomerTimer = 0;
        createNewCustomerNow();
    });
}

void GenericServingViewController::createNewCustomerNow() {
    qzPrint("GenericServingViewController::createNewCustomerNow");
    // With at most 4 at once, 3 places and 2 types the limit is 2. Staying below it guarantees a
    // free place and an unused type, without which the two searches further down would not end. A
    // full stand schedules nobody; removeCustomerFromLocation takes that up again.
    if (std::ssize(m_customers) >=
        std::min({m_model.maxCustomersAtOnce, places, int(m_model.customerTypes.size())}))
        return;
    if (m_requestOrder.empty()) loadRequestIndices();
    GenericServingCustomerView* view = m_requestOrder.empty() ? nullptr : GenericServingCustomerView::read();
    if (!view) return;
    const int location = generateRandomFreeLocation();
    const int patience = drawSeconds(m_model.timeForCustomerLeaving);
    // Taken off the round only now that a view exists, so a failed read uses up no request.
    const size_t request = m_requestOrder.back();
    m_requestOrder.pop_back();
    qzPrint("the correct request id is: %d", int(request));
    const CustomerModel& type = chooseRandomCustomerType();
    qzPrint(
        "GenericServingView::creating a new customer at location: %d, with customer type:%d, requestIndex:%d",
        location, int(&type - m_model.customerTypes.data()), int(request));
    m_customers[location] = make<GenericServingCustomerViewController>(
        *this, *view, location, m_model.requests[request].first, type, patience);
    m_view->addCustomerViewAtLocation(view->getRootNode(), location);
    scheduleNewCustomer(m_model.timeForNewCustomer);
}

// Starts at a random place and steps on while it is taken. Stepping wraps at the smaller of the
// limit and the places: with a limit of 2 and place 2 taken, a draw of 2 moves to (2 + 1) % 2 = 1.
// Fewer customers than that limit are present, so a free place turns up.
int GenericServingViewController::generateRandomFreeLocation() const {
    int location = Random::below(places);
    while (m_customers.contains(location))
        location = (location + 1) % std::min(m_model.maxCustomersAtOnce, places);
    return location;
}

// Nobody stands there twice.
const CustomerModel& GenericServingViewController::chooseRandomCustomerType() const {
    // Types are told apart by their address in the model's list, so two entries with equal
    // pictures still count as two types.
    const std::vector<CustomerModel>& types = m_model.customerTypes;
    qzPrint("GenericServingViewController::chooseRandomCustomerType - choosing a random customer type");
    size_t type = size_t(Random::below(int(types.size())));
    qzPrint(
        "GenericServingViewController::chooseRandomCustomerType - maxCustomerIndex:%d customerType chosen:%d",
        int(types.size()), int(type));
    const auto isOfType = [&](const auto& present) {
        return &present.second->getCustomerType() == &types[type];
    };
    for (; std::ranges::any_of(m_customers, isOfType); type = (type + 1) % types.size())
        qzPrint(
            "GenericServingViewController::chooseRandomCustomerType - customerType:%d already in scene, "
            "increasing type by 1",
            int(type));
    qzPrint("GenericServingViewController::chooseRandomCustomerType - selected customerType:%d", int(type));
    return types[type];
}

void GenericServingViewController::removeCustomerFromLocation(int location) {
    qzPrint("GenericServingViewController::removing customer from location:%d", location);
    // The location must be occupied. The customer is taken out of the map before the test for an
    // empty stand, but its release is put off, since it may be the caller and still be running.
    releaseLater(m_customers.extract(location).mapped());
    m_customers.empty() ? handleNoCustomers() : scheduleNewCustomer(m_model.timeForNewCustomer);
}

// --- Dishes and money

void GenericServingViewController::handleDishDropped(const std::string& type, const Ingridients& ingridients,
                                                     const Node& dish) {
    qzPrint("Dish dropped somewhere on the screen");
    // A refusal plays the failure sound and the search goes on, as the dish may lie over another
    // place too. The maker gets one answer, either the removal or the return.
    for (const auto& [location, customer] : m_customers) {
        if (!m_view->isDroppedOverCustomer(dish, location) || !customer->getCustomerAcceptsDishes()) continue;
        if (customer->isMatchCustomerRequest(type, ingridients)) {
            customer->handleCustomerAcceptedDish(type);
            scope.playEffect("miniGames/serving/sounds/success.mp3");
            return m_maker->removeDishFromScene(type);
        }
        scope.playEffect("miniGames/serving/sounds/failure.mp3");
    }
    m_maker->returnDishToPlace();
}

void GenericServingViewController::getPaidForRequest(const Request& request, int mood, Point from) {
    // The whole order is paid at once. An order of 100 pays 110 at mood 0 and 100 at mood 2; the
    // fraction is cut off, so 15 at mood 0 pays 16.
    int price = 0;
    for (const auto& [type, item] : request) price += item.price;
    // In single precision: 100 pays 104 at mood 1.
    const float factor = mood == 0 ? 1.1f : mood == 1 ? 1.05f : 1;
    // m_money is raised before the view starts its animation, because checkIfReachedGoal reads it
    // when the bar has filled. If time runs out during the flight, the payment counts all the
    // same.
    setMoney(m_money + int(factor * float(price)));
    m_view->updateMoney(m_money, from);
}

void GenericServingViewController::setMoney(int money) {
    m_money = money;
    WUX::GameDataManager::sharedGameDataManager().scores().set("vodiradOdovScore", money);
}

// --- The end

void GenericServingViewController::checkIfReachedGoal() {
    if (m_money >= m_model.moneyGoal) onLevelEnded();
}

void GenericServingViewController::forceEnd(bool won) {
    // onLevelEnded decides by comparing m_money with the goal, so the outcome is forced through
    // that number. The stored score is not touched.
    m_money = won ? m_model.moneyGoal : 0;
    onLevelEnded();
}

void GenericServingViewController::onLevelEnded() {
    // The time limit, the goal and a forced end can each arrive here; the result of endLevel keeps
    // a later one from reporting the level again.
    if (!endLevel()) return;
    qzPrint("Level has ended!!!!");
    m_view->pauseGame();
    m_maker->pauseGame();
    for (const auto& [location, customer] : m_customers) customer->getView().onPause();
    reportLevel(m_money >= m_model.moneyGoal, m_model.level, "VodiradOdov");
}

}  // namespace VodiradOdov

void registerServingGame() {
    arcade::registerGame<VodiradOdov::GenericServingViewController>("hotDogServing",
                                                                    arcade::levelNames("vodiradOdov"));
}
