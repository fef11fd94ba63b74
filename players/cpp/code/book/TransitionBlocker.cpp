/*
 * Builds a black layer from an opacity configured in percent and has it take touches.
 */
#include "TransitionBlocker.h"

#include "ConfigurationService.h"

TransitionBlocker* TransitionBlocker::create() {
    constexpr float usual = 80;
    float percent = WUX::ConfigurationService::instance().getFloat("BlockingViewOpacity", usual);
    // Written as a negation so that NaN falls back to 80 too.
    if (!(percent >= 0 && percent <= 100)) percent = usual;
    auto* blocker = stage::createPooled<TransitionBlocker>(
        stage::Color4{0, 0, 0, static_cast<uint8_t>(percent * 255 / 100)});
    blocker->setTouchPriority(1);
    blocker->setTouchEnabled(true);
    return blocker;
}
