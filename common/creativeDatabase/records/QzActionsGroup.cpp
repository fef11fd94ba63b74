#include "QzActionsGroup.h"

#include "CQZActionsInterfaces.h"
#include "INotificationExecutor.h"
#include "NotificationCenter.h"
#include "QzObject.h"
#include "qzLog.h"

QzActionsGroup::~QzActionsGroup() { stopHandlingNotifications(); }

std::string QzActionsGroup::getChildren() const {
    return "<tr><td><a href=\"#SequenceList\">qzSequenceList</a></td><td>An array that hold all "
           "sequences</td></tr>"
           "<tr><td><a href=\"#Operator\">qzCondition</a></td><td>Operator  - need to add "
           "description</td></tr>";
}

bool QzActionsGroup::registerNotificationHandlers(QzObject* object) {
    if (!(trigger.getFlags() & valueOf(CTriggerFlagsData, "notification"))) return true;
    return WUX::NotificationCenter::sharedNotificationCenter().addObserver(
        notificationIdentifyer.getString(), this,
        [this, owner = stage::Weak<QzObject>(object)](const std::string& posted, WUX::NotificationData*) {
            handleNotification(posted, owner);
        });
}

void QzActionsGroup::stopHandlingNotifications() {
    WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this);
}

void QzActionsGroup::handleNotification(const std::string& posted, const stage::Weak<QzObject>& object) {
    INotificationExecutor* executor = CQZActionsInterfaces::ms_pExecutor;
    if (!object || !object->m_pLayer || !executor) return;
    const bool started = executor->playActionGroup(object->m_pLayer.get(), object.get(), this);
    // What the group played may have deleted both of them.
    if (started && object) ++object->m_triggerCount;
    qzPrint("[Notifications] Notification %s %s", posted.c_str(), started ? "handled" : "skipped");
}
