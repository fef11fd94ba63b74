/*
 * Sends touches to menus and checks which item is pressed, what a callback may do to its own menu,
 * and which picture an item shows. Item callbacks leave notes, and notes() returns them with the
 * number of the frame in which they came, then starts anew. Touches are followed by a frame before
 * the result is read.
 */
#include "Menu.h"

#include <gmock/gmock.h>

#include "Run.h"
#include "SpriteMenuItem.h"

using namespace stage;

namespace {

struct MenuTest : Run {
    MenuItem* item(const std::string& name, float x, float y, float side = 40) {
        MenuItem* result = MenuItem::create([=, this](MenuItem*) { note(name); });
        result->setContentSize({side, side});
        result->setPosition(x, y);
        return result;
    }
};

TEST_F(MenuTest, pressesTheTopmostItemThatIsUnderTheFingerWhenItLifts) {
    // The squares have a side of 40 around their positions: low spans 80 to 120 and high 90 to
    // 130, so a tap at 105 is on both.
    MenuItem *low = item("low", 100, 100), *high = item("high", 110, 100), *far = item("far", 200, 100);
    Menu* menu = add(Menu::create({low, high, far}));
    tap(105, 100), frame();
    high->setEnabled(false);
    tap(105, 100), frame();
    low->setVisible(false);
    tap(105, 100), frame();
    // The numbers are frames, not counts: the third tap finds high disabled and low hidden, and
    // presses nothing.
    EXPECT_EQ(notes(), "1 high, 2 low");

    down(200, 100), frame();
    EXPECT_TRUE(far->isSelected());
    move(300, 100), frame();
    EXPECT_FALSE(far->isSelected());
    // The finger lifts over far again, but the move to 300 had deselected it, so there is no
    // press.
    up(200, 100), frame();
    EXPECT_EQ(notes(), "");

    menu->setPosition(0, 300);
    menu->setScale(0);  // no transform leads back from here
    tap(512, 684), tap(200, 400), frame();
    menu->setScale(1);
    // The menu's offset of 300 brings far from (200, 100) to (200, 400). This is the second frame
    // since notes() was read, hence "2 far".
    tap(200, 400), frame();
    EXPECT_EQ(notes(), "2 far");
}

TEST_F(MenuTest, aCallbackMayTakeTheMenuApart) {
    Weak<Menu> menu;
    MenuItem* last = MenuItem::create([&](MenuItem* self) {
        // Replaces the function that is running. Its captures are still used below, so the item
        // must keep the old function alive until it returns.
        self->setCallback({});
        menu->removeAllChildren();
        menu->removeFromParent();
        Counted::drainPool();
        // The pool has been drained and the parent is gone, so the menu lives on here only if the
        // code handling the touch holds it. After the frame the weak pointer must be empty.
        note(menu ? "pressed" : "dead");
    });
    last->setContentSize({40, 40});
    menu = add(Menu::create({last}));
    tap(10, 10), frame();
    EXPECT_EQ(notes(), "1 pressed");
    EXPECT_FALSE(menu);
}

TEST_F(MenuTest, whatTakesTheFingerAwayLeavesTheMenuReady) {
    Menu* menu = add(Menu::create({item("pressed", 100, 100)}));
    // Each case interrupts a touch that has begun: lifting the finger must then press nothing, and
    // the next full tap must work.
    const std::function<void()> cases[] = {
        [&] { menu->setTouchEnabled(false), menu->setTouchEnabled(true); },
        [&] { menu->setEnabled(false), menu->setEnabled(true); },
        [&] { menu->removeFromParent(), add(menu); },
    };
    for (const auto& takeAway : cases) {
        down(100, 100), frame();
        takeAway();
        up(100, 100), frame();
        EXPECT_EQ(notes(), "");
        tap(100, 100), frame();
        EXPECT_EQ(notes(), "1 pressed");
    }
}

TEST_F(MenuTest, anItemShowsThePictureOfItsState) {
    const auto picture = [](float side) {
        Node* node = Node::create();
        node->setContentSize({side, side});
        node->setAnchor({0.5f, 0.5f});
        return Ptr<Node>(node);
    };
    const auto normal = picture(40), disabled = picture(30), replaced = picture(60);
    // One node serves as both the normal and the selected picture, so selecting the button must
    // neither hide it nor show it twice.
    SpriteMenuItem* button = SpriteMenuItem::create(normal.get(), normal.get(), disabled.get());
    const auto shown = [&] {
        std::vector<Node*> result;
        for (const auto& child : button->children())
            if (child->visible()) result.push_back(child.get());
        return result;
    };
    using testing::ElementsAre;
    EXPECT_THAT(shown(), ElementsAre(normal.get()));
    button->selected();
    EXPECT_THAT(shown(), ElementsAre(normal.get()));
    button->setEnabled(false);
    EXPECT_THAT(shown(), ElementsAre(disabled.get()));
    button->setDisabledImage(nullptr);
    EXPECT_THAT(shown(), ElementsAre(normal.get()));

    const auto behind = picture(1), text = picture(1);
    button->addChild(behind.get(), -1);
    button->addChild(text.get());
    // The new picture takes the old one's place in the order: above the child at -1 and below the
    // text, though it is added after both.
    button->setNormalImage(replaced.get());
    button->setSelectedImage(nullptr);
    EXPECT_THAT(shown(), ElementsAre(behind.get(), replaced.get(), text.get()));
    EXPECT_EQ(button->contentSize(), (Size{60, 60}));
    // The picture's anchor is its middle, so a box from 0 to 60 means that it was centred in the
    // button at (30, 30).
    EXPECT_EQ(replaced->boundingBox(), (Rect{0, 0, 60, 60}));
}

}  // namespace
