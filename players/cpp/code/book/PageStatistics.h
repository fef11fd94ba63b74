#pragma once

class QzScene;
class QzScenes;

// Tells how long pages and activities are open, and from where each page was reached. `previous` is null at
// the start of a book.
void logSceneAnalyticsEvents(const QzScenes& book, QzScene& next, const QzScene* previous);
