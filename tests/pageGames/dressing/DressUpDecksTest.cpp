/*
 * Plays dress-up decks in a running book and compares what is worn, drawn, heard and posted with
 * what the child did. A page comes either from XML built by the fixture or from a playground page.
 * Its deck is opened by the start button, and then items and categories are tapped by their
 * position in the deck's layers. These layers are looked up again at each use, because another
 * category brings other items. A chosen item reaches the figure only after a flight, so the waits
 * between the steps are part of what is tested.
 */
#include <gmock/gmock.h>

#include "PlayedGame.h"
#include "PuzzlePieces.h"
#include "PuzzleStructs.h"

using stage::Point;
using testing::HasSubstr;

namespace {

struct DressUpDecks : PlayedGame {
    static constexpr const char *deck = "dressUpLayerDeck", *categories = "dressUpCategoriesLayer";

    // Children of another type are passed over, so an index counts puzzle items alone. The
    // pointers are borrowed from the layer and should not be kept over a change of category or
    // page.
    std::vector<QzObject*> items(const char* of = deck) const {
        std::vector<QzObject*> found;
        for (const auto& object : layer(of)->m_childObjects)
            if (dynamic_cast<QzObjectStructPuzzle*>(object.get())) found.push_back(object.get());
        return found;
    }
    // The default wait is long enough for the item's copy to land; 0.25 seconds is not, as the
    // first test shows. Tests pass a shorter time to act while the copy is still in the air. A
    // missing item makes at() throw instead of reading past the end.
    void choose(size_t item, double andWait = 0.7) {
        tap(middle(*items().at(item)));
        seconds(andWait);
    }
    // Categories are numbered from 1, as in the category attribute of the XML, while the layer
    // counts from 0: category 3 is item 2.
    void chooseCategory(size_t number, double andWait = 1.1) {
        tap(middle(*items(categories).at(number - 1)));
        seconds(andWait);
    }
    // Taps a start button and waits until the book has reached the wanted state: "1" is an open
    // deck, "0" a closed one. With several games on a page, number picks the button in the order
    // of the layers, so 1 is that of the second game.
    void pressButton(const char* state = "1", size_t number = 0) {
        std::vector<QzObject*> buttons;  // found first: the tap adds layers to the page
        for (const auto& each : book().getCurrentScene()->m_layers)
            if (each->name.getString() == "puzzleButtonLayer")
                for (const auto& button : each->m_childObjects) buttons.push_back(button.get());
        tap(middle(*buttons.at(number)));
        // A failed ASSERT returns from this helper but not from the test that called it, which
        // goes on with its next step.
        ASSERT_TRUE(waitUntil([&] { return var("PuzzleIsOpen") == state; }));
        frames(5);
    }
    // Gives the index of the image that is shown, or -2 when the object has no node, which is how
    // something that was taken off looks from here.
    static int worn(const std::string& id) { return node(id) ? object(id)->activeImageIndex.getInt() : -2; }
    static float widthOf(const std::string& id) { return object(id)->getEngineNode()->contentSize().width; }
    // The first child belongs to the page and is not a sticker, so it is taken off the count. It
    // has to be there: the count is unsigned, and 0 - 1 would wrap to a huge number.
    size_t stickers() const { return layer("dressUpLayer")->m_childObjects.size() - 1; }

    // Its images are 100, 60 and 40 wide.
    static std::string garment(const std::string& id, int y, const std::string& inside = "",
                               const std::string& attributes = "") {
        // The two images follow the one that thing() brings, so the index tells the width: 0 is
        // 100 wide, 1 is 60 and 2 is 40. Tests can therefore read from a node's width which image
        // is worn.
        return thing(id, 70, y, list("qzImage", {"60.png", "40.png"}) + inside, attributes);
    }
    // Builds a page with the garments, the puzzle and an empty figure, and returns with the deck
    // already open. The pictures and the sound are written first because the page refers to them.
    void openWith(const std::string& things, const std::string& inside, const std::string& attributes = "",
                  const std::string& type = "dressUpPuzzle", const std::string& ofBook = "") {
        writePicture("60.png", 60, 60);
        writePicture("40.png", 40, 40);
        folders.writeSound("content/tap.wav");
        // The table lies outside the page, where no tap meets it. It gives dressUpLayer the one
        // child that stickers() leaves out.
        openGame(things + "<qzObject qzType='" + type +
                     "' qzImage='-' qzGameStartButton='40.png' qzMenuBackgroundImage='red.png' "
                     "qzTouchSound='tap.wav' " +
                     attributes + ">" + at(90, 90) + inside + "</qzObject>",
                 "<qzLayer qzName='dressUpLayer'>" + thing("table", -50, -50) + "</qzLayer>", ofBook);
        pressButton();
    }
    // The hat belongs to category 1 and the shoe to category 2, but the deck has three tabs.
    // Category 3 is thus empty unless a test adds a list for it. Both image lists need the same
    // length, or an error is reported.
    static std::string twoCategories(const std::string& inside = "") {
        return "<qzObjectsIdList category='1'>hat</qzObjectsIdList><qzObjectsIdList "
               "category='2'>shoe</qzObjectsIdList>"
               "<qzCategoriesDeck qzMenuBackgroundImage='red.png'>" +
               list("qzNormalImage", {"40.png", "40.png", "40.png"}) +
               list("qzSelectedImage", {"60.png", "60.png", "60.png"}) + inside + "</qzCategoriesDeck>";
    }
};

TEST_F(DressUpDecks, pipIsDressedFromThreeCategories) {
    openPlayground("wardrobe");
    pressButton();
    ASSERT_EQ(items().size(), 6u);
    choose(1, 0.25);
    EXPECT_FALSE(node("wardrobe_hat")) << "not before its copy has landed";
    choose(1);
    EXPECT_EQ(worn("wardrobe_hat"), 1);
    // A single choice is posted under four names, once under each; the last two add the category
    // and the item, so that a page can react to exactly this hat.
    for (const char* name : {"dressUpItemSelected", "3001", "dressUpItemSelected(category:1)",
                             "dressUpItemSelected(category:1,item:1)"})
        EXPECT_EQ(posted(name), 1) << name;
    EXPECT_EQ(played("chime"), 1);

    chooseCategory(2);
    EXPECT_EQ(items().size(), 4u);
    EXPECT_EQ(posted("dressUpCategoryChanged#2"), 1);
    EXPECT_EQ(items(categories)[0]->getActiveImageName(), "playground/wardrobe/hats.png");
    EXPECT_EQ(items(categories)[1]->getActiveImageName(), "playground/wardrobe/shirts-chosen.png");
    // The change to category 2 has just been posted, so the journal is emptied first. Tapping the
    // open category again must then play its sound without posting a change.
    forget();
    chooseCategory(2);
    EXPECT_EQ(played("plink"), 1);
    EXPECT_EQ(posted("dressUpCategoryChanged"), 0);
    choose(1);
    choose(1);  // a colour doesn't come off
    const stage::Color3 red{216, 112, 89};
    EXPECT_TRUE(node("wardrobe_shirt") && node("wardrobe_shirt")->color() == red);

    chooseCategory(3);
    // The second tap on the same item takes it off again, unlike the colour above, and leaves no
    // node, hence the -2.
    choose(0);
    choose(0);
    EXPECT_EQ(worn("wardrobe_shoes"), -2);
    EXPECT_EQ(played("off.ogg"), 2);
    EXPECT_EQ(posted("dressUpItemUnselected(category:3,item:0)"), 1);
    EXPECT_EQ(posted("2080"), 1);

    // After 0.1 seconds the copy is still flying, so the next check meets the page in the middle
    // of a flight.
    choose(2, 0.1);
    EXPECT_TRUE(leavesNothingBehind());
    // What was put on outlasts a turn of the page, the colour included, until resetDressUp takes
    // it off.
    turnTo("playground/wardrobe");
    EXPECT_EQ(worn("wardrobe_hat"), 1);
    EXPECT_TRUE(node("wardrobe_shirt")->color() == red);
    pressButton();
    post("resetDressUp");
    frames(5);
    EXPECT_EQ(worn("wardrobe_hat"), -2);
    EXPECT_EQ(errors(), "");
}

TEST_F(DressUpDecks, clothesWithoutAnImageGroupStayOnToo) {
    // The page starts with the hat at image 1 and the shoe hidden. A reset has to lead back to
    // exactly that, a hat 60 wide and no shoe, and not to image 0.
    openWith(garment("hat", 80, "", "qzActiveImageIndex='1'") + garment("shoe", 20, "", "qzVisible='NO'"),
             twoCategories());
    // Looks at the figure on three visits in a row, because leaving and coming back must neither
    // undo what was chosen nor bring it back after a reset. The last turn ends on the page again,
    // so the test can go on there.
    const auto expect = [&](float hat, bool hasShoe, const char* when) {
        for (int visit = 1; visit <= 3; ++visit) {
            EXPECT_EQ(widthOf("hat"), hat) << when << visit;
            EXPECT_EQ(bool(node("shoe")), hasShoe) << when << visit;
            turnTo("blank"), turnTo("page");
        }
    };
    choose(2);
    chooseCategory(2);
    choose(1);
    EXPECT_EQ(widthOf("shoe"), 60);
    expect(40, true, "dressed ");
    EXPECT_EQ(widthOf("shoe"), 60);
    post("resetDressUp");
    frames(5);
    expect(60, false, "reset ");
}

TEST_F(DressUpDecks, itemsHaveTheirSizeWhateverWasShownBefore) {
    std::string things = garment("hat", 80) + garment("shoe", 20), many;
    // Nine garments with three images each make category 3 far longer than the other two. Going
    // there and on to the short list of shoes must not change how large an item is drawn.
    for (int i = 0; i < 9; ++i) {
        things += garment("ring" + std::to_string(i), 50);
        many += "<qzObjectsIdList category='3'>ring" + std::to_string(i) + "</qzObjectsIdList>";
    }
    openWith(things, twoCategories() + many);
    // Asks for item 0 at each call, since the one measured before may be gone with its category.
    const auto width = [&] { return items().at(0)->getEngineNode()->boundingBox().width; };
    const float atFirst = width();
    chooseCategory(3);
    EXPECT_EQ(width(), atFirst);
    chooseCategory(2);
    EXPECT_EQ(width(), atFirst);
}

TEST_F(DressUpDecks, aDeckThatDoesNotSlideIsGoneWhenItIsClosed) {
    openWith(garment("hat", 80), "<qzObjectsIdList category='1'>hat</qzObjectsIdList><qzThumbnails/>",
             "qzUsingNewSlider='YES' qzMenuPosition='down' qzMenuHeightEnd='20' qzMenuWidth='100'");
    seconds(1);
    const stage::Color4 red{255, 0, 0, 255};
    // The point lies on the deck's red background, so its colour tells whether the deck is drawn.
    // The second turn shows that a closed deck can be opened and closed again.
    for (int turn = 0; turn < 2; ++turn) {
        EXPECT_EQ(colorAt(300, 60), red);
        pressButton("0");
        seconds(1.5);
        EXPECT_NE(colorAt(300, 60), red);
        pressButton();
        seconds(1);
    }
}

// The page makes room for the deck, and both lie elsewhere in the picture.
TEST_F(DressUpDecks, clothesBesideThePageAreSeenAndSaved) {
    const stage::Color4 blue{0, 0, 255, 255};
    writePicture("hat.png", 100, 100, blue);
    openWith(
        thing("hat", 30, 70,
              "<qzImage>hat.png</qzImage><qzActionsGroup qzTrigger='notification' "
              "qzNotificationIdentifyer='photo'><qzAction qzType='saveLayerToPng' qzFileName='part.png' "
              "qzOriginX='50' qzWidth='50' qzHeight='100'/><qzAction qzType='saveLayerToPng' "
              "qzScaleToOne='YES' qzFileName='page.png' qzWidth='100' qzHeight='100'/></qzActionsGroup>"),
        "<qzObjectsIdList>hat</qzObjectsIdList>", "qzMenuPosition='right' qzMenuHovering='NO'");
    seconds(1);
    const Point hat = middle(*items().at(1));
    EXPECT_EQ(colorAt(int(hat.x), int(hat.y)), blue);
    post("photo");
    const stage::Image saved = stage::Image::fromFile(folders / "documents/part.png");
    // The saved part begins at half the width, 1024 / 2 = 512, and its rows count from the top
    // while the screen counts from the bottom. A hat at 700, 300 would be read at pixel 188, 467.
    EXPECT_EQ(saved.pixel(int(hat.x) - 512, 767 - int(hat.y)), blue);
    const stage::Image page = stage::Image::fromFile(folders / "documents/page.png");
    // This is where the hat stands on the page at full size: 30 percent of 1024 is 307, and 70
    // percent up leaves 30 percent of 768, or 230, from the top.
    EXPECT_EQ(page.pixel(307, 230), (stage::Color4{255, 0, 0, 255})) << "unscaled, the page fills it";
}

TEST_F(DressUpDecks, hatsBelowTheDeckComeUpByArrowAndByDrag) {
    openPlayground("wardrobe");
    pressButton();
    // Item 5 is the last of the six hats. It has to rise by more than 20 points once the arrow at
    // the lower edge is tapped.
    const float start = middle(*items()[5]).y;
    tap(Point{820, 20});
    seconds(0.7);
    EXPECT_GT(middle(*items()[5]).y, start + 20);
    drag(Point{820, 300}, Point{820, 200});
    seconds(2);
    // Neither the tap on the arrow nor the drag across the items may count as a choice.
    EXPECT_EQ(posted("dressUpItemSelected"), 0);
    EXPECT_EQ(errors(), "");
}

TEST_F(DressUpDecks, thePondIsDecoratedFromSlidersAndStamped) {
    openPlayground("garden");
    pressButton();
    tap("item1");
    tap("category2");
    frames(3);
    tap("item1");
    frames(3);
    ASSERT_EQ(stickers(), 2u);
    EXPECT_EQ(objectOn("dressUpLayer", 1).getActiveImageName(), "playground/things/mushroom.png");
    // The reference stays good only as long as the layer holds the snail, so it is used before
    // anything is cleared.
    QzObject& snail = objectOn("dressUpLayer", 2);
    EXPECT_EQ(snail.getActiveImageName(), "playground/things/snail.png");
    drag(middle(snail), {800, 150});
    EXPECT_LT(middle(snail).distance({800, 150}), 30);

    tap("category2");  // again: the items hide
    seconds(0.6);
    EXPECT_FALSE(layer(deck)->getEngineNode()->visible());
    // Choosing a category brings the hidden items back, and item0 can be tapped again.
    tap("category1");
    seconds(0.6);
    tap("item0");
    frames(3);
    EXPECT_EQ(stickers(), 3u);

    // The first deck is closed before the second game's button is tapped. There an item is a
    // stamp: it is chosen once, and the drag over the page then leaves a trail of stars.
    pressButton("0");
    pressButton("1", 1);
    choose(0, 1);
    drag({200, 600}, {600, 650}, 0.7);
    seconds(0.5);
    // With the three stickers from before, more than five means that one drag has stamped at least
    // three times.
    EXPECT_GT(stickers(), 5u);
    EXPECT_EQ(layer("dressUpLayer")->m_childObjects.back()->getActiveImageName(), "pictures/star.png");
    post("2850");
    frames(8);
    EXPECT_EQ(stickers(), 0u);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(DressUpDecks, aSliderScrollsByItsArrowsAndOutlastsAnEmptyCategory) {
    // In this deck the items come from the thumbnails. The hat has three, one for each of its
    // images, and the shoe has none.
    const std::string thumbnails = list("qzThumbnails", {"40.png", "40.png", "40.png"});
    openWith(
        garment("hat", 70, thumbnails) + garment("shoe", 30), twoCategories(),
        "qzUsingNewSlider='YES' qzVisibleItemsInSlider='2' qzMenuUpArrow='40.png' qzMenuDownArrow='40.png'");
    const float start = place("item1").y;
    // The down arrow moves the items up the screen, here by 95 points, so that the later ones come
    // into view.
    tap("puzzleArrowsLayer.down");
    seconds(0.5);
    EXPECT_NEAR(place("item1").y, start + 95, 1);
    tap("category2");  // a shoe without thumbnails has no items
    frames(3);
    EXPECT_EQ(node("item0"), nullptr);
    tap("category1");
    frames(3);
    // After the empty category the slider must still work: item1 stands for image 1 of the hat,
    // which is 60 wide.
    tap("item1");
    frames(3);
    EXPECT_EQ(widthOf("hat"), 60);
    EXPECT_EQ(errors(), "");
}

TEST_F(DressUpDecks, aCategoryMayChangeWhileAnItemFlies) {
    openWith(garment("hat", 70) + garment("shoe", 30),
             twoCategories("<qzStayDressCategoriesList>2-3</qzStayDressCategoriesList>"));
    // Without a wait, the hat is still flying when the category changes. The variable is set
    // before the notification that makes the deck go to that category.
    choose(1, 0);
    book().setVar("dressupCategoryIndex", 2);
    post("replaceCategories");
    seconds(1.1);
    // The hat lands with the chosen image although its category is no longer open.
    EXPECT_EQ(widthOf("hat"), 60);
    // The shoe already wears image 0, so this tap would take it off if category 2 were not among
    // those that stay dressed.
    choose(0);
    EXPECT_EQ(worn("shoe"), 0) << "its category stays on";
    chooseCategory(3);
    EXPECT_EQ(items().size(), 0u);

    EXPECT_TRUE(leavesNothingBehind());
    turnTo("page");
    seconds(0.2);
    pressButton();
    EXPECT_EQ(items(categories).size(), 3u);
    // Category 3 was open last. That item 2 now changes the hat shows that the deck has started
    // again with category 1.
    choose(2);
    EXPECT_EQ(widthOf("hat"), 40) << "the next visit begins with the first category";
    EXPECT_EQ(errors(), "");
}

TEST_F(DressUpDecks, touchComesBackAfterTheBounceOfAnItemThatIsGone) {
    openWith(garment("hat", 70) + garment("shoe", 30), twoCategories(), "", "objectCreation");
    // The category changes right after the tap, so the bouncing item is gone before its bounce has
    // ended. The next choice must be accepted all the same.
    choose(1, 0);
    chooseCategory(2);
    choose(0);
    EXPECT_EQ(posted("3050"), 1);
}

TEST_F(DressUpDecks, aGroupIsDressedAsOneAndFeedsTheHealthMeter) {
    openWith(
        garment("hat", 70, "<qzHealth flyFromX='10' flyFromY='20'>1,4,0</qzHealth>") + garment("shoe", 50),
        "<qzGroupOfObjectsIdList category='1'>hat,shoe</qzGroupOfObjectsIdList>");
    // Two garments with three images each give three items and not six, since one item dresses
    // both with the same image.
    ASSERT_EQ(items().size(), 3u);
    using Values = std::pair<float, float>;
    choose(1);
    // Both garments now wear image 1, so the widths are 60 + 60.
    EXPECT_EQ(widthOf("hat") + widthOf("shoe"), 120);
    // The pair holds what was added and what was removed. Image 1 brings the 4 from the middle of
    // the list 1,4,0, and the 1 of image 0, worn until now, goes.
    EXPECT_EQ(book().popHealthValues(), Values(4, 1));
    EXPECT_EQ(posted("healthStartFlyingNotification4") + posted("healthActionNotification"), 2);
    EXPECT_EQ(var("healthStartFlyingPosY"), "20");
    choose(1);
    // The same item again takes both off, -2 and -2, and its 4 is given back with nothing to
    // replace it.
    EXPECT_EQ(worn("hat") + worn("shoe"), -4);
    EXPECT_EQ(book().popHealthValues(), Values(-4, 0));

    pressButton("0");
    pressButton();
    // The reset is posted while the copies still fly. It has to win, so the hat is back at image
    // 0, and the choice it overtook adds no health notification.
    choose(2, 0.1);
    post("resetDressUpWithoutHealthValue");
    seconds(1);
    EXPECT_EQ(widthOf("hat"), 100) << "the reset came later than the choice";
    EXPECT_EQ(posted("healthActionNotification"), 2);
    EXPECT_EQ(errors(), "");
}

TEST_F(DressUpDecks, itemsAboveTheLevelOfTheChildAreLocked) {
    const auto locked = [](const char* level) {
        return std::string("<qzImage qzLockImage='40.png' qzUnlockLevel='") + level + "'>60.png</qzImage>";
    };
    openWith(thing("hat", 70, 70, locked("1") + locked("2") + locked("3")),
             "<qzObjectsIdList>hat</qzObjectsIdList>", "", "dressUpPuzzle",
             "<qzNewUnlockLevelImage>red.png</qzNewUnlockLevelImage>");
    // The level is set while the deck is closed, so that the items are built for it on opening.
    pressButton("0");
    book().setVar("currentLevel", 2.7f);
    pressButton();
    std::string badges;
    // Level 2.7 counts as 2: the item of level 1 has no badge, that of level 2 the badge for
    // something new, that of level 3 the lock. Choosing them in turn leaves the hat at image 2,
    // because the locked third one is refused.
    for (size_t i = 1; i < 4; ++i) {
        badges +=
            (items()[i]->m_children.empty() ? "" : items()[i]->m_children[0]->getActiveImageName()) + ";";
        choose(i);
    }
    EXPECT_EQ(badges, ";red.png;40.png;");
    EXPECT_EQ(worn("hat"), 2);
}

TEST_F(DressUpDecks, theCountOfChoicesIsReachedAfterAGameThatWantedMore) {
    openWith(garment("hat", 70), "<qzObjectsIdList>hat</qzObjectsIdList>", "qzId='game'");
    // Three choices are made before the goal is lowered to 2, so the count has already gone past
    // it. The fourth choice must still post 2080, which a comparison for equality would miss.
    for (size_t item : {1, 2, 1}) choose(item);
    static_cast<QzObjectStructPlacementPuzzle*>(object("game"))->notificationAfterXClicks.setInt(2);
    choose(2);
    EXPECT_EQ(posted("2080"), 1);
    choose(1);
    pressButton("0");
    pressButton();
    // This is the first choice since the deck was reopened. It is one short of the goal of 2, so
    // 2080 is not posted a second time.
    choose(2);
    EXPECT_EQ(posted("2080"), 1) << "an opened deck counts anew";
}

TEST_F(DressUpDecks, aStickerOfAClassicDeckLandsAsATransformable) {
    openWith(garment("hat", 50, "", "qzVisible='NO'"), "<qzObjectsIdList>hat</qzObjectsIdList>", "",
             "decorationDressUp", "<qzUseTransformable>YES</qzUseTransformable>");
    // While the copy flies, the sticker already has its place in the layer but no node, so nothing
    // is drawn twice.
    choose(1, 0.2);
    EXPECT_EQ(objectOn("dressUpLayer", 1).getEngineNode(), nullptr);
    seconds(0.5);
    EXPECT_EQ(objectOn("dressUpLayer", 1).getType(), "transformable");
    // The sticker lands where the garment was placed: 70 percent of 1024 is 717 and half of 768 is
    // 384.
    EXPECT_LT(middle(objectOn("dressUpLayer", 1)).distance({717, 384}), 15);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(DressUpDecks, wrongListsAreToldAndTheDeckStillCloses) {
    // One list names an object that the page lacks, and the categories have one normal image but
    // no selected one. Both are reported, and the button must still open and close the deck.
    openWith("", "<qzObjectsIdList>nobody</qzObjectsIdList><qzCategoriesDeck qzNormalImage='40.png'/>");
    EXPECT_THAT(errors(), HasSubstr("Can't find object with qzId nobody"));
    EXPECT_THAT(errors(), HasSubstr("the size of qzNormalImage != qzSelectedImage"));
    pressButton("0");
}

}  // namespace
