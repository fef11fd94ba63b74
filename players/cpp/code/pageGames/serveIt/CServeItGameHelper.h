#pragma once

#include "GameActionStructs.h"
#include "GameStructs.h"
#include "GroupBuilder.h"
#include "QzScene.h"

namespace serveIt {

// --- Notifications
inline constexpr const char* startClock = "startServeItTimer";
inline constexpr const char* restartClock = "restartServeItTimer";
inline constexpr const char* stopClock = "stopServeItTimer";
inline constexpr const char* meterUp = "serveItGame.moveHappyMeterUp";
inline constexpr const char* meterDown = "serveItGame.moveHappyMeterDown";
inline constexpr const char* requestIsOver = ".requestTimeExpended";  // behind the requester's id

// A step of the game by name, checked at compile time.
struct Step {
    consteval Step(const char* name) : number(valueOf(CServeItTypeEnumData, name)) {}
    int number;
};
GroupBuilder::Action play(Step step, QzObjectStructServeItGame& game);

}  // namespace serveIt

namespace CServeItGameHelper {

// Shows the layer with the timers, the happy meter and the clock. A scene gets it at its first game. True if it
// was shown already, as the last game has left it.
bool buildGameArtifacts(QzObjectStructServeItGame& game, QzScene& scene);

}  // namespace CServeItGameHelper
