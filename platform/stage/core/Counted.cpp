#include "Counted.h"

#include <vector>

namespace stage {

namespace {
std::vector<Counted*>& pool() {
    static auto* objects = new std::vector<Counted*>;  // outlives every static object that uses it
    return *objects;
}
}  // namespace

void Counted::retain() {
    if (m_owner) return m_owner->retain();
    ++m_count;
}

void Counted::release() {
    if (m_owner) return m_owner->release();
    if (--m_count > 0) return;
    markDead();  // nobody may reach a half-destroyed object through a weak handle
    delete this;
}

void Counted::autorelease() { pool().push_back(this); }

void Counted::drainPool() {
    // A destructor may pool more objects; they belong to the same moment.
    while (!pool().empty()) {
        std::vector<Counted*> objects;
        objects.swap(pool());
        for (Counted* object : objects) object->release();
        if (pool().empty()) {
            objects.clear();
            pool().swap(objects);  // keeps the memory for the next frame
            break;
        }
    }
}

}  // namespace stage
