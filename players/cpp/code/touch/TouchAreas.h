#pragma once

#include <vector>

#include "QzObject.h"

// Content may say where an object is touched, whatever its picture: a circle or four corners, in percent of
// the window.
std::vector<stage::Point> touchCorners(const QzObject& object);
bool hasTouchArea(const QzObject& object);
bool isInTouchArea(const QzObject& object, stage::Point point);  // of its circle, if it has one
