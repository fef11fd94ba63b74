#pragma once

struct BackgroundMusic;
class QzScenes;

struct CQZPlaySoundAction {
    static inline bool m_bRecording = false;  // a child is recording its voice: nothing else may sound
};

// From its beginning, when there is any.
void playBackgroundMusic(QzScenes& book, const BackgroundMusic& music);
