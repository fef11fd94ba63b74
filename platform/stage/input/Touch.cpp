/*
 * Keeps where a finger started, was last and is now, all with y counting downwards as the view
 * gives them, and flips y only when asked.
 */
#include "Touch.h"

#include "Clock.h"
#include "Director.h"

namespace stage {

namespace {
// In a window 600 high, a view y of 100 becomes 500.
Point upwards(Point viewPoint) { return {viewPoint.x, Director::get().winSize().height - viewPoint.y}; }

uint64_t now() { return static_cast<uint64_t>(Clock::now() * 1e6); }
}  // namespace

Touch::Touch(int id, Point viewPoint)
    : m_id(id), m_start(viewPoint), m_previous(viewPoint), m_now(viewPoint), m_time(now()) {}

Point Touch::location() const { return upwards(m_now); }
Point Touch::previousLocation() const { return upwards(m_previous); }
Point Touch::startLocation() const { return upwards(m_start); }

void Touch::moveTo(Point viewPoint) {
    m_previous = m_now;
    m_now = viewPoint;
    m_time = now();
}

}  // namespace stage
