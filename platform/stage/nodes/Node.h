#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Counted.h"
#include "Values.h"

namespace stage {

class Action;
class Component;
class Renderer;
class Touch;

// A place in the scene tree: position, scale and turn about an anchor, children drawn in z-order.
//
// Position, scale, rotation and invisibility pass on to children, opacity only if `cascadeOpacity` is on,
// colour never. Everything geometric is right immediately after a change, on or off the stage.
class Node : public virtual Counted {
public:
    static Node* create();
    Node();
    ~Node() override;
    virtual bool init() { return true; }

    // --- Tree. Children are kept by ascending z, equal ones in order of adding; z below 0 lies behind the
    // node's own picture. Adding a node that has a parent moves it, without clean-up. Each short form calls
    // the next longer one.
    void addChild(Node* child) { addChild(child, child ? child->zOrder() : 0); }
    virtual void addChild(Node* child, int z) { addChild(child, z, child ? child->tag() : -1); }
    virtual void addChild(Node* child, int z, int tag);
    void insertChildAt(size_t index, Node* child);  // its z changes when it doesn't fit there
    // A removed child lives until the end of the frame, so that a caller can add it elsewhere. Clean-up ends
    // the actions and scheduled calls of its whole subtree; without it they run on under the next parent.
    void removeFromParent(bool cleanup = true);
    void removeChild(Node* child, bool cleanup = true);
    void removeChildByTag(int tag, bool cleanup = true);
    void removeAllChildren(bool cleanup = true);
    void reorderChild(Node* child, int z);  // to the front of those with the same z
    void cleanup();

    const std::vector<Ptr<Node>>& children() const { return m_children; }
    Node* childByTag(int tag) const;  // the first in child order; grandchildren don't count
    int highestChildZ() const;        // 0 without children
    Node* parent() const { return m_parent; }
    template <class T>
    T* ancestor() const {
        for (Node* n = m_parent; n; n = n->m_parent)
            if (T* found = dynamic_cast<T*>(n)) return found;
        return nullptr;
    }
    bool onStage() const { return m_onStage; }

    // --- Look
    bool visible() const { return m_visible; }
    void setVisible(bool visible) { m_visible = visible; }
    bool shown() const;  // visible, and so are all ancestors
    uint8_t opacity() const { return m_opacity; }
    virtual void setOpacity(uint8_t opacity) { m_opacity = opacity; }
    Color3 color() const { return m_color; }
    virtual void setColor(Color3 color) { m_color = color; }
    bool cascadeOpacity() const { return m_cascadeOpacity; }
    void setCascadeOpacity(bool cascade) { m_cascadeOpacity = cascade; }
    int zOrder() const { return m_z; }
    void setZOrder(int z);  // as `reorderChild` of the parent
    float globalZ() const { return m_globalZ; }
    void setGlobalZ(float z);
    int tag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }
    const std::string& name() const { return m_name; }
    virtual void setName(const std::string& name) { m_name = name; }

    // --- Place. Setters refuse numbers that aren't finite: the old value stays.
    Point position() const { return m_position; }
    virtual void setPosition(Point position);
    void setPosition(float x, float y) { setPosition(Point{x, y}); }
    void setPositionX(float x) { setPosition(Point{x, m_position.y}); }
    void setPositionY(float y) { setPosition(Point{m_position.x, y}); }
    float scale() const { return m_scaleX; }
    float scaleX() const { return m_scaleX; }
    float scaleY() const { return m_scaleY; }
    void setScale(float scale) { setScale(scale, scale); }
    virtual void setScale(float x, float y);
    void setScaleX(float x) { setScale(x, m_scaleY); }
    void setScaleY(float y) { setScale(m_scaleX, y); }
    float rotation() const { return m_rotation; }  // degrees, clockwise
    virtual void setRotation(float degrees);
    Point anchor() const { return m_anchor; }  // a fraction of the node's own size
    void setAnchor(Point anchor);
    bool ignoreAnchor() const { return m_ignoreAnchor; }
    void setIgnoreAnchor(bool ignore);  // the position is the lower-left corner; the anchor stays the pivot
    Size contentSize() const { return m_contentSize; }
    virtual void setContentSize(Size size);

    // --- Conversion; all work without a parent.
    Rect boundingBox() const;  // in the parent's space
    const Affine& nodeToParent() const;
    Affine nodeToWorld() const;
    Affine worldToNode() const;
    Affine parentToWorld() const;
    Point toWorld(Point own) const { return nodeToWorld() * own; }
    Point toNode(Point world) const { return worldToNode() * world; }
    Point toNode(const Touch& touch) const;
    bool contains(Point world) const;  // in the node's own rectangle; never when it is scaled to nothing

    // --- Actions. `run` never executes anything; the first step comes with the next action pass.
    Action* run(Action* action);
    Action* run(Action* action, int tag);
    void stopAllActions();
    void stopAction(Action* action);
    void stopByTag(int tag);
    Action* actionByTag(int tag) const;
    size_t runningActionCount() const;
    void forEachAction(const std::function<void(const Action&)>& use) const;  // with their parts
    void pause();  // actions and scheduled calls of this node
    void resume();
    bool paused() const { return m_paused; }

    // --- Components, updated once per frame while the node is on the stage
    void addComponent(Component* component);
    Component* component(const std::string& name) const;
    void removeComponent(const std::string& name);

    // --- Hooks; overriders call the base.
    virtual void onEnterStage();
    virtual void onEntryFinished();
    virtual void onLeaveStage();
    virtual void update(float) {}  // see Scheduler::scheduleUpdate

    // Drawing. Flag 1: the transform differs from that of the node's last visit, whoever made it. `visit()`
    // draws now, outside a frame or between RenderTexture::begin and end.
    enum : unsigned { transformChanged = 1 };
    virtual void visit(Renderer& renderer, const Affine& parentTransform, unsigned flags);
    virtual void draw(Renderer&, const Affine& /*transform*/, unsigned /*flags*/) {}
    void visit();

    // The opacity to draw with: the node's own, times those of ancestors that cascade.
    uint8_t shownOpacity() const {
        return m_parent && m_parent->m_cascadeOpacity ? cascadedOpacity() : m_opacity;
    }

private:
    friend class ActionManager;
    uint8_t cascadedOpacity() const;
    void place(Node* child);
    void detach(Node* child, bool cleanup);

    std::vector<Ptr<Node>> m_children;
    Node* m_parent = nullptr;
    Point m_position, m_anchor;
    Size m_contentSize;
    float m_scaleX = 1, m_scaleY = 1, m_rotation = 0, m_globalZ = 0;
    int m_z = 0, m_tag = -1;
    Color3 m_color;
    uint8_t m_opacity = 255;
    bool m_visible = true, m_ignoreAnchor = false, m_cascadeOpacity = false;
    bool m_onStage = false, m_entryFinished = false, m_paused = false;
    mutable bool m_transformDirty = true;
    mutable Affine m_transform;
    Affine m_lastVisited{0, 0, 0, 0, 0, 0};
    std::string m_name;
    std::vector<Action*> m_actions;  // the action manager's notes: what runs here
    std::vector<Ptr<Component>> m_components;
};

// Behaviour attached to a node.
class Component : public virtual Counted {
public:
    explicit Component(std::string name = {}) : m_name(std::move(name)) {}
    const std::string& name() const { return m_name; }
    Node* owner() const { return m_owner; }
    virtual void update(float /*seconds*/) {}

private:
    friend class Node;
    std::string m_name;
    Node* m_owner = nullptr;
};

}  // namespace stage
