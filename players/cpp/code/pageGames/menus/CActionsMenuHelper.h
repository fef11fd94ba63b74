#pragma once

#include "GroupBuilder.h"
#include "MenuStructs.h"

class QzLayer;

// The menu of settings: a row of buttons that slides in from an edge of the window, in line with its toggle
// button. The toggle is made when the book is loaded; the rest is built anew at each opening.
namespace ActionsMenu {

constexpr const char *toggleId = "actionsMenu", *isOpen = "actionsMenuIsOpen";
constexpr const char *closeRequest = "2932", *slideIn = "2933", *slideOut = "2934";

inline std::string file(const std::string& name) { return "platform/actionsmenu/am_" + name; }
inline std::string tapSound() { return file("button_tap.mp3"); }

bool hasButton(const std::string& id);                     // false for an unknown one
GroupBuilder::Action logTouch(const std::string& button);  // for statistics

}  // namespace ActionsMenu

namespace CActionsMenuHelper {

void buildActionsMenuObjects(const QzObjectStructActionsMenu& menu, QzLayer& layer);
void destructActionsMenuObjects(QzLayer& layer);  // all but the toggle

}  // namespace CActionsMenuHelper
