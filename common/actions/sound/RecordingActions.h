#pragma once

class QzScene;
class QzScenes;

// While a child records its voice nothing is read aloud. Afterwards the book is read as before;
// false when it was already, or there is another recording.
bool restoreReadingMode();
// The music pauses meanwhile, and returns unless "stopBackgroundMusic" is 1.
void resumeMusicAfterRecording(const QzScenes& book, const QzScene& scene);
