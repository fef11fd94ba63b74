#pragma once

#include <cstddef>

// Calls `visit` for each record of a list to which it may add: what comes in behind the current record is
// visited, too. It must not remove the current one.
template <class Records, class Visit>
void forEachRecord(const Records& records, const Visit& visit) {
    for (size_t i = 0; i < records.size(); ++i) {
        const auto* record = records[i].get();
        visit(*records[i]);
        while (i < records.size() && records[i].get() != record) ++i;
    }
}
