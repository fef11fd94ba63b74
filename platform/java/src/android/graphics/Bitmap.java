package android.graphics;

/** A picture on its way to the camera's screen. */
public final class Bitmap {
    public final int[] argb;
    public final int width;
    public final int height;

    public Bitmap(int[] argb, int width, int height) {
        this.argb = argb;
        this.width = width;
        this.height = height;
    }
}
