package mirovel.platform;

public final class VideoPlayerService {
    private static final VideoPlayerService instance = new VideoPlayerService();

    public static VideoPlayerService instance() {
        return instance;
    }

    public void initAndPlay(String path) {
        Desktop.note("video", path);
    }
}
