/*
 * Checks the tables that translate between names and numbers, in both directions. A helper walks
 * the rows of a table and looks each one up by name and by number; the tests after it pin single
 * rows, the sizes, the numbering, the empty name and flags joined into one number. The lookups
 * share no state, so the order of the tests does not matter.
 */
#include <gtest/gtest.h>

#include "ActionTypes.h"
#include "Enumerations.h"
#include "Fonts.h"
#include "ObjectTypes.h"
#include "Triggers.h"

namespace {

// Two rows with one name but different values cannot both pass the first check, and two rows with
// one value but different names cannot both pass the second.
template <size_t N>
void expectOneNameForEachValue(const Names<N>& table) {
    for (const NameRow& row : table.rows()) {
        EXPECT_EQ(table.resolve(row.name), row.value) << row.name << " stands twice";
        EXPECT_STREQ(table.getString(row.value), row.name);
    }
}

TEST(NameTable, namesAndNumbersFindEachOther) {
    expectOneNameForEachValue(CActionTypeEnumData);
    expectOneNameForEachValue(CObjectsTypeEnumData);
    expectOneNameForEachValue(CFontTypeEnumData);
    // The walk above cannot notice a row that is gone, so the sizes are pinned as well; adding a
    // row means changing the number here.
    EXPECT_EQ(CActionTypeEnumData.rows().size(), 252u);
    EXPECT_EQ(CObjectsTypeEnumData.rows().size(), 81u);

    // An unknown name gives -1. An unknown number gives an empty text and not a null pointer,
    // which EXPECT_STREQ would tell apart.
    EXPECT_EQ(CObjectsTypeEnumData.resolve("label"), -1);
    EXPECT_EQ(CPageTransitionEnumData.resolve("Fade"), -1);
    EXPECT_EQ(CPageTransitionEnumData.resolve(""), -1);
    EXPECT_STREQ(CActionTypeEnumData.getString(153), "");
    EXPECT_STREQ(CActionTypeEnumData.getDescription(-1), "");
    EXPECT_STREQ(CActionTypeEnumData.getDescription(248), "run animation");
}

// Rows without a number of their own go on from the row before.
TEST(NameTable, rowsAreNumberedInOrder) {
    EXPECT_EQ(CPageTransitionEnumData.resolve("crossFade"), 15);
    EXPECT_EQ(CEaseModeEnumData.resolve("easeBackInOut"), 17);
    EXPECT_EQ(CFontTypeEnumData.resolve("BodoniSvtyTwoSCITCTT-Book"), 161);
    EXPECT_EQ(CBlendEnumData.resolve("GL_ONE"), 1);
    // The blend rows carry the OpenGL constants themselves, here 0x0308, so they do not simply
    // count on from GL_ONE.
    EXPECT_EQ(CBlendEnumData.resolve("GL_SRC_ALPHA_SATURATE"), 776);
    EXPECT_EQ(CPlatformDialogTypeEnumData.resolve("ageGate"), 5);
    EXPECT_EQ(CPopupLocationEnumData.resolve("location5"), 5);
}

TEST(NameTable, aTableMayGiveTheEmptyNameAValue) {
    // The empty name and cameraAndGallery share 0, and the way back gives the latter. This table
    // would therefore fail expectOneNameForEachValue. The empty name is also why the list below
    // starts with a comma.
    EXPECT_EQ(CImagePickerSourceEnumData.resolve(""), 0);
    EXPECT_STREQ(CImagePickerSourceEnumData.getString(0), "cameraAndGallery");
    EXPECT_EQ(CImagePickerSourceEnumData.toString(), ", camera, cameraAndGallery, gallery");
}

TEST(NameTable, flagsAreJoinedWithPlus) {
    // Flags are united, not added up: onTap is 64 and automatic 1, giving 65, while onTap twice
    // stays 64. One plus at the end is allowed; an empty first part, a space or one unknown name
    // spoils the whole text and gives -1.
    const struct {
        const char* names;
        int flags;
    } cases[] = {{"onTap+automatic", 65}, {"automatic+", 1},        {"onTap+onTap", 64}, {"+", -1}, {"", -1},
                 {"+onTap", -1},          {"onTap +automatic", -1}, {"onTap+tap", -1}};
    for (const auto& [names, flags] : cases) EXPECT_EQ(CTriggerFlagsData.resolve(names), flags) << names;

    // 72 is 64 + 8. A number without any named flag, such as 0 or 512, gives an empty text.
    EXPECT_EQ(CTriggerFlagsData.getString(72), "onTap+onTouchesBegan");
    EXPECT_EQ(CTriggerFlagsData.getString(0), "");
    EXPECT_EQ(CTriggerFlagsData.getString(512), "");
    EXPECT_EQ(CGesturesData.toString(), "pan, pinch, rotate, tap");
}

}  // namespace
