/*
 * Plays generated files through the shared QZSimpleAudioEngine and checks lengths, end times,
 * pauses, fades and single samples. Two clocks drive it: frame() and its relatives let the engine
 * start and end sounds, while listen() pulls mixed samples by hand, in the place of a device.
 * Ended effects reach the finished handler, which notes their owner with the frame number. The
 * last test alone opens a device, in a process of its own.
 */
#include <SDL.h>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sndfile.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "QZSimpleAudioEngine.h"
#include "Run.h"
#include "TestFolders.h"

using namespace qzSimpleAudioEngine;
using testing::Each;

namespace {

// Serves both as the sample rate and as a length: a file of this many frames lasts one second.
constexpr int second = 44100;

struct Audio : Run {
    QZSimpleAudioEngine& engine = QZSimpleAudioEngine::sharedEngine();
    TestFolders folders;
    std::string folder = folders / "documents/";

    Audio() {
        engine.setFinishedHandler([this](const std::string&, const std::string& owner) { note(owner); });
    }
    // The engine is shared, so voices left over would play on into the next test.
    ~Audio() override { engine.reset(); }

    // A rising line, so that every sample tells its place.
    std::string write(const std::string& name, int frames, int format = SF_FORMAT_WAV | SF_FORMAT_PCM_16,
                      int rate = second, float height = 0.5f) {
        SF_INFO info{};
        info.samplerate = rate, info.channels = 1, info.format = format;
        SNDFILE* file = sf_open((folder + name).c_str(), SFM_WRITE, &info);
        for (int i = 0; i < frames; ++i) {
            // Counting from i + 1 keeps the first sample above 0, so it differs from silence, and
            // lets the last reach the full height: 1000 frames run from 0.0005 to 0.5.
            const float sample = height * static_cast<float>(i + 1) / static_cast<float>(frames);
            sf_writef_float(file, &sample, 1);
        }
        sf_close(file);
        return folder + name;
    }

    // Samples are interleaved, left before right, so frame n lies at 2 * n and 2 * n + 1.
    std::vector<float> listen(size_t frames) {
        std::vector<float> stereo(2 * frames);
        engine.mix(stereo.data(), frames);
        return stereo;
    }
};

TEST_F(Audio, durationsAreExactWhateverTheHeaderSays) {
    const int mp3 = SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, ogg = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    EXPECT_FLOAT_EQ(engine.getFileDuration(write("a.wav", second * 3 / 2)), 1.5f);
    // An MP3 under another extension: the content has to decide, not the name.
    EXPECT_FLOAT_EQ(engine.getFileDuration(write("recording.3gp", second * 3 / 2, mp3)), 1.5f);
    // 33075 frames at 22050 per second are 1.5 s as well.
    EXPECT_FLOAT_EQ(engine.getFileDuration(write("low.ogg", 33075, ogg, 22050)), 1.5f);

    const std::string whole = write("whole.ogg", 10 * second, ogg);
    std::filesystem::resize_file(whole, std::filesystem::file_size(whole) / 2);
    // The limits are wide because half the bytes of a compressed file needn't be exactly half its
    // time.
    EXPECT_GT(engine.getFileDuration(whole), 1);
    EXPECT_LT(engine.getFileDuration(whole), 9);

    std::ofstream(folder + "empty.mp3");
    std::ofstream(folder + "text.mp3") << "no sound at all";
    // The empty name leaves the path of the folder itself, which has to count as no sound too.
    for (const char* name : {"empty.mp3", "text.mp3", "missing.mp3", ""})
        EXPECT_EQ(engine.getFileDuration(folder + name), 0) << name;
}

TEST_F(Audio, aReRecordedFileIsReadAnewOnceUnloaded) {
    const std::string path = write("voice.wav", second);
    engine.playEffect(path, 1, "old");
    EXPECT_EQ(engine.getFileDuration(path), 1);
    // The old voice is still playing here. It has to keep its own samples through the unloading
    // and the rewriting, and so ends after its full second, at frame 61.
    engine.unloadEffect(path);
    write("voice.wav", second / 2);
    EXPECT_EQ(engine.getFileDuration(path), 0.5);
    engine.playEffect(path, 1, "new");
    frames(61);
    EXPECT_EQ(notes(), "31 new, 61 old");
}

TEST_F(Audio, effectsEndInTheFrameInWhichTheirTimeIsOver) {
    const std::string half = write("half.wav", second / 2);
    engine.playEffect(half, 3, "thrice");
    engine.playEffect(half, 1, "once");
    // At double speed a round takes 0.25 s, so two rounds end with "once". A volume of 0 doesn't
    // keep the end from being reported.
    engine.playEffect(half, 2, 0, 0, 2, "silent");
    engine.playEffect(write("other.wav", 24000, SF_FORMAT_WAV | SF_FORMAT_FLOAT, 48000), 1, "other rate");
    engine.playEffect(half, 0, "never");
    engine.playEffect("missing.wav", 1, "missing");
    const int stopped = engine.playEffect(half, 1, "stopped");
    // 999 rounds of 50 samples would be over after about 1.13 s, or 68 frames. The voice is still
    // there after 110, so 999 means without end.
    const int endless = engine.playEffect(write("tick.wav", 50), 999, "endless");
    frames(10);
    engine.stopEffect(stopped);
    frames(100);
    // Half a second is 30 frames, and the end is noted in the next one: 31, or 91 for three
    // rounds. Sounds that were stopped, missing or asked for zero rounds leave no note.
    EXPECT_EQ(notes(), "31 once, 31 silent, 31 other rate, 91 thrice");
    ASSERT_EQ(engine.voices().size(), 1);
    EXPECT_EQ(engine.voices()[0].id, endless);
}

// Two loops, one on each side, are the same curve for a hundred rounds: they start together, although one was
// asked for later, go on together after a pause, and no sample is missing between the rounds.
TEST_F(Audio, loopsStayInStepWithoutAGap) {
    constexpr size_t length = 1000, rounds = 100;
    const std::string loop = write("loop.wav", length);
    const int left = engine.playEffect(loop, 1, -1, 1, rounds, "-1");
    // No frame has passed yet, so the left loop hasn't begun; the frame after the second call
    // starts both.
    listen(300);
    const int right = engine.playEffect(loop, 1, 1, 1, rounds, "-1");
    frame();
    listen(12345);
    engine.pauseEffect(left, "page", loop);
    // The left loop is already asked to pause but sounds on until the next frame, when both stop
    // together.
    listen(10);
    engine.pauseEffect(right, "page", loop);
    frame();
    listen(1000);  // fades
    EXPECT_THAT(listen(100), Each(0));
    engine.resumeEffects({left, right}, {loop, loop}, "page");
    frame();
    listen(1000);  // fades in

    // The sample reached so far: 12345 + 10 before the pause, 735 for one frame and 1000 while
    // fading in, 14090 in all. The samples of the fade-out don't count.
    size_t place = 12345 + 10 + second / 60 + 1000;
    // Reaches 100 frames past the last round, where silence is expected.
    const std::vector<float> sound = listen(rounds * length + 100 - place);
    for (size_t i = 0; i < sound.size(); i += 2, ++place) {
        const float expected =
            place < rounds * length ? 0.5f * static_cast<float>(place % length + 1) / length : 0;
        ASSERT_NEAR(sound[i], expected, 1e-4) << place;
        // Each channel carries one of the loops, so equal samples show that they are in step.
        ASSERT_EQ(sound[i], sound[i + 1]) << place;
    }
}

TEST_F(Audio, aSoundWaitsUntilEveryReasonIsLifted) {
    const std::string file = write("a.wav", second);
    const int id = engine.playEffect(file, 1, "7");
    const auto playing = [&] { return !engine.voices()[0].paused; };
    engine.pauseEffect(id, "7", file);
    engine.pauseAllEffects();
    // Lifts the reason "7" alone; the general pause still holds the sound.
    engine.resumeEffects({id}, {file}, "7");
    EXPECT_FALSE(playing());
    engine.resumeAllEffects();
    EXPECT_TRUE(playing());
    // Pausing twice for the same reason counts once, and "-1" below lifts the reasons of all
    // owners, here "7" and "8".
    engine.pauseEffects({id, id}, {file, file}, "7");
    engine.pauseEffects({id}, {file}, "8");
    engine.resumeEffect(id, "-1", "-1");
    EXPECT_TRUE(playing());

    frames(10);
    engine.pauseEffect(id, "7", file);
    frames(100);
    engine.resumeEffect(id, "7", file);
    frames(60);
    // One second ends at frame 61, and the 100 frames of pause put it off to 161.
    EXPECT_EQ(notes(), "161 7");
}

TEST_F(Audio, endedIdsAreHarmlessAndNeverComeBack) {
    const std::string file = write("a.wav", 100);
    // Even a sound that can't be played uses up an id, so the ids keep rising.
    const int first = engine.playEffect(file, 1, "-1"), missing = engine.playEffect("", 1, "-1");
    frames(3);
    const int second_ = engine.playEffect(file, 1, "-1");
    EXPECT_TRUE(0 < first && first < missing && missing < second_);
    for (const int id : {first, missing, 0, -1}) {
        engine.stopEffect(id);
        engine.setEffectVolume(id, 0);
        engine.pauseEffect(id, "x", file);
        engine.resumeEffect(id, "-1", "-1");
    }
    EXPECT_EQ(engine.voices().size(), 1);
}

TEST_F(Audio, musicIsApartFromTheEffects) {
    const std::string file = write("music.wav", second);
    engine.setBackgroundMusicVolume(0.25);
    engine.playBackgroundMusic(file, true, 0.5);
    frames(100);
    EXPECT_TRUE(engine.isBackgroundMusicPlaying());
    // The first frame merely starts the music: 99 / 60 + 0.5 = 2.15 s, less two whole rounds of
    // the one second file, leaves 0.15.
    EXPECT_NEAR(engine.voices()[0].seconds, (100 - 1) / 60. + 0.5 - 2, 1e-6);
    EXPECT_EQ(engine.voices()[0].volume, 0.25);

    engine.pauseAllEffects();
    EXPECT_TRUE(engine.isBackgroundMusicPlaying());
    engine.pauseBackgroundMusic();
    EXPECT_FALSE(engine.isBackgroundMusicPlaying());
    EXPECT_TRUE(engine.isBackgroundMusicPaused());
    engine.resumeBackgroundMusic();
    EXPECT_TRUE(engine.isBackgroundMusicPlaying());

    engine.playBackgroundMusic(file, false);
    // New music takes the place of the old instead of joining it.
    ASSERT_EQ(engine.voices().size(), 1);
    EXPECT_EQ(engine.voices()[0].seconds, 0);
    frames(61);
    EXPECT_FALSE(engine.isBackgroundMusicPlaying());
    // The end of music isn't reported to the finished handler, unlike that of effects.
    EXPECT_EQ(notes(), "");
}

// A curve that breaks off is heard as a click.
TEST_F(Audio, whatIsInterruptedFades) {
    // The line climbs to 0.5 in 10 s, so it stands at 0.25 after 5 s and at 0.4 after 8 s.
    engine.playBackgroundMusic(write("music.wav", 10 * second), true, 5);
    frame();
    std::vector<float> heard = listen(1000);
    // Appends the next stretch to what was heard before, so the final loop also checks the seams
    // between the steps.
    const auto hear = [&] {
        for (const float sample : listen(1000)) heard.push_back(sample);
        return heard.back();
    };
    engine.pauseBackgroundMusic();
    frame();
    EXPECT_EQ(hear(), 0);
    engine.resumeBackgroundMusic();
    frame();
    EXPECT_NEAR(hear(), 0.25, 0.01);
    engine.setBackgroundMusicPosition(8);
    EXPECT_NEAR(hear(), 0.4, 0.01);
    engine.stopBackgroundMusic();
    EXPECT_EQ(hear(), 0);
    // Compares samples of the same channel, two places apart. A cut from 0.25 to 0 would be far
    // above the limit.
    for (size_t i = 2; i < heard.size(); ++i) ASSERT_NEAR(heard[i], heard[i - 2], 0.002) << i / 2;

    // What begins anew is as loud as at first.
    engine.playBackgroundMusic(write("beat.wav", 100), true);
    frame();
    listen(1000);
    engine.setBackgroundMusicPosition(0);
    // Frame 699 is the last of a beat of 100 (699 % 100 = 99), where the line is at its full 0.5.
    EXPECT_NEAR(listen(1000)[2 * 699], 0.5, 0.001);
}

TEST_F(Audio, loudSoundsDontOverflow) {
    for (const int format : {SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, SF_FORMAT_WAV | SF_FORMAT_FLOAT}) {
        // The format is part of the name, so the second round doesn't meet the first one's file.
        const std::string loud = write("loud" + std::to_string(format), second, format, second, 1.3f);
        engine.playEffect(loud, 1, "-1");
        frame();
        const std::vector<float> alone = listen(second - 100);
        // A sample that wraps round on overflow would turn up far below 0. The small margin leaves
        // room for the ripples of lossy coding.
        EXPECT_THAT(alone, Each(testing::AllOf(testing::Ge(-0.01f), testing::Le(1))));
        // Index 44100 is the left sample of frame 22050, halfway up: 1.3 / 2 = 0.65.
        EXPECT_NEAR(alone[second], 0.65, 0.01);
        for (int i = 0; i < 50; ++i) engine.playEffect(loud, 1, "-1");
        frame();
        EXPECT_THAT(listen(second - 100), Each(testing::AllOf(testing::Ge(-0.5f), testing::Le(1))));
        engine.reset();
    }
}

// The server is a pipe: SDL's "disk" driver waits until somebody reads it, and stops when nobody does any more. In a
// process of its own, as a device is never closed; that process ends while the driver waits again. It is started anew,
// as after a fork the graphics driver waits at the end for threads that it doesn't have.
TEST_F(Audio, playsOnUntilTheSoundServerAnswersAndIsHeardThen) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto play = [&] {
        alarm(60);  // or it would play for ever where nothing is heard
        // Writing to a pipe whose reader has closed would otherwise kill the process.
        std::signal(SIGPIPE, SIG_IGN);
        const std::string server = folders / "server", word = write("word.wav", second);
        mkfifo(server.c_str(), 0600);
        // The driver and its file have to be chosen before the device is opened.
        setenv("SDL_DISKAUDIOFILE", server.c_str(), 1);
        SDL_SetHint(SDL_HINT_AUDIODRIVER, "disk");
        engine.openDevice();
        // The second round shows that sound comes back after the reader has gone away.
        for (int starts = 0; starts < 2; ++starts) {
            engine.playEffect(word, 1, "7");
            seconds(2);
            // The one second effect has to end by the clock though nobody takes its samples. The
            // exit code 1 fails the test.
            if (!engine.voices().empty()) std::_Exit(1);
            engine.playBackgroundMusic(word, true);
            // Non-blocking, so that frames go on while the pipe is still empty.
            const int reader = open(server.c_str(), O_RDONLY | O_NONBLOCK);
            constexpr std::array<char, 8192> silence{};
            auto heard = silence;
            // Goes on until a block arrives that isn't all zeros, which means that the music is
            // heard.
            do frame();
            while (read(reader, heard.data(), heard.size()) <= 0 || heard == silence);
            // With the reader gone the driver's writing fails; the frames below run until the
            // device no longer reports that it plays.
            close(reader);
            while (SDL_GetAudioDeviceStatus(2) == SDL_AUDIO_PLAYING) frame();
            engine.stopBackgroundMusic();
        }
        seconds(2);
        std::exit(0);
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(0), "");
}

}  // namespace
