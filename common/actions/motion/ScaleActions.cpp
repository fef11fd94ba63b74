/*
 * Builds the actions that resize and turn nodes. For the scale actions an authored factor first
 * passes through scales(), which adapts it to the window for objects, and where a final scale is
 * set also through rounded(), which corrects the height. The two actions that fit a node into a
 * given size can't be worked out in advance, so they wrap their work in a Call and measure the
 * node when that runs. Breathing puts together its own eased sequence from the object's resting
 * scale.
 */
#include <cmath>

#include "Actions.h"
#include "AuthorMessage.h"
#include "CActionsFactory.h"
#include "GameHelpers.h"
#include "MotionStructs.h"
#include "Rounding.h"
#include "ScaleStructs.h"
#include "Units.h"
#include "qzLog.h"

// Growing, shrinking and turning. Objects grow with the window; layers and scenes take scales as they are.

using stage::Node;
using stage::Point;

namespace {

Point scales(const ActionInfo& info, float x, float y) {
    return info.onObject() ? Point{Qz2Engine::scaleX(x), Qz2Engine::scaleY(y)} : Point{x, y};
}

// With preserveAspectRatio the width decides: if the window turns the factor into 2 across and 3
// upright, both become 2.
Point scales(const ActionInfo& info, float both) {
    Point result = scales(info, both, both);
    if (info.pQzObject->preserveAspectRatio.getBool()) result.y = result.x;
    return result;
}

// Of what keeps its proportions, also where the page is stretched.
Point rounded(const ActionInfo& info, Point scale) {
    // Only the height is corrected: with a rounding of 1.1 a scale of {2, 2} becomes {2, 2.2}.
    return info.onObject() ? Point{scale.x, scale.y * roundingOfHeight(*info.pQzObject.get())} : scale;
}

stage::Action* CQZScaleToAction(const QzActionStructScale& data, const ActionInfo& info) {
    float seconds = data.actionDuration.getFloat();
    const float to = data.scaleTo.getFloat();
    if (data.resumeFromStoppedState.getBool()) {
        const Node* node = info.pQzObject->getEngineNode();
        // For a group on a layer it is the parent of the object's node whose scale is measured.
        if (node && info.onLayer()) node = node->parent();
        // The remaining time is worked out from a single scale, so the node must have its proper
        // proportions, within 0.001. With a rounding of 1.1 and a width scale of 2, the height
        // scale has to be 2.2. Otherwise, or without a node, no action is made.
        if (!node || std::abs(rounded(info, {1, 1}).y * node->scaleX() - node->scaleY()) > 0.001f)
            return nullptr;
        const float way = to - data.scaleFrom.getFloat();
        // The full duration is shortened to the part of the way still ahead. From 1 to 3 in 4
        // seconds, with the node at 2.5, leaves 0.5 / 2 of the time, which is 1 second. Equal ends
        // would divide by zero and take no time instead.
        seconds *= way == 0 ? 0 : (to - node->scale()) / way;  // what is left of it
    }
    const Point scale = rounded(info, scales(info, to));
    return stage::ScaleTo::create(seconds, scale.x, scale.y);
}

stage::Action* CQZScaleByAction(const QzActionStructScaleBy& data, const ActionInfo& info) {
    // A given scaleBy wins and the factors for single axes are ignored. They count only while
    // scaleBy is at its default, and then preserveAspectRatio has no say.
    const Point factor = data.scaleBy.atDefault()
                             ? scales(info, data.scaleXBy.getFloat(), data.scaleYBy.getFloat())
                             : scales(info, data.scaleBy.getFloat());
    return stage::ScaleBy::create(data.actionDuration.getFloat(), factor.x, factor.y);
}

// Both axes are authored separately, so preserveAspectRatio isn't consulted; the height is still
// corrected by rounded().
stage::Action* CQZScaleXy(const QzActionStructScaleXy& data, const ActionInfo& info) {
    const Point scale = rounded(info, scales(info, data.scaleX.getFloat(), data.scaleY.getFloat()));
    return stage::ScaleTo::create(data.actionDuration.getFloat(), scale.x, scale.y);
}

// The scale at which the node's box has this size. What has no size keeps its scale.
Point fitting(const Node& node, Point percentages) {
    const stage::Size size = node.boundingBox().size();
    const Point wanted = percentageToLocation(percentages);
    // The box already includes the present scale, so the ratio is multiplied by it: a box 200 wide
    // at scale 0.5 that should be 100 wide needs 100 / 200 * 0.5 = 0.25. The check for a size
    // above 0 prevents a division by zero.
    return {size.width > 0 ? wanted.x / size.width * node.scaleX() : node.scaleX(),
            size.height > 0 ? wanted.y / size.height * node.scaleY() : node.scaleY()};
}

stage::Action* CQZScaleToFit(const QzActionStructScaleToFit& data, const ActionInfo&) {
    const Point size{data.actionWidth.getFloat(), data.actionHeigth.getFloat()};
    // The node is measured when the Call runs, not when the group is built. The growth is then
    // started on the node as a separate action.
    return stage::Call::create([size, seconds = data.actionDuration.getFloat()](Node* node) {
        qzPrint("CQZScaleToFit::update changing to %f", 1.0);
        const Point before{node->scaleX(), node->scaleY()};
        // Measuring at scale 1 lets a node that is hidden at scale 0 grow too; its box would be
        // empty and fitting() would leave it at 0.
        node->setScale(1);
        const Point scale = fitting(*node, size);
        // Put back before the action starts, so that the growth begins at the size the node had.
        node->setScale(before.x, before.y);
        node->run(stage::ScaleTo::create(seconds, scale.x, scale.y));
    });
}

// Unlike CQZScaleToFit, this measures at the present scale and sets the result at once, so a node
// at scale 0 stays there.
stage::Action* CQZAdjustImage(const QzActionStructWidthHeigth& data, const ActionInfo&) {
    const Point size{data.actionWidth.getFloat(), data.actionHeigth.getFloat()};
    return stage::Call::create([size](Node* node) {
        qzPrint("CQZAdjustImage::update changing to %f", 1.0);
        const Point scale = fitting(*node, size);
        node->setScale(scale.x, scale.y);
    });
}

template <class Rotate>
stage::Action* rotate(const QzActionStructRotate& data, const ActionInfo&) {
    return Rotate::create(data.actionDuration.getFloat(), data.actionRotateAngle.getFloat());
}

// The base is angle 0; nothing is read from the object.
stage::Action* CQZRotateToBaseAction(const QzActionStructEaseDuration& data, const ActionInfo&) {
    return stage::RotateTo::create(data.actionDuration.getFloat(), 0);
}

// Out and back again in the time after which the group repeats. An axis that isn't given stays.
stage::Action* CQZBreathe(const QzActionStructBreathe& data, const ActionInfo& info) {
    if (!info.onObject()) {
        authorMessage("Applying qzAction=\"blink\" on Layer or Scene is NOT ALLOWED", "Not allowed");
        return nullptr;
    }
    // A scale of -1 stands for one that isn't given. The resting scale takes the object's value
    // for the axis first, then its common scale.
    const auto given = [](const CBaseFloat& scale, float otherwise) {
        return scale.getFloat() == -1 ? otherwise : scale.getFloat();
    };
    const QzObject& object = *info.pQzObject.get();
    const float restX = given(object.scaleX, object.scale.getFloat());
    const float restY = given(object.scaleY, object.scale.getFloat());
    // A group that repeats every 3 seconds breathes out for 1.5 and back for 1.5. Without a group
    // both halves take no time.
    const float half = info.pQzActionsGroup ? info.pQzActionsGroup->autoActionRunEvery.getFloat() / 2 : 0;
    const auto breath = [&](float x, float y) {
        return stage::Ease::create(stage::ScaleTo::create(half, x, y * roundingOfHeight(object)),
                                   stage::Ease::inOut, data.actionEaseRate.getFloat());
    };
    return stage::Sequence::create(
        breath(Qz2Engine::scaleX(given(data.scaleX, restX)), Qz2Engine::scaleY(given(data.scaleY, restY))),
        breath(Qz2Engine::scaleX(restX), Qz2Engine::scaleX(restY)));
}

}  // namespace

void registerScaleActions(CActionsFactory& actions) {
    actions.addEased("scale", CQZScaleToAction);
    actions.addEased("scaleBy", CQZScaleByAction);
    actions.addEased("scaleXy", CQZScaleXy);
    actions.addEased("scaleToFit", CQZScaleToFit);
    actions.add("adjustImage", CQZAdjustImage);
    actions.addEased("rotate", rotate<stage::RotateBy>);
    actions.addEased("rotateTo", rotate<stage::RotateTo>);
    actions.addEased("rotateToBase", CQZRotateToBaseAction);
    // Registered without easing because each half of the breath already has its own.
    actions.add("breathe", CQZBreathe);
}
