/*
 * Tells watchers that an object has died through a small shared mark, made at the first watch and
 * freed by whichever holder lets go last.
 */
#include "Weak.h"

namespace stage {

Watched::~Watched() {
    // The mark must say dead before the object lets go, since remaining watchers go on reading it.
    markDead();
    drop(m_watch);
}

Watched::Watch* Watched::watch() const {
    if (!m_watch) m_watch = new Watch{1, true};
    return m_watch;
}

void Watched::markDead() {
    if (m_watch) m_watch->alive = false;
}

void Watched::drop(Watch* watch) {
    if (watch && --watch->holders == 0) delete watch;
}

Life::Life(const Watched* object) : m_watch(object ? object->watch() : nullptr) {
    if (m_watch) ++m_watch->holders;
}

Life::Life(const Life& other) : m_watch(other.m_watch) {
    if (m_watch) ++m_watch->holders;
}

Life::~Life() { Watched::drop(m_watch); }

}  // namespace stage
