#pragma once

#include <vector>

#include "Action.h"
#include "Node.h"

namespace stage {

// Steps the running actions in the order in which they were started, then the components, once per frame and
// only those whose node is on the stage. Nodes are the usual way to reach it.
class ActionManager {
public:
    void run(Node* node, Action* action);
    // End actions at once, those of one node or all. One that is just being stepped finishes its moment: what
    // takes no time still runs. To let nothing more run, stop the action instead.
    void removeAll(const Node* node);
    void removeAll();

    // --- Called by the engine
    void step(double seconds);
    void remove(Action* action);  // no last moment
    void add(Component* component) { m_components.push_back(component); }
    void remove(Component* component);
    // The action that is being stepped ends with this step: nothing that needs more time may begin.
    bool lastMoment() const { return m_lastMoment; }

private:
    void removeAfterStep(Action* action);

    struct Entry {
        Ptr<Action> action;  // null = ended
        Node* node;          // forgets its actions when it dies
        bool started = false;
    };
    std::vector<Entry> m_entries;
    std::vector<Ptr<Component>> m_components;
    const Action* m_stepped = nullptr;
    bool m_lastMoment = false;
};

}  // namespace stage
