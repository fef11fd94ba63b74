/*
 * Turns strong movements of the device and touches into volleys of rockets, and each arrival into
 * a fill of the canvas. Both inputs meet in fireVolley, which takes places in m_rocketsInFlight
 * and spreads the launches in time. fireRocket then picks a colour and starts the animation, whose
 * callback leads to fillOnBlast, where the place is given back. The hint stands apart: a layer
 * that runs its own timeline and is held by a weak pointer.
 */
#include "ShakeToPaintController.h"

#include <algorithm>
#include <cmath>

#include "Actions.h"
#include "GameHelpers.h"
#include "PaintEffects.h"
#include "PaintModel.h"
#include "QZSimpleAudioEngine.h"
#include "Random.h"
#include "qzLog.h"

using namespace stage;

// A shake lasts until the device is calm again, and counts only 1.1 seconds after the last one that did.
bool ShakeToPaintController::onAcceleration(const Acceleration& sample) {
    const bool isStrong = std::abs(sample.x) > 0.6 || std::abs(sample.y) > 1 || std::abs(sample.z) > 1.7;
    const auto now = static_cast<int64_t>(sample.time * 10);
    // The exchange comes first so that m_isShaking follows every sample. A shake counted at 5.05 s
    // is stored as 50: one that begins at 6.05 s gives 60 and is dropped for its whole length, one
    // at 6.15 s gives 61 and counts.
    if (std::exchange(m_isShaking, isStrong) || !isStrong || now - m_lastShake < 11) return false;
    m_lastShake = now;
    fireVolley(5, {});
    return true;
}

void ShakeToPaintController::touchDetected(Point target) {
    qzPrint("Touch in fireworks mode detected");
    fireVolley(3, target);
}

void ShakeToPaintController::fireVolley(int most, std::optional<Point> target) {
    constexpr int mostInFlight = 7;
    // With 6 rockets in flight one place is left; with 7 the count is 0 and nothing starts. Places
    // are taken before the launches, so that a second volley reckons with rockets still waiting.
    const int count = std::min(Random::below(most) + 1, mostInFlight - m_rocketsInFlight);
    m_rocketsInFlight += count;
    for (int i = 0; i < count; ++i) m_launches.after(0.2 * i, [this, target] { fireRocket(target); });
}

void ShakeToPaintController::fireRocket(std::optional<Point> target) {
    const Color4 color = paintModel().getRandomMagicColor();
    m_sounds.playEffect("painter/firework_shoot");
    // Launches can be delayed, and the view must still have a parent when they come.
    Node& sky = *m_view.parent();
    if (target) target = sky.toNode(*target);
    RocketAnimation::animationFireworks(paintModel().fireworksSpriteName(), sky,
                                        percentageToLocation({50, 3}), target, {color.r, color.g, color.b},
                                        [self = Weak(this), color](Point where) {
                                            if (self) self->fillOnBlast(where, color);
                                        });
}

void ShakeToPaintController::fillOnBlast(Point where, Color4 color) {
    WUPaintEngine& canvas = paintModel().getDefaultPaintEngine();
    canvas.fillColorFrom(canvas.convertToEnginePoint(where), color);
    m_sounds.playEffect("painter/firework_boom");
    // Only here does a place become free, so each rocket has to report its arrival once.
    --m_rocketsInFlight;
}

// --- The hint

void ShakeToPaintController::showShakeToPaintPopup() {
    struct Piece {
        const char* picture;
        Point from, shown, to;  // in percent
        float secondsToGo;
    };
    constexpr Piece pieces[]{
        {"hand_left", {0, 50}, {20, 50}, {-20, 50}, 0.3f},
        {"hand_right", {100, 50}, {65, 50}, {110, 50}, 0.3f},
        {"shake_to_paint", {30, 0}, {30, 50}, {30, 150}, 0.5f},
        {"fingers_left", {0, 50}, {20, 50}, {-20, 50}, 0.3f},
        {"fingers_right", {100, 50}, {65, 50}, {110, 50}, 0.3f},
    };
    if (m_hint && m_hint->parent()) return;
    Layer* hint = Layer::create();
    for (const Piece& piece : pieces) {
        Sprite* sprite = tinsora::sprite(std::string("painter/shakeToPaintPopup/") + piece.picture + ".png");
        sprite->setAnchor({0, 0.5f});
        sprite->setPosition(tinsora::place(piece.from));
        sprite->run(Sequence::create(MoveTo::create(0.5, tinsora::place(piece.shown)), Delay::create(1.6),
                                     MoveTo::create(piece.secondsToGo, tinsora::place(piece.to))));
        hint->addChild(sprite);
    }
    // The turns add up to 10 − 20 + 20 − 20 + 10 = 0 degrees and end after 2.1 s, just when the
    // pieces start to leave.
    hint->run(Sequence::create(Delay::create(0.5), RotateBy::create(0.2, 10), RotateBy::create(0.4, -20),
                               RotateBy::create(0.4, 20), RotateBy::create(0.4, -20),
                               RotateBy::create(0.2, 10)));
    auto* say = Call::create([self = Weak(this)] {
        if (self) self->m_hintSound = self->m_sounds.playEffect("painter/shake_to_paint");
    });
    // The layer goes after 0.9 + 1.6 = 2.5 s. The hands are out by 2.4 s, and the words, on their
    // way until 2.6 s, have reached 130 percent of the height.
    hint->run(Sequence::create(Delay::create(0.9), say, Delay::create(1.6), RemoveSelf::create()));
    m_view.addChild(hint);
    m_hint = hint;
}

void ShakeToPaintController::removeShakeToPaintPopup() {
    if (!m_hint) return;
    audio().stopEffect(m_hintSound);
    m_hint->removeFromParent();
}
