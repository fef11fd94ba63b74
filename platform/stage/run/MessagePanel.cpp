/*
 * Builds a message as a sheet of paper on a dimmed overlay and closes it when a touch ends. The
 * panels are also listed by title through weak pointers, so that the program can take them away
 * without a tap; the list keeps none of them alive.
 */
#include "MessagePanel.h"

#include <limits>
#include <map>

#include "Label.h"
#include "MessageBox.h"
#include "Overlay.h"

namespace stage {

namespace {

constexpr Color3 ink{70, 55, 50};

// A sheet of paper in the middle of a page, with a heading and a text. Answers where it lies.
Rect addMessage(Node& page, const std::string& text, const std::string& title) {
    // All measures follow the page's width. At 1000 points the texts are 700 wide and the margin
    // is 30, so the paper is 760 wide and starts at x = 120.
    const Size size = page.contentSize();
    const float width = size.width * 0.7f, margin = size.width * 0.03f, middle = size.width / 2;
    Label* heading = Label::create(title, "Arial Bold", size.width / 32, {width, 0});
    Label* words = Label::create(text, "Arial", size.width / 40, {width, 0});
    // Three margins: above the heading, between the two texts and below the words.
    const float height = heading->contentSize().height + words->contentSize().height + 3 * margin;

    const Rect place{middle - width / 2 - margin, (size.height - height) / 2, width + 2 * margin, height};
    ColorLayer* paper = ColorLayer::create({255, 250, 240, 255}, place.width, place.height);
    paper->setPosition(place.origin());
    page.addChild(paper);
    // Runs down from the paper's upper edge. Both labels hang from their top centre: a margin is
    // taken off, the label placed, then its height taken off, which leaves exactly one margin at
    // the bottom.
    float top = place.maxY();
    for (Label* label : {heading, words}) {
        label->setAnchor({0.5f, 1});
        label->setColor(ink);
        label->setPosition(middle, top -= margin);
        top -= label->contentSize().height;
        page.addChild(label);
    }
    return place;
}

class MessagePanel : public Overlay {
public:
    MessagePanel(const std::string& text, const std::string& title, std::function<void()> closed)
        : m_whenClosed(std::move(closed)) {
        init({0, 0, 0, 110});
        const Rect paper = addMessage(*this, text, title);
        const float width = contentSize().width;
        Label* cross = Label::create("×", "Arial Bold", width / 24);  // a tap anywhere closes, too
        cross->setAnchor({1, 1});
        cross->setColor(ink);
        cross->setPosition(paper.maxX() - width * 0.015f, paper.maxY());
        addChild(cross);
        setTouchPriority(std::numeric_limits<int>::min());
        setTouchEnabled(true);
    }

    // While the page turns, the overlay can be off the stage for a moment; it takes no touch then.
    bool onTouchBegan(Touch&, const TouchEvent&) override { return onStage(); }
    void onTouchEnded(Touch&, const TouchEvent&) override {
        // Closed before the callback runs, so a `show()` still waiting in the queue does nothing
        // and the callback finds the panel already taken away.
        close();
        m_whenClosed();
    }

private:
    std::function<void()> m_whenClosed;
};

// Several panels can share a title, hence a multimap.
std::multimap<std::string, Weak<MessagePanel>> panelsByTitle;

}  // namespace

void showMessagePanel(const std::string& text, const std::string& title, std::function<void()> closed) {
    const auto shown = make<MessagePanel>(text, title, std::move(closed));
    // Entries of panels that are gone are cleared out here, each time a new one is shown.
    std::erase_if(panelsByTitle, [](const auto& entry) { return !entry.second; });
    panelsByTitle.emplace(title, shown);
    shown->show();
}

void removeMessagePanels(const std::string& title) {
    // The entries stay in the map, so the loop's iterators hold; a panel that no longer exists
    // reads as null and is passed over.
    for (const auto& [its, shown] : panelsByTitle)
        if (shown && its == title) shown->close();
}

}  // namespace stage
