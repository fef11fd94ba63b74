#include "CBaseNumber.h"

#include <tinyxml.h>

#include <cmath>
#include <limits>

#include "Logger.h"
#include "Numbers.h"
#include "XmlExpressionEvaluator.h"
#include "XmlText.h"

namespace {
template <class T>
constexpr bool whole = std::is_integral_v<T>;

// −2147483648 is no value of the language.
template <class T>
constexpr T largest = std::numeric_limits<T>::max();

// A whole number too large for its type would read back as another one.
template <class T>
bool fits(const std::string& text) {
    double exact = 0;
    return !whole<T> || (stage::leadingNumber(text, exact) && std::abs(std::trunc(exact)) <= largest<T>);
}
}  // namespace

template <class T>
T CBaseNumber<T>::evaluate() const {
    const float value = m_expression->evaluate();
    if constexpr (whole<T>) {
        if (std::isnan(value)) return 0;
        if (value >= 2147483648.f) return std::numeric_limits<int>::max();
        if (value <= -2147483648.f) return std::numeric_limits<int>::min();
        return static_cast<int>(value);
    } else {
        return value;
    }
}

template <class T>
std::string CBaseNumber<T>::text() const {
    if (m_isExpression) return m_expression->text();
    if constexpr (whole<T>) return std::to_string(m_value);
    return stage::text(static_cast<float>(m_value));
}

template <class T>
bool CBaseNumber<T>::parse(const MemberRow& row, const std::string& text, const char* what,
                           std::string& error) {
    if (text.empty()) {
        set(T{0});
        WUX::Logger::instance().logEvent(4, std::string("Value of ") + row.key + "was empty. Setting to 0 ",
                                         40);
        return true;
    }
    if (XmlExpressionEvaluator::isExpression(text)) {
        set(text);
        return true;
    }
    T value;
    if (!stage::leadingNumber(text, value) || !fits<T>(text)) {
        error = std::string("Wrong value in ") + what + ": " + row.key + " value: " + text +
                (whole<T> ? "\nthe value should be integer" : "\nthe value should be float (xx.xxx)");
        return false;
    }
    set(value);
    return true;
}

template <class T>
void CBaseNumber<T>::AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const {
    addElement(parent, row.key, text());
}

template <class T>
bool CBaseNumber<T>::validate(const MemberClass& type) const {
    const double value = get();
    return value >= std::max<double>(type.min, -largest<T>) &&
           value <= std::min<double>(type.max, largest<T>);
}

template <class T>
std::string CBaseNumber<T>::documentation(const MemberClass& type) const {
    const auto limit = [](double bound) {
        return documentedNumber(std::clamp<double>(bound, -largest<T>, largest<T>), whole<T>);
    };
    return (whole<T> ? "INT</td><td>" : "FLOAT</td><td>") + limit(type.told.min) + " - " +
           limit(type.told.max) + "</td><td>" + documentedNumber(get(), whole<T>);
}

template class CBaseNumber<int>;
template class CBaseNumber<float>;
