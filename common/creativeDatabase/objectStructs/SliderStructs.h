/*
 * Gathers the settings that sliders have in common and builds the achievements dialog's settings
 * on top of them. The dialog's class derives from SliderKeys through Declared, so it has the
 * slider keys and their defaults besides its own keys for timed missions. A change to a key or
 * default in SliderKeys therefore reaches the dialog as well. Nothing here moves or draws: the
 * classes hold values, and the descriptors above them give explanations and, in places, numeric
 * bounds.
 */
#pragma once

#include "QzLayer.h"

inline constexpr MemberClass CMenuHeight{"The menu height", 10, 100};
inline constexpr MemberClass CMenuTouchWidth{"The menu touch area width", 10, 100};
inline constexpr MemberClass CMenuTouchHeight{"The menu touch area height", 10, 100};
inline constexpr MemberClass CNumberOfItemInRow{"The number of items in a row in a slide menu", 1, 1000};
inline constexpr MemberClass CNumberOfItemInCol{"The number of items in a column in a slide menu", 1, 1000};
inline constexpr MemberClass CIsLooped{
    "define if the object has a looped behavior (use for menu for example) yes/no"};
inline constexpr MemberClass CIsHorizontal{"define is the object has an horizontal or vertical behavior"};
inline constexpr MemberClass CScrollSound{"the slider scroll sound"};
inline constexpr MemberClass CFriction{"The friction of the slide menu", 0, 100};
inline constexpr MemberClass CShift{"The shift in items for the slider when started", 0};
inline constexpr MemberClass CAnimationShift{
    "The shift in items for the slider when doing the start animation"};
inline constexpr MemberClass CMovingSpeed{"slider moving speed", -1000, 1000};

// What content says about any slider. Its base position is its lower left corner; shifts count in items.
class SliderKeys : public Declared<SliderKeys, QzObject> {
public:
    CBaseStringList objectsIdList{*this, "qzObjectsIdList", CObjectsIdList};
    CBaseFloat menuWidth{*this, "qzMenuWidth", CMenuWidth};
    CBaseFloat menuHeight{*this, "qzMenuHeight", CMenuHeight};
    CBaseFloat menuTouchWidth{*this, "qzMenuTouchWidth", CMenuTouchWidth};
    CBaseFloat menuTouchHeight{*this, "qzMenuTouchHeight", CMenuTouchHeight};
    // Kept as a float, so a value such as 2.5 survives and isn't cut to 2; the descriptor's bounds
    // begin at 1.
    CBaseFloat numberOfItemInRow{*this, "qzNumberOfItemInRow", CNumberOfItemInRow, 1};
    CBaseFloat numberOfItemInCol{*this, "qzNumberOfItemInCol", CNumberOfItemInCol, 1};
    CBaseBool isLooped{*this, "qzIsLooped", CIsLooped, true};
    CBaseBool isHorizontal{*this, "qzIsHorizontal", CIsHorizontal, true};
    // Sliders that content doesn't name are all called "slider", so the name alone can't tell them
    // apart.
    CBaseString name{*this, "qzName", CName, "slider"};
    CBaseString scrollSound{*this, "qzScrollSound", CScrollSound, "", File};
    CBaseFloat friction{*this, "qzFriction", CFriction, 0.5};
    CBaseFloat shift{*this, "qzShift", CShift};
    CBaseStringList soundList{*this, "qzSoundList", CSoundList, File};
    CBaseFloat startAnimationTime{*this, "qzStartAnimationTime", CDuration};
    CBaseFloat startAnimationShift{*this, "qzStartAnimationShift", CAnimationShift};
    // One key serves both up and left, so a slider whose isHorizontal changes keeps its
    // notifications under the same keys.
    CBaseString moveUpOrLeftNotification{*this, "qzMoveUpOrLeftNotification", CNotificationIdentifyer};
    CBaseString moveDownOrRightNotification{*this, "qzMoveDownOrRightNotification", CNotificationIdentifyer};
    CBaseString onMovingUpOrLeftNotification{*this, "qzOnMovingUpOrLeftNotification",
                                             CNotificationIdentifyer};
    CBaseString onMovingDownOrRightNotification{*this, "qzOnMovingDownOrRightNotification",
                                                CNotificationIdentifyer};
    // The bounds reach from −1000 to 1000, so the speed has a sign; code that needs only its size
    // has to take the absolute value.
    CBaseFloat movingSpeed{*this, "qzMovingSpeed", CMovingSpeed, 10};
};

inline constexpr MemberClass CIncludeTimedMissions{
    "define whether we should include timed missions in the achievements dialog or not"};
inline constexpr MemberClass CTimedMissionsDescriptionPosition{
    "the Timed mission description position (percentage from screen)", 0, 100};
inline constexpr MemberClass CTimedMissionsCheckBoxPosition{
    "the Timed mission checkbox position (percentage from screen)", 0, 100};
inline constexpr MemberClass CTimedMissionsCheckBoxImages{"two images to simulate checkbox"};
inline constexpr MemberClass CTimedMissionsDescriptionColor{"The color of the timed mission description"};
inline constexpr MemberClass CTimedMissionsGapBetweenLines{
    "the gap (in scren precentage) between timed mission lines", 0, 100};

// One of the book's dialogs. Only its background is shown, at its base position.
class QzObjectStructAchievementsDialog : public Declared<QzObjectStructAchievementsDialog, SliderKeys> {
public:
    CBaseBool includeTimedMissions{*this, "qzIncludeTimedMissions", CIncludeTimedMissions};
    // The default {0, 0} is also a real place in percent, the origin, so the numbers alone don't
    // show that content gave no position.
    CBaseXYPos timedMissionsDescriptionPosition{
        *this, "qzTimedMissionsDescriptionPosition", CTimedMissionsDescriptionPosition, {0, 0}, Check};
    CBaseXYPos timedMissionsCheckBoxPosition{
        *this, "qzTimedMissionsCheckBoxPosition", CTimedMissionsCheckBoxPosition, {0, 0}, Check};
    CBaseStringList timedMissionsCheckBoxImages{*this, "qzTimedMissionsCheckBoxImages",
                                                CTimedMissionsCheckBoxImages, File};
    // Content that names no font leaves −1, so a reader has to deal with that before it uses the
    // value to look up a font.
    CBaseEnum timedMissionsDescriptionFont{*this, "qzTimedMissionsDescriptionFont", CFontTypeEnum, -1};
    // The components are fractions and not numbers up to 255: 0.42 corresponds to about 107 of
    // 255.
    CBaseColor timedMissionsDescriptionColor{*this,
                                             "qzTimedMissionsDescriptionColor",
                                             CTimedMissionsDescriptionColor,
                                             {0.42f, 0.89f, 0.93f, 1},
                                             Check};
    CBaseFloat timedMissionsGapBetweenLines{*this, "qzTimedMissionsGapBetweenLines",
                                            CTimedMissionsGapBetweenLines, 0, Check};
    CSingleImage backGroundImage{*this, "qzBackGroundImage", CImageFile, "", File};
};
