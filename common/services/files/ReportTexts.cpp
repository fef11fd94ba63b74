/*
 * Turns byte counts, the local time and raw text into strings for display, each function on its
 * own.
 */
#include "ReportTexts.h"

#include <cstdio>
#include <ctime>

#include "Clock.h"

std::string qzUtils::formatByteValue(double bytes, bool inKilobytes, int decimals) {
    char text[400];
    snprintf(text, sizeof text, "%.*f", decimals, inKilobytes ? bytes / 1024 : bytes);
    std::string result = text;
    const size_t start = result[0] == '-';
    // Works leftwards from the point: 1234567.89 becomes 1234,567.89 and then 1,234,567.89.
    // `start` skips a minus sign, so -123456 gives -123,456 and not -,123,456.
    for (size_t place = std::min(result.find('.'), result.size()); place > start + 3;)
        result.insert(place -= 3, ",");
    return result;
}

std::string qzUtils::getTimeAsString() {
    const std::tm now = stage::Clock::localTime();
    char text[40];
    std::strftime(text, sizeof text, "%d-%m-%Y %H:%M:%S", &now);
    return text;
}

std::string qzUtils::escaped(const std::string& text) {
    std::string html;
    for (const char c : text) html += c == '<' ? "&lt;" : c == '&' ? "&amp;" : std::string(1, c);
    return html;
}
