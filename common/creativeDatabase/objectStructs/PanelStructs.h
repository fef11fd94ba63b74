#pragma once

#include "QzLayer.h"

// What lies over a page or slides into it.

// The book's health meter: five points on a panel that slides in, filled by things that fly to it. It belongs
// to the book, not to a layer; a load-time pass shows it on the pages that want it.
class QzObjectStructHealthCompound : public Declared<QzObjectStructHealthCompound, QzObject> {
public:
    CBaseInt stayOpen{*this, "qzStayOpen", CIntValue, 3};  // seconds; 0 = for good
    CBaseInt numberOfHelthObjectsOnStart{*this, "qzNumberOfHelthObjectsOnStart", CIntValue};
    CBaseInt averageHealthValueOnStart{*this, "qzAverageHealthValueOnStart", CIntValue};
    CMultipleItem flyingImages{*this, "qzFlyingImages", CImages, File};
    CFirstImage buttonImage{*this, "qzButtonImage", CImages, File};
    CFirstImage panelImage{*this, "qzPanelImage", CImages, File};
    CFirstImage pointImage{*this, "qzPointImage", CImages, File};
    CFirstImage halfPointImage{*this, "qzHalfPointImage", CImages, File};
    CFirstImage emptyPointImage{*this, "qzEmptyPointImage", CImages, File};
    CFirstImage glowPointImage{*this, "qzGlowPointImage", CImages, File};
    CFirstImage buttonBgImage{*this, "qzButtonBgImage", CImages, File};
    CBaseString panelOpenSound{*this, "qzPanelOpenSound", CSoundFile, "", File};
    CBaseString panelCloseSound{*this, "qzPanelCloseSound", CSoundFile, "", File};
    CBaseString flyingSound{*this, "qzFlyingSound", CSoundFile, "", File};
    CBaseString changeSound{*this, "qzChangeSound", CSoundFile, "", File};
    CBaseXYPos panelBasePos{*this, "qzPanelBasePos", CPosition};
    CBaseXYPos panelMove{*this, "qzPanelMove", CPosition};
    CBaseXYPos pointsBasePos{*this, "qzPointsBasePos", CPosition};
    CBaseXYPos pointsDeltaPos{*this, "qzPointsDeltaPos", CPosition};  // from one point to the next
    CBaseXYPos buttonBgPos{*this, "qzButtonBgPos", CPosition};
    CBaseXYPos buttonRelativePos{*this, "qzButtonRelativePos", CPosition};
    CBaseXYPos buttonMove{*this, "qzButtonMove", CPosition};

    std::shared_ptr<QzLayer> panelLayer, buttonLayer;  // made for the first page that shows them
};

inline constexpr MemberClass CShowNotification{"notification id for showing the blocking view"};
inline constexpr MemberClass CHideNotification{"notification id for hiding the blocking view"};
inline constexpr MemberClass CClickedNotification{
    "The notification id that will be sent when the blocking view is touched"};
inline constexpr MemberClass CHideOnTouch{"Hide blocking view when touch"};

// Keeps touches from what lies behind it while it is shown.
class QzObjectStructBlockingViewObject : public Declared<QzObjectStructBlockingViewObject, QzObject> {
public:
    CBaseString showNotification{*this, "qzShowNotification", CShowNotification, "showBlockingView"};
    CBaseString hideNotification{*this, "qzHideNotification", CHideNotification, "hideBlockingView"};
    CBaseString clickedNotification{*this, "qzClickedNotification", CClickedNotification,
                                    "blockingViewTouched"};
    CBaseBool hideOnTouch{*this, "qzHideOnTouch", CHideOnTouch, true};

    void initOnNewPage() override {  // off the page until its notification calls it
        QzObject::initOnNewPage();
        type.setEnum(-1);
        m_pEngineNode = nullptr;
        m_tag = -1;
    }
    Appearance appearance() const override { return {.hasNode = type.getEnum() != -1, .tinted = true}; }
};

inline constexpr MemberClass CAdBlockingBannerShownPos{
    "The position of the layer when the ads blocking view is shown"};

// Moves its layer out of the way of banner ads.
class QzObjectStructAdsBlockingBanner : public Declared<QzObjectStructAdsBlockingBanner, QzObject> {
public:
    CBaseXYPos adBlockingBannerShownPos{
        *this, "qzAdBlockingBannerShownPos", CAdBlockingBannerShownPos, {}, Check};

    Appearance appearance() const override { return {.needsImage = false}; }

    std::vector<std::string> initScripts;  // made while the book is loaded, for each page of its layer
};
