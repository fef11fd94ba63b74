#pragma once

// Files the records of special object types with the factory of objects.
void registerObjectStructs();
