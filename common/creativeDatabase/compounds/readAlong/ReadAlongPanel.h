#pragma once

#include "CCompundsFactory.h"

class IGraphicsInfoInterface;

// A "readAlongLayer" holds lines of text and a frame, the book's "qzReadAlongWhiteBox". The lines are laid
// out from the frame's upper edge, the frame is fitted around them, and the panel gets its buttons: play and
// stop, open and close, record. A layer without a frame is left alone; false when the frame can't be shown.
bool buildReadAlongPanel(const CompoundPlace& place, IGraphicsInfoInterface& graphics);

// Panels were laid out in a window of another size. The parts of each keep together, and inside the window.
void fitReadAlongPanels(QzScenes& book, IGraphicsInfoInterface& graphics, stage::Size before);

// What its author forgot, a message each. The player complains of it when it shows such a page.
std::vector<std::string> faultsOfReadAlong(const QzScenes& book);

// The book is read aloud, and its pages wait to be turned, until the child chooses otherwise.
void resetReadingMode(const QzScenes& book);

// For a layer that has just got its nodes on a new page: it shows the reading mode, and is closed if the
// child closed that of the page before.
void readAlongAdjustment(const QzScenes& book, QzLayer& layer);
