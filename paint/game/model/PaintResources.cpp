/*
 * Turns names below the game's folder into sprites, sounds, log events and positions for the paint
 * screens. Both sprite makers end in `grown`, which replaces a null picture by an empty sprite, so
 * their callers use the result unchecked. Positions and widths depend on whether the book is in
 * landscape.
 */
#include "PaintResources.h"

#include "Analytics.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "FeatureState.h"
#include "FrameCache.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "OwnPictures.h"
#include "QzScenes.h"

using stage::Sprite;

namespace tinsora {

namespace {
struct UnmutedSounds : WUX::FeatureState {};

Sprite* grown(Sprite* picture, const std::string& name) {
    if (!picture) return Sprite::create();
    growOwnPicture(*picture, name);
    return picture;
}

bool isLandscape() { return WUX::ConfigurationService::instance().isLandscape(); }
}  // namespace

std::string find(const std::string& name) { return WUX::CMService::lookForFile(file(name)); }

Sprite* sprite(const std::string& name) {
    // When the lookup finds nothing, the name below the folder is still tried directly.
    const std::string path = find(name);
    return grown(Sprite::create(path.empty() ? file(name) : path), path);
}

Sprite* spriteOfFrame(const std::string& sheet, const std::string& frame) {
    stage::Director::get().frames().addSheet(file(sheet));
    return grown(Sprite::createWithFrame(frame), file(sheet));
}

stage::Size bookPage() { return CQZActionsInterfaces::ms_pContentController->getScenes()->pageSize(); }

// The offset is taken from the window's middle in units of the usual page. In landscape at scale
// 1, {75, 50} lies 1024 * 25 / 100 = 256 points right of it.
stage::Point place(stage::Point percent, stage::Size page) {
    const stage::Point usual =
        (isLandscape() ? stage::Point{1024, 768} : stage::Point{768, 1024}) * ownPictureScale(page);
    return percentageToLocation({50, 50}) +
           stage::Point{usual.x * (percent.x - 50), usual.y * (percent.y - 50)} / 100;
}

void playUnmuted(const std::string& name) { WUX::pageState<UnmutedSounds>().scope.playEffect(sound(name)); }

float partOfWidth(float inLandscape, float upright) {
    return xPercentageToPoint(isLandscape() ? inLandscape : upright);
}

void logEvent(const std::string& event, const std::string& name, const std::string& value) {
    WUX::Analytics::logEvent(false, event, {{name, value}});
}

}  // namespace tinsora
