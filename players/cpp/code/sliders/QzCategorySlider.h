#pragma once

#include "QzSlider.h"

inline constexpr MemberClass CSelectedItemHeight{"Selected item height", 0};

// A slider with one item marked: it shows its selected image, stands out of the row, is scaled and carries an
// underlay. A variable keeps the marked item's tag for the next visit.
class QzCategorySlider : public Declared<QzCategorySlider, QzSlider> {
public:
    CBaseString selectedIndexVariable{*this, "qzSelectedIndexVariable", CVariable};
    CBaseFloat selectedItemHeight{*this, "qzSelectedItemHeight", CSelectedItemHeight};
    CBaseFloat selectedItemScaleX{*this, "qzSelectedItemScaleX", CScaleTo, 1};
    CBaseFloat selectedItemScaleY{*this, "qzSelectedItemScaleY", CScaleTo, 1};
    CSingleImage selectedUnderlayImage{*this, "qzSelectedUnderlayImage", CImageFile, "", File};

protected:
    void itemAdjustment(WUSlideMenu& menu) override;
    float selectedColor() const override { return 1; }
    void onItemSelected(stage::MenuItem& item) override;  // marks any sprite menu item, and plays the sound

    // What the variable holds for an item.
    virtual int indexOf(const stage::Node& item) const { return item.tag(); }

private:
    void mark(stage::SpriteMenuItem& item, bool marked, bool animated) const;
    void setStartingShift(WUSlideMenu& menu, size_t position) const;

    stage::Weak<stage::SpriteMenuItem> m_marked;
};
