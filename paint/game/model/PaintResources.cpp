#include "PaintResources.h"

#include "Analytics.h"
#include "CMService.h"
#include "ConfigurationService.h"
#include "FeatureState.h"
#include "GameHelpers.h"

using stage::Sprite;

namespace tinsora {

namespace {
struct UnmutedSounds : WUX::FeatureState {};

Sprite* orEmpty(Sprite* picture) { return picture ? picture : Sprite::create(); }
}  // namespace

std::string find(const std::string& name) { return WUX::CMService::lookForFile(file(name)); }

Sprite* sprite(const std::string& name) { return orEmpty(Sprite::create(file(name))); }
Sprite* spriteOfFrame(const std::string& frame) { return orEmpty(Sprite::createWithFrame(frame)); }

void playUnmuted(const std::string& name) { WUX::pageState<UnmutedSounds>().scope.playEffect(sound(name)); }

float partOfWidth(float inLandscape, float upright) {
    return xPercentageToPoint(WUX::ConfigurationService::instance().isLandscape() ? inLandscape : upright);
}

void logEvent(const std::string& event, const std::string& name, const std::string& value) {
    WUX::Analytics::logEvent(false, event, {{name, value}});
}

}  // namespace tinsora
