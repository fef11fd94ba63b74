/*
 * Lets tests draw pages on one screen shared by the whole process, read the last frame back as an
 * image and compare images with reference files. The constructor opens the screen before it
 * creates the renderer, then draws a frame, so picture() has something to read at once. The
 * destructor takes the renderer away but leaves the screen open for the next test.
 */
#include "Drawn.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "CMService.h"
#include "Director.h"
#include "Paths.h"
#include "Post.h"
#include "Renderer.h"
#include "Screen.h"
#include "View.h"

using namespace stage;

namespace {
constexpr int screenSize = 1024;  // pages are drawn into its lower left corner

Screen& screen() {
    static Screen* const screen = Screen::open("", screenSize, screenSize, true).release();  // until the end
    return *screen;
}
}  // namespace

Drawn::Drawn(float width, float height) : Run(width, height) {
    screen();
    Director::get().setRenderer(Renderer::create());
    frame();
}

Drawn::~Drawn() { Director::get().setRenderer(nullptr); }

Image Drawn::picture() {
    const Size page = Director::get().view().frameSize();
    const int width = static_cast<int>(page.width), height = static_cast<int>(page.height);
    // The crop counts rows from the top while the page lies at the bottom, so a page 48 high
    // starts at row 1024 - 48 = 976.
    return screen().picture().crop(0, screenSize - height, width, height);
}

testing::AssertionResult looksLike(const std::string& name, const Image& actual, int tolerance) {
    const std::string path = paths::tests + "/pictures/" + name + ".png";
    // A save that fails falls through to the comparison.
    if (std::getenv("MIROVEL_NEW_PICTURES") && actual.save(path)) return testing::AssertionSuccess();

    const bool isOutside = resolveFile(path).empty();  // of the folders that the test has made
    // The resolver is global, so it is switched off just for this load and put back directly after
    // it.
    if (isOutside) setFileResolver({});
    const Image expected = Image::fromFile(path);
    if (isOutside) setFileResolver(&WUX::CMService::lookForFile);
    Image difference(actual.width(), actual.height());
    int wrong = 0, worst = 0;
    for (int y = 0; y < actual.height(); ++y)
        for (int x = 0; x < actual.width(); ++x) {
            const Color4 a = actual.pixel(x, y), e = expected.pixel(x, y);
            const int most = std::max(
                {std::abs(a.r - e.r), std::abs(a.g - e.g), std::abs(a.b - e.b), std::abs(a.a - e.a)});
            // The worst channel decides: with a tolerance of 8, a pixel that is 8 off passes and
            // one that is 9 off is wrong.
            wrong += most > tolerance;
            worst = std::max(worst, most);
            difference.setPixel(x, y, most > tolerance ? Color4{255, 0, 0, 255} : Color4{0, 0, 0, 255});
        }
    // The loop covers the actual picture alone, so a larger reference that agrees there fails
    // here, with 0 pixels in the message.
    const bool sameSize = expected.width() == actual.width() && expected.height() == actual.height();
    if (sameSize && wrong == 0) return testing::AssertionSuccess();

    const std::string folder = paths::build + "/failed-pictures/" + name;
    std::filesystem::create_directories(folder);
    if (!expected.empty()) expected.save(folder + "/expected.png");
    actual.save(folder + "/actual.png");
    difference.save(folder + "/difference.png");
    return testing::AssertionFailure() << wrong << " pixels differ, by up to " << worst << "; see " << folder;
}
