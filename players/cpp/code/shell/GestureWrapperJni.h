#pragma once

// Gestures that the device itself recognises reach the same listeners as the engine's own.
void registerGestureWrapperJni();
