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
        char operation;    // 0 for an operand
        float number = 0;  // an operand as a number: 0 for a name
        std::string name;  // an operand as written
    };
    // They fill the steps and answer what is wrong with the text.
    std::string parse() const;
    std::string shuntingYard() const;
    float evaluateList() const;

    std::string m_text;
    mutable std::vector<Step> m_steps;  // in the order of working out; none before the first read
};
