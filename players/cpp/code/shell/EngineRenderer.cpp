#include "EngineRenderer.h"

#include "Director.h"
#include "EntryPoints.h"
#include "GameApplication.h"
#include "Registrations.h"
#include "View.h"

using stage::Director;

namespace {
std::unique_ptr<GameApplication> runningApplication;
}

void nativeInit(int width, int height) {
    Director& director = Director::get();
    if (runningApplication) return director.graphicsLost();
    if (!director.hasView()) director.setView(std::make_unique<stage::View>());
    director.view().setFrameSize({float(width), float(height)});
    registerEverything();
    runningApplication = std::make_unique<GameApplication>();
    runningApplication->run();
}

void registerEngineRenderer() {
    java::registerNatives("EngineRenderer", {java::native<&nativeInit>("nativeInit")});
}

void closeBook() {
    Director::get().reset();
    runningApplication = nullptr;
}
