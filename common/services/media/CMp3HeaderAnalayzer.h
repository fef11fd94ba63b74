#pragma once

#include <cstdint>
#include <string>

namespace qzServices {

// How long an MP3 file plays, from its size and the bit rate of its first frame: exact when the rate is
// constant, and quick, since nothing is decoded.
class CMp3HeaderAnalayzer {
public:
    explicit CMp3HeaderAnalayzer(const std::string& file);  // by resource name

    int bitRateLookup() const;  // kbit/s
    float getDuration() const;  // seconds; 0 when the file is missing or holds no frame

private:
    uint8_t m_header[4] = {};
    size_t m_audioSize = 0;  // from the first frame on, in bytes; 0 without one
};

}  // namespace qzServices
