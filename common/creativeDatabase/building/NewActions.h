#pragma once

#include <functional>
#include <memory>
#include <string>

#include "MotionStructs.h"
#include "Notifications.h"
#include "ScaleStructs.h"

struct ActionInfo;

// New actions for the group builder. The common ones have a word of their own; any other is
//
//     action<QzActionStructMoveToScene>("moveToScene", [](auto& a) { a.sceneId.setInt(0); })

// An action type by name, checked at compile time.
struct ActionType {
    consteval ActionType(const char* name) : number(valueOf(CActionTypeEnumData, name)) {}
    int number;
};

template <class T = QzActionStructBase>
std::unique_ptr<T> action(ActionType type) {
    auto made = std::make_unique<T>();
    made->type.setEnum(type.number);
    return made;
}

template <class T, class Set>
std::unique_ptr<T> action(ActionType type, Set set) {
    auto made = action<T>(type);
    set(*made);
    return made;
}

using Percentages = stage::Point;  // of the window

// --- Moving and changing; seconds 0 = at once
std::unique_ptr<QzActionStructDurationFinalPosition> moveTo(Percentages point, float seconds);
std::unique_ptr<QzActionStructDurationFinalPosition> moveBy(Percentages way, float seconds);
inline auto moveToTouch() { return action<QzActionStructMoveToPlace>("moveToTouch"); }
std::unique_ptr<QzActionStructRotate> rotate(float degrees, float seconds);
std::unique_ptr<QzActionStructRotate> turnHome(const QzObject& object, float seconds);  // as content tilts it
std::unique_ptr<QzActionStructScale> scaleTo(float scale, float seconds);
std::unique_ptr<QzActionStructScaleXy> scaleXy(float x, float y, float seconds);
std::unique_ptr<QzActionStructScaleToFit> scaleToFit(float width, float height,
                                                     float seconds);  // percentages
std::unique_ptr<QzActionStructBase> fadeTo(int opacity, float seconds);
std::unique_ptr<QzActionStructBase> fadeIn(float seconds);
std::unique_ptr<QzActionStructBase> fadeOut(float seconds);
std::unique_ptr<QzActionStructBase> tint(int red, int green, int blue, float seconds);  // percentages
std::unique_ptr<QzActionStructBase> show();
std::unique_ptr<QzActionStructBase> hide();
inline auto toggleVisibility() { return action("toggleVisibility"); }
std::unique_ptr<QzActionStructBase> nextImage();
std::unique_ptr<QzActionStructBase> showImage(int index);
std::unique_ptr<QzActionStructBase> changeTexture(const std::string& file);

struct EaseMode {
    consteval EaseMode(const char* name) : number(valueOf(CEaseModeEnumData, name)) {}
    int number;
};
// The same action with an ease; the rate counts for the first three modes.
template <class T>
std::unique_ptr<T> eased(std::unique_ptr<T> eases, EaseMode mode, float rate = 2) {
    eases->actionEaseMode.setEnum(mode.number);
    eases->actionEaseRate.setFloat(rate);
    return eases;
}

// The same action, which overshoots and swings back.
template <class T>
std::unique_ptr<T> springy(std::unique_ptr<T> eases) {
    return eased(std::move(eases), "easeBackOut");
}

// --- Everything else
inline auto enable() { return action("enableObject"); }
inline auto disable() { return action("disableObject"); }
std::unique_ptr<QzActionStructBase> delay(float seconds);
std::unique_ptr<QzActionStructBase> playSound(const std::string& file, int repeat = 1);
std::unique_ptr<QzActionStructBase> stopSound();  // those of the object
std::unique_ptr<QzActionStructBase> notify(const std::string& notification);
std::unique_ptr<QzActionStructBase> stopRunningActions();
std::unique_ptr<QzActionStructBase> setVariable(const std::string& name, const std::string& value);
std::unique_ptr<QzActionStructBase> setVariableBy(const std::string& name, const std::string& script);
// The handler outlives pages and is copied with its object: it takes what it works on from its argument.
std::unique_ptr<QzActionStructBase> call(std::function<void(ActionInfo&)> handler);
std::unique_ptr<QzActionStructBase> goToScene(int index);
std::unique_ptr<QzActionStructBase> loadLayer(const std::string& name);
std::unique_ptr<QzActionStructBase> unloadLayer(const std::string& name);
