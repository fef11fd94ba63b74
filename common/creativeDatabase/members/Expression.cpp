#include "Expression.h"

#include <cctype>

#include "Numbers.h"
#include "XmlExpressionEvaluator.h"
#include "qzLog.h"

namespace {

constexpr char negation = 'n';  // a minus sign in front of a value; a letter, as no text has one as operator
constexpr size_t deepest = 32;  // values that wait for their operator at the same time

bool isOperand(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '.' || c == '_'; }

int getOepartorPrecedence(char operation) {
    switch (operation) {
        case '#':
        case '@':
            return 4;
        case negation:
            return 3;
        case '*':
        case '/':
            return 2;
        case '+':
        case '-':
            return 1;
        default:
            return 0;
    }
}

bool isLeftAssocOperator(char operation) { return operation != '#' && operation != negation; }

size_t getOperatorArgsCount(char operation) { return isLeftAssocOperator(operation) ? 2 : 1; }

float evaluateArithmetics(char operation, float left, float right) {
    switch (operation) {
        case '*':
            return left * right;
        case '/':
            return left / right;
        case '+':
            return left + right;
        default:
            return left - right;
    }
}

float fail(const std::string& error, const std::string& expression) {
    const std::string text = error + "\nIn expression: " + expression + "\n\"0\" value will be used";
    qzLog(3, "QZ", "messageBox %s", text.c_str());
    stage::messageBox(text, "XML ERROR");
    return 0;
}

}  // namespace

float Expression::evaluate() const {
    // A field of an object may be an expression as well, and lead back here.
    struct Run {
        const Expression* expression;
        const Run* outer;
    };
    static const Run* innermost = nullptr;
    for (const Run* run = innermost; run; run = run->outer)
        if (run->expression == this) return fail("It depends on itself", m_text);

    const bool isScript = XmlExpressionEvaluator::isScript(m_text);
    if (m_steps.empty() && !isScript) {
        if (const std::string error = parse(); !error.empty()) {
            m_steps.clear();
            return fail(error, m_text);
        }
    }
    const Run run{this, innermost};
    innermost = &run;
    const float value = isScript ? XmlExpressionEvaluator::evaluateFloat(m_text) : evaluateList();
    innermost = run.outer;
    return value;
}

std::string Expression::parse() const {
    if (float number; stage::readNumber(m_text, number)) {
        m_steps = {{0, number, ""}};
        return "";
    }
    if (XmlExpressionEvaluator::isVariable(m_text)) {
        m_steps = {{0, 0, m_text}, {'#', 0, ""}};
        return "";
    }
    if (const std::string error = shuntingYard(); !error.empty()) return error;

    size_t values = 0;
    for (const Step& step : m_steps) {
        const size_t taken = step.operation ? getOperatorArgsCount(step.operation) : 0;
        if (values < taken) {
            const char sign = step.operation == negation ? '-' : step.operation;
            return std::string("Insufficient arguments for operator \"") + sign + '"';
        }
        values = values - taken + 1;
        if (values > deepest) return "Too deeply nested";
    }
    return values == 1 ? "" : "Too many values";
}

// Puts each operator behind its operands, so that working out needs no more than a stack.
std::string Expression::shuntingYard() const {
    std::string waiting;  // operators and opening parentheses
    const auto release = [&] {
        m_steps.push_back({waiting.back(), 0, ""});
        waiting.pop_back();
    };
    bool afterValue = false;  // a minus here subtracts; elsewhere it is a sign
    for (size_t i = 0, end; i < m_text.size(); i = end) {
        const char c = m_text[i];
        end = i + 1;
        if (c == ' ') continue;
        if (isOperand(c)) {
            while (end < m_text.size() && isOperand(m_text[end])) ++end;
            m_steps.push_back({0, 0, m_text.substr(i, end - i)});
            stage::leadingNumber(m_steps.back().name, m_steps.back().number);
        } else if (getOepartorPrecedence(c)) {
            const char operation = c == '-' && !afterValue ? negation : c;
            // Equals go first, except before a sign or "#", whose operand is still to come.
            const int first = getOepartorPrecedence(operation) + !isLeftAssocOperator(operation);
            while (!waiting.empty() && getOepartorPrecedence(waiting.back()) >= first) release();
            waiting += operation;
        } else if (c == '(') {
            waiting += c;
        } else if (c == ')') {
            while (!waiting.empty() && waiting.back() != '(') release();
            if (waiting.empty()) return "Parentheses mismatch";
            waiting.pop_back();
        } else {
            while (end < m_text.size() && (m_text[end] & 0xC0) == 0x80) ++end;  // the rest of a UTF-8 letter
            return "Unknown token \"" + m_text.substr(i, end - i) + '"';
        }
        afterValue = isOperand(c) || c == ')';
    }
    while (!waiting.empty() && waiting.back() != '(') release();
    return waiting.empty() ? "" : "Parentheses mismatch";
}

float Expression::evaluateList() const {
    struct Value {
        float number;
        const std::string* name;  // null for what was worked out
    };
    Value stack[deepest];
    size_t top = 0;
    // A result can name something as well: "#page@x" belongs to the object whose id is the value of "page".
    std::string leftName, rightName;
    const auto name = [](const Value& value, std::string& own) -> const std::string& {
        return value.name ? *value.name : own = stage::text(value.number);
    };
    float result = 0;
    for (const Step& step : m_steps) {
        if (!step.operation) {
            result = step.number;
            stack[top++] = {result, &step.name};
            continue;
        }
        const Value right = stack[--top];
        if (step.operation == '#') {
            result = XmlExpressionEvaluator::evaluateVariable(name(right, rightName));
        } else if (step.operation == negation) {
            result = -right.number;
        } else {
            const Value left = stack[--top];
            result = step.operation == '@' ? XmlExpressionEvaluator::evaluateStructMember(
                                                 name(left, leftName), name(right, rightName))
                                           : evaluateArithmetics(step.operation, left.number, right.number);
        }
        stack[top++] = {result, nullptr};
    }
    return result;
}
