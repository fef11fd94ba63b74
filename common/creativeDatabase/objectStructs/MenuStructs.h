#pragma once

#include "MenuItem.h"
#include "QzObject.h"

// The buttons of a book's first page; those without an image are left out. The load-time pass makes them.
class QzObjectStructCompoundMainMenu : public Declared<QzObjectStructCompoundMainMenu, QzObject> {
public:
    CFirstImage autoReadImage{*this, "qzAutoReadImage", CImages, File};
    CFirstImage readToMeImage{*this, "qzReadToMeImage", CImages, File};
    CFirstImage readMySelfImage{*this, "qzReadMySelfImage", CImages, File};
    CFirstImage sendMailImage{*this, "qzSendMailImage", CImages, File};
    CFirstImage rateUsImage{*this, "qzRateUsImage", CImages, File};
    CFirstImage mirovelProductionImage{*this, "qzMirovelProductionImage", CImages, File};
    CFirstImage moreAppsImage{*this, "qzMoreAppsImage", CImages, File};
    CFirstImage openCameraImage{*this, "qzOpenCameraImage", CImages, File};
    CFirstImage openGalleryImage{*this, "qzOpenGalleryImage", CImages, File};
    CBaseXYPos mirovelProductionPosition{*this, "qzMirovelProductionPosition", CBasePosition, {}, Check};
    CBaseXYPos readToMePosition{*this, "qzReadToMePosition", CBasePosition, {}, Check};
    CBaseXYPos readMySelfPosition{*this, "qzReadMySelfPosition", CBasePosition, {}, Check};
    CBaseXYPos autoReadPosition{*this, "qzAutoReadPosition", CBasePosition, {}, Check};
    CBaseXYPos sendMailPosition{*this, "qzSendMailPosition", CBasePosition, {}, Check};
    CBaseXYPos rateUsPosition{*this, "qzRateUsPosition", CBasePosition, {}, Check};
    CBaseXYPos moreAppsPosition{*this, "qzMoreAppsPosition", CBasePosition, {}, Check};
    CBaseXYPos openCameraPosition{*this, "qzOpenCameraPosition", CBasePosition};
    CBaseXYPos openGalleryPosition{*this, "qzOpenGalleryPosition", CBasePosition};
    CBaseString buttonClickSoundFile{*this, "qzButtonClickSoundFile", CFile, "", File};

    static constexpr const char* writeOrder =
        "qzMirovelProductionImage qzReadToMeImage qzReadMySelfImage qzAutoReadImage";
};

inline constexpr MemberClass CGamesIdList{
    "A list of games ids (findItemInScene,Puzzle,countingGame ... format)"};
inline constexpr MemberClass CShowStartMenuButton{"show / hide the start games menu button"};
inline constexpr MemberClass CStartMenuButtonPos{"define the position of the start games menu button.", 0,
                                                 100};
inline constexpr MemberClass CHomeButtonPos{"define the position of the home button in the games menu.", 0,
                                            100};

// A menu of the book's games. Its pictures and sounds come with the player.
class QzObjectStructGamesMenu : public Declared<QzObjectStructGamesMenu, QzObject> {
public:
    CBaseString gamesIdList{*this, "qzGamesIdList", CGamesIdList};  // separated by commas
    CBaseBool showStartMenuButton{*this, "qzShowStartMenuButton", CShowStartMenuButton, true};
    CBaseXYPos homeButtonPosition{*this, "qzHomeButtonPosition", CHomeButtonPos};
    CBaseXYPos startMenuButtonPosition{*this, "qzStartMenuButtonPosition", CStartMenuButtonPos, {92, 90}};

    void AddResourcesToList(FileList& files) const override;

    std::shared_ptr<QzLayer> menuLayer;  // made while the book is loaded, for all pages that have the menu
};

inline constexpr MemberClass CButtonsIdList{
    "A list of buttons to show in the Actions Menu, separated by commas without blanks: info, rateUs, mute, "
    "home, pages, games, moreApps, language; and sendMail and camera, which need \"sendMailEnabled\": "
    "\"yes\" in config.json"};
inline constexpr MemberClass CInfoURL{"The URL for the info page"};

// A small panel of settings that unfolds from one button. Its pictures and sounds come with the player.
class QzObjectStructActionsMenu : public Declared<QzObjectStructActionsMenu, QzObject> {
public:
    CBaseString buttonsIdList{*this, "qzButtonsIdList", CButtonsIdList};  // separated by commas
    CBaseEnum menuOpenDirection{*this, "qzMenuOpenDirection", CMenuPositionEnum,
                                valueOf(CPositionEnumData, "up")};
    CUrl infoURL{*this, "qzInfoURL", CInfoURL, termsOfUseURL};

    static const char* const termsOfUseURL;  // the build setting MIROVEL_TERMS_URL

    void AddResourcesToList(FileList& files) const override;

    std::shared_ptr<QzLayer> menuLayer;  // made while the book is loaded, for all pages that have the menu
};

// A row of buttons in an engine menu. Content can give their pictures, only code the buttons.
class QzObjectStructMenu : public Declared<QzObjectStructMenu, QzObject> {
public:
    CMultipleItem normalButtonImage{*this, "qzNormalButtonImage", CImages};  // one for each button
    CMultipleItem selectedButtonImage{*this, "qzSelectedButtonImage", CImages};

    struct Button {
        stage::MenuItem::Callback pressed;
        std::string label;
    };
    std::vector<Button> menuItems;

    stage::Node* createEngineNode(QzLayer*) override;
    Appearance appearance() const override { return {.takesOpacity = false, .takesFlips = false}; }
};
