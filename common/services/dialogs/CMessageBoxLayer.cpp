#include "CMessageBoxLayer.h"

#include <algorithm>
#include <limits>

#include "Director.h"
#include "Label.h"
#include "MessagePanel.h"
#include "Scene.h"

using namespace stage;

void CMessageBoxLayer::show(const std::string& title, const std::string& text,
                            std::vector<std::string> buttons, Pressed pressed) {
    static Weak<CMessageBoxLayer> open;
    constexpr int aboveThePage = 1 << 20;
    Scene* page = Director::get().runningScene();
    if (!page || (open && open->onStage())) return;
    const auto box = make<CMessageBoxLayer>();
    box->m_pressed = std::move(pressed);
    buttons.resize(3);
    box->build(title, text, buttons);
    page->addChild(box.get(), aboveThePage);
    open = box;
}

void CMessageBoxLayer::build(const std::string& title, const std::string& text,
                             const std::vector<std::string>& buttons) {
    init({0, 0, 0, 110});
    const float unit = contentSize().width / 100, height = 6 * unit, gap = 2 * unit;
    const Rect paper = addMessage(*this, text, title, height + 3 * unit);
    for (size_t i = 0; i < buttons.size(); ++i)
        if (i == 0 || !buttons[i].empty()) m_buttons.push_back({i, {}});
    const auto count = static_cast<float>(m_buttons.size());
    const float width = std::min((paper.width - 6 * unit - (count - 1) * gap) / count, 30 * unit);
    float left = paper.midX() - (count * width + (count - 1) * gap) / 2;
    for (auto& [index, place] : m_buttons) {
        place = {left, paper.y + 3 * unit, width, height};
        left += width + gap;
        ColorLayer* button = ColorLayer::create({70, 110, 150, 255}, width, height);
        button->setPosition(place.origin());
        Label* label = Label::create(buttons[index], "Arial Bold", 2.5f * unit);
        label->setPosition(width / 2, height / 2);
        label->setScale(std::min(1.f, (width - unit) / std::max(label->contentSize().width, 1.f)));
        button->addChild(label);
        addChild(button);
    }
    setTouchPriority(std::numeric_limits<int>::min());
    setTouchEnabled(true);
}

void CMessageBoxLayer::onTouchEnded(Touch& touch, const TouchEvent&) {
    const auto pressed = std::find_if(m_buttons.begin(), m_buttons.end(), [&](const auto& button) {
        return button.second.contains(touch.location());
    });
    removeFromParent();
    if (pressed != m_buttons.end()) m_pressed(pressed->first);
}
