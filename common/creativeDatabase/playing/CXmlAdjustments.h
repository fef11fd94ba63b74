#pragma once

class QzScenes;

// Rewrites the book for the way in which a child wants to read it.
namespace CXmlAdjustments {

// The mode is the type of the action that asks for it: "readAuto", "readItToMe" or "readMyself". It takes
// back what the choice before it wrote. Pages that are still to be read stay as they are.
void adjustReadAlongMode(QzScenes& book, int mode);

}  // namespace CXmlAdjustments
