#pragma once

#include "QzLayer.h"

// Makes the engine node that shows an object, at its place and with its look. Null, and
// a log line unless the object has nothing to show, when there is none.
//
// A part of another object stands in that one's space: its place counts in the window in which the book was
// started, which the object around it scales to the window of today.
stage::Node* makeObjectNode(QzLayer* layer, QzObject& object, bool isPart);
// The same, and from now on it is the object's node.
stage::Node* buildObjectNode(QzLayer* layer, QzObject& object, bool isPart);

void scaleNode(const QzObject& object, stage::Node& node, bool isPart);
void tintNode(const QzObject& object, stage::Node& node);  // by its percentages, if it has any
