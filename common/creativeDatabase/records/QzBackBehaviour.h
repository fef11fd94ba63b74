#pragma once

#include "CommonMembers.h"
#include "Members.h"

inline constexpr MemberClass CBehavior{"The behaviour of the back button - moveToScene/exitApp/moreApps"};

// What the back button does on a scene when no dialog and no script has taken it.
class QzBackBehaviour : public Declared<QzBackBehaviour> {
public:
    CBaseString behavior{*this, "qzBehavior", CBehavior, "moreApps"};
    CBaseString sceneName{*this, "qzSceneName", CSceneName};
};
