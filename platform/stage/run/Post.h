#pragma once

#include <functional>
#include <string>

namespace stage {

// Queues a function for the engine thread; it runs at the start of the next frame. Any thread, and usable
// before the first scene exists. Functions posted while the queue runs wait for the frame after.
void post(std::function<void()> function);

// Runs a function beside the engine, which calls this. It may read and parse files and decode pictures, posts
// what it has found, and never waits for the engine.
void inBackground(std::function<void()> work);
void waitForBackground();  // so that runs repeat exactly where time stands still between two frames

void runPosted();         // called by the engine once per frame
void dropPosted();        // at the end of a run
void markEngineThread();  // called once by the engine; until then the first thread counts as it
bool onEngineThread();

// Where bare resource names are turned into full paths ("" when missing). Filled by the file service;
// without it, names are plain paths.
void setFileResolver(std::function<std::string(const std::string&)> resolver);
std::string resolveFile(const std::string& name);

}  // namespace stage
