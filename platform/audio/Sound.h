#pragma once

#include <sndfile.h>

#include <cstdint>
#include <deque>
#include <memory>
#include <string>

namespace qzSimpleAudioEngine {

// The samples of a sound file (MP3, Ogg, WAV; told by content, not by name), decoded only as far as somebody
// has listened: a page doesn't wait for three minutes of music. Without samples when the file is unreadable.
class Sound {
public:
    explicit Sound(const std::string& path);

    int rate() const { return m_rate; }
    // How many frames are ready, after decoding until `wanted` are; fewer only when the sound has no more.
    size_t decode(size_t wanted) { return wanted > m_frames && m_file ? decodeMore(wanted) : m_frames; }
    // Exact, by counting all samples: headers of damaged files promise anything.
    double seconds() { return static_cast<double>(decode(SIZE_MAX)) / m_rate; }

    // −1 to 1; a mono sound is the same on both sides. The frame must have been decoded.
    float left(size_t frame) const { return m_samples[frame * m_kept] / 32768.f; }
    float right(size_t frame) const { return m_samples[frame * m_kept + m_kept - 1] / 32768.f; }

private:
    size_t decodeMore(size_t wanted);

    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> m_file;  // null once everything is decoded
    int m_rate = 44100;
    size_t m_channels = 1, m_kept = 1;  // in the file; of these kept: 1 or 2
    size_t m_frames = 0;
    std::deque<int16_t> m_samples;  // grows without moving 30 MB in the middle of a frame
};

}  // namespace qzSimpleAudioEngine
