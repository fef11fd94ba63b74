/*
 * Opens pages with one slider of a given kind and checks where its items lie, which of them answer
 * to a finger and what it posts and plays. open() writes the pictures and sounds, builds the page
 * from the slider's keys and fills in a size where the keys give none. Items are 100 points apart
 * in the usual three-wide window, so item N rests at 100 * N - 50 minus the shift, and most
 * expected numbers follow from that. The last test plays a finished page with several sliders
 * instead.
 */
#include "CVarsContainer.h"
#include "Director.h"
#include "QzCategorySlider.h"
#include "RealBook.h"
#include "Renderer.h"
#include "SliderKinds.h"
#include "Sprite.h"

namespace {

using namespace stage;
using testing::ElementsAre;
using testing::HasSubstr;

// A slider of 300 x 96 points in the lower left corner, three items wide. Item N has the id N, counted from
// 1, and posts "chosenN".
struct Slider : RealBook {
    void open(const std::string& type, const std::string& keys, int count = 5,
              const std::vector<std::string>& keysOfItems = {}) {
        writePicture("item.png", 90, 90, {255, 255, 255, 255});
        writePicture("marked.png", 90, 90);
        for (const char* sound : {"content/click.wav", "content/tap.wav"}) folders.writeSound(sound);
        std::string items;
        // The spare item is there for scripts to add, such as item 4 beside a list of 1-3.
        for (size_t i = 0; i < size_t(count) + 1; ++i) {  // one more than the slider lists
            const std::string id = std::to_string(i + 1);
            items += "<qzObject qzType='menuItem' qzImage='item.png' qzId='" + id + "' " +
                     (i < keysOfItems.size() ? keysOfItems[i] : "") +
                     "><qzActionsGroup qzTrigger='onMenuSelected'><qzAction qzType='sendNotification' "
                     "qzNotificationIdentifyer='chosen" +
                     id + "'/></qzActionsGroup></qzObject>";
        }
        // A key counts as given if its name occurs anywhere in the text. The defaults are
        // percentages of the screen: 29.296875 of 1024 is 300, and 12.5 of 768 is 96.
        const auto unlessGiven = [&](const std::string& key, const char* value) {
            return keys.find(key) == std::string::npos ? " " + key + "='" + value + "'" : "";
        };
        openPage("<qzLayer qzName='items' qzLoadAtInit='NO'>" + items +
                 "</qzLayer><qzLayer qzName='shelf'><qzObject qzId='row' qzType='" + type +
                 "' qzObjectsIdList='1-" + std::to_string(count) + "' " + keys +
                 unlessGiven("qzMenuWidth", "29.296875") + unlessGiven("qzMenuHeight", "12.5") +
                 unlessGiven("qzNumberOfItemInRow", "3") + "/></qzLayer>");
    }
    // The page is left and built again, so only what was stored elsewhere survives.
    void visitAgain() { turnTo("blank"), turnTo("page"); }
    static QzSlider& slider() { return static_cast<QzSlider&>(*object("row")); }
    static WUSlideMenu& menu() { return *slider().menu(); }
    // Ids in the order of the menu's children, one digit each: 231 means that item 2 comes first.
    static std::string shown() {
        std::string ids;
        for (const auto& item : menu().children()) ids += item->name();
        return ids;
    }
    static Node& pictureOf(const std::string& id) {
        return *static_cast<SpriteMenuItem*>(node(id))->normalImage();
    }
    // Without a glide afterwards.
    void pull(float from, float to) {
        down(from, 48), frame();
        move(to, 48), frame();
        // The last move goes a point upwards and none sideways, so the finger has no speed along
        // the row when it lifts.
        move(to, 49), frame();
        up(to, 49), frame();
    }
};

TEST_F(Slider, aTapMayWobbleButNotTravel) {
    open("compoundSlider", "qzIsLooped='NO' qzSoundList='tap.wav'");
    // 12 points are still a tap on item 2; the 18 points further down are a pull and choose
    // nothing.
    pull(150, 138);
    frame();
    EXPECT_EQ(posted("chosen2"), 1);
    EXPECT_EQ(played("tap.wav"), 1);
    pull(150, 132);
    tap(Point{350, 48});  // where item 4 lies, outside the slider's window
    seconds(0.2);
    EXPECT_EQ(posted("chosen2") + posted("chosen4"), 1);
    EXPECT_EQ(pictureOf("2").color(), Color3{}) << "as bright as before";
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Slider, springsBackExactlyToItsEnds) {
    open("compoundSlider", "qzIsLooped='NO'");
    pull(290, 40);
    std::vector<float> shifts;
    // Five items are 500 long and the window is 300, so the end is at 200 and the pull of 250
    // overshoots by 50. The steps back grow by 2.5 each, and the last one lands on 200 itself
    // instead of passing it.
    for (int i = 0; i < 6; ++i, frame()) shifts.push_back(menu().getShift());
    EXPECT_THAT(shifts, ElementsAre(250, 247.5, 242.5, 235, 225, 200));
    EXPECT_EQ(place("5").x, 250);
    drag(Point{10, 48}, Point{290, 48}, 0.1);
    seconds(2);
    EXPECT_EQ(menu().getShift(), 0);
}

TEST_F(Slider, glidesClicksAndTellsItsDirection) {
    open("compoundSlider",
         "qzScrollSound='click.wav' qzMoveUpOrLeftNotification='left' "
         "qzOnMovingDownOrRightNotification='right' qzOnMovingUpOrLeftNotification='never'");
    // The slider obeys this name. It moves by 95 and posts the other direction's name 19 times on
    // the way, but clicks only once.
    post("left");
    seconds(1);
    EXPECT_EQ(menu().getShift(), 95);
    EXPECT_EQ(played("click.wav"), 1);
    EXPECT_EQ(posted("right"), 19);
    EXPECT_EQ(posted("never"), 0);
}

TEST_F(Slider, aLoopedStartAnimationEndsBeyondOneTurn) {
    open("compoundSlider", "qzStartAnimationShift='-7' qzStartAnimationTime='3'");
    // A tap during the animation chooses nothing, which is why chosen2 must be missing at the end.
    tap(Point{150, 48});
    seconds(3);
    // Seven items back are -700. One turn of five items is 500 long, so this is the same place as
    // 300, where item 4 lies at 350 - 300 = 50.
    EXPECT_EQ(menu().getShift(), 300);
    tap(Point{50, 48});
    frame();
    EXPECT_EQ(posted("chosen4"), 1);
    for (const char* other : {"chosen1", "chosen2", "chosen3", "chosen5"}) EXPECT_EQ(posted(other), 0);
}

TEST_F(Slider, aLoopedGridPlacesEveryItemOnce) {
    open("compoundSlider", "qzMenuHeight='37' qzNumberOfItemInCol='3' qzNumberOfItemInRow='2' qzShift='2'",
         8);
    // Three rows; the last of three columns has two items, and the first follows it.
    EXPECT_EQ(place("7").x, 75);
    // Two columns fill the window, so each is 150 wide. The shift of two columns is 300: the third
    // column, centred at 375, comes to 75, and the first, one turn of 450 later, to 525 - 300 =
    // 225.
    EXPECT_EQ(place("8").x, 75);
    for (const char* id : {"1", "2", "3"}) EXPECT_EQ(place(id).x, 225) << id;
    EXPECT_GT(place("2").y, place("3").y);
}

TEST_F(Slider, withoutASizeIsHarmless) {
    // Width, rows and time are all zero, though each would serve as a divisor. The shift must stay
    // a plain 0.
    open("compoundSlider",
         "qzMenuWidth='0' qzNumberOfItemInCol='0' qzStartAnimationShift='1' qzStartAnimationTime='0'");
    tap(Point{0, 10});
    picture();
    EXPECT_EQ(menu().getShift(), 0);
    EXPECT_EQ(errors(), "");
}

TEST_F(Slider, scriptsAddItemsOnEveryVisit) {
    open("compoundSlider", "", 3);
    for (int visit = 1; visit <= 2; ++visit, visitAgain()) {
        // The addition belongs to the visit alone. On the next one the list starts with its three
        // items again, and item 4 can be added without becoming a duplicate.
        slider().addItemLast("4");
        EXPECT_EQ(shown(), "1234") << visit;
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(Slider, drawsOnlyItsWindow) {
    open("compoundSlider", "qzIsLooped='NO' qzShift='0.5'", 200);
    const Image seen = picture();
    // Half an item of shift puts item 4 at 300, so its picture spans 255 to 345 and the window's
    // edge cuts through it: still seen at 298, gone at 302.
    EXPECT_EQ(seen.pixel(298, 720), Color4{});
    EXPECT_NE(seen.pixel(302, 720), Color4{});
    // 200 items are listed, but those outside the window must not be sent to the renderer at all.
    EXPECT_LT(Director::get().renderer().lastFrame().quads, 10u);
}

TEST_F(Slider, scriptsChangeItemsAsTheyAreShown) {
    open("compoundSlider", "", 3, {"qzSortOrder='2'", "qzSortOrder='1'", "qzSortOrder='1'"});
    // Lower sort orders come first, and items 2 and 3, which share one, keep the order of the
    // list.
    EXPECT_EQ(shown(), "231");
    const std::unique_ptr<WUX::ComponentHandle> handle(slider().getComponent("ISliderComponent", ""));
    auto& script = *static_cast<WUX::ISliderComponent*>(handle->face());
    // Scripts count places from 1, so this removes item 2, the first in the row.
    script.removeItemAt(1);
    EXPECT_FALSE(object("2")->getEngineNode());
    script.enableAnimation();
    script.addItemFirst("4");
    // With animation a new item isn't in the menu at once.
    EXPECT_EQ(shown(), "31") << "the others make room first";
    script.removeItemWithID("1");
    script.addItemLast("2");
    seconds(0.5);
    EXPECT_EQ(shown(), "432");
    EXPECT_EQ(place("2").x, 250);
    // Its tag isn't its place, which is the third.
    EXPECT_EQ(node("2")->tag(), 4);
    EXPECT_EQ(errors(), "");

    // Each call must fail with a message and change nothing: place 5 of three items, place 0, an
    // item that is no longer there, and the slider itself, which is no menu item.
    script.addItemAt("1", 5), script.removeItemAt(0), script.removeItemWithID("1"), script.addItemLast("row");
    for (const char* error : {"out of bounds", "No item with that ID", "Could not add menu item"})
        EXPECT_THAT(errors(), HasSubstr(error));
    EXPECT_EQ(script.numberOfItems(), 3);
    visitAgain();
    // Changes by scripts aren't kept; the page's own list returns.
    EXPECT_EQ(shown(), "231");
}

// In three places, unless the keys tell another number.
struct FewItems {
    const char* type;
    const char* keys;
    int count;
};
struct ShortSlider : Slider, testing::WithParamInterface<FewItems> {};

TEST_P(ShortSlider, comesToRestWithAllItemsInSight) {
    const auto& [type, keys, count] = GetParam();
    open(type, "qzScrollSound='click.wav' " + std::string(keys), count);
    seconds(2);
    // The middle of each item has to lie within the window, measured along the direction in which
    // the slider moves.
    const auto isInSight = [&](const char* when) {
        const float end = menu().isVertical() ? menu().contentSize().height : menu().contentSize().width;
        for (int i = 1; i <= count; ++i) {
            const Point middle = place(std::to_string(i));
            const float along = menu().isVertical() ? middle.y : middle.x;
            EXPECT_TRUE(along > 0 && along < end) << i << " at " << along << ", " << when;
        }
    };
    isInSight("as the page opens");
    // Each flick has a part along both axes, so it moves upright sliders as well as level ones.
    for (const Point way : {Point{-90, -90}, Point{60, 60}, Point{-140, -40}, Point{100, 90}}) {
        drag(Point{150, 48}, Point{150, 48} + way, 0.05);
        seconds(5);
        isInSight("after a flick");
        // Clicks during the movement are fine. After this point a click would mean that the slider
        // hasn't come to rest.
        forget();
        seconds(1);
        EXPECT_EQ(played("click.wav"), 0);
    }
    EXPECT_EQ(errors(), "");
}
INSTANTIATE_TEST_SUITE_P(
    All, ShortSlider,
    testing::Values(FewItems{"compoundSlider", "", 3}, FewItems{"compoundSlider", "qzShift='2'", 1},
                    FewItems{"compoundSlider",
                             "qzIsHorizontal='NO' qzNumberOfItemInRow='1' qzNumberOfItemInCol='4' "
                             "qzMenuHeight='40' qzStartAnimationShift='-3' qzStartAnimationTime='1'",
                             4},
                    FewItems{"compoundSelectionSlider", "", 1},
                    FewItems{"compoundSelectionSlider", "qzNumberOfItemsInPage='2'", 2},
                    FewItems{"compoundSelectionSlider", "qzCenterPosition='28'", 2},
                    FewItems{"compoundSelectionSlider", "qzMenuWidth='40' qzNumberOfItemInRow='5'", 3}));

TEST_F(Slider, goesRoundAsLongAsItHasEnoughItems) {
    open("compoundSlider", "", 4);
    drag(Point{250, 48}, Point{30, 48}, 0.1);
    // More than 100 is possible only for a loop: four items in a row would end at 400 - 300.
    EXPECT_GT(menu().getShift(), 100);
    slider().removeItemWithID("2");  // while it moves
    // Three items just fill the window, so the loop ends, and the glide with it.
    EXPECT_EQ(menu().getShift(), 0);
    seconds(3);
    EXPECT_EQ(place("1").x, 50);
    EXPECT_EQ(place("4").x, 250);
    slider().addItemLast("5");
    pull(290, 140);
    EXPECT_EQ(menu().getShift(), 150);
    // With four items it goes round again: item 1 follows the last one, at 50 + 400 - 150.
    EXPECT_EQ(place("1").x, 300);
}

TEST_F(Slider, itemsPopUpToTheirOwnSize) {
    open("compoundSlider", "");
    post("row.popMenuItem");
    seconds(0.5);
    // The second post arrives while the item is at scale 0. That must not be taken for its own
    // size, or it would never come back.
    EXPECT_EQ(node("1")->scale(), 0);
    post("row.popMenuItem");
    seconds(2);
    EXPECT_EQ(node("1")->scale(), 1);
}

TEST_F(Slider, aCarouselStopsOnPagesAndComesBackThere) {
    open("compoundSelectionSlider", "qzNumberOfItemsInPage='3'", 9);
    EXPECT_EQ(posted("selectionSliderStopOnPage_0"), 1);
    pull(290, 130);
    // Pages and items count from 0 in these names: the pull leads to page 1, whose first item is
    // number 3, that is id 4. It is centred and enlarged.
    EXPECT_TRUE(waitFor("selectionSliderStopOnItem_3"));
    EXPECT_EQ(posted("selectionSliderStopOnPage_1"), 1);
    EXPECT_FLOAT_EQ(node("4")->scale(), 1.1f);
    visitAgain();
    EXPECT_EQ(place("4").x, 150);
    // Returning to the page restores the place and announces it once more.
    EXPECT_EQ(posted("selectionSliderStopOnPage_1"), 2);
}

TEST_F(Slider, aChooserMarksOneItemByItsTag) {
    // Taken as 1, the tag of item 2. Tags follow the list from 0, not the sorted row 2341, in
    // which place 1 would be item 3.
    WUX::CVarsContainer::instance().setVar("choice", 0.6f);
    open("compoundCategorySlider",
         "qzSelectedIndexVariable='choice' qzSelectedItemHeight='10' qzSelectedItemScaleX='1.2' "
         "qzSelectedUnderlayImage='item.png' qzIsLooped='NO'",
         4, {"qzSortOrder='1' qzSelectedImage='marked.png'", "", "qzUpdateOnSelect='NO'"});
    const auto marked = [] {
        std::string ids;
        for (const auto& item : menu().children()) {
            const Node& look = pictureOf(item->name());
            // A marked item differs in three ways: raised from its middle at 45, widened, and with
            // an underlay as its child. One that has only some of them is reported as half.
            const int signs = (look.position().y != 45) + (look.scaleX() != 1) + !look.children().empty();
            if (signs) ids += signs == 3 ? item->name() : "half of " + item->name();
        }
        return ids;
    };
    EXPECT_EQ(shown(), "2341");
    EXPECT_EQ(marked(), "2");
    // Item 3 has qzUpdateOnSelect off, so the tap leaves the mark where it is.
    tap("3");
    seconds(1);
    EXPECT_EQ(marked(), "2");
    // Item 1 is last in the row, at 350, and has to be pulled to 250 before it can be tapped.
    pull(290, 190);
    tap("1");
    seconds(1);
    EXPECT_EQ(marked(), "1");
    EXPECT_EQ(var("choice"), "0");
    visitAgain();
    EXPECT_EQ(marked(), "1");
    EXPECT_EQ(picture().pixel(270, 700), Color4(255, 0, 0, 255))
        << "scrolled into view, in its selected look";
}

TEST_F(Slider, dressesShowWhatTheChildDesigned) {
    writePicture("hats_1_Designed.png", 30, 30);
    open("dressUpSliderObject", "qzCategoryName='hats'");
    EXPECT_EQ(node("1")->contentSize().width, 90);
    // The number in the file name counts from 0, so the designed picture of 30 points belongs to
    // item 2, while item 1 keeps its own.
    EXPECT_EQ(node("2")->contentSize().width, 30);
}

TEST_F(Slider, itemsAreDraggedOutOverTheTopEdge) {
    // Writes the calls down as one line of text, with a dot for each move, so that a single
    // comparison covers their order and number.
    struct Notes : DraggableItemSlideMenuDelegate {
        void itemDragBegan(MenuItem& item, Touch&) override { text += "began" + item.name(); }
        void itemDragMoved(MenuItem&, Touch&) override { text += "."; }
        void itemDragEnded(MenuItem&, Touch&) override { text += "ended "; }
        void itemSelected(MenuItem& item) override { text += "tapped" + item.name(); }
        std::string text;
    };
    open("compoundDraggableSlider", "");
    const auto notes = make<Notes>();
    static_cast<QzDraggableSlider&>(slider()).setDelegate(notes.get());
    // A thousandth of a second more than four frames at 60 a second: the number of dots depends on
    // how many moves the drag makes.
    drag(Point{150, 48}, Point{150, 168}, 4 / 60.0 + 1e-3);
    tap("1");
    drag(Point{150, 48}, Point{50, 168});  // sideways first
    EXPECT_EQ(notes->text, "began2..ended tapped1");
    // An item that was dragged out doesn't count as chosen when the finger lifts.
    EXPECT_EQ(posted("chosen2"), 0);
}

TEST_F(RealBook, theToyShelfIsPlayed) {
    openPlayground("toys");
    seconds(1);
    tap("18101");
    drag(Point{650, 470}, Point{300, 470}, 0.5);
    drag(Point{500, 270}, Point{300, 270}, 0.7);
    // The toy can be tapped only once the carousel has come to rest on its page; the hat then
    // takes the picture of the chosen one.
    EXPECT_TRUE(waitFor("selectionSliderStopOnItem_2", 5));
    tap("18132");
    seconds(1);
    EXPECT_EQ(played("bubble"), 1);
    EXPECT_EQ(object("toys.hat")->getActiveImageName(), "playground/toys/crown.png");

    tap("toys.chest");
    seconds(2.5);
    tap(Point{260, 440});
    EXPECT_TRUE(waitFor("2917", 5));
    seconds(1);
    EXPECT_EQ(object("toys.gift")->getActiveImageName(), "playground/toys/train.png");
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

}  // namespace
