/*
 * Fills the model of a catching game from its configuration. Files and ball scales come from the
 * root and hold for all levels, while times, goals, ranges and target areas come from the entry
 * that findLevel() picks.
 */
#include "Model.h"

namespace catching {

using namespace arcade;

std::string firstFileOf(const Dictionary& root, const char* list) {
    // A missing file shows as an empty name, so an empty list is no error here.
    const std::vector<std::string> files = textsOf(root.arrayForKey(list));
    return files.empty() ? "" : files[0];
}

const Dictionary* Model::load(const Dictionary& root, const ExternalLayerConfig& config) {
    const Dictionary* own = findLevel(root.arrayForKey("levels"), config, level);
    // Leaves before any setting below is assigned, so the caller must check for null.
    if (!own) return nullptr;
    ballSceneFile = firstFileOf(root, "ballsZvbiFiles");
    bombSceneFile = firstFileOf(root, "bombsZvbiFiles");
    ballStartScale = root.floatForKey("ballStartScale");
    ballEndScale = root.floatForKey("ballEndScale");

    levelTime = own->intForKey("levelTime");
    levelGoal = own->intForKey("levelGoal");
    shootingVariance = own->intForKey("shootingVariance");
    // Ranges are stored with the lower limit first.
    ballsToShoot = {own->intForKey("minBallsToShoot"), own->intForKey("maxBallsToShoot")};
    bombsToShoot = {own->intForKey("minBombsToShoot"), own->intForKey("maxBombsToShoot")};
    // The keys speak of speed, but the numbers go unconverted into seconds of flight.
    flightSeconds = {own->floatForKey("minBallSpeed"), own->floatForKey("maxBallSpeed")};
    jumpHeight = own->intForKey("jumpHeight");
    targetOriginX = own->intForKey("targetOriginX");
    targetWidth = own->intForKey("targetWidth");
    const Dictionary& area = dictionaryIn(*own, "ballAfterSuccessPosition");
    ballAfterSuccessTargetArea = {float(area.intForKey("originX")), float(area.intForKey("originY")),
                                  float(area.intForKey("width")), float(area.intForKey("height"))};
    return own;
}

}  // namespace catching
