/*
 * Adds one generated layer for each field to the menu, with a fault text and a way back, both
 * hidden and disabled until a notification with the field's number toggles them. The menu owns the
 * layers; the pointers that are returned are in field order. They tell the layers apart, which all
 * have the same name.
 */
#include "StoryChoices.h"

#include "BuildObjects.h"
#include "GroupBuilder.h"
#include "LabelStructs.h"
#include "NewActions.h"

namespace {
// Field 2 listens to 1023 and reports 1013. With more than ten fields the two ranges would
// overlap.
constexpr int fields = 6, toggleList = 1021, listClosed = 1011;  // notifications of the first field

QzObjectStructLabel& addLabel(QzLayer& layer, int type, const std::string& text, float y,
                              const char* alignment, const std::string& toggle) {
    auto& label =
        dynamic_cast<QzObjectStructLabel&>(*CCreativeStructHelper::createAndAddNewObject(layer, type));
    label.image.setStringList(text);
    label.basePosition.setPos({50, y});
    label.alignment.setEnum(std::string(alignment));
    label.redPercentage.setInt(100);
    label.visible.setBool(false);
    label.enabled.setBool(false);
    // The same notification shows and hides: each one flips both states.
    notificationGroup(label, toggle).then(action("toggleDisableEnable"), toggleVisibility());
    return label;
}
}  // namespace

std::vector<QzLayer*> addStoryChoices(QzScene& menu, const std::string& server) {
    // Without an "@" `rfind` gives `npos`, and adding 1 wraps to 0, so the whole text is kept.
    const std::string folder = server.substr(server.rfind('@') + 1);  // without name and password
    std::vector<QzLayer*> added;
    for (int field = 0; field < fields; ++field) {
        QzLayer& layer = **menu.m_layers.insert(menu.m_layers.begin(), std::make_shared<QzLayer>());
        layer.setGenerated(true);
        layer.name.setString("debugPlayerChoiceLayer");
        // Field 0 gets 6 and field 5 gets 1, so earlier fields lie higher.
        layer.m_zOrder = fields - field;
        added.push_back(&layer);

        const std::string toggle = std::to_string(toggleList + field);
        QzObject& fault = addLabel(layer, valueOf(CObjectsTypeEnumData, "lableWithFrame"),
                                   "Could not get list from under folder \" " + folder +
                                       "\" ,either you dont have permissions or the folder is empty",
                                   25, "center", toggle);
        fault.topLeftX.setFloat(20);
        fault.topRightX.setFloat(80);
        fault.topRightY.setFloat(40);
        fault.bottomRightY.setFloat(10);
        QzObject& back =
            addLabel(layer, valueOf(CObjectsTypeEnumData, "lable"), "Back To Menu", 42, "left", toggle);
        // The toggle goes first and hides both labels again, then the second number tells that
        // this field's list was closed.
        group(back, "onTouchesBegan").then(notify(toggle), notify(std::to_string(listClosed + field)));
    }
    return added;
}
