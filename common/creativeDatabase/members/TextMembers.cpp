/*
 * Gives some text members a rule of their own on top of `CBaseString`, which keeps the text.
 * Addresses and parameters are handled on the way in, properties and image placements on the way
 * out, at each call.
 */
#include "TextMembers.h"

#include "AuthorMessage.h"
#include "Numbers.h"
#include "XmlExpressionEvaluator.h"

std::string CUrl::upgraded(const std::string& address) {
    constexpr std::string_view plain = "http://";
    // Only this exact lower-case start is replaced; other addresses stay as they are.
    return address.starts_with(plain) ? "https://" + address.substr(plain.size()) : address;
}

Attributes CProperties::getParamAttribute(size_t index) const {
    Attributes evaluated;
    // Names are taken as written; only values are evaluated.
    for (const auto& [name, value] : CBaseString::getParamAttribute(index))
        evaluated.add(name, XmlExpressionEvaluator::evaluateString(value));
    return evaluated;
}

bool CDataParameters::parseProperty(const MemberRow& row, const std::string& text,
                                    const Attributes& attributes, std::string& error) {
    constexpr size_t limit = 250;
    // Counts bytes, and exactly 250 still pass.
    if (text.size() > limit)
        authorMessage(
            "There are too many parameters defined on tag <qzParametes> in Scene <SceneName>. The limit for "
            "this tag "
            "is 250 bytes, in practice 40 parameters (assuming 4 Char per each) is the maximum limit",
            "Error");
    return CBaseString::parseProperty(row, text, attributes, error);
}

CSingleImage::Placement CSingleImage::getAttributes() const {
    Placement placement;
    // A value without a number counts as 0.
    const auto read = [](const Attributes& attributes, const char* name, auto& value) {
        // An absent attribute leaves the value alone, so a scale stays 1 rather than becoming 0.
        if (attributes.has(name) && !stage::leadingNumber(attributes[name], value)) value = 0;
    };
    // Later sets win: `qzScaleX` 0.5 and then 2 gives 2.
    for (const Attributes& attributes : getParamsAttribute()) {
        read(attributes, "qzScaleX", placement.scaleX);
        read(attributes, "qzScaleY", placement.scaleY);
        read(attributes, "qzMoveToScene", placement.moveToScene);
    }
    return placement;
}
