#pragma once

#include "GameController.h"
#include "Model.h"

namespace catching {

class Playfield;

// The controller's part in both games: which shots come when, what a catch counts, and when the level ends.
class Rules : public arcade::GameController {
public:
    ~Rules() override;
    virtual const Model& model() const = 0;

    // --- For the playfield
    void startLevel();
    void onBallHit();
    void onBombHit();
    int getBallsHit() const { return m_ballsHit; }

protected:
    // The end of `build`: tries the items' scene files and plans the shots. False without a playfield.
    bool prepare(Playfield* playfield);
    // A gap before each shot, and one after the last.
    virtual std::vector<float> shootingTimes(int gaps) const = 0;
    virtual void shoot(bool isBomb) = 0;
    virtual void pauseOpponents() = 0;

private:
    void scheduleNextShot();
    void createShot();
    void narrate(const char* prefixKey, const char* trace);
    void onLevelEnded();

    stage::Weak<Playfield> m_playfield;
    std::vector<float> m_shootingTimes;
    size_t m_shotIndex = 0;
    int m_ballsLeft = 0, m_bombsLeft = 0, m_ballsHit = 0;
};

}  // namespace catching
