#pragma once

#include <memory>

#include "Sound.h"

namespace qzSimpleAudioEngine {

// One sound being played: where it stands, how often it still comes, how loud it is on each side.
class Voice {
public:
    static constexpr int rate = 44100;  // frames per second of the mix

    Voice(std::shared_ptr<Sound> sound, double times, float pitch, float pan, float volume);

    float volume() const { return m_volume; }
    void setVolume(float volume) { m_volume = volume; }
    double seconds() const { return m_position / m_sound->rate(); }
    void seek(double seconds);

    // Adds the next frames to `mix`, left and right in turn; without it the voice only moves on. False when
    // the sound is over.
    bool play(float* mix, size_t frames);
    // To be paused, stopped or moved without a click: adds to `mix` what would come next, fading. The voice stays
    // where it is, and fades in when it goes on.
    void breakOff(float* mix, size_t frames);

private:
    bool settle();

    std::shared_ptr<Sound> m_sound;
    double m_times;         // still to play, the current one included; infinite for "until stopped"
    double m_step;          // frames of the sound for one of the mix
    double m_position = 0;  // in frames of the sound
    float m_pan, m_volume;
    // How loud the last frame was. A new volume glides in, or it would click; the first one doesn't.
    bool m_heard = false;
    float m_left = 0, m_right = 0;
};

}  // namespace qzSimpleAudioEngine
