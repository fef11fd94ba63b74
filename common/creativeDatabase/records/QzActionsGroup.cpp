/*
 * Connects an action group to its surroundings: the level in its "apply on" member, the files its
 * actions need, and the notification that starts it. With a notification trigger,
 * registerNotificationHandlers enters the group as an observer, and a post then runs through
 * handleNotification to the executor. The group itself is the observer's key, so it must be taken
 * out before it goes away.
 */
#include "QzActionsGroup.h"

#include "CQZActionsInterfaces.h"
#include "INotificationExecutor.h"
#include "NotificationCenter.h"
#include "Numbers.h"
#include "QzObject.h"
#include "XmlText.h"
#include "qzLog.h"

bool CApplyOn::parseProperty(const MemberRow& row, const std::string& text, const Attributes& attributes,
                             std::string& error) {
    // The first attribute is taken as the level, whatever its name. If it isn't a number the level
    // becomes 0; with no attributes it stays as it was.
    if (!attributes.empty() && !stage::leadingNumber(attributes.first(), layerLevel)) layerLevel = 0;
    return CBaseWord::parseProperty(row, text, attributes, error);
}

void CApplyOn::AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const {
    // Level 1 and an unset value are written without the attribute; level 2 adds level="2" to the
    // element.
    if (layerLevel == 1 || get() == -1) return CBaseWord::AddMembersToXml(row, parent);
    addElement(parent, row.key, getStringValue(), {{"level", std::to_string(layerLevel)}});
}

QzActionsGroup::QzActionsGroup() = default;
// Copies members, not the registration: the centre knows the original's address, so a copy has to
// register for itself.
QzActionsGroup::QzActionsGroup(const QzActionsGroup&) = default;
QzActionsGroup& QzActionsGroup::operator=(const QzActionsGroup&) = default;

// The observer's callback holds a plain pointer to this group, which would dangle if it stayed in
// the centre.
QzActionsGroup::~QzActionsGroup() { stopHandlingNotifications(); }

std::string QzActionsGroup::getChildren() const {
    return childRow("qzOperator", "Operator", "The group plays only while this is true") +
           childRow("qzSequenceGroup", "SequenceGroup",
                    "Actions that run together; one sequence follows the other");
}

void QzActionsGroup::addFiles(const QzObject& object, FileList& files) const {
    // Takes in the actions of each sequence without looking at the group's condition, so files are
    // listed even for a group that won't play.
    for (const auto& sequence : sequences)
        for (const auto& action : sequence->actions) action->addFiles(object, files);
}

bool QzActionsGroup::registerNotificationHandlers(QzObject* object) {
    // Having nothing to register counts as success, so false means that the centre didn't accept
    // the observer.
    if (!(trigger.getFlags() & valueOf(CTriggerFlagsData, "notification"))) return true;
    const std::string wanted = notificationIdentifyer.getString();
    // The callback holds the object weakly: a registered group doesn't keep its object alive, and
    // a post after the object's death finds null.
    const bool isNew = WUX::NotificationCenter::sharedNotificationCenter().addObserver(
        wanted, this,
        [this, owner = stage::Weak<QzObject>(object)](const std::string& posted, WUX::NotificationData*) {
            handleNotification(posted, owner);
        });
    if (isNew) qzPrint("[Notifications] Object  is interested in notification %s", wanted.c_str());
    return isNew;
}

void QzActionsGroup::stopHandlingNotifications() {
    // Doesn't depend on the trigger, so a group whose trigger changed after it registered is taken
    // out too.
    WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this);
    if (trigger.getFlags() & valueOf(CTriggerFlagsData, "notification"))
        qzPrint("[Notifications] Object  is not interested in notifications any more");
}

void QzActionsGroup::handleNotification(const std::string& posted, const stage::Weak<QzObject>& object) {
    INotificationExecutor* executor = CQZActionsInterfaces::ms_pExecutor;
    // A dead object, one without a layer or a missing executor ends this without a log entry.
    if (!object || !object->m_pLayer || !executor) return;
    // The executor may decline; m_triggerCount goes up only for a group that started.
    const bool started = executor->playActionGroup(object->m_pLayer.get(), object.get(), this);
    // What the group played may have deleted both of them.
    if (started && object) ++object->m_triggerCount;
    qzPrint("[Notifications] Notification %s %s on object ", posted.c_str(), started ? "handled" : "skipped");
}
