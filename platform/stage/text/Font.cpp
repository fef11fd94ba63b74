#include "Font.h"

#include <SDL_ttf.h>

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
constexpr int measuredSize = 200;  // advances grow evenly with the size: one size measures all

struct Row {
    std::string beginning;
    std::vector<std::string> files;
};

const std::vector<Row>& table() {
    static const std::vector<Row> rows = [] {
        std::vector<Row> result;
        const std::string path = installedFile("fonts.txt");
        const auto content = readFile(path);
        if (!content) log(6, "QZ", "There is no table of fonts in %s", path.c_str());
        std::istringstream lines(content.value_or(""));
        for (std::string line; std::getline(lines, line);) {
            std::istringstream words(line.substr(0, line.find('#')));
            std::string names;
            words >> names;
            Row row;
            for (std::string file; words >> file;) row.files.push_back("/usr/share/fonts/" + file);
            if (row.files.empty()) continue;
            std::istringstream beginnings(names);
            while (std::getline(beginnings, row.beginning, ',')) {
                if (row.beginning == "*") row.beginning.clear();
                result.push_back(row);
            }
        }
        return result;
    }();
    return rows;
}

const Row* rowFor(const std::string& name) {
    const Row* best = nullptr;
    for (const Row& row : table())
        if (name.starts_with(row.beginning) && (!best || row.beginning.size() > best->beginning.size()))
            best = &row;
    return best;
}

std::unordered_map<std::string, std::unique_ptr<Font>>& fonts() {
    static auto* opened = new std::unordered_map<std::string, std::unique_ptr<Font>>;
    return *opened;
}

Font& styled(const Row* row, const std::string& name) {
    const auto has = [&](const char* word) { return name.find(word) != name.npos; };
    const bool bold = has("Bold") || has("Black") || has("Heavy");
    const bool slanted = has("Italic") || has("Oblique") || name.ends_with("It") || name.ends_with("Ita");
    std::string file;
    if (row) {
        size_t style = bold + 2 * slanted;
        while (style >= row->files.size()) style = style >= 2 ? style - 2 : 0;
        file = row->files[style];
    }
    auto& font = fonts()[file];
    if (!font) font = std::make_unique<Font>(file);
    return *font;
}

TTF_Font* open(const std::string& file, int size) {
    TTF_Font* font =
        TTF_OpenFontRW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), SDL_TRUE, size);
    if (font) TTF_SetFontHinting(font, TTF_HINTING_LIGHT_SUBPIXEL);
    return font;
}
}  // namespace

Font& Font::named(const std::string& name) { return styled(rowFor(name), name); }
Font& Font::withMostLetters(const std::string& name) { return styled(rowFor("?"), name); }
void Font::purge() { fonts().clear(); }

Font::Font(const std::string& path) : m_file(readFile(path).value_or("")) {
    if (!TTF_WasInit()) TTF_Init();
    m_measuring = open(m_file, measuredSize);
    m_drawing = open(m_file, measuredSize);
    if (!m_drawing) log(6, "QZ", "Can't read the font %s", path.c_str());
}

Font::~Font() {
    if (m_measuring) TTF_CloseFont(m_measuring);
    if (m_drawing) TTF_CloseFont(m_drawing);
}

bool Font::has(char32_t letter) const { return m_measuring && TTF_GlyphIsProvided32(m_measuring, letter); }

static void setScript(TTF_Font* font, const char* script) {
    TTF_SetFontScriptName(font, script);
    TTF_SetFontDirection(font, runsLeft(script) ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
}

float Font::width(const std::string& text, const char* script, float size) const {
    int width = 0;
    if (!m_measuring) return 0;
    setScript(m_measuring, script);
    TTF_SizeUTF8(m_measuring, text.c_str(), &width, nullptr);
    return static_cast<float>(width) * size / measuredSize;
}

float Font::ascent(float size) const {
    return m_measuring ? static_cast<float>(TTF_FontAscent(m_measuring)) * size / measuredSize : 0;
}

float Font::lineHeight(float size) const {
    return m_measuring ? static_cast<float>(TTF_FontLineSkip(m_measuring)) * size / measuredSize : 0;
}

void Font::draw(const std::string& text, const char* script, float size, Image& picture, int x,
                int baseline) {
    const int whole = std::max(1, static_cast<int>(std::lround(size)));
    if (!m_drawing || TTF_SetFontSize(m_drawing, whole) != 0) return;
    setScript(m_drawing, script);
    SDL_Surface* letters = TTF_RenderUTF8_Blended(m_drawing, text.c_str(), {255, 255, 255, 255});
    if (!letters) return;
    int overhang = 0;  // of a first letter that begins before its place
    const std::u32string codes = fromUtf8(text);
    TTF_GlyphMetrics32(m_drawing, runsLeft(script) ? codes.back() : codes.front(), &overhang, nullptr,
                       nullptr, nullptr, nullptr);
    const int left = x + std::min(0, overhang), top = baseline - TTF_FontAscent(m_drawing);
    for (int row = 0; row < letters->h; ++row) {
        const auto* pixels = reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(letters->pixels) +
                                                               row * letters->pitch);
        for (int column = 0; column < letters->w; ++column)
            if (const auto alpha = static_cast<uint8_t>(pixels[column] >> 24);
                alpha > picture.pixel(left + column, top + row).a)
                picture.setPixel(left + column, top + row, {255, 255, 255, alpha});
    }
    SDL_FreeSurface(letters);
}

}  // namespace stage
