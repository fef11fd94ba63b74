#include "Registrations.h"

#include "ActionStructs.h"
#include "StructFactories.h"

void registerEverything() {
    registerRecords();
    registerActionStructs();
}
