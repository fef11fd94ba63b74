#pragma once

#include <string>

class QzActionsGroup;
class QzLayer;
class QzObject;

namespace stage {
class Action;
}

// Starts action groups: those that wait for a notification, or a given one.
class INotificationExecutor {
public:
    virtual ~INotificationExecutor() = default;

    // Names that begin with a number reach only some groups: from 850 to 900 those of the sender, from 1 to
    // 849 those of its layer. All others reach everyone who listens.
    virtual void executeNotification(const std::string& name, QzObject* sender = nullptr) = 0;
    virtual void executeTargetedNotification(const std::string& name, QzObject* target) = 0;  // on it alone

    // Starts the group if its limits, its condition and the state of its object allow it; answers whether it
    // did. `fromPreviousStart`: the delay counts from when the group last started. `extra` runs last.
    virtual bool playActionGroup(QzLayer* layer, QzObject* object, QzActionsGroup* group, float delay = 0,
                                 bool fromPreviousStart = false, stage::Action* extra = nullptr) = 0;
};
