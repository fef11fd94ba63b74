#pragma once

#include "Image.h"
#include "Run.h"

// A run that is drawn, without a window.
//
//     TEST_F(Balloons, areRound) {
//         add(Sprite::create("balloon.png"));
//         frame();
//         EXPECT_TRUE(looksLike("round balloon", picture()));
//     }
struct Drawn : Run {
    explicit Drawn(float width = 64, float height = 48);
    ~Drawn() override;

    stage::Image picture();  // of the last frame
};

// Compares with tests/pictures/NAME.png, where no channel may differ by more than the tolerance. After a
// failure the expected and actual picture and their difference lie in failed-pictures/ of the build folder.
//
// To make a new reference, run the test with MIROVEL_NEW_PICTURES=1 and look at what it wrote.
testing::AssertionResult looksLike(const std::string& name, const stage::Image& actual, int tolerance = 8);
