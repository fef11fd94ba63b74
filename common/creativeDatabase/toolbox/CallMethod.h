#pragma once

#include "ActionInfo.h"
#include "LogicStructs.h"

// An action that calls a method of the object on which it plays, so that the groups of a copy call the copy:
//
//     notificationGroup(timer, "start").then(callMethod(&QzTimer::start));
template <class Object>
auto callMethod(void (Object::*method)()) {
    auto made = std::make_unique<QzActionStructFunctionCall>();
    made->handler = [method](ActionInfo& info) {
        if (auto* object = dynamic_cast<Object*>(info.pQzObject.get())) (object->*method)();
    };
    return made;
}
