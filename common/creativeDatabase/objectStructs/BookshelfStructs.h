/*
 * Describes pictures that may arrive late, and the tabs and items of a shelf that offers other
 * books. A shelf item is itself a delayed picture, so it inherits the waiting image and the two
 * positions that go with it. The indicator adds no settings for content; it only refers to the
 * delayed item whose place it marks.
 */
#pragma once

#include "QzObject.h"

inline constexpr MemberClass CWaitingBackgroudImage{"The image behind the activity indicator"};
inline constexpr MemberClass CActivityIndicatorXYPos{
    "The activity indicator position - relative to the background image"};

// A picture that may still be on its way when its page is shown. Until its file is there, another picture
// with a turning wheel on it takes its place.
class QzObjectStructDelayedItem : public Declared<QzObjectStructDelayedItem, QzObject> {
public:
    CBaseString waitingBackgroudImage{*this, "qzWaitingBackgroudImage", CWaitingBackgroudImage, "", File};
    // Measured from the background image, so moving waitingImageBasePosition need not change this
    // value.
    CBaseXYPos activityIndicatorXYPos{*this, "qzActivityIndicatorXYPos", CActivityIndicatorXYPos, {}, Check};
    CBaseXYPos waitingImageBasePosition{*this, "qzWaitingImageBasePosition", CBasePosition, {}, Check};
    Appearance appearance() const override { return {.tinted = true}; }
};

// What shows in that place.
class QzObjectActivityIndicator : public Declared<QzObjectActivityIndicator, QzObject> {
public:
    // Built without an element name, so it is not read from content; code has to set it before
    // using it.
    stage::Weak<QzObjectStructDelayedItem> delayedItem;
};

inline constexpr MemberClass CTabIdVar{"the ID of a Book Shelf Tab", 0, {0, 200}};

// All four pictures of a tab carry File, while the pictures that a shelf item adds below do not.
class QzObjectStructBookshelfTab : public Declared<QzObjectStructBookshelfTab, QzObject> {
public:
    CFirstImage blankImage{*this, "qzBlankImage", CImages, File};
    CFirstImage coverImage{*this, "qzCoverImage", CImages, File};
    CFirstImage highlightCoverImage{*this, "qzHighlightCoverImage", CImages, File};
    CFirstImage openImage{*this, "qzOpenImage", CImages, File};
    CBaseInt tabIdVar{*this, "qzTabIdVar", CTabIdVar, 0, Check};
};

inline constexpr MemberClass CAppTypeEnum{"The application type (book, game, none)", CAppTypeEnumData};
inline constexpr MemberClass CStickerReadImage{
    "The image of the 'Read' sticker to display on top of the book item"};

// Another book, game or banner, and where to get it.
class QzObjectStructCompoundBookshelfItem
    : public Declared<QzObjectStructCompoundBookshelfItem, QzObjectStructDelayedItem> {
public:
    CBaseString bundleID{*this, "qzBundleID", CBundleID};
    CBaseString appleAppID{*this, "qzAppleAppID", CAppleAppID};
    CBaseEnum appTypeEnum{*this, "qzAppTypeEnum", CAppTypeEnum, valueOf(CAppTypeEnumData, "book")};
    CBaseString stickerReadImage{*this, "qzStickerReadImage", CStickerReadImage};
    CBaseString link{*this, "qzLink", CLink};
    CBaseString externalLink{*this, "qzExternalLink", CLink};
    CMultipleItem textImage{*this, "qzTextImage", CImages};
    CMultipleItem coverImage{*this, "qzCoverImage", CImages};
    // Red, green and blue of the text. Left out, all three are 0, which gives black.
    CBaseInt textRedPercentage{*this, "qzTextRedPercentage", CRedPercentage, 0, Check};
    CBaseInt textGreenPercentage{*this, "qzTextGreenPercentage", CGreenPercentage, 0, Check};
    CBaseInt textBluePercentage{*this, "qzTextBluePercentage", CBluePercentage, 0, Check};

    static constexpr const char* rowOrder = "qzBundleID qzAppleAppID qzAppTypeEnum qzTextImage qzCoverImage";
};
