#pragma once

#include "GameController.h"
#include "Model.h"

namespace eating {

class Table;

enum PlayerType { player, opponent };

// The rules of both contests. How the opponent goes about an item is left to each.
class Contest : public arcade::GameController {
public:
    const Model& model() const { return m_model; }
    const ItemType& itemType(PlayerType side) const { return m_model.itemTypes[m_eaters[side].itemType]; }
    void playResource(const std::string& name) { scope.playEffect(m_model.resource(name)); }

    virtual void startLevel();  // when the count-down is over
    void handleItemOnPlateTouched();
    void levelFinished();

protected:
    virtual Table& table() const = 0;
    virtual void setOpponentToNormalMode() = 0;   // before each of its items
    virtual int finishPlayerItem() { return 1; }  // answers what it counts
    virtual void stopOpponent() {}                // beyond what its timers and the table do
    virtual void logLevel(bool won, int stars) const = 0;

    void setItemType(PlayerType side);
    float timeForOpponentItem() const {
        return m_model.getTimeForOpponentActionOnItem(m_eaters[opponent].finished);
    }
    // The sound plays `round(seconds / its length)` times; once when it has no length.
    void startChewing(float seconds, float (*round)(float));
    void stopChewing();
    void finishOpponentItem();

    Model m_model;

private:
    void narrate(const char* resourcePrefix, const char* trace);  // one of three voices

    struct Eater {
        size_t itemType = 0;
        int finished = 0;
    } m_eaters[2];
    int m_bitesTaken = 0, m_chewingSound = 0;
};

}  // namespace eating
