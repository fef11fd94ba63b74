#pragma once

#include "CommonMembers.h"
#include "Members.h"

inline constexpr MemberClass CSceneNameList{"A list of scene names"};

// A named group of scenes, for statistics.
class QzActivity : public Declared<QzActivity> {
public:
    CBaseString name{*this, "qzName", CName};
    CBaseStringList sceneNameList{*this, "qzSceneNameList", CSceneNameList};
};
