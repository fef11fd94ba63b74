/*
 * Queues finger changes, keys and text as they come in and hands them out in `deliver`. A new
 * finger is offered to the listeners in rank order; those that take it are kept with the finger
 * and hear its later phases. Handlers may add and remove listeners while this runs, so the loops
 * go over copies and check again before each call. Listeners leave through `removeIf`, which also
 * clears their registration number and the fingers' lists, on which those checks rest.
 */
#include "Dispatcher.h"

#include <algorithm>
#include <tuple>

#include "Clock.h"
#include "Journal.h"
#include "Node.h"

namespace stage {

namespace {

// Where a node is drawn: its position among its siblings, from the scene down. The last number stands for the
// node's own picture, which lies between its children below and those above. The topmost node has the
// smallest list; nodes that aren't below the scene have none.
std::vector<int> placeBelow(const Node* scene, const Node* node) {
    // Ascending order means topmost first, as lists are compared from the scene down. Of three
    // siblings with z-orders −1, 0 and 1, the last gets −3, the middle one −2 and the first 3,
    // with the parent's own 0 in between: −3, −2, 0, 3.
    std::vector<int> place{0};
    for (; node != scene; node = node->parent()) {
        if (!node->parent()) return {};
        const auto& siblings = node->parent()->children();
        const auto self = std::find(siblings.begin(), siblings.end(), node);
        place.push_back(
            static_cast<int>(node->zOrder() < 0 ? siblings.end() - self : siblings.begin() - self - 1));
    }
    std::reverse(place.begin(), place.end());
    return place;
}

template <class L>
const auto& laterHandler(const L& listener, TouchEvent::Phase phase) {
    return phase == TouchEvent::moved   ? listener.moved
           : phase == TouchEvent::ended ? listener.ended
                                        : listener.cancelled;
}

template <class List, class Item>
bool contains(const List& list, const Item& item) {
    return std::find(list.begin(), list.end(), item) != list.end();
}

}  // namespace

// Runs a handler if there is one and the listener still hears. Its node stays alive until the call returns.
template <class Handler, class... Values>
auto Listener::call(const Handler& handler, Values&&... values) {
    using Result = decltype(handler(values...));
    const Ptr<Node> node = m_node.get();
    const bool hears = m_added && (node || !m_hasNode) && (m_priority || node->onStage());
    // Without a handler, or when it doesn't hear, the answer is an empty result. For `began` that
    // is false, so the finger isn't claimed.
    return handler && hears ? handler(values...) : Result();
}

void Dispatcher::add(Listener* listener, int priority) {
    if (!priority) return log(6, "touch", "a listener without a node needs a priority other than 0");
    const Ptr<Listener> alive = listener;  // it may be held by nobody else
    // Registering twice moves the listener instead of doubling it: it gets a new number, counts as
    // the newest and loses the fingers it had claimed.
    remove(listener);
    listener->m_node = nullptr;
    listener->m_hasNode = false;
    listener->m_priority = priority;
    listener->m_added = ++m_added;
    m_listeners.push_back(listener);
}

void Dispatcher::add(Listener* listener, Node* node) {
    if (!node) return log(6, "touch", "a listener was to be bound to a missing node");
    add(listener, 1);
    listener->m_node = node;
    listener->m_hasNode = true;
    listener->m_priority = 0;
}

void Dispatcher::setPriority(Listener* listener, int priority) {
    if (!priority && !listener->m_hasNode) return log(6, "touch", "no node to bind the listener to");
    listener->m_priority = priority;
}

void Dispatcher::remove(Listener* listener) {
    removeIf([=](const Listener& each) { return &each == listener; });
}

void Dispatcher::removeAllFor(Node* node) {
    removeIf([=](const Listener& each) { return each.m_node == node; });
}

void Dispatcher::removeIf(const std::function<bool(const Listener&)>& gone) {
    const auto firstGone = std::stable_partition(m_listeners.begin(), m_listeners.end(),
                                                 [&](const auto& each) { return !gone(*each); });
    if (firstGone == m_listeners.end()) return;
    // What their handlers hold may come back here when it is released, so that happens last.
    const std::vector<Ptr<Listener>> released(firstGone, m_listeners.end());
    m_listeners.erase(firstGone, m_listeners.end());
    // 0 silences the listener in loops that still hold it in a copied list.
    for (const auto& listener : released) listener->m_added = 0;
    for (auto& [id, finger] : m_fingers)
        std::erase_if(finger.listeners, [&](const auto& each) { return contains(released, each); });
}

void Dispatcher::setEnabled(bool on) {
    m_enabled = on;
    if (!on) cancelAll();
}

int Dispatcher::on(const std::string& name, std::function<void()> handler) {
    m_handlers.push_back({++m_lastHandle, name, std::move(handler)});
    return m_lastHandle;
}

void Dispatcher::off(int handle) {
    const auto it = std::find_if(m_handlers.begin(), m_handlers.end(),
                                 [=](const Handler& each) { return each.handle == handle; });
    if (it == m_handlers.end()) return;
    // Destroyed at the end of the function, so what the handler holds is released when the list is
    // whole again, and may call back here.
    const Handler released = std::move(*it);
    m_handlers.erase(it);
}

void Dispatcher::emit(const std::string& name) {
    // The copy keeps a handler alive while it runs, even if it takes itself off. Handlers added
    // meanwhile wait for the next event; the search below skips those taken off.
    const std::vector<Handler> now = m_handlers;
    for (const Handler& each : now)
        if (each.name == name && std::any_of(m_handlers.begin(), m_handlers.end(),
                                             [&](const Handler& h) { return h.handle == each.handle; }))
            each.call();
}

Dispatcher::Change* Dispatcher::lastChange(int finger) {
    const auto it = std::find_if(m_changes.rbegin(), m_changes.rend(),
                                 [=](const Change& change) { return change.finger == finger; });
    return it == m_changes.rend() ? nullptr : &*it;
}

// Waiting changes count before `m_fingers`, which is only brought up to date in `deliver`: after a
// down and an up within one frame the finger is up, though neither was delivered.
bool Dispatcher::isDown(int finger) {
    if (const Change* last = lastChange(finger)) return last->phase <= TouchEvent::moved;
    return m_fingers.contains(finger);
}

void Dispatcher::fingerDown(int finger, Point viewPoint) {
    // The window may have missed the lifting.
    if (isDown(finger)) m_changes.push_back({finger, TouchEvent::cancelled, {}});
    m_changes.push_back({finger, TouchEvent::began, viewPoint});
}

void Dispatcher::fingerMoved(int finger, Point viewPoint) {
    if (!isDown(finger)) return;
    Change* last = lastChange(finger);
    // Moves to 10, 20 and 30 within a frame leave one change with 30. After a waiting `began` a
    // new change is added, so that the place of the touch-down isn't overwritten.
    if (last && last->phase == TouchEvent::moved)
        last->point = viewPoint;
    else
        m_changes.push_back({finger, TouchEvent::moved, viewPoint});
}

void Dispatcher::fingerUp(int finger, Point viewPoint) {
    if (isDown(finger)) m_changes.push_back({finger, TouchEvent::ended, viewPoint});
}

void Dispatcher::cancelAll() {
    std::vector<int> fingers;
    for (const auto& [id, finger] : m_fingers) fingers.push_back(id);
    for (const Change& change : m_changes)
        if (!contains(fingers, change.finger)) fingers.push_back(change.finger);
    for (const int finger : fingers)
        if (isDown(finger)) m_changes.push_back({finger, TouchEvent::cancelled, {}});
}

// Typed input is taken out first, so what a handler types waits for the next call. Touch changes
// are taken until none is left, so a `cancelAll` inside a touch handler still takes effect in this
// one.
void Dispatcher::deliver(const Node* scene) {
    removeIf([](const Listener& each) { return each.m_hasNode && !each.m_node; });
    for (const Typed& typed : std::exchange(m_typed, {})) {
        if (typed.isKey)
            emit("key " + typed.text);
        else if (const auto typist = m_typist)
            typist(typed.text);
    }
    while (!m_changes.empty()) deliver(nextChanges(), scene);
    m_gestures.step();
    m_accelerometer.step();
}

// Takes the oldest change and, of every other finger, its oldest one if it is of the same phase.
std::vector<Dispatcher::Change> Dispatcher::nextChanges() {
    // With 1 began, 2 began, 1 moved, 2 ended waiting, the calls give both `began`, then the move
    // of 1, then the end of 2. Later changes of a finger stay behind its first, so its phases keep
    // their order.
    std::vector<Change> taken, left;
    std::vector<int> fingers;
    for (const Change& change : m_changes) {
        const bool oldest = !contains(fingers, change.finger);
        fingers.push_back(change.finger);
        (oldest && change.phase == m_changes.front().phase ? taken : left).push_back(change);
    }
    m_changes = std::move(left);
    return taken;
}

void Dispatcher::deliver(const std::vector<Change>& changes, const Node* scene) {
    const TouchEvent event{changes.front().phase, Clock::now()};
    std::vector<Finger*> fingers;
    for (const Change& change : changes) {
        if (event.phase == TouchEvent::began) {
            // Decided once for as long as the finger is down. With multiple touch off, the second
            // of two fingers in one batch finds the first already entered and stays unheard.
            const bool heard = m_enabled && (m_multipleTouch || !anyHeard());
            m_fingers[change.finger] = {make<Touch>(change.finger, change.point), {}, heard};
        }
        const auto it = m_fingers.find(change.finger);
        if (it == m_fingers.end()) continue;
        // While disabled, gestures get no new fingers but still learn that the old ones go.
        if (m_enabled || event.phase != TouchEvent::began)
            m_gestures.finger(change.finger, event.phase, change.point);
        // A cancelled change carries no real point, so the touch keeps its last one.
        if (event.phase == TouchEvent::moved || event.phase == TouchEvent::ended)
            it->second.touch->moveTo(change.point);
        // Pointers into a `std::map` survive insertions, and the fingers are erased only after the
        // handlers have run.
        fingers.push_back(&it->second);
    }

    for (Finger* finger : fingers)
        event.phase == TouchEvent::began ? offer(*finger, event, scene) : tellClaimers(*finger, event);
    tellAllAtOnce(fingers, event);
    if (event.phase >= TouchEvent::ended)
        for (const Change& change : changes) m_fingers.erase(change.finger);
}

// Looks for those who want a new finger.
void Dispatcher::offer(Finger& finger, const TouchEvent& event, const Node* scene) {
    if (!finger.heard) return;
    for (const auto& listener : inOrder(scene)) {
        const auto* one = dynamic_cast<TouchListener*>(listener.get());
        // All-at-once listeners aren't asked here; they get the finger and hear of it in
        // `tellAllAtOnce`.
        if (one && !listener->call(one->began, *finger.touch, event)) continue;
        // 0 when a handler has just removed the listener: `removeIf` couldn't find it with this
        // finger yet.
        if (listener->m_added) finger.listeners.push_back(listener);
        if (one && one->swallow) return;
    }
}

void Dispatcher::tellClaimers(const Finger& finger, const TouchEvent& event) {
    for (const auto& listener : std::vector(finger.listeners)) {
        const auto* one = dynamic_cast<TouchListener*>(listener.get());
        if (one && contains(finger.listeners, listener))
            listener->call(laterHandler(*one, event.phase), *finger.touch, event);
    }
}

void Dispatcher::tellAllAtOnce(const std::vector<Finger*>& fingers, const TouchEvent& event) {
    std::vector<Ptr<Listener>> listeners;
    for (const Finger* finger : fingers)
        for (const auto& listener : finger->listeners)
            if (dynamic_cast<MultiTouchListener*>(listener.get()) && !contains(listeners, listener))
                listeners.push_back(listener);
    // The touches are gathered anew for each listener, as a handler before it may have removed it;
    // then none are left and it isn't called. If one of two new fingers was swallowed, the list
    // holds just the other.
    for (const auto& listener : listeners) {
        MultiTouchListener::Touches touches;
        for (const Finger* finger : fingers)
            if (contains(finger->listeners, listener)) touches.push_back(finger->touch);
        const auto& many = static_cast<const MultiTouchListener&>(*listener);
        if (!touches.empty())
            listener->call(event.phase == TouchEvent::began ? many.began : laterHandler(many, event.phase),
                           touches, event);
    }
}

bool Dispatcher::anyHeard() const {
    return std::any_of(m_fingers.begin(), m_fingers.end(),
                       [](const auto& each) { return each.second.heard; });
}

std::vector<Ptr<Listener>> Dispatcher::inOrder(const Node* scene) const {
    struct Ranked {
        // Compared left to right: one-by-one listeners first (false < true), then priority, so
        // that 0 falls between −5 and 3, then the higher global z, the place in the drawing and
        // the newest. The running numbers are unique, so no two ranks are equal.
        std::tuple<bool, int, float, std::vector<int>, int64_t> rank;
        Ptr<Listener> listener;
    };
    std::vector<Ranked> ranked;
    for (const auto& listener : m_listeners) {
        const bool allAtOnce = dynamic_cast<MultiTouchListener*>(listener.get());
        const int64_t newestFirst = -static_cast<int64_t>(listener->m_added);
        std::vector<int> place;
        float globalZ = 0;
        if (!listener->m_priority) {
            const Ptr<Node> node = listener->m_node.get();
            if (node) place = placeBelow(scene, node.get()), globalZ = node->globalZ();
            if (place.empty()) continue;
        }
        ranked.push_back(
            {{allAtOnce, listener->m_priority, -globalZ, std::move(place), newestFirst}, listener});
    }
    std::sort(ranked.begin(), ranked.end(), [](const Ranked& a, const Ranked& b) { return a.rank < b.rank; });
    std::vector<Ptr<Listener>> result;
    for (auto& each : ranked) result.push_back(std::move(each.listener));
    return result;
}

}  // namespace stage
