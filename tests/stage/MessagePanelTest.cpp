/*
 * Shows message boxes as panels and checks that a repeated message gives one panel, which outlives
 * a change of scene and goes when tapped.
 */
#include "MessagePanel.h"

#include "MessageBox.h"

#include "Director.h"
#include "Dispatcher.h"
#include "Journal.h"
#include "Run.h"

using namespace stage;

namespace {

struct MessagePanelTest : Run {
    size_t panels() { return Director::get().runningScene()->children().size(); }
};

TEST_F(MessagePanelTest, staysOverAPageTurnUntilItIsTapped) {
    setMessagePanel(showMessagePanel);
    const auto button = make<TouchListener>();
    button->began = [this](Touch&, const TouchEvent&) { return note("button"), true; };
    Director::get().dispatcher().add(button.get(), -1);
    messageBox("There is no page 7.", "Page turn");
    messageBox("There is no page 7.", "Page turn");
    frame();
    EXPECT_EQ(panels(), 1u);

    Director::get().replaceScene(Scene::create());
    frames(2);
    EXPECT_EQ(panels(), 1u);
    tap(10, 10), frame();
    EXPECT_EQ(panels(), 0u);
    // The panel swallowed the tap that closed it, so the button's listener heard nothing.
    EXPECT_EQ(notes(), "");
    frames(2);
    EXPECT_EQ(panels(), 0u);

    // With no panel left the tap reaches the button, and later the same message may be shown
    // again.
    tap(10, 10), seconds(3);
    EXPECT_NE(notes(), "");
    messageBox("There is no page 7.", "Page turn");
    frame();
    EXPECT_EQ(panels(), 1u);
}

}  // namespace
