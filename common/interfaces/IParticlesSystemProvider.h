#pragma once

#include <string>

class QzObject;

namespace stage {
class Node;
}

class IParticlesSystemProvider {
public:
    virtual ~IParticlesSystemProvider() = default;

    // A stopped emitter as the object's particle record says, or null. `image` is what it emits when the
    // record names no particle file; `scaled` fits sizes to the object's scale.
    virtual stage::Node* produceParticleSystem(const QzObject* object, const std::string& image,
                                               bool scaled) = 0;
};
