/*
 * Describes the settings of actions that photograph the page, mail such a picture or let the child
 * pick one. A member ties a typed value to the key under which content writes it and to a
 * description that may carry limits, often with the value that holds when content says nothing.
 * QzActionStructRect gives the screenshot and the mail their area, and QzActionStructPhotoFun
 * builds on all that QzActionStructPickImage holds. The records only carry values and do no work
 * themselves.
 */
#pragma once

#include "QzActionStructBase.h"

// Pictures of the screen, and pictures that the child takes. Places and sizes are percentages of the window.

inline constexpr MemberClass CRecepient{"Mail Recepient."};
inline constexpr MemberClass CSubject{"Main Subject."};
inline constexpr MemberClass CTakeCapture{"define whether we should take capture during mail sending."};

inline constexpr MemberClass COverlayManipulation{"define whether the overlay can be manipulated"};
inline constexpr MemberClass COverlayFlipX{"define whether the overlay should be flipped on the X axis"};
inline constexpr MemberClass COverlayFlipY{"define whether the overlay should be flipped on the Y axis"};
// Runs from 0 to 255, unlike the colour parts, which are percentages: half transparent is about
// 128 here, not 50.
inline constexpr MemberClass COverlayOpacity{"The opacity of the overlay", 0, 255};
// Zero is the lower limit and also a setting of its own: with 0 for both X and Y the picture keeps
// its original size. There is no upper limit.
inline constexpr MemberClass CTargetSizeX{"The target size for the image - X value (0,0 for original size)",
                                          0};
inline constexpr MemberClass CTargetSizeY{"The target size for the image - Y value (0,0 for original size)",
                                          0};
inline constexpr MemberClass CSourceLayer{"the layer in current scene that has the overlay image"};
inline constexpr MemberClass CSourceObjectId{
    "the object in the target layer to take. If empty, take the entire layer."};
inline constexpr MemberClass CSourcePath{"the object path on disk, that should be used as overlay"};
inline constexpr MemberClass CFrontCamera{"define wether we should start picking with the front camera"};
inline constexpr MemberClass CNextSceneOnSuccess{"next scene to go successfully picking an image"};
inline constexpr MemberClass CNextSceneOnCancel{"next scene to go image picking was canceled"};
inline constexpr MemberClass COnCloseSuccessNotification{"Notification to send when image picker succeeded"};
inline constexpr MemberClass COnCloseFailureNotification{"Notification to send when image picker failed"};
inline constexpr MemberClass CSavedImageName{"the file name to save the image to"};
inline constexpr MemberClass CImagePickerSourceEnum{"Image picker mode", CImagePickerSourceEnumData};
inline constexpr MemberClass CStickerSound{"sound file for overlay sticker"};
inline constexpr MemberClass CPickImage{
    "define whether we should open camera / gallery or move directly to sticker book"};
inline constexpr MemberClass CBackGroundLayerList{"Hold a list of background layers"};

struct QzActionStructRect : ActionStruct<QzActionStructRect> {
    CBaseFloat originX{*this, "qzOriginX", CScreenshotDimensions};
    CBaseFloat originY{*this, "qzOriginY", CScreenshotDimensions};
    // Width and height start at 100 percent, so content that wants the full extent of the window
    // leaves them out. A picture half as wide as the window needs 50 here.
    CBaseFloat width{*this, "qzWidth", CScreenshotDimensions, 100};
    CBaseFloat height{*this, "qzHeight", CScreenshotDimensions, 100};
};

struct QzActionStructScreenshot : ActionStruct<QzActionStructScreenshot, QzActionStructRect> {
    // The default is 1 and not 100: this is no percentage, unlike the inherited area.
    CBaseFloat scale{*this, "qzScale", CScale, 1};
    CBaseString path{*this, "qzPath", CFile};
    CBaseString fileName{*this, "qzFileName", CFile};
};

// The file is sent in place of a picture of the screen.
struct QzActionSendMail : ActionStruct<QzActionSendMail, QzActionStructRect> {
    CBaseString fileName{*this, "qzFileName", CFile};
    CBaseString recepient{*this, "qzRecepient", CRecepient};
    CBaseString subject{*this, "qzSubject", CSubject};
    // On by default, so a mail that names no file still has a picture to carry, taken from the
    // area inherited from QzActionStructRect.
    CBaseBool takeCapture{*this, "qzTakeCapture", CTakeCapture, true};
};

// --- From the camera or the gallery, with an overlay that the child may move. Empty names stand for nothing.

struct QzActionStructPickImage : ActionStruct<QzActionStructPickImage> {
    CBaseBool overlayManipulation{*this, "qzOverlayManipulation", COverlayManipulation};
    CBaseBool overlayFlipX{*this, "qzOverlayFlipX", COverlayFlipX};
    CBaseBool overlayFlipY{*this, "qzOverlayFlipY", COverlayFlipY};
    // 255 is the top of the range, so the overlay is opaque unless content lowers it.
    CBaseInt overlayOpacity{*this, "qzOverlayOpacity", COverlayOpacity, 255, Check};
    // The size can be given in two ways, here in pixels and below in percentages. All four values
    // start at 0, which asks for no particular size, so content fills in the pair it means.
    CBaseFloat targetSizeX{*this, "qzTargetSizeX", CTargetSizeX, 0, Check};  // in pixels
    CBaseFloat targetSizeY{*this, "qzTargetSizeY", CTargetSizeY, 0, Check};
    CBaseFloat targetPercentageX{*this, "qzTargetPercentageX", CScreenshotDimensions, 0, Check};
    CBaseFloat targetPercentageY{*this, "qzTargetPercentageY", CScreenshotDimensions, 0, Check};
    // The overlay comes either from the current scene or from the file in sourcePath. In the
    // scene, this names the layer and sourceObjectId one object in it; without an object the whole
    // layer is the overlay.
    CBaseString sourceLayer{*this, "qzSourceLayer", CSourceLayer};
    CBaseString sourceObjectId{*this, "qzSourceObjectId", CSourceObjectId};
    CBaseBool frontCamera{*this, "qzFrontCamera", CFrontCamera, true};
    CBaseString nextSceneOnSuccess{*this, "qzNextSceneOnSuccess", CNextSceneOnSuccess};
    CBaseString targetLayer{*this, "qzTargetLayer", CTargetLayer};
    CBaseString nextSceneOnCancel{*this, "qzNextSceneOnCancel", CNextSceneOnCancel};
    // Success and failure have separate notifications, so whoever waits for the picker to end in
    // either way has to listen for both.
    CBaseString onCloseSuccessNotification{*this, "qzOnCloseSuccessNotification",
                                           COnCloseSuccessNotification};
    CBaseString onCloseFailureNotification{*this, "qzOnCloseFailureNotification",
                                           COnCloseFailureNotification};
    CBaseString savedImageName{*this, "qzSavedImageName", CSavedImageName, "", File};
    CBaseString sourcePath{*this, "qzSourcePath", CSourcePath, "", File};
    // The default is looked up by name in the table of the enum, so the table can be reordered
    // without changing what content without this field gets. The name itself has to stay in the
    // table.
    CBaseEnum imagePickerSource{*this, "qzImagePickerSource", CImagePickerSourceEnum,
                                valueOf(CImagePickerSourceEnumData, "cameraAndGallery")};
};

// Ends in the sticker book, where the overlay becomes a sticker.
struct QzActionStructPhotoFun : ActionStruct<QzActionStructPhotoFun, QzActionStructPickImage> {
    CBaseString stickerSound{*this, "qzStickerSound", CStickerSound, "", File};
    // With true the child first picks an image, using the inherited settings; with false the
    // action goes directly to the sticker book.
    CBaseBool pickImage{*this, "qzPickImage", CPickImage, true};
    CBaseStringList backGroundLayerList{*this, "qzBackGroundLayerList", CBackGroundLayerList};
    CBaseEnum transitionType{*this, "qzTransitionType", CPageTransitionEnum,
                             valueOf(CPageTransitionEnumData, "crossFade")};
    CBaseFloat stickerTargetOffsetX{*this, "qzStickerTargetOffsetX", CScreenshotDimensions, 0, Check};
    CBaseFloat stickerTargetOffsetY{*this, "qzStickerTargetOffsetY", CScreenshotDimensions, 0, Check};
};
