#pragma once

#include <string>
#include <vector>

#include "ParticleSystem.h"

// Small things that games and pages need all the time.

// Percentages of the window as points. Anything goes: −25 and 125 lie outside.
float xPercentageToPoint(float percent);
float yPercentageToPoint(float percent);
stage::Point percentageToLocation(stage::Point percent);
stage::Point locationToPercentage(stage::Point location);
// The same across the part of the page that the screen shows, which may cut off its sides.
float xPercToAbsoluteScreenPoint(float percent);
// Shrinks a scale or a width as the screen cuts off the page.
float xScaleToAbsoluteScreenScale(float scale);

int getRandomIntInRange(int low, int high);  // low to high − 1; low when they are equal
float getRandomFloatInRange(float low, float high);
stage::Point getRandomPointInRect(const stage::Rect& rect);

// Plays the effect of a particle file once; it removes itself. Null, with a log line, when the file can't be
// read. The first form leaves the adding to the caller.
stage::ParticleSystem* createParticles(const std::string& path);
stage::ParticleSystem* addParticles(const std::string& path, stage::Node* parent, stage::Point position);

// All below it: each child, followed by those below that.
std::vector<stage::Ptr<stage::Node>> getAllChildrenOfNode(const stage::Node& node);

// In the drawing order among its siblings.
void bringNodeToFront(stage::Node* node);
void bringNodeToBack(stage::Node* node);

std::string demangle(const char* typeName);  // "Doctor::Tray", from what typeid gives
