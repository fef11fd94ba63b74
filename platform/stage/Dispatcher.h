#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Counted.h"
#include "Touch.h"

namespace stage {

class Node;

struct TouchEvent {
    enum Phase { began, moved, ended, cancelled } phase = began;
    double time = 0;
};

// One finger at a time. Only who answers true to `began` hears the finger's later phases; handlers may be
// missing.
class TouchListener : public virtual Counted {
public:
    std::function<bool(Touch&, const TouchEvent&)> began;
    std::function<void(Touch&, const TouchEvent&)> moved, ended, cancelled;
    bool swallow = false;  // a claimed finger goes no further
};

// All fingers that change in the same frame and phase, as one list.
class MultiTouchListener : public virtual Counted {
public:
    using Touches = std::vector<Ptr<Touch>>;
    std::function<void(const Touches&, const TouchEvent&)> began, moved, ended, cancelled;
};

// Brings touches to listeners. Order: fixed priorities below 0, ascending; then listeners bound to nodes,
// topmost drawn first; then fixed priorities above 0. Equal ones: newest first. All-at-once listeners come
// after all one-by-one ones and get what nobody swallowed.
class Dispatcher {
public:
    virtual ~Dispatcher() = default;
    virtual void add(TouchListener* listener, int priority) = 0;  // 0 is refused: it means "bound to a node"
    virtual void add(TouchListener* listener, Node* node) = 0;
    virtual void add(MultiTouchListener* listener, int priority) = 0;
    virtual void add(MultiTouchListener* listener, Node* node) = 0;
    virtual void setPriority(Counted* listener, int priority) = 0;
    virtual void remove(Counted* listener) = 0;
    virtual void removeAllFor(Node* node) = 0;

    // Off: only the first finger is delivered; fingers already claimed go on.
    virtual void setMultipleTouch(bool on) = 0;
    virtual bool multipleTouch() const = 0;

    // Custom events, by name.
    virtual int on(const std::string& name, std::function<void()> handler) = 0;  // answers a handle for `off`
    virtual void off(int handle) = 0;
    virtual void emit(const std::string& name) = 0;

    // --- For whoever brings the input: view points, y down. Delivered in the frame's input phase.
    virtual void fingerDown(int finger, Point viewPoint) = 0;
    virtual void fingerMoved(int finger, Point viewPoint) = 0;
    virtual void fingerUp(int finger, Point viewPoint) = 0;
    virtual void cancelAll() = 0;
    virtual void deliver() = 0;  // called by the engine once per frame

    static Dispatcher* create();
};

}  // namespace stage
