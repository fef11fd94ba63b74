#pragma once

#include "QzActionStructBase.h"

// Pictures made from pictures: masks, designs, patterns. Files to write are names in the documents folder.

inline constexpr MemberClass CBlendSource{"The source blend", CBlendEnumData};
inline constexpr MemberClass CBlendDest{"The Destination blend", CBlendEnumData};
inline constexpr MemberClass CBackgroundPosition{"The backgroundPosition position ", 0, 1};
inline constexpr MemberClass CForegroundPosition{"The foregroundPosition position ", 0, 1};
inline constexpr MemberClass CPngName{"The name of the picture that is written"};
inline constexpr MemberClass CCropImage{"Determine if the image should be cropped"};
inline constexpr MemberClass CSaveDesignSceneName{"The name of the scene to save design to"};

// Masks the objects of one layer, or of all. Only the first image counts.
struct QzActionStructMask : ActionStruct<QzActionStructMask> {
    CBaseString name{*this, "qzName", CLayerName};
    CMultipleItem image{*this, "qzImage", CImages};

    void AddResourcesToList(FileList& files) const override { files.add(image.getStringSafely(0)); }
};

// Makes a mask of the image that an object shows: transparent where the image is, this colour around it.
struct QzActionCreateMaskFromSprite : ActionStruct<QzActionCreateMaskFromSprite> {
    CBaseString objectId{*this, "qzObjectId", CId};
    CBaseString maskFileName{*this, "qzMaskFileName", CFile};
    CBaseString imageCopyFileName{*this, "qzImageCopyFileName", CFile};
    CBaseFloat maskWidth{*this, "qzMaskWidth", CActionWidth, 0, Check};
    CBaseFloat maskHeight{*this, "qzMaskHeight", CActionHeigth, 0, Check};
    CBaseInt redPercentage{*this, "qzRedPercentage", CRedPercentage, 100, Check};
    CBaseInt greenPercentage{*this, "qzGreenPercentage", CGreenPercentage, 100, Check};
    CBaseInt bluePercentage{*this, "qzBluePercentage", CBluePercentage, 100, Check};
    CBaseInt alphaPercentage{*this, "qzAlphaPercentage", CAlphaPercentage, 100, Check};
    // For the designer
    CBaseString overlayFileName{*this, "qzOverlayFileName", CFile};
    CBaseString backFileName{*this, "qzBackFileName", CFile};
    CBaseStringList stickerBookId{*this, "qzStickerBookId", CObjectsIdList};
    CBaseString topOverlayFileName{*this, "qzTopOverlayFileName", CFile};
};

// Cuts what the page shows in the place of an object.
struct QzActionApplyMaskOnScene : ActionStruct<QzActionApplyMaskOnScene> {
    CBaseString objectId{*this, "qzObjectId", CId};
    CBaseString maskFileName{*this, "qzMaskFileName", CFile};
    CBaseString imageFileName{*this, "qzImageFileName", CFile};
};

// Draws one picture over another.
struct QzActionCreateMaskedSpritePng : ActionStruct<QzActionCreateMaskedSpritePng> {
    CSingleImage backgroundImage{*this, "qzBackgroundImage", CImageFile, "", File};
    CSingleImage foregroundImage{*this, "qzForegroundImage", CImageFile, "", File};
    CBaseString pngName{*this, "qzPngName", CPngName, "Default.png"};
    CBaseEnum blendSource{*this, "qzBlendSource", CBlendSource, valueOf(CBlendEnumData, "GL_ZERO")};
    CBaseEnum blendDest{*this, "qzBlendDest", CBlendDest, valueOf(CBlendEnumData, "GL_ONE_MINUS_SRC_ALPHA")};
    CBaseXYPos backgroundPosition{*this, "qzBackgroundPosition", CBackgroundPosition, {}, Check};
    CBaseXYPos foregroundPosition{*this, "qzForegroundPosition", CForegroundPosition, {}, Check};
    CBaseBool cropImage{*this, "qzCropImage", CCropImage};
    CBaseFloat foregroundScale{*this, "qzForegroundScale", CScale, 1, Check};
    CBaseFloat backgroundScale{*this, "qzBackgroundScale", CScale, 1, Check};
    CBaseBool saveToFile{*this, "qzSaveToFile", CYesNo, true};
    CBaseFloat actionDuration{*this, "qzActionDuration", CActionDuration, 0, Check};
    CBaseEnum fadeType{*this, "qzFadeType", CReplaceSpriteFadeTypeEnum};
};

struct QzActionStructCreatePatternFile : ActionStruct<QzActionStructCreatePatternFile> {
    CBaseString sourceFilename{*this, "qzSourceFilename", CFile};
    CBaseString targetFilename{*this, "qzTargetFilename", CFile};
    CBaseFloat scalePercentage{*this, "qzScalePercentage", CScaleTo, 100, Check};
    CBaseFloat rotateAngle{*this, "qzRotateAngle", CRotate, 0, Check};
};

// --- The designer: painting on an object through a mask

// Each group of ids is what shows one item. The masks of these objects are files that the book brings along.
struct QzActionStructOpenDesigner : ActionStruct<QzActionStructOpenDesigner, QzActionCreateMaskFromSprite> {
    CSingleImage image{*this, "qzImage", CImageFile};
    CSingleImage maskImage{*this, "qzMaskImage", CImageFile};
    CBaseStringList groupOfObjectsIdList{*this, "qzGroupOfObjectsIdList", CGroupObjectsIdList};
    CBaseInt initialIndex{*this, "qzInitialIndex", CIntValue, 0, Check};
    CBaseString saveDesignSceneName{*this, "qzSaveDesignSceneName", CSaveDesignSceneName};
    CBaseBool forceInitialIndex{*this, "qzForceInitialIndex", CBoolValue};
};

struct QzActionStructSaveDesign : ActionStruct<QzActionStructSaveDesign> {
    CBaseString objectId{*this, "qzObjectId", CId};
};
