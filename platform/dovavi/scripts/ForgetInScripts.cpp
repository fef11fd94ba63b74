#include "ForgetInScripts.h"

#include "Behavior.h"
#include "BehaviorResource.h"
#include "IBehaviorTarget.h"

namespace WUX {

void forgetInScripts(void*) {}  // no script has seen anything yet

}  // namespace WUX
