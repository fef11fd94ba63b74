#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Node.h"

// What flies, falls and blinks in the paint game. Pictures are resource names. All but the eyes remove
// themselves when they are over.

namespace RocketAnimation {
// A rocket flies for two seconds, to the target or to any height; `arrived` is told where, in the window.
void animationFireworks(const std::string& image, stage::Node& parent, stage::Point start,
                        std::optional<stage::Point> target, stage::Color3 color,
                        std::function<void(stage::Point)> arrived);
}  // namespace RocketAnimation

namespace MyAnimation {
// A drop of paint that falls, hops or spins to the target. Null when the picture is missing.
stage::Node* randomAnimationFallingDrop(stage::Point target, const std::string& image, stage::Color3 color);
// One of the engine's particle effects. Null without particles.
stage::Node* randomParticles(stage::Point position, int count);
}  // namespace MyAnimation

namespace BlinkingEyes {
// Null when the open eyes are missing; without the closed ones they never blink.
stage::Node* create(const std::string& open, const std::string& closed);
}  // namespace BlinkingEyes
