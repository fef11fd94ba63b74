package mirovel.platform;

/** Gestures that a phone recognises itself; a desktop's come from the engine. */
final class GestureWrapperJni {
    static native void notifyPinchStarted();
    static native void notifyPinch(float scale, float x, float y);
    static native void notifyPanStarted();
    static native void notifyPan(float wayX, float wayY, float unused, float unusedToo);
    static native void notifySwipe(float speedX, float speedY, float fromX, float fromY, float toX, float toY);
    static native void notifyRotateStarted();
    static native void notifyRotation(float radians);
    static native void notifyTap();
    static native void notifyGestureEnded(int gesture);
}
