#pragma once

#include <string>
#include <vector>

// Tables in text files, a row in each line. A field that begins with a double quote may hold separators up to
// the next one; two double quotes in it stand for one.
namespace qzUtils::CCsvParser {

using Row = std::vector<std::string>;

std::vector<Row> parse(const std::string& path, char separator);  // without its empty lines
Row csvLinePopulate(const std::string& line, char separator);

}  // namespace qzUtils::CCsvParser
