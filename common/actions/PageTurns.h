#pragma once

class QzScene;
class QzScenes;

// How a page is turned. What the page doesn't say, the book says.
struct PageTurn {
    int transition;
    float seconds;
};
PageTurn turnForward(const QzScenes& book, const QzScene& scene);
PageTurn turnBackward(const QzScenes& book, const QzScene& scene);
