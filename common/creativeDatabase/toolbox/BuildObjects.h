#pragma once

#include "LogicStructs.h"
#include "QzScene.h"

// Adds to the model what code wants to have on a page. Everything else about a new record is at its default.
namespace CCreativeStructHelper {

QzActionsGroup& addNewActionGroup(QzObject& object);  // plays when the object is touched
QzActionsGroup& addNewActionGroup(QzObject& object, int trigger);
// Plays only while the variable has the value: a number, or a text in quotes.
QzActionsGroup& addNewConditionActionGroup(QzObject& object, int trigger, const std::string& variable,
                                           const std::string& value);
QzActionsGroup& addNewConditionActionGroup(QzObject& object, int trigger, const std::string& variable,
                                           float value);
QzSequenceGroup& addNewActionsSequence(QzActionsGroup& group, bool first = false);

// Null, and nothing added, for a type that has no record.
QzActionStructBase* createAndAddNewAction(QzSequenceGroup& sequence, int type);
QzActionStructBase* createAndAddNewAction(QzSequenceGroup& sequence, const std::string& function);
QzActionStructVariable& createSetVariableAction(QzSequenceGroup& sequence, const std::string& variable,
                                                const std::string& value);
QzObject* createAndAddNewObject(QzLayer& layer, int type, bool first = false);
QzLayer& addLayer(QzScene& scene, const std::string& name);  // generated, and shown with its page
QzObject& addPicture(QzLayer& layer, const std::string& image, CBaseXYPos::Position position);
QzObject& addPicture(QzLayer& layer, const CBaseStringList& images, CBaseXYPos::Position position);
QzObject& addHiddenLabel(QzLayer& layer, const std::string& name);  // to carry groups
// Invisible; the sides are percentages of the window.
QzObject& addTouchArea(QzLayer& layer, const std::string& name, float left, float right, float bottom,
                       float top);
void setCorners(QzObject& object, float left, float right, float bottom, float top);  // of what it answers on

}  // namespace CCreativeStructHelper
