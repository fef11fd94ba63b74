#pragma once

#include <string>

class QzObject;

namespace stage {
class Node;
}

class IParticlesSystemProvider {
public:
    virtual ~IParticlesSystemProvider() = default;

    // A stopped emitter as the object's particle record says, or null. `file` is the picture that a built-in
    // kind emits; without an object or record it is a particle file. `scaled` fits it to the object's scale.
    virtual stage::Node* produceParticleSystem(const QzObject* object, const std::string& file,
                                               bool scaled) = 0;
};
