/*
 * Times the cutting of a picture into the pieces of a 4 by 3 grid, and beside it, as a measure,
 * drawing that picture uncut as many times into one texture. Both use a JigsawTable for engine,
 * photo and grid, and close each turn with finish(), so that drawing still under way is counted
 * too.
 */
#include <benchmark/benchmark.h>

#include "ComposedPictures.h"
#include "DrawingEngine.h"
#include "JigsawGrid.h"
#include "RenderTexture.h"
#include "TestFolders.h"

namespace {

struct JigsawTable : DrawingEngine {
    static constexpr JigsawGrid grid{4, 3};
    static constexpr stage::Size size{width, height};

    JigsawTable() {
        stage::Image(width, height).save(folders / "content/photo.png");
        photo.image.setStringList("photo.png");
    }
    void finish() const {
        waitUntilDrawn();
        director.endFrame();
    }

    TestFolders folders;
    QzObject photo;
};

void cutPictureIntoTwelvePieces(benchmark::State& state) {
    JigsawTable table;
    for (auto _ : state) {
        // Flattened once a turn and shared by all twelve pieces, so its cost is in the result
        // once.
        const stage::Ptr<stage::Sprite> whole = flattened(table.photo);
        for (int number = 0; number < table.grid.pieces(); ++number) {
            QzObjectStructMaskedItem piece;
            piece.maskImage.setStringList(table.grid.mask(number));
            piece.maskRect = table.grid.calcJigsawPuzzlePartRectRelToRect(table.size, number);
            piece.sourceSprite = whole;
            if (!buildMasked(piece, piece)) return state.SkipWithError("a mask is missing");
        }
        table.finish();
    }
}
// Real time counts, since waiting for the GPU may use little processor time.
BENCHMARK(cutPictureIntoTwelvePieces)->Unit(benchmark::kMillisecond)->UseRealTime();

void drawPictureTwelveTimesIntoTexture(benchmark::State& state) {
    JigsawTable table;
    const stage::Ptr<stage::Sprite> whole = stage::Sprite::create(table.folders / "content/photo.png");
    // With its lower left corner at the origin, the photo, which has the canvas's size, covers it
    // exactly.
    whole->setAnchor({0, 0});
    for (auto _ : state) {
        stage::RenderTexture* canvas = stage::RenderTexture::create(table.width, table.height);
        canvas->begin();
        for (int number = 0; number < table.grid.pieces(); ++number) whole->visit();
        canvas->end();
        table.finish();
    }
}
BENCHMARK(drawPictureTwelveTimesIntoTexture)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
