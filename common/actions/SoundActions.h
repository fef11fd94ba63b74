#pragma once

struct CQZPlaySoundAction {
    static inline bool m_bRecording = false;  // a child is recording its voice: nothing else may sound
};
