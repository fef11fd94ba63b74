#pragma once

#include "GameScope.h"
#include "PaintResources.h"

// The switch with which scripts silence the paint game's tools and rockets.
class MuteController {
public:
    // By the names of `tinsora::sound`. Answers the audio engine's id, or 0 while muted.
    int playEffect(const std::string& name) {
        return m_muted ? 0 : m_sounds.playEffect(tinsora::sound(name));
    }

    void mute(bool muted) {
        m_muted = muted;
        if (muted) m_sounds.stopEffects();
    }

private:
    WUX::GameScope m_sounds;
    bool m_muted = false;
};
