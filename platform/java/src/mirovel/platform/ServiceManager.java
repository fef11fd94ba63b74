package mirovel.platform;

public final class ServiceManager {
    private static final ServiceManager instance = new ServiceManager();

    private final GameLevelData levels = new GameLevelData();

    public static ServiceManager instance() {
        return instance;
    }

    public GameLevelData getGameLevelData() {
        return levels;
    }
}
