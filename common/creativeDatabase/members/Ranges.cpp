#include "Ranges.h"

#include <algorithm>
#include <cstdio>

std::vector<std::string> qzUtils::getVectorFromRange(const std::string& text) {
    std::vector<std::string> values;
    for (size_t start = 0, end; start < text.size(); start = end + 1) {
        end = std::min(text.find(',', start), text.size());
        const std::string piece = text.substr(start, end - start);
        if (piece.empty()) break;
        if (piece.find('-') == std::string::npos) {
            values.push_back(piece);
            continue;
        }
        int first = 0, last = 0;
        std::sscanf(piece.c_str(), "%d-%d", &first, &last);
        for (long long value = first; value <= last; ++value) values.push_back(std::to_string(value));
    }
    return values;
}
