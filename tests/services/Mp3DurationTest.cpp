/*
 * Writes sound files that are a short head padded with zero bytes and checks the duration worked
 * out from the first frame's bit rate and the bytes from there on.
 */
#include "CMp3HeaderAnalayzer.h"
#include "Run.h"
#include "TestFolders.h"

namespace {

struct Mp3Duration : Run {
    TestFolders folders;
};

TEST_F(Mp3Duration, followsFromTheFirstFrame) {
    // 160000 bytes at 128 kbit/s are 160000 * 8 / 128000 = 10 seconds. In the second row 1001
    // bytes come first, among them an \xFF that starts no frame. The ID3 row has a 10 byte header
    // and 128 bytes of tag, whose \xFF\xFE must not be taken for a frame.
    const struct {
        std::string head;
        size_t size;
        float seconds;
    } cases[]{
        {"\xFF\xFB\x90", 160000, 10},                                  // MPEG-1, layer III, 128 kbit/s
        {std::string(999, 'x') + "\xFF\x01\xFF\xFB\x90", 161001, 10},  // behind a tag
        {"\xFF\xF3\x80", 80000, 10},                                   // MPEG-2, layer III, 64 kbit/s
        {"\xFF\xFF\x10", 40000, 10},                                   // MPEG-1, layer I, 32 kbit/s
        {"\xFF\xFB\xF0", 160000, 0.02f},                               // no known rate
        {std::string("ID3\4\0\0\0\0\1\0\xFF\xFE", 12) + std::string(126, 'x') + "\xFF\xFB\x90", 160138, 10},
        {"ID3", 160000, 0},
        {"\xFF", 1, 0},
    };
    for (const auto& row : cases) {
        std::string sound = row.head;
        sound.resize(row.size);
        folders.write("content/word.mp3", sound);
        EXPECT_NEAR(qzServices::CMp3HeaderAnalayzer("word.mp3").getDuration(), row.seconds, 0.001)
            << row.size << " " << int(row.head.back());
    }
    EXPECT_EQ(qzServices::CMp3HeaderAnalayzer("none.mp3").getDuration(), 0);
}

}  // namespace
