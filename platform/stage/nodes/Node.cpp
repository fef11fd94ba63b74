/*
 * Keeps the scene tree and turns position, scale and rotation into matrices. A parent holds its
 * children by counted pointers in a list sorted by z, while the way back up is a plain pointer,
 * cleared when either side lets go. Adding and removing go through addChild and detach, which run
 * the stage hooks; a hook may itself change the tree, so the state is checked again after it.
 * Setters mark the cached matrix stale, and visit multiplies the matrices down the tree while
 * drawing. Actions, components and scheduled calls are passed to the Director's managers.
 */
#include "Node.h"

#include <algorithm>
#include <cmath>

#include "ActionManager.h"
#include "Director.h"
#include "Journal.h"
#include "Scheduler.h"
#include "Touch.h"

namespace stage {

// One above or below any z-order is still a number.
static int withinBounds(int z) { return std::clamp(z, -1'000'000'000, 1'000'000'000); }

Node* Node::create() { return createPooled<Node>(); }

Node::Node() = default;

// Children and components can outlive the node if others hold them, so their plain pointers back
// to it are cleared. The last loop ends because removing an action also takes it out of m_actions.
Node::~Node() {
    for (const auto& child : m_children) child->m_parent = nullptr;
    for (const auto& component : m_components) component->m_owner = nullptr;
    while (!m_actions.empty()) Director::get().actions().remove(m_actions.back());
}

// --- Tree

void Node::addChild(Node* child, int z, int tag) {
    if (!child) return log(6, "stage", "a missing node was to be added");
    // Starts at this node, so adding a node to itself is refused too. A ring would make every walk
    // up to the root endless.
    for (const Node* n = this; n; n = n->m_parent)
        if (n == child) return log(6, "stage", "a node can't be added below itself");
    // Leaving the old parent drops that parent's reference; this one bridges the gap until place()
    // stores a new one.
    const Ptr<Node> alive = child;
    child->removeFromParent(false);
    child->m_z = withinBounds(z);
    child->m_tag = tag;
    child->m_parent = this;
    place(child);
    // Parent, z and list are settled before the hooks run. The stage flag is tested again below
    // because onEnterStage may have taken the child off again.
    if (m_onStage && !child->m_onStage) child->onEnterStage();
    if (m_entryFinished && child->m_onStage && !child->m_entryFinished) child->onEntryFinished();
}

// Needs a sorted list and keeps it so: with z 0, 0, 5 a new 0 goes to index 2, behind its equals.
void Node::place(Node* child) {
    const auto above = std::upper_bound(m_children.begin(), m_children.end(), child->m_z,
                                        [](int z, const Ptr<Node>& other) { return z < other->m_z; });
    m_children.insert(above, child);
}

void Node::insertChildAt(size_t index, Node* child) {
    if (!child) return log(6, "stage", "a missing node was to be added");
    const Ptr<Node> alive = child;
    child->removeFromParent(false);
    // Limited after the removal, since the child may have been in this very list and made it
    // shorter.
    index = std::min(index, m_children.size());
    // The z is squeezed between the new neighbours to keep the list sorted. A child of z 9 put at
    // index 1 of 0, 5 gets max(9, 0) = 9, then min(9, 5) = 5.
    int z = child->m_z;
    if (index > 0) z = std::max(z, m_children[index - 1]->m_z);
    if (index < m_children.size()) z = std::min(z, m_children[index]->m_z);
    addChild(child, z);
    // An overridden addChild or a hook may have put the child elsewhere, and then there is nothing
    // to shift.
    if (child->m_parent != this) return;
    const auto now = std::find(m_children.begin(), m_children.end(), child);
    const auto wanted = m_children.begin() + static_cast<ptrdiff_t>(index);
    // addChild puts the child behind its equals, so it can only be too far back: in the example at
    // index 2, from where it moves to 1 and the other 5 moves up.
    if (wanted < now) std::rotate(wanted, now, now + 1);
}

void Node::detach(Node* child, bool cleanup) {
    const Ptr<Node> alive = child;
    // Hook and clean-up run while the child is still linked, so they can reach the parent. The
    // position is looked up afterwards because they may have changed the list.
    if (child->m_onStage) child->onLeaveStage();
    if (cleanup) child->cleanup();
    const auto it = std::find(m_children.begin(), m_children.end(), child);
    if (it == m_children.end()) return;  // a hook has moved it elsewhere
    child->m_parent = nullptr;
    m_children.erase(it);
    releaseLater(alive);
}

// Without a parent nothing happens, not even the clean-up.
void Node::removeFromParent(bool cleanup) {
    if (m_parent) m_parent->detach(this, cleanup);
}

void Node::removeChild(Node* child, bool cleanup) {
    if (child && child->m_parent == this) detach(child, cleanup);
}

void Node::removeChildByTag(int tag, bool cleanup) { removeChild(childByTag(tag), cleanup); }

void Node::removeAllChildren(bool cleanup) {
    // Goes through a copy, as each removal shortens the list. A child that a hook has already
    // moved away is skipped by removeChild.
    for (const auto& child : std::vector(m_children)) removeChild(child.get(), cleanup);
}

// Takes the child out and places it anew without any stage hooks. Even with an unchanged z it ends
// up behind its equals.
void Node::reorderChild(Node* child, int z) {
    const auto it = std::find(m_children.begin(), m_children.end(), child);
    if (it == m_children.end()) return;
    const Ptr<Node> alive = child;
    m_children.erase(it);
    child->m_z = withinBounds(z);
    place(child);
}

// Without a parent the value is just stored; the short addChild uses it later.
void Node::setZOrder(int z) {
    if (m_parent)
        m_parent->reorderChild(this, z);
    else
        m_z = withinBounds(z);
}

void Node::cleanup() {
    Director::get().actions().removeAll(this);
    Director::get().scheduler().unscheduleAll(this);
    for (const auto& child : m_children) child->cleanup();
}

Node* Node::childByTag(int tag) const {
    for (const auto& child : m_children)
        if (child->m_tag == tag) return child.get();
    return nullptr;
}

int Node::highestChildZ() const { return m_children.empty() ? 0 : m_children.back()->m_z; }

// --- Look

bool Node::shown() const {
    // The walk runs off the root, leaving null, only if no node on the way is invisible.
    const Node* n = this;
    while (n && n->m_visible) n = n->m_parent;
    return !n;
}

// Stops at the first ancestor that doesn't cascade, even if one above it does. Adding 127 rounds
// to the nearest: 100 under 130 gives 13127 / 255 = 51, where plain division would give 50.
uint8_t Node::cascadedOpacity() const {
    int opacity = m_opacity;
    for (const Node* n = m_parent; n && n->m_cascadeOpacity; n = n->m_parent)
        opacity = (opacity * n->m_opacity + 127) / 255;
    return static_cast<uint8_t>(opacity);
}

// --- Place

static bool finite(const char* what, float a, float b = 0) {
    // One NaN or infinity in a matrix would spread to the whole subtree, so it is stopped at the
    // setter.
    if (std::isfinite(a) && std::isfinite(b)) return true;
    log(6, "stage", "%s of a node must be finite; it stays as it was", what);
    return false;
}

void Node::setPosition(Point position) {
    if (!finite("position", position.x, position.y)) return;
    m_position = position;
    // Marking this node is enough: world matrices aren't stored, so descendants pick up the change
    // when theirs is next multiplied.
    m_transformDirty = true;
}

void Node::setGlobalZ(float z) {
    if (finite("global z", z)) m_globalZ = z;
}

void Node::setScale(float x, float y) {
    if (!finite("scale", x, y)) return;
    m_scaleX = x;
    m_scaleY = y;
    m_transformDirty = true;
}

void Node::setRotation(float degrees) {
    if (!finite("rotation", degrees)) return;
    m_rotation = degrees;
    m_transformDirty = true;
}

void Node::setAnchor(Point anchor) {
    if (!finite("anchor", anchor.x, anchor.y)) return;
    m_anchor = anchor;
    m_transformDirty = true;
}

void Node::setIgnoreAnchor(bool ignore) {
    m_ignoreAnchor = ignore;
    m_transformDirty = true;
}

void Node::setContentSize(Size size) {
    if (!finite("size", size.width, size.height)) return;
    m_contentSize = size;
    m_transformDirty = true;
}

// --- Conversion

const Affine& Node::nodeToParent() const {
    if (!m_transformDirty) return m_transform;
    const Point pivot{m_anchor.x * m_contentSize.width, m_anchor.y * m_contentSize.height};
    // This is where the pivot lands in the parent. With size 100 x 50, anchor (0.5, 0.5) and
    // position (10, 10) it is (60, 35) when the anchor is ignored, which puts the unturned corner
    // at (10, 10); otherwise the corner is at (-40, -15).
    const Point corner = m_ignoreAnchor ? m_position + pivot : m_position;
    float cosine = 1, sine = 0;
    if (m_rotation != 0) {
        const float radians = m_rotation * static_cast<float>(M_PI / 180);
        cosine = std::cos(radians), sine = std::sin(radians);
    }
    m_transform = {cosine * m_scaleX, -sine * m_scaleX, sine * m_scaleY,
                   cosine * m_scaleY, corner.x,         corner.y};
    // So far the node's origin sits where the pivot belongs. Mapping the negated pivot through
    // scale and turn gives the origin's true place.
    const Point moved = m_transform * -pivot;
    m_transform.tx = moved.x;
    m_transform.ty = moved.y;
    m_transformDirty = false;
    return m_transform;
}

Rect Node::boundingBox() const {
    return nodeToParent() * Rect{0, 0, m_contentSize.width, m_contentSize.height};
}

Affine Node::nodeToWorld() const {
    Affine result = nodeToParent();
    // Each parent is multiplied from the left, so the node's own matrix acts first and the root's
    // last.
    for (const Node* n = m_parent; n; n = n->m_parent) result = n->nodeToParent() * result;
    return result;
}

Affine Node::worldToNode() const { return nodeToWorld().inverted(); }

Affine Node::parentToWorld() const { return m_parent ? m_parent->nodeToWorld() : Affine{}; }

Point Node::toNode(const Touch& touch) const { return toNode(touch.location()); }

bool Node::contains(Point world) const {
    const Affine place = nodeToWorld();
    // A node scaled to nothing has no inverse, so this is tested before inverting.
    return place.invertible() &&
           Rect{0, 0, m_contentSize.width, m_contentSize.height}.contains(place.inverted() * world);
}

// --- Actions

Action* Node::run(Action* action) {
    if (action)
        Director::get().actions().run(this, action);
    else
        log(6, "stage", "a missing action was to be run");
    return action;
}

Action* Node::run(Action* action, int tag) {
    if (action) action->setTag(tag);
    return run(action);
}

void Node::stopAllActions() {
    // The copy holds references, as stopping may change m_actions and let go of actions. One that
    // has gone meanwhile is skipped by stopAction.
    for (const Ptr<Action>& action : std::vector<Ptr<Action>>(m_actions.begin(), m_actions.end()))
        stopAction(action.get());
}

void Node::stopAction(Action* action) {
    // The pointer is compared before it is used, so an action that doesn't run on this node is
    // left alone.
    if (std::find(m_actions.begin(), m_actions.end(), action) != m_actions.end()) action->stop();
}

void Node::stopByTag(int tag) { stopAction(actionByTag(tag)); }

Action* Node::actionByTag(int tag) const {
    for (Action* action : m_actions)
        if (action->tag() == tag) return action;
    return nullptr;
}

size_t Node::runningActionCount() const { return m_actions.size(); }

void Node::forEachAction(const std::function<void(const Action&)>& use) const {
    for (const Action* action : m_actions) action->forEachPart(use);
}

// Children are not paused along with it. The scheduler is told directly, while for the actions
// only the flag is set.
void Node::pause() {
    m_paused = true;
    Director::get().scheduler().pause(this);
}

void Node::resume() {
    m_paused = false;
    Director::get().scheduler().resume(this);
}

// --- Components

void Node::addComponent(Component* component) {
    if (!component || component->m_owner) return log(6, "stage", "a component is missing or has an owner");
    component->m_owner = this;
    m_components.push_back(component);
    // Off the stage this waits for onEnterStage, which registers all components.
    if (m_onStage) Director::get().actions().add(component);
}

Component* Node::component(const std::string& name) const {
    for (const auto& component : m_components)
        if (component->m_name == name) return component.get();
    return nullptr;
}

void Node::removeComponent(const std::string& name) {
    // Keeps the component alive past the erase, until the action manager has let go of it too.
    const Ptr<Component> found = component(name);
    if (!found) return;
    std::erase(m_components, found);
    found->m_owner = nullptr;
    if (m_onStage) Director::get().actions().remove(found.get());
}

// --- Hooks

void Node::onEnterStage() {
    // Set before the loop, so that a child added by a hook enters through addChild; the loop's
    // test then keeps it from entering twice.
    m_onStage = true;
    for (const auto& component : m_components) Director::get().actions().add(component.get());
    for (const auto& child : std::vector(m_children))
        if (child->m_parent == this && !child->m_onStage) child->onEnterStage();
}

void Node::onEntryFinished() {
    m_entryFinished = true;
    for (const auto& child : std::vector(m_children))
        if (child->m_parent == this && child->m_onStage && !child->m_entryFinished) child->onEntryFinished();
}

void Node::onLeaveStage() {
    m_onStage = m_entryFinished = false;
    for (const auto& component : m_components) Director::get().actions().remove(component.get());
    for (const auto& child : std::vector(m_children))
        if (child->m_parent == this && child->m_onStage) child->onLeaveStage();
}

void Node::visit(Renderer& renderer, const Affine& parentTransform, unsigned flags) {
    if (!m_visible) return;
    const Affine transform = parentTransform * nodeToParent();
    // The incoming bit is replaced by this node's own comparison; other flags pass through
    // unchanged.
    flags = transform == m_lastVisited ? flags & ~transformChanged : flags | transformChanged;
    m_lastVisited = transform;
    // Counts by index and reads the size anew at each step, so a list that grows during drawing
    // leaves no stale iterator. Since it is sorted, the negative z come first.
    size_t i = 0;
    for (; i < m_children.size() && m_children[i]->m_z < 0; ++i)
        m_children[i]->visit(renderer, transform, flags);
    draw(renderer, transform, flags);
    for (; i < m_children.size(); ++i) m_children[i]->visit(renderer, transform, flags);
}

void Node::visit() {
    Director& director = Director::get();
    if (director.hasRenderer()) visit(director.renderer(), director.modelView().flat(), 0);
}

}  // namespace stage
