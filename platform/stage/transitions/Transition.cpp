/*
 * Measures the time of a change of scene and ends it once. `step` adds up seconds until the
 * duration is reached, effects read them as `progress`, and `finish` lets the old scene go before
 * the new one is told.
 */
#include "Transition.h"

#include <algorithm>

#include "Clock.h"
#include "Scene.h"

namespace stage {

Transition::~Transition() = default;

void Transition::init(double seconds, Scene* incoming) {
    m_seconds = std::max(0.0, seconds);
    m_incoming = incoming;
}

Scene* Transition::incoming() const { return m_incoming.get(); }
Scene* Transition::outgoing() const { return m_outgoing.get(); }

float Transition::progress() const {
    return m_finished || m_seconds <= 0 ? 1 : static_cast<float>(std::min(1.0, m_elapsed / m_seconds));
}

void Transition::step(double seconds) {
    m_elapsed += seconds;
    if (reached(m_elapsed, m_seconds)) finish();
}

void Transition::finish() {
    if (m_finished) return;
    // Set before the scenes are called, so that a call of `finish` from their handlers returns at
    // once.
    m_finished = true;
    if (const Ptr<Scene> outgoing = std::exchange(m_outgoing, nullptr)) {
        outgoing->onLeaveStage();
        outgoing->cleanup();
        releaseLater(outgoing);
    }
    m_incoming->onEntryFinished();
}

void Transition::draw(Renderer& renderer) {
    Scene* const below = incomingOnTop() ? outgoing() : incoming();
    Scene* const above = incomingOnTop() ? incoming() : outgoing();
    if (below) below->visit(renderer, {}, 0);
    if (above) above->visit(renderer, {}, 0);
}

}  // namespace stage
