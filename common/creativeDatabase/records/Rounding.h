#pragma once

class QzObject;

// What the height of an object's scale is multiplied by: 1, unless the page is stretched and circles stay round
// in this object all the same ("qzPreserveAspectRatio").
float roundingOfHeight(const QzObject& object);
