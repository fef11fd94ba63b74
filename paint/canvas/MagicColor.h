#pragma once

#include <array>

#include "Values.h"

// The colour of a magic wand. It is opaque, and black at first.
class MagicColor {
public:
    stage::Color4 leap();   // to any colour: for a fill
    stage::Color4 drift();  // by a small step, turning back before it gets black or white: along a stroke

private:
    stage::Color4 bytes() const;

    std::array<float, 3> m_color{}, m_step{};  // red, green and blue, from 0 to 1
};
