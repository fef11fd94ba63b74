#pragma once

#include <utility>

#include "Motions.h"

// The engine's motions under the names that pages and games use: `create(seconds, point)`, and for jumps a
// height and a number of jumps. Subclasses make themselves first and get their data by `initWithDuration`.
template <class Motion>
class QZMotion : public Motion {
public:
    template <class... Arguments>
    static QZMotion* create(Arguments&&... arguments) {
        return stage::createPooled<QZMotion>(std::forward<Arguments>(arguments)...);
    }
    template <class... Arguments>
    bool initWithDuration(Arguments&&... arguments) {
        Motion::init(std::forward<Arguments>(arguments)...);
        return true;
    }
};

using QZMoveTo = QZMotion<stage::MoveTo>;
using QZMoveBy = QZMotion<stage::MoveBy>;
using QZJumpTo = QZMotion<stage::JumpTo>;
using QZJumpBy = QZMotion<stage::JumpBy>;
