/*
 * Builds a pond page, by day or by night, whose movements run as actions on its nodes, so that no
 * code here is needed per frame. showDemo fixes the design size and runs the day page. The sign on
 * a page calls turnPage, which builds the other page afresh with pond and brings it in by a
 * transition, so nothing is carried over from one page to the next.
 */
#include "Demo.h"

#include "Actions.h"
#include "Director.h"
#include "Label.h"
#include "Menu.h"
#include "PictureTransition.h"
#include "QZSimpleAudioEngine.h"
#include "Random.h"
#include "Scene.h"
#include "Sprite.h"
#include "SpriteMenuItem.h"
#include "View.h"

using namespace stage;

namespace {

constexpr Size page{1024, 768};
// The first two choose a kind of easing and of transition; the third tags the duckling's jump so
// that it can be found while it runs.
constexpr int sine = 8, throughBlack = 4, hop = 1;

Sprite* picture(const std::string& name, Color3 light = {}) {
    Sprite* sprite = Sprite::create("demo/" + name + ".png");
    // An empty sprite takes the place of a picture that can't be had, so callers needn't check for
    // null.
    if (!sprite) sprite = Sprite::create();
    sprite->setColor(light);
    return sprite;
}

// Returns the node with its own type, so that a call such as run can follow directly.
template <class T>
T* put(Node* parent, T* node, float x, float y) {
    node->setPosition(x, y);
    parent->addChild(node);
    return node;
}

// There and back for ever.
void sway(Node* node, Action* there, Action* back) {
    // Relative actions have to cancel out, as 90 and -90 do, or the node creeps away with each
    // round. FadeTo names its goal and can't drift.
    node->run(RepeatForever::create(Sequence::create(Ease::create(there, sine), Ease::create(back, sine))));
}

void putClouds(Node* sky) {
    for (const float x : {400.f, 620.f, 850.f}) {
        // Clouds further right hang lower and are larger: x 400 gives y 650 and scale 0.4, x 850
        // gives y 560 and scale 0.85.
        Sprite* cloud = put(sky, picture("cloud"), x, 730 - x / 5);
        cloud->setScale(x / 1000);
        sway(cloud, MoveBy::create(12, {90, 0}), MoveBy::create(12, {-90, 0}));
    }
}

void putStars(Node* sky) {
    const auto random = [](float from, float to) {
        return from + (to - from) * static_cast<float>(Random::real());
    };
    for (int i = 0; i < 24; ++i) {
        Sprite* star = put(sky, picture("star"), random(300, 1000), random(460, 750));
        star->setScale(random(0.2f, 0.6f));
        // Each star draws its own two durations, so they don't twinkle in step.
        sway(star, FadeTo::create(random(1, 3), 110), FadeTo::create(random(1, 3), 255));
    }
}

// Declared ahead because pond and turnPage need each other.
Scene* pond(bool day);

void turnPage(bool toDay) {
    qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine().playEffect("demo/plink.wav", 1, "-1");
    Director::get().replaceScene(createTransition(throughBlack, 1, pond(toDay)));
}

Scene* pond(bool day) {
    const Color3 light = day ? Color3{} : Color3{200, 205, 235};
    Scene* scene = Scene::create();
    put(scene, picture(day ? "day" : "night"), page.width / 2, page.height / 2);
    put(scene, picture(day ? "sun" : "moon"), 180, 610)
        ->run(RepeatForever::create(RotateBy::create(60, 360)));
    day ? putClouds(scene) : putStars(scene);

    Menu* menu = put(scene, Menu::create(), 0, 0);
    SpriteMenuItem* duckling =
        SpriteMenuItem::create(picture("duckling", light), nullptr, nullptr, [](MenuItem* it) {
            // A tap during a jump is ignored, so jumps don't pile up. The jump has no sideways
            // distance and leaves that to the swaying.
            if (!it->actionByTag(hop)) it->run(JumpBy::create(0.5, {}, 60), hop);
        });
    put(menu, duckling, 360, 250);
    sway(duckling, MoveBy::create(9, {300, 0}), MoveBy::create(9, {-300, 0}));
    // Starting at -3, the turn by 6 ends at 3, so the duckling rocks evenly about the upright.
    duckling->setRotation(-3);
    sway(duckling, RotateBy::create(1.5, 6), RotateBy::create(1.5, -6));

    const std::string sign = day ? "to-night" : "to-day";
    // Captures by value, since the sign is tapped long after this function has returned.
    put(menu,
        SpriteMenuItem::create(picture(sign), picture(sign, {190, 190, 190}), nullptr,
                               [=](MenuItem*) { turnPage(!day); }),
        930, 675);

    Sprite* reeds = put(scene, picture("reeds", light), page.width / 2, 130);
    sway(reeds, MoveBy::create(4, {8, 0}), MoveBy::create(4, {-8, 0}));

    const std::string greeting = day ? "Good morning, little duck!" : "Sleep well, little duck!";
    put(scene, Label::create(greeting, "MarkerFelt-Wide", 44), page.width / 2, 40);
    return scene;
}

}  // namespace

void showDemo() {
    Director& director = Director::get();
    director.view().setDesignResolution(page.width, page.height, View::Policy::exactFit);
    director.runScene(pond(true));
}
