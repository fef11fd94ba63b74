#include <fstream>

#include "Image.h"
#include "Journal.h"
#include "Post.h"

namespace stage {

namespace {
unsigned bigEndian(std::istream& file, int bytes) {
    unsigned result = 0;
    for (; bytes > 0; --bytes) result = result << 8 | (file.get() & 0xFF);
    return result;
}

Size pngSize(std::istream& file) {
    file.seekg(16);  // the size is the first thing of the first chunk
    const unsigned width = bigEndian(file, 4), height = bigEndian(file, 4);
    return {static_cast<float>(width), static_cast<float>(height)};
}

// A JPEG is a row of segments: 0xFF, kind, length. The one that begins a frame has the size.
Size jpegSize(std::istream& file) {
    file.seekg(2);
    while (file && file.get() == 0xFF) {
        int kind = file.get();
        while (kind == 0xFF) kind = file.get();
        const unsigned length = bigEndian(file, 2);
        const bool isFrame = kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
        if (!isFrame) {
            file.seekg(static_cast<std::streamoff>(length) - 2, std::ios::cur);
            continue;
        }
        file.get();  // bits per colour
        const unsigned height = bigEndian(file, 2), width = bigEndian(file, 2);
        return {static_cast<float>(width), static_cast<float>(height)};
    }
    return {};
}
}  // namespace

Size Image::size(const std::string& name) {
    std::ifstream file(resolveFile(name), std::ios::binary);
    const unsigned start = bigEndian(file, 4);
    const Size size = start == 0x89504E47 ? pngSize(file) : start >> 8 == 0xFFD8FF ? jpegSize(file) : Size();
    if (file && size.width > 0 && size.height > 0) return size;
    log(6, "QZ", "There is no size of a picture in %s", name.c_str());
    return {};
}

}  // namespace stage
