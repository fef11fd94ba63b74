/*
 * Declares a point member that registers itself with its record's class on construction, and is
 * afterwards parsed, written, compared, checked and documented by that class's rows. Whether
 * m_expressions is null decides which of its two forms counts.
 */
#pragma once

#include <memory>
#include <string>
#include <utility>

#include "Expression.h"
#include "RecordClass.h"
#include "Values.h"

// A point, written as the attributes x and y. When either is an expression, both are evaluated at every read.
class CBaseXYPos {
public:
    CBaseXYPos(CStrMemberContainer& record, const char* key, const MemberClass& type, stage::Point value = {},
               MemberFlags flags = Plain)
        : m_value(value) {
        RecordClass::declare(record, this, key, type, valueType<CBaseXYPos>, flags);
    }
    // Takes over value and state, but doesn't declare the member again.
    CBaseXYPos(const CBaseXYPos& other) { *this = other; }
    CBaseXYPos& operator=(const CBaseXYPos& other);

    stage::Point getPos() const {
        return m_expressions ? stage::Point{m_expressions->first.evaluate(), m_expressions->second.evaluate()}
                             : m_value;
    }
    std::pair<std::string, std::string> getPosStr() const;  // as written
    void setPos(stage::Point value);
    void setPos(const std::string& x, const std::string& y);

    bool atDefault() const { return m_atDefault; }
    bool parseProperty(const MemberRow& row, const std::string& text, const Attributes& attributes,
                       std::string& error);
    bool parseAttributeValue(const MemberRow& row, const std::string& text, std::string& error);
    void AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const;
    // Compares results, not texts: an expression that gives 5 equals a plain 5.
    bool isEqual(const CBaseXYPos& other) const { return getPos() == other.getPos(); }
    bool validate(const MemberClass& type) const;
    void AddResourcesToList(FileList&) const {}
    std::string documentation(const MemberClass& type) const;

private:
    // Holds the default at first; it isn't read while m_expressions is set.
    stage::Point m_value;
    std::unique_ptr<std::pair<Expression, Expression>> m_expressions;
    // Setting a value turns this false even when the value equals the default, so it is written
    // then.
    bool m_atDefault = true;
};
