/*
 * Plays short effects and follows which calls the audio engine makes to the installed
 * ISoundManager, and in whose name. Heard gathers them in one text. The engine gets it by pointer,
 * so it is taken out before it goes out of scope, and the engine must then play on without it.
 */
#include "QZSimpleAudioEngine.h"
#include "Run.h"
#include "ScriptServices.h"
#include "TestFolders.h"

using qzSimpleAudioEngine::QZSimpleAudioEngine;

namespace {

struct Heard : WUX::ISoundManager {
    std::string all;
    ISoundManager* init() override { return this; }
    void registerBehavior(WUX::Behavior*) override {}
    void unRegisterBehavior(WUX::Behavior*) override {}
    // Starts the text anew, where the other calls append to it.
    void onPlay(const std::string& owner, const std::string& path) override { all = path + owner + " play"; }
    void onPause(const std::string& owner, const std::string&) override { all += owner + " pause"; }
    void onResume(const std::string& owner, const std::string&) override { all += owner + " resume"; }
    void onStop(const std::string& owner, const std::string&) override { all += owner + " stop"; }
};

struct SoundManager : Run {};

TEST_F(SoundManager, hearsOfEffectsWithOwner) {
    const TestFolders folders;
    // 8000 samples a second, one byte each, half a second.
    const std::string sound = folders.write(
        "documents/a.wav",
        std::string("RIFF\xc4\x0f\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x8\0"
                    "data\xa0\x0f\0\0",
                    44) +
            std::string(4000, '\x80'));
    QZSimpleAudioEngine& engine = QZSimpleAudioEngine::sharedEngine();
    Heard heard;
    WUX::ISoundManager::setInstance(&heard);
    // The owner "-1" must not be told of: its stop would show in the text. The pause and resume
    // name the popup, but are reported for the ball, which started the sound.
    engine.playEffect(sound, 1, "-1");
    const int id = engine.playEffect(sound, 1, "ball");
    engine.pauseEffect(id, "popup", sound);
    engine.resumeEffect(id, "popup", sound);
    seconds(1);
    EXPECT_EQ(heard.all, sound + "ball playball pauseball resumeball stop");
    // If playing still reached the old listener, its text would now end in "play".
    WUX::ISoundManager::setInstance(nullptr);
    engine.playEffect(sound, 1, "ball");
    EXPECT_TRUE(heard.all.ends_with("stop"));
    engine.reset();
}

}  // namespace
