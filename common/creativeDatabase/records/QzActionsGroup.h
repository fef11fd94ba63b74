#pragma once

#include "Enumerations.h"
#include "QzOperator.h"
#include "QzSequenceGroup.h"
#include "Triggers.h"
#include "Weak.h"

class QzObject;

namespace stage {
class Action;
}

inline constexpr MemberClass CTriggerFlags{"The action group trigger", CTriggerFlagsData};
inline constexpr MemberClass CTriggerDelay{
    "The delay in seconds that will be added before the action group runs", 0};
inline constexpr MemberClass CMaxNumberOfTimesToRun{"The maximum numbers of time the action group can run",
                                                    1};
inline constexpr MemberClass CAutoActionRunEvery{
    "The duration in seconds between automatic action group sequence", 0};
inline constexpr MemberClass CRunEvery{
    "Defines in witch sequence to run - for example the value of 2 will indicate that the action group will "
    "run only every 2 triggers",
    1};
inline constexpr MemberClass CFirstSequenceToRun{
    "The first sequence to run - for example in case the value is 3, the action group will run only on the "
    "third trigger",
    1};
inline constexpr MemberClass CApplyOnEnum{
    "The graphical entity to tun the action (currently supported \"object\" and \"layer\")",
    CApplyOnEnumData};

// The node that runs a group. Which layer is meant, an attribute of any name tells: 1 is the one of the
// group, 2 the one that holds it, and so on.
class CApplyOn : public CBaseWord<CBaseEnumData> {
public:
    CApplyOn(CStrMemberContainer& group, const char* key, const MemberClass& type, int value)
        : CBaseWord(group, key, type, value, Plain, valueType<CApplyOn>) {}
    int getEnum() const { return get(); }
    void setEnum(int value) { set(value); }

    bool parseProperty(const MemberRow& row, const std::string& text, const Attributes& attributes,
                       std::string& error);
    void AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const;

    int layerLevel = 1;
};

struct RunningGroup {
    stage::Weak<stage::Action> m_run;  // what plays it now
};

// The unit of behaviour of an object: what starts it, how often it may run, and the actions it plays.
class QzActionsGroup : public Declared<QzActionsGroup>, public NotCopied<RunningGroup> {
public:
    CBaseFlags trigger{*this, "qzTrigger", CTriggerFlags, valueOf(CTriggerFlagsData, "onTouchesBegan")};
    CBaseFloat triggerDelay{*this, "qzTriggerDelay", CTriggerDelay};
    CBaseInt maxNumberOfTimesToRun{*this, "qzMaxNumberOfTimesToRun", CMaxNumberOfTimesToRun, 9999999};
    CBaseFloat autoActionRunEvery{*this, "qzAutoActionRunEvery", CAutoActionRunEvery, 9999999};
    CBaseInt runEvery{*this, "qzRunEvery", CRunEvery, 1};
    CBaseInt firstSequenceToRun{*this, "qzFirstSequenceToRun", CFirstSequenceToRun, 1};
    CBaseString notificationIdentifyer{*this, "qzNotificationIdentifyer", CNotificationIdentifyer};
    CApplyOn applyOn{*this, "qzApplyOn", CApplyOnEnum, valueOf(CApplyOnEnumData, "object")};
    CBaseString name{*this, "qzName", CName};

    static constexpr const char* writeOrder =
        "qzTrigger qzApplyOn qzName qzTriggerDelay qzAutoActionRunEvery qzMaxNumberOfTimesToRun qzRunEvery "
        "qzFirstSequenceToRun qzNotificationIdentifyer";
    static constexpr const char* rowOrder =
        "qzTrigger qzTriggerDelay qzMaxNumberOfTimesToRun qzAutoActionRunEvery qzRunEvery "
        "qzFirstSequenceToRun qzNotificationIdentifyer qzName qzApplyOn";

    QzActionsGroup();
    QzActionsGroup(const QzActionsGroup&);
    QzActionsGroup& operator=(const QzActionsGroup&);
    ~QzActionsGroup() override;

    std::string getChildren() const override;
    void addFiles(const QzObject& object, FileList& files) const;  // that its actions need

    // While its object is on show, a group with the trigger "notification" asks to be played when its
    // notification is posted. False when it is registered already.
    bool registerNotificationHandlers(QzObject* object);
    void stopHandlingNotifications();

    OwnedRecord<QzOperator> condition{*this, "qzOperator"};
    OwnedRecords<QzSequenceGroup> sequences{*this, "qzSequenceGroup"};

    // Never in content:
    int m_runCount = 0;         // how often it was started
    bool m_bAlwaysRun = false;  // at every trigger, whatever its limits say; set by code that makes groups

private:
    void handleNotification(const std::string& posted, const stage::Weak<QzObject>& object);
};
