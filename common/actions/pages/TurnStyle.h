#pragma once

class QzScene;
class QzScenes;

// How a page is turned. What the page doesn't say, the book says.
struct TurnStyle {
    int transition;
    float seconds;
};
TurnStyle turnForward(const QzScenes& book, const QzScene& scene);
TurnStyle turnBackward(const QzScenes& book, const QzScene& scene);

// The index of the next page for 1, of the one before for −1; it may lie outside the book. The pages that
// games add for themselves are passed over: only their games lead there.
int neighbourPage(const QzScenes& book, int index, int direction);

// The page that was last left by going on or by a jump. It outlasts a book that is read anew, as in another
// language.
inline int recentScene = 0;
