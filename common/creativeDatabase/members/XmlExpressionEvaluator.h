#pragma once

#include <string>

namespace WUX {
class ScriptExecutionInterface;
class VarsContainerInterface;
}  // namespace WUX

// Where values come from. Whatever is missing reads as 0 and "".
struct ExpressionContext {
    const WUX::VarsContainerInterface* variables = nullptr;
    WUX::ScriptExecutionInterface* scripts = nullptr;
    float (*objectField)(const std::string& id, const std::string& field) = nullptr;
};

// Tells which texts of content are worked out when they are read, and works them out.
class XmlExpressionEvaluator {
public:
    static void setContext(const ExpressionContext& context) { s_context = context; }

    static bool isExpression(const std::string& text);  // a number given as anything but a number
    static bool isScript(const std::string& text) { return text.starts_with("script:"); }
    static bool isVariable(const std::string& text);      // a bare name, or ""
    static bool isVariableText(const std::string& text);  // "#name", for texts

    // "#name" gives the variable, "script:name" what the script function returns ("" when there is none),
    // anything else itself.
    static std::string evaluateString(const std::string& text);
    // Of a text that begins with "script:"; false and 0 for a missing function or one of another type.
    static bool evaluateBool(const std::string& text);
    static float evaluateFloat(const std::string& text);

    static float evaluateVariable(const std::string& name);
    static float evaluateStructMember(const std::string& id, const std::string& field);

private:
    template <class T>
    static T call(const std::string& text, const char* caller, const char* type);
    static inline ExpressionContext s_context;
};
