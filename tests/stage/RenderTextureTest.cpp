/*
 * Draws nodes into off-screen canvases and checks the pixels that come back. Nodes are visited by
 * hand between begin and end, without belonging to a scene, so the order of calls decides what
 * lies on top. The tests cover exact colours, nested canvases, changes made after a visit, reading
 * past the edge, lost graphics memory and blending with masks.
 */
#include "RenderTexture.h"

#include "ColorLayer.h"
#include "Director.h"
#include "Drawing.h"
#include "Drawn.h"

using namespace stage;

namespace {

struct RenderTextures : Drawn {
    // The caller holds the node, since it is not added to a parent. Its position is the lower left
    // corner of the square.
    static Ptr<Node> dot(Color4 color, float x, float y, float size = 8) {
        Ptr<Node> dot = ColorLayer::create(color, size, size);
        dot->setPosition(x, y);
        return dot;
    }
};

TEST_F(RenderTextures, giveBackEveryPixelUnchanged) {
    // Every colour under every opacity, as it comes back from the chip.
    Image image(256, 256);
    for (int alpha = 0; alpha < 256; ++alpha)
        for (int color = 0; color < 256; ++color) {
            const auto c = static_cast<uint8_t>(color);
            Color4 pixel{c, static_cast<uint8_t>(255 - c), 77, static_cast<uint8_t>(alpha)};
            // Going there and back loses colour at low opacity; at opacity 0 none is left. Doing
            // so beforehand puts this loss into the expected image too, so the comparison can be
            // exact.
            premultiply(&pixel.r, 1);
            unpremultiply(&pixel.r, 1);
            image.setPixel(color, alpha, pixel);
        }
    RenderTexture* canvas = RenderTexture::create(256, 256);
    Sprite* sprite = Sprite::create(Texture::create(image));
    sprite->setAnchor({0, 0});
    // On an empty canvas, replacing and blending over must give the same bytes.
    for (const Blend blend : {Blend{1, 0}, Blend{770, 771}}) {
        sprite->setBlend(blend);
        canvas->begin(0, 0, 0, 0);
        sprite->visit();
        canvas->end();
        EXPECT_TRUE(canvas->newImage().bytes() == image.bytes());
    }
}

TEST_F(RenderTextures, drawInCallOrderAndComeBackToWhatWasThere) {
    RenderTexture* outer = RenderTexture::create(32, 24);
    RenderTexture* inner = RenderTexture::create(16, 16);
    // The blue square is larger than the canvas and half transparent, so what was drawn before it
    // shines through.
    const auto red = dot({255, 0, 0, 255}, 0, 0), green = dot({0, 255, 0, 255}, 4, 4),
               blue = dot({0, 0, 255, 128}, 20, 12, 99);
    red->setGlobalZ(5);  // counts only on the screen
    outer->begin();
    gl::scissor({2, 2, 20, 99});
    red->visit();
    // Opened while the outer canvas is still being drawn into. After the inner one ends, drawing
    // goes on in the outer canvas with the clipping set there.
    inner->begin(1, 1, 1, 0.5f);
    green->visit();
    inner->end();
    red->setPosition(1, 1);  // was drawn where it stood
    green->visit();
    gl::noScissor();
    blue->visit();
    outer->end();
    outer->setPosition(40, 24);
    inner->setPosition(12, 24);
    inner->setAnchor({0, 0});  // makes no difference
    add(outer);
    add(inner);
    // Shows the outer canvas a second time, through an ordinary sprite that shares its texture.
    Sprite* turned = add(Sprite::create(outer->texture()));
    turned->setPosition(16, 40);
    turned->setScale(0.5f);
    frame();
    EXPECT_TRUE(looksLike("render textures", picture()));
}

TEST_F(RenderTextures, showTexturesAsTheyWereWhenDrawn) {
    RenderTexture* canvas = RenderTexture::create(12, 4);
    const uint8_t first[] = {255, 0, 0, 255, 0, 0, 255, 255}, second[] = {0, 255, 0, 255, 255, 255, 0, 255};
    // Two pixels stretched to 4 x 4 points make a change of smoothing visible.
    Sprite* sprite = Sprite::create(Texture::create(2, 1, first, false));
    sprite->setContentSize({4, 4});
    const auto draw = [&](float x) {
        sprite->setPosition(x, 2);
        sprite->visit();
    };
    canvas->begin();
    draw(2);
    // Comes after the first visit, so the square at 2 must stay smooth. In the same way the new
    // pixels may appear at 10 but not at 2 or 6.
    sprite->texture()->setSmooth(false);
    draw(6);
    sprite->texture()->update(second);
    draw(10);
    canvas->end();
    EXPECT_TRUE(looksLike("changed textures", canvas->newImage()));
}

TEST_F(RenderTextures, readFromTheBottomAndBeyondTheEdge) {
    RenderTexture* canvas = RenderTexture::create(4, 3);
    canvas->begin();
    dot({200, 100, 50, 128}, 3, 0, 1)->visit();
    canvas->end();
    // Covers columns 2 to 4 and rows -1 to 1, counted from the bottom. Column 4 and row -1 lie
    // outside the canvas and read as zeros.
    const std::vector<uint8_t> pixels = canvas->readPixels({2, -1, 3, 3});
    std::vector<uint8_t> expected(36);
    // 200 comes back as 199: at opacity 128 it is stored as 100, and 100 * 255 / 128 is 199.
    const uint8_t dotColor[] = {199, 100, 50, 128};
    // The dot at column 3, row 0 is in the second row and second column of the part read, hence
    // pixel 3 + 1.
    std::copy(dotColor, dotColor + 4, &expected[4 * (3 + 1)]);
    EXPECT_EQ(pixels, expected);
    // Images count rows from the top, so the bottom row of three is row 2.
    EXPECT_EQ(canvas->newImage().pixel(3, 2).a, 128);
    EXPECT_EQ(RenderTexture::create(0, 5), nullptr);
}

TEST_F(RenderTextures, canBeDrawnAnewAfterTheGraphicsMemoryWasLost) {
    RenderTexture* canvas = RenderTexture::create(4, 4);
    canvas->clear(1, 0, 0, 1);
    Director::get().graphicsLost();
    canvas->begin();
    dot({0, 255, 0, 255}, 0, 0, 2)->visit();
    canvas->end();
    EXPECT_EQ(canvas->newImage().pixel(0, 3), (Color4{0, 255, 0, 255}));
    // The red from before the loss is gone: what the new drawing leaves out is transparent.
    EXPECT_EQ(canvas->newImage().pixel(3, 0).a, 0);
}

TEST_F(RenderTextures, masksCutPicturesByTheirBlending) {
    const auto plain = [](Color4 color) {
        Image image(4, 4);
        for (int i = 0; i < 16; ++i) image.setPixel(i % 4, i / 4, color);
        return Sprite::create(Texture::create(image));
    };
    const Color4 picture{200, 100, 0, 255}, mask{255, 255, 255, 64};
    // The opacities follow from 255 and 64. The bite leaves 255 - 64 = 191. Cutting out also
    // subtracts the mask itself, 191 - 64 = 127. Two masks on each other give 64 + 64 * 191 / 255,
    // about 112.
    const struct {
        const char* what;
        Color4 first, second;
        Blend blend;
        gl::Equation equation;
        int alpha;
    } cases[] = {
        {"only within the mask", mask, picture, {772, 0}, gl::Equation::add, 64},
        {"a bite", picture, mask, {0, 771}, gl::Equation::add, 191},
        {"erased all around", picture, mask, {0, 770}, gl::Equation::add, 64},
        {"cut out", picture, mask, {772, 771}, gl::Equation::reverseSubtract, 127},
        {"thicker", mask, mask, {773, 1}, gl::Equation::add, 112},
    };
    for (const auto& each : cases) {
        RenderTexture* canvas = RenderTexture::create(4, 4);
        canvas->begin();
        Sprite* first = plain(each.first);
        first->setBlend({1, 0});
        first->visit();
        // Set between the two visits, so that it governs how the second picture meets the first.
        gl::blendEquation(each.equation);
        Sprite* second = plain(each.second);
        second->setBlend(each.blend);
        second->visit();
        canvas->end();
        EXPECT_NEAR(canvas->newImage().pixel(0, 3).a, each.alpha, 1) << each.what;
    }
}

}  // namespace
