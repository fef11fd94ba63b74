/*
 * Tests the paint engine and its helpers directly, without a page: filling, strokes, masks,
 * textures, saving, the flood fill, picture scaling and the order of stickers. Most tests paint on
 * a canvas of 64 x 48 and then compare single pixels. Brushes, masks and outlines are made on the
 * spot by round(), which draws a white picture from a function of the distance to its middle and
 * writes it to the content folder. paint() reads the stored painting, seen() draws a frame and
 * reads the window, so seen() includes background, texture and canvas colour.
 */
#include <cmath>

#include "Drawn.h"
#include "ImageUtils.h"
#include "StickerEngine.h"
#include "TestFolders.h"

using namespace stage;
using Mirovel::Platform::Paint::BrushSprite;

namespace {

struct PaintCanvas : Drawn {
    static constexpr Color4 red{255, 0, 0, 255}, blue{0, 0, 255, 255}, nothing{0, 0, 0, 0};
    TestFolders folders;
    WUPaintEngine* canvas = add(WUPaintEngine::create());

    // White, with the alpha that the function gives for the distance from the middle.
    std::string round(const std::string& name, int width, int height, float (*alpha)(float)) const {
        Image image(width, height);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                // Half a pixel is added to measure from the middle of the pixel, which keeps the
                // picture symmetric for even sizes.
                const float a = alpha(std::hypot(x + 0.5f - width / 2.f, y + 0.5f - height / 2.f));
                image.setPixel(x, y, {255, 255, 255, static_cast<uint8_t>(255 * std::clamp(a, 0.f, 1.f))});
            }
        image.save(folders / ("content/" + name));
        return name;
    }
    std::string ring(int width, int height) const {  // one pixel thin, with a radius of 12
        return round("ring.png", width, height, [](float r) { return 1 - std::abs(r - 12); });
    }
    // The brush is 4 wide and fully opaque. Its opacity is the alpha of the colour, and if from
    // and to are equal the stroke is a single dot.
    void stroke(Color4 color, Point from, Point to) const {
        BrushSprite* brush = BrushSprite::create(round("brush.png", 4, 4, [](float) { return 1.f; }));
        brush->setColor({color.r, color.g, color.b});
        brush->setOpacity(color.a);
        canvas->drawLineWithBrush(*brush, from, to);
    }
    Color4 paint(int x, int y) const {
        const Color4 pixel = canvas->getPaintedImage().pixel(x, y);
        // A pixel without alpha may still hold colour values, so they are dropped to make it
        // comparable.
        return pixel.a ? pixel : nothing;
    }
    // Pictures count their rows from the top and the canvas from the bottom, hence 47 - y for a
    // height of 48.
    Color4 seen(int x, int y) { return frame(), picture().pixel(x, 47 - y); }
};

TEST_F(PaintCanvas, colourReachesAThinOutlineAndNeverPassesIt) {
    // One outline is as large as the canvas and one is smaller; both must lie in the middle of it,
    // around (32, 24).
    for (const auto& [width, height] : {std::pair{64, 48}, {30, 30}}) {
        canvas->setImageNamed(ring(width, height));
        canvas->finishReset();
        canvas->fillColorFrom({32, 24}, red);
        for (int y = 0; y < 48; ++y)
            for (int x = 0; x < 64; ++x) {
                const float radius = std::hypot(x + 0.5f - 32, y + 0.5f - 24);
                // The ring is strongest at 12 and fades out at 11 and 13. Between 11.5 and 12.7 a
                // pixel may hold either, so only the pixels clearly inside or outside are
                // compared.
                if (radius < 11.5f || radius > 12.7f) {
                    ASSERT_EQ(paint(x, y), radius < 12 ? red : nothing) << width << ": " << x << ", " << y;
                }
            }
    }
    canvas->setImageNamed("");
    seconds(0.4);
    // With the ring gone, the same starting point has to reach the corner.
    canvas->fillColorFrom({32, 24}, blue);
    EXPECT_EQ(paint(0, 0), blue) << "the walls go with the page";
}

TEST_F(PaintCanvas, greyStrokesAreWallsButGreyFillsAreNot) {
    stroke({0, 0, 0, 255}, {32, 0}, {32, 48});
    canvas->fillColorFrom({31, 20}, {128, 128, 128, 255});  // on the stroke: the area beside it
    // A grey fill is stored a little off grey, with green one higher and blue one lower, which
    // tells it from a grey stroke. Black becomes (0, 1, 0), as blue can't go below 0.
    EXPECT_EQ(paint(5, 5), (Color4{128, 129, 127, 255}));
    EXPECT_EQ(paint(50, 5), nothing);
    canvas->fillColorFrom({5, 5}, {0, 0, 0, 255});
    EXPECT_EQ(paint(5, 40), (Color4{0, 1, 0, 255}));
    // The filled area can be filled again because its colour isn't a true grey, while the black
    // stroke keeps its place.
    canvas->fillColorFrom({5, 5}, red);
    EXPECT_EQ(paint(5, 40), red);
    EXPECT_EQ(paint(32, 40), (Color4{0, 0, 0, 255}));
}

TEST_F(PaintCanvas, itsOwnColourAndThinColoursErase) {
    canvas->fillColorFrom({1, 1}, red);
    // White is the canvas's own colour here, and the dot below has an alpha of 254 instead of 255.
    // Both take the red away instead of painting.
    stroke({255, 255, 255, 255}, {10, 10}, {50, 10});
    stroke({0, 0, 255, 254}, {10, 30}, {10, 30});
    EXPECT_EQ(paint(30, 10), nothing);
    EXPECT_EQ(paint(10, 30), nothing);
    EXPECT_EQ(seen(30, 20), red);

    canvas->setColor({255, 0, 0});
    // The fill starts in the erased stripe. The red around it has the canvas's colour since the
    // line above, so the fill runs on through it.
    canvas->fillColorFrom({30, 10}, blue);
    EXPECT_EQ(seen(30, 20), blue) << "what has the canvas's colour is no border";
}

TEST_F(PaintCanvas, nothingIsPaintedOutsideThePaintArea) {
    // The area reaches beyond the canvas on two sides. What remains is x 20 to 63 and y 0 to 19,
    // and the checks below read both sides of these edges.
    canvas->setCanvasPaintArea({20, -30, 500, 50});
    // This start lies above the area, so the fill does nothing.
    canvas->fillColorFrom({30, 30}, blue);
    canvas->fillColorFrom({30, 10}, red);
    stroke(blue, {0, 5}, {64, 5});
    EXPECT_EQ(paint(20, 0), red);
    EXPECT_EQ(paint(63, 19), red);
    EXPECT_EQ(paint(20, 5), blue);
    EXPECT_EQ(paint(19, 5), nothing);
    EXPECT_EQ(paint(30, 20), nothing);
}

TEST_F(PaintCanvas, paintStaysInsideTheMask) {
    // The mask is only 0.6 strong inside its circle, but paint there must come out at full
    // strength.
    canvas->setMaskImageName(round("mask.png", 64, 48, [](float r) { return r < 10 ? 0.6f : 0.f; }));
    canvas->fillColorFrom({32, 24}, red);
    canvas->setColor({0, 255, 0});
    // The mask holds back paint only; the canvas's colour still fills the corner.
    EXPECT_EQ(seen(5, 5), (Color4{0, 255, 0, 255}));
    stroke(blue, {0, 24}, {64, 24});
    EXPECT_EQ(paint(32, 24), blue);
    EXPECT_EQ(paint(32, 30), red);
    EXPECT_EQ(paint(5, 24), nothing);

    canvas->setMaskImageName("");
    // After this the red is gone, but the stroke still stops at the edge of the circle: the mask
    // that was taken off applies again.
    canvas->restorePreviousPaintImage();
    seconds(0.4);
    stroke(blue, {0, 24}, {64, 24});
    EXPECT_EQ(paint(5, 24), nothing);
    EXPECT_EQ(paint(32, 30), nothing);
}

TEST_F(PaintCanvas, thePaintingOutlastsTheGraphicsMemoryAndAFile) {
    canvas->fillColorFrom({1, 1}, red);
    stroke(blue, {10, 40}, {20, 40});
    Director::get().graphicsLost();
    // This stroke is painted after the loss, so it must be added to the earlier painting and not
    // to an empty one.
    stroke(blue, {50, 10}, {50, 10});
    ASSERT_TRUE(canvas->saveCanvasToFile(folders / "documents/canvas.png"));
    // The first round looks at the canvas itself, the second at what came back from the file.
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(seen(15, 40), blue);
        EXPECT_EQ(seen(50, 10), blue);
        // The stroke lies at y 40 of 48. A painting that came back upside down would have it near
        // y 8, where red is expected.
        EXPECT_EQ(seen(15, 8), red);
        canvas->resetPainting(false);
        EXPECT_EQ(seen(15, 40), Color4{});
        canvas->restoreCanvasFromFile(folders / "documents/canvas.png");
    }
}

TEST_F(PaintCanvas, aBackgroundPictureShinesThroughTheTexture) {
    Image photo(64, 48);
    // Rows of the photo count from the top: 37 is y 10 and 23 is y 24.
    photo.setPixel(10, 37, blue), photo.setPixel(32, 23, blue);
    canvas->setBackgroundImage(photo);
    canvas->setTextureWithFileName(round("paper.png", 64, 48, [](float r) { return r < 5 ? 1.f : 0.f; }));
    EXPECT_EQ(seen(10, 10), blue);
    canvas->fillColorFrom({1, 1}, {255, 255, 255, 255});  // over a picture, its own colour paints
    Director::get().graphicsLost();
    // The texture is opaque only within 5 pixels of the middle. After the fill the photo still
    // shows there, but no longer at (10, 10), where the texture is clear.
    EXPECT_EQ(seen(10, 10), Color4{});
    EXPECT_EQ(seen(32, 24), blue);
}

TEST_F(PaintCanvas, aSoftBrushKeepsItsColourHoweverOftenItsStampsOverlap) {
    for (const Blend alpha : {Blend{}, Blend{770, 1}}) {
        RenderTexture* paper = RenderTexture::create(64, 48);
        BrushSprite* brush =
            BrushSprite::create(round("soft.png", 16, 16, [](float r) { return 1 - r / 8; }));
        brush->setAlphaBlend(alpha.source, alpha.destination);
        KeptPixels& kept = KeptPixels::of(*paper);
        for (const Color3 color : {Color3{0, 0, 255}, Color3{255, 128, 0}}) {
            brush->setColor(color);
            // The blue line starts at y 40 and the orange one at y 24, and both end at (54, 24).
            // There the orange has to cover the blue completely.
            const Point from{10, color.b ? 40.f : 24.f}, to{54, 24};
            for (int i = 0; i < 8; ++i) kept.paint([&] { return brush->drawLine(from, to, kept.all()); });
        }
        // The copy in memory has to match the texture byte for byte, since it is what the other
        // checks read.
        EXPECT_TRUE(kept.pixels().bytes() == paper->readPixels(kept.all()));
        // The last point is 7 pixels off the line, where the brush of radius 8 is almost clear.
        // After eight passes it has become dense, but its colour must not have darkened or mixed
        // with the blue.
        for (const auto& [x, y] : {std::pair{54, 24}, {15, 24}, {15, 17}}) {
            const Color4 pixel = kept.pixels().pixel(x, y);
            EXPECT_GT(pixel.a, 100);
            EXPECT_GE(pixel.r, 250);
            EXPECT_NEAR(pixel.g, 128, 6);
            EXPECT_LE(pixel.b, 5);
        }
        EXPECT_EQ(kept.pixels().pixel(10, 40), blue);
        EXPECT_EQ(kept.pixels().pixel(15, 17).a == 255, alpha.destination == 1);
    }
}

TEST(FloodFill, reachesEachPixelOnceAndCornersOnlyWhenAsked) {
    const auto filled = [](Neighbours neighbours) {
        std::string pixels =
            "..#..."
            ".#..#."
            "#.###."
            "......";
        // The callback marks each pixel it is asked about and returns whether the fill goes on
        // from there. A wall turns into +, and a second visit to any pixel would leave a ! in the
        // result.
        floodFill({0, 0, 6, 4}, 0, 3, neighbours, [&](int x, int y) {
            char& pixel = pixels.at(6 * y + x);
            pixel = pixel == '.' ? 'o' : pixel == '#' ? '+' : '!';
            return pixel == 'o';
        });
        return pixels;
    };
    // The three walls at the upper left touch only at their corners. By the sides, the three
    // pixels behind them stay dots; with corners, the fill slips through from (1, 2) to (0, 1).
    EXPECT_EQ(filled(Neighbours::sides), "..+ooo.+oo+o+o+++ooooooo");
    EXPECT_EQ(filled(Neighbours::sidesAndCorners), "oo+oooo+oo+o+o+++ooooooo");
}

TEST_F(PaintCanvas, aPictureIsFittedIntoASizeOrCoversIt) {
    const Image wide = Image::fromFile(round("wide.png", 40, 20, [](float) { return 1.f; }));
    const auto covered = [&](Size size, bool fit, int margin) {
        const Image scaled = ImageUtils::scaleImageToTargetSize(wide, size, fit, margin);
        EXPECT_EQ(scaled.width(), size.width);
        // Cutting off the clear border leaves the size that the picture itself was scaled to.
        const Image opaque = ImageUtils::cropImage(scaled);
        return std::pair{opaque.width(), opaque.height()};
    };
    EXPECT_EQ(covered({20, 20}, true, 0), std::pair(20, 10));
    // A margin of 5 on each side leaves 20 x 20, into which 40 x 20 fits as 20 x 10.
    EXPECT_EQ(covered({30, 30}, true, 5), std::pair(20, 10));
    EXPECT_EQ(covered({30, 30}, false, 0), std::pair(30, 30));
    // A picture that already has the target size stays as it is, and the margin is not applied.
    EXPECT_EQ(covered({40, 20}, true, 5), std::pair(40, 20));
}

TEST_F(PaintCanvas, aTouchFindsTheItemThatWasUsedLast) {
    struct Item : StickerItem {
        Sprite* sprite = Sprite::create();
        Item() { addChild(sprite); }
        Sprite* getSprite() const override { return sprite; }
        // Each item says yes to each touch, so the order alone decides which one is found.
        bool isItemTouched(const Touch&) const override { return true; }
    };
    StickerEngine* engine = add(StickerEngine::create(false));
    const auto first = make<Item>(), second = make<Item>();
    const auto touch = make<Touch>(1, Point{});
    engine->addItem(first.get());
    engine->addItem(second.get());
    EXPECT_EQ(engine->animationTouched(*touch), second.get());
    engine->setCurrentAnimation(first.get());
    EXPECT_EQ(engine->animationTouched(*touch), first.get());
    // A removed item can't be touched from now on, but it stays in the list until its way out has
    // ended, which the 0.6 seconds below allow for.
    engine->removeAnimationItemFromScene(first.get());
    EXPECT_EQ(engine->animationTouched(*touch), second.get());
    EXPECT_EQ(engine->stickers().size(), 2u);
    seconds(0.6);
    EXPECT_EQ(engine->stickers().size(), 1u);
    engine->resetPainting();
    EXPECT_FALSE(engine->isItemInScene(second.get()));
}

}  // namespace
