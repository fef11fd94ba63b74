/*
 * Declares the one function that turns an object's particle data into an engine node.
 */
#pragma once

#include "QzObject.h"

namespace stage {
class ParticleSystem;
}

// See IParticlesSystemProvider.
stage::ParticleSystem* buildParticles(const QzObject* object, const std::string& file, bool scaled);
