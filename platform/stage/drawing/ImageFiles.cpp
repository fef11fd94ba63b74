// Pictures as PNG and JPEG files. Both libraries report a fault by jumping back to `setjmp`: what has a
// destructor is made before that call, or belongs to the caller.

#include <algorithm>
#include <cctype>
#include <csetjmp>
#include <cstdio>
#include <filesystem>
#include <memory>

// These need <cstdio> first.
#include <jpeglib.h>

#include <jerror.h>
#include <png.h>

#include "Files.h"
#include "Image.h"
#include "Journal.h"
#include "Post.h"

namespace stage {

namespace {
// What a decoder is asked for and what it has found. The name is a reference, so a Decoding must
// not outlive the string given to decode().
struct Decoding {
    const std::string& name;
    bool wantsPixels;
    Size size{};
    Image image{};
    std::string fault{};  // none for a size that `Image::canHave` has refused

    // With the size from the head of the file. Answers whether to go on.
    bool begin(unsigned width, unsigned height) {
        // A refusal leaves the fault empty, so decode() hands back a zero size and an empty
        // picture without a message of its own.
        if (!Image::canHave(width, height, name.c_str())) return false;
        size = {float(width), float(height)};
        if (wantsPixels) image = Image(int(width), int(height));
        return wantsPixels;
    }
    // Rows follow each other without gaps, 4 bytes a pixel: at a width of 100, row 3 starts at
    // byte 1200. Both decoders must deliver exactly that layout.
    uint8_t* row(unsigned y) { return &image.bytes()[size_t(4) * y * image.width()]; }
};

// --- PNG

void pngFailed(png_structp png, const char* why) {
    static_cast<Decoding*>(png_get_error_ptr(png))->fault = why;
    // libpng doesn't allow this function to return. The jump lands at the setjmp in decodePng,
    // with the reason already stored.
    png_longjmp(png, 1);
}

void decodePng(std::FILE* file, Decoding& result) {
    struct Reader {
        png_structp png;
        png_infop info = png_create_info_struct(png);
        ~Reader() { png_destroy_read_struct(&png, &info, nullptr); }
    } reader{
        png_create_read_struct(PNG_LIBPNG_VER_STRING, &result, pngFailed, [](png_structp, const char*) {})};
    const png_structp png = reader.png;
    // A fault in a call below comes back here. Returning runs the destructor of the reader, and
    // decode() drops the rows read so far.
    if (setjmp(png_jmpbuf(png))) return;
    png_init_io(png, file);
    png_read_info(png, reader.info);
    if (!result.begin(png_get_image_width(png, reader.info), png_get_image_height(png, reader.info))) return;
    // These four steps turn each kind of PNG into 8-bit RGBA, which row() counts on. They have to
    // be set before png_read_update_info.
    png_set_expand(png);  // palettes, fewer bits than 8, and a colour that stands for "transparent"
    png_set_scale_16(png);
    png_set_gray_to_rgb(png);
    png_set_add_alpha(png, 255, PNG_FILLER_AFTER);
    // Seven passes for an interlaced file, otherwise one. Later passes add to the rows of earlier
    // ones, so each must get the same memory again.
    const int passes = png_set_interlace_handling(png);
    png_read_update_info(png, reader.info);
    for (int pass = 0; pass < passes; ++pass)
        for (int y = 0; y < result.image.height(); ++y) png_read_row(png, result.row(y), nullptr);
}

// Answers an empty string on failure, which save() takes as a refusal. Without alpha, three of
// each four bytes are copied: 2 pixels shrink from 8 bytes to 6.
std::string encodePng(const Image& image, bool keepAlpha) {
    std::vector<uint8_t> opaque;
    if (!keepAlpha)
        for (auto pixel = image.bytes().begin(); pixel != image.bytes().end(); pixel += 4)
            opaque.insert(opaque.end(), pixel, pixel + 3);
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = image.width();
    png.height = image.height();
    png.flags = PNG_IMAGE_FLAG_FAST;  // a quarter of the time, for somewhat larger files
    png.format = keepAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    // An upper bound, worked out from the width, height and format set above. The write below
    // replaces it with the number of bytes used.
    size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    const auto bytes = std::make_unique_for_overwrite<char[]>(size);
    const uint8_t* pixels = keepAlpha ? image.bytes().data() : opaque.data();
    if (!png_image_write_to_memory(&png, bytes.get(), &size, 0, pixels, 0, nullptr)) return "";
    return {bytes.get(), size};
}

// --- JPEG

struct JpegFaults : jpeg_error_mgr {
    JpegFaults() {
        jpeg_std_error(this);
        error_exit = [](j_common_ptr jpeg) {
            // Handlers without captures get at their object through err, which therefore must
            // point to a JpegFaults.
            auto& self = *static_cast<JpegFaults*>(jpeg->err);
            self.format_message(jpeg, self.text);
            std::longjmp(self.back, 1);
        };
        // The library would fill what is cut off with grey. Its other warnings cost no pixels.
        emit_message = [](j_common_ptr jpeg, int) {
            if (jpeg->err->msg_code == JWRN_HIT_MARKER) jpeg->err->error_exit(jpeg);
        };
    }
    std::jmp_buf back;
    char text[JMSG_LENGTH_MAX] = "";
};

// Four inks to a pixel. Files with the marker of image editors store 255 for no ink, others 0.
void inksToColors(std::vector<uint8_t>& pixels, bool inverted) {
    const auto paper = [inverted](uint8_t ink) { return inverted ? ink : 255 - ink; };
    for (auto pixel = pixels.begin(); pixel != pixels.end(); pixel += 4) {
        // Rounds to the nearest value. With 0 for no ink, an ink of 51 and a black of 51 give (204
        // * 204 + 127) / 255 = 163. The black is needed for all three colours, so it is
        // overwritten only after them.
        for (int i = 0; i < 3; ++i) pixel[i] = uint8_t((paper(pixel[i]) * paper(pixel[3]) + 127) / 255);
        pixel[3] = 255;
    }
}

void decodeJpeg(std::FILE* file, Decoding& result) {
    // Declared before the reader, so that it is still there when the reader's destructor runs.
    JpegFaults faults;
    struct Reader : jpeg_decompress_struct {
        ~Reader() { jpeg_destroy_decompress(this); }
    } jpeg{};
    jpeg.err = &faults;
    if (setjmp(faults.back)) {
        result.fault = faults.text;
        return;
    }
    jpeg_create_decompress(&jpeg);
    jpeg_stdio_src(&jpeg, file);
    jpeg_read_header(&jpeg, true);
    if (!result.begin(jpeg.image_width, jpeg.image_height)) return;
    // The library can't turn CMYK into RGB, so those pixels stay four inks, which take 4 bytes too
    // and fit the same rows. The choice has to be made between reading the header and starting.
    if (jpeg.out_color_space != JCS_CMYK) jpeg.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&jpeg);
    while (jpeg.output_scanline < jpeg.output_height) {
        JSAMPROW row = result.row(jpeg.output_scanline);
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    if (jpeg.out_color_space == JCS_CMYK) inksToColors(result.image.bytes(), jpeg.saw_Adobe_marker);
}

std::string encodeJpeg(const Image& image) {
    JpegFaults faults;
    struct Writer : jpeg_compress_struct {
        uint8_t* bytes = nullptr;
        unsigned long size = 0;
        ~Writer() { jpeg_destroy_compress(this); }
    } jpeg{};
    jpeg.err = &faults;
    if (setjmp(faults.back)) return "";
    jpeg_create_compress(&jpeg);
    jpeg_mem_dest(&jpeg, &jpeg.bytes, &jpeg.size);
    jpeg.image_width = image.width();
    jpeg.image_height = image.height();
    jpeg.input_components = 4;
    jpeg.in_color_space = JCS_EXT_RGBX;
    // Needs the colour space set above, and would undo a quality set before it.
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, 90, true);
    jpeg_start_compress(&jpeg, true);
    while (jpeg.next_scanline < jpeg.image_height) {
        auto* row = const_cast<uint8_t*>(&image.bytes()[size_t(4) * jpeg.next_scanline * image.width()]);
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    const std::unique_ptr<uint8_t, void (*)(void*)> bytes(jpeg.bytes, std::free);
    return {bytes.get(), bytes.get() + jpeg.size};
}

// --- Either

Decoding decode(const std::string& name, bool wantsPixels) {
    Decoding result{name, wantsPixels};
    if (name.empty()) return result;  // content that may have a picture has none
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(resolveFile(name).c_str(), "rb"),
                                                               std::fclose);
    // Looks at the first byte and puts it back, so that the decoder reads the file from its start.
    // An empty file yields EOF and counts as neither kind.
    const int first = file ? std::ungetc(std::getc(file.get()), file.get()) : EOF;
    if (first == 0x89)
        decodePng(file.get(), result);
    else if (first == 0xFF)
        decodeJpeg(file.get(), result);
    else
        result.fault = file ? "neither PNG nor JPEG" : "there is no such file";
    if (result.fault.empty()) return result;
    const bool isCutOff = (first == 0x89 || first == 0xFF) && std::feof(file.get());
    log(6, "QZ", "Can't read the picture %s: %s%s", name.c_str(), result.fault.c_str(),
        isCutOff ? " (is the file cut off?)" : "");
    // A fresh one, because the result may hold a size and half a picture.
    return {name, wantsPixels};
}
}  // namespace

Image Image::fromFile(const std::string& name) { return decode(name, true).image; }

Size Image::size(const std::string& name) { return decode(name, false).size; }

bool Image::save(const std::string& path, bool keepAlpha) const {
    if (empty()) {
        log(6, "QZ", "An empty picture can't be saved as %s", path.c_str());
        return false;
    }
    // Only .jpg and .jpeg, in capitals or not, make a JPEG; any other ending, or none, makes a
    // PNG. A JPEG loses its alpha whatever keepAlpha says.
    std::string ending = std::filesystem::path(path).extension();
    std::ranges::transform(ending, ending.begin(), [](unsigned char letter) { return std::tolower(letter); });
    const bool isJpeg = ending == ".jpg" || ending == ".jpeg";
    const std::string bytes = isJpeg ? encodeJpeg(*this) : encodePng(*this, keepAlpha);
    if (bytes.empty()) log(6, "QZ", "Can't write %s: the encoder refuses the picture", path.c_str());
    return !bytes.empty() && writeFile(path, bytes);
}

}  // namespace stage
