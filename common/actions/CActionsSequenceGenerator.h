#pragma once

#include "ActionInfo.h"

namespace stage {
class Action;
}

// May take over a whole action group: the parental gate lets it wait until a grown-up has agreed.
class IActionInjector {
public:
    virtual ~IActionInjector() = default;
    // What to play in place of the group; null = the group itself. Asked for each action until it answers.
    virtual stage::Action* getInjectedAction(const ActionInfo& info) = 0;
    // What the group would have played, and whether it belongs to the page that is being prepared.
    virtual void setOriginalAction(stage::Action* action, bool inNextScene) = 0;
};

// Turns content's actions into what the engine plays. All answers are pooled, and null when there is nothing
// to play.
namespace CActionsSequenceGenerator {

// The sequence groups one after another, the actions of each together.
stage::Action* generateFromActionGroupStruct(ActionInfo info, IActionInjector* injector = nullptr,
                                             bool inNextScene = false);
// One action by itself.
stage::Action* generateFromActionStruct(const ActionInfo& info);

}  // namespace CActionsSequenceGenerator
