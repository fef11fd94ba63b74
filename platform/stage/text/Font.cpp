/*
 * Finds font files for the names that content uses, measures text in them and draws it into
 * pictures. A table read from fonts.txt leads from the beginning of a name to files, the style
 * words in the name choose one of them, and each file is opened once and shared. HarfBuzz turns a
 * stretch of text into placed glyphs for both measure and draw, FreeType renders their outlines,
 * and ICU tells what kind of character a letter is. The shaping buffer, the table and the opened
 * fonts are shared by all calls without a lock.
 */
#include "Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb.h>
#include <unicode/uchar.h>
#include <unicode/utf16.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <sstream>
#include <unordered_map>
#include <vector>

#include "Files.h"
#include "Journal.h"
#include "Utf8.h"
#include "WritingSystems.h"

namespace stage {

namespace {
constexpr const char* systemFolder = "/usr/share/fonts/";

// One beginning of a font name with its files, in the order regular, bold, slanted, bold and
// slanted; later ones may be absent. An empty beginning fits every name, and "?" marks a spare
// font.
struct Row {
    std::string beginning;
    std::vector<std::string> files;
};

// The paths by the files' names. Where the system has two fonts of one name, the last folder has the newer one:
// Debian 12 brings an old Liberation in "liberation", and the one of today in "liberation2".
std::unordered_map<std::string, std::string> systemFonts() {
    std::unordered_map<std::string, std::string> paths;
    std::error_code error;
    constexpr auto options = std::filesystem::directory_options::skip_permission_denied |
                             std::filesystem::directory_options::follow_directory_symlink;
    // An error ends the walk, and the paths found so far are kept.
    for (std::filesystem::recursive_directory_iterator entry(systemFolder, options, error), end;
         !error && entry != end; entry.increment(error)) {
        if (entry.depth() > 4) entry.disable_recursion_pending();  // links may lead to a folder around them
        std::string& path = paths[entry->path().filename()];
        // A new entry is empty and loses to any path. Of two paths the later in the alphabet wins:
        // "liberation2/" comes after "liberation/" because '2' sorts after '/'.
        path = std::max(path, entry->path().string());
    }
    return paths;
}

const std::vector<Row>& table() {
    static const std::vector<Row> rows = [] {
        std::vector<Row> result;
        const std::string path = installedFile("fonts.txt");
        const auto content = readFile(path);
        if (!content) log(6, "QZ", "There is no table of fonts in %s", path.c_str());
        std::unordered_map<std::string, std::string> paths = systemFonts();
        std::istringstream lines(content.value_or(""));
        for (std::string line; std::getline(lines, line);) {
            std::istringstream words(line.substr(0, line.find('#')));
            std::string names;
            words >> names;
            Row row;
            for (std::string file; words >> file;)
                row.files.push_back(paths.try_emplace(file, systemFolder + file).first->second);
            // styled relies on each row having at least one file.
            if (row.files.empty()) continue;
            std::istringstream beginnings(names);
            // A line "Foo,Bar x.ttf y.ttf" becomes two rows with the same files.
            while (std::getline(beginnings, row.beginning, ',')) {
                if (row.beginning == "*") row.beginning.clear();
                result.push_back(row);
            }
        }
        return result;
    }();
    return rows;
}

// The longest beginning that fits wins, wherever it stands in the table: "Foo Condensed" prefers a
// row "Foo Con" to a row "Foo". Between equal ones the first stays.
const Row* rowFor(const std::string& name) {
    const Row* best = nullptr;
    for (const Row& row : table())
        if (name.starts_with(row.beginning) && (!best || row.beginning.size() > best->beginning.size()))
            best = &row;
    return best;
}

std::unordered_map<std::string, std::unique_ptr<Font>>& fonts() {
    // Never deleted, so the fonts aren't closed in the course of static destruction at exit.
    static auto* opened = new std::unordered_map<std::string, std::unique_ptr<Font>>;
    return *opened;
}

Font& styled(const Row* row, const std::string& name) {
    const auto has = [&](const char* word) { return name.find(word) != name.npos; };
    const bool bold = has("Bold") || has("Black") || has("Heavy");
    const bool slanted = has("Italic") || has("Oblique") || name.ends_with("It") || name.ends_with("Ita");
    std::string file;
    if (row) {
        // Bold counts 1 and slanted 2. When there is no such file the slant is given up first:
        // style 3 becomes 1, bold, with two or three files, and 0 with a single one.
        size_t style = bold + 2 * slanted;
        while (style >= row->files.size()) style = style >= 2 ? style - 2 : 0;
        file = row->files[style];
    }
    auto& font = fonts()[file];
    if (!font) font = std::make_unique<Font>(file);
    return *font;
}

FT_Library freeType() {
    static FT_Library library = [] {
        FT_Library opened = nullptr;
        FT_Init_FreeType(&opened);
        return opened;
    }();
    return library;
}

struct Glyphs {
    unsigned count;
    const hb_glyph_info_t* infos;
    const hb_glyph_position_t* places;
};

// From left to right. They stay until the next call.
Glyphs shape(hb_font_t* font, int scale, std::u16string_view text, const Stretch& part) {
    // One buffer serves all calls, which is why a result lasts only until the next one.
    static hb_buffer_t* const buffer = hb_buffer_create();
    hb_buffer_reset(buffer);
    hb_buffer_set_script(buffer, static_cast<hb_script_t>(part.script));
    hb_buffer_set_direction(buffer, part.level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    // HarfBuzz gets the whole text and the range to shape, so letters at the edge of the stretch
    // can join with their neighbours. The clusters it returns are therefore indices into the whole
    // text.
    hb_buffer_add_utf16(buffer, reinterpret_cast<const uint16_t*>(text.data()), static_cast<int>(text.size()),
                        static_cast<unsigned>(part.start), static_cast<int>(part.end - part.start));
    // Set on each call, because measure and draw use the same font at different scales.
    hb_font_set_scale(font, scale, scale);
    hb_shape(font, buffer, nullptr, 0);
    return {hb_buffer_get_length(buffer), hb_buffer_get_glyph_infos(buffer, nullptr),
            hb_buffer_get_glyph_positions(buffer, nullptr)};
}

// Of a plain letter and one mark above it. An i would keep its dot below the mark, and a mark for which the font
// has no place on the letter would stand beside it.
bool isPutTogether(hb_font_t* font, UChar32 letter) {
    hb_unicode_funcs_t* const unicode = hb_unicode_funcs_get_default();
    hb_codepoint_t plain, mark, part;
    // Letters that come apart more than once are refused: ế gives ê and an acute, but ê can be
    // split again. That last test only asks whether a split exists, so both halves may go into the
    // same variable.
    if (!hb_unicode_decompose(unicode, static_cast<hb_codepoint_t>(letter), &plain, &mark) ||
        hb_unicode_combining_class(unicode, mark) != HB_UNICODE_COMBINING_CLASS_ABOVE ||
        hb_unicode_decompose(unicode, plain, &part, &part) ||
        u_hasBinaryProperty(static_cast<UChar32>(plain), UCHAR_SOFT_DOTTED))
        return false;
    const std::u16string text = toUtf16(std::u32string(1, static_cast<char32_t>(letter)));
    const Glyphs glyphs = shape(font, Font::unitsPerSize, text, stretchesOf(text, false).front());
    // A font that knows where the mark belongs moves it back over the letter, which shows as an
    // offset.
    return glyphs.count == 2 && glyphs.places[1].x_offset != 0;
}

void blend(const FT_Bitmap& letter, Image& picture, int left, int top) {
    for (int row = 0; row < static_cast<int>(letter.rows); ++row)
        for (int column = 0; column < static_cast<int>(letter.width); ++column)
            if (const uint8_t alpha = letter.buffer[row * letter.pitch + column];
                alpha > picture.pixel(left + column, top + row).a)
                picture.setPixel(left + column, top + row, {255, 255, 255, alpha});
}
}  // namespace

Font& Font::named(const std::string& name) { return styled(rowFor(name), name); }

Font* Font::spare(size_t index, const std::string& name) {
    // Only rows marked "?" count down the index, so a caller can go through the spares from 0
    // until it gets null.
    for (const Row& row : table())
        if (row.beginning == "?" && index-- == 0) return &styled(&row, name);
    return nullptr;
}

// Destroys all fonts, so references and pointers from named and spare must not be used afterwards.
void Font::purge() { fonts().clear(); }

Font::Font(const std::string& path) : m_file(hb_blob_create_from_file(path.c_str())) {
    unsigned size = 0;
    const char* bytes = hb_blob_get_data(m_file, &size);
    hb_face_t* face = hb_face_create(m_file, 0);
    m_font = hb_font_create(face);
    hb_face_destroy(face);
    // FreeType doesn't copy the bytes but reads them from the blob as long as the face is open.
    // The destructor therefore closes the face before it releases the blob.
    if (FT_New_Memory_Face(freeType(), reinterpret_cast<const FT_Byte*>(bytes), size, 0, &m_face))
        log(6, "QZ", "Can't read the font %s", path.c_str());
}

Font::~Font() {
    if (m_face) FT_Done_Face(m_face);
    hb_font_destroy(m_font);
    hb_blob_destroy(m_file);
}

// Books are laid out for lines that are whole points high at a size of 200.
static float height(int designed, const FT_FaceRec* face, float size) {
    // With 1854 of 2048 units, size 200 gives 181.05, rounded up to 182, and size 20 gives a tenth
    // of that, 18.2.
    return std::ceil(200.f * static_cast<float>(designed) / face->units_per_EM) * size / 200;
}
float Font::ascent(float size) const { return m_face ? height(m_face->ascender, m_face, size) : 0; }
float Font::lineHeight(float size) const { return m_face ? height(m_face->height, m_face, size) : 0; }

size_t Font::lacks(std::u16string_view letters) const {
    size_t missing = 0;
    for (size_t place = 0; place < letters.size();) {
        UChar32 letter;
        U16_NEXT(letters.data(), place, letters.size(), letter);
        hb_codepoint_t glyph;
        // Counts characters, not UTF-16 units. Blanks and invisible characters aren't missed, nor
        // is a letter that the font can build from a plain one and a mark.
        if (!hb_font_get_nominal_glyph(m_font, static_cast<hb_codepoint_t>(letter), &glyph) &&
            u_isgraph(letter) && !u_hasBinaryProperty(letter, UCHAR_DEFAULT_IGNORABLE_CODE_POINT) &&
            !isPutTogether(m_font, letter))
            ++missing;
    }
    return missing;
}

void Font::measure(std::u16string_view text, const Stretch& part, int* advances) const {
    std::fill(advances + part.start, advances + part.end, 0);
    if (!m_face) return;
    const Glyphs glyphs = shape(m_font, unitsPerSize, text, part);
    // The array has one entry for each UTF-16 unit of the whole text, of which only this stretch
    // is written. Glyphs of one cluster add up, and a ligature gives its whole width to its first
    // unit: for "fi" as one glyph, the i stays 0.
    for (unsigned i = 0; i < glyphs.count; ++i)
        advances[glyphs.infos[i].cluster] += glyphs.places[i].x_advance;
}

void Font::draw(std::u16string_view text, const Stretch& part, float size, Image& picture, float x,
                int baseline) const {
    // The size in whole pixels, at least one, counted in 64ths as FreeType does: 12.4 becomes 12 *
    // 64 = 768. Shaping at the same scale gives the offsets and advances in 64ths too.
    const int whole = std::max(1, static_cast<int>(std::lround(size))) * 64;
    if (!m_face || FT_Set_Char_Size(m_face, 0, whole, 0, 0)) return;
    auto pen = static_cast<int>(std::lround(x * 64));
    const Glyphs glyphs = shape(m_font, whole, text, part);
    for (unsigned i = 0; i < glyphs.count; ++i) {
        const hb_glyph_position_t& place = glyphs.places[i];
        const int left = pen + place.x_offset;
        // Moved on before the glyph is loaded, so one that fails leaves a gap and the rest keep
        // their places.
        pen += place.x_advance;
        const FT_GlyphSlot letter = m_face->glyph;
        if (FT_Load_Glyph(m_face, glyphs.infos[i].codepoint, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP))
            continue;
        // The fraction of a pixel goes into the outline and the whole pixels into the position
        // below: x = 10.3 is 659 64ths, which makes 10 pixels and 19/64. For a pen left of 0 the
        // two still add up: -5 is pixel -1 and 59/64.
        FT_Outline_Translate(&letter->outline, left & 63, 0);
        // Heights count upwards in the font and downwards in the picture, hence the subtractions.
        // Vertical offsets are cut to whole pixels.
        if (!FT_Render_Glyph(letter, FT_RENDER_MODE_NORMAL))
            blend(letter->bitmap, picture, (left >> 6) + letter->bitmap_left,
                  baseline - (place.y_offset >> 6) - letter->bitmap_top);
    }
}

}  // namespace stage
