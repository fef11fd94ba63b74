#pragma once

#include <string>

#include "Director.h"
#include "Sprite.h"

// The paint game's own files, by their names below its folder.
namespace tinsora {

inline std::string file(const std::string& name) { return "miniGames/tinsora/" + name; }
std::string find(const std::string& name);  // the full path; "" when there is none

// An empty sprite stands for a picture that is missing. The player's own are grown for fine pages.
stage::Sprite* sprite(const std::string& name);
stage::Sprite* spriteOfFrame(const std::string& sheet, const std::string& frame);

// A place on a drawing and whatever else fills a usual page. On a longer one that lies in the middle.
stage::Point place(stage::Point percent, stage::Size page = stage::Director::get().winSize());
stage::Size bookPage();  // an author's own drawing is as on this one, whatever the window
constexpr float outlinesScale = 1.5f;

// "painter/trash" is "sounds/painter/trash.mp3".
inline std::string sound(const std::string& name) { return file("sounds/" + name + ".mp3"); }
void playUnmuted(const std::string& name);  // whatever the `MuteController` says; it ends with the page

// In points; the percentage depends on how the book is held.
float partOfWidth(float inLandscape, float upright);

void logEvent(const std::string& event, const std::string& name, const std::string& value);

}  // namespace tinsora
