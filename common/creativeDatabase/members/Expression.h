#pragma once

#include <string>
#include <vector>

// A number that content gives as a text: "#score * 2", "ball@x + 10", "script:getLevel". It is worked out at
// every read and parsed only at the first.
//
// "#name" is a variable, "id@field" a field of an object (x, y, scale, scaleX, scaleY, rotate); a bare name
// that is the whole text is a variable, too. Operators: + - * / and parentheses. A text that can't be worked
// out reads 0 and shows an XML ERROR.
class Expression {
public:
    explicit Expression(std::string text) : m_text(std::move(text)) {}
    const std::string& text() const { return m_text; }
    float evaluate() const;

private:
    struct Step {
        char operation;    // one of # @ * / + - , 'm' for a minus sign, 0 for an operand
        float number = 0;  // an operand as a number: 0 for a name
        std::string name;  // an operand as written
    };
    enum class Form : char { unknown, number, variable, script, steps, faulty };
    Form parse() const;
    bool toSteps(std::string& error) const;
    float run() const;

    std::string m_text;
    mutable std::vector<Step> m_steps;  // in the order of working out
    mutable Form m_form = Form::unknown;
};
