#include "MessagePanel.h"

#include <limits>

#include "ColorLayer.h"
#include "Director.h"
#include "Label.h"
#include "MessageBox.h"
#include "Post.h"
#include "Scene.h"

namespace stage {

namespace {

constexpr int aboveAll = 1 << 30;  // leaves room for code that adds "one above the highest"

class MessagePanel : public ColorLayer {
public:
    MessagePanel(const std::string& text, const std::string& title) : m_text(text), m_title(title) {
        init({0, 0, 0, 110});
        const Size page = contentSize();
        const float width = page.width * 0.7f, margin = page.width * 0.03f, middle = page.width / 2;
        Label* heading = Label::create(title, "Arial Bold", page.width / 32, {width, 0});
        Label* words = Label::create(text, "Arial", page.width / 40, {width, 0});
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
        setTouchPriority(std::numeric_limits<int>::min());
        setTouchEnabled(true);
    }

    // Stays when the page turns, and waits for the first one.
    void show() {
        if (m_closed) return;
        if (Scene* scene = Director::get().runningScene())
            scene->addChild(this, aboveAll);
        else
            showLater();
    }
    void onLeaveStage() override {
        ColorLayer::onLeaveStage();
        showLater();
    }

    bool onTouchBegan(Touch&, const TouchEvent&) override { return onStage(); }
    void onTouchEnded(Touch&, const TouchEvent&) override {
        m_closed = true;
        removeFromParent();
        messageBoxClosed(m_text, m_title);
    }

private:
    void showLater() {
        post([panel = Ptr<MessagePanel>(this)] { panel->show(); });
    }

    std::string m_text, m_title;
    bool m_closed = false;
};

}  // namespace

void showMessagePanels() {
    setMessagePanel(
        [](const std::string& text, const std::string& title) { make<MessagePanel>(text, title)->show(); });
}

}  // namespace stage
