package mirovel.platform;

/** A reminder was tapped; the app is about to end. */
final class LocalNotificationCallback {
    static native void notificationTapped(String id, String text, String scene, int state);
    static native void beforeAppExit();
}
