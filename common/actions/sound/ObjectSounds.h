#pragma once

#include <string>

#include "FindLayers.h"

void stopReadAlongSound(const InLayers& layers);
// Plays a file; the object, which may be null, knows the sound as its own.
void playSoundOf(QzObject* object, const std::string& file, float volume = 1, int repeat = 1);
