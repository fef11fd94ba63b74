/*
 * Looks names up by number and works with sets of flags, over row numbers that the table sorted
 * when it was made. Both lookups by number go through `rowOf`, and reading flags goes through the
 * lookup of a single name.
 */
#include "NameTable.h"

const NameRow* CBaseEnumData::rowOf(int value) const {
    // Rows with an equal value are sorted by name backwards, so the lower bound is the one that
    // stands for the value.
    const auto found = std::lower_bound(m_byValue.begin(), m_byValue.end(), value,
                                        [this](uint16_t row, int v) { return m_rows[row].value < v; });
    return found != m_byValue.end() && m_rows[*found].value == value ? &m_rows[*found] : nullptr;
}

const char* CBaseEnumData::getString(int value) const {
    const NameRow* row = rowOf(value);
    return row ? row->name : "";
}

const char* CBaseEnumData::getDescription(int value) const {
    const NameRow* row = rowOf(value);
    return row ? row->description : "";
}

std::string CBaseEnumData::toString() const {
    // A leading ", " shows that the empty name has a value, too.
    std::string text = m_valueOfEmptyName == -1 ? "" : ", ";
    for (const uint16_t row : m_byName) text.append(m_rows[row].name).append(", ");
    return text.substr(0, text.size() - 2);
}

int CBaseFlagsData::resolve(std::string_view names) const {
    if (names.empty()) return -1;
    int flags = 0;
    while (!names.empty()) {
        const size_t plus = std::min(names.find('+'), names.size());
        const int flag = plus == 0 ? -1 : CBaseEnumData::resolve(names.substr(0, plus));
        if (flag == -1) return -1;
        flags |= flag;
        // A "+" at the end is accepted: "a+" leaves nothing to read. "+a" and "a++b" give −1.
        names.remove_prefix(std::min(plus + 1, names.size()));
    }
    return flags;
}

std::string CBaseFlagsData::getString(int flags) const {
    std::string text;
    for (const uint16_t row : m_byName)
        if (m_rows[row].value & flags) text += (text.empty() ? "" : "+") + std::string(m_rows[row].name);
    return text;
}
