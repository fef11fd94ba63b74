/*
 * Renders one sound into a mix. play steps through the frames at a pace made of pitch and sample
 * rates, blends neighbours, and glides from the volume last heard to the wanted one. settle
 * decodes as far as the position needs and carries it into the next repetition.
 */
#include "Voice.h"

#include <algorithm>
#include <cmath>

namespace qzSimpleAudioEngine {

namespace {
constexpr double nothing = 1e-6;  // of a frame: what rounding may lack at the end of a sound
}

Voice::Voice(std::shared_ptr<Sound> sound, double times, float pitch, float pan, float volume)
    : m_sound(std::move(sound)),
      m_times(times),
      m_step(static_cast<double>(pitch) * m_sound->rate() / rate),
      m_pan(pan),
      m_volume(volume) {}

void Voice::seek(double seconds) {
    m_position = seconds * m_sound->rate();
    if (seconds == 0) m_heard = false;  // what begins anew doesn't fade in
}

// Brings a position behind the end back into the repetition it belongs to. False when there is none left.
bool Voice::settle() {
    const auto length = static_cast<double>(m_sound->decode(static_cast<size_t>(m_position + nothing) + 1));
    // decode falls short only at the end of the sound, so past this line `length` is the full
    // length.
    if (m_position + nothing < length) return true;
    if (length == 0) return false;
    const double rounds = std::floor((m_position + nothing) / length);
    // With length 100, position 250 and 3 times left, 2 rounds are done: position 50, 1 time left.
    m_position = std::max(0., m_position - rounds * length);
    return (m_times -= rounds) > 0;
}

bool Voice::play(float* mix, size_t frames) {
    const float left = m_volume * std::min(1.f, 1 - m_pan), right = m_volume * std::min(1.f, 1 + m_pan);
    if (!m_heard) m_left = left, m_right = right;
    m_heard = true;

    if (mix && std::max({left, right, m_left, m_right}) > 0) {
        const float leftStep = (left - m_left) / static_cast<float>(frames);
        const float rightStep = (right - m_right) / static_cast<float>(frames);
        for (; frames > 0; --frames, m_position += m_step) {
            if (!settle()) return false;
            const auto at = static_cast<size_t>(m_position + nothing);
            // The last frame blends into the first if a repetition follows, else into itself.
            const size_t next = at + 1 < m_sound->decode(at + 2) ? at + 1 : m_times > 1 ? 0 : at;
            const auto part = static_cast<float>(m_position - static_cast<double>(at));
            const auto between = [part](float a, float b) { return a + (b - a) * part; };
            *mix++ += (m_left += leftStep) * between(m_sound->left(at), m_sound->left(next));
            *mix++ += (m_right += rightStep) * between(m_sound->right(at), m_sound->right(next));
        }
    }
    m_left = left, m_right = right;
    // The loop leaves `frames` at 0, so this moves on only when nothing was rendered.
    m_position += m_step * static_cast<double>(frames);
    return settle();
}

void Voice::breakOff(float* mix, size_t frames) {
    // A copy plays the fade, so the voice keeps its position and later rises from silence there.
    Voice rest = *this;
    rest.setVolume(0);
    rest.play(mix, frames);
    m_left = m_right = 0;
}

}  // namespace qzSimpleAudioEngine
