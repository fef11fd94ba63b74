#pragma once

#include <cstdint>

#include "Counted.h"

// How much memory the app uses, in bytes. From its first use on it looks once a frame.
class MemoryUsageManager : public stage::Counted {
public:
    static MemoryUsageManager& sharedManager();

    void sample();
    uint64_t getLastMemoryUsage() const { return m_last; }
    uint64_t getMaxMemoryUsage() const { return m_maximum; }
    int64_t getMemoryUsageDiff() const { return m_difference; }  // between the last two samples
    void resetMaxMemoryUsage() { m_maximum = 0; }

private:
    uint64_t m_last = 0, m_maximum = 0;
    int64_t m_difference = 0;
};
