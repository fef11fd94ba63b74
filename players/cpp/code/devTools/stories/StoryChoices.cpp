#include "StoryChoices.h"

#include "BuildObjects.h"
#include "DataStructs.h"
#include "FtpHelperWrapper.h"
#include "GroupBuilder.h"
#include "LabelStructs.h"
#include "NewActions.h"
#include "StructFactories.h"

namespace {
// Those of the first field; the others count on from them.
constexpr int fields = 6, fieldId = 10001, toggleList = 1021, listClosed = 1011;
constexpr int plainLabel = valueOf(CObjectsTypeEnumData, "lable");

QzObjectStructLabel& addLabel(QzLayer& layer, int type, const std::string& text, Percentages place,
                              const std::string& toggle) {
    auto& label =
        dynamic_cast<QzObjectStructLabel&>(*CCreativeStructHelper::createAndAddNewObject(layer, type));
    label.image.setStringList(text);
    label.basePosition.setPos(place);
    label.alignment.setEnum(std::string(type == plainLabel ? "left" : "center"));
    label.redPercentage.setInt(100);
    label.visible.setBool(false);
    label.enabled.setBool(false);
    notificationGroup(label, toggle).then(action("toggleDisableEnable"), toggleVisibility());
    return label;
}

void addFault(QzLayer& layer, const std::string& server, const std::string& toggle) {
    const std::string folder = server.substr(server.rfind('@') + 1);  // without name and password
    QzObject& fault = addLabel(layer, valueOf(CObjectsTypeEnumData, "lableWithFrame"),
                               "Could not get list from under folder \" " + folder +
                                   "\" ,either you dont have permissions or the folder is empty",
                               {50, 25}, toggle);
    fault.topLeftX.setFloat(20);
    fault.topRightX.setFloat(80);
    fault.topRightY.setFloat(40);
    fault.bottomRightY.setFloat(10);
}

// With the record that its type has.
GroupBuilder::Action plain(ActionType type) {
    return CCreativeStructActionsFactory::instance().create(type.number);
}

void scrollsList(QzObject& object) {
    group(object, "onTouchesEnded")
        .onLayer()
        .when("return (isMoving == 1)")
        .then(setVariable("isMoving", "0"), plain("smoothScrollY"));
    group(object, "onTouchesBegan").then(plain("smoothScrollStop"));
    group(object, "onTouchesMoved").onLayer().then(plain("moveToTouchY"), setVariable("isMoving", "1"));
}

// The lower half of the window.
void addScrollSurface(QzLayer& layer, const std::string& toggle) {
    QzObject& surface = addLabel(layer, plainLabel, " ", {50, 50}, toggle);
    for (CBaseFloat* edge :
         {&surface.topLeftX, &surface.bottomLeftX, &surface.bottomLeftY, &surface.bottomRightY})
        edge->setFloat(0);
    for (CBaseFloat* edge : {&surface.topLeftY, &surface.topRightY}) edge->setFloat(50);
    for (CBaseFloat* edge : {&surface.topRightX, &surface.bottomRightX}) edge->setFloat(100);
    group(surface, "automatic").then(setVariable("isMoving", "0"));
    scrollsList(surface);
}

void addStory(QzLayer& layer, const std::string& story, size_t index, int field, const std::string& toggle) {
    QzObject& label =
        addLabel(layer, plainLabel, story, {index % 2 ? 75.f : 25.f, 35 - 7 * float(index / 2)}, toggle);
    const auto withData = [](ActionType type, int data) {
        return action<QzActionStructData>(type,
                                          [=](auto& made) { made.data.setString(std::to_string(data)); });
    };
    group(label, "onTouchesEnded")
        .when("return (isMoving == 0)")
        .then(notify(toggle), notify("1002"), withData("setTextFieldSelected", 0),
              withData("setTextField", fieldId + field));
    scrollsList(label);
}
}  // namespace

std::vector<QzLayer*> addStoryChoices(QzScene& menu, const std::string& server) {
    std::vector<std::string> stories = FtpHelperWrapper(server).listFilesOnServer();
    std::erase(stories, "zipPackages");
    std::vector<QzLayer*> added;
    for (int field = 0; field < fields; ++field) {
        QzLayer& layer = **menu.m_layers.insert(menu.m_layers.begin(), std::make_shared<QzLayer>());
        layer.setGenerated(true);
        layer.name.setString("debugPlayerChoiceLayer");
        layer.m_zOrder = fields - field;
        layer.m_bKeepsZOrder = true;
        added.push_back(&layer);

        const std::string toggle = std::to_string(toggleList + field);
        stories.empty() ? addFault(layer, server, toggle) : addScrollSurface(layer, toggle);
        QzObject& back = addLabel(layer, plainLabel, "Back To Menu", {50, 42}, toggle);
        group(back, "onTouchesBegan").then(notify(toggle), notify(std::to_string(listClosed + field)));
        for (size_t i = 0; i < stories.size(); ++i) addStory(layer, stories[i], i, field, toggle);
    }
    return added;
}
