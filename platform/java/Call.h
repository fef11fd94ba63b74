#pragma once

#include "Value.h"

namespace java {

// Calls a method of one of the app's Java classes: a static one, else one of the class's single object.
//
//     if (java::call<bool>("CameraService", "isCameraSupported", "()Z")) …
//
// Without a Java machine, or when class or method are missing, the call is skipped, with a journal entry, and
// gives false, 0, "" or null. A later answer still comes, in the next frame: cancelled, stopped, hidden.
Value callMethod(const char* type, const char* method, const char* signature, const Values& arguments);
// The same on an object that another call gave.
Value callMethod(const Object& object, const char* method, const char* signature, const Values& arguments);

template <class R = void, class Receiver, class... Arguments>
R call(const Receiver& receiver, const char* method, const char* signature, const Arguments&... arguments) {
    const Value result = callMethod(receiver, method, signature, {Value(arguments)...});
    if constexpr (!std::is_void_v<R>) return as<R>(result);
}

}  // namespace java
