#pragma once

class QzScene;
class QzScenes;

// Gives each puzzle and each doll of a page the button that opens and closes its deck. The object itself
// becomes a hidden label, which only holds the game's settings.
void PuzzleWorker(QzScenes& book, QzScene& scene);
