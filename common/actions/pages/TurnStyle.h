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
