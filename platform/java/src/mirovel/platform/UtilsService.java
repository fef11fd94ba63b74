package mirovel.platform;

import android.graphics.Bitmap;

public final class UtilsService {
    private static final UtilsService instance = new UtilsService();

    public static UtilsService instance() {
        return instance;
    }

    public Bitmap getBitmap(int[] argb, int width, int height) {
        return new Bitmap(argb, width, height);
    }
}
