package mirovel.platform;

/** Whether anybody hears the book. */
public final class AudioManagerService {
    private static final AudioManagerService instance = new AudioManagerService();

    public static AudioManagerService instance() {
        return instance;
    }

    /** True when the device is muted. */
    public boolean initMuteTest() {
        return Desktop.setting("sound").equals("muted");
    }

    public void displayMuteAlert(String title, String message, String ok, String help, String dontShowAgain) {
        Desktop.message(message, title);
    }
}
