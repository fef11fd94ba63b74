/*
 * Builds the short animations of the paint game: rockets that burst, paint drops that fall on a
 * point, sparks and blinking eyes. Each is a node with its actions attached. Rockets are added to
 * their parent here, while the other nodes are returned for the caller to add. Apart from the
 * eyes, they take themselves away when they are done. A rocket and its exhaust are two nodes that
 * fly the same curve, and the rocket's last step puts a burst in its place.
 */
#include "PaintEffects.h"

#include "Actions.h"
#include "CMService.h"
#include "Director.h"
#include "GameHelpers.h"
#include "OwnPictures.h"
#include "PaintResources.h"
#include "ParticleSystem.h"
#include "Random.h"
#include "TextureCache.h"
#include "qzLog.h"

using namespace stage;

namespace {

// Used for the flight and for the exhaust's duration, so that the exhaust is sent out for just as
// long as the rocket flies.
constexpr float flightSeconds = 2;

Texture* fireTexture() { return Director::get().textures().add(tinsora::file("fire.png")); }

// The presets below fill the fields by position, so a field added or moved here shifts the meaning
// of their numbers.
struct ParticlePreset {
    using Varying = ParticleSettings::Varying;
    float duration;
    Point positionVar, gravity;
    Varying speed, life, angle, startSize;
    float spin;
    Color4F startColor, startColorVar, endColor, endColorVar;  // from 0 to 255
    bool isAdditive;

    ParticleSystem* create(Point position) const {
        ParticleSystem* sparks = ParticleSystem::create();
        sparks->texture = fireTexture();
        sparks->duration = duration;
        // Spreads the whole count over the duration: 100 particles in 0.2 seconds make 500 a
        // second. The duration must not be 0.
        sparks->emissionRate = float(sparks->totalCount) / duration;
        sparks->positionVar = positionVar;
        sparks->gravity = gravity;
        sparks->speed = speed;
        sparks->life = life;
        sparks->angle = angle;
        sparks->startSize = startSize;
        sparks->endSize = {};
        sparks->startSpin = {-spin};
        sparks->endSpin = {spin};
        sparks->setStartColor255(startColor);
        sparks->setStartColorVar255(startColorVar);
        sparks->setEndColor255(endColor);
        sparks->setEndColorVar255(endColorVar);
        sparks->setAdditive(isAdditive);
        // Callers can add the node and forget it.
        sparks->removeWhenFinished = true;
        sparks->setScale(ownPictureScale());
        sparks->setPosition(position);
        return sparks;
    }
};

// clang-format off
constexpr ParticlePreset
    ParticlePresetFirework{0.2f, {}, {40, -200}, {191, 111}, {0.1f, 3}, {0, 180}, {17, 30}, 3600,
                           {227, 142, 92, 255}, {50, 50, 50, 125}, {0, 0, 0, 214}, {0, 0, 0, 0}, false},
    ParticlePresetBlending{0.3f, {}, {}, {112, 390}, {0.6f, 0.33f}, {0, 360}, {31, 64}, 0,
                           {255, 117, 0, 125}, {0, 0, 0, 0}, {255, 117, 0, 0}, {0, 0, 0, 0}, false},
    ParticlePresetRocketThrust{flightSeconds, {7, 7}, {}, {248, 30}, {0.5f, 0.65f}, {270, 14}, {105, 12}, 0,
                               {79, 23, 0, 255}, {0, 0, 0, 0}, {10, 36, 46, 132}, {0, 10, 97, 0}, true};
// clang-format on

// It swings to the right, then to the left. Points count from the start.
struct Flight {
    Point end, swing;
    // The second control point mirrors the first in x and is twice as high: a swing of 100, 60
    // gives -100, 120. Each call makes a new action, since the rocket and its exhaust need one
    // each.
    Action* action() const { return BezierBy::create(flightSeconds, swing, {-swing.x, 2 * swing.y}, end); }
};

Flight flightToAnyHeight() {
    const int width = int(xPercentageToPoint(100));
    // In a window 600 points wide this lies between -100 and 199, and below a coin decides on the
    // sign. The 10 points added to the rise make even a draw of 0 go up a little.
    const int aside = Random::below(width / 2) - width / 6;
    const float rise = yPercentageToPoint(float(Random::below(85))) + 10;
    return {{float(Random::below(2) ? -aside : aside), rise}, {xPercentageToPoint(20), rise / 3}};
}

// From the middle of the lower edge.
Flight flightTo(Point target, const Node& rocket) {
    qzPrint("animationFireworks");
    // The end is counted from the start, and half the rocket's height is taken off so that its
    // middle arrives at the target. In a window 600 wide, a rocket 40 high with the target 400,
    // 500 gets the end 100, 480.
    const Point end = target - Point{xPercentageToPoint(50), rocket.boundingBox().height / 2};
    const int height = Random::below(int(end.y) / 3);
    return {end, {xPercentageToPoint(float(Random::below(40))), float(height)}};
}

void fireworksAnimationFinished(Node* rocket) {
    qzPrint("fireworksAnimationFinished");
    const ParticlePreset& burst = Random::below(2) ? ParticlePresetBlending : ParticlePresetFirework;
    // The burst needs the rocket's parent and position, so it has to be added before the rocket is
    // removed.
    rocket->parent()->addChild(burst.create(rocket->position()), 100);
    rocket->removeFromParent();
}

// Places the drop at its start and answers the way to the target. Each of the three ways takes the
// same time, which the waiting times in PaintingFingers::paintAt count on.
Action* arrivalOfDrop(Node& drop, Point target) {
    constexpr float seconds = 1.1f;
    const Point window = percentageToLocation({100, 100});
    drop.setPosition(target.x, window.y);
    switch (Random::below(3)) {
        case 0:
            return MoveTo::create(seconds, target);
        case 1:
            // Starts one window's width beyond either side: at a width of 600, from x 1200 or
            // -600. This replaces the start at the upper edge that was set above.
            drop.setPositionX(Random::below(2) ? 2 * window.x : -window.x);
            drop.setPositionY(getRandomFloatInRange(-window.y, window.y));
            return JumpTo::create(seconds, target, tinsora::partOfWidth(5.2083335f, 3.90625f), 30);
        default:
            // Four whole turns or two, so that the drop lands upright.
            return Together::create(RotateBy::create(seconds, Random::below(2) ? 1440 : 720),
                                    MoveTo::create(seconds, target));
    }
}

}  // namespace

void RocketAnimation::animationFireworks(const std::string& image, Node& parent, Point start,
                                         std::optional<Point> target, Color3 color,
                                         std::function<void(Point)> arrived) {
    Sprite* rocket = createOwnPicture(image);
    if (!rocket) rocket = Sprite::create();  // its exhaust is still seen
    rocket->setColor(color);
    rocket->setPosition(start);
    const Flight flight = target ? flightTo(*target, *rocket) : flightToAnyHeight();
    // The listener hears of the arrival in world coordinates, after the flight and before the
    // rocket shrinks and bursts. It is copied into the lambda because it runs long after this
    // function has returned.
    rocket->run(Sequence::create(flight.action(), Call::create([arrived](Node* node) {
                                     arrived(node->parentToWorld() * node->position());
                                 }),
                                 ScaleTo::create(0.1, 0), Call::create(fireworksAnimationFinished)));

    // Only x follows the start. The height is fixed, which suits rockets that set out from the
    // lower edge.
    Node* thrust = ParticlePresetRocketThrust.create({start.x + tinsora::partOfWidth(0.29296875f, 0.390625f),
                                                      -tinsora::partOfWidth(1.3020834f, 0.9765625f)});
    thrust->run(flight.action());
    const int z = target ? 100 : 5000;
    parent.addChild(thrust, z + 1);
    parent.addChild(rocket, z);
}

Node* MyAnimation::randomAnimationFallingDrop(Point target, const std::string& image, Color3 color) {
    Sprite* drop = createOwnPicture(image);
    if (!drop) return nullptr;
    drop->setColor(color);
    // The order sets the sounds: the colour is heard when the drop has shrunk away, about 0.08
    // seconds before paintAt's fill.
    drop->run(Sequence::create(Ease::create(arrivalOfDrop(*drop, target), Ease::backOut),
                               ScaleBy::create(0.3, 1.5f), Delay::create(0.2), ScaleBy::create(0.25, 0),
                               Call::create([] { tinsora::playUnmuted("painter/drop_color"); }),
                               RemoveSelf::create()));
    tinsora::playUnmuted("painter/drop_anim_" + std::to_string(Random::below(5)));
    return drop;
}

Node* MyAnimation::randomParticles(Point position, int count) {
    constexpr int kinds[]{6, 0, 9, 2, 3, 4, 10, 1, 5};  // all but smoke and snow
    if (count <= 0) return nullptr;
    ParticleSystem* sparks =
        ParticleSystem::preset(kinds[Random::below(std::size(kinds))], count, fireTexture());
    sparks->duration = 1;
    sparks->setScale(ownPictureScale());
    sparks->setPosition(position);
    // Sparks are sent out for one second, and the node stays for four, which leaves the last ones
    // three seconds to die away.
    sparks->run(Sequence::create(Delay::create(4), RemoveSelf::create()));
    return sparks;
}

// Every 1.8 seconds they may close for a moment.
Node* BlinkingEyes::create(const std::string& open, const std::string& closed) {
    Sprite* eyes = createOwnPicture(open);
    // Without the closed picture the eyes just stay open; without the open one the answer is null.
    if (!eyes || WUX::CMService::lookForFile(closed).empty()) return eyes;
    // The lambdas copy these pointers, so both textures last as long as the action. The eyes are
    // captured bare, because the action belongs to them and a strong reference would form a cycle.
    const Ptr<Texture> opened = eyes->texture(), shut = Director::get().textures().add(closed);
    // One round lasts 0.2 + 1.6 seconds, and a coin decides whether the eyes close in it. Opening
    // them afterwards is harmless when they had stayed open.
    eyes->run(RepeatForever::create(Sequence::create(
        Call::create([=] { eyes->setPicture((Random::below(2) ? shut : opened).get()); }), Delay::create(0.2),
        Call::create([=] { eyes->setPicture(opened.get()); }), Delay::create(1.6))));
    return eyes;
}
