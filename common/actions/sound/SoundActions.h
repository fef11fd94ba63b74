#pragma once

class QzScene;
class QzScenes;

struct CQZPlaySoundAction {
    static inline bool m_bRecording = false;  // a child is recording its voice: nothing else may sound
};

// From its beginning, when there is any. What a game that is shown has begun goes on instead, and with `goesOn`
// whatever else there is.
void playBackgroundMusic(QzScenes& book, const QzScene& page, bool goesOn);
