#pragma once

#include <map>

#include "DraggableItemSlideMenu.h"
#include "QzSlider.h"

// Shows what the child has designed for an item in place of the item's own picture.
class QzDressUpSlider : public Declared<QzDressUpSlider, QzSlider> {
public:
    CBaseString categoryName{*this, "qzCategoryName", CName};

protected:
    std::string lookForThumbnail(const std::string& picture, size_t index) const override;
};

inline constexpr MemberClass CScaleRatioChange{"The scale ration for the selection slider", 0, 10};
inline constexpr MemberClass CCenterPosition{"The position of the selection slider to be centered", 0, 100};
inline constexpr MemberClass CNumberOfItemsInPage{
    "The number of items of the selection slide that represent a page", 1, 1000};
inline constexpr MemberClass CDropingSpeed{
    "The speed when reaching a centered item (relevant to selection slide)", 0, 1000};

// A carousel that rests with one item centred, and posts "selectionSliderStopOnPage_" with the page and
// "selectionSliderStopOnItem_" with the item's tag. On the next visit it stands where it has stopped.
class QzSelectionSlider : public Declared<QzSelectionSlider, QzSlider> {
public:
    CBaseFloat scaleRatioChange{*this, "qzScaleRatioChange", CScaleRatioChange, 0.1f};
    CBaseFloat centerPosition{*this, "qzCenterPosition", CCenterPosition, 50};
    CBaseInt numberOfItemsInPage{*this, "qzNumberOfItemsInPage", CNumberOfItemsInPage, 1};
    CBaseFloat dropingSpeed{*this, "qzDropingSpeed", CDropingSpeed, 5};

    struct SliderSavedInfo {
        float savedShift = 0;
        int savedPage = 0;
    };
    static inline std::map<std::string, SliderSavedInfo> m_savedInfo;  // by "qzName"; outlasts the book

protected:
    WUSlideMenu* create(stage::Size itemSize, stage::Size menuSize) override;
    void itemAdjustment(WUSlideMenu& menu) override;
};

// Its items can be dragged out over its top edge. What that does is up to the delegate.
class QzDraggableSlider : public Declared<QzDraggableSlider, QzSlider> {
public:
    DraggableItemSlideMenu* getDraggableItemSlideMenu() const {  // null while it isn't shown
        return dynamic_cast<DraggableItemSlideMenu*>(getEngineNode());
    }
    // For the menu that is shown now; the next visit builds one without a delegate.
    virtual void setDelegate(DraggableItemSlideMenuDelegate* delegate);

protected:
    WUSlideMenu* create(stage::Size itemSize, stage::Size menuSize) override;
    void onItemSelected(stage::MenuItem& item) override;
};
