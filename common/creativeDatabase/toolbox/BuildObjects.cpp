/*
 * Builds records in the model for code that adds content to a page. The functions stack: pictures
 * and touch areas come from createAndAddNewObject, conditional groups from the plain ones, and
 * actions pass through one helper that drops nulls. The model owns what is made, and callers get a
 * reference or pointer to go on filling it in.
 */
#include "BuildObjects.h"

#include "GroupBuilder.h"
#include "NewActions.h"
#include "Numbers.h"
#include "StructFactories.h"

namespace CCreativeStructHelper {

// The group lives on the heap, so the reference stays good when the list of groups grows, until
// the group itself is removed.
QzActionsGroup& addNewActionGroup(QzObject& object) {
    return *object.m_actionGroups.emplace_back(std::make_unique<QzActionsGroup>());
}

QzActionsGroup& addNewActionGroup(QzObject& object, int trigger) {
    QzActionsGroup& group = addNewActionGroup(object);
    group.trigger.setFlags(trigger);
    return group;
}

QzActionsGroup& addNewConditionActionGroup(QzObject& object, int trigger, const std::string& variable,
                                           const std::string& value) {
    QzActionsGroup& group = addNewActionGroup(object, trigger);
    // The value goes into the script as it stands: variable "score" and value "3" make "return
    // (score == 3)".
    return GroupBuilder(group).when("return (" + variable + " == " + value + ")").get();
}

QzActionsGroup& addNewConditionActionGroup(QzObject& object, int trigger, const std::string& variable,
                                           float value) {
    return addNewConditionActionGroup(object, trigger, variable, stage::text(value));
}

QzSequenceGroup& addNewActionsSequence(QzActionsGroup& group, bool first) {
    // insert returns an iterator to a unique_ptr, hence the two dereferences. In front, the new
    // sequence comes before those the group already has.
    return **group.sequences.insert(first ? group.sequences.begin() : group.sequences.end(),
                                    std::make_unique<QzSequenceGroup>());
}

namespace {
// Takes over the action and returns a plain pointer to it. A null from a factory is passed on, and
// the sequence stays as it was.
QzActionStructBase* add(QzSequenceGroup& sequence, std::unique_ptr<QzActionStructBase> action) {
    return action ? sequence.actions.emplace_back(std::move(action)).get() : nullptr;
}
}  // namespace

QzActionStructBase* createAndAddNewAction(QzSequenceGroup& sequence, int type) {
    return add(sequence, CCreativeStructActionsFactory::instance().create(type));
}

QzActionStructBase* createAndAddNewAction(QzSequenceGroup& sequence, const std::string& function) {
    return add(sequence, CDynamicSturctFactory::instance().create(function));
}

QzActionStructVariable& createSetVariableAction(QzSequenceGroup& sequence, const std::string& variable,
                                                const std::string& value) {
    // The cast is unchecked: it relies on setVariable making a QzActionStructVariable and never
    // null.
    return static_cast<QzActionStructVariable&>(*add(sequence, setVariable(variable, value)));
}

QzObject* createAndAddNewObject(QzLayer& layer, int type, bool first) {
    auto object = CCreativeStructObjectsFactory::instance().create(type);
    // Looks at the first child only if there is one, as indexing an empty list is undefined. In an
    // empty layer `first` therefore makes no difference.
    const QzObject* before = first && !layer.m_childObjects.empty() ? layer.m_childObjects[0].get() : nullptr;
    return object ? layer.add(std::move(object), before) : nullptr;
}

QzLayer& addLayer(QzScene& scene, const std::string& name) {
    QzLayer& layer = *scene.m_layers.emplace_back(std::make_shared<QzLayer>());
    layer.setGenerated(true);
    layer.name.setString(name);
    return layer;
}

QzObject& addPicture(QzLayer& layer, const std::string& image, CBaseXYPos::Position position) {
    // Dereferenced without a test, so the factory must know this type.
    QzObject& picture = *createAndAddNewObject(layer, valueOf(CObjectsTypeEnumData, "regularSprite"));
    picture.image.setStringList(image);
    picture.basePosition.setPos(position);
    return picture;
}

QzObject& addPicture(QzLayer& layer, const CBaseStringList& images, CBaseXYPos::Position position) {
    QzObject& picture = addPicture(layer, images.getStringSafely(0), position);
    // Starts at 1 because the other overload has already set image 0. That one is asked for even
    // when the list is empty.
    for (size_t i = 1; i < images.getStringListSize(); ++i)
        picture.image.setStringList(images.getStringSafely(i));
    return picture;
}

QzObject& addHiddenLabel(QzLayer& layer, const std::string& name) {
    QzObject& label = *createAndAddNewObject(layer, valueOf(CObjectsTypeEnumData, "lable"));
    label.image.setStringList(name);
    label.visible.setBool(false);
    return label;
}

QzObject& addTouchArea(QzLayer& layer, const std::string& name, float left, float right, float bottom,
                       float top) {
    // The label stays hidden; its four corners describe the area.
    QzObject& area = addHiddenLabel(layer, name);
    area.basePosition.setPos({50, 50});
    setCorners(area, left, right, bottom, top);
    return area;
}

// Each side is shared by two corners, so the area is an upright rectangle: 10, 90, 20, 80 puts the
// top left at (10, 80) and the bottom right at (90, 20).
void setCorners(QzObject& object, float left, float right, float bottom, float top) {
    for (CBaseFloat* x : {&object.topLeftX, &object.bottomLeftX}) x->setFloat(left);
    for (CBaseFloat* x : {&object.topRightX, &object.bottomRightX}) x->setFloat(right);
    for (CBaseFloat* y : {&object.bottomLeftY, &object.bottomRightY}) y->setFloat(bottom);
    for (CBaseFloat* y : {&object.topLeftY, &object.topRightY}) y->setFloat(top);
}

}  // namespace CCreativeStructHelper
