/*
 * Reads the game's property list once, in the constructor, and turns its arrays into vectors of
 * descriptors. readList walks an array and hands each entry to one of the small readers. Colours
 * take two steps: "colors" is read as a palette, then pickColors copies from it what the brushes
 * and the backgrounds use. Single values stay in the dictionary and are looked up when asked for.
 */
#include "PaintConfiguration.h"

#include "GameSettings.h"
#include "PaintResources.h"
#include "qzLog.h"

using namespace stage;

namespace {

template <class Read>
auto readList(const Dictionary& parent, const char* key, const Read& read) {
    // read(parent) is not called here: decltype only takes its result type for the elements. The
    // order of the array is kept, since the game refers to entries by position.
    std::vector<decltype(read(parent))> list;
    for (const Dictionary* entry : arcade::dictionariesOf(parent.arrayForKey(key)))
        list.push_back(read(*entry));
    return list;
}

TextureDescriptor readNamed(const Dictionary& entry) {
    return {entry.stringForKey("name"), entry.boolForKey("hasSelectedImage")};
}

ColorDescriptor readColor(const Dictionary& entry) {
    const std::string name = entry.stringForKey("name");
    // Without "color" the marker gets a fully transparent colour and its own pictures instead.
    if (!entry.doesKeyExist("color"))
        return {name,
                {0, 0, 0, 0},
                entry.stringForKey("customOverlaySpriteName"),
                entry.stringForKey("customColorSpriteName")};
    const int rgb = entry.colorForKey("color");
    // Red is in the lowest byte: 0x4AB539 gives red 0x39 = 57, green 0xB5 = 181 and blue 0x4A =
    // 74.
    return {name, {uint8_t(rgb), uint8_t(rgb >> 8), uint8_t(rgb >> 16), 255}, "", ""};
}

std::vector<ColorDescriptor> pickColors(const std::vector<ColorDescriptor>& colors, const Dictionary& parent,
                                        const char* key) {
    std::vector<ColorDescriptor> picked;
    for (const std::string& text : arcade::textsOf(parent.arrayForKey(key)))
        if (const auto position = size_t(arcade::wholeNumber(text)); position < colors.size())
            picked.push_back(colors[position]);
        else
            qzLog(6, "QZ", "paint game: \"%s\" holds %s, which is no position in \"colors\"", key,
                  text.c_str());
    return picked;
}

DrawingCategoryDescriptor readCategory(const Dictionary& entry) {
    DrawingCategoryDescriptor category;
    category.name = entry.stringForKey("name");
    category.numOfItems = entry.intForKey("numOfItems");
    if (entry.stringForKey("categoryType") == "bodyPaint") category.categoryType = eCategoryTypeBodyPaint;
    const auto position = [](const Dictionary& eye) {
        return Point{eye.floatForKey("posX"), eye.floatForKey("posY")};
    };
    for (const auto& [page, list] : arcade::dictionaryIn(entry, "eyelids"))
        for (const Dictionary* eye : arcade::dictionariesOf(list.get()))
            category.eyelids.insert({page,
                                     {eye->stringForKey("openEyesPath"), eye->stringForKey("closeEyesPath"),
                                      position(*eye), eye->floatForKey("scale")}});
    for (const auto& [page, list] : arcade::dictionaryIn(entry, "pupils"))
        for (const Dictionary* eye : arcade::dictionariesOf(list.get()))
            category.pupils.insert({page,
                                    {eye->stringForKey("pupilsPath"), position(*eye),
                                     eye->floatForKey("scale"), eye->floatForKey("radius")}});
    return category;
}

}  // namespace

PaintConfiguration::PaintConfiguration()
    : _configuration(WUDictionary::createWithContentsOfFile(tinsora::file("config.plist"))) {
    // An empty dictionary takes the place of a missing file, so the getters can use _configuration
    // without a null check.
    if (!_configuration) _configuration = make<Dictionary>(std::vector<Dictionary::Entry>());
    const Dictionary& root = *_configuration;
    _textures = readList(root, "brushTextures", readNamed);
    _stickers = readList(root, "stickers", readNamed);
    _brushesTypes = readList(root, "brushesType", readNamed);
    _categories = readList(root, "drawingCategories", readCategory);
    const auto colors = readList(root, "colors", readColor);
    _brushColors = pickColors(colors, root, "brushColors");
    _bgColors = pickColors(colors, root, "bgColors");
}

int PaintConfiguration::colorIndexOf(const std::string& name) const {
    // Walking from the end leaves −1 by itself when no name matches or the list is empty.
    int index = int(_brushColors.size()) - 1;
    while (index >= 0 && _brushColors[size_t(index)].name != name) --index;
    return index;
}

Point PaintConfiguration::point(const std::string& key, Point fallback) const {
    // Each coordinate falls back alone: with fallback {93, 95} and only the X key set to 90, the
    // result is {90, 95}.
    return {_configuration->floatForKey(key + "X", fallback.x),
            _configuration->floatForKey(key + "Y", fallback.y)};
}
