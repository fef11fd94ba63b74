/*
 * Runs the rules of a serving game: requesters get random wishes, the child selects a product and
 * serves it, and a level rises or falls until the goal is reached or the time is up. The manager
 * draws little itself; it sets variables and then posts notifications, on which the page reacts.
 * start() has to come first, because it sets the game that the other methods read and collects
 * products and requesters. After that a round goes from showRequest through selectProduct to
 * serveRequest, while gameTimerTick counts down on its own.
 */
#include "CServeItGameActionMgr.h"

#include <algorithm>

#include "Actions.h"
#include "CMService.h"
#include "CServeItGameHelper.h"
#include "CVarsContainer.h"
#include "Clock.h"
#include "Director.h"
#include "FindObjects.h"
#include "Label.h"
#include "PictureStructs.h"
#include "PostNotification.h"
#include "QzTimer.h"
#include "Random.h"
#include "Sprite.h"
#include "TextureCache.h"
#include "qzLog.h"

namespace {
// --- Variables, and the notifications that tell of their change
constexpr const char* productSelected = "productSelected";
constexpr const char* productInHand = "serveImage";
constexpr const char* productInHandChanged = "setServeImage";
constexpr const char* wishOf = "requestImage_";          // before the requester's id
constexpr const char* wishChanged = ".setRequestImage";  // behind it
constexpr int servedRight = -1, servedWrong = -2;        // in place of a wish

void setNumber(const std::string& variable, int value) { WUX::variables().setVar(variable, float(value)); }

// The answer 0 stands for "no product", for objects that are no variant as well as for a variant
// at index 0.
int productOf(const QzObject& object) {
    const auto* variant = dynamic_cast<const QzObjectStructVariant*>(&object);
    return variant ? variant->getVariantImageIndex() : 0;
}

// Its images come in blocks, one for each location, with as many as there are requesters.
void changeLooks(QzObject& requester, size_t requesters) {
    // The clamp keeps the conversion to int within range, whatever the variable holds.
    const int location = int(std::clamp(WUX::variables().getFloatVar("currentLocation"), -1e3f, 1e3f));
    // With 3 requesters and location 2 the index is 6, 7 or 8.
    const int index = stage::Random::below(int(requesters)) + int(requesters) * location;
    const std::string path = WUX::CMService::lookForFile(requester.image.getStringSafely(size_t(index)));
    auto* sprite = dynamic_cast<stage::Sprite*>(requester.getEngineNode());
    // If there is no sprite or no file, the old look stays, and activeImageIndex with it.
    if (!sprite || path.empty()) return;
    sprite->setTexture(stage::Director::get().textures().add(path));
    sprite->setVisible(true);
    requester.activeImageIndex.setInt(index);
}
}  // namespace

void CServeItGameActionMgr::start(QzObjectStructServeItGame& game, QzScene& scene) {
    // Has to be set first, as the next two calls read it.
    m_game = &game;
    resetCounters();
    collectGamePlayers(scene);
    const bool isAgain = CServeItGameHelper::buildGameArtifacts(game, scene);
    // If the game was already built, its clock is reset before it is started.
    if (isAgain) postNotification(serveIt::restartClock);
    postNotification(serveIt::startClock);
}

void CServeItGameActionMgr::collectGamePlayers(const QzScene& scene) {
    const auto eachOf = [&](const CBaseStringList& ids, const auto& take) {
        for (const std::string& id : ids.getStringList())
            for (const QzObject* object : CCreativeStructHelper::getObjectsByQzId({id}, &scene))
                take(*object);
    };
    m_products.clear();
    eachOf(m_game->productsIdList, [&](const QzObject& object) {
        // The same product on two objects is listed twice and so is wished for twice as often.
        if (const int product = productOf(object)) m_products.push_back(product);
    });
    m_requests.clear();
    // A wish of 0 means that the requester wants nothing at present.
    eachOf(m_game->requestersIdList, [&](const QzObject& object) { m_requests[&object] = 0; });
    if (m_products.empty() || m_requests.empty())
        qzLog(6, "QZ",
              "serveItGame needs a requester and a product, which is a variant with an index above 0");
}

void CServeItGameActionMgr::resetCounters() {
    m_happyLevel = 0;
    m_timeLeft = m_game->gameTime.getInt();
    m_startTime = stage::Clock::monotonic();
}

// Only level, time and clock begin anew; the wishes stay as they are.
void CServeItGameActionMgr::restart() {
    resetCounters();
    postNotification(serveIt::restartClock);
}

void CServeItGameActionMgr::stop() { postNotification(serveIt::stopClock); }

void CServeItGameActionMgr::gameTimerTick(const QzObject& label) {
    // Only the label counts, so other objects that get the tick do not make the time run faster.
    // At 0 further ticks are ignored, which is why the end is posted only once.
    if (label.type.getEnum() != valueOf(CObjectsTypeEnumData, "lable") || m_timeLeft <= 0) return;
    if (stage::Clock::monotonic() - m_startTime < 0.5) return;  // of the game before, told a little later
    --m_timeLeft;
    // The time also runs down when the label has no node to show it.
    if (auto* node = dynamic_cast<stage::Label*>(label.getEngineNode()))
        node->setText(std::to_string(m_timeLeft));
    if (m_timeLeft == 0) postNotification("serveItTimerExpended");
}

void CServeItGameActionMgr::selectProduct(const QzObject& product) {
    const int index = productOf(product);
    if (index == 0) return;
    m_selectedProduct = index;
    // The variable is set before the notice, as listeners read it when the notice comes.
    setNumber(productInHand, index);
    postNotification(productInHandChanged);
    setNumber(productSelected, 1);
}

void CServeItGameActionMgr::showRequest(QzObject& requester) {
    // Both lists are needed: a random pick below 0 makes no sense, and there would be no product
    // to wish for.
    if (m_requests.empty() || m_products.empty()) return;
    changeLooks(requester, m_requests.size());
    const int wish = m_requests[&requester] =
        m_products[size_t(stage::Random::below(int(m_products.size())))];
    const std::string id = requester.id.getString();
    // The wish is published under the requester's id, so each requester needs an id of its own.
    setNumber(wishOf + id, wish);
    postNotification(id + wishChanged, &requester);
}

// The selected product stays selected.
void CServeItGameActionMgr::serveRequest(QzObject& requester) {
    stage::Node* node = requester.getEngineNode();
    // The wish is taken away as it is read, so a second touch before the next wish has no effect.
    // Without a node it is left in place.
    const int wish = node ? std::exchange(m_requests[&requester], 0) : 0;
    if (wish == 0) return;
    const bool isRight = wish == m_selectedProduct;
    const int goal = m_game->numberOfRequests.getInt();
    // The level stays between 0 and the goal. With a goal of 5, a wrong product at 0 changes
    // nothing, the right one at 4 wins, and another right one at 5 does not win again.
    const bool moves = isRight ? m_happyLevel < goal : m_happyLevel > 0;
    if (moves) m_happyLevel += isRight ? 1 : -1;
    const bool isWon = moves && isRight && m_happyLevel == goal;

    const std::string id = requester.id.getString();
    setNumber(productSelected, 0);
    // The sign tells the result: products have other numbers than these two, so the picture can
    // show right or wrong in place of the wish.
    setNumber(wishOf + id, isRight ? servedRight : servedWrong);
    setNumber(productInHand, 0);
    // The sender is held weakly because the calls run later, as part of the node's actions.
    const auto post = [sender = stage::Weak<QzObject>(&requester)](const std::string& name) {
        return stage::Call::create([=] { postNotification(name, sender.get()); });
    };
    // The variables are set by now, so each notice finds the new values. The half second leaves
    // the result visible before the request is over; a win is told without that pause.
    node->run(stage::Sequence::create(
        moves ? post(isRight ? serveIt::meterUp : serveIt::meterDown) : nullptr, post(id + wishChanged),
        post(productInHandChanged), isWon ? nullptr : stage::Delay::create(0.5),
        post(isWon ? "serveItGame.gameOverSuccess" : id + serveIt::requestIsOver)));
}

void CServeItGameActionMgr::restartRequestTimer(QzObject& object, bool fromZero) {
    auto* timer = dynamic_cast<QzTimer*>(&object);
    if (!timer) return;
    // Whole seconds from 0 up to one below requestMaxDelay, so that the requesters do not all act
    // at once.
    timer->totalDuration.setFloat(float(stage::Random::below(m_game->requestMaxDelay.getInt())));
    // Stopped first, so that the timer begins again with the new duration; fromZero then chooses
    // between its restart and its start notice.
    postNotification(timer->stopNotificationId.getString(), timer);
    postNotification((fromZero ? timer->restartNotificationId : timer->startNotificationId).getString(),
                     timer);
}
