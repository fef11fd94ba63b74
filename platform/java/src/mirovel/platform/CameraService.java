package mirovel.platform;

import android.graphics.Bitmap;
import java.awt.Image;
import java.awt.image.BufferedImage;
import java.io.BufferedInputStream;
import java.io.DataInputStream;
import java.io.File;
import java.io.FileInputStream;
import java.io.IOException;
import java.nio.ByteBuffer;
import java.nio.ByteOrder;
import java.nio.charset.StandardCharsets;
import java.util.Arrays;
import java.util.List;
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
        File[] files = Desktop.state.resolve("photos").toFile().listFiles(file -> file.isFile() && !file.isHidden());
        if (files == null) return new File[0];
        Arrays.sort(files);
        return files;
    }

    private void answer(int width, int height, boolean flippedX) {
        File[] photos = photos();
        if (photos.length > 0) {
            File file = photos[taken++ % photos.length];
            try {
                BufferedImage photo = ImageIO.read(file);
                if (photo == null) throw new IOException("it is neither PNG nor JPEG");
                int orientation = orientation(file);
                boolean lies = orientation > 4;
                BufferedImage covering = lies ? cover(photo, height, width) : cover(photo, width, height);
                int w = covering.getWidth();
                int h = covering.getHeight();
                int[] pixels = turned(covering, orientation);
                ImagePickerWrapperJni.notifySuccessfulPick(pixels, lies ? h : w, lies ? w : h, flippedX, 1, 0, 0, 0);
                return;
            } catch (Exception | OutOfMemoryError unreadable) {
                Desktop.error("Can't read the photo " + file + ": " + unreadable.getMessage());
            }
        }
        ImagePickerWrapperJni.notifyPickingCancelled();
    }

    /** How the camera was held, by Exif's numbers: 1 is upright, 5 to 8 lie on their side. */
    private static int orientation(File photo) {
        try (DataInputStream in = new DataInputStream(new BufferedInputStream(new FileInputStream(photo)))) {
            if (in.readUnsignedShort() != 0xFFD8) return 1;  // only a JPEG tells
            for (int marker; (marker = in.readUnsignedShort()) != 0xFFDA; ) {  // up to the picture itself
                byte[] part = in.readNBytes(in.readUnsignedShort() - 2);
                if (marker == 0xFFE1 && new String(part, StandardCharsets.ISO_8859_1).startsWith("Exif\0\0"))
                    return orientation(ByteBuffer.wrap(part, 6, part.length - 6).slice());
            }
        } catch (IOException | RuntimeException broken) {
            // As good as none.
        }
        return 1;
    }

    private static int orientation(ByteBuffer exif) {
        if (exif.get(0) == 'I') exif.order(ByteOrder.LITTLE_ENDIAN);
        int entries = exif.getInt(4) + 2;  // behind their number
        for (int entry = entries; entry < entries + 12 * exif.getShort(entries - 2); entry += 12) {
            int value = exif.getShort(entry + 8);
            if (exif.getShort(entry) == 0x112 && value >= 1 && value <= 8) return value;
        }
        return 1;
    }

    /** The pixels as they are seen. Photos are large, so no second one is made on the way. */
    private static int[] turned(BufferedImage photo, int orientation) {
        int w = photo.getWidth();
        int h = photo.getHeight();
        boolean fromRight = List.of(2, 3, 7, 8).contains(orientation);
        boolean fromBottom = List.of(3, 4, 6, 7).contains(orientation);
        int[] pixels = new int[w * h];
        int[] row = new int[w];
        for (int y = 0; y < h; ++y) {
            photo.getRGB(0, y, w, 1, row, 0, w);
            int down = fromBottom ? h - 1 - y : y;
            for (int x = 0; x < w; ++x) {
                int across = fromRight ? w - 1 - x : x;
                pixels[orientation > 4 ? across * h + down : down * w + across] = row[x];
            }
        }
        return pixels;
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
