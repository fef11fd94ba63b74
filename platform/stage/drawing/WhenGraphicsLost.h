#pragma once

#include <functional>

#include "Director.h"
#include "Dispatcher.h"

namespace stage {

// Pictures that have no file go with the graphics memory. As long as this lives, its function is called to
// bring them back.
class WhenGraphicsLost {
public:
    explicit WhenGraphicsLost(std::function<void()> restore)
        : m_handle(Director::get().dispatcher().on("event_renderer_recreated", std::move(restore))) {}
    WhenGraphicsLost(const WhenGraphicsLost&) = delete;
    WhenGraphicsLost& operator=(const WhenGraphicsLost&) = delete;
    ~WhenGraphicsLost() { Director::get().dispatcher().off(m_handle); }

private:
    int m_handle;
};

}  // namespace stage
