#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Accelerometer.h"
#include "Counted.h"
#include "Gestures.h"
#include "Touch.h"

namespace stage {

class Node;

struct TouchEvent {
    enum Phase { began, moved, ended, cancelled } phase = began;
    double time = 0;
};

// What the dispatcher knows of a listener: where it stands in the order.
class Listener : public virtual Counted {
private:
    friend class Dispatcher;
    template <class Handler, class... Values>
    auto call(const Handler& handler, Values&&... values);

    int m_priority = 0;    // 0 = where its node is drawn
    uint64_t m_added = 0;  // running number; 0 = not registered
    bool m_hasNode = false;
    Weak<Node> m_node;
};

// One finger at a time. Only who answers true to `began` hears its later phases; handlers may be missing.
class TouchListener : public Listener {
public:
    std::function<bool(Touch&, const TouchEvent&)> began;
    std::function<void(Touch&, const TouchEvent&)> moved, ended, cancelled;
    bool swallow = false;  // a claimed finger goes no further
};

// All fingers that change in the same frame and phase, as one list.
class MultiTouchListener : public Listener {
public:
    using Touches = std::vector<Ptr<Touch>>;
    std::function<void(const Touches&, const TouchEvent&)> began, moved, ended, cancelled;
};

// Brings touches, keys and typed text to whoever listens.
//
// Order for touches: fixed priorities below 0, ascending; then listeners bound to nodes, topmost drawn
// first; then fixed priorities above 0. Equal ones: newest first. All-at-once listeners come after all
// one-by-one ones and get what nobody swallowed.
//
// Listeners may come, go and change priority inside a callback. One that was removed hears nothing more, a
// new one hears the next `began`.
class Dispatcher {
public:
    void add(Listener* listener, int priority);  // 0 is refused: it means "bound to a node"
    void add(Listener* listener, Node* node);    // hears while the node is on the stage, and ends with it
    // A listener bound to a node still ends with it, but is heard wherever the node is; 0 binds it again.
    void setPriority(Listener* listener, int priority);
    void remove(Listener* listener);
    void removeAllFor(Node* node);

    // Off: nobody hears new fingers, and those that are down are cancelled.
    void setEnabled(bool on);
    bool enabled() const { return m_enabled; }
    // Off: only the first finger is delivered; fingers already claimed go on.
    void setMultipleTouch(bool on) { m_multipleTouch = on; }
    bool multipleTouch() const { return m_multipleTouch; }

    Gestures& gestures() { return m_gestures; }
    Accelerometer& accelerometer() { return m_accelerometer; }

    // Custom events, by name. A key press is one too: "key back".
    int on(const std::string& name, std::function<void()> handler);  // answers a handle for `off`
    void off(int handle);
    void emit(const std::string& name);

    // Who gets typed text, null for nobody. Return arrives as "\n", the delete key as "\b".
    void setTypist(std::function<void(const std::string&)> typist) { m_typist = std::move(typist); }

    // --- For whoever brings the input. Points are view points, y down. All of it is delivered in the frame's
    // input phase: text and keys, then touches, with one `moved` per finger at most, gestures, and the tilt.
    void key(const std::string& name) { m_typed.push_back({true, name}); }
    void text(const std::string& text) { m_typed.push_back({false, text}); }
    void fingerDown(int finger, Point viewPoint);
    void fingerMoved(int finger, Point viewPoint);
    void fingerUp(int finger, Point viewPoint);
    void cancelAll();
    // Called by the engine once per frame, and before it stops for the background. Listeners bound to nodes
    // hear new fingers only below `scene`: a page that is being left isn't turned twice.
    void deliver(const Node* scene);

private:
    struct Typed {
        bool isKey;
        std::string text;
    };
    struct Change {
        int finger;
        TouchEvent::Phase phase;
        Point point;
    };
    struct Finger {
        Ptr<Touch> touch;
        std::vector<Ptr<Listener>> listeners;  // who hears its later phases
        bool heard = false;
    };
    struct Handler {
        int handle;
        std::string name;
        std::function<void()> call;
    };

    Change* lastChange(int finger);
    bool isDown(int finger);
    std::vector<Change> nextChanges();
    void deliver(const std::vector<Change>& changes, const Node* scene);
    void offer(Finger& finger, const TouchEvent& event, const Node* scene);
    void tellClaimers(const Finger& finger, const TouchEvent& event);
    void tellAllAtOnce(const std::vector<Finger*>& fingers, const TouchEvent& event);
    bool anyHeard() const;
    std::vector<Ptr<Listener>> inOrder(const Node* scene) const;
    void removeIf(const std::function<bool(const Listener&)>& gone);

    std::vector<Ptr<Listener>> m_listeners;
    std::vector<Handler> m_handlers;
    std::function<void(const std::string&)> m_typist;
    std::vector<Typed> m_typed;
    std::vector<Change> m_changes;
    std::map<int, Finger> m_fingers;  // those that are down
    Gestures m_gestures;
    Accelerometer m_accelerometer;
    uint64_t m_added = 0;
    int m_lastHandle = 0;
    bool m_enabled = true, m_multipleTouch = true;
};

}  // namespace stage
