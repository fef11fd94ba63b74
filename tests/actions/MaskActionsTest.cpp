/*
 * Checks the actions that rub, cut, join and tile pictures by reading pixels back. make() plays
 * one action on the red picture and lets two frames pass. colors() then boils a picture down to a
 * grid of letters, which file() takes from the documents folder and shown() from a piece of the
 * page. Marks and written files outlast a single action, so later steps of a test build on earlier
 * ones and their order matters.
 */
#include "PlayedPictures.h"

namespace {

using stage::Image;

// Pictures of 40 x 40 points whose upper half is white.
struct MaskActions : PlayedPictures {
    MaskActions() {
        CQZActionsInterfaces::ms_pTouchPointProvider = &engine;
        picture("red.png", 40, 40, {255, 0, 0, 255});
        picture("blue.png", 40, 40, {0, 0, 255, 255});
        picture("dot.png", 10, 10, {0, 0, 0, 255});
        red.id.setString("red");
        show();
    }
    void make(const std::string& type, const std::string& xml) {
        play(red, type, xml);
        frames(2);
    }
    // The colours in the middle of so many columns and rows, by their first letters.
    static std::string colors(const Image& image, int columns = 4) {
        std::string all;
        for (int y = 0; y < columns; ++y, all += ' ')
            for (int x = 0; x < columns; ++x) {
                // Samples lie in the middle of their cells, away from the edges. A width of 40
                // with four columns is read at 5, 15, 25 and 35.
                const stage::Color4 c = image.pixel((2 * x + 1) * image.width() / (2 * columns),
                                                    (2 * y + 1) * image.height() / (2 * columns));
                // The order of these questions matters: clear comes first, and white before red
                // and blue, because white is strong in those two as well.
                all += c.a < 128 ? '.' : c.g > 128 ? 'w' : c.r > 128 ? 'r' : c.b > 128 ? 'b' : 'k';
            }
        return all;
    }
    std::string file(const std::string& name) {
        return colors(Image::fromFile(folders / ("documents/" + name)));
    }
    std::string shown(int left = 80, int top = 80) {
        return colors(EnginePage::picture().crop(left, top, 40, 40));
    }

    QzObject& red = add("regularSprite", "red.png", {50, 50});
    QzObject& blue = add("regularSprite", "blue.png", {20, 50});
};

TEST_F(MaskActions, rubPicturesAway) {
    const std::string dot = "<qzImage>dot.png</qzImage>";
    make("mask", dot);
    EXPECT_EQ(shown(), "wwww wwww rrrr rrrr ") << "no finger";

    const stage::Node* untouched = blue.getEngineNode();
    // The page is 200 x 200 with y going up, and red covers 80 to 120 both ways. The finger is
    // therefore 10 points from its left and top edges, and the upper left quarter of the samples
    // turns black.
    engine.setTouchPoint(*finger({90, 110}).get());
    make("mask", dot + "<qzName>sky</qzName>");
    EXPECT_EQ(shown(), "wwww wwww rrrr rrrr ");
    make("mask", dot);
    EXPECT_EQ(shown(), "kkww kkww rrrr rrrr ");
    // Red now starts at 90, so the next finger is 30 points from its left and top edges. It has to
    // rub the lower right quarter, while the earlier marks stay.
    layer.getEngineNode()->setPosition(10, 0);
    engine.setTouchPoint(*finger({120, 90}).get());
    make("mask", dot + "<qzName>meadow</qzName>");
    EXPECT_EQ(shown(90), "kkww kkww rrkk rrkk ");
    // Blue is out of the finger's reach, and having the same node as before shows that it wasn't
    // rebuilt.
    EXPECT_EQ(blue.getEngineNode(), untouched);

    blue.image.setStringList("red.png");
    red.image.setStringList("blue.png");
    // Index 1 is blue.png, which was just added behind red.png.
    engine.replaceSpriteImage(&red, 1);
    frame();
    EXPECT_EQ(shown(90), "wwww wwww bbbb bbbb ") << "the next picture is whole";
}

TEST_F(MaskActions, cutTheShapeOfAnObjectOutOfThePage) {
    // Only the upper left quarter becomes opaque, and the rest stays clear.
    Image ring(40, 40);
    for (int i = 0; i < 20; ++i)
        for (int j = 0; j < 20; ++j) ring.setPixel(i, j, {255, 255, 255, 255});
    ring.save(folders / "content/corner.png");
    blue.image.clearStringList();
    blue.image.setStringList("corner.png");
    blue.id.setString("corner");
    make("createMaskFromSprite",
         "<qzObjectId>corner</qzObjectId><qzMaskFileName>masks/corner.png</qzMaskFileName>"
         "<qzImageCopyFileName>copy.png</qzImageCopyFileName>");
    // The mask is the opposite of the object, clear where the object is opaque and white
    // elsewhere. The copy keeps the object as it is.
    EXPECT_EQ(file("masks/corner.png"), "..ww ..ww wwww wwww ");
    EXPECT_EQ(file("copy.png"), "ww.. ww.. .... .... ");

    red.getEngineNode()->setScale(0.5f);
    for (const float scale : {0.6f, 1.f}) {  // with and without a banner
        engine.getMainLayer()->setScale(1, scale);
        make("applyMaskOnScene",
             "<qzObjectId>red</qzObjectId><qzMaskFileName>masks/corner.png</qzMaskFileName>"
             "<qzImageFileName>cut.png</qzImageFileName>");
        // What lies under the clear part of the mask is kept, and the scale of the main layer must
        // not shift it.
        EXPECT_EQ(file("cut.png"), "ww.. ww.. .... .... ") << scale;
    }
    // At half size red covers 90 to 110. Of the samples at 85, 95, 105 and 115 only the middle two
    // meet it, white above and red below.
    EXPECT_EQ(shown(), "kkkk kwwk krrk kkkk ") << "the page stays as it was";

    // Data and node are moved to the same place, as 50 and 25 percent of 200 are 100 and 50
    // points.
    red.basePosition.setPos({50, 25});
    red.getEngineNode()->setPosition(100, 50);
    for (const float scale : {1.f, 0.6f}) {
        engine.getMainLayer()->setScale(1, scale);
        blue.getEngineNode()->setPosition(100, 50);
        engine.removeSprite(&layer, &red);
        make("applyMaskOnScene",
             "<qzObjectId>red</qzObjectId><qzMaskFileName>masks/corner.png</qzMaskFileName>"
             "<qzImageFileName>cut.png</qzImageFileName>");
        EXPECT_EQ(file("cut.png"), "ww.. ww.. .... .... ") << scale << ", of what isn't shown itself";
    }
}

TEST_F(MaskActions, putPicturesTogether) {
    const std::string pictures =
        "<qzBackgroundImage>red.png</qzBackgroundImage><qzForegroundImage>blue.png</qzForegroundImage>"
        "<qzBackgroundPosition x='50' y='50'/><qzForegroundPosition x='60' y='50'/>";
    make("createMaskedSpritePng", pictures);
    // Ten percent of 200 puts blue 20 points to the right of red, so together they are 60 wide.
    // Only the first 20 points of red are not covered, and of the samples at 7, 22, 37 and 52 just
    // the first falls there. Cropping below leaves this strip of 20 x 40.
    EXPECT_EQ(Image::size(folders / "documents/Default.png"), (stage::Size{60, 40}));
    EXPECT_EQ(file("Default.png"), "w... w... r... r... ") << "what is in front is cut out";
    make("createMaskedSpritePng", pictures + "<qzCropImage>yes</qzCropImage><qzPngName>crop.png</qzPngName>");
    EXPECT_EQ(Image::size(folders / "documents/crop.png"), (stage::Size{20, 40}));
    make("createMaskedSpritePng",
         pictures + "<qzSaveToFile>no</qzSaveToFile><qzBlendSource>GL_ONE</qzBlendSource>");
    // In the middle of the page the 60 points run from 70 to 130, and blue begins at 90. The first
    // sample at 85 is still red, the others are blue.
    EXPECT_EQ(shown(), "wwww wwww rbbb rbbb ");
}

TEST_F(MaskActions, tilePatterns) {
    // At half size two tiles lie one above the other, so white and red come twice. The turn goes
    // clockwise and takes the white top to the right. All rows write the same file, so the clear
    // picture at scale 0 also shows that the pattern of the row before is gone.
    const struct {
        const char *xml, *pattern;
    } cases[] = {
        {"", "wwww wwww rrrr rrrr "},
        {"<qzScalePercentage>50</qzScalePercentage>", "wwww rrrr wwww rrrr "},
        {"<qzRotateAngle>90</qzRotateAngle>", "rrww rrww rrww rrww "},
        {"<qzScalePercentage>0</qzScalePercentage>", ".... .... .... .... "},
    };
    for (const auto& row : cases) {
        make("createPatternFile",
             "<qzSourceFilename>red.png</qzSourceFilename>"
             "<qzTargetFilename>pattern.png</qzTargetFilename>" +
                 std::string(row.xml));
        EXPECT_EQ(file("pattern.png"), row.pattern) << row.xml;
    }
}

}  // namespace
