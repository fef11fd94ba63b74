/*
 * Describes the look of a deck of category buttons as one record. A constant holds the description
 * of a member and, where two numbers follow, its lower and upper bound; the members tie such
 * constants to content keys and in some cases to a default. Pictures and sounds are marked with
 * File, as their text names files.
 */
#pragma once

#include "Members.h"

inline constexpr MemberClass CNormalImage{"Images of a category button in its normal state"};
inline constexpr MemberClass CSelectedImage{"Images of a category button when selected"};
inline constexpr MemberClass CMenuUpArrow{"Image of the arrow that scrolls the deck up"};
inline constexpr MemberClass CMenuDownArrow{"Image of the arrow that scrolls the deck down"};
inline constexpr MemberClass CMenuWidth{"The menu width", 10, 100};
// With a width of at least 10, the highest start of 90 just leaves room: 90 + 10 = 100.
inline constexpr MemberClass CMenuWidthStart{"The puzzle menu width starting point", 0, 90};
inline constexpr MemberClass CMenuHeightStart{"The puzzle menu height starting point", 0, 80};
inline constexpr MemberClass CMenuHeightEnd{"The puzzle menu height ending point", 10, 100};
inline constexpr MemberClass CMenuBackgroundImage{"The full path of the puzzle background menu image"};
inline constexpr MemberClass CStayDressCategoriesList{"A list of categories ids (0-4,10,11-13 format)"};
inline constexpr MemberClass CCategoryChangeSound{"The sound effects list when changing dress up categories"};
inline constexpr MemberClass CVisibleItemsInSlider{"How many category buttons show at once"};

// Where a child picks a category of pieces or clothes. Places and sizes are percentages of the window.
class QzCategoriesDeck : public Declared<QzCategoriesDeck> {
public:
    CMultipleItem normalImage{*this, "qzNormalImage", CNormalImage, File};
    CMultipleItem selectedImage{*this, "qzSelectedImage", CSelectedImage, File};
    CMultipleItem menuUpArrow{*this, "qzMenuUpArrow", CMenuUpArrow, File};
    CMultipleItem menuDownArrow{*this, "qzMenuDownArrow", CMenuDownArrow, File};
    // An extent, whereas the two heights are positions: a start of 20 and the default end of 100
    // make a deck 80 percent of the window high.
    CBaseFloat menuWidth{*this, "qzMenuWidth", CMenuWidth, 15};
    CBaseFloat menuWidthStart{*this, "qzMenuWidthStart", CMenuWidthStart};
    CBaseFloat menuHeightStart{*this, "qzMenuHeightStart", CMenuHeightStart};
    CBaseFloat menuHeightEnd{*this, "qzMenuHeightEnd", CMenuHeightEnd, 100};
    CBaseString menuBackgroundImage{*this, "qzMenuBackgroundImage", CMenuBackgroundImage, "", File};
    CBaseStringList stayDressCategoriesList{*this, "qzStayDressCategoriesList", CStayDressCategoriesList};
    CBaseStringList categoryChangeSound{*this, "qzCategoryChangeSound", CCategoryChangeSound, File};
    // Fractions count: by default four buttons show and half of a fifth.
    CBaseFloat visibleItemsInSlider{*this, "qzVisibleItemsInSlider", CVisibleItemsInSlider, 4.5f};

    // These keys repeat the strings given to the members above, so a renamed key has to change in
    // both.
    static constexpr const char* writeOrder =
        "qzMenuWidth qzMenuWidthStart qzMenuHeightStart qzMenuHeightEnd qzNormalImage qzSelectedImage "
        "qzMenuUpArrow "
        "qzMenuDownArrow qzStayDressCategoriesList qzCategoryChangeSound qzMenuBackgroundImage";
};
