/*
 * Tells by the form of a text whether it is a plain value, a variable, an expression or a script
 * call, and fetches what variables, scripts and object fields give. All sources come from the one
 * static s_context, so setContext has to run first; until then such reads give 0, false or ""
 * without an alert. The typed script reads share call, which expects the text to have passed
 * isScript.
 */
#include "XmlExpressionEvaluator.h"

#include <algorithm>
#include <cctype>

#include "Alerts.h"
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
    // Numbers leave first, since one with a sign in it could match the search below. That search
    // looks for a minus from the second character on, so "a-b" is an expression and "-a" is not.
    if (float number; stage::readNumber(text, number)) return false;
    return text.find_first_of("#@+*/") != text.npos || text.find('-', 1) != text.npos || isScript(text);
}

bool XmlExpressionEvaluator::isVariable(const std::string& text) { return text.empty() || isName(text); }

bool XmlExpressionEvaluator::isVariableText(const std::string& text) {
    return text.size() > 1 && text[0] == '#' && isLetter(text[1]);
}

std::string XmlExpressionEvaluator::evaluateString(const std::string& text) {
    if (isVariableText(text))
        return s_context.variables ? s_context.variables->getStringVar(text.substr(1)) : "";
    return isScript(text) ? call<std::string>(text, "evaluateString", "string") : text;
}

bool XmlExpressionEvaluator::evaluateBool(const std::string& text) {
    return call<bool>(text, "evaluateBool", "bool");
}
float XmlExpressionEvaluator::evaluateFloat(const std::string& text) {
    return call<float>(text, "evaluateFloat", "float");
}

template <class T>
T XmlExpressionEvaluator::call(const std::string& text, const char* caller, const char* type) {
    if (!s_context.scripts) return {};
    // Cuts seven characters without looking at them: "script:jump" gives "jump", and a text
    // shorter than seven makes substr throw.
    const std::string function = text.substr(std::string_view("script:").size());
    T result{};
    // Only functions go by such names; anything more would be script text taken from content.
    const int status = isName(function) ? s_context.scripts->callFunction(function, result) : 1;
    if (status == 0) return result;
    WUX::qz_alert_user("XML ERROR", std::string(caller) + " - Error executing script:" + function +
                                        (status == -1 ? std::string(" - returned value is not a ") + type
                                                      : " - function doesn't exist"));
    return {};
}

float XmlExpressionEvaluator::evaluateVariable(const std::string& name) {
    return s_context.variables ? s_context.variables->getFloatVar(name) : 0;
}

float XmlExpressionEvaluator::evaluateStructMember(const std::string& id, const std::string& field) {
    return s_context.objectField ? s_context.objectField(id, field) : 0;
}
