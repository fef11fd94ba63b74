/*
 * Keeps a point either as two floats or as a pair of expressions, and parses, writes, checks and
 * documents it. Parsing ends in one of the two setPos functions, each of which switches the point
 * to its own form; getPosStr and getPos then choose by whether m_expressions is set. Both setters
 * also end the default state, and with it the reason for the record to leave the point out of the
 * XML.
 */
#include "CBaseXYPos.h"

#include <algorithm>
#include <limits>

#include "Numbers.h"
#include "XmlExpressionEvaluator.h"
#include "XmlText.h"

// The expressions are cloned, so two points never share a pair and setting one leaves the other
// alone.
CBaseXYPos& CBaseXYPos::operator=(const CBaseXYPos& other) {
    m_value = other.m_value;
    m_atDefault = other.m_atDefault;
    if (this != &other)
        m_expressions = other.m_expressions
                            ? std::make_unique<std::pair<Expression, Expression>>(*other.m_expressions)
                            : nullptr;
    return *this;
}

std::pair<std::string, std::string> CBaseXYPos::getPosStr() const {
    if (m_expressions) return {m_expressions->first.text(), m_expressions->second.text()};
    return {stage::text(m_value.x), stage::text(m_value.y)};
}

void CBaseXYPos::setPos(stage::Point value) {
    m_expressions = nullptr;
    m_value = value;
    m_atDefault = false;
}

void CBaseXYPos::setPos(const std::string& x, const std::string& y) {
    m_expressions = std::make_unique<std::pair<Expression, Expression>>(x, y);
    m_atDefault = false;
}

bool CBaseXYPos::parseProperty(const MemberRow& row, const std::string&, const Attributes& attributes,
                               std::string& error) {
    const std::string &x = attributes["x"], &y = attributes["y"];
    // One expression is enough to keep both texts: with a plain 10 for x and an expression for y,
    // the 10 becomes an Expression, too.
    if (XmlExpressionEvaluator::isExpression(x) || XmlExpressionEvaluator::isExpression(y)) {
        setPos(x, y);
        return true;
    }
    stage::Point value;
    const auto read = [&](const char* name, const std::string& text, float& number) {
        if (stage::leadingNumber(text, number)) return true;
        error = std::string("Failed validation for key: ") + row.key + " attribute " + name + ": " + text;
        return false;
    };
    // Nothing is stored until both numbers are read, so a bad y leaves the earlier point
    // untouched. When both are bad, the error names x.
    if (!read("x", x, value.x) || !read("y", y, value.y)) return false;
    setPos(value);
    return true;
}

bool CBaseXYPos::parseAttributeValue(const MemberRow& row, const std::string&, std::string& error) {
    error = std::string(row.key) + " is not supported as attribute value";
    return false;
}

void CBaseXYPos::AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const {
    const auto [x, y] = getPosStr();
    addElement(parent, row.key, "", {{"x", x}, {"y", y}});
}

bool CBaseXYPos::validate(const MemberClass& type) const {
    constexpr double largest = std::numeric_limits<float>::max();
    // Limits wider than a float are pulled in to its range, so an infinite or NaN coordinate
    // fails.
    const double least = std::max(type.min, -largest), most = std::min(type.max, largest);
    const auto [x, y] = getPos();
    return x >= least && x <= most && y >= least && y <= most;
}

std::string CBaseXYPos::documentation(const MemberClass& type) const {
    constexpr double largest = std::numeric_limits<float>::max();
    const std::string least = documentedNumber(std::max(type.min, -largest), false);
    const std::string most = documentedNumber(std::min(type.max, largest), false);
    const auto [x, y] = getPos();
    // Three cells, without the outermost tags: toString puts the opening and the closing one
    // around them.
    return "POS</td><td>(" + least + "," + least + ") - (" + most + "," + most + ")</td><td>(" +
           documentedNumber(x, false) + "," + documentedNumber(y, false) + ")";
}
