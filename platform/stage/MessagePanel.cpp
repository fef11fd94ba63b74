/*
 * Shows a message box on the stage as a translucent overlay with a sheet of paper, a heading and
 * the text. The panel lays itself out from the page's width when it is built. It claims a finger
 * that goes down, closes when that finger goes up and then runs its callback.
 */
#include "MessagePanel.h"

#include <limits>

#include "Label.h"
#include "MessageBox.h"
#include "Overlay.h"

namespace stage {

namespace {

class MessagePanel : public Overlay {
public:
    MessagePanel(const std::string& text, const std::string& title, std::function<void()> closed)
        : m_whenClosed(std::move(closed)) {
        init({0, 0, 0, 110});
        const Size page = contentSize();
        const float width = page.width * 0.7f, margin = page.width * 0.03f, middle = page.width / 2;
        Label* heading = Label::create(title, "Arial Bold", page.width / 32, {width, 0});
        Label* words = Label::create(text, "Arial", page.width / 40, {width, 0});
        // Three margins: above the heading, between the texts and below them. On a page 1000 wide
        // a margin is 30, so texts 40 and 100 high need 230.
        const float height = heading->contentSize().height + words->contentSize().height + 3 * margin;

        ColorLayer* paper = ColorLayer::create({255, 250, 240, 255}, width + 2 * margin, height);
        paper->setPosition(middle - width / 2 - margin, (page.height - height) / 2);
        addChild(paper);
        float top = paper->position().y + height;
        for (Label* label : {heading, words}) {
            label->setAnchor({0.5f, 1});
            label->setColor({70, 55, 50});
            label->setPosition(middle, top -= margin);
            top -= label->contentSize().height;
            addChild(label);
        }
        Label* cross = Label::create("×", "Arial Bold", page.width / 24);  // a tap anywhere closes, too
        cross->setAnchor({1, 1});
        cross->setColor({70, 55, 50});
        cross->setPosition(middle + width / 2 + margin / 2, paper->position().y + height);
        addChild(cross);
        // Lower priorities come first, so the panel hears a finger before listeners with higher
        // ones and before those bound to nodes.
        setTouchPriority(std::numeric_limits<int>::min());
        setTouchEnabled(true);
    }

    bool onTouchBegan(Touch&, const TouchEvent&) override { return onStage(); }
    void onTouchEnded(Touch&, const TouchEvent&) override {
        // The callback is a member and runs after close(), so the panel must outlive that call.
        close();
        m_whenClosed();
    }

private:
    std::function<void()> m_whenClosed;
};

}  // namespace

void showMessagePanels() {
    setMessagePanel([](const std::string& text, const std::string& title, std::function<void()> closed) {
        make<MessagePanel>(text, title, std::move(closed))->show();
    });
}

}  // namespace stage
