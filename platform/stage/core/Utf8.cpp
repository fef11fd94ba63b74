/*
 * Converts between UTF-8 bytes and whole code points, and finds broken bytes. One strict decoder,
 * `firstSign`, serves both `fromUtf8` and `brokenUtf8`, so the two agree on what is broken.
 * `toUtf8` goes the other way and encodes each sign as it is given.
 */
#include "Utf8.h"

#include <algorithm>
#include <bit>

namespace stage {

namespace {
struct Utf8Sign {
    char32_t sign;
    size_t length;  // in bytes; 0 = broken
};

// The text must not be empty. E2 82 AC begins with three set bits: 0xE2 & 0x0F gives 2, and the
// next two bytes make it 0x82 and then 0x20AC.
Utf8Sign firstSign(std::string_view text) {
    const auto first = static_cast<unsigned char>(text[0]);
    const size_t length = std::countl_one(first);  // 0 = one byte, 1 = not a first byte
    if (length == 0) return {first, 1};
    char32_t sign = first & (0x7F >> length);
    size_t read = 1;
    while (read < length && read < text.size() && (text[read] & 0xC0) == 0x80)
        sign = sign << 6 | (text[read++] & 0x3F);
    constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};  // what needs that many bytes
    // The length tests come first because `least` ends at index 4. The minimum refuses forms that
    // are longer than needed: C0 80 decodes to 0, which is less than 0x80.
    const bool whole = length >= 2 && length <= 4 && read == length && sign >= least[length] &&
                       sign < 0x110000 && (sign < 0xD800 || sign > 0xDFFF);
    return whole ? Utf8Sign{sign, length} : Utf8Sign{0xFFFD, 0};
}
}  // namespace

std::u32string fromUtf8(std::string_view text) {
    std::u32string result;
    while (!text.empty()) {
        const auto [sign, length] = firstSign(text);
        result += sign;
        // After a broken start only one byte is skipped, so the next one is tried as a start of
        // its own and the loop still moves on.
        text.remove_prefix(length ? length : 1);
    }
    return result;
}

size_t brokenUtf8(std::string_view text) {
    const auto isBeyondAscii = [](char c) { return (c & 0x80) != 0; };
    for (auto at = text.begin(); (at = std::find_if(at, text.end(), isBeyondAscii)) != text.end();) {
        // The length decides, not the sign, since a correctly encoded U+FFFD isn't broken.
        const size_t length = firstSign({at, text.end()}).length;
        if (!length) return size_t(at - text.begin());
        at += length;
    }
    return text.npos;
}

std::string toUtf8(std::u32string_view text) {
    std::string result;
    for (const char32_t sign : text) {
        const int more = sign < 0x80      ? 0
                         : sign < 0x800   ? 1
                         : sign < 0x10000 ? 2
                                          : 3;  // bytes after the first
        constexpr int marks[] = {0, 0xC0, 0xE0, 0xF0};
        // 0x20AC has more = 2: the first byte is 0xE0 | 2, the loop adds 0x82 and 0xAC.
        result += static_cast<char>(marks[more] | sign >> 6 * more);
        for (int i = more - 1; i >= 0; --i) result += static_cast<char>(0x80 | (sign >> 6 * i & 0x3F));
    }
    return result;
}

}  // namespace stage
