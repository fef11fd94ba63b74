#pragma once

#include <vector>

#include "QzActionStructBase.h"

// What happens when pieces of a puzzle or clothes are touched, dragged and dropped. Code makes these actions
// while it lays a puzzle out, and fills in all that content can't say.

class QzObject;
class QzObjectStructPlacementPuzzle;
class QzObjectStructPuzzle;

struct QzActionStructPuzzleBase : ActionStruct<QzActionStructPuzzleBase> {
    stage::Weak<QzObjectStructPlacementPuzzle> gameConfig;
    stage::Weak<QzObject> targetObject;            // where the piece belongs; the first object of a dress
    stage::Weak<QzObjectStructPuzzle> itemObject;  // the chosen dress; null: the piece that was touched
};

struct QzActionStructPuzzleTouchBegan
    : ActionStruct<QzActionStructPuzzleTouchBegan, QzActionStructPuzzleBase> {
    int itemIndex = 0;
    std::string touchSound;  // "": one of the game's, at random
};

struct QzActionStructPuzzleMoved : ActionStruct<QzActionStructPuzzleMoved, QzActionStructPuzzleBase> {
    CBaseString tailParticle{*this, "qzTailParticle", CParticlesPlist};
    CBaseString inPlaceSound{*this, "qzInPlaceSound", CPuzzleInPlaceSound};
    CBaseString successParticle{*this, "qzSuccessParticle", CParticlesPlist};
    CBaseStringList successSoundList{*this, "qzSuccessSoundList", CGameSuccessSoundList};

    std::string notificationId;       // of the target
    std::string groupNotificationId;  // of the piece's group, if it has one
    float inPlaceSoundDelay = 0;      // in seconds
    int inPlaceTolerance = 2;         // in percent
};

struct QzActionStructPuzzleTouchEnded
    : ActionStruct<QzActionStructPuzzleTouchEnded, QzActionStructPuzzleBase> {
    CBaseFloat snapBackDuration{*this, "qzSnapBackDuration", CPuzzleSnapBackDuration, 0.5};
    CBaseString snapBackSound{*this, "qzSnapBackSound", CPuzzleSnapBackSound};
    CBaseInt opacity{*this, "qzOpacity", COpacity, 255};

    int itemIndex = 0;
    stage::Weak<QzObject> closeButton;  // of the vocabulary
};

struct QzActionStructDressupTouchEnded
    : ActionStruct<QzActionStructDressupTouchEnded, QzActionStructPuzzleBase> {
    std::vector<stage::Weak<QzObject>> itemObjects;  // that show the dress
    bool forceReplace = false;                       // of the categories, even by the same one
    std::string particles;                           // in place of the game's
    std::string categoryType;                        // "color", or any other for images
};
