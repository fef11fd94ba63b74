#pragma once

#include "CQZActionsInterfaces.h"
#include "INotificationExecutor.h"
#include "Notifications.h"

// Starts what listens to it; see INotificationExecutor for whom it reaches.
inline void postNotification(const std::string& name, QzObject* sender = nullptr) {
    if (INotificationExecutor* executor = CQZActionsInterfaces::ms_pExecutor)
        executor->executeNotification(name, sender);
}
