/*
 * Plays through the category menu of the dressing page and the deck of clothes that it moves. A
 * tap on another category selects it, a tap on the selected one sends the deck away, and a
 * category chosen after that brings it back. The menus are built by hand here, since the page
 * supplies only their two layers.
 */
#include "DressUpSlideMenus.h"
#include "FindLayers.h"
#include "ImageMenuItem.h"
#include "RealBook.h"

namespace {

using namespace stage;

TEST_F(RealBook, theCategoriesOfDressingUpHideAndShowTheDeck) {
    writePicture("plain.png", 90, 90, {0, 0, 255, 255});
    writePicture("selected.png", 90, 90);
    openPage("<qzLayer qzName='menus'/><qzLayer qzName='dressUpLayerDeck'/>");
    const auto layer = [](const char* name) {
        return CCreativeStructHelper::getLayer(CCreativeStructHelper::getCurrentScene(), name)
            ->getEngineNode();
    };
    const Node& deck = *layer("dressUpLayerDeck");
    auto* clothes = CDressUpSlideMenu::menuWithItemsIndent({100, 100}, {300, 100}, false, false);
    auto* categories = CCategoriesSlideMenu::menuWithItemsIndent({100, 100}, {300, 100}, false, false);
    // The tag is the place in the row: item 0 is centred at x 50, item 1 at 150.
    for (const int tag : {0, 1})
        categories->addChild(
            ImageMenuItem::create("plain.png", "selected.png", "plain.png",
                                  [=](MenuItem* item) { categories->categorySelected(*item); }),
            0, tag);
    categories->arrangeItems();
    clothes->setPosition(0, 120);
    layer("menus")->addChild(clothes);
    layer("menus")->addChild(categories);
    // The selected picture has full red, the plain one none. Pictures count y from the top, so 720
    // is 48 points above the lower edge.
    const auto isSelected = [&](int tag) { return picture().pixel(50 + 100 * tag, 720).r == 255; };
    EXPECT_TRUE(isSelected(0));

    tap(Point{150, 50});
    EXPECT_TRUE(isSelected(1) && !isSelected(0));
    EXPECT_EQ(posted("SlideMenuTouched"), 2);
    tap(Point{150, 50});
    // Ignored: the deck is on its way down, and the selection must not change before it arrives.
    tap(Point{50, 50});  // while the deck moves
    seconds(0.6);
    EXPECT_TRUE(isSelected(1));
    EXPECT_FALSE(deck.visible());
    EXPECT_EQ(deck.position().y, -120);
    tap(Point{50, 50});
    seconds(0.4);
    EXPECT_TRUE(deck.visible());
    EXPECT_EQ(deck.position().y, 0);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

}  // namespace
