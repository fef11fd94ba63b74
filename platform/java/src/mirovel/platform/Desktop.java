package mirovel.platform;

import java.io.IOException;
import java.nio.file.Path;
import java.util.HashMap;
import java.util.Map;

/** What the stand-ins for a phone's services get from the program around them. */
final class Desktop {
    static final boolean headless = Boolean.getBoolean("mirovel.headless");

    /** Photos lie in "photos", level data in "levels", recordings go to the book's documents. */
    static Path state = Path.of(System.getProperty("mirovel.state"));
    static Path documents = Path.of(System.getProperty("mirovel.documents"));

    /** An app's next book has folders of its own. */
    static void setFolders(String ofState, String ofDocuments) {
        state = Path.of(ofState);
        documents = Path.of(ofDocuments);
    }

    /** What scripted input set, else "". */
    static native String setting(String name);

    static native void note(String event, String text);

    /** For the log, where errors go to the terminal. */
    static native void error(String text);

    static native void message(String text, String title);

    /** The text that a property list holds under a key, else "". */
    static native String listText(String list, String key);

    /** Milliseconds by the engine's clock, for any thread. They start anew after weeks: only differences count. */
    static native int now();

    /** A file of the book was written. */
    static native void fileChanged(String path);

    /** The strip that an advertisement would cover, in pixels of the frame; 0 takes it away. */
    static native void showBanner(float height, boolean atTop);

    static native void enableGesture(int gesture, boolean on, int fewestFingers);

    static native void setActiveRect(float x, float y, float width, float height);

    /** One of x, y, width and height. */
    static native float activeRect(int number);

    private static native void wake(int id, float seconds);

    private static final Map<Integer, Runnable> tasks = new HashMap<>();
    private static int lastTask;

    /** Runs a task later, by the engine's clock. */
    static void after(float seconds, Runnable task) {
        tasks.put(++lastTask, task);
        wake(lastTask, seconds);
    }

    static void run(int id) {
        tasks.remove(id).run();
    }

    /** The file of that name inside a folder; null, and a note, when the name or a link leads out of it. */
    static Path inside(Path folder, String name) {
        Path path = folder.resolve(name).normalize();
        if (path.startsWith(folder) && resolved(path).startsWith(resolved(folder))) return path;
        note("outside the folder", path.toString());
        return null;
    }

    private static Path resolved(Path path) {
        try {
            return path.toRealPath();
        } catch (IOException missing) {
            Path parent = path.getParent();
            return parent == null ? path : resolved(parent).resolve(path.getFileName());
        }
    }
}
