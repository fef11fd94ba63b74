#include "Expression.h"

#include <cctype>
#include <string_view>

#include "Journal.h"
#include "Numbers.h"
#include "XmlExpressionEvaluator.h"

namespace {

constexpr size_t deepest = 32;  // values that wait for their operator at the same time

bool isOperand(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '.' || c == '_'; }

int precedence(char operation) {
    switch (operation) {
        case '#':
        case '@':
            return 4;
        case 'm':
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

size_t operands(char operation) { return operation == '#' || operation == 'm' ? 1 : 2; }

void report(const std::string& error, const std::string& text) {
    const std::string message = error + "\nIn expression: " + text + "\n\"0\" value will be used";
    stage::log(3, "QZ", "messageBox %s", message.c_str());
    stage::messageBox(message, "XML ERROR");
}

}  // namespace

float Expression::evaluate() const {
    if (m_form == Form::unknown) m_form = parse();
    switch (m_form) {
        case Form::number:
            return m_steps[0].number;
        case Form::variable:
            return XmlExpressionEvaluator::variable(m_text);
        case Form::script:
            return XmlExpressionEvaluator::evaluateFloat(m_text);
        case Form::steps:
            return run();
        default:
            break;
    }
    std::string error;
    toSteps(error);
    report(error, m_text);
    return 0;
}

Expression::Form Expression::parse() const {
    float number;
    if (stage::readNumber(m_text, number)) {
        m_steps.push_back({0, number, {}});
        return Form::number;
    }
    if (XmlExpressionEvaluator::isVariable(m_text)) return Form::variable;
    if (XmlExpressionEvaluator::isScript(m_text)) return Form::script;
    std::string error;
    return toSteps(error) ? Form::steps : Form::faulty;
}

// Puts each operator behind its operands, so that working out needs no more than a stack.
bool Expression::toSteps(std::string& error) const {
    m_steps.clear();
    std::string waiting;  // operators and opening parentheses
    size_t values = 0;
    const auto apply = [&](char operation) {
        if (values < operands(operation)) {
            error = std::string("Insufficient arguments for operator \"") +
                    (operation == 'm' ? '-' : operation) + "\"";
            return false;
        }
        values -= operands(operation) - 1;
        m_steps.push_back({operation, 0, {}});
        return true;
    };
    bool afterValue = false;  // a minus here subtracts; elsewhere it is a sign
    for (size_t i = 0; i < m_text.size();) {
        const char c = m_text[i];
        if (c == ' ') {
            ++i;
        } else if (isOperand(c)) {
            const size_t start = i;
            while (i < m_text.size() && isOperand(m_text[i])) ++i;
            Step step{0, 0, m_text.substr(start, i - start)};
            stage::leadingNumber(step.name, step.number);
            m_steps.push_back(std::move(step));
            if (++values > deepest) return error = "Too deeply nested", false;
            afterValue = true;
        } else if (precedence(c)) {
            const char operation = c == '-' && !afterValue ? 'm' : c;
            if (operands(operation) == 2)
                while (!waiting.empty() && precedence(waiting.back()) >= precedence(operation)) {
                    if (!apply(waiting.back())) return false;
                    waiting.pop_back();
                }
            waiting += operation;
            afterValue = false;
            ++i;
        } else if (c == '(') {
            waiting += c;
            afterValue = false;
            ++i;
        } else if (c == ')') {
            for (; !waiting.empty() && waiting.back() != '('; waiting.pop_back())
                if (!apply(waiting.back())) return false;
            if (waiting.empty()) return error = "Parentheses mismatch", false;
            waiting.pop_back();
            afterValue = true;
            ++i;
        } else {
            return error = std::string("Unknown token \"") + c + "\"", false;
        }
    }
    for (; !waiting.empty(); waiting.pop_back()) {
        if (waiting.back() == '(') return error = "Parentheses mismatch", false;
        if (!apply(waiting.back())) return false;
    }
    if (values != 1) return error = "Too many values", false;
    return true;
}

float Expression::run() const {
    struct Value {
        float number;
        const std::string* name;  // null for what was worked out
        std::string text() const { return name ? *name : stage::text(number); }
    };
    Value stack[deepest];
    size_t top = 0;
    for (const Step& step : m_steps) {
        if (!step.operation) {
            stack[top++] = {step.number, &step.name};
            continue;
        }
        const Value right = stack[top - 1];
        if (operands(step.operation) == 2) --top;
        Value& left = stack[top - 1];  // where the result goes
        float& result = left.number;
        switch (step.operation) {
            case '#':
                result = right.name ? XmlExpressionEvaluator::variable(*right.name)
                                    : XmlExpressionEvaluator::variable(right.text());
                break;
            case '@':
                result = XmlExpressionEvaluator::objectField(left.text(), right.text());
                break;
            case 'm':
                result = -right.number;
                break;
            case '*':
                result *= right.number;
                break;
            case '/':
                result /= right.number;
                break;
            case '+':
                result += right.number;
                break;
            case '-':
                result -= right.number;
                break;
        }
        left.name = nullptr;
    }
    return stack[0].number;
}
