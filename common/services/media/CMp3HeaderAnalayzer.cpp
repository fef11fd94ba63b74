#include "CMp3HeaderAnalayzer.h"

#include <optional>

#include "CMService.h"
#include "Files.h"
#include "qzLog.h"

namespace {
// ISO/IEC 11172-3 and 13818-3, in kbit/s: MPEG-1 layers I, II and III, then MPEG-2 layer I, then II and III.
// An unknown rate makes the sound as short as possible.
constexpr uint16_t bitRates[16][5]{
    {65534, 65534, 65534, 65534, 65534},
    {32, 32, 32, 32, 8},
    {64, 48, 40, 48, 16},
    {96, 56, 48, 56, 24},
    {128, 64, 56, 64, 32},
    {160, 80, 64, 80, 40},
    {192, 96, 80, 96, 48},
    {224, 112, 96, 112, 56},
    {256, 128, 112, 128, 64},
    {288, 160, 128, 144, 80},
    {320, 192, 160, 160, 96},
    {352, 224, 192, 176, 112},
    {384, 256, 224, 192, 128},
    {416, 320, 256, 224, 144},
    {448, 384, 320, 256, 160},
    {65535, 65535, 65535, 65535, 65535},
};
// By the two bits for the version and the two for the layer.
constexpr uint8_t columns[4][4]{
    {0, 4, 4, 3},  // MPEG-2.5
    {0, 0, 0, 0},  // reserved
    {0, 4, 4, 3},  // MPEG-2
    {0, 2, 1, 0},  // MPEG-1
};
}  // namespace

namespace qzServices {

CMp3HeaderAnalayzer::CMp3HeaderAnalayzer(const std::string& file) {
    const std::optional<std::string> content = stage::readFile(WUX::CMService::lookForFile(file));
    if (!content) {
        qzLog(6, "QZ", "Error opening file: %s", file.c_str());
        return;
    }
    const size_t size = content->size();
    qzPrint("file size is %zu", size);
    const auto byte = [&](size_t at) -> uint8_t {
        return at < size ? static_cast<uint8_t>((*content)[at]) : 0;
    };
    size_t frame = 0;  // begins with twelve bits that are set, as may the texts and pictures of a tag
    if (content->starts_with("ID3")) {
        for (size_t i = 6; i < 10; ++i) frame = frame << 7 | (byte(i) & 0x7F);
        frame += byte(5) & 0x10 ? 20 : 10;  // its header, and perhaps a footer
    }
    while (frame < size && (byte(frame) != 0xFF || byte(frame + 1) < 0xF0))
        frame += byte(frame) == 0xFF ? 2 : 1;
    if (frame >= size) {
        qzLog(6, "QZ", "could not find sync byte  [%s]", file.c_str());
        return;
    }
    m_audioSize = size - frame;
    for (size_t i = 0; i < std::size(m_header); ++i) m_header[i] = byte(frame + i);
}

int CMp3HeaderAnalayzer::bitRateLookup() const {
    return bitRates[m_header[2] >> 4][columns[m_header[1] >> 3 & 3][m_header[1] >> 1 & 3]];
}

float CMp3HeaderAnalayzer::getDuration() const {
    if (!m_audioSize) return 0;
    qzPrint("bitrate is %d", bitRateLookup());
    const float seconds = static_cast<float>(m_audioSize) * 8 / static_cast<float>(bitRateLookup() * 1000);
    qzPrint("Duration before reduction %f", double(seconds));
    return seconds;
}

}  // namespace qzServices
