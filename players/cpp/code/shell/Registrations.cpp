#include "Registrations.h"

#include "StructFactories.h"

void registerEverything() { registerRecords(); }
