#include "RuntimeActions.h"

#include "CActionsFactory.h"

void registerMotionActions(CActionsFactory& actions);

void registerRuntimeActions() {
    CActionsFactory& actions = CActionsFactory::instance();
    registerMotionActions(actions);
}
