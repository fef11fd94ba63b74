/*
 * Lets behaviours read and move the node behind a target without knowing its kind. Positions go in
 * and out as percentages, which are converted to and from the locations that nodes use; bounding
 * boxes and world conversions stay in plain coordinates. A target may have no node yet or any
 * more, so methods fetch it at each call and fall back to null, 0, false or no action. Methods
 * about images and action groups have just a placeholder here, which asserts.
 */
#include "BehaviorTarget.h"

#include "Alerts.h"
#include "CQZActionsInterfaces.h"
#include "CurrentPage.h"
#include "GameHelpers.h"
#include "IBehaviorManager.h"
#include "IGraphicInteface.h"
#include "Motions.h"
#include "Node.h"
#include "ObjectRegistry.h"
#include "QzObject.h"
#include "Rounding.h"
#include "qzLog.h"

namespace {
// The second argument is the rest of the log line, written when there is no node. Callers need
// only test the result for null.
stage::Node* nodeOf(const BehaviorTarget& target, const char* otherwise) {
    stage::Node* node = target.getEngineNode();
    if (!node) qzPrint("BehaviorTarget::%s", otherwise);
    return node;
}

// A node's position is given in its parent's space, so without a parent it can't be converted to
// the world or to another layer.
stage::Node* placedNodeOf(const BehaviorTarget& target, const char* otherwise) {
    stage::Node* node = target.getEngineNode();
    if (node && node->parent()) return node;
    qzPrint("BehaviorTarget::%s", otherwise);
    return nullptr;
}

stage::Node* mainLayer(const char* otherwise) {
    const IGraphicInteface* graphics = CQZActionsInterfaces::ms_pGraphicInteface;
    stage::Node* layer = graphics ? graphics->getMainLayer() : nullptr;
    if (!layer) qzPrint("BehaviorTarget::%s", otherwise);
    return layer;
}

// Only objects have images and action groups.
void notAnObject() { WUX::qz_assert(__FILE__, __LINE__, "false"); }
}  // namespace

stage::Point* BehaviorTarget::getPosition() const {
    const stage::Node* node = nodeOf(*this, "getPosition() no engine node!");
    // The point is made with new and not kept here, so it is the caller's to delete. The same goes
    // for the other methods that return points, boxes or lists made here.
    return node ? new stage::Point(locationToPercentage(node->position())) : nullptr;
}

bool BehaviorTarget::setPosition(float x, float y) {
    // Unlike the getters, this logs nothing when the node is missing; the result tells whether the
    // position was set.
    stage::Node* node = getEngineNode();
    if (node) node->setPosition(percentageToLocation({x, y}));
    return node;
}

stage::Point* BehaviorTarget::getPositionInMainLayer() const {
    const stage::Node* node = placedNodeOf(*this, "getPositionInMainLayer() no parent or no engine node!");
    const stage::Node* layer = node ? mainLayer("getPositionInMainLayer() no pMainLayer!") : nullptr;
    if (!layer) return nullptr;
    // The position goes from the parent's space to the world, from there into the main layer, and
    // becomes a percentage last. The conversions can't be swapped, as each expects the space that
    // the one before it yields.
    return new stage::Point(locationToPercentage(layer->toNode(node->parentToWorld() * node->position())));
}

stage::Rect* BehaviorTarget::getBoundingBoxInMainLayer() const {
    const stage::Node* node =
        placedNodeOf(*this, "getBoundingBoxInMainLayer() no parent or node engine node!");
    const stage::Node* layer = node ? mainLayer("getBoundingBoxInMainLayer() no pMainLayer!") : nullptr;
    if (!layer) return nullptr;
    // The same path as for the position, but the box isn't turned into percentages, so it can't be
    // compared directly with what getPositionInMainLayer returns.
    return new stage::Rect(layer->worldToNode() * (node->parentToWorld() * node->boundingBox()));
}

stage::Point* BehaviorTarget::convertFromWorldSpace(float x, float y) const {
    const stage::Node* node = placedNodeOf(*this, "convertFromWorldSpace() no parent or no engine node!");
    // The result lies in the parent's space, as the node's own position does, but isn't a
    // percentage. setPosition and moveTo expect percentages, so it can't be passed to them as it
    // is.
    return node ? new stage::Point(node->parent()->toNode(stage::Point{x, y})) : nullptr;
}

stage::Point* BehaviorTarget::convertToWorldSpace(float x, float y) const {
    const stage::Node* node = placedNodeOf(*this, "convertToWorldSpace() no parent or no engine node!");
    return node ? new stage::Point(node->parent()->toWorld({x, y})) : nullptr;
}

float BehaviorTarget::getScale() const {
    const stage::Node* node = nodeOf(*this, "getScale() no engine node!");
    // A missing node gives 0, the same as a node scaled to nothing; the log line is what tells
    // them apart.
    return node ? node->scale() : 0;
}

float BehaviorTarget::getScaleX() const {
    const stage::Node* node = nodeOf(*this, "getScaleX() no engine node!");
    return node ? node->scaleX() : 0;
}

float BehaviorTarget::getScaleY() const {
    const stage::Node* node = nodeOf(*this, "getScaleY() no m_pNode!");
    return node ? node->scaleY() : 0;
}

void BehaviorTarget::setScale(float scale) {
    stage::Node* node = nodeOf(*this, "setScale() no m_pNode!");
    const auto* object = dynamic_cast<const QzObject*>(this);
    // Objects get a correction on their height: with a scale of 2 and a rounding of 1.01, the
    // width is scaled by 2 and the height by 2.02. Other targets get the same factor both ways.
    if (node) node->setScale(scale, object ? scale * roundingOfHeight(*object) : scale);
}

void BehaviorTarget::moveTo(float seconds, float x, float y) {
    if (stage::Node* node = nodeOf(*this, "moveTo() no engine node!"))
        node->run(stage::MoveTo::create(seconds, percentageToLocation({x, y})));
}

void BehaviorTarget::bezierTo(float seconds, float control1X, float control1Y, float control2X,
                              float control2Y, float endX, float endY) {
    if (stage::Node* node = nodeOf(*this, "bezierTo() no engine node!"))
        node->run(stage::BezierTo::create(seconds, percentageToLocation({control1X, control1Y}),
                                          percentageToLocation({control2X, control2Y}),
                                          percentageToLocation({endX, endY})));
}

std::string BehaviorTarget::getActiveImageName() const {
    // An answer is still needed after the assertion, so these methods return a neutral one: an
    // empty text, -1, null or false.
    notAnObject();
    return "";
}

int BehaviorTarget::getActiveResource() const {
    notAnObject();
    return -1;
}

void BehaviorTarget::setActiveResource(int) { notAnObject(); }

std::string BehaviorTarget::getResourceByImageId(const std::string&) {
    notAnObject();
    return "";
}

std::vector<std::string>* BehaviorTarget::getResources() const {
    notAnObject();
    return nullptr;
}

bool BehaviorTarget::activateActionsGroup(const std::string&) {
    notAnObject();
    return false;
}

void BehaviorTarget::addBehaviorsTo(TiXmlElement& element) const {
    for (const auto& behavior : m_behaviors) behavior->addTo(element, "qzBehavior");
}

WUX::Behavior* BehaviorTarget::getBehavior(const std::string& name) const {
    const IBehaviorManager* behaviors = CQZActionsInterfaces::ms_pBehaviorManager;
    // Null without a behaviour manager, so callers have to test the result.
    return behaviors ? behaviors->getBehaviorOf(*this, name) : nullptr;
}

WUX::IBehaviorTarget* BehaviorTarget::getTargetById(const std::string& id) const {
    return CCreativeStructHelper::getBehaviorTargetById(id);
}

std::vector<WUX::IBehaviorTarget*>* BehaviorTarget::getTargetsByTag(const std::string& tag) const {
    qzPrint("QzObject::getTargetsByTag on tag %s", tag.c_str());
    const auto& targets = ObjectRegistry::withTag(tag);
    // No match gives null and not an empty list, so the result must be tested before it is walked.
    if (targets.empty()) return nullptr;
    // The list is a copy in reverse: targets registered as a, b, c come out as c, b, a. Deleting
    // the list leaves the targets themselves alone.
    return new std::vector<WUX::IBehaviorTarget*>(targets.rbegin(), targets.rend());
}
