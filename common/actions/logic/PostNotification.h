#pragma once

#include <string>

class QzObject;

// Starts what listens to it; see INotificationExecutor for whom it reaches.
void postNotification(const std::string& name, QzObject* sender = nullptr);
