#pragma once

#include <vector>

#include "Values.h"

// Lines for custom drawing: outlines, handles, grids. Points lie in the space of the matrix that is loaded
// (Director::loadMatrix); colour and width stay until they are changed.
namespace stage::primitives {

void drawColor(Color4 color);  // white at the start
void lineWidth(float points);  // at least 1 is drawn
void line(Point from, Point to);
void polygon(const std::vector<Point>& points, bool closed);
// The angle, in radians, tells where the circle and its line to the centre begin.
void circle(Point centre, float radius, float angle, int segments, bool lineToCentre);

}  // namespace stage::primitives
