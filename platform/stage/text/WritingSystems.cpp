/*
 * Wraps ICU and HarfBuzz for what the layout needs to know of a text: its normal form, its
 * directions and scripts, and where it may be divided. All places are counted in UTF-16 units of
 * the text that toUtf16() returned. The objects for direction and division are made once and
 * shared by all calls, so what they hold is good until their next use.
 */
#include "WritingSystems.h"

#include <hb.h>
#include <unicode/locid.h>
#include <unicode/normalizer2.h>
#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include "Utf8.h"

namespace stage {

std::u16string toUtf16(std::u32string_view text) {
    UErrorCode error = U_ZERO_ERROR;
    const auto written = icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(text.data()),
                                                       static_cast<int32_t>(text.size()));
    // A letter and its accent become one unit where Unicode has one: e with U+0301 turns into
    // U+00E9. The result can thus be shorter than what came in.
    const auto result = icu::Normalizer2::getNFCInstance(error)->normalize(written, error);
    return {result.getBuffer(), static_cast<size_t>(result.length())};
}

std::string toUtf8(std::u16string_view text) {
    std::string result;
    icu::UnicodeString(text.data(), static_cast<int32_t>(text.size())).toUTF8String(result);
    return result;
}

bool beginsLeftward(std::u16string_view text) {
    // Without such a letter, as in digits alone or an empty text, this is false.
    return ubidi_getBaseDirection(text.data(), static_cast<int32_t>(text.size())) == UBIDI_RTL;
}

std::vector<Stretch> stretchesOf(std::u16string_view text, bool textRunsLeft) {
    static UBiDi* const bidi = ubidi_open();
    UErrorCode error = U_ZERO_ERROR;
    ubidi_setPara(bidi, text.data(), static_cast<int32_t>(text.size()), textRunsLeft, nullptr, &error);
    // They belong to the shared object and are null for an empty text, which then gives no
    // stretches.
    const UBiDiLevel* levels = ubidi_getLevels(bidi, &error);

    std::vector<Stretch> result;
    for (size_t start = 0, end = 0; levels && end < text.size(); start = end) {
        UChar32 letter;
        U16_NEXT(text.data(), end, text.size(), letter);
        if (letter == '\n') continue;
        const hb_script_t script =
            hb_unicode_script(hb_unicode_funcs_get_default(), static_cast<hb_codepoint_t>(letter));
        const bool isSign = script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED;
        // A line feed is skipped and leaves a gap, so no stretch is continued across it.
        Stretch* last = result.empty() || result.back().end != start ? nullptr : &result.back();
        // Within one level, signs join what stands before them, and a stretch of signs takes the
        // script of the first real letter: a bracket before a Cyrillic word opens a stretch that
        // then becomes Cyrillic.
        if (last && last->level == levels[start] &&
            (isSign || last->script == script || last->script == HB_SCRIPT_COMMON)) {
            last->end = end;
            if (!isSign) last->script = script;
        } else {
            result.push_back({start, end, isSign ? HB_SCRIPT_COMMON : script, levels[start]});
        }
    }
    for (Stretch& part : result)  // numbers on their own
        if (part.script == HB_SCRIPT_COMMON) part.script = HB_SCRIPT_LATIN;
    return result;
}

Divisions::Divisions(Kind kind, std::u16string_view text) {
    static UBreakIterator* iterators[lines + 1];
    constexpr UBreakIteratorType types[] = {UBRK_CHARACTER, UBRK_WORD, UBRK_LINE};
    UErrorCode error = U_ZERO_ERROR;
    m_iterator = iterators[kind];
    if (!m_iterator) m_iterator = iterators[kind] = ubrk_open(types[kind], "", nullptr, 0, &error);
    // ICU refers to the text without copying it, so the text must stay in place while it is
    // divided. A second object of the same kind takes the iterator away from the first.
    ubrk_setText(m_iterator, text.data(), static_cast<int32_t>(text.size()), &error);
}

size_t Divisions::after(size_t place) const {
    // The place must lie before the end of the text: where no boundary follows, ICU answers -1,
    // which would become a huge number here.
    return static_cast<size_t>(ubrk_following(m_iterator, static_cast<int32_t>(place)));
}

size_t Divisions::upTo(size_t place) const {
    const auto at = static_cast<int32_t>(place);
    return static_cast<size_t>(ubrk_isBoundary(m_iterator, at) ? at : ubrk_preceding(m_iterator, at));
}

std::vector<std::string> lettersOf(const std::string& text) {
    const std::u16string whole = toUtf16(fromUtf8(text));
    const Divisions divisions(Divisions::letters, whole);
    std::vector<std::string> letters;
    for (size_t start = 0, end; start < whole.size(); start = end) {
        end = divisions.after(start);
        // Drops what has no shape of its own, such as a soft hyphen.
        if (!u_hasBinaryProperty(whole[start], UCHAR_DEFAULT_IGNORABLE_CODE_POINT))
            letters.push_back(toUtf8(std::u16string_view(whole).substr(start, end - start)));
    }
    return letters;
}

std::string smallLetters(const std::string& text) {
    std::string result;
    return icu::UnicodeString::fromUTF8(text).toLower(icu::Locale::getRoot()).toUTF8String(result);
}

}  // namespace stage
