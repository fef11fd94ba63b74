/*
 * Reads a whole text file, cuts it at line feeds and splits each line that isn't empty into
 * fields; a file that can't be read is logged and gives no rows.
 */
#include "CCsvParser.h"

#include "Files.h"
#include "Texts.h"
#include "qzLog.h"

namespace qzUtils::CCsvParser {

std::vector<Row> parse(const std::string& path, char separator) {
    const auto text = stage::readFile(path);
    if (!text) qzLog(6, "QZ", "File %s not found", path.c_str());
    std::vector<Row> rows;
    for (const std::string& line : splitDelimitedText(text.value_or(""), '\n'))
        if (!line.empty() && line != "\r") rows.push_back(csvLinePopulate(line, separator));
    return rows;
}

Row csvLinePopulate(const std::string& line, char separator) {
    Row fields(1);
    bool quoted = false;
    // Looking one character ahead is possible up to the end, where the string holds its closing
    // zero.
    for (size_t i = 0; line[i] != '\0'; ++i) {
        const char c = line[i];
        // With a comma as separator, "a""b",c gives the two fields a"b and c.
        if (quoted && c == '"' && line[i + 1] == '"')
            fields.back() += line[++i];
        else if (c == '"' && (quoted || fields.back().empty()))
            quoted = !quoted;
        else if (!quoted && (c == '\r' || c == '\n'))
            break;
        else if (!quoted && c == separator)
            fields.emplace_back();
        else
            fields.back() += c;
    }
    return fields;
}

}  // namespace qzUtils::CCsvParser
