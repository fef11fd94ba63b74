/*
 * Opens a file with libsndfile and decodes it on demand, block by block, into 16-bit samples. A
 * file that can't be opened leaves the defaults and no frames, so decode answers 0.
 */
#include "Sound.h"

#include <algorithm>
#include <vector>

#include "Journal.h"

namespace qzSimpleAudioEngine {

Sound::Sound(const std::string& path) : m_file(nullptr, sf_close) {
    SF_INFO info{};
    m_file.reset(sf_open(path.c_str(), SFM_READ, &info));
    if (!m_file) {
        stage::log(6, "sound", "can't read %s: %s", path.c_str(), sf_strerror(nullptr));
        return;
    }
    m_rate = info.samplerate;
    m_channels = static_cast<size_t>(info.channels);
    // Channels beyond the second are dropped.
    m_kept = std::min<size_t>(m_channels, 2);
}

size_t Sound::decodeMore(size_t wanted) {
    constexpr size_t block = 4096;
    std::vector<float> samples(block * m_channels);  // as whole numbers, loud files would wrap around
    while (m_frames < wanted) {
        // Works in whole blocks: a wish for 1 frame yields up to 4096.
        const auto count = static_cast<size_t>(sf_readf_float(m_file.get(), samples.data(), block));
        for (size_t frame = 0; frame < count; ++frame)
            for (size_t side = 0; side < m_kept; ++side)
                m_samples.push_back(static_cast<int16_t>(
                    std::clamp(samples[frame * m_channels + side] * 32768, -32768.f, 32767.f)));
        m_frames += count;
        // A short block is the end; without a file, decode no longer comes here.
        if (count < block) {
            m_file.reset();
            break;
        }
    }
    return m_frames;
}

}  // namespace qzSimpleAudioEngine
