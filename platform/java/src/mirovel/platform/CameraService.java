package mirovel.platform;

import android.graphics.Bitmap;
import java.awt.Image;
import java.awt.image.BufferedImage;
import java.io.File;
import java.io.IOException;
import java.util.Arrays;
import javax.imageio.ImageIO;

/** Each photo that is taken or picked is the next picture of the folder "photos". */
public final class CameraService {
    private static final CameraService instance = new CameraService();
    private int taken;

    public static CameraService instance() {
        return instance;
    }

    public boolean isCameraSupported() {
        return photos().length > 0;
    }

    /** Sizes of 0: the picture's own. */
    public void pickFromGallery(int width, int height) {
        answer(width, height, false);
    }

    public void takePicture() {
        ActionUtilsWrapperJni.notifyCameraTookPicture();
        answer(0, 0, false);
    }

    public void takePictureTogether() {
        ActionUtilsWrapperJni.notifyCameraTookPicture();
    }

    public void pickImage(Bitmap overlay, boolean manipulation, boolean flipX, boolean flipY, int opacity,
            boolean frontCamera, boolean galleryAllowed, int width, int height) {
        Desktop.note("camera", (frontCamera ? "front" : "back") + (galleryAllowed ? " or gallery" : "")
                + (overlay == null ? "" : ", overlay " + overlay.width + "x" + overlay.height + " of "
                        + Integer.toHexString(overlay.argb[0]) + " at " + opacity));
        answer(width, height, flipX);
    }

    private static File[] photos() {
        File[] files = Desktop.state.resolve("photos").toFile().listFiles(File::isFile);
        if (files == null) return new File[0];
        Arrays.sort(files);
        return files;
    }

    private void answer(int width, int height, boolean flippedX) {
        File[] photos = photos();
        try {
            BufferedImage photo = photos.length == 0 ? null : ImageIO.read(photos[taken++ % photos.length]);
            if (photo != null) {
                BufferedImage covering = cover(photo, width, height);
                int w = covering.getWidth();
                int h = covering.getHeight();
                int[] pixels = covering.getRGB(0, 0, w, h, null, 0, w);
                ImagePickerWrapperJni.notifySuccessfulPick(pixels, w, h, flippedX, 1, 0, 0, 0);
                return;
            }
        } catch (IOException damaged) {
            Desktop.note("damaged photo", damaged.getMessage());
        }
        ImagePickerWrapperJni.notifyPickingCancelled();
    }

    /** All of it, as small as covers the size asked for; 0: as it is. */
    private static BufferedImage cover(BufferedImage photo, int width, int height) {
        if (width <= 0 || height <= 0) return photo;
        double scale = Math.max((double) width / photo.getWidth(), (double) height / photo.getHeight());
        int w = (int) Math.round(photo.getWidth() * scale);
        int h = (int) Math.round(photo.getHeight() * scale);
        BufferedImage covering = new BufferedImage(w, h, BufferedImage.TYPE_INT_ARGB);
        covering.createGraphics().drawImage(photo.getScaledInstance(w, h, Image.SCALE_SMOOTH), 0, 0, null);
        return covering;
    }
}
