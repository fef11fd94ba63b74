/*
 * Checks ready-made groups of actions by building them on a bare object and comparing their text
 * form, in which commas separate steps that follow each other and plus signs join actions of one
 * step. Where the text leaves out settings such as offsets and notifications, the tests read the
 * action structs directly. A last test covers how far puzzle buttons move aside for a menu.
 */
#include "CannedGroups.h"

#include "BookshelfStructs.h"
#include "Director.h"
#include "GameNotifications.h"
#include "GroupText.h"
#include "MotionStructs.h"
#include "PuzzleStructs.h"
#include "Run.h"
#include "TestFolders.h"

namespace {
using namespace CCreativeStructHelper;

struct CannedGroups : Run {
    QzObject object;
};

TEST_F(CannedGroups, buttonsAndArrowsPulse) {
    addButtonAnimation(group(object, "onTouchesBegan"), "tap.mp3", true, 2);
    addArrowAnimation(group(object, "onTouchesBegan"), "", -1, 2);
    const std::string text = groupsText(object);
    // Index 0 holds the button's steps alone: the second call to group() starts another group
    // although the trigger is the same.
    EXPECT_EQ(object.m_actionGroups[0]->sequences.size(), 9u);
    EXPECT_NE(text.find("playSound tap.mp3, scaleXy"), std::string::npos) << text;
    EXPECT_NE(text.find("moveToScene 0\n"), std::string::npos) << text;
    EXPECT_EQ(text.substr(text.size() - 15), " previoseScene\n") << text;
}

TEST_F(CannedGroups, aStripFollowsTheFingerAndGlidesOn) {
    createSmoothToYObjectActions(object, {20, {"2502", "2503", "2500", "2501"}}, 30, "2600");
    EXPECT_EQ(groupsText(object),
              "onTouchesBegan: smoothScrollStop + setVariable isMoving 0 + setVariable isScrolling 1\n"
              "onTouchesMoved if (isScrolling == 1): moveToTouchY isMoving\n"
              "onTouchesEnded if (isMoving == 1): setVariable isMoving 0 + smoothScrollY\n");
    addArrowUpAndDownNotification(object, {20, {"2502", "2503", "2500", "2501"}}, "2053", "2054");
    // Takes the last action of a group's first step, because in group 2 a setVariable stands
    // before the scroll. The cast is to a reference, so an action of another kind throws instead
    // of yielding null.
    const auto info = [&](size_t group) {
        return dynamic_cast<const QzActionStructLayerInfo&>(
            *object.m_actionGroups[group]->sequences[0]->actions.back());
    };
    EXPECT_EQ(info(1).scrollNotification, "2600");
    // Groups 1 and 2 are the touch groups made first, 3 and 4 those of the arrows; group 0 is left
    // out since it ends in a setVariable.
    for (const size_t group : {1, 2, 3, 4}) {
        EXPECT_EQ(info(group).edgeOffsetY, 20);
        EXPECT_EQ(info(group).notificationsY[3], "2501");
        EXPECT_EQ(object.m_actionGroups[group]->applyOn.getStringValue(), std::string("layer"));
    }
    EXPECT_EQ(info(3).touchStep, -stage::Director::get().winSize().height / 4)
        << "the upper arrow moves it down";
    EXPECT_EQ(info(4).touchStep, -info(3).touchStep);
}

TEST_F(CannedGroups, aWheelTurnsWhereAPictureIsOnItsWay) {
    const TestFolders folders;
    QzObjectStructDelayedItem item;
    item.basePosition.setPos({10, 20});
    for (const char* picture : {"", "frame.png"}) {
        item.waitingBackgroudImage.setString(picture);
        const auto indicator = CreateActivityIndicatorObject(item);
        ASSERT_TRUE(indicator);
        EXPECT_EQ(indicator->basePosition.getPos(), item.basePosition.getPos());
        // Without a picture the indicator itself carries both groups. With one, the first child's
        // text is appended to the parent's, and the sum has to read the same.
        EXPECT_EQ(
            groupsText(*indicator) + (*picture ? groupsText(*indicator->m_children.at(0)) : std::string()),
            "automatic: loadIfExistOnDisk\nautomatic: rotate 22.5\n");
    }
}

TEST(GameNotifications, buttonsMakeWayForTheMenuOnTheirSide) {
    const struct {
        const char* menu;
        float x, way;
    } cases[]{{"left", 50, 20}, {"left", 51, 0}, {"right", 50, -20}, {"right", 49, 0}, {"up", 50, 0}};
    // 50 counts as being on both sides: a left menu pushes buttons up to 50 by 20, a right menu
    // those from 50 on by -20. A menu that does not hover moves nothing.
    for (const auto& [menu, x, way] : cases) {
        QzObjectStructPlacementPuzzle puzzle;
        puzzle.menuPosition.setEnum(menu);
        puzzle.basePosition.setPos({x, 0});
        EXPECT_EQ(getPuzzleButtonMovePositions(puzzle), way) << menu << " " << x;
        puzzle.menuHovering.setBool(false);
        EXPECT_EQ(getPuzzleButtonMovePositions(puzzle), 0);
    }
}

}  // namespace
