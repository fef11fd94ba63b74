#pragma once

#include "RecordClass.h"

// Properties that several families of records use. One that belongs to a single family stands beside its
// record.

inline constexpr MemberClass CId{"The object Id"};
inline constexpr MemberClass CName{"The name"};
inline constexpr MemberClass CType{"The type of the operator/operation/object"};
inline constexpr MemberClass CScript{"A Lua expresion used by operator/operation"};
inline constexpr MemberClass CSceneName{"The name of the scene to move too"};
inline constexpr MemberClass CFile{"The file name use for this action (full path)"};
inline constexpr MemberClass CNotificationIdentifyer{
    "The notification ID (please use ID in range of 1-500 for notifications inside layer and in range of "
    "1000-1500 for "
    "notifications between layers)"};

inline constexpr MemberClass CVisible{"The object visibility state"};
inline constexpr MemberClass CEnabled{"The object enable/disable state"};
inline constexpr MemberClass CZOrder{"The Z-Order of the object"};
inline constexpr MemberClass COpacity{"The object opacity level (0-255, 0=transparent 255=solid)", 0, 255};
inline constexpr MemberClass CScale{"The object scale factor"};
inline constexpr MemberClass CScaleX{"The scaling factor on X axis", 0};
inline constexpr MemberClass CScaleY{"The scaling factor on Y axis", 0};
inline constexpr MemberClass CRotate{"The object base rotate angle in degrees"};
inline constexpr MemberClass CRedPercentage{
    "The red color percentage (0 is without red color, 100 is with full red color)", -100, 100};
inline constexpr MemberClass CGreenPercentage{
    "The green color percentage (0 is without green color, 100 is with full green color)", -100, 100};
inline constexpr MemberClass CBluePercentage{
    "The blue color percentage (0 is without blue color, 100 is with full blue color)", -100, 100};
inline constexpr MemberClass CImageGroupIndex{
    "The image group id - used for using the same image index through scenes", -1};
