#pragma once

#include <algorithm>
#include <array>
#include <climits>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// The closed vocabularies of the content language: the word that content writes, the number that code
// switches on, and for some a description for authors. Names are matched exactly.
struct NameRow {
    static constexpr int Next = INT_MIN;  // one more than the row before; the first row has 0
    constexpr NameRow(const char* n = "", int v = Next, const char* d = "")
        : name(n), value(v), description(d) {}

    const char* name;
    int value;
    const char* description;
};

// One table. It is written as a constant of type `Names<…>`:
//
//     inline constexpr Names CEffectTypeEnumData{{"fade", "replaceSprite", "scaleDown"}};
//     inline constexpr Names CBlendEnumData{{"GL_ZERO", "GL_ONE", {"GL_SRC_COLOR", 768}, …}};
//
// Code takes numbers from the table as well, at compile time: `case valueOf(CEffectTypeEnumData, "fade"):`.
class CBaseEnumData {
public:
    constexpr int resolve(std::string_view name) const {  // −1 for an unknown name
        if (name.empty()) return m_valueOfEmptyName;
        const auto found =
            std::lower_bound(m_byName.begin(), m_byName.end(), name,
                             [this](uint16_t row, std::string_view n) { return m_rows[row].name < n; });
        return found != m_byName.end() && m_rows[*found].name == name ? m_rows[*found].value : -1;
    }
    const char* getString(int value) const;       // "" for a value without a name
    const char* getDescription(int value) const;  // likewise
    std::string toString() const;                 // all names in order, for the reference

    std::span<const NameRow> rows() const { return m_rows; }

protected:
    constexpr CBaseEnumData(std::span<const NameRow> rows, std::span<const uint16_t> byName,
                            std::span<const uint16_t> byValue, int valueOfEmptyName)
        : m_rows(rows), m_byName(byName), m_byValue(byValue), m_valueOfEmptyName(valueOfEmptyName) {}
    const NameRow* rowOf(int value) const;

    std::span<const NameRow> m_rows;                // as written
    std::span<const uint16_t> m_byName, m_byValue;  // the same, sorted
    int m_valueOfEmptyName;
};

// Names joined with "+" stand for a set of single bits.
class CBaseFlagsData : public CBaseEnumData {
public:
    int resolve(std::string_view names) const;  // −1 when any part is unknown
    std::string getString(int flags) const;     // in the order of the names

protected:
    using CBaseEnumData::CBaseEnumData;
};

// Holds the rows of a table and their order. If rows share a value, the name that sorts last stands for it.
template <class Table, size_t N>
class TableOf : public Table {
public:
    constexpr explicit TableOf(const NameRow (&rows)[N], int valueOfEmptyName = -1)
        : Table({}, {}, {}, valueOfEmptyName) {
        for (size_t i = 0; i < N; ++i) {
            m_ownRows[i] = rows[i];
            if (rows[i].value == NameRow::Next) m_ownRows[i].value = i ? m_ownRows[i - 1].value + 1 : 0;
            m_ownByName[i] = m_ownByValue[i] = static_cast<uint16_t>(i);
        }
        const auto name = [this](uint16_t row) { return std::string_view(m_ownRows[row].name); };
        std::sort(m_ownByName.begin(), m_ownByName.end(),
                  [&](uint16_t a, uint16_t b) { return name(a) < name(b); });
        std::sort(m_ownByValue.begin(), m_ownByValue.end(), [&](uint16_t a, uint16_t b) {
            const int va = m_ownRows[a].value, vb = m_ownRows[b].value;
            return va != vb ? va < vb : name(a) > name(b);
        });
        this->m_rows = m_ownRows, this->m_byName = m_ownByName, this->m_byValue = m_ownByValue;
    }
    TableOf(const TableOf&) = delete;

private:
    std::array<NameRow, N> m_ownRows{};
    std::array<uint16_t, N> m_ownByName{}, m_ownByValue{};
};

template <size_t N>
class Names : public TableOf<CBaseEnumData, N> {
    using TableOf<CBaseEnumData, N>::TableOf;
};
template <size_t N>
Names(const NameRow (&)[N]) -> Names<N>;
template <size_t N>
Names(const NameRow (&)[N], int) -> Names<N>;

template <size_t N>
class FlagNames : public TableOf<CBaseFlagsData, N> {
    using TableOf<CBaseFlagsData, N>::TableOf;
};
template <size_t N>
FlagNames(const NameRow (&)[N]) -> FlagNames<N>;

// The number behind a name, at compile time; a misspelt name doesn't compile.
consteval int valueOf(const CBaseEnumData& table, std::string_view name) {
    const int value = table.resolve(name);
    if (value == -1) throw "no such name in the table";
    return value;
}
