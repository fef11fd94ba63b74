#pragma once

#include "RubbingHelperController.h"
#include "TargetGroupController.h"

namespace DoctorGame {

// Adds targets that are rubbed where they are to a TargetGroupController. Each needs the strokes that
// "rubbingSensitivity" asked for when it was activated. Every stroke reports "enter" and the last one
// "visit"; the stages between count down.
template <class Base>
class RubbedTargets : public Base {
protected:
    RubbedTargets(const ControllerContext& context, typename Base::Unknown unknown) : Base(context, unknown) {
        this->takeTouchMessages();
        this->onMessage("rubbingSensitivity",
                        [this](const Params& params) { m_rubbing.handleRubbingSensitivity(params); });
        this->setIsCured(true);
        this->setCompletionState(Base::unused);
    }

    void addTarget(const Object& target) {
        m_activeTargets.add(target);
        m_targetsLife[target] = m_rubbing.strokesNeeded();
        this->setIsCured(false);
    }

    virtual void reportStage(const Object& target, const std::string& stage) = 0;

    // For any movement of the tool. True when it was the last stroke on a target.
    bool finishesTarget() {
        const Object target = m_rubbing.firstRubbed(this->m_creative, this->m_tool, m_activeTargets);
        if (!target) return false;
        const int64_t life = --m_targetsLife[target];
        this->report(target, "enter");
        if (life > 0) {
            if (const int64_t stage = m_rubbing.stageAt(life)) reportStage(target, std::to_string(stage));
            return false;
        }
        this->postAndTell(target, "visit");
        this->postAbout(target, "visit");
        this->removeGroupFromList(this->m_currentGroup);
        this->strikeOff(m_activeTargets, target);
        return true;
    }

    ObjectList m_activeTargets;

private:
    RubbingHelperController m_rubbing;
    ObjectMap<int64_t> m_targetsLife;
};

}  // namespace DoctorGame
