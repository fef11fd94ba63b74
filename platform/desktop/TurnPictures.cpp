/*
 * Plays page turns in 16 ways and lays reduced pictures of them out in one image, a row for each
 * way. savePageTurns runs the frame loop itself, so it decides at which frame of a turn the screen
 * is drawn, and putSmall then copies that screen into its cell.
 */
#include "TurnPictures.h"

#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "FrameLoop.h"
#include "IContentController.h"
#include "QzScenes.h"
#include "Screen.h"

using namespace stage;

namespace {
constexpr int shrink = 8, moments = 4, ways = 16;

void play(FrameLoop& loop, int frames) {
    for (int i = 0; i < frames; ++i) loop.frame(false);
}

void putSmall(const Image& picture, Image& all, int left, int top) {
    // Whole blocks only: the division drops up to seven pixels at the right and lower edges.
    for (int y = 0; y < picture.height() / shrink; ++y)
        for (int x = 0; x < picture.width() / shrink; ++x) {
            int r = 0, g = 0, b = 0;
            // One index runs through the 8 by 8 block: 10 is column 2 of row 1.
            for (int i = 0; i < shrink * shrink; ++i) {
                const Color4 pixel = picture.pixel(x * shrink + i % shrink, y * shrink + i / shrink);
                r += pixel.r, g += pixel.g, b += pixel.b;
            }
            const auto mean = [](int sum) { return static_cast<uint8_t>(sum / (shrink * shrink)); };
            all.setPixel(left + x, top + y, {mean(r), mean(g), mean(b), 255});
        }
}
}  // namespace

bool savePageTurns(FrameLoop& loop, const Screen& screen, const std::string& file) {
    // Gives the book 60 frames to open before it is asked for its pages.
    play(loop, 60);
    IContentController* book = CQZActionsInterfaces::ms_pContentController;
    QzScenes* scenes = book ? book->getScenes() : nullptr;
    // The turns go between pages 0 and 1, so both have to exist.
    if (!scenes || scenes->m_scenes.size() < 2) return false;

    const int width = screen.width() / shrink, height = screen.height() / shrink;
    Image all(4 * moments * width, ways * height);
    for (int way = 0; way < ways; ++way) {
        int left = 0;
        for (const bool fromRight : {false, true})
            for (const int page : {1, 0}) {
                scenes->pageTurnDirectionFromLeft.setBool(fromRight);
                book->goTo(page, way, 1, true);
                for (int moment = 0; moment < moments; ++moment, left += width) {
                    // Takes pictures 9, 24, 39 and 54 frames after the start of a turn; with the
                    // 30 frames below, 84 pass before the next turn begins.
                    play(loop, moment ? 15 : 9);
                    Director::get().draw();
                    putSmall(screen.picture(), all, left, way * height);
                }
                play(loop, 30);
            }
    }
    return all.save(file);
}
