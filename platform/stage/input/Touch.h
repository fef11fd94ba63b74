#pragma once

#include <cstdint>

#include "Counted.h"
#include "Values.h"

namespace stage {

// One finger, from its touch-down to its lifting. Can be made by hand from a view point.
class Touch : public virtual Counted {
public:
    Touch() = default;
    Touch(int id, Point viewPoint);  // y counts downwards

    int id() const { return m_id; }
    // Window points, y up.
    Point location() const;
    Point previousLocation() const;
    Point startLocation() const;
    // The same with y counting downwards.
    Point locationInView() const { return m_now; }
    Point previousLocationInView() const { return m_previous; }
    Point startLocationInView() const { return m_start; }
    float force() const { return 0; }
    float maxForce() const { return 0; }
    uint64_t microseconds() const { return m_time; }

    void moveTo(Point viewPoint);

private:
    int m_id = 0;
    Point m_start, m_previous, m_now;
    uint64_t m_time = 0;
};

}  // namespace stage
