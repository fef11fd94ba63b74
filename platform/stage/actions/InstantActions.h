/*
 * Declares actions that do their whole work in one `update`: they show, hide, flip, place or
 * remove the node, or call a function. What `init` stores is used when the action runs and isn't
 * used up by it.
 */
#pragma once

#include <functional>
#include <optional>

#include "Action.h"
#include "Sprite.h"

namespace stage {

class Show : public InstantAction {
public:
    static Show* create() { return createPooled<Show>(); }
    void update(float) override;
};

class Hide : public InstantAction {
public:
    static Hide* create() { return createPooled<Hide>(); }
    void update(float) override;
};

// Goes by the state at the moment it runs, so running it twice restores the first one.
class ToggleVisibility : public InstantAction {
public:
    static ToggleVisibility* create() { return createPooled<ToggleVisibility>(); }
    void update(float) override;
};

// Mirrors a sprite's picture, or shows it as it is.
template <void (Sprite::*set)(bool)>
class Flip : public InstantAction {
public:
    static Flip* create(bool flipped) { return createPooled<Flip>(flipped); }
    void init(bool flipped) { m_flipped = flipped; }
    void update(float) override {
        auto* sprite = dynamic_cast<Sprite*>(target());
        // A node that isn't a sprite is left alone, and so is any node before `init` has set the
        // value.
        if (sprite && m_flipped) (sprite->*set)(*m_flipped);
    }

private:
    std::optional<bool> m_flipped;
};
using FlipX = Flip<&Sprite::setFlipX>;
using FlipY = Flip<&Sprite::setFlipY>;

class Place : public InstantAction {
public:
    static Place* create(Point position) { return createPooled<Place>(position); }
    void init(Point position) { m_position = position; }
    void update(float) override;

private:
    std::optional<Point> m_position;
};

class RemoveSelf : public InstantAction {
public:
    static RemoveSelf* create(bool cleanup = true) { return createPooled<RemoveSelf>(cleanup); }
    void init(bool cleanup) { m_cleanup = cleanup; }
    void update(float) override;

private:
    bool m_cleanup = true;
};

// Calls a function, which may take the node that runs the action. The function's data and the owner live as
// long as the action, run or not.
class Call : public InstantAction {
public:
    static Call* create(std::function<void()> function, Counted* owner = nullptr);
    // A lambda picks the overload by its parameters, as `std::function` accepts only what it can
    // call: `[] {}` takes the one above, `[](Node*) {}` this one.
    static Call* create(std::function<void(Node*)> function, Counted* owner = nullptr) {
        return createPooled<Call>(std::move(function), owner);
    }
    void init(std::function<void(Node*)> function, Counted* owner = nullptr);
    void update(float) override;

private:
    std::function<void(Node*)> m_function;
    // Keeps an object alive that the function may refer to by a bare pointer; `update` doesn't use
    // it.
    Ptr<Counted> m_owner;
};

}  // namespace stage
