#pragma once

#include <functional>
#include <string>
#include <vector>

#include "ColorLayer.h"

// A question that content asks, with up to three buttons. Nothing else on the page can be touched until it is
// answered; a tap beside the buttons answers nothing. It goes with its page.
class CMessageBoxLayer : public stage::ColorLayer {
public:
    using Pressed = std::function<void(size_t button)>;

    // Nothing happens while another one is open. The first button is there even without a text.
    static void show(const std::string& title, const std::string& text, std::vector<std::string> buttons,
                     Pressed pressed);

    bool onTouchBegan(stage::Touch&, const stage::TouchEvent&) override { return onStage(); }
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent&) override;

private:
    void build(const std::string& title, const std::string& text, const std::vector<std::string>& buttons);

    std::vector<std::pair<size_t, stage::Rect>> m_buttons;
    Pressed m_pressed;
};
