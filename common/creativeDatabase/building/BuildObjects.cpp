/*
 * Puts generated layers and objects into the page model. Objects are made by type in
 * createAndAddNewObject; the picture, panel, label and touch area helpers build on it and on each
 * other, fill in a few fields and hand back a reference for the caller to go on with. The layer
 * takes over the object, so a reference is good only as long as the object stays in its layer.
 */
#include "BuildObjects.h"

#include "StructFactories.h"

namespace CCreativeStructHelper {

QzObject* createAndAddNewObject(QzLayer& layer, int type, bool first) {
    auto object = CCreativeStructObjectsFactory::instance().create(type);
    if (!object) return nullptr;
    object->setGenerated(true);
    // Without `first`, or in an empty layer, there is no object to stand before, and add() gets
    // null.
    const QzObject* before = first && !layer.m_childObjects.empty() ? layer.m_childObjects[0].get() : nullptr;
    return layer.add(std::move(object), before);
}

QzLayer& addLayer(QzScene& scene, const std::string& name) {
    // Each layer has an allocation of its own, so the reference stays good when the scene gets
    // more layers.
    QzLayer& layer = *scene.m_layers.emplace_back(std::make_shared<QzLayer>());
    layer.setGenerated(true);
    layer.name.setString(name);
    return layer;
}

QzObject& addPicture(QzLayer& layer, const std::string& image, stage::Point position) {
    // The result is used at once, so the factory must have a record for this type.
    QzObject& picture = *createAndAddNewObject(layer, valueOf(CObjectsTypeEnumData, "regularSprite"));
    picture.image.setStringList(image);
    picture.basePosition.setPos(position);
    return picture;
}

QzObject& addPicture(QzLayer& layer, const CBaseStringList& images, stage::Point position) {
    QzObject& picture = addPicture(layer, images.getStringSafely(0), position);
    // The call above has handed over index 0: of three images, the loop hands over 1 and 2. An
    // empty list skips the loop.
    for (size_t i = 1; i < images.getStringListSize(); ++i)
        picture.image.setStringList(images.getStringSafely(i));
    return picture;
}

QzObject& addPanel(QzLayer& layer, const std::string& image, stage::Point position, stage::Size size,
                   float corner) {
    QzObject& panel = addPicture(layer, image, position);
    panel.m_panel = {size, corner};
    return panel;
}

QzObject& addHiddenLabel(QzLayer& layer, const std::string& name) {
    QzObject& label = *createAndAddNewObject(layer, valueOf(CObjectsTypeEnumData, "lable"));
    label.image.setStringList(name);
    label.visible.setBool(false);
    return label;
}

QzObject& addTouchArea(QzLayer& layer, const std::string& name, float left, float right, float bottom,
                       float top) {
    QzObject& area = addHiddenLabel(layer, name);
    area.basePosition.setPos({50, 50});
    setCorners(area, left, right, bottom, top);
    return area;
}

// Four sides give eight coordinates: 19, 47, 34, 45 puts the top left corner at (19, 45) and the
// bottom right one at (47, 34). Heights count upwards, so `bottom` is the smaller number.
void setCorners(QzObject& object, float left, float right, float bottom, float top) {
    for (CBaseFloat* x : {&object.topLeftX, &object.bottomLeftX}) x->setFloat(left);
    for (CBaseFloat* x : {&object.topRightX, &object.bottomRightX}) x->setFloat(right);
    for (CBaseFloat* y : {&object.bottomLeftY, &object.bottomRightY}) y->setFloat(bottom);
    for (CBaseFloat* y : {&object.topLeftY, &object.topRightY}) y->setFloat(top);
}

}  // namespace CCreativeStructHelper
