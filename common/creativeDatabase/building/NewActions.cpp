/*
 * Makes the actions that a GroupBuilder puts into groups. Each function creates the record for an
 * action type given by name, sets the fields that the caller chose and leaves the others at their
 * defaults. Ownership goes to the caller, and nothing plays until the group does. Functions that
 * take seconds go through lasting(), so a duration of 0 is treated alike in all of them.
 */
#include "NewActions.h"

#include "ColorStructs.h"
#include "DataStructs.h"
#include "ImageStructs.h"
#include "LayerStructs.h"
#include "LogicStructs.h"
#include "QzObject.h"
#include "SceneStructs.h"
#include "SoundStructs.h"

namespace {
// At once is what an action does anyway.
template <class T>
std::unique_ptr<T> lasting(float seconds, std::unique_ptr<T> made) {
    // For 0 the field isn't touched and stays at its default; 0.1 is written.
    if (seconds != 0) made->actionDuration.setFloat(seconds);
    return made;
}

// Shared by moveTo and moveBy: the type alone decides whether the point is a target or a distance.
std::unique_ptr<QzActionStructDurationFinalPosition> move(ActionType type, Percentages point, float seconds) {
    auto made = lasting(seconds, action<QzActionStructDurationFinalPosition>(type));
    made->finalPosition.setPos(point);
    return made;
}

// For action types whose only setting is a text.
std::unique_ptr<QzActionStructBase> withData(ActionType type, const std::string& data) {
    return action<QzActionStructData>(type, [&](auto& a) { a.data.setString(data); });
}
}  // namespace

std::unique_ptr<QzActionStructDurationFinalPosition> moveTo(Percentages point, float seconds) {
    return move("moveToPoint", point, seconds);
}

std::unique_ptr<QzActionStructDurationFinalPosition> moveBy(Percentages way, float seconds) {
    return move("moveBy", way, seconds);
}

std::unique_ptr<QzActionStructRotate> rotate(float degrees, float seconds) {
    // Turns by this angle from where the object stands, so repeated runs add up, as with the
    // waiting wheel.
    auto made = lasting(seconds, action<QzActionStructRotate>("rotate"));
    made->actionRotateAngle.setFloat(degrees);
    return made;
}

std::unique_ptr<QzActionStructRotate> turnHome(const QzObject& object, float seconds) {
    // Goes to a fixed angle, the one in the object's own `rotate` field, however far the object
    // has been turned since.
    auto made = lasting(seconds, action<QzActionStructRotate>("rotateTo"));
    made->actionRotateAngle = object.rotate;
    return made;
}

std::unique_ptr<QzActionStructScale> scaleTo(float scale, float seconds) {
    // Leaves scaleFrom at its default. The record's own type is returned, so a caller can still
    // set such fields.
    auto made = lasting(seconds, action<QzActionStructScale>("scale"));
    made->scaleTo.setFloat(scale);
    return made;
}

std::unique_ptr<QzActionStructScaleXy> scaleXy(float x, float y, float seconds) {
    auto made = lasting(seconds, action<QzActionStructScaleXy>("scaleXy"));
    // Both axes are written, so a caller that means to change only one must pass the resting scale
    // for the other.
    made->scaleX.setFloat(x);
    made->scaleY.setFloat(y);
    return made;
}

std::unique_ptr<QzActionStructScaleToFit> scaleToFit(float width, float height, float seconds) {
    // Width and height are percentages of the window, not factors as in scaleTo and scaleXy.
    auto made = lasting(seconds, action<QzActionStructScaleToFit>("scaleToFit"));
    made->actionWidth.setFloat(width);
    made->actionHeigth.setFloat(height);
    return made;
}

std::unique_ptr<QzActionStructBase> fadeTo(int opacity, float seconds) {
    auto made = lasting(seconds, action<QzActionStructFadeTo>("fadeTo"));
    // An opacity of 255 is full, as the menu arrows use it to brighten; this isn't a percentage.
    made->opacity.setInt(opacity);
    return made;
}

std::unique_ptr<QzActionStructBase> fadeIn(float seconds) {
    return lasting(seconds, action<QzActionStructEaseDuration>("fadeIn"));
}

std::unique_ptr<QzActionStructBase> fadeOut(float seconds) {
    return lasting(seconds, action<QzActionStructEaseDuration>("fadeOut"));
}

std::unique_ptr<QzActionStructBase> tint(int red, int green, int blue, float seconds) {
    auto made = lasting(seconds, action<QzActionStructDurationRgb>("color"));
    // Percentages, unlike the opacity above.
    made->redPercentage.setInt(red);
    made->greenPercentage.setInt(green);
    made->bluePercentage.setInt(blue);
    return made;
}

std::unique_ptr<QzActionStructBase> show() { return action<QzActionStructValue>("makeVisible"); }
std::unique_ptr<QzActionStructBase> hide() { return action<QzActionStructValue>("makeInvisible"); }

std::unique_ptr<QzActionStructBase> nextImage() {
    // No index is given, which is what sets this apart from showImage.
    return action<QzActionStructReplaceSprite>("replaceSpriteWithNextImage");
}

std::unique_ptr<QzActionStructBase> showImage(int index) {
    // The same action type as nextImage; the index in intValue picks the picture.
    return action<QzActionStructReplaceSprite>("replaceSpriteWithNextImage",
                                               [&](auto& a) { a.intValue.setInt(index); });
}

std::unique_ptr<QzActionStructBase> changeTexture(const std::string& file) {
    return action<QzActionStructFile>("changeTexture", [&](auto& a) { a.file.setString(file); });
}

std::unique_ptr<QzActionStructBase> delay(float seconds) {
    return lasting(seconds, action<QzActionStructEaseDuration>("delay"));
}

std::unique_ptr<QzActionStructBase> playSound(const std::string& file, int repeat) {
    return action<QzActionStructPlaySound>("playSound", [&](auto& a) {
        a.file.setStringList(file);
        // 1 is the default of the field, so it is left unwritten.
        if (repeat != 1) a.actionRepeat.setInt(repeat);
    });
}

// Without data only the sounds of the target are meant. To stop those of all objects the caller
// sets the data itself, as the restart layer does.
std::unique_ptr<QzActionStructBase> stopSound() { return action<QzActionStructSoundInfo>("stopSound"); }

std::unique_ptr<QzActionStructBase> notify(const std::string& notification) {
    return action<QzActionStructNotification>(
        "sendNotification", [&](auto& a) { a.notificationIdentifyer.setString(notification); });
}

std::unique_ptr<QzActionStructBase> stopRunningActions() {
    return action<QzActionStructNotification>("stopRunningActions");
}

std::unique_ptr<QzActionStructBase> setVariable(const std::string& name, const std::string& value) {
    return action<QzActionStructVariable>("setVariable", [&](auto& a) {
        a.variable.setString(name);
        // The new value is a constant here, given as text even for numbers, such as "0". It
        // replaces the old value and isn't calculated from it.
        a.variableOperator = std::make_unique<QzOperator>();
        a.variableOperator->constant.setString(value);
    });
}

std::unique_ptr<QzActionStructBase> setVariableBy(const std::string& name, const std::string& script) {
    return action<QzActionStructVariable>("setVariable", [&](auto& a) {
        a.variable.setString(name);
        // Here the operator gets a script in place of a constant, so the value is worked out when
        // the action plays.
        a.variableOperator = std::make_unique<QzOperator>();
        a.variableOperator->script.setString(script);
    });
}

std::unique_ptr<QzActionStructBase> call(std::function<void(ActionInfo&)> handler) {
    // Made directly and not through action(), which takes the type by name.
    auto made = std::make_unique<QzActionStructFunctionCall>();
    made->type.setEnum(153);  // it has no name: content can't write it
    // The action keeps the handler, which runs when the group plays, perhaps long after this call.
    // What it captures by reference or pointer must still exist then.
    made->handler = std::move(handler);
    return made;
}

std::unique_ptr<QzActionStructBase> goToScene(int index) {
    // Sets only the id and no scene name, since a name would count before it. The index 0 is the
    // first page, and 1000000 the page that is open.
    return action<QzActionStructMoveToScene>("moveToScene", [&](auto& a) { a.sceneId.setInt(index); });
}

std::unique_ptr<QzActionStructBase> loadLayer(const std::string& name) {
    // Takes the layer's name, like unloadLayer, but needs a record type of its own.
    return action<QzActionStructLoadLayer>("loadLayer", [&](auto& a) { a.data.setString(name); });
}

std::unique_ptr<QzActionStructBase> unloadLayer(const std::string& name) {
    return withData("unLoadLayer", name);
}
