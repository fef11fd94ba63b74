#include <benchmark/benchmark.h>

#include "DrawingEngine.h"
#include "ImageUtils.h"
#include "QZSimpleAudioEngine.h"
#include "TestFolders.h"
#include "Voice.h"

using namespace stage;

namespace {

// What a child waits for when a jigsaw opens: a picture as large as the page, in 4 or 64 pieces.
void cuttingAJigsaw(benchmark::State& state) {
    DrawingEngine engine;
    const int across = int(state.range(0)), width = 1024 / across, height = 768 / across;
    const Image picture(1024, 768);
    const Ptr<Sprite> mask = Sprite::create(
        Texture::create({width, height, std::vector<uint8_t>(size_t(width * height) * 4, 255)}));
    for (auto _ : state) {
        for (int i = 0; i < across * across; ++i)
            benchmark::DoNotOptimize(ImageUtils::createMaskedImageFromSprite(
                picture, *mask, Point(float(i % across * width), float(i / across * height))));
        Counted::drainPool();
    }
}
BENCHMARK(cuttingAJigsaw)->Arg(2)->Arg(8)->Unit(benchmark::kMillisecond);

// One frame of sound of a band: all of its loops run, three of them are heard.
void mixingMusicLoops(benchmark::State& state) {
    const DrawingEngine engine;
    const TestFolders folders;
    auto& audio = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();
    for (int i = 0; i < state.range(0); ++i)
        audio.playEffect(folders.writeSound("content/loop" + std::to_string(i) + ".wav"), audio.untilStopped,
                         i < 3 ? 0.7f : 0.f, "-1");
    engine.director.step();  // with which they start
    engine.director.endFrame();
    constexpr size_t frames = qzSimpleAudioEngine::Voice::rate / 60;
    std::vector<float> stereo(2 * frames);
    for (auto _ : state) audio.mix(stereo.data(), frames);
    state.counters["voices"] = double(audio.voices().size());
    audio.reset();
}
BENCHMARK(mixingMusicLoops)->Arg(5)->Arg(20)->Unit(benchmark::kMicrosecond);

}  // namespace
