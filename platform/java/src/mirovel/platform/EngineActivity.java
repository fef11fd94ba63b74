package mirovel.platform;

final class EngineActivity {
    /** While the shelf with more apps is open, no advertising strip covers it. */
    static void bookshelfInView(boolean shown) {
        Desktop.note("bookshelf", shown ? "shown" : "hidden");
    }
}
