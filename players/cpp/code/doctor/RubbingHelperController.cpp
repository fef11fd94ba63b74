/*
 * Counts out strokes for rubbing tools by comparing the touch point with the one remembered from
 * the last sufficient movement.
 */
#include "RubbingHelperController.h"

#include <cmath>

#include "GameHelpers.h"

namespace DoctorGame {

void RubbingHelperController::handleRubbingSensitivity(const Params& params) {
    if (params.size() > 0) m_stagesCount = intParam(params, 0);
    if (params.size() > 1) m_rubsPerStage = intParam(params, 1);
}

// With 5 strokes per stage, 10 strokes give stage 2 and 12 give 0. The test for zero comes first
// to avoid a division by it.
int64_t RubbingHelperController::stageAt(int64_t strokes) const {
    return m_rubsPerStage != 0 && strokes % m_rubsPerStage == 0 ? strokes / m_rubsPerStage : 0;
}

bool RubbingHelperController::isRubbingTarget(CreativeStructInterface& creative, const Object& tool,
                                              const Object& target) {
    if (!tool || !target || !creative.checkCollision(tool.get(), target.get(), false)) return false;
    const stage::Point touch = creative.getTouchPoint(tool.get());
    // Arriving counts at once, but the old directions stay and the next movement is compared with
    // them.
    if (!same(target, m_lastRubbedTarget)) {
        m_lastRubbedTarget = target;
        m_lastRubPoint = touch;
        return true;
    }
    // Smaller movements add up.
    constexpr float leastPercent = 3;
    const stage::Point way = touch - m_lastRubPoint;
    if (std::abs(way.x) < xPercentageToPoint(leastPercent) &&
        std::abs(way.y) < yPercentageToPoint(leastPercent))
        return false;
    // A change on either axis is enough: right and then left is a turn, two movements to the right
    // at the same height are not.
    const bool turns = (way.x < 0) != m_goesLeft || (way.y < 0) != m_goesDown;
    m_goesLeft = way.x < 0;
    m_goesDown = way.y < 0;
    m_lastRubPoint = touch;
    return turns;
}

}  // namespace DoctorGame
