/*
 * Carries out instant actions in a single `update` on the target node, ignoring the progress it is
 * given.
 */
#include "InstantActions.h"

namespace stage {

void Show::update(float) { m_target->setVisible(true); }

void Hide::update(float) { m_target->setVisible(false); }

void ToggleVisibility::update(float) { m_target->setVisible(!m_target->visible()); }

void Place::update(float) {
    // Before `init` there is no position, and the node stays where it is.
    if (m_position) m_target->setPosition(*m_position);
}

void RemoveSelf::update(float) { m_target->removeFromParent(m_cleanup); }

Call* Call::create(std::function<void()> function, Counted* owner) {
    return create([function = std::move(function)](Node*) { function(); }, owner);
}

void Call::init(std::function<void(Node*)> function, Counted* owner) {
    m_function = std::move(function);
    m_owner = owner;
}

void Call::update(float) {
    if (m_function) m_function(target());
}

}  // namespace stage
