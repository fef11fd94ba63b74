#pragma once

#include <map>

#include "FeatureState.h"
#include "GameStructs.h"
#include "QzScene.h"

// Who wants what, what the child has in hand, the time and the score. It shows only the time: content follows
// its variables and notifications. A product is the index of the image that its variant shows.
class CServeItGameActionMgr : public WUX::FeatureState {
public:
    void start(QzObjectStructServeItGame& game, QzScene& scene);
    bool isStarted() const { return bool(m_game); }

    // --- Only once it is started
    void restart();  // the time and the score; open requests stay
    void stop();
    void gameTimerTick(const QzObject& label);
    void selectProduct(const QzObject& product);
    void showRequest(QzObject& requester);
    void serveRequest(QzObject& requester);
    void restartRequestTimer(QzObject& timer, bool fromZero);

private:
    void collectGamePlayers(const QzScene& scene);
    void resetCounters();

    stage::Weak<QzObjectStructServeItGame> m_game;
    std::vector<int> m_products;
    std::map<const QzObject*, int> m_requests;  // the product that each requester wants; 0: none
    double m_startTime = 0;                     // in seconds, also of a restart
    int m_selectedProduct = 0, m_timeLeft = 0, m_happyLevel = 0;
};
