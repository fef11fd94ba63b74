#include "ColorLayer.h"
#include "Director.h"
#include "Drawn.h"
#include "PictureTransition.h"

using namespace stage;

namespace {

struct TransitionPictures : Drawn {
    // A page with a mark in its lower left corner.
    static Scene* page(Color4 color, Color4 mark) {
        Scene* scene = Scene::create();
        scene->addChild(ColorLayer::create(color));
        scene->addChild(ColorLayer::create(mark, 16, 16));
        return scene;
    }
};

TEST_F(TransitionPictures, showBothPages) {
    // All effects a quarter of the way, one below the other.
    constexpr int ids[] = {4, 7, 8, 9, 10, 15};
    Image all(64, 48 * static_cast<int>(std::size(ids)));
    int top = 0;
    for (const int id : ids) {
        Director::get().runScene(page({200, 0, 0, 255}, {255, 255, 0, 255}));
        frame();
        Director::get().replaceScene(createTransition(id, 0.2, page({0, 0, 200, 255}, {0, 255, 255, 255})));
        frames(4);
        const Image now = picture();
        for (int y = 0; y < now.height(); ++y)
            for (int x = 0; x < now.width(); ++x) all.setPixel(x, top + y, now.pixel(x, y));
        top += now.height();
        seconds(0.15);
    }
    EXPECT_TRUE(looksLike("transitions", all));
    EXPECT_EQ(createTransition(99, 1, Scene::create()), nullptr);
}

}  // namespace
