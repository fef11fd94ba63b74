#pragma once

#include "ColorLayer.h"

// Lies over a new page that a popup will cover: dark, and no touch gets through.
class TransitionBlocker : public stage::ColorLayer {
public:
    static TransitionBlocker* create();
    bool onTouchBegan(stage::Touch&, const stage::TouchEvent&) override { return true; }
};
