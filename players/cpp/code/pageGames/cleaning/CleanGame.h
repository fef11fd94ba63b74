#pragma once

// Spots of dirt, and tools that the child drags over them. Content hears of "dirtProgress_ID_PERCENT",
// "dirtClean_ID" and "dirtGroupClean_TOOL_GROUP".
void registerCleanGame();
