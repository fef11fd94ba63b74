#pragma once

#include "QzScene.h"

// Lets the child take a photo together with a figure of the page. Its notification starts the camera and lays
// buttons over the page: one cancels, and a menu fans out those that save, retake, mail and go back.
class TakePicTogetherObject : public Declared<TakePicTogetherObject, QzObject> {
public:
    CBaseXYPos menuPosition{*this, "qzMenuPosition", CPosition};
    CSingleImage menuButtonImage{*this, "qzMenuButtonImage", CImageFile, "", File};
    CBaseString menuOpenSound{*this, "qzMenuOpenSound", CButtonTapSound, "", File};
    CBaseString menuCloseSound{*this, "qzMenuCloseSound", CButtonTapSound, "", File};
    CSingleImage cancelButtonImage{*this, "qzCancelButtonImage", CImageFile, "", File};
    CBaseXYPos cancelButtonPosition{*this, "qzCancelButtonPosition", CPosition};
    CBaseString cancelTapSound{*this, "qzCancelTapSound", CButtonTapSound, "", File};
    CSingleImage saveButtonImage{*this, "qzSaveButtonImage", CImageFile, "", File};
    CBaseXYPos saveButtonPosition{*this, "qzSaveButtonPosition", CPosition};
    CBaseString saveTapSound{*this, "qzSaveTapSound", CButtonTapSound, "", File};
    CSingleImage homeButtonImage{*this, "qzHomeButtonImage", CImageFile, "", File};
    CBaseXYPos homeButtonPosition{*this, "qzHomeButtonPosition", CPosition};
    CBaseString homeTapSound{*this, "qzHomeTapSound", CButtonTapSound, "", File};
    CSingleImage mailButtonImage{*this, "qzMailButtonImage", CImageFile, "", File};
    CBaseXYPos mailButtonPosition{*this, "qzMailButtonPosition", CPosition};
    CBaseString mailTapSound{*this, "qzMailTapSound", CButtonTapSound, "", File};
    CSingleImage retakeButtonImage{*this, "qzRetakeButtonImage", CImageFile, "", File};
    CBaseXYPos retakeButtonPosition{*this, "qzRetakeButtonPosition", CPosition};
    CBaseString retakeTapSound{*this, "qzRetakeTapSound", CButtonTapSound, "", File};
    CBaseString shootImageNotificationId{*this, "qzShootImageNotificationId", CNotificationIdentifyer};
    CBaseString afterSaveNotificationId{*this, "qzAfterSaveNotificationId", CNotificationIdentifyer,
                                        "tookPictureTogether"};
    CBaseString overlayLayer{*this, "qzOverlayLayer", CLayerName, "dressUpLayer"};

    void callShowWhenNotified();
    void init(QzScene& scene);  // writes its two layers into the scene
    void show();
    static void close();

    bool validate() const override;  // tells authors what is missing, and passes all the same
    void AddResourcesToList(FileList& files) const override;
    Appearance appearance() const override { return {.needsImage = false}; }
    stage::Node* createEngineNode(QzLayer*) override;
};
