#pragma once

#include "DoctorController.h"

namespace DoctorGame {

// Tells which movements of a tool are strokes: the one that brings it onto another target than the last, and
// then each turn of its direction. It is never reset.
class RubbingHelperController {
public:
    // The message "rubbingSensitivity": stages, and strokes per stage. A value that isn't sent stays.
    void handleRubbingSensitivity(const Params& params);
    int64_t strokesNeeded() const { return int64_t(m_stagesCount) * m_rubsPerStage; }
    int64_t stageAt(int64_t strokes) const;  // 0 unless they are whole stages

    bool isRubbingTarget(CreativeStructInterface& creative, const Object& tool, const Object& target);
    Object firstRubbed(CreativeStructInterface& creative, const Object& tool, const ObjectList& targets) {
        return targets.first([&](const Object& target) { return isRubbingTarget(creative, tool, target); });
    }

private:
    int m_stagesCount = 4, m_rubsPerStage = 5;
    Object m_lastRubbedTarget;
    stage::Point m_lastRubPoint;
    bool m_goesLeft = false, m_goesDown = false;
};

}  // namespace DoctorGame
