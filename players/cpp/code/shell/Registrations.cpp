#include "Registrations.h"

#include "ActionStructs.h"
#include "ObjectStructs.h"
#include "StructFactories.h"

void registerEverything() {
    registerRecords();
    registerActionStructs();
    registerObjectStructs();
}
