#pragma once

#include <array>
#include <string>

class QzColorObject;
class QzObject;
namespace stage {
class Node;
}

// What both ways of dressing up, the decks and the controller, do to the objects that show clothes.
namespace Garments {
std::string pathOf(const std::string& file);  // "" for one that is missing, which is logged
std::array<float, 3> colorOf(const QzColorObject& object, size_t index);  // percentages
bool hasColor(const QzObject& object, int index);                         // logs why not
void replaceSpriteColor(QzObject& object, int index);                     // at once, if it has that colour
void addParticles(stage::Node* node, const std::string& file, int z);     // at its middle
void takeSizeOf(const stage::Node& source, stage::Node& copy);            // by its scale
}  // namespace Garments
