#pragma once

// The book's health meter: five points on a panel that slides in when the average of what the child has
// chosen changes. Games queue their values with IContentController::pushHealthValues and post `update`.
namespace CQZCompoundHealth {

inline constexpr const char* update = "healthActionNotification";

// To let the image of a level fly up, set the two variables, in percent of the window, and post `fly` with
// the level behind it.
inline constexpr const char* startFlyingX = "healthStartFlyingPosX";
inline constexpr const char* startFlyingY = "healthStartFlyingPosY";
inline constexpr const char* fly = "healthStartFlyingNotification";
int getRoundedHealth(float value);  // its level, from 1 to 5

}  // namespace CQZCompoundHealth

void registerHealth();
