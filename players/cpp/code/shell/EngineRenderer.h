#pragma once

// What the renderer of the device calls. It owns the window, and the frames.

// There is a surface of this size to draw on. The first one starts the player.
void nativeInit(int width, int height);
void closeBook();  // ends what the engine runs, too
