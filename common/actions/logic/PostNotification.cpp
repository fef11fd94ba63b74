/*
 * Hands a notification to the shared executor; while none is set, it is dropped.
 */
#include "PostNotification.h"

#include "CQZActionsInterfaces.h"
#include "INotificationExecutor.h"

using Interfaces = CQZActionsInterfaces;

void postNotification(const std::string& name, QzObject* sender) {
    if (Interfaces::ms_pExecutor) Interfaces::ms_pExecutor->executeNotification(name, sender);
}
