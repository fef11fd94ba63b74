/*
 * Moves, removes, creates and draws the particles of one node. On the stage the scheduler calls
 * update, which moves the living ones, drops those whose time is over and then lets emit add new
 * ones from born. Each particle gets its random values at birth and changes by fixed rates from
 * then on. Its position is relative to the node, together with the place where the node was at its
 * birth; draw joins the two.
 */
#include "ParticleSystem.h"

#include <algorithm>
#include <cmath>

#include "Director.h"
#include "Journal.h"
#include "Random.h"
#include "Renderer.h"
#include "Scheduler.h"

namespace stage {

namespace {
constexpr float radians = static_cast<float>(M_PI / 180);

float draw(ParticleSettings::Varying setting) {
    return setting.value + Random::effects().spread(setting.variance);
}

// Each part varies by itself and is kept from 0 to 1, so the fading between start and end begins
// and finishes at real colours.
Color4F draw(const ParticleSettings::VaryingColor& setting) {
    const auto part = [](float value, float variance) {
        return std::clamp(value + Random::effects().spread(variance), 0.f, 1.f);
    };
    const auto& [value, variance] = setting;
    return {part(value.r, variance.r), part(value.g, variance.g), part(value.b, variance.b),
            part(value.a, variance.a)};
}

uint8_t byte(float part) { return static_cast<uint8_t>(std::lround(255 * std::clamp(part, 0.f, 1.f))); }
}  // namespace

// A count above the limit is cut and logged, not refused.
bool ParticleSystem::init(int count, bool running) {
    constexpr int most = 20'000;
    if (count > most) log(6, "QZ", "%d particles are too many: %d are shown", count, most);
    totalCount = std::min(count, most);
    m_active = running;
    return init();
}

// Zero time played gives a system with a duration its full time again.
void ParticleSystem::reset() {
    m_particles.clear();
    m_active = true;
    m_played = m_due = 0;
}

void ParticleSystem::onEnterStage() {
    Node::onEnterStage();
    // Hands the node's pause state over, so a system that enters while paused doesn't start to
    // run.
    Director::get().scheduler().scheduleUpdate(this, 0, paused());
}

void ParticleSystem::onLeaveStage() {
    Director::get().scheduler().unscheduleUpdate(this);
    Node::onLeaveStage();
}

// Leads from the node's own coordinates into those in which a place of birth stays fixed. born
// stores the node's origin through it and draw comes back through its inverse. For grouped
// particles both change nothing, so they move with the node.
Affine ParticleSystem::space() const {
    return positionType == free ? nodeToWorld() : positionType == relative ? nodeToParent() : Affine();
}

void ParticleSystem::update(float seconds) {
    // New particles come after the moving, so each is drawn once where it was born before it
    // flies.
    for (Particle& particle : m_particles) move(particle, seconds);
    std::erase_if(m_particles, [](const Particle& particle) { return !(particle.left > 0); });
    if (m_active) emit(seconds);
    // Time must have been played, so a system created with running = false isn't taken for a
    // finished one.
    const bool finished = !m_active && m_played > 0 && m_particles.empty();
    if (finished && removeWhenFinished) removeFromParent();
}

void ParticleSystem::emit(float seconds) {
    // Cuts the last frame to what is left of the duration: with 0.09 of 0.1 seconds played, a
    // frame of 0.016 counts as 0.01, and no more particles come than the rate allows.
    if (duration >= 0) seconds = std::min(seconds, duration - m_played);
    m_played += seconds;
    m_active = duration < 0 || m_played < duration;
    const size_t most = std::max(totalCount, 0);
    // With no rate set, as many come as die on average: 80 particles that live 1.6 seconds make 50
    // a second.
    const float rate = emissionRate > 0 ? emissionRate : static_cast<float>(most) / life.value;
    // The inner min keeps the unsigned difference from wrapping when totalCount was lowered below
    // the number that fly.
    const size_t room = most - std::min(most, m_particles.size());
    // Fractions wait for the next frame: 50 a second at 60 frames leave 0.83 after the first. What
    // is due never exceeds the room, so a full system saves up no burst for later.
    m_due = std::max(0.f, std::min(static_cast<float>(room), m_due + rate * seconds));
    // A little below 1, so that rounding in the sum doesn't delay a particle by a frame. One born
    // with no life left uses up its turn but isn't kept.
    for (; m_due > 0.999f; --m_due)
        if (const Particle particle = born(); particle.left > 0) m_particles.push_back(particle);
}

ParticleSystem::Particle ParticleSystem::born() const {
    Particle p{};
    // The member draw hides the free functions of that name, hence stage:: here and below.
    p.left = stage::draw(life);
    p.birth = space() * Point();
    p.position = sourcePosition +
                 Point{Random::effects().spread(positionVar.x), Random::effects().spread(positionVar.y)};
    const float way = stage::draw(angle) * radians;
    p.velocity = Point{std::cos(way), std::sin(way)} * stage::draw(speed);
    p.radial = stage::draw(radialAccel);
    p.tangential = stage::draw(tangentialAccel);
    p.size = std::max(stage::draw(startSize), 0.f);
    // A steady change that arrives at the end value when the life is over: from 24 to 6 in 1.5
    // seconds is −12 a second. Size and turn must be drawn before their rates.
    p.growth = (std::max(stage::draw(endSize), 0.f) - p.size) / p.left;
    p.turn = stage::draw(startSpin);
    p.spin = (stage::draw(endSpin) - p.turn) / p.left;
    const Color4F end = stage::draw(endColor);
    p.color = stage::draw(startColor);
    p.fading = {(end.r - p.color.r) / p.left, (end.g - p.color.g) / p.left, (end.b - p.color.b) / p.left,
                (end.a - p.color.a) / p.left};
    return p;
}

void ParticleSystem::move(Particle& p, float seconds) const {
    const Point way = p.position - sourcePosition;
    const float distance = way.length();
    // At the source itself there is no direction, and zero avoids a division by zero. `around` is
    // `outwards` turned a quarter counter-clockwise: (1, 0) gives (0, 1).
    const Point outwards = distance > 0 ? way / distance : Point(), around{-outwards.y, outwards.x};
    p.velocity += (gravity + outwards * p.radial + around * p.tangential) * seconds;
    p.position += p.velocity * seconds;
    p.size += p.growth * seconds;
    p.turn += p.spin * seconds;
    p.color = {p.color.r + p.fading.r * seconds, p.color.g + p.fading.g * seconds,
               p.color.b + p.fading.b * seconds, p.color.a + p.fading.a * seconds};
    p.left -= seconds;
}

void ParticleSystem::draw(Renderer& renderer, const Affine& transform, unsigned) {
    if (!texture) return;
    const float shown = static_cast<float>(shownOpacity()) / 255;
    const Affine fromBirth = space().inverted();
    for (const Particle& p : m_particles) {
        const float alpha = std::clamp(p.color.a, 0.f, 1.f) * shown;
        // Colours are multiplied by alpha before they go to the renderer: red 0.5 at alpha 0.5
        // becomes 64 of 255.
        const Color4 tint{byte(p.color.r * alpha), byte(p.color.g * alpha), byte(p.color.b * alpha),
                          byte(alpha)};
        // Turns the birthplace into the node's present coordinates. If the node has moved 10 to
        // the right since, a free particle gets −10 added and so stays where it was on the screen.
        const Point middle = transform * (fromBirth * p.birth + p.position);
        // Half the width as a vector. The minus makes positive angles turn clockwise, since y
        // points up.
        const Point side = Point{std::cos(p.turn * radians), -std::sin(p.turn * radians)} * (p.size / 2);
        // Directions take just the turning and scaling of the transform, not its shift. `up` is
        // `side` turned a quarter counter-clockwise and sent through the same.
        const Point right{transform.a * side.x + transform.c * side.y,
                          transform.b * side.x + transform.d * side.y};
        const Point up{transform.c * side.x - transform.a * side.y,
                       transform.d * side.x - transform.b * side.y};
        const auto corner = [&](Point at, float u, float v) -> Vertex { return {at.x, at.y, 0, u, v, tint}; };
        renderer.quad(texture.get(), blend.valid() ? blend : Blend(),
                      {corner(middle - right - up, 0, 1), corner(middle + right - up, 1, 1),
                       corner(middle - right + up, 0, 0), corner(middle + right + up, 1, 0)},
                      globalZ());
    }
}

}  // namespace stage
