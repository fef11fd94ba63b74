#pragma once

#include <string>

// Numbers and times as reports for authors show them.
namespace qzUtils {

std::string formatByteValue(double bytes, bool inKilobytes, int decimals);  // "1,234,567.89"
std::string getTimeAsString();                                              // "05-03-2024 07:08:09"
std::string escaped(const std::string& text);                               // as HTML shows it

}  // namespace qzUtils
