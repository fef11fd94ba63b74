#pragma once

// The record classes of the functions that objects offer to content, and of the action types that don't get
// theirs from the function that plays them. It comes before those functions: the first class of a type stays.
void registerActionStructs();
