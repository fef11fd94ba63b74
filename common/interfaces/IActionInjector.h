#pragma once

class QzActionStructBase;

namespace stage {
class Action;
}

// May take over a whole action group: the parental gate lets it wait until a grown-up has agreed.
class IActionInjector {
public:
    virtual ~IActionInjector() = default;
    // Whether the group of this action is taken over. Asked for each action until one is.
    virtual bool takesOver(const QzActionStructBase& action) const = 0;
    // What to play in place of the group, which is null when it has nothing to play.
    virtual stage::Action* getInjectedAction(stage::Action* group) = 0;
};
