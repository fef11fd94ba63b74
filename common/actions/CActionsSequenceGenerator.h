#pragma once

#include "ActionInfo.h"

class IActionInjector;

namespace stage {
class Action;
}

// Turns content's actions into what the engine plays. Answers are pooled; null when there is nothing to play.
namespace CActionsSequenceGenerator {

// The sequence groups one after another, the actions of each together.
stage::Action* generateFromActionGroupStruct(ActionInfo info, IActionInjector* injector = nullptr);
// One action by itself.
stage::Action* generateFromActionStruct(const ActionInfo& info);

}  // namespace CActionsSequenceGenerator
