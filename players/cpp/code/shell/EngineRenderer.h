#pragma once

// What the renderer of the device calls. It owns the window, and the frames.

// There is a surface of this size to draw on. The first one starts the player; with a later one, all that was
// in the graphics memory is lost.
void nativeInit(int width, int height);
void registerEngineRenderer();  // Java may call it, too
// Ends all that the engine runs, and forgets what a book leaves in the process: another one may follow.
void closeBook();
