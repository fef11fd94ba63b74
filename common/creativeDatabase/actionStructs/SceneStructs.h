#pragma once

#include "QzActionStructBase.h"

inline constexpr MemberClass CLocation{"the appshelf location"};

// The name counts once it is given; otherwise the id does, where 1000000 is the page that is open. Without a
// time of its own the move takes as long as the page or the book says.
struct QzActionStructMoveToScene : ActionStruct<QzActionStructMoveToScene> {
    CBaseString sceneName{*this, "qzSceneName", CSceneName};
    CBaseInt sceneId{*this, "qzSceneId", CSceneId, -1, Check};
    CBaseFloat transactionNextTime{*this, "qzTransactionNextTime", CTransactionNextTime, 0, Check};
    CBaseEnum transitionType{*this, "qzTransitionType", CPageTransitionEnum,
                             valueOf(CPageTransitionEnumData, "fade")};

    static constexpr const char* writeOrder = "qzSceneId qzTransactionNextTime";
};

// Once the page is loaded the notification is posted; without one the page turns.
struct QzActionStructMoveToSceneAsync : ActionStruct<QzActionStructMoveToSceneAsync> {
    CBaseString sceneName{*this, "qzSceneName", CSceneName};
    CBaseString onCompletedNotification{*this, "qzOnCompletedNotification", CNotificationIdentifyer};
};

struct QzActionStructStartBook : ActionStruct<QzActionStructStartBook> {
    CBaseEnum transitionType{*this, "qzTransitionType", CPageTransitionEnum,
                             valueOf(CPageTransitionEnumData, "fade")};
};

struct QzActionStructStartBookShelf : ActionStruct<QzActionStructStartBookShelf> {
    CBaseString location{*this, "qzLocation", CLocation};

    // Set by code: 1 closes the shelf, 2 shows it with a movement, 3 does nothing, others show it at once.
    int shelfMode = 0;
};

struct QzActionStructScaleScene : ActionStruct<QzActionStructScaleScene> {
    CBaseFloat scaleX{*this, "qzScaleX", CScaleX, 1, Check};
    CBaseFloat scaleY{*this, "qzScaleY", CScaleY, 1, Check};
    CBaseXYPos basePosition{*this, "qzBasePosition", CBasePosition, {}, Check};
};
