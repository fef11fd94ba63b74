/*
 * Makes ready-made effects from a table of settings, for which the caller brings the count and the
 * picture. preset creates the system first, lays the chosen row over its settings and then puts
 * back or works out what a row can't know: the count, the rate of a short burst and the place in
 * the window.
 */
#include <iterator>

#include "Director.h"
#include "ParticleSystem.h"

namespace stage {

namespace {

// A variance of colour. Alpha is left out in the rows below, so particles of one effect differ in
// hue but not in how opaque they start or end.
constexpr Color4F by(float r, float g, float b, float a = 0) { return {r, g, b, a}; }

// The position in this table is the kind that callers pass, so a new row belongs at the end; one
// put in between would shift the later kinds and the two numbers for rain and snow in preset. What
// a row doesn't name keeps its default: without a duration the effect goes on for ever, and
// without a rate emit works one out from count and life. The fields have to stand in the order in
// which ParticleSettings declares them.
constexpr ParticleSettings kinds[] = {
    // explosion
    {.duration = 0.1f,
     .life = {1.4f, 0.6f},
     .speed = {125, 115},
     .angle = {90, 180},
     .gravity = {0, -70},
     .startSize = {24, 8},
     .endSize = {6, 2},
     .startColor = {{1, 0.8f, 0.35f, 1}, by(0, 0.2f, 0.3f)},
     .endColor = {{0.9f, 0.25f, 0.1f, 0}}},
    // fire
    {.life = {1.6f, 0.4f},
     .speed = {95, 25},
     .angle = {90, 8},
     .startSize = {54, 10},
     .endSize = {14, 6},
     .startColor = {{0.85f, 0.32f, 0.1f, 0.7f}, by(0.1f, 0.08f, 0)},
     .endColor = {{0.25f, 0.03f, 0, 0}},
     .positionVar = {26, 6},
     .blend = {770, 1}},
    // fireworks
    {.life = {2.4f, 0.5f},
     .speed = {250, 45},
     .angle = {90, 22},
     .gravity = {0, -120},
     .startSize = {10, 4},
     .endSize = {5, 2},
     .startColor = {{0.6f, 0.6f, 0.6f, 1}, by(0.4f, 0.4f, 0.4f)},
     .endColor = {{0.6f, 0.6f, 0.6f, 0}, by(0.4f, 0.4f, 0.4f)}},
    // flower
    {.life = {3, 0.5f},
     .speed = {90, 12},
     .angle = {90, 180},
     .radialAccel = {-55, 0},
     .tangentialAccel = {45, 10},
     .startSize = {26, 8},
     .endSize = {10, 4},
     .startColor = {{0.95f, 0.45f, 0.7f, 0.9f}, by(0.05f, 0.25f, 0.25f)},
     .endColor = {{1, 0.85f, 0.4f, 0}},
     .blend = {770, 1}},
    // galaxy
    {.life = {5, 1},
     .speed = {50, 12},
     .angle = {90, 180},
     .radialAccel = {-38, 8},
     .tangentialAccel = {40, 6},
     .startSize = {26, 10},
     .endSize = {8, 4},
     .startColor = {{0.3f, 0.4f, 0.95f, 0.8f}, by(0.2f, 0.2f, 0.05f)},
     .endColor = {{0.55f, 0.3f, 0.8f, 0}},
     .blend = {770, 1}},
    // meteor
    {.life = {1.6f, 0.6f},
     .speed = {120, 30},
     .angle = {35, 7},
     .gravity = {30, 10},
     .startSize = {48, 10},
     .endSize = {6, 4},
     .startColor = {{0.95f, 0.6f, 0.25f, 0.35f}, by(0.05f, 0.1f, 0.1f)},
     .endColor = {{0.3f, 0.15f, 0.6f, 0}},
     .positionVar = {4, 4},
     .blend = {770, 1}},
    // rain
    {.life = {1.7f, 0.2f},
     .speed = {560, 60},
     .angle = {-95, 2},
     .startSize = {9, 3},
     .endSize = {9, 3},
     .startColor = {{0.7f, 0.8f, 1, 0.65f}},
     .endColor = {{0.7f, 0.8f, 1, 0.45f}}},
    // smoke
    {.life = {3.6f, 0.8f},
     .speed = {42, 12},
     .angle = {90, 9},
     .startSize = {30, 8},
     .endSize = {92, 20},
     .startSpin = {0, 90},
     .endSpin = {0, 180},
     .startColor = {{0.62f, 0.62f, 0.64f, 0.5f}, by(0.08f, 0.08f, 0.08f)},
     .endColor = {{0.78f, 0.78f, 0.8f, 0}},
     .positionVar = {14, 0}},
    // snow
    {.life = {13, 3},
     .speed = {62, 18},
     .angle = {-90, 14},
     .tangentialAccel = {0, 3},
     .startSize = {12, 6},
     .endSize = {12, 6},
     .startSpin = {0, 180},
     .endSpin = {0, 360},
     .startColor = {{1, 1, 1, 0.95f}},
     .endColor = {{1, 1, 1, 0.7f}}},
    // spiral
    {.life = {6, 0},
     .speed = {74, 0},
     .radialAccel = {-26, 0},
     .tangentialAccel = {40, 0},
     .startSize = {12, 3},
     .endSize = {30, 6},
     .startColor = {{0.4f, 0.85f, 0.75f, 1}, by(0.2f, 0.1f, 0.2f)},
     .endColor = {{0.55f, 0.45f, 0.95f, 0}}},
    // sun
    {.life = {1, 0.4f},
     .speed = {22, 6},
     .angle = {90, 180},
     .startSize = {80, 16},
     .endSize = {56, 16},
     .startColor = {{0.8f, 0.42f, 0.1f, 0.35f}, by(0.1f, 0.1f, 0.05f)},
     .endColor = {{0.5f, 0.12f, 0, 0}},
     .blend = {770, 1}},
};

}  // namespace

ParticleSystem* ParticleSystem::preset(int kind, int count, Texture* texture, bool running) {
    constexpr int rain = 6, snow = 8;
    // The 11 rows are kinds 0 to 10; −1 and 11 give null before anything is created.
    if (kind < 0 || kind >= static_cast<int>(std::size(kinds))) return nullptr;
    ParticleSystem* system = create(count, running);
    // For 30000 asked, init has left 20000 here.
    count = system->totalCount;  // which has a limit
    // Copies the settings alone and leaves the node and its particles as they are. The row brings
    // the default totalCount of 250 and no place, so count and position have to be set after this
    // line.
    static_cast<ParticleSettings&>(*system) = kinds[kind];
    system->totalCount = count;
    system->texture = texture;
    // Spreads the whole count over the duration. An explosion of 80 lasts 0.1 seconds and so gets
    // 800 a second; at the rate that emit works out from a life of 1.4 seconds, about 6 would come
    // before it ended.
    if (system->duration > 0) system->emissionRate = static_cast<float>(count) / system->duration;
    const Size window = Director::get().winSize();
    if (kind == rain || kind == snow) {
        system->setPosition(window.width / 2, window.height);
        // Lets the drops begin along the whole upper edge: in a window 480 wide, at 240 with up to
        // 240 to either side.
        system->positionVar.x = window.width / 2;
    } else {
        system->setPosition(window.width / 2, window.height / 2);
    }
    return system;
}

}  // namespace stage
