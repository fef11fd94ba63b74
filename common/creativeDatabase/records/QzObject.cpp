/*
 * Keeps the record of one page object in step with what is shown of it and answers the engine,
 * gestures and scripts on its behalf. The record holds its engine node only weakly, so methods
 * that need the screen first test that node and otherwise return a neutral result. Destruction,
 * reset and partial unloading share one tear-down, which stops the action groups, forgets the node
 * and ends the behaviours. The picture to show is worked out in one place from the object's own
 * index, its image group and its visibility script, and texture collection uses the same answer.
 * Collision and touch tests both come down to one point measured against a box or a square.
 */
#include "QzObject.h"

#include <algorithm>
#include <cmath>

#include "AuthorMessage.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "IBehaviorManager.h"
#include "IFunctionsManager.h"
#include "IImageReplacer.h"
#include "INotificationExecutor.h"
#include "ITouchPointProvider.h"
#include "Node.h"
#include "ObjectRegistry.h"
#include "OperatorCalculatorInterface.h"
#include "QzLayer.h"
#include "XmlText.h"
#include "qzLog.h"

namespace {
using Interfaces = CQZActionsInterfaces;

// Groups run from 0 to 99 inclusive. The default of −1, like any number outside that range, means
// no group, so the object's own active index decides.
bool inImageGroup(const QzObject& object) {
    const int group = object.imageGroupIndex.getInt();
    return group >= 0 && group <= 99;
}
}  // namespace

QzObject::QzObject() = default;
QzObject::QzObject(const QzObject&) = default;
QzObject& QzObject::operator=(const QzObject&) = default;

// Calls leavePage rather than reset, because a virtual call from a destructor no longer reaches
// derived classes. The members still exist while this body runs, so the action groups can be told
// to stop.
QzObject::~QzObject() {
    m_pLayer = nullptr;
    leavePage();
    if (Interfaces::ms_pBehaviorManager) Interfaces::ms_pBehaviorManager->removeBehaviorsOfTarget(this);
    ObjectRegistry::remove(*this);
}

std::string QzObject::getChildren() const {
    return childRow("qzActionsGroup", "ActionGroup", "What the object does") +
           childRow("qzObjects", "Objects", "Holds objects that move with this one") +
           childRow("qzParticles", "Particles", "What the object emits");
}

void QzObject::AddMembersToXml(TiXmlElement& element) const {
    // Load-time passes leave those without a type that only make others.
    if (type.getEnum() == -1 && m_expandedAs != -1) {
        // The earlier type is set on a copy, so writing leaves this record unchanged. The
        // qualified call bypasses virtual dispatch: a virtual one would enter this method again
        // for the copy and write behaviours and children twice.
        const auto asBefore = clone();
        asBefore->type.setEnum(m_expandedAs);
        asBefore->Declared::AddMembersToXml(element);
    } else {
        Declared::AddMembersToXml(element);
    }
    addBehaviorsTo(element);
    for (const std::string& tag : ObjectRegistry::tagsOf(*this)) addElement(element, "qzTag", tag);
    // all_of is also true of an empty list, so no qzObjects element is written for an object
    // without children, nor for one whose children are all generated.
    if (std::ranges::all_of(m_children, [](const auto& child) { return child->isGenerated(); })) return;
    TiXmlElement& list = addElement(element, "qzObjects");
    for (const auto& child : m_children) child->addTo(list, "qzObject");
}

void QzObject::DebugPrint() const {
    qzPrint("OBJECT: %s  ID: %s  Image: %s", getType().c_str(), id.getString().c_str(),
            image.getStringListSize() ? image.getStringSafely(0).c_str() : "EMPTY");
}

void QzObject::setLayer(QzLayer* layer) {
    m_pLayer = layer;
    for (const auto& child : m_children) child->setLayer(layer);
}

void QzObject::reset() {
    leavePage();
    for (const auto& child : m_children) child->reset();
}

void QzObject::unloadPartially() {
    leavePage();
    for (const auto& child : m_children) child->unloadPartially();
}

// Clears the node handle without deleting the node. It can run more than once for the same object,
// since one that was reset comes through here again when it is destroyed.
void QzObject::leavePage() {
    stopHandlingNotifications();
    m_pEngineNode = nullptr;
    m_tag = -1;
    if (Interfaces::ms_pBehaviorManager) Interfaces::ms_pBehaviorManager->destroyBehaviors(this);
}

// handleForActions is tied to m_record, which is watched separately from the object itself. That
// is why marking the object dead here leaves the handle of its running actions usable.
void QzObject::markRemoved() {
    m_removed = true;
    const stage::Weak<QzObject> watcher = this;  // only what is watched stays dead for later handles
    CStrMemberContainer::markDead();
}

// Only the run state of the action groups is cleared down the tree. Trigger count, animation,
// touch-move flag and active image are reset for this object alone, so children need a call of
// their own.
void QzObject::initOnNewPage() {
    m_triggerCount = 0;
    m_pCurrentAnimation = nullptr;
    m_bTouchMoveEnabled = true;
    activeImageIndex.startOver();
    clearActionGroupsRunningFlag();
}

// Has an effect only once the engine node is set. A group that refuses is logged, and the
// remaining groups are still registered.
void QzObject::registerNotificationHandlers() {
    if (!m_pEngineNode) return;
    for (const auto& group : m_actionGroups)
        if (!group->registerNotificationHandlers(this))
            qzPrint("[Notifications] Double registration of notification %s for object %s",
                    group->notificationIdentifyer.getString().c_str(), id.getString().c_str());
}

void QzObject::stopHandlingNotifications() {
    for (const auto& group : m_actionGroups) group->stopHandlingNotifications();
}

QzActionsGroup* QzObject::getActionGroupByName(const std::string& name) const {
    // Without this test an empty name would find the first group that has no name.
    if (!name.empty())
        for (const auto& group : m_actionGroups)
            if (group->name.getString() == name) return group.get();
    return nullptr;
}

void QzObject::clearActionGroupsRunningFlag() {
    for (const auto& group : m_actionGroups) {
        group->m_run = nullptr;
        group->m_runCount = 0;
    }
    for (const auto& child : m_children) child->clearActionGroupsRunningFlag();
}

// Triggers are bit flags, and one shared bit is enough: a group with binary 0101 matches a request
// for 0110, as 0100 remains. A request for 0 matches nothing.
bool QzObject::containsActionGroup(int triggerFlags) const {
    for (const auto& group : m_actionGroups)
        if (group->trigger.getFlags() & triggerFlags) return true;
    return false;
}

// Decides in rising priority: the object's own keys, then its image group, then the script, which
// has the last word on visibility only. This is no pure query, as it may restore, change or forget
// the active index.
unsigned QzObject::getCurrentImageId(bool& isVisible) {
    isVisible = visible.getBool();
    activeImageIndex.restore();
    // A negative index becomes a very large unsigned number, so the range check below catches it
    // as well.
    unsigned index = static_cast<unsigned>(activeImageIndex.getInt());
    const unsigned images = static_cast<unsigned>(image.getStringListSize());
    if (!images) {
        if (appearance().needsImage)
            stage::log(6, "QZ", "buildEngineSpriteFromQZObject: qzImage of object %s is empty",
                       id.getString().c_str());
        index = 0;
    } else if (index >= images) {
        stage::log(6, "QZ",
                   "buildEngineSpriteFromQZObject: qzActiveImageIndex of object %s is out of range: %d",
                   id.getString().c_str(), activeImageIndex.getInt());
        // Index 7 with 3 images gives 7 % 3 = 1. Only the local value wraps; the stored active
        // index stays 7.
        index %= images;
    }

    const IImageReplacer* groups = Interfaces::ms_pImageReplacer;
    if (groups && inImageGroup(*this)) {
        const int ofGroup = groups->getGroupImageIndex(imageGroupIndex.getInt());
        // A group without a choice hides the object only if its own key does too; if it is
        // visible, it keeps its own image. A group that names an image shows the object even when
        // its key says invisible.
        if (ofGroup == IImageReplacer::hidden || (ofGroup == IImageReplacer::none && !isVisible)) {
            isVisible = false;
            activeImageIndex.forget();
            index = 0;
        } else if (ofGroup != IImageReplacer::none) {
            isVisible = true;
            activeImageIndex.setInt(ofGroup);
            index = static_cast<unsigned>(ofGroup);
        }
    }
    // A script replaces whatever was decided above, and without a calculator to run it the object
    // counts as hidden.
    if (const std::string& script = visibleScript.getString(); !script.empty())
        isVisible = Interfaces::ms_pOperatorCalculator &&
                    Interfaces::ms_pOperatorCalculator->runConditionScript(script);
    return index;
}

void QzObject::getTextures(std::set<std::string>& files) {
    // Children are collected whatever the type of this object, while the switch adds an image for
    // four types only.
    for (const auto& child : m_children) child->getTextures(files);
    switch (type.getEnum()) {
        case valueOf(CObjectsTypeEnumData, "regularSprite"):
        case valueOf(CObjectsTypeEnumData, "delayed"):
        case valueOf(CObjectsTypeEnumData, "layerDrawingArea"):
        case valueOf(CObjectsTypeEnumData, "blockingViewObject"):
            // The visibility is asked for but not used, so the image of a hidden object is
            // collected too. As path is initialised inside the switch without braces, a case label
            // added after it would not compile.
            bool isVisible;
            const std::string path =
                WUX::CMService::lookForFile(image.getStringSafely(getCurrentImageId(isVisible)));
            if (!path.empty()) files.insert(path);
    }
}

stage::Point QzObject::getTouchPoint() const {
    const ITouchPointProvider* touch = Interfaces::ms_pTouchPointProvider;
    return touch ? touch->getTouchMovedPoint() : stage::Point{};
}

// The anchor is a fraction of the bounding box: with x 100, width 40 and anchor 0.5 the point lies
// at 120. The box is in the parent's coordinates, hence the parent's transform. Without a node the
// result is a default point that looks like a real one, so callers check for the node first.
stage::Point QzObject::getPosition(const QzObject& object) {
    const stage::Node* node = object.getEngineNode();
    if (!node) return {};
    const stage::Rect box = node->boundingBox();
    const auto [x, y] = object.isUsingCollisionAnchor() ? object.m_pCollision->collisionAnchorPoint.getPos()
                                                        : stage::Point{.5f, .5f};
    return node->parentToWorld() * stage::Point{box.x + x * box.width, box.y + y * box.height};
}

bool QzObject::isUsingCollisionAnchor() const {
    return m_pCollision && !m_pCollision->collisionAnchorPoint.atDefault();
}

bool QzObject::isColliding(stage::Point worldPoint, float radius) const {
    const stage::Node* node = getEngineNode();
    if (!node) return false;
    // A radius of 5 in a window 1024 wide reaches 51.2. A reach of 0 switches to the plain
    // bounding box test.
    const float reach = stage::Director::get().winSize().width * radius / 100;
    if (reach == 0) return (node->parentToWorld() * node->boundingBox()).contains(worldPoint);
    // A square, measured in whole points.
    const stage::Point apart = worldPoint - getPosition(*this);
    // Truncation widens the square slightly: with a reach of 51.2, a distance of 51.9 counts as 51
    // and hits, while 52 misses.
    return std::abs(std::trunc(apart.x)) <= reach && std::abs(std::trunc(apart.y)) <= reach;
}

bool QzObject::isObjectTouched() const { return isColliding(getTouchPoint(), touchRadius.getFloat()); }

// Tests the other object's point against this one, so swapping the two can change the answer in
// the box test. Both radii add up, for example 3 and 2 to 5, and both objects remember the result.
bool QzObject::checkCollision(QzObject& other, bool boundingBoxOnly) {
    float radius = 0;
    if (!boundingBoxOnly) {
        for (const QzObject* object : {this, &other})
            if (object->m_pCollision) radius += object->m_pCollision->collisionRadius.getFloat();
        // A sum of 0 would select the box test, which ignores this object's collision anchor, so
        // anchored objects get 4 percent of the window's width instead.
        if (radius == 0 && (isUsingCollisionAnchor() || other.isUsingCollisionAnchor())) radius = 4;
    }
    m_bColliding = other.m_bColliding = other.m_pEngineNode && isColliding(getPosition(other), radius);
    return m_bColliding;
}

// Of the types that have no record of their own.
QzObject::Appearance QzObject::appearance() const {
    switch (type.getEnum()) {
        case -1:
            return {.hasNode = false};
        case valueOf(CObjectsTypeEnumData, "regularSprite"):
        case valueOf(CObjectsTypeEnumData, "layerDrawingArea"):
        case valueOf(CObjectsTypeEnumData, "puzzleObject"):
            return {.tinted = true};
        case valueOf(CObjectsTypeEnumData, "particles"):
            // Fields not named here keep their defaults from the struct, and those named must
            // follow its order of declaration. Particles need an image only when no plist is
            // given.
            return {.needsImage = !m_pParticles || m_pParticles->particlesPlist.getString().empty(),
                    .scaled = false,
                    .takesOpacity = false,
                    .takesFlips = false};
        case valueOf(CObjectsTypeEnumData, "renderTexture"):
            return {.placed = false, .takesOpacity = false, .takesFlips = false};
    }
    return {};
}

bool QzObject::isLabel() const {
    switch (type.getEnum()) {
        case valueOf(CObjectsTypeEnumData, "lable"):
        case valueOf(CObjectsTypeEnumData, "lableWithFrame"):
        case valueOf(CObjectsTypeEnumData, "textFieldInput"):
        case valueOf(CObjectsTypeEnumData, "compoundManualReadAlong"):
        case valueOf(CObjectsTypeEnumData, "compoundReadAlong"):
            return true;
    }
    return false;
}

std::string QzObject::getActiveImageName() const {
    const int index = getActiveResource();
    return index < 0 ? "" : image.getStringSafely(index);
}

// A hidden node gives −1 just like a missing one, so this tells what is on screen, not what the
// record has stored.
int QzObject::getActiveResource() const {
    return m_pEngineNode && m_pEngineNode->visible() ? activeImageIndex.getInt() : -1;
}

void QzObject::setActiveResource(int index) {
    if (index < IImageReplacer::unchanged) {
        stage::log(6, "QZ", "QzObject::setActiveResource: index < -3 ");
        return;
    }
    if (isLabel()) stage::log(6, "QZ", "QzObject::setActiveResource: error: called on label");
    IImageReplacer* images = Interfaces::ms_pImageReplacer;
    if (!images) return;
    if (inImageGroup(*this)) {
        // The group is told even while this object has no node, and it must receive the value
        // before the next line turns "none" into 0 for the sprite.
        images->setGroupImageIndex(imageGroupIndex.getInt(), index, IImageReplacer::unchanged);
        if (index == IImageReplacer::none) index = 0;  // the group begins anew
    }
    if (m_pEngineNode) images->replaceSpriteImage(this, index);
}

std::string QzObject::getResourceByImageId(const std::string& imageId) {
    if (!imageId.empty())
        for (size_t i = 0; i < image.getStringListSize(); ++i)
            if (image.getAttributeImageId(i) == imageId) return image.getStringSafely(i);
    return "";
}

// The vector is allocated for the caller, who has to delete it. It is empty, not null, when there
// are no images.
std::vector<std::string>* QzObject::getResources() const {
    return new std::vector<std::string>(image.getStringList());
}

// Also owned by the caller, but null when there are no images. Entry i belongs to entry i of
// getResources.
std::vector<std::string>* QzObject::getResourcesId() const {
    const size_t images = image.getStringListSize();
    if (!images) return nullptr;
    auto* ids = new std::vector<std::string>;
    for (size_t i = 0; i < images; ++i) ids->push_back(image.getAttributeImageId(i));
    return ids;
}

bool QzObject::activateActionsGroup(const std::string& name) {
    // The layer's node is enough, so an object that has no node of its own can still start its
    // groups.
    if (!m_pLayer || !(m_pEngineNode || m_pLayer->getEngineNode())) return false;  // it isn't on this page
    QzActionsGroup* group = getActionGroupByName(name);
    if (!group) {
        authorMessage("Failed to find action group with name:" + name, "ActivateActionsGroup error");
        return false;
    }
    if (Interfaces::ms_pExecutor) Interfaces::ms_pExecutor->playActionGroup(m_pLayer.get(), this, group);
    return true;
}

void QzObject::runqzFunction(const std::string& name, const WUX::ParamsContainer& parameters) {
    if (!m_pEngineNode) {
        qzPrint("QzObject::runqzFunction() no engine node!");
        return;
    }
    if (IFunctionsManager* functions = Interfaces::ms_pFunctionsManager)
        functions->runFunction(name, this, parameters);
    else
        qzPrint("QzObject::runqzFunction() no functions manager!");
}

// The cast selects one of several base classes, whose address may differ from that of the object.
// Any other name gives null.
WUX::ComponentHandle* QzObject::getComponent(const std::string& name) {
    return name == "IXmlEngineComponent"
               ? new WUX::ComponentHandle(static_cast<WUX::IXmlEngineComponent*>(this))
               : nullptr;
}
