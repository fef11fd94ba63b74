#pragma once

#include "ActionInfo.h"
#include "NewActions.h"

// An action that calls a method of the object on which it plays, so that the groups of a copy call the copy:
//
//     notificationGroup(timer, "start").then(callMethod(&QzTimer::start));
template <class Object>
auto callMethod(void (Object::*method)()) {
    return call([method](ActionInfo& info) {
        if (auto* object = dynamic_cast<Object*>(info.pQzObject.get())) (object->*method)();
    });
}
