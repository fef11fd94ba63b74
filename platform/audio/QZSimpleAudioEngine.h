#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace qzSimpleAudioEngine {

class Sound;

// Effects and background music.
//
// Any number of sounds play at once, none is cut off for another. What starts or resumes within one frame
// does so at the same sample, so that music loops stay in step. Without a device (tests, headless runs, no
// sound card) time passes by whole frames of the engine: ends of sounds are exact and runs repeat.
//
// An effect has an id, never used twice, and an owner: the id of the object on the page that plays it, or
// "-1". Calls with the id of an ended effect, 0 or −1 do nothing. Files may be bare resource names; a missing
// one plays nothing and still gives an id. Engine thread only, except `getFileDuration`.
class QZSimpleAudioEngine {
public:
    static constexpr int untilStopped = 999;  // as a count; more, and −1, mean the same

    static QZSimpleAudioEngine& sharedEngine();

    // --- Effects, played `count` times in a row. Pitch 1 is normal, 60 the highest, 0 counts as 1; pan goes
    // from −1, left, to 1.
    int playEffect(const std::string& path, int count = 1, const std::string& owner = "-1");
    int playEffect(const std::string& path, int count, float volume, const std::string& owner);
    int playEffect(const std::string& path, float pitch, float pan, float volume, int count,
                   const std::string& owner);
    void stopEffect(int id);  // no finished notice
    void stopEffects(const std::vector<int>& ids);
    bool isAlive(int id) const { return m_playing.contains(id); }  // plays or is paused
    void setEffectVolume(int id, float volume);                    // 0 to 1

    // A sound waits until every reason for its pause is lifted; "-1" lifts them all.
    void pauseEffect(int id, const std::string& reason, const std::string& path);
    void pauseEffects(const std::vector<int>& ids, const std::vector<std::string>& paths,
                      const std::string& reason);
    void resumeEffect(int id, const std::string& reason, const std::string& path);
    void resumeEffects(const std::vector<int>& ids, const std::vector<std::string>& paths,
                       const std::string& reason);
    // Every effect that plays now, for a reason of its own.
    void pauseAllEffects(const std::string& reason = "all effects");
    void resumeAllEffects(const std::string& reason = "all effects");

    // Unloading forgets what was read of a file; effects that play it go on.
    void preloadEffect(const std::string& path);
    void unloadEffect(const std::string& path);
    void unloadEffects(const std::vector<std::string>& paths);
    float getFileDuration(const std::string& path);  // seconds, exact, 0 when unreadable; any thread

    // --- Background music. It survives page turns; its volume holds for whatever plays next, too.
    void playBackgroundMusic(const std::string& path, bool loop, float offset = 0);
    void stopBackgroundMusic(bool release = true);
    void pauseBackgroundMusic(const std::string& reason = "music");
    void resumeBackgroundMusic(const std::string& reason = "music");
    void setBackgroundMusicVolume(float volume);
    void setBackgroundMusicPosition(float seconds);
    bool isBackgroundMusicPlaying() const;  // false while paused
    bool isBackgroundMusicPaused() const;
    int backgroundMusicId() const { return m_music; }  // like that of an effect
    std::string backgroundMusicFile() const;           // playing or paused, else ""

    // --- Who wants to know
    using Report = std::function<void(const std::string& file, const std::string& owner)>;
    void setFinishedHandler(Report handler);  // once per effect that ended by itself
    void finishedPlayingSound(const std::string& file,
                              const std::string& owner);  // one played elsewhere ended
    // What happens to effects that have an owner; `end` is a stop that nobody asked for.
    enum class Change { start, pause, resume, stop, end, volume };
    using OwnerReport = std::function<void(Change, const std::string& owner, const std::string& file)>;
    void setOwnerHandler(OwnerReport handler);

    // What is alive, for tests and tools.
    struct State {
        int id;
        std::string file, owner;
        float volume;
        double seconds;  // into the file
        bool paused;
    };
    std::vector<State> voices() const;

    // --- For the program and the engine
    bool openDevice();                       // answers whether the sound card plays now, or only later
    void mix(float* stereo, size_t frames);  // the next frames of sound, left and right in turn
    void reset();                            // silence, nothing loaded, no handlers

private:
    struct Playing;
    QZSimpleAudioEngine();
    std::shared_ptr<Sound> load(const std::string& file, size_t frames);
    void add(int id, Playing playing);
    Playing* find(int id) const;
    std::unique_ptr<Playing> remove(int id, Change why);
    void breakOff(Playing& playing);
    void endFrame();  // reports what has ended, starts what was asked for since the last one
    void tell(Change change, int id, const Playing& playing) const;

    // The engine thread alone adds and removes what plays. A device asks for samples on a thread of its own,
    // so that a page that takes long to load doesn't interrupt them; the lock guards what that thread reads.
    mutable std::mutex m_lock;
    std::map<int, std::unique_ptr<Playing>> m_playing;
    float m_loudness = 1;  // what the mix is divided by, lest many sounds together distort
    // Of all sounds that were stopped or paused: the next 12 ms.
    std::array<float, 2 * 529> m_fading{};

    std::map<std::string, std::shared_ptr<Sound>> m_loaded;
    std::mutex m_durationsLock;
    std::map<std::string, float> m_durations;
    int m_lastId = 0, m_music = 0;
    float m_musicVolume = 1;
    double m_due = 0;  // frames of sound for the time that has passed without a device
    std::weak_ptr<bool> m_frames;
    Report m_finished;
    OwnerReport m_ownerHandler;
};

}  // namespace qzSimpleAudioEngine

inline auto& audio() { return qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine(); }
