#pragma once

#include "CCompundsFactory.h"
#include "StructScanner.h"

class IGraphicsInfoInterface;

namespace CreativeStruct {

// The last load-time pass, which builds what has to be measured: the panels around texts that are read aloud,
// and the buttons of games. It runs once the window has the book's design size: over the book before its
// first page, and over each scene that is read on demand.
class ReadAlongScanner : public StructScanner {
public:
    explicit ReadAlongScanner(IGraphicsInfoInterface& graphics);

    // Called at start-up by folders that have something to build in this pass. The worker sees every object;
    // those of a shared layer once for each page, so it skips what it built before.
    using ObjectWorker = void (*)(QzObject&, const CompoundPlace&);
    static void addWorker(ObjectWorker worker);
};

}  // namespace CreativeStruct
