/*
 * Collects the members and parts that one sample record declares while it is constructed, then
 * sorts and orders them. The constructor points `s_building` at the class, and the static
 * functions that member and record constructors call add to it. Lookups by key and both orders
 * work with row numbers, which hold because no row is added afterwards.
 */
#include "RecordClass.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "CStrMemberContainer.h"
#include "Journal.h"
#include "Words.h"

RecordClass::RecordClass(void (*construct)(), const RecordClass* inherited, const char* writeOrder,
                         const char* rowOrder) {
    // Constructing a record may build another class on the way, so the outer one is put back
    // afterwards.
    RecordClass* outer = std::exchange(s_building, this);
    construct();
    s_building = outer;

    m_byKey.resize(m_rows.size());
    std::iota(m_byKey.begin(), m_byKey.end(), uint16_t{0});
    std::sort(m_byKey.begin(), m_byKey.end(),
              [this](uint16_t a, uint16_t b) { return std::string_view(m_rows[a].key) < m_rows[b].key; });
    // `order` looks keys up with `find`, so `m_byKey` must be sorted by now. Inherited row numbers
    // fit here because inherited members are declared first and in the same order.
    m_writing = order(inherited ? inherited->writing() : std::span<const uint16_t>{}, writeOrder);
    m_documenting = order(inherited ? inherited->documenting() : std::span<const uint16_t>{}, rowOrder);
}

void RecordClass::add(CStrMemberContainer& record, MemberRow row, const void* member) {
    if (&record != m_sample) return;  // a record inside the record
    // The sample is destroyed after building; the offset is what finds the member in other
    // records.
    row.offset = offsetIn(record, member);
    const auto same = [&](const MemberRow& other) { return std::string_view(other.key) == row.key; };
    if (std::any_of(m_rows.begin(), m_rows.end(), same)) {
        stage::log(6, "QZ", "%s is declared twice in one record; the first stays", row.key);
        ++s_slips;
        return;
    }
    m_rows.push_back(row);
}

const MemberRow* RecordClass::find(std::string_view key) const {
    const auto found =
        std::lower_bound(m_byKey.begin(), m_byKey.end(), key,
                         [this](uint16_t row, std::string_view k) { return m_rows[row].key < k; });
    return found != m_byKey.end() && m_rows[*found].key == key ? &m_rows[*found] : nullptr;
}

const PartRow* RecordClass::findPart(std::string_view element) const {
    const auto found = std::find_if(m_parts.begin(), m_parts.end(),
                                    [&](const PartRow& part) { return part.element == element; });
    return found != m_parts.end() ? &*found : nullptr;
}

// With rows a, b, c, d, the inherited order b, a and the keys "c ... a", the result is c, b, a, d.
std::vector<uint16_t> RecordClass::order(std::span<const uint16_t> inherited, const char* keys) const {
    // What the list names stands where the list says, also when it is inherited.
    std::vector<uint16_t> named;
    constexpr uint16_t theInherited = UINT16_MAX;
    bool placed = false;
    forEachWord(keys, [&](std::string_view key) {
        if (key == "...") {
            named.push_back(theInherited);
            placed = true;
        } else if (const MemberRow* row = find(key)) {
            // `find` points into `m_rows`, so the difference is the row number.
            named.push_back(static_cast<uint16_t>(row - m_rows.data()));
        } else {
            stage::log(6, "QZ", "the order of a record names %.*s, which it doesn't declare", int(key.size()),
                       key.data());
            ++s_slips;
        }
    });
    if (!placed) named.insert(named.begin(), theInherited);

    // Named rows are marked before anything is placed, or "..." would put them in ahead of their
    // own position.
    std::vector<uint16_t> result;
    std::vector<bool> taken(m_rows.size());
    for (const uint16_t row : named)
        if (row != theInherited) taken[row] = true;
    for (const uint16_t row : named) {
        if (row != theInherited) {
            result.push_back(row);
            continue;
        }
        for (const uint16_t i : inherited)
            if (!taken[i]) result.push_back(i), taken[i] = true;
    }
    for (uint16_t i = 0; i < m_rows.size(); ++i)
        if (!taken[i]) result.push_back(i);
    return result;
}
