#pragma once

#include <vector>

#include "QzObject.h"

// Where an object is touched: on its picture or, if content says so, in a circle or between four corners.
std::vector<stage::Point> touchCorners(const QzObject& object);
bool hasTouchArea(const QzObject& object);  // of its own, whatever its picture
bool isInTouchArea(const QzObject& object, stage::Point point);

// What a finger at a point of the window means: the object, one of its parts, or null. `nearby` counts what
// is close to the middle of a picture, too.
QzObject* touchedObject(QzObject& object, const stage::Node& layer, stage::Point point, bool nearby);
