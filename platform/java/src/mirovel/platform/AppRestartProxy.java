package mirovel.platform;

public final class AppRestartProxy {
    private static final AppRestartProxy instance = new AppRestartProxy();

    public static AppRestartProxy instance() {
        return instance;
    }

    public void onApplicationRestart() {
        Desktop.note("restart", "");
    }
}
