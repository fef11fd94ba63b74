/*
 * Draws pies and bars of given percentages into a grid of cells and judges them in one picture,
 * then runs actions on timers and reads the percentage back. The fixture's picture has a different
 * colour at each place, so a part uncovered from the wrong side shows.
 */
#include "ProgressTimer.h"

#include "Actions.h"
#include "Drawn.h"

using namespace stage;

namespace {

struct ProgressTimers : Drawn {
    // Red to the right, green upwards: every place of the picture is told from the others.
    static Sprite* picture16() {
        // Both colours stay within a byte: x = 15 gives 240, and y = 15 gives 255 - 240 = 15.
        Image image(16, 16);
        for (int y = 0; y < 16; ++y)
            for (int x = 0; x < 16; ++x)
                image.setPixel(x, y,
                               {static_cast<uint8_t>(x * 16), static_cast<uint8_t>(255 - y * 16), 128, 255});
        return Sprite::create(Texture::create(image));
    }
    // Cells are 16 points wide with rows counted downwards: column 3, row 2 has its centre at 56,
    // 8.
    ProgressTimer* put(int column, int row, float percentage) {
        ProgressTimer* timer = add(ProgressTimer::create(picture16()));
        timer->setPosition(static_cast<float>(column * 16 + 8), static_cast<float>(40 - row * 16));
        timer->setPercentage(percentage);
        return timer;
    }
};

TEST_F(ProgressTimers, uncoverTheirPicture) {
    constexpr struct {
        Point midpoint, rate;
    } bars[] = {{{0, 0}, {1, 0}}, {{1, 0}, {1, 0}}, {{0, 0}, {0, 1}}, {{0, 1}, {0, 1}}};
    for (int i = 0; i < 4; ++i) {
        ProgressTimer* bar = put(i, 0, 25);
        bar->setType(ProgressTimer::Type::bar);
        bar->setMidpoint(bars[i].midpoint);
        bar->setBarChangeRate(bars[i].rate);
    }
    put(0, 1, 10);
    put(1, 1, 40)->setReverse(true);
    put(2, 1, 80);
    put(3, 1, 1000);
    put(0, 2, 0);
    ProgressTimer* fan = put(1, 2, 15);
    fan->setMidpoint({0, 0});
    ProgressTimer* wide = put(3, 2, 62.5f);  // 225 degrees
    wide->setContentSize({32, 12});
    frame();
    EXPECT_TRUE(looksLike("progress timers", picture()));
}

TEST_F(ProgressTimers, followTheirActions) {
    ProgressTimer* timer = put(0, 0, 20);
    // The first action goes from 20 to 40 and so stands near 30 halfway. The second starts at its
    // own 90, not at 40, and its goal of 130 ends at 100.
    timer->run(Sequence::create(ProgressTo::create(0.2, 40), ProgressFromTo::create(0.2, 90, 130)));
    seconds(0.1);
    EXPECT_NEAR(timer->percentage(), 30, 2);
    seconds(0.1);
    frame();
    EXPECT_NEAR(timer->percentage(), 90, 3);  // the second has taken over
    seconds(0.2);
    EXPECT_EQ(timer->percentage(), 100);

    ProgressTimer* withoutPicture = add(ProgressTimer::create(nullptr));
    // Without a duration the goal is reached within two frames, and the percentage is kept even
    // with no picture to uncover.
    withoutPicture->run(ProgressTo::create(0, 50));
    add(Node::create())->run(ProgressTo::create(0, 50));  // no timer: nothing happens
    frames(2);
    EXPECT_EQ(withoutPicture->percentage(), 50);
}

}  // namespace
