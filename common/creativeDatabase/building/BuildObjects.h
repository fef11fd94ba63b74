#pragma once

#include "LogicStructs.h"
#include "QzScene.h"

// Adds to the model what code wants to have on a page: generated, and else at its defaults. Positions are in
// percent of the window.
namespace CCreativeStructHelper {

// Null, and nothing added, for a type that has no record.
QzObject* createAndAddNewObject(QzLayer& layer, int type, bool first = false);
QzLayer& addLayer(QzScene& scene, const std::string& name);  // shown with its page
QzObject& addPicture(QzLayer& layer, const std::string& image, stage::Point position);
QzObject& addPicture(QzLayer& layer, const CBaseStringList& images, stage::Point position);
// Stretched to its size in percent of the page, but for its corners, which are so many pixels of its picture.
QzObject& addPanel(QzLayer& layer, const std::string& image, stage::Point position, stage::Size size,
                   float corner);
QzObject& addHiddenLabel(QzLayer& layer, const std::string& name);  // to carry groups
// Invisible; the sides are percentages of the window.
QzObject& addTouchArea(QzLayer& layer, const std::string& name, float left, float right, float bottom,
                       float top);
void setCorners(QzObject& object, float left, float right, float bottom, float top);  // of what it answers on

}  // namespace CCreativeStructHelper
