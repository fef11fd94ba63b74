package mirovel.platform;

/** What the app's Java side asks of the running book. */
final class ActionUtilsWrapperJni {
    static native void setVar(String name, float value);
    static native float getVar(String name);
    static native int getSceneIndex();
    static native void showExitDialog();
    static native void hideExitDialog();
    static native void backButtonPressed();
    static native void startBookshelf();
    static native void notifyCameraTookPicture();
    static native void scaleSceneToFullScreen();
    static native void scaleScene();
    static native void onAppshelfStartAnimationEnded();
    static native void finishedPlayingSound(String file, String owner);
    static native boolean displayGateBeforeRateUs(String text);
}
