#pragma once

// The record classes of all action types, and of the functions that objects offer to content.
void registerActionStructs();
