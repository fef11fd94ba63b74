#include "CBaseQuad.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "Numbers.h"
#include "XmlText.h"

namespace {

struct Form {
    const char* names[4];
    const char* hint;
    const char* typeWord;
    const char* range;
    float least[4], most;  // of each component
};

constexpr float largestPart = std::numeric_limits<float>::max();

template <class T>
constexpr Form form;
template <>
constexpr Form form<QZRect>{{"x", "y", "width", "height"},
                            R"(the value should be rect (x="xx.xx" y="yy.yy" width="xx.xx" height="yy.yy"))",
                            "BoundingBox",
                            "(-3.40282e+38,-3.40282e+38,-3.40282e+38,-3.40282e+38) - "
                            "(3.40282e+38,3.40282e+38,3.40282e+38,3.40282e+38)",
                            {-largestPart, -largestPart, 0, 0},
                            largestPart};
template <>
constexpr Form form<QZColor4>{{"r", "g", "b", "a"},
                              R"(the value should be color4 (r="xx.xx" g="yy.yy" b="xx.xx" a="yy.yy"))",
                              "COLOR",
                              "(0,0,0,0)-(100,100,100,100)",
                              {0, 0, 0, 0},
                              100};
}  // namespace

template <class T>
std::array<float, 4> CBaseQuad<T>::numbers() const {
    const auto& [a, b, c, d] = m_value;
    return {a, b, c, d};
}

template <class T>
bool CBaseQuad<T>::parseProperty(const MemberRow& row, const std::string& text, const Attributes& attributes,
                                 std::string& error) {
    float n[4];
    for (int i = 0; i < 4; ++i)
        if (!stage::leadingNumber(attributes[form<T>.names[i]], n[i])) {
            error = std::string("Wrong value in key: ") + row.key + " value: " + text + "\n" + form<T>.hint;
            return false;
        }
    set({n[0], n[1], n[2], n[3]});
    return true;
}

template <class T>
bool CBaseQuad<T>::parseAttributeValue(const MemberRow& row, const std::string&, std::string& error) {
    error = std::string(row.key) + " is not supported as attribute value";
    return false;
}

template <class T>
void CBaseQuad<T>::AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const {
    Attributes attributes;
    for (int i = 0; i < 4; ++i) attributes.add(form<T>.names[i], stage::text(numbers()[i]));
    addElement(parent, row.key, "", attributes);
}

template <class T>
bool CBaseQuad<T>::validate(const MemberClass&) const {
    for (int i = 0; i < 4; ++i)
        if (!(numbers()[i] >= form<T>.least[i] && numbers()[i] <= form<T>.most)) return false;
    return true;
}

template <class T>
std::string CBaseQuad<T>::documentation(const MemberClass&) const {
    std::string value;
    for (const float n : numbers()) value += (value.empty() ? "" : ",") + documentedNumber(n, false);
    return std::string(form<T>.typeWord) + "</td><td>" + form<T>.range + "</td><td>(" + value + ")";
}

template class CBaseQuad<QZRect>;
template class CBaseQuad<QZColor4>;
