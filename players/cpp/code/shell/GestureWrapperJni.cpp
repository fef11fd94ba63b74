/*
 * Passes the gestures that Java recognizes on to the one shared GestureRecognizer. Each native
 * function packs its plain numbers into points and calls the matching method; no state is kept
 * here. registerGestureWrapperJni has to run before Java calls any of them.
 */
#include "GestureWrapperJni.h"

#include "EntryPoints.h"
#include "GestureRecognizer.h"

using qzServices::GestureRecognizer;

namespace {
GestureRecognizer& gestures() { return GestureRecognizer::Instance(); }

void notifyPinchStarted() { gestures().pinchStarted(); }
void notifyPinch(float scale, float x, float y) { gestures().pinched(scale, {x, y}); }
void notifyPanStarted() { gestures().panStarted(); }
// The last two numbers are part of the signature that Java calls, but are not used.
void notifyPan(float wayX, float wayY, float, float) { gestures().panned({wayX, wayY}); }
void notifySwipe(float speedX, float speedY, float fromX, float fromY, float toX, float toY) {
    gestures().swiped({speedX, speedY}, {fromX, fromY}, {toX, toY});
}
void notifyRotateStarted() { gestures().rotateStarted(); }
void notifyRotation(float radians) { gestures().rotated(radians); }
void notifyTap() { gestures().tapped(); }
void notifyGestureEnded(int gesture) {
    // The number comes from Java unchecked. One outside the range from pinch to rotate is dropped,
    // because the cast would make it a gesture that the enumeration doesn't have.
    if (gesture >= GestureRecognizer::pinch && gesture <= GestureRecognizer::rotate)
        gestures().gestureEnded(static_cast<GestureRecognizer::Gesture>(gesture));
}
}  // namespace

// The strings must equal the names of the native methods on the Java side, and the parameter types
// must match them; a change to either needs both sides.
void registerGestureWrapperJni() {
    using java::native;
    java::registerNatives(
        "GestureWrapperJni",
        {native<&notifyPinchStarted>("notifyPinchStarted"), native<&notifyPinch>("notifyPinch"),
         native<&notifyPanStarted>("notifyPanStarted"), native<&notifyPan>("notifyPan"),
         native<&notifySwipe>("notifySwipe"), native<&notifyRotateStarted>("notifyRotateStarted"),
         native<&notifyRotation>("notifyRotation"), native<&notifyTap>("notifyTap"),
         native<&notifyGestureEnded>("notifyGestureEnded")});
}
