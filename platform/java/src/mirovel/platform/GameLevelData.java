package mirovel.platform;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;

/** Settings of the games that can change without a new app: property lists in the folder "levels". */
public final class GameLevelData {
    /** The list's content; null when there is none, and the game takes its own. */
    public String getDataFileContent(String name) throws IOException {
        Path file = Desktop.inside(Desktop.state.resolve("levels"), name);
        return file != null && Files.isRegularFile(file) ? Files.readString(file) : null;
    }

    public String getData(String file, String key) throws IOException {
        String list = getDataFileContent(file);
        return list == null ? null : Desktop.listText(list, key);
    }
}
