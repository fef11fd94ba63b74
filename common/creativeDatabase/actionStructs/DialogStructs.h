/*
 * Holds the settings of web views, popups, message boxes, error messages and panels that open over
 * a page. The web view and the message box are complete in themselves, while
 * SelectionDialogParameters is a shared base: loading a saved layer and showing a picture gallery
 * use the same panel, with its buttons, sounds and places, and add only where their images come
 * from or go to. Members marked File name images or sounds; texts, ids and notifications are plain
 * values.
 */
#pragma once

#include "QzActionStructBase.h"

// What opens over the page. Places and sizes are percentages of the window.

inline constexpr MemberClass CWebViewURL{"URL to open web view with"};
inline constexpr MemberClass CWebViewWidth{"The width of the webview"};
inline constexpr MemberClass CWebViewHeight{"The height of the webview"};
// The limits hold for a percentage of the window, so 0 and 100 are its edges and the default of
// 50, 50 is its middle.
inline constexpr MemberClass CWebViewPosition{"define the position of the web view page.", 0, 100};
inline constexpr MemberClass CWebViewCloseButtonPosition{
    "define the position of close button for the web view page..", 0, 100};
inline constexpr MemberClass CWebViewCloseSound{"Sound to play when web view is closed"};
inline constexpr MemberClass CWebViewIsLocalFile{
    "define wether the address for the web view is local file or URL"};
inline constexpr MemberClass CTitle{"Title to display (e.g. a message box title)"};
inline constexpr MemberClass CButtonText{"The text to display on a button"};
inline constexpr MemberClass CNotificationIdentifyerList{
    "List of notification IDs (please use ID in range of 1-500 for notifications inside layer and in range "
    "of 1000-1500 for notifications between layers)"};

struct QzActionStructWebView : ActionStruct<QzActionStructWebView> {
    CUrl webViewURL{*this, "qzWebViewURL", CWebViewURL};
    CBaseFloat webViewWidth{*this, "qzWebViewWidth", CWebViewWidth, 0, Check};
    CBaseFloat webViewHeight{*this, "qzWebViewHeight", CWebViewHeight, 0, Check};
    CBaseXYPos webViewPosition{*this, "qzWebViewPosition", CWebViewPosition, {50, 50}, Check};
    CMultipleItem webViewCloseButtonImage{*this, "qzWebViewCloseButtonImage", CImages, File};
    // Starts at the same point as the web view, the middle of the window. To put the button in a
    // corner, content has to give a position, such as 95, 5.
    CBaseXYPos webViewCloseButtonPosition{
        *this, "qzWebViewCloseButtonPosition", CWebViewCloseButtonPosition, {50, 50}, Check};
    CBaseString webViewCloseSound{*this, "qzWebViewCloseSound", CWebViewCloseSound, "", File};
    // Decides how webViewURL is to be read: when true, it names a local file and not an address.
    CBaseBool webViewIsLocalFile{*this, "qzWebViewIsLocalFile", CWebViewIsLocalFile};

    // Keys separated by spaces, in another order than the members above: the button's image comes
    // before both positions. The keys are repeated as plain text, which the compiler can't compare
    // with the members, so a renamed key has to be changed here too.
    static constexpr const char* writeOrder =
        "qzWebViewURL qzWebViewCloseButtonImage qzWebViewPosition qzWebViewCloseButtonPosition";
};

struct QzActionStructShowPopup : ActionStruct<QzActionStructShowPopup> {
    CBaseString popupActionLocation{*this, "qzPopupActionLocation", CName};
};

// Each button posts the notification with its number, when there is one. There is room for three buttons.
struct QzActionStructShowMessageBox : ActionStruct<QzActionStructShowMessageBox> {
    CBaseString title{*this, "qzTitle", CTitle};
    CBaseStringList text{*this, "qzText", CText};
    // Buttons and notifications are matched by their place in the two lists. With the buttons
    // "Yes" and "No" and the single notification 12, "Yes" posts 12 and "No" posts nothing. A
    // button without a notification therefore belongs at the end, or the later numbers would move
    // to the wrong buttons.
    CBaseStringList buttonText{*this, "qzButtonText", CButtonText};
    CBaseStringList notificationIdentifyerList{*this, "qzNotificationIdentifyerList",
                                               CNotificationIdentifyerList};
};

struct QzActionStructErrorMessage : ActionStruct<QzActionStructErrorMessage> {
    CBaseString messageHeader{*this, "qzMessageHeader", CData};
    CBaseString messageText{*this, "qzMessageText", CData};
};

// One of the book's dialogs.
struct QzActionStructOpenAchievementsDialog : ActionStruct<QzActionStructOpenAchievementsDialog> {
    CBaseString achievementsDialogId{*this, "qzAchievementsDialogId", CId};
};

// --- A panel of images from which the child picks one
struct SelectionDialogParameters : ActionStruct<SelectionDialogParameters> {
    CMultipleItem imagesSelectionCloseButtonImage{*this, "qzImagesSelectionCloseButtonImage", CImages, File};
    CMultipleItem imagesSelectionDialogImage{*this, "qzImagesSelectionDialogImage", CImages, File};
    CMultipleItem imagesSelectionDeleteButtonImage{*this, "qzImagesSelectionDeleteButtonImage", CImages,
                                                   File};
    CMultipleItem imagesSelectionEditButtonImage{*this, "qzImagesSelectionEditButtonImage", CImages, File};
    CBaseString buttonTapSound{*this, "qzButtonTapSound", CButtonTapSound, "", File};
    // Shares its description with buttonTapSound but is a value of its own: setting one sound
    // leaves the other as it is.
    CBaseString deleteButtonSound{*this, "qzDeleteButtonSound", CButtonTapSound, "", File};
    CBaseString selectionDialogEnterSound{*this, "qzSelectionDialogEnterSound", CSelectionDialogEnterSound,
                                          "", File};
    // The panel and its three buttons all start at 50, 57.5. Buttons that are shown together need
    // positions from content to lie apart.
    CBaseXYPos imagesSelectionDialogPosition{
        *this, "qzImagesSelectionDialogPosition", CImagesSelectionDialogPosition, {50, 57.5}};
    CBaseXYPos imagesSelectionCloseButtonPosition{
        *this, "qzImagesSelectionCloseButtonPosition", CImagesSelectionCloseButtonPosition, {50, 57.5}};
    // Uses the description of the close button's position, as the edit button does, so a change to
    // that constant affects all three.
    CBaseXYPos imagesSelectionDeleteButtonPosition{
        *this, "qzImagesSelectionDeleteButtonPosition", CImagesSelectionCloseButtonPosition, {50, 57.5}};
    CBaseXYPos imagesSelectionEditButtonPosition{
        *this, "qzImagesSelectionEditButtonPosition", CImagesSelectionCloseButtonPosition, {50, 57.5}};
    // In percent of the window, as is the height: on a window of 1000 by 600 the defaults make a
    // panel of 800 by 390.
    CBaseInt selectionDialogWidth{*this, "qzSelectionDialogWidth", CSelectionDialogWidth, 80};
    CBaseInt selectionDialogHeight{*this, "qzSelectionDialogHeight", CSelectionDialogHeight, 65};
    CSingleImage frameImage{*this, "qzFrameImage", CImageFile, "", File};
    CSingleImage moveToSceneImage{*this, "qzMoveToSceneImage", CImageFile, "", File};
    CBaseBool createThumbnails{*this, "qzCreateThumbnails", CYesNo};
};

// Lets the child pick a saved layer in the inherited panel. The record adds the layer that is the
// target and the notification for those who have to wait until loading is done.
struct QzActionLoadSavedLayer : ActionStruct<QzActionLoadSavedLayer, SelectionDialogParameters> {
    CBaseString targetLayerName{*this, "qzTargetLayerName", CLayerName};
    CBaseString afterLoadNotification{*this, "qzAfterLoadNotification", CNotificationIdentifyer};
};

// The path is a folder in the documents folder.
struct QzActionPictureGallery : ActionStruct<QzActionPictureGallery, SelectionDialogParameters> {
    CBaseString path{*this, "qzPath", CFile};
    // Only the beginning of a name, so it isn't marked File as the images and sounds of the panel
    // are.
    CBaseString filenamePrefix{*this, "qzFilenamePrefix", CFile};
};
