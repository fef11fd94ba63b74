#include "CBaseEnum.h"

#include "XmlText.h"

namespace {
template <class Table>
constexpr bool flags = std::is_same_v<Table, CBaseFlagsData>;
}

template <class Table>
bool CBaseWord<Table>::set(const std::string& text) {
    const int value = m_names->resolve(text);
    // All bits set would run an action group at every occasion.
    set(value == -1 && flags<Table> ? 0 : value);
    return value != -1;
}

template <class Table>
bool CBaseWord<Table>::parse(const MemberRow& row, const std::string& text, const char* what,
                             std::string& error) {
    if (set(text)) return true;
    error = std::string("Wrong value in ") + what + ": " + row.key + " value: " + text +
            (flags<Table> ? "\n" : "");
    return false;
}

template <class Table>
void CBaseWord<Table>::AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const {
    // An element without a word would be refused when it is read again.
    if (const std::string word = getStringValue(); !word.empty()) addElement(parent, row.key, word);
}

template <class Table>
std::string CBaseWord<Table>::documentation(const MemberClass&) const {
    return "ENUM</td><td>" + m_names->toString() + "</td><td>" + getStringValue();
}

template class CBaseWord<CBaseEnumData>;
template class CBaseWord<CBaseFlagsData>;
