package mirovel.platform;

/** Which gestures are recognised, and where; the engine does it. */
final class EngineActivity {
    private static final int PINCH = 0, TAP = 1, PAN = 2, ROTATE = 3;

    static void setPinchGestureEnabled(boolean on) {
        Desktop.enableGesture(PINCH, on, 1);
    }

    static void setTapGestureEnabled(boolean on) {
        Desktop.enableGesture(TAP, on, 1);
    }

    static void setRotationGestureEnabled(boolean on) {
        Desktop.enableGesture(ROTATE, on, 1);
    }

    static void setPanGestureEnabled(boolean on, int fewestFingers) {
        Desktop.enableGesture(PAN, on, fewestFingers);
    }

    /** In frame pixels from the lower left corner; an empty one ends all gestures. */
    static void setActiveRect(float x, float y, float width, float height) {
        Desktop.setActiveRect(x, y, width, height);
    }

    static void getActiveRect(float[] rect) {
        for (int i = 0; i < 4; ++i) {
            rect[i] = Desktop.activeRect(i);
        }
    }

    /** While the shelf with more apps is open, no advertising strip covers it. */
    static void bookshelfInView(boolean shown) {
        Desktop.note("bookshelf", shown ? "shown" : "hidden");
    }
}
