package mirovel.platform;

/** The drawing surface is there; a second time: its graphics context is new. */
final class EngineRenderer {
    static native void nativeInit(int width, int height);
}
