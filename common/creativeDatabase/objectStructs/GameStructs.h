#pragma once

#include "LabelStructs.h"

inline constexpr MemberClass CGameTime{"the Game total time", 0, {0, 200}};
inline constexpr MemberClass CRequestTime{"the time to show a request", 0, {0, 200}};
inline constexpr MemberClass CRequestMaxDelay{"the maximum time interval to delay request", 0, {0, 200}};
inline constexpr MemberClass CNumberOfRequests{"the number of requests per game", 0, {0, 200}};
inline constexpr MemberClass CHappyMeterPosition{"define the position of happy meter", 0, 100};
inline constexpr MemberClass CProgressViewPosition{"define the position of progress view", 0, 100};

// A game in which customers ask for products and want to be served in time. Times are in seconds. The first
// image of the meter and of the progress view fills what its second one shows empty.
class QzObjectStructServeItGame : public Declared<QzObjectStructServeItGame, QzObject> {
public:
    CBaseStringList requestersIdList{*this, "qzRequestersIdList", CObjectsIdList};
    CBaseStringList productsIdList{*this, "qzProductsIdList", CObjectsIdList};
    CBaseInt gameTime{*this, "qzGameTime", CGameTime, 0, Check};
    CBaseInt requestTime{*this, "qzRequestTime", CRequestTime, 0, Check};
    CBaseInt requestMaxDelay{*this, "qzRequestMaxDelay", CRequestMaxDelay, 0, Check};
    CBaseInt numberOfRequests{*this, "qzNumberOfRequests", CNumberOfRequests, 0, Check};
    CMultipleItem happyMeterImage{*this, "qzHappyMeterImage", CImages, File};
    CBaseXYPos happyMeterPosition{*this, "qzHappyMeterPosition", CHappyMeterPosition, {50, 50}};
    CMultipleItem progressViewImage{*this, "qzProgressViewImage", CImages, File};
    CBaseXYPos progressViewPosition{*this, "qzProgressViewPosition", CProgressViewPosition, {50, 50}};

    static constexpr const char* writeOrder =
        "qzRequestersIdList qzProductsIdList qzHappyMeterImage qzProgressViewImage qzHappyMeterPosition "
        "qzProgressViewPosition";
};

inline constexpr MemberClass CGroupOfFiltersIndexList{"A list of object ids (one list for every group)"};

// A panel from which the child picks one of the objects in the first group.
class QzObjectStructSelectionDialog : public Declared<QzObjectStructSelectionDialog, QzObjectStructLabel> {
public:
    CMultipleItem closeButtonImage{*this, "qzCloseButtonImage", CImages, File};
    CMultipleItem backGroundImage{*this, "qzBackGroundImage", CImages, File};
    CBaseString buttonTapSound{*this, "qzButtonTapSound", CButtonTapSound, "", File};
    CBaseString openSound{*this, "qzOpenSound", CSoundFile, "", File};
    CBaseString closeSound{*this, "qzCloseSound", CSoundFile};
    CBaseStringList groupOfObjectsIdList{*this, "qzGroupOfObjectsIdList", CGroupObjectsIdList};
    CBaseStringList groupOfFiltersIndexList{*this, "qzGroupOfFiltersIndexList", CGroupOfFiltersIndexList};
    CBaseXYPos selectionDialogPosition{*this, "qzSelectionDialogPosition", CPosition, {50, 57.5}};
    CBaseXYPos closeButonPosition{*this, "qzCloseButonPosition", CPosition};
    CBaseInt selectionDialogHeight{*this, "qzSelectionDialogHeight", CSelectionDialogHeight, 50};
    CBaseInt selectionDialogWidth{*this, "qzSelectionDialogWidth", CSelectionDialogWidth, 50};
    CBaseBool closeOnSelect{*this, "qzCloseOnSelect", CEnabled};
    CBaseBool rebuildOnReload{*this, "qzRebuildOnReload", CEnabled};

    stage::Weak<QzLayer> m_dialog;  // that was built for it; another one of the page may have taken its place
};
