/*
 * Describes the markers, brushes, stickers and drawings of the paint game and gives typed access
 * to its settings. The lists are filled by the constructor and have no setters, so references to
 * their elements hold as long as the configuration lives. Other settings are looked up by key at
 * each call, and the getter names the default for a missing key. PaintModel derives from the class
 * and adds the state that changes.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "QZDictionary.h"
#include "Values.h"

// A marker of the palette, either a plain colour or a tool. The name alone decides which, so it
// must match one of the constants exactly.
struct ColorDescriptor {
    // Names of the markers that are tools.
    static constexpr const char *custom = "color_brush", *fireworks = "fireworks", *eraser = "eraser",
                                *magicWand = "magic_wand";

    std::string name;
    // Alpha is 0 for an entry without a colour and 255 for one read with a colour.
    stage::Color4 color{0, 0, 0, 0};
    std::string customOverlaySpriteName, customColorSpriteName;  // of a marker without a colour

    // Alpha is lost here: a marker without a colour comes out as black, no different from a real
    // black one.
    stage::Color3 getColor3B() const { return {color.r, color.g, color.b}; }
    // For these two PaintModel::nextBrushColor ignores the field color and asks its MagicColor.
    bool isMagic() const { return name == fireworks || name == magicWand; }
    // A missing colour doesn't make a marker a tool; only the four names count.
    bool isTool() const { return isMagic() || name == custom || name == eraser; }
};

// One record serves textures, stickers and brush types, as the aliases below show. For a texture
// the name is also part of its file name: "chalk" leads to "painter/textures/chalk_texture.png".
struct TextureDescriptor {
    std::string name;
    bool hasSelectedImage = false;  // the chosen marker has a picture of its own
};
using StickerDescriptor = TextureDescriptor;
using BrushesTypeDescriptor = TextureDescriptor;

// Positions are percentages of the window.
struct EyelidsStruct {
    // Both paths are strings and are filled by position, so swapping the fields would exchange the
    // pictures without a compiler error.
    std::string openEyesPath, closeEyesPath;
    stage::Point position;
    float scale;
};

struct PupilsStruct {
    std::string pupilsPath;
    stage::Point position;
    // Here too the order counts: readCategory gives the scale first, then the radius.
    float scale, radius;
};

// A category is of the first kind unless its "categoryType" is exactly "bodyPaint".
enum eCategoryType { eCategoryTypePaint, eCategoryTypeBodyPaint };

struct DrawingCategoryDescriptor {
    std::string name;
    int numOfItems = 0;
    eCategoryType categoryType = eCategoryTypePaint;
    // The key is the number as text, as it stands in the file, so a search needs
    // std::to_string(page). One drawing can have several eyes, hence a multimap; equal_range finds
    // them all.
    std::multimap<std::string, EyelidsStruct> eyelids;  // by the number of the drawing
    std::multimap<std::string, PupilsStruct> pupils;

    // For the name "cars", page 3 and "_Mask.png" this gives "colorings/cars/cars3_Mask.png". The
    // outlines end in ".png" and the base picture in "_Base.jpg".
    std::string fileOf(int page, const std::string& ending) const {
        return "colorings/" + name + "/" + name + std::to_string(page) + ending;
    }
};

// What "miniGames/tinsora/config.plist" says. Without the file all lists are empty.
class PaintConfiguration {
public:
    PaintConfiguration();

    // --- Lists. An index of the game is a position in one of these.
    const std::vector<ColorDescriptor>& getBrushColorsArray() const { return _brushColors; }
    const std::vector<ColorDescriptor>& getBgColorsArray() const { return _bgColors; }
    const std::vector<TextureDescriptor>& getTexturesArray() const { return _textures; }
    const std::vector<StickerDescriptor>& getStickersArray() const { return _stickers; }
    const std::vector<BrushesTypeDescriptor>& getBrushesTypeArray() const { return _brushesTypes; }
    // PaintModel keeps a pointer to an element of this list while a drawing is loaded, so the list
    // must not change after construction.
    const std::vector<DrawingCategoryDescriptor>& getDrawingCategoriesArray() const { return _categories; }
    int colorIndexOf(const std::string& name) const;  // of the last brush colour of that name; −1 = none

    // --- The start
    int getInitalColorIndex() const { return whole("initalColorIndexToUse"); }
    int getInitAppWithCategoryIndex() const { return whole("startAppWithCategoryIndex", -1); }  // −1 = none
    // A page number within the category above, not a position in a list; 0 when the key is
    // missing.
    int getInitAppWithPaintingIndex() const { return whole("startAppWithPaintingIndex"); }
    std::string backgroundMusic() const { return text("backgroundMusic"); }

    // --- Painting. A sprite name may be "".
    bool shouldUseGestures() const { return flag("shouldUseGestures"); }
    float getMaxScale() const { return _configuration->floatForKey("maxScale", 3); }
    std::string brushStickSpriteName() const { return text("brushStickSpriteName"); }
    std::string fillAnimationSpriteName() const { return text("fillAnimationSpriteName"); }
    std::string fireworksSpriteName() const { return text("fireworksSpriteName"); }
    int getNumOfParticles() const { return whole("numOfParticles", 15); }
    int sfxSoundsCount() const { return whole("sfxSoundsCount"); }
    bool shouldPlaySoundsOnTouch() const { return flag("shouldPlaySoundsOnTouch", true); }
    bool shouldPlaySoundsByOrder() const { return flag("shouldPlaySoundsByOrder"); }

    // --- The menu bar
    bool sayColorsNames() const { return flag("sayColorsNames", true); }
    bool useNewBrushTypeModal() const { return flag("useNewBrushTypeModal"); }
    bool useParentalGate() const { return flag("useParentalGate"); }
    bool useNewInfoAndMoreApps() const { return flag("useNewInfoAndMoreApps"); }

    // --- The selection screens. Positions are percentages of the window, indents those of a brush's picture.
    bool showAdsOnlyInPopups() const { return flag("showAdsOnlyInPopups", true); }
    stage::Point getBackButtonPosition() const { return point("backButtonPosition", {93, 95}); }
    // An x above 100, like the default of 106, lies beyond the right edge of the window.
    stage::Point getBackToCategoriesButtonPosition() const {
        return point("backToCategoriesButtonPosition", {106, 96.3f});
    }
    bool drawingModalHasDifferentCloseButtons() const { return flag("drawingModalHasDifferentCloseButtons"); }
    bool shouldSayPackageName() const { return flag("shouldSayPackageName"); }
    bool sayTexturesNames() const { return flag("sayTexturesNames", true); }
    std::string moreBrushesModalBackground() const { return text("moreBrushesModalBackground"); }
    int getNumberOfBrushesTexturesColumns() const { return whole("brushTexturesColumns", 1); }
    int getNumberOfBrushesTypesColumns() const { return whole("brushTypesColumns", 1); }
    // Without its keys this indent is {0, 0}, unlike the indents of the state images, which start
    // from {20, 53}.
    stage::Point getBrushHighlightIndent() const { return point("brushHighlightIndent"); }
    stage::Point getBrushTypeHighlightIndent() const { return point("brushTypeHighlightIndent"); }
    stage::Point getBrushSelectionStateImageIndent() const {
        return point("brushSelectionStateImageIndent", {20, 53});
    }
    stage::Point getBrushTypeSelectionStateImageIndent() const {
        return point("brushTypeSelectionStateImageIndent", {20, 53});
    }
    bool hasCamera() const { return flag("hasCamera"); }
    bool hasGallery() const { return flag("hasGallery"); }
    bool hasLastImage() const { return flag("hasLastImage"); }

private:
    // The getters reach the dictionary through these helpers, apart from getMaxScale. A key that
    // differs from the file by one letter gives the fallback without any message, so odd spellings
    // such as "initalColorIndexToUse" have to stay.
    bool flag(const char* key, bool fallback = false) const {
        return _configuration->boolForKey(key, fallback);
    }
    int whole(const char* key, int fallback = 0) const { return _configuration->intForKey(key, fallback); }
    std::string text(const char* key) const { return _configuration->stringForKey(key); }
    stage::Point point(const std::string& key, stage::Point fallback = {}) const;  // key + "X", key + "Y"

    // Never null once the constructor is done.
    stage::Ptr<WUDictionary> _configuration;
    // Copies picked from the shared palette: the same colour can have a different index in each
    // list.
    std::vector<ColorDescriptor> _brushColors, _bgColors;
    std::vector<TextureDescriptor> _textures, _stickers, _brushesTypes;
    std::vector<DrawingCategoryDescriptor> _categories;
};
