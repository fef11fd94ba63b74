/*
 * Holds the settings of three ready-made behaviours. The snap-back and hot-spot records are plain
 * sets of fields, while QzObjectStructCompound has its own copying: both the constructor and the
 * assignment copy the inherited part first and then call takeValues, which fixes the current
 * results.
 */
#pragma once

#include "QzObject.h"

// Objects that a load-time pass gives the action groups for a ready-made behaviour.

inline constexpr MemberClass CNumberOfActions{"The number of action to generate for the compound object", 1};
inline constexpr MemberClass CSecondFile{"The second file for the \"snapBack\" compound"};
inline constexpr MemberClass CThirdFile{"The third file for the \"snapBack\" compound"};
inline constexpr MemberClass CMoveDirectionEnum{"The moving direction for the \"hotSpot\" compound ",
                                                CMoveDirectionEnumData};
inline constexpr MemberClass CMoveTo{
    "The move to option for the \"hotSpot\" compound (\"touch\", \"toTouch\")"};

// It shrinks and grows, jiggles or shows a tip. A copy keeps what expressions give at the moment of copying.
class QzObjectStructCompound : public Declared<QzObjectStructCompound, QzObject> {
public:
    CBaseFloat duration{*this, "qzDuration", CDuration};
    CBaseInt numberOfActions{*this, "qzNumberOfActions", CNumberOfActions, 1};

    QzObjectStructCompound() = default;
    // The two fields are not in the initializer list, so their default initializers run first and
    // tie them to the new record, not to other.
    QzObjectStructCompound(const QzObjectStructCompound& other) : Declared(other) { takeValues(other); }
    QzObjectStructCompound& operator=(const QzObjectStructCompound& other) {
        Declared::operator=(other);
        takeValues(other);
        return *this;
    }

private:
    void takeValues(const QzObjectStructCompound& other) {
        duration = other.duration;
        numberOfActions = other.numberOfActions;
        // An expression that gives 2 now becomes a plain 2, and later changes of its variables do
        // not reach the copy. A value at its default is skipped, so it goes on counting as
        // default.
        if (!duration.atDefault()) duration.setFloat(duration.getFloat());
        if (!numberOfActions.atDefault()) numberOfActions.setInt(numberOfActions.getInt());
    }
};

class QzObjectStructCompoundSnapBack : public Declared<QzObjectStructCompoundSnapBack, QzObject> {
public:
    CBaseFloat duration{*this, "qzDuration", CDuration};
    CBaseString secondFile{*this, "qzSecondFile", CSecondFile, "", File};
    CBaseString thirdFile{*this, "qzThirdFile", CThirdFile, "", File};
};

class QzObjectStructHotSpot : public Declared<QzObjectStructHotSpot, QzObject> {
public:
    CBaseEnum moveDirection{*this, "qzMoveDirection", CMoveDirectionEnum,
                            valueOf(CMoveDirectionEnumData, "topLeft")};
    CBaseString moveTo{*this, "qzMoveTo", CMoveTo, "touch"};
};
