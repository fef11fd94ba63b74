/*
 * Places sprites with different settings on one screen and judges the picture, then looks at
 * single pixels of a stretched panel. The test textures have differently coloured parts, so that
 * flips, turns and cuts can be told apart.
 */
#include "Sprite.h"

#include "Director.h"
#include "Drawn.h"
#include "Renderer.h"

using namespace stage;

namespace {

struct Sprites : Drawn {
    // Red and green above blue and yellow, 8 x 8.
    static Texture* quarters() {
        // Image rows count from the top, so the rows below 4 are the upper half.
        Image image(8, 8);
        for (int y = 0; y < 8; ++y)
            for (int x = 0; x < 8; ++x)
                image.setPixel(x, y,
                               y < 4 ? (x < 4 ? Color4{255, 0, 0, 255} : Color4{0, 255, 0, 255})
                                     : (x < 4 ? Color4{0, 0, 255, 255} : Color4{255, 255, 0, 255}));
        return Texture::create(image);
    }
};

TEST_F(Sprites, standUprightWhereTheyArePut) {
    // One texture for all: colour, opacity, flips and turns must not split the nine visible
    // sprites into more than one draw call.
    Texture* texture = quarters();
    const auto put = [&](float x, float y) {
        Sprite* sprite = add(Sprite::create(texture));
        sprite->setPosition(x, y);
        return sprite;
    };
    put(8, 40);
    put(24, 40)->setFlipX(true);
    put(40, 40)->setFlipY(true);
    put(56, 40)->setRotation(90);
    // The negative factor mirrors the sprite. At 1.5 times its size it is 12 points wide, from 2
    // to 14, and stays clear of its neighbour.
    put(8, 24)->setScale(-1.5f, 1.5f);
    put(24, 24)->setTextureRect({0, 0, 4, 4});
    put(40, 24)->setOpacity(128);
    put(56, 24)->setColor({255, 128, 0});
    put(8, 8)->setContentSize({12, 4});
    put(24, 8)->setVisible(false);
    frame();
    EXPECT_TRUE(looksLike("sprites", picture()));
    EXPECT_EQ(Director::get().renderer().lastFrame().drawCalls, 1);
}

TEST_F(Sprites, keepTheirCornersWhenStretched) {
    Image image(8, 8);
    const Color4 red{255, 0, 0, 255}, white{255, 255, 255, 255};
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; ++x) image.setPixel(x, y, (x < 2 || x > 5) && (y < 2 || y > 5) ? red : white);
    Sprite* panel = add(Sprite::create(Texture::create(image)));
    panel->setPosition(32, 24);
    panel->setPixelSize(2);
    // Matches the red squares, which are two pixels wide and high in the image.
    panel->setCorner(2);
    panel->setContentSize({48, 24});
    frame();
    const Image seen = picture();  // the panel begins at 8, 12
    // The first two points lie just inside opposite corners, the other two halfway along the top
    // and left edges. Rows count from the top, and the panel fills rows 12 to 35.
    EXPECT_EQ(seen.pixel(9, 13), red);
    EXPECT_EQ(seen.pixel(54, 34), red);
    EXPECT_EQ(seen.pixel(32, 13), white);
    EXPECT_EQ(seen.pixel(9, 24), white);
}

}  // namespace
