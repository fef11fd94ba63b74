#pragma once

#include "StructScanner.h"

class IGraphicsInfoInterface;

namespace CreativeStruct {

// The last load-time pass, which builds what has to be measured: the panels around texts that are read aloud,
// and what `PageWorkers` add to it. It runs once the window has the book's design size: over the book before
// its first page, and over each scene that is read on demand.
class ReadAlongScanner : public StructScanner {
public:
    explicit ReadAlongScanner(IGraphicsInfoInterface& graphics);
};

}  // namespace CreativeStruct
