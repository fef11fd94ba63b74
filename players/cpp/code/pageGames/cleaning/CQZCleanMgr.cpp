/*
 * Turns each move of a cleaning tool into progress on the one dirt under it. onTouchMoved finds
 * that dirt, lets its area type count crossings or time, applies the effect, and then either moves
 * the particle trail along or, when the dirt is done, removes the trail and announces it. The
 * progress lives in the dirt records, so tools that rub the same dirt share it. initData resets
 * those records, and until it does a clean dirt takes no further work.
 */
#include "CQZCleanMgr.h"

#include <algorithm>
#include <cmath>

#include "Actions.h"
#include "FindObjects.h"
#include "MiscCallBacks.h"
#include "ParticleSystem.h"
#include "PostNotification.h"
#include "Rounding.h"
#include "TouchAreas.h"
#include "Units.h"
#include "qzLog.h"

namespace {
using Dirt = QzObjectStructDirt;
using Tool = QzObjectStructCleanObject;
using stage::Node;
using stage::Point;

// Evaluated while compiling, which lets the names stand as case labels in the switches below.
consteval int effect(const char* name) { return valueOf(CEffectTypeEnumData, name); }

constexpr float secondsPerMove = 0.1f;  // however long it took
constexpr int trailTag = 87967, shrinkingTag = 87968;

void announce(const std::string& notification) {
    postNotification(notification);
    qzPrint("%s", notification.c_str());
}

// In the world: the dirt may lie on another layer.
Point cleaningPoint(const Tool& tool, const Node& node) {
    // The anchor is a fraction of the tool's size, mirrored when the picture is flipped: x 0.25 on
    // a flipped tool 200 wide gives 150.
    const auto [x, y] = tool.cleanAnchorPoint.getPos();
    const stage::Size size = node.contentSize();
    return node.toWorld(
        {size.width * (tool.flipX.getBool() ? 1 - x : x), size.height * (tool.flipY.getBool() ? 1 - y : y)});
}

bool covers(const Dirt& dirt, Point world) {
    const Point point = dirt.getEngineNode()->parentToWorld().inverted() * world;
    if (CCreativeStructHelper::isTouchAreaDefined(dirt)) return pointInPolygon(point, touchCorners(dirt));
    return hasTouchArea(dirt) ? isInTouchArea(dirt, point)
                              : dirt.getEngineNode()->boundingBox().contains(point);
}

// --- The trail of particles behind the tool, among the children of its layer

stage::ParticleSystem* trailIn(const Node& layer) {
    return dynamic_cast<stage::ParticleSystem*>(layer.childByTag(trailTag));
}

// One trail serves the whole layer: it is found by its tag, moved along and restarted if it had
// stopped. When no particles can be made, the cleaning goes on without them.
void handleParticle(const Tool& tool, Node& layer, Point point) {
    if (!trailIn(layer))
        if (Node* made =
                MiscCallBacks::addParticles(tool.touchMoveParticle.getString(), &tool, &layer, 100, point))
            made->setTag(trailTag);
    stage::ParticleSystem* trail = trailIn(layer);
    if (!trail) return;
    trail->setPosition(point);
    if (!trail->isActive()) trail->reset();
}

// --- One move

struct Hit {
    Dirt* dirt = nullptr;
    size_t group = 0;
    bool entered = false;  // with this move
};

// The first one counts; the tool has left all others.
Hit findDirtyObjectInPoint(const Tool& tool, const Node& layer, Point world) {
    Hit hit;
    for (size_t group = 0; group < tool.dirtGroups.size(); ++group)
        for (const auto& dirt : tool.dirtGroups[group]) {
            if (!dirt || !dirt->getEngineNode() || !dirt->getEngineNode()->visible()) continue;
            // The search goes on after a hit, because the other dirt must still lose its
            // toolInside flag; otherwise coming back to it would not count as a new crossing.
            if (!hit.dirt && covers(*dirt.get(), world))
                hit = {dirt.get(), group, !std::exchange(dirt->toolInside, true)};
            else if (std::exchange(dirt->toolInside, false) && trailIn(layer))
                trailIn(layer)->stop();
        }
    return hit;
}

// A total of 0 or less counts as done, which also keeps the callers from dividing by it. With a
// cleanPercentage of 75, 3 of 4 crossings are enough.
bool isCleanEnough(const Dirt& dirt, float done, float total) {
    return total <= 0 || done / total * 100 >= dirt.cleanPercentage.getFloat();
}

// The images share the work equally.
void showNextImageIfDue(const Dirt& dirt, float done, float step, float total) {
    const int images = int(dirt.image.getStringListSize());
    // With 3 images and 6 crossings each image lasts for 2: the second crossing goes from 0.5 to 1
    // and asks for the next image. The index check stops at the last one.
    const float each = total / float(images);
    if (std::trunc(done / each) < std::trunc((done + step) / each) &&
        dirt.activeImageIndex.getInt() + 1 < images)
        postNotification(dirt.replaceSpriteNotification);
}

void sendProgressNotification(Dirt& dirt, float done, float total) {
    // Rounds down to tens: 3 of 8 is 37.5 percent and gives 30. Steps may be skipped, and 0 is not
    // sent because bestProgressStep starts there.
    const int step = int(done / total * 100) / 10 * 10;
    if (step <= dirt.bestProgressStep) return;
    dirt.bestProgressStep = step;
    announce("dirtProgress_" + dirt.id.getString() + "_" + std::to_string(step));
}

// What would be left of it after one more part of the work. Nothing can't be touched again.
float shrunk(const Dirt& dirt, float part) {
    // The part is taken from the scale in the record, not from what is left: at 0.8 with 4
    // crossings, each takes 0.2.
    const float left = dirt.getEngineNode()->scale() - dirt.scale.getFloat() * part;
    return left > 0.001f ? left : 0;
}

// These two answer whether the dirt is gone, or was clean enough before the move.
bool handleCrossAreaType(Dirt& dirt, bool entered) {
    const int crosses = dirt.crossCount.getInt();
    const float done = float(dirt.crossesCounted), total = float(crosses);
    // Asked before entered, so the move after the last needed crossing finishes the dirt even when
    // the tool has stayed inside.
    if (isCleanEnough(dirt, done, total)) return true;
    if (!entered) return false;
    Node& node = *dirt.getEngineNode();
    bool isGone = false;
    switch (dirt.effectType.getEnum()) {
        case effect("fade"):
            // This divides whole numbers: 4 crossings take 63 each, and the 3 left over go in
            // hideDirtyObject.
            node.setOpacity(uint8_t(std::max(node.opacity() - 255 / crosses, 0)));
            break;
        case effect("replaceSprite"):
            showNextImageIfDue(dirt, done, 1, total);
            break;
        case effect("scaleDown"):
            const float left = shrunk(dirt, 1 / total);
            isGone = left == 0;
            node.stopByTag(shrinkingTag);
            node.run(stage::ScaleTo::create(0.2, left, left * roundingOfHeight(dirt)), shrinkingTag);
    }
    sendProgressNotification(dirt, done, total);
    ++dirt.crossesCounted;
    return isGone;
}

bool handleDragInsideAreaType(Dirt& dirt) {
    // Time is counted in moves, not measured: a duration of 2 seconds takes about 20 moves.
    const float done = dirt.dragTime, total = dirt.dragInsideDuration.getFloat();
    if (isCleanEnough(dirt, done, total)) return true;
    Node& node = *dirt.getEngineNode();
    bool isGone = false;
    switch (dirt.effectType.getEnum()) {
        case effect("fade"):
            node.setOpacity(uint8_t(255 - int(done * 255 / total)));
            break;
        case effect("replaceSprite"):
            showNextImageIfDue(dirt, done, secondsPerMove, total);
            break;
        case effect("scaleDown"):
            const float left = shrunk(dirt, secondsPerMove / total);
            node.setScale(left, left * roundingOfHeight(dirt));
            isGone = node.scale() == 0;
    }
    sendProgressNotification(dirt, done, total);
    dirt.dragTime += secondsPerMove;
    return isGone;
}

void hideDirtyObject(const Dirt& dirt) {
    Node& node = *dirt.getEngineNode();
    switch (dirt.effectType.getEnum()) {
        case effect("fade"):
            return node.setOpacity(0);
        case effect("replaceSprite"):
            return postNotification(dirt.replaceToLastSpriteNotification);
        case effect("scaleDown"):
            // A shrinking that is still under way would otherwise set the scale again after this.
            node.stopByTag(shrinkingTag);
            return node.setScale(0);
    }
}

void sendCleanCompleteNotification(const Tool& tool, const Hit& hit) {
    hideDirtyObject(*hit.dirt);
    // Set before the group is looked through, so that this dirt counts too. Dirt that no longer
    // exists counts as clean.
    hit.dirt->isClean = true;
    const std::string ofTool = tool.id.atDefault() ? "" : tool.id.getString() + "_";
    const bool wasLast = std::ranges::all_of(tool.dirtGroups[hit.group],
                                             [](const auto& dirt) { return !dirt || dirt->isClean; });
    announce("dirtClean_" + hit.dirt->id.getString());
    if (wasLast) announce("dirtGroupClean_" + ofTool + std::to_string(hit.group));
}
}  // namespace

void CQZCleanMgr::initData(const Tool& tool) {
    for (const auto& group : tool.dirtGroups)
        for (const auto& dirt : group) {
            if (!dirt) continue;
            // Only the counts and flags start again; opacity, scale and image stay as they are.
            dirt->crossesCounted = dirt->bestProgressStep = 0;
            dirt->dragTime = 0;
            dirt->toolInside = dirt->isClean = false;
        }
}

void CQZCleanMgr::onTouchMoved(const Tool& tool) {
    const Node* node = tool.getEngineNode();
    if (!node || !node->parent()) return;
    Node& layer = *node->parent();
    const Point world = cleaningPoint(tool, *node);
    // Has to run even when nothing is hit, since it also clears toolInside on the dirt that the
    // tool has left.
    const Hit hit = findDirtyObjectInPoint(tool, layer, world);
    if (!hit.dirt || hit.dirt->isClean) return;

    const int area = hit.dirt->activeAreaType.getEnum();
    if (area == -1) return qzLog(6, "QZ", "Active area is not defined, we should never get here !");
    const bool isCrossed = area == valueOf(CActiveAreaTypeEnumData, "cross");
    if (isCrossed ? handleCrossAreaType(*hit.dirt, hit.entered) : handleDragInsideAreaType(*hit.dirt)) {
        if (Node* trail = trailIn(layer)) trail->removeFromParent();
        sendCleanCompleteNotification(tool, hit);
    } else {
        handleParticle(tool, layer, layer.toNode(world));
    }
}
