/*
 * Turns numbers into text and back with `to_chars` and `from_chars`, which ignore the locale. All
 * reading goes through `read`, which skips blanks, looks for a digit or point and brings values
 * beyond the type's range to a bound. `readWhole` also asks that nothing follows the number, and
 * `readNumbers` goes from comma to comma.
 */
#include "Numbers.h"

#include <algorithm>
#include <charconv>
#include <limits>

namespace stage {

namespace {
template <class T>
std::string shortest(T number) {
    // Also catches −0, which would come out with its sign.
    if (number == 0) return "0";
    char buffer[400];  // the longest double in fixed notation takes 327
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, number, std::chars_format::fixed).ptr};
}

// Of a number that its type can't hold: whether it is too close to 0 rather than too large.
bool tiny(std::string_view number) {
    const size_t exponent = number.find_first_of("eE");
    // So 1e-400 is tiny and 1e400 is not. Without an exponent, a leading 0 or point decides.
    if (exponent != number.npos) return number[exponent + 1] == '-';
    return number[number.find_first_not_of('-')] == '0' || number[number.find_first_not_of('-')] == '.';
}

// Answers where the number ends, or null when the text doesn't begin with one.
template <class T>
const char* read(std::string_view text, T& number) {
    const char *begin = text.data(), *end = begin + text.size();
    begin = std::find_if(begin, end, [](char c) { return c != ' ' && (c < '\t' || c > '\r'); });
    // `from_chars` takes "inf" and "nan" but no plus sign. Therefore a digit or point must follow
    // the sign, and a plus is stepped over; "+-5" is refused.
    const char* digits = begin != end && (*begin == '+' || *begin == '-') ? begin + 1 : begin;
    if (digits == end || ((*digits < '0' || *digits > '9') && *digits != '.')) return nullptr;
    if (*begin == '+') ++begin;

    T value{};
    const auto [stop, error] = std::from_chars(begin, end, value);
    if (error == std::errc::invalid_argument) return nullptr;
    if (error == std::errc::result_out_of_range) {
        using Limits = std::numeric_limits<T>;
        // As an int, 99999999999 becomes 2147483647; as a double, 1e-400 becomes 0.
        if (!Limits::is_integer && tiny({begin, stop}))
            value = 0;
        else
            value = *begin == '-' ? Limits::lowest() : Limits::max();
    }
    number = value;
    return stop;
}

template <class T>
bool readWhole(std::string_view text, T& number) {
    // A value of its own, so that `number` stays unchanged when something follows, as in "12
    // apples".
    T value;
    if (read(text, value) != text.data() + text.size()) return false;
    number = value;
    return true;
}
}  // namespace

std::string text(float number) { return shortest(number); }
std::string text(double number) { return shortest(number); }

std::string sixDigits(double number) {
    char buffer[32];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, number, std::chars_format::general, 6).ptr};
}

bool leadingNumber(std::string_view text, float& number) { return read(text, number); }
bool leadingNumber(std::string_view text, double& number) { return read(text, number); }
bool leadingNumber(std::string_view text, int& number) { return read(text, number); }

bool readNumber(std::string_view text, float& number) { return readWhole(text, number); }
bool readNumber(std::string_view text, double& number) { return readWhole(text, number); }
bool readNumber(std::string_view text, int& number) { return readWhole(text, number); }

bool readNumbers(std::string_view text, std::span<float> numbers) {
    size_t start = 0;
    for (float& number : numbers) {
        if (start > text.size() || !leadingNumber(text.substr(start), number)) return false;
        // Goes behind the next comma, or one past the end when there is none: for "1,2.5,3"
        // `start` runs 0, 2, 6, 8. A comma at the end leaves it equal to the size, which the last
        // line refuses.
        start = std::min(text.find(',', start), text.size()) + 1;
    }
    return start > text.size();
}

}  // namespace stage
