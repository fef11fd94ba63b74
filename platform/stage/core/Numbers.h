#pragma once

#include <span>
#include <string>
#include <string_view>

namespace stage {

// Numbers as text, whatever the locale.

// The shortest text that reads back exactly, never with an exponent: 1 → "1", 0.1f → "0.1", −0 → "0".
std::string text(float number);
std::string text(double number);
// Six significant digits, with an exponent below 0.0001 and from a million on: 0.1 → "0.1", 1e7 → "1e+07".
std::string sixDigits(double number);

// The number at the start of a text, after blanks; what follows is ignored. False when there is none, with
// `number` unchanged. Beyond its type's range it gives the nearest bound. "Infinity" is no number.
bool leadingNumber(std::string_view text, float& number);
bool leadingNumber(std::string_view text, double& number);
bool leadingNumber(std::string_view text, int& number);

// The same, but the whole text must be the number: "12" is one, "12 apples" and "" are not.
bool readNumber(std::string_view text, float& number);
bool readNumber(std::string_view text, double& number);
bool readNumber(std::string_view text, int& number);

// "1,2.5,3": false unless there are exactly as many numbers as asked for.
bool readNumbers(std::string_view text, std::span<float> numbers);

}  // namespace stage
