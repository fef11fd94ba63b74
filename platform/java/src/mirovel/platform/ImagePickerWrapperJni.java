package mirovel.platform;

/** The answer to a request for a photo: one of the two, once. */
final class ImagePickerWrapperJni {
    static native void notifySuccessfulPick(
            int[] pixels, int width, int height, boolean flippedX, float scale, float x, float y, float rotation);
    static native void notifyPickingCancelled();
}
