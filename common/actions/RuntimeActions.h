#pragma once

// What all action types do, as far as the player knows them.
void registerRuntimeActions();
