/*
 * Runs scene transitions and grid actions and compares what is seen on the way and afterwards. One
 * test collects snapshots of many effects in a single large picture. The others check that a bent
 * scene keeps its grid until it is stopped, and that a page turn cut short still leaves the new
 * scene visible and flat.
 */
#include <cmath>

#include "ActionManager.h"
#include "Composites.h"
#include "Director.h"
#include "Drawn.h"
#include "PageTurn.h"
#include "PictureTransition.h"
#include "Sprite.h"

using namespace stage;

namespace {

struct TransitionPictures : Drawn {
    // A page that tells its corners apart: brighter to the right, more green upwards.
    static Scene* page(uint8_t red, uint8_t blue) {
        Image image(64, 48);
        for (int y = 0; y < 48; ++y)
            for (int x = 0; x < 64; ++x) {
                // Squares of eight pixels alternate by 60. The largest value is 128 + 60 + 63 =
                // 251, so the colours below never exceed a byte.
                const int light = 128 + (x / 8 + y / 8) % 2 * 60 + x;
                image.setPixel(x, y,
                               {static_cast<uint8_t>(red * light / 255), static_cast<uint8_t>(200 - 4 * y),
                                static_cast<uint8_t>(blue * light / 255), 255});
            }
        Scene* scene = Scene::create();
        Sprite* sprite = Sprite::create(Texture::create(image));
        sprite->setAnchor({0, 0});
        scene->addChild(sprite);
        return scene;
    }
};

TEST_F(TransitionPictures, showBothPages) {
    // One effect below the other; from left to right on its way.
    constexpr int ids[] = {0, 1, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15};
    constexpr int shots = 4;
    // Four shots of 64 pixels side by side and one row of 48 for each effect.
    Image all(64 * shots, 48 * static_cast<int>(std::size(ids)));
    int top = 0;
    for (const int id : ids) {
        Director::get().runScene(page(255, 0));
        frame();
        Director::get().replaceScene(createTransition(id, 0.5, page(0, 255)));
        frame();
        for (int shot = 0; shot < shots; ++shot) {
            // The transition lasts 30 frames. After the one above, the shots fall on frames 7, 13,
            // 19 and 25, all before its end.
            frames(6);
            const Image now = picture();
            for (int y = 0; y < now.height(); ++y)
                for (int x = 0; x < now.width(); ++x) all.setPixel(64 * shot + x, top + y, now.pixel(x, y));
        }
        top += 48;
        // Twelve more frames carry the transition past its end before the next round sets a new
        // scene.
        seconds(0.2);
    }
    EXPECT_TRUE(looksLike("transitions", all));
    for (const int id : {2, 3, 99}) EXPECT_EQ(createTransition(id, 1, Scene::create()), nullptr);
}

// Lifts the right side to as many points as the progress says.
struct Lift : GridAction {
    void update(float progress) override {
        // Starts from the place at rest and not from the current one, so repeated updates do not
        // add up. A grid has one more line of corners than it has rows, hence the <=.
        for (int j = 0; j <= rows(); ++j) vertex(columns(), j).x = rest(columns(), j).x - 32 * progress;
        seen += std::to_string(std::lround(progress * 100)) + " ";
    }
    std::string seen;
};

TEST_F(TransitionPictures, aSceneStaysBentUntilItsGridStops) {
    Scene* bent = page(255, 0);
    Director::get().runScene(bent);
    frame();
    const Image flat = picture();
    // Held here because the test reads and updates the action after it has run.
    const auto lift = make<Lift>();
    lift->init(1, 1, 3. / 60);
    bent->run(ReverseTime::create(lift.get()));
    frames(3);
    // In the third frame the progress is a third, so the right edge is at 64 - 32 / 3, about 53.
    // Column 60 lies beyond it and is black.
    EXPECT_EQ(picture().pixel(60, 20), (Color4{0, 0, 0, 255}));
    frames(3);
    EXPECT_EQ(lift->seen, "100 67 33 0 ");
    lift->update(1);  // still what the scene is drawn on
    frame();
    EXPECT_EQ(picture().pixel(60, 20), (Color4{0, 0, 0, 255}));
    // Lets go of the grid; the scene must then look exactly as it did before it was bent.
    bent->run(StopGrid::create());
    frame();
    EXPECT_TRUE(picture().bytes() == flat.bytes());
}

TEST_F(TransitionPictures, aTurnedPageLiesFlatWhateverBecomesOfItsAction) {
    // Kept for both rounds, since replacing the scene would otherwise release it.
    const Ptr<Scene> incoming = page(0, 255);
    Director::get().replaceScene(incoming.get());
    frame();
    const Image flat = picture();
    for (const bool replaced : {false, true}) {
        Director::get().runScene(page(255, 0));
        frame();
        Director::get().replaceScene(createTransition(1, 0.5, incoming.get()));
        // A third of the turn is done, so the page is still curled when it is interrupted.
        frames(10);
        if (replaced)
            Director::get().replaceScene(createTransition(15, 0.5, page(255, 0)));  // ends the first at once
        else
            Director::get().actions().removeAll();
        // With its actions removed, the turn gets more than its half second and must end flat.
        // After a replacement one frame has to do, and the picture is not compared because the
        // next transition is already drawing.
        seconds(replaced ? 1. / 60 : 0.6);
        EXPECT_TRUE(incoming->visible());
        EXPECT_TRUE(replaced || picture().bytes() == flat.bytes());
        seconds(1);
    }
}

}  // namespace
