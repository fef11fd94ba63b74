/*
 * Times filling on a paint canvas, and drawing, saving and loading a full sticker book.
 * canvasRoundTrip gives the cost that canvasBucket is to be held against. The sticker benchmarks
 * share FullStickerBook, whose constructor writes a book, loads it, paints its page and saves it
 * to the same path, from which load() reads it again.
 */
#include <benchmark/benchmark.h>

#include "DrawingEngine.h"
#include "Scene.h"
#include "StickerBookMgr.h"
#include "TestFolders.h"

using namespace stage;

namespace {

// What a fill can't do without, to compare it with: the page drawn, read back and uploaded.
void canvasRoundTrip(benchmark::State& state) {
    const DrawingEngine engine;
    const Ptr<RenderTexture> picture = RenderTexture::create(engine.width, engine.height);
    const Ptr<Node> page = ColorLayer::create({200, 100, 0, 255});
    for (auto _ : state) {
        picture->begin();
        page->visit();
        picture->end();
        picture->texture()->update(picture->readPixels({0, 0, engine.width, engine.height}).data());
        picture->texture()->id();
    }
}
BENCHMARK(canvasRoundTrip)->Unit(benchmark::kMillisecond);

// All of an empty page (0), or a comb whose teeth are three pixels wide (1).
void canvasBucket(benchmark::State& state) {
    const DrawingEngine engine;
    const Ptr<WUPaintEngine> canvas = WUPaintEngine::create();
    Image walls(engine.width, engine.height);
    // Walls one pixel wide stand at x = 0, 4, 8 and so on, from row 8 on; the eight rows before
    // that stay open and join the gaps into one area. With argument 0 the loop ends before its
    // first turn and there are no walls.
    for (int x = 0; state.range(0) && x < engine.width; x += 4)
        for (int y = 8; y < engine.height; ++y) walls.setPixel(x, y, {0, 0, 0, 255});
    canvas->stampSpriteOnCanvas(*Sprite::create(Texture::create(walls)));
    uint8_t red = 0;
    // The byte wraps around: red is 64, 128, 192, 0, then 64 again. Each fill thus differs in
    // colour from the one before and has something to change.
    for (auto _ : state) canvas->fillColorFrom({2, 2}, {red += 64, 100, 0, 255});
}
BENCHMARK(canvasBucket)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// A painted sticker book with 200 stickers of four kinds.
struct FullStickerBook : DrawingEngine {
    FullStickerBook() {
        Image picture(128, 128);
        std::fill(picture.bytes().begin(), picture.bytes().end(), 200);
        for (const char* name : {"a", "b", "c", "d"}) picture.save(folders / "content/" + name + ".png");
        StickerBookFile file;
        // Twenty to a row, in ten rows. Sticker 45 has picture b, since 45 % 4 is 1, and stands in
        // column 5 of row 2, at 250 and 140.
        for (int i = 0; i < 200; ++i)
            file.stickers.push_back({std::string(1, "abcd"[i % 4]) + ".png", "", 0, 50.f * (i % 20),
                                     70.f * (i / 20), 7.f * i, 1, 1});
        file.write(path);
        record.bottomRightX.setFloat(100);
        record.topLeftY.setFloat(100);
        director.runScene(scene.get());
        load();
        // Painted only after load(), which builds the engine node, and then saved so that later
        // loads read this book.
        record.paintMgr()->stickerEngine().getPaintEngine()->fillColorFrom({1, 1}, {200, 100, 0, 255});
        record.saveStickerBook(path);
    }
    // The old node leaves before the new one is built. The frame and the wait at the end put the
    // first drawing into the loading time.
    void load() {
        scene->removeAllChildren();
        record.xmlPath.setString(path);
        record.m_pEngineNode = record.createEngineNode(nullptr);
        scene->addChild(record.getEngineNode());
        frame();
        waitUntilDrawn();
    }

    // Stays ahead of path, which is built from it: members are initialised in the order of their
    // declaration.
    const TestFolders folders;
    const std::string path = folders / "documents/stickerbook.xml";
    const Ptr<Scene> scene = Scene::create();
    QzStickerBook record;
};

void stickerBookFrame(benchmark::State& state) {
    const FullStickerBook book;
    for (auto _ : state) book.frame(), book.waitUntilDrawn();
}
BENCHMARK(stickerBookFrame)->Unit(benchmark::kMillisecond);

void stickerBookSave(benchmark::State& state) {
    const FullStickerBook book;
    for (auto _ : state)
        if (!book.record.saveStickerBook(book.path)) state.SkipWithError("it isn't saved");
}
BENCHMARK(stickerBookSave)->Unit(benchmark::kMillisecond);

void stickerBookLoad(benchmark::State& state) {
    FullStickerBook book;
    for (auto _ : state) book.load();
    // A load that dropped stickers would look fast, so the number is checked after the timing.
    if (book.record.paintMgr()->stickerEngine().stickers().size() != 200)
        state.SkipWithError("some are lost");
}
BENCHMARK(stickerBookLoad)->Unit(benchmark::kMillisecond);

}  // namespace
