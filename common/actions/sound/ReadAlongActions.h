#pragma once

class QzScene;
class QzScenes;

// The text that is read aloud stands on a layer of its own, "readAlongLayer". It leaves the page while a
// game, a menu or a dialog needs the room. When it comes back, the page stays silent unless it is unblocked.
struct CQZReadAlongAction {
    static void hide(const QzScenes& book, const QzScene& scene);
    static void unHide(QzScenes& book, QzScene& scene, bool unblock);
    static void reset(const QzScene& scene, bool unblock);  // from its beginning, where it stands
};
