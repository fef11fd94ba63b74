/*
 * Steps the running actions and then the components. An action knows its index in m_entries by
 * m_entry, and its node lists it too; run and remove keep these in agreement. Ended entries stay
 * as nulls until step closes the gaps, so indexes hold while actions start and stop others during
 * the pass.
 */
#include "ActionManager.h"

#include <algorithm>

#include "Journal.h"

namespace stage {

void ActionManager::run(Node* node, Action* action) {
    if (action->m_entry >= 0) return log(6, "stage", "an action was started that is still running");
    action->m_entry = static_cast<int>(m_entries.size());
    action->m_target = node;
    action->m_stopped = false;
    m_entries.push_back({action, node});
    node->m_actions.push_back(action);
}

void ActionManager::remove(Action* action) {
    if (action->m_entry < 0) return;
    Entry& entry = m_entries[action->m_entry];
    std::erase(entry.node->m_actions, action);
    action->m_entry = -1;
    // The slot is only emptied and the release put off, as this may be called from within the
    // action's own step.
    releaseLater(std::exchange(entry.action, nullptr));
}

void ActionManager::removeAfterStep(Action* action) {
    // The action being stepped is only marked; step() removes it once its step returns.
    if (action == m_stepped)
        m_lastMoment = true;
    else
        remove(action);
}

void ActionManager::removeAll(const Node* node) {
    // Backwards, because remove() erases from this very list.
    for (size_t i = node->m_actions.size(); i-- > 0;) removeAfterStep(node->m_actions[i]);
}

void ActionManager::removeAll() {
    for (size_t i = 0; i < m_entries.size(); ++i)
        if (Action* action = m_entries[i].action.get()) removeAfterStep(action);
}

void ActionManager::remove(Component* component) {
    const auto it = std::find(m_components.begin(), m_components.end(), component);
    if (it != m_components.end()) releaseLater(std::exchange(*it, nullptr));
}

void ActionManager::step(double seconds) {
    // Nodes on the stage outlive the frame, and so does an action that is removed meanwhile: nothing here
    // needs to hold them. What is started during the pass waits for the next one.
    const size_t actions = m_entries.size();
    for (size_t i = 0; i < actions; ++i) {
        Action* action = m_entries[i].action.get();
        if (!action) continue;
        // Indexed anew each time: run() may grow m_entries during a step, which would leave a
        // reference dangling.
        Node* node = m_entries[i].node;
        if (!node->m_onStage || node->m_paused) continue;
        m_stepped = action;
        m_lastMoment = false;
        const bool first = !std::exchange(m_entries[i].started, true);
        if (first) action->start(node);
        // The first step takes 0 seconds, so time counts from the frame in which the action
        // starts.
        const double left = action->step(first ? 0 : seconds);
        // Otherwise an action restarted from slot 3 into slot 7 would be ended in its new slot by
        // remove().
        if (m_entries[i].action != action) continue;  // stopped, and perhaps started anew
        action->m_done = left >= 0;
        if (left >= 0 || m_lastMoment) remove(action);
    }
    m_stepped = nullptr;
    m_lastMoment = false;

    const size_t components = m_components.size();
    for (size_t i = 0; i < components; ++i)
        if (Component* component = m_components[i].get()) component->update(static_cast<float>(seconds));

    std::erase(m_components, nullptr);
    // Closes the gaps in order and renumbers: A, null, C becomes A at 0 and C at 1.
    size_t kept = 0;
    for (Entry& entry : m_entries) {
        if (!entry.action) continue;
        entry.action->m_entry = static_cast<int>(kept);
        if (&entry != &m_entries[kept]) m_entries[kept] = std::move(entry);
        ++kept;
    }
    m_entries.resize(kept);
}

}  // namespace stage
