#include "XmlExpressionEvaluator.h"

#include <algorithm>
#include <cctype>

#include "Numbers.h"
#include "ScriptExecutionInterface.h"
#include "VarsContainerInterface.h"

namespace {
bool isLetter(char c) { return std::isalpha(static_cast<unsigned char>(c)); }
bool isName(std::string_view text) {
    return !text.empty() && (isLetter(text[0]) || text[0] == '_') &&
           std::all_of(text.begin(), text.end(),
                       [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; });
}
}  // namespace

bool XmlExpressionEvaluator::isExpression(const std::string& text) {
    float number;
    if (text.empty() || stage::readNumber(text, number)) return false;
    const size_t minus = text.rfind('-');
    return text.find_first_of("#@+*/") != std::string::npos || (minus != std::string::npos && minus > 0) ||
           isScript(text);
}

bool XmlExpressionEvaluator::isVariable(const std::string& text) { return text.empty() || isName(text); }

bool XmlExpressionEvaluator::isVariableText(const std::string& text) {
    return text.size() > 1 && text[0] == '#' && isLetter(text[1]);
}

std::string XmlExpressionEvaluator::evaluateString(const std::string& text) {
    if (isVariableText(text))
        return s_context.variables ? s_context.variables->getStringVar(text.substr(1)) : "";
    return isScript(text) ? call<std::string>(text) : text;
}

bool XmlExpressionEvaluator::evaluateBool(const std::string& text) { return call<bool>(text); }
float XmlExpressionEvaluator::evaluateFloat(const std::string& text) { return call<float>(text); }

template <class T>
T XmlExpressionEvaluator::call(const std::string& text) {
    constexpr size_t prefix = std::string_view("script:").size();
    const std::string function = text.substr(std::min(prefix, text.size()));
    T result{};
    // Only functions go by such names; anything more would be script text taken from content.
    if (!s_context.scripts || !isName(function) || s_context.scripts->callFunction(function, result) != 0)
        return T{};
    return result;
}

float XmlExpressionEvaluator::variable(const std::string& name) {
    return s_context.variables ? s_context.variables->getFloatVar(name) : 0;
}

float XmlExpressionEvaluator::objectField(const std::string& id, const std::string& field) {
    return s_context.objectField ? s_context.objectField(id, field) : 0;
}
