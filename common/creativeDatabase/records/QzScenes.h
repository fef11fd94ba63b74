/*
 * Declares the book: first descriptors for its settings, then the class that holds the settings,
 * the scenes in order and the parts that belong to no single scene. A setting carries its name in
 * content, a description and often a default, so a book need only state what differs. Scripts
 * reach the book as a behavior target without a node, and its components come from the
 * application. Scenes enter through add(), which numbers them; pageSize() turns two of the
 * settings into the size of a page.
 */
#pragma once

#include "ApplicationComponents.h"
#include "QzActivity.h"
#include "QzScene.h"

// The book holds these by shared_ptr alone, which needs no full type here, since the deleter is
// fixed where the object is made. Code that looks inside them must include their own headers.
class QzActionStructWebView;
class QzObjectStructAchievementsDialog;
class QzObjectStructHealthCompound;
class QzObjectStructStarsDialog;
class QzObjectStructWakeUpNotification;
class QzPlatformDialog;

// The descriptors are inline, so that files that include this header share one object for each.
// Those used below without being declared here, such as CLanguageName or CBackgroundMusicFile,
// come in through the headers above.
inline constexpr MemberClass COrientationEnum{"The book orientation", COrientationEnumData};
inline constexpr MemberClass CMenuStartScene{"The menu start scene", 0};
inline constexpr MemberClass CPageControlStartScene{"The pageControl (arrows) start scene", 0};
inline constexpr MemberClass CShowLabelTips{"For debug - show the image name istead of the tip image"};
inline constexpr MemberClass CTipsFileName{"The full path for image of the tips object"};
inline constexpr MemberClass CAppName{"The application name"};
// RGBA4444 needs 16 bits a pixel instead of 32, so a picture of 1024 x 1024 takes 2 MB in memory,
// not 4. The price is only 16 steps for each color, which can show as bands in soft gradients.
inline constexpr MemberClass CPixelFormat{
    "The pixel format - if value = \"8\" the book will use RGBA4444 (4 bits for each color istead of 8bits)"};
inline constexpr MemberClass CPagesMenuGap{"the gap between the menu pages icons", 0};
inline constexpr MemberClass CReadAlongDelay{"A constant delay (in second) before the readAlong start", 0};
inline constexpr MemberClass CSmallScreenFontScale{
    "Define the scaling factor for readAlong text in case of small device (iPhone)", 0};
inline constexpr MemberClass CMenuPagesScaleHeight{"The menu pages height scale factor", 0};
inline constexpr MemberClass CMenuPagesScaleWidth{"The menu pages wdth scale factor", 0};
inline constexpr MemberClass CStartScene{"The start scene - used for debug", 0};
inline constexpr MemberClass CBaseResulotionHeight{"The content height base resulotion", 1};
inline constexpr MemberClass CBaseResulotionWidth{"The content width base resulotion", 1};
inline constexpr MemberClass CResolutionPolicy{
    "How the content fits into the window: ExactFit, NoBorder, ShowAll, FixedHeight or FixedWidth"};
inline constexpr MemberClass CXmlVerion{"For internal use - define the XML version", 0};
inline constexpr MemberClass CMailBodyText{
    "The \"Your Message Here\" label ( in case of not using HTML body)"};
inline constexpr MemberClass CMailSubject{"The mail subject"};
inline constexpr MemberClass CCompanyWebSite{"The company web site (incase of not using HTML body)"};
inline constexpr MemberClass CDownloadLabel{
    "The \"click here to download\" label ( in case of not using HTML body)"};
inline constexpr MemberClass CMuteAlertTitle{"The title of the mute alert"};
inline constexpr MemberClass CMuteAlertMessage{"The message of the mute alert"};
inline constexpr MemberClass CMuteAlertOK{"The OK button text for mute alert"};
inline constexpr MemberClass CMuteAlertHelp{"The Help button text of the mute alert"};
inline constexpr MemberClass CMuteAlertDontShowAgain{
    "The text of the mute alert's button that stops it for good"};
inline constexpr MemberClass CReadAlongPlayButton{"The readAlong play button resource"};
inline constexpr MemberClass CReadAlongStopButton{"The readAlong stop button resource"};
inline constexpr MemberClass CReadAlongOpenCloseButton{"The readAlong open/close button resource"};
inline constexpr MemberClass CReadAlongButtonsBackground{"The readAlong backgroucd buttons resource"};
inline constexpr MemberClass CReadAlongWhiteBox{"The readAlong background resource"};
inline constexpr MemberClass CReadAlongRecordButton{
    "The image of the button that open and close the record layer"};
inline constexpr MemberClass CReadAlongRecordGlowImage{
    "Glow image for the readalong record button - in case defined it will glow once in a while"};
inline constexpr MemberClass CRecordImage{"Hold two images start and stop record"};
inline constexpr MemberClass CUseMyRecordingImage{"Hold two images Use / Dont use my recording"};
inline constexpr MemberClass CDisableRecord{"Define if recored is enabled or disabled"};
inline constexpr MemberClass CAutoHideReadAlong{
    "Define if to automaticaly hide the readAlong when text reading is done."};
inline constexpr MemberClass CExecuteWorkers{
    "Deprecated - a book that says NO is loaded without the passes that add menus and games"};
inline constexpr MemberClass CShowDebugMenu{"For debug - define if to show the debug menu"};
inline constexpr MemberClass CMemberOfPrevButton{"The memberOf prev button resource"};
inline constexpr MemberClass CMemberOfBackground{"The memberOf backgroud of the thumbnail resource"};
inline constexpr MemberClass CMemberOfNextButton{"The memberOf next button resource"};
inline constexpr MemberClass CEnableSwipeTransition{"Define if turning page by swipe is enabled"};
inline constexpr MemberClass CSwipeTimeDeltaSec{"define the time delta (in sec) for the swipe", 0};
inline constexpr MemberClass CSwipeDeltaX{
    "define the delta x (in precentage from the screen ) for the swipe - 1 means 100% of the screen ", 0, 1};
inline constexpr MemberClass CReadAlongStartsOpen{
    "Defines if the readAlong box will be open or close at start"};
inline constexpr MemberClass CReadAlongStartsCloseForAutoAndReadItToMe{
    "close the read along in auto and read it to me mode"};
inline constexpr MemberClass CPageTurnDirection{
    "When turned on, the the page turn will be from left to right (hebrow like)"};
inline constexpr MemberClass CReadAlongGrayedOutButton{
    "The readAlong grayed out button resource, used in auto reading mode"};
inline constexpr MemberClass CShowHighlightDuringRecord{"Define if highlight shown during record"};
inline constexpr MemberClass CRecordText{"The text lable that will be used near the record image."};
inline constexpr MemberClass CUseMyRecordingText{
    "The text lable that will be used near the use my recording checkbox image."};
inline constexpr MemberClass CAppiraterMessage{"The text inside the App Rater dialog"};
inline constexpr MemberClass CAppiraterMessageTitle{"The App Rater dialog title"};
inline constexpr MemberClass CAppiraterRateNowButton{"The text inside the App Rater rate now button"};
inline constexpr MemberClass CAppiratrerRateLaterButton{"The text inside the App Rater rate later button"};
inline constexpr MemberClass CGamesStopBackgroundMusic{
    "Define if to stop the background music when game is open"};
inline constexpr MemberClass CUseTransformable{"Whether placed game pieces can be transformed"};
inline constexpr MemberClass CLineColor{"The line color"};
inline constexpr MemberClass CTransformablesLineWidth{
    "How wide the line around a selected transformable object is"};
inline constexpr MemberClass CTransformablesMinScale{"The smallest scale of a transformable object"};
inline constexpr MemberClass CTransformablesMaxScale{"The largest scale of a transformable object"};
inline constexpr MemberClass CTransformableSelectionTime{
    "How long a transformable object stays selected, in seconds"};
inline constexpr MemberClass CMaxNumberToPlayGameInstructions{
    "the number of time instructions game is played."};
inline constexpr MemberClass CNewUnlockLevelImage{"image to display on item which is in the current level"};
inline constexpr MemberClass CScenesCachingDepth{"how many scenes can be stored in the cache", 0, 1000};

// The book: its settings, its scenes and what belongs to no single scene. Scripts know it as the application.
class QzScenes : public Declared<QzScenes>, public BehaviorTarget {
public:
    // The name sounds like a yes or no, but the value is a number from COrientationEnumData.
    // pageSize() doesn't look at it: whether the page is turned depends on ConfigurationService.
    CBaseEnum landscape{*this, "qzLandscape", COrientationEnum,
                        valueOf(COrientationEnumData, "OrientationPortrait")};
    // The quoted name is the one content uses, so it is part of the format. The C++ member can be
    // renamed freely, but another string would no longer match books already written; that goes
    // for odd spellings such as "qzBaseResulotionWidth" too.
    CBaseString bookLanguage{*this, "qzBookLanguage", CLanguageName, "english"};
    CBaseInt menuStartScene{*this, "qzMenuStartScene", CMenuStartScene};
    CBaseInt pageControlStartScene{*this, "qzPageControlStartScene", CPageControlStartScene, 1};
    // valueOf() finds the default by its name in the table, so the number behind it may change
    // without touching this line. The two directions have separate kinds and times; a book that
    // wants both alike sets both.
    CBaseEnum transactionPrev{*this, "qzTransactionPrev", CPageTransitionEnum,
                              valueOf(CPageTransitionEnumData, "fade")};
    CBaseEnum transactionNext{*this, "qzTransactionNext", CPageTransitionEnum,
                              valueOf(CPageTransitionEnumData, "fade")};
    CBaseBool showLabelTips{*this, "qzShowLabelTips", CShowLabelTips};
    CBaseString tipsFileName{*this, "qzTipsFileName", CTipsFileName, "", File};
    CBaseString appName{*this, "qzAppName", CAppName};
    CBaseString pixelFormat{*this, "qzPixelFormat", CPixelFormat};
    CBaseFloat transactionPrevTime{*this, "qzTransactionPrevTime", CTransactionPrevTime};
    CBaseFloat transactionNextTime{*this, "qzTransactionNextTime", CTransactionNextTime};
    CBaseFloat autoPageTurnTime{*this, "qzAutoPageTurnTime", CAutoPageTurnTime, 20};
    CBaseFloat pagesMenuGap{*this, "qzPagesMenuGap", CPagesMenuGap};
    CBaseFloat readAlongDelay{*this, "qzReadAlongDelay", CReadAlongDelay};
    // A factor, so 1 would leave the text alone; 1.3 makes a text of size 20 into one of 26.
    CBaseFloat smallScreenFontScale{*this, "qzSmallScreenFontScale", CSmallScreenFontScale, 1.3f};
    CBaseFloat menuPagesScaleHeight{*this, "qzMenuPagesScaleHeight", CMenuPagesScaleHeight, 1};
    CBaseFloat menuPagesScaleWidth{*this, "qzMenuPagesScaleWidth", CMenuPagesScaleWidth, 1};
    // add() numbers scenes from 0, so -1 names none of them; a reader has to take it as no choice
    // and not use it as an index.
    CBaseInt startScene{*this, "qzStartScene", CStartScene, -1};
    // pageSize() reads this together with the width below. The defaults describe a page lying on
    // its side and are swapped only while both are untouched, so a book that sets its own size for
    // upright pages has to give both numbers in upright order.
    CBaseInt baseResulotionHeight{*this, "qzBaseResulotionHeight", CBaseResulotionHeight, 768};
    CBaseInt baseResulotionWidth{*this, "qzBaseResulotionWidth", CBaseResulotionWidth, 1024};
    // Free text, without a name table like those behind the enum settings, so nothing in this
    // declaration holds the value to the names in the description.
    CBaseString resolutionPolicy{*this, "qzResolutionPolicy", CResolutionPolicy};
    CBaseInt xmlVerion{*this, "qzXmlVerion", CXmlVerion};
    CBaseString mailBodyHTML{*this, "qzMailBodyHTML", CMailBodyHTML, "", File};
    CBaseString mailBodyText{*this, "qzMailBodyText", CMailBodyText, "Your message here"};
    CBaseString mailSubject{*this, "qzMailSubject", CMailSubject,
                            "Engaging, interactive story on App-Store (By: https://mirovel.example)"};
    CBaseString companyWebSite{*this, "qzCompanyWebSite", CCompanyWebSite, "https://mirovel.example"};
    CBaseString downloadLabel{*this, "qzDownloadLabel", CDownloadLabel, "Click here to download"};
    // Texts for the user have fixed English defaults. Nothing here ties them to bookLanguage, so a
    // book in another language has to set them itself: these alerts, the mail, the recording
    // labels and the rating dialog.
    CBaseString muteAlertTitle{*this, "qzMuteAlertTitle", CMuteAlertTitle, "Your Device is On Mute"};
    CBaseString muteAlertMessage{
        *this, "qzMuteAlertMessage", CMuteAlertMessage,
        "Turn off mute and increase the\nvolume to fully enjoy the sound in this app"};
    CBaseString muteAlertOK{*this, "qzMuteAlertOK", CMuteAlertOK, "OK"};
    CBaseString muteAlertHelp{*this, "qzMuteAlertHelp", CMuteAlertHelp, "Help"};
    CBaseString muteAlertDontShowAgain{*this, "qzMuteAlertDontShowAgain", CMuteAlertDontShowAgain,
                                       "Don't show again"};
    // The default is a hint to the book's author, not a path. An unset button thus still has a
    // value, and a test for an empty string can't tell that it is missing; atDefault() can.
    CBaseString readAlongPlayButton{*this, "qzReadAlongPlayButton", CReadAlongPlayButton,
                                    "please define \"qzReadAlongPlayButton\" under qzScenes", File};
    CBaseString readAlongStopButton{*this, "qzReadAlongStopButton", CReadAlongStopButton,
                                    "please define \"qzReadAlongStopButton\" under qzScenes", File};
    CBaseString readAlongOpenCloseButton{*this, "qzReadAlongOpenCloseButton", CReadAlongOpenCloseButton,
                                         "please define \"qzReadAlongOpenCloseButton\" under qzScenes", File};
    CBaseString readAlongButtonsBackground{*this, "qzReadAlongButtonsBackground", CReadAlongButtonsBackground,
                                           "please define \"qzReadAlongButtonsBackground\" under qzScenes",
                                           File};
    CBaseString readAlongWhiteBox{*this, "qzReadAlongWhiteBox", CReadAlongWhiteBox,
                                  "please define \"qzReadAlongWhiteBox\" under qzScenes", File};
    CBaseString readAlongRecordButton{*this, "qzReadAlongRecordButton", CReadAlongRecordButton, "", File};
    CBaseString readAlongRecordGlowImage{*this, "qzReadAlongRecordGlowImage", CReadAlongRecordGlowImage, "",
                                         File};
    CBaseStringList recordImage{*this, "qzRecordImage", CRecordImage, File};
    CBaseStringList useMyRecordingImage{*this, "qzUseMyRecordingImage", CUseMyRecordingImage, File};
    CBaseBool disableRecord{*this, "qzDisableRecord", CDisableRecord};
    CBaseBool autoHideReadAlong{*this, "qzAutoHideReadAlong", CAutoHideReadAlong, true};
    CBaseBool executeWorkers{*this, "qzExecuteWorkers", CExecuteWorkers, true};
    CBaseBool showDebugMenu{*this, "qzShowDebugMenu", CShowDebugMenu, true};
    CBaseString memberOfPrevButton{*this, "qzMemberOfPrevButton", CMemberOfPrevButton, "", File};
    CBaseString memberOfBackground{*this, "qzMemberOfBackground", CMemberOfBackground, "", File};
    CBaseString memberOfNextButton{*this, "qzMemberOfNextButton", CMemberOfNextButton, "", File};
    CBaseBool enableSwipeTransition{*this, "qzEnableSwipeTransition", CEnableSwipeTransition};
    // Time and distance are separate limits. The defaults are half a second and half the screen,
    // which is 512 on a screen 1024 wide.
    CBaseFloat swipeTimeDeltaSec{*this, "qzSwipeTimeDeltaSec", CSwipeTimeDeltaSec, 0.5};
    CBaseFloat swipeDeltaX{*this, "qzSwipeDeltaX", CSwipeDeltaX, 0.5};
    CBaseInt redPercentage{*this, "qzRedPercentage", CRedPercentage};
    CBaseInt greenPercentage{*this, "qzGreenPercentage", CGreenPercentage};
    CBaseInt bluePercentage{*this, "qzBluePercentage", CBluePercentage};
    CBaseEnum menuPosition{*this, "qzMenuPosition", CMenuPositionEnum, valueOf(CPositionEnumData, "down")};
    CBaseEnum readAlongAlignment{*this, "qzReadAlongAlignment", CAlignmentEnum};
    CBaseBool readAlongStartsOpen{*this, "qzReadAlongStartsOpen", CReadAlongStartsOpen, true};
    CBaseBool readAlongStartsCloseForAutoAndReadItToMe{*this, "qzReadAlongStartsCloseForAutoAndReadItToMe",
                                                       CReadAlongStartsCloseForAutoAndReadItToMe};
    CBaseEnum readAlongClosePosition{*this, "qzReadAlongClosePosition", CReadAlongClosePosEnum,
                                     valueOf(CReadAlongClosePosEnumData, "auto")};
    CBaseBool pageTurnDirectionFromLeft{*this, "qzPageTurnDirectionFromLeft", CPageTurnDirection};
    CBaseFloat readAlongButtonsXOffset{*this, "qzReadAlongButtonsXOffset", CReadAlongButtonsXOffset, 5};
    CBaseString readAlongGrayedOutButton{*this, "qzReadAlongGrayedOutButton", CReadAlongGrayedOutButton,
                                         "please define \"qzReadAlongGrayedOutButton\" under qzScenes", File};
    CBaseBool showHighlightDuringRecord{*this, "qzShowHighlightDuringRecord", CShowHighlightDuringRecord,
                                        true};
    CBaseString recordText{*this, "qzRecordText", CRecordText, "Record"};
    CBaseString useMyRecordingText{*this, "qzUseMyRecordingText", CUseMyRecordingText, "Use My Recording"};
    CBaseString appiraterMessage{
        *this, "qzAppiraterMessage", CAppiraterMessage,
        "If you enjoy our app, please take a moment to rate us.\nThanks for your support!"};
    CBaseString appiraterMessageTitle{*this, "qzAppiraterMessageTitle", CAppiraterMessageTitle,
                                      "Help Spread the Word!"};
    CBaseString appiraterRateNowButton{*this, "qzAppiraterRateNowButton", CAppiraterRateNowButton,
                                       "Rate Us Now"};
    CBaseString appiraterRateLaterButton{*this, "qzAppiraterRateLaterButton", CAppiratrerRateLaterButton,
                                         "Maybe Later"};
    CBaseString backgroundMusicFile{*this, "qzBackgroundMusicFile", CBackgroundMusicFile, "", File};
    CBaseFloat backgroundMusicVolume{*this, "qzBackgroundMusicVolume", CBackgroundMusicVolume, 1};
    CBaseFloat backgroundMusicOffsetTime{*this, "qzBackgroundMusicOffsetTime", CBackgroundMusicOffsetTime,
                                         -1};
    CBaseBool gamesStopBackgroundMusic{*this, "qzGamesStopBackgroundMusic", CGamesStopBackgroundMusic, true};
    CBaseBool useTransformable{*this, "qzUseTransformable", CUseTransformable};
    CBaseColor transformablesLineColor{
        *this, "qzTransformablesLineColor", CLineColor, {0.42f, 0.89f, 0.93f, 1}};
    CBaseFloat transformablesLineWidth{*this, "qzTransformablesLineWidth", CTransformablesLineWidth, 0.007f};
    // With the default limits an object 200 wide at scale 1 can shrink to 20 and grow to 600. The
    // two are independent settings, so a book that changes one has to keep the smallest below the
    // largest.
    CBaseFloat transformablesMinScale{*this, "qzTransformablesMinScale", CTransformablesMinScale, 0.1f};
    CBaseFloat transformablesMaxScale{*this, "qzTransformablesMaxScale", CTransformablesMaxScale, 3};
    // An integer, so the time can only be set in whole seconds.
    CBaseInt transformableSelectionTime{*this, "qzTransformableSelectionTime", CTransformableSelectionTime,
                                        5};
    // The default is so high that it hardly limits anything; a book that wants the instructions to
    // stop sets a small number. m_instructionsPlayCount holds the count of this run.
    CBaseInt maxNumberToPlayGameInstructions{*this, "qzMaxNumberToPlayGameInstructions",
                                             CMaxNumberToPlayGameInstructions, 20000};
    CBaseString newUnlockLevelImage{*this, "qzNewUnlockLevelImage", CNewUnlockLevelImage};
    CBaseInt scenesCachingDepth{*this, "qzScenesCachingDepth", CScenesCachingDepth};

    // Names separated by blanks, in an order of its own: qzAutoPageTurnTime comes first, although
    // landscape is declared first. The compiler joins the pieces into one string, so each piece
    // but the last must end with a blank; without it qzSwipeTimeDeltaSec and qzSwipeDeltaX would
    // run together into one name. The names repeat those given to the members above, so a renamed
    // setting has to be changed in both places. Not every member is listed; qzResolutionPolicy,
    // for one, isn't.
    static constexpr const char* writeOrder =
        "qzAutoPageTurnTime qzPagesMenuGap qzReadAlongDelay qzSmallScreenFontScale qzSwipeTimeDeltaSec "
        "qzSwipeDeltaX qzStartScene qzBaseResulotionHeight qzBaseResulotionWidth qzMenuStartScene "
        "qzPageControlStartScene qzXmlVerion qzMaxNumberToPlayGameInstructions qzReadAlongRecordGlowImage "
        "qzLandscape qzBookLanguage qzTransactionPrevTime qzTransactionNextTime qzTransactionPrev "
        "qzTransactionNext qzTipsFileName qzAppName qzPixelFormat qzMailBodyHTML qzMailBodyText "
        "qzMailSubject qzCompanyWebSite qzDownloadLabel qzReadAlongPlayButton qzReadAlongGrayedOutButton "
        "qzReadAlongStopButton qzReadAlongOpenCloseButton qzReadAlongButtonsBackground "
        "qzReadAlongWhiteBox qzReadAlongRecordButton qzMemberOfPrevButton qzMemberOfBackground "
        "qzMemberOfNextButton qzMenuPosition qzReadAlongAlignment qzReadAlongClosePosition "
        "qzShowLabelTips qzReadAlongStartsOpen qzReadAlongStartsCloseForAutoAndReadItToMe qzDisableRecord "
        "qzShowHighlightDuringRecord qzShowDebugMenu qzExecuteWorkers qzEnableSwipeTransition "
        "qzAutoHideReadAlong qzPageTurnDirectionFromLeft qzRecordImage qzUseMyRecordingImage "
        "qzGamesStopBackgroundMusic qzUseTransformable qzTransformablesLineColor";

    QzScenes();
    // Copies member by member, the state of the run included. Declaring the copy operations and
    // the destructor leaves the class without move operations, so std::move on a book copies it
    // all the same.
    QzScenes(const QzScenes&);
    QzScenes& operator=(const QzScenes&);
    // Has the behavior manager remove the behaviors whose target is this book, so that they don't
    // outlast the object they refer to. The pointer to the manager may be null; then this step is
    // skipped.
    ~QzScenes() override;

    std::string getChildren() const override;
    // The order is fixed: what Declared writes, then the behaviors, then the functions. Scenes and
    // dialogs are not written here, so whoever writes a whole book must add them.
    void AddMembersToXml(TiXmlElement& element) const override;  // what belongs to no scene
    // Takes over the scene, which must not be null, and sets its index before storing it: in a
    // book with three scenes the new one gets 3. The index is set this once, so code that inserts
    // or removes scenes in another way must see to the numbers itself.
    QzScene& add(std::unique_ptr<QzScene> scene);                // as the last one
    stage::Size pageSize() const;  // as the book says; else 1024 x 768, or that upright

    // --- Scripts
    std::string getTargetId() const override { return "ApplicationObject"; }
    // Ignored: the id stays "ApplicationObject", so scripts can rely on that name whatever the
    // book is.
    void setTargetId(const std::string&) override {}
    // As the id can't change, the name of the application stands in for it: the answer is true as
    // long as qzAppName is at its default.
    bool hasDefaultId() const override { return appName.atDefault(); }
    // The book has no node, so code that handles targets in general must check for null before it
    // uses one.
    stage::Node* getEngineNode() const override { return nullptr; }
    WUX::ComponentHandle* getComponent(const std::string& component) override {
        return applicationComponent(component);
    }
    // The second argument is ignored. Only "GameLevelDataComponent" is answered, by the same
    // lookup as above; another name gets null even if the application has a component of that
    // name.
    WUX::ComponentHandle* getComponent(const std::string& component, const std::string&) override {
        return component == "GameLevelDataComponent" ? applicationComponent(component) : nullptr;
    }

    // --- Its parts
    OwnedRecords<QzScene> m_scenes;
    FunctionElements m_functions;  // but for those that stand in a scene
    // Shared with copies and with those who show them; all but the lists may be null.
    std::vector<std::shared_ptr<QzActivity>> m_activities;
    // A copied book has its own lists with the same entries: adding a dialog to the copy leaves
    // the original alone, while changing a dialog shows in both.
    std::vector<std::shared_ptr<QzPlatformDialog>> m_platformDialogs;
    std::vector<std::shared_ptr<QzObjectStructWakeUpNotification>> m_wakeUpNotifications;
    std::vector<std::shared_ptr<QzObjectStructAchievementsDialog>> m_achievementsDialogs;
    std::shared_ptr<QzObjectStructStarsDialog> m_pStarsDialog;
    std::shared_ptr<QzObjectStructHealthCompound> m_pHealthCompound;
    std::shared_ptr<QzActionStructWebView> m_pMuteHelpPage;

    // --- Never in content
    bool m_bUseRecordedSound = false;  // the child's own recordings instead of the narrator
    // A plain member without a name in content. It starts at 0 in a new book, but a copy goes on
    // from the count of its source.
    int m_instructionsPlayCount = 0;   // of games, in this run
    // Kept apart from backgroundMusicFile: a change here leaves the book's setting, and what is
    // written of it, as it was.
    std::string m_currentBackgroundMusic;
};
