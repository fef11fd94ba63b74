/*
 * Mixes effects and music into one stereo stream, which SDL's thread pulls or, without a device,
 * endFrame moves on in silence. A sound is an entry in m_playing: the engine thread adds, pauses
 * and removes entries, while mix advances their voices under m_lock and marks those that are over.
 * endFrame then puts pauses into effect, and removes and reports what has ended. Music is such an
 * entry too, known by m_music. The device is opened on a detached thread, whose answer openDevice
 * or endFrame takes up.
 */
#include "QZSimpleAudioEngine.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <future>
#include <limits>
#include <set>
#include <thread>

#include "Clock.h"
#include "Director.h"
#include "Journal.h"
#include "Post.h"
#include "Voice.h"

namespace qzSimpleAudioEngine {

namespace {
const std::string everyReason = "-1", noOwner = "-1";
// The farthest a seek may go, so that even an infinite offset becomes a finite position.
constexpr float longest = 144000;  // seconds
// Taking finished rounds from infinity leaves infinity, so a voice needs no special case for
// endless loops.
constexpr double forever = std::numeric_limits<double>::infinity();

// These belong to the engine thread; the thread that opens a device hands over its result through
// `opening` alone.
SDL_AudioDeviceID device = 0;
std::future<std::pair<SDL_AudioDeviceID, std::string>> opening;  // 0 with the reason
double interval = 0, nextAttempt = 0;  // to open it anew, in seconds; no interval = it wasn't lost

// NaN fails the comparison and comes out as `low`.
float limited(float value, float low, float high) { return value > low ? std::min(value, high) : low; }

// A sound server may answer late or never: the book plays on meanwhile, and may end. So the thread that asks it is
// never waited for, and uses nothing but SDL.
void askForDevice() {
    // `anew` is worked out here, on the engine thread, because the new thread must not read
    // `interval`.
    std::packaged_task ask([anew = interval > 0] {
        if (anew && SDL_WasInit(SDL_INIT_AUDIO))
            SDL_QuitSubSystem(SDL_INIT_AUDIO);  // it knows only the old server
        SDL_AudioSpec wanted{};
        wanted.freq = Voice::rate;
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 2;
        wanted.samples = 1024;
        wanted.callback = [](void*, Uint8* stream, int bytes) {
            // A frame is two floats, 8 bytes: 8192 bytes are 1024 frames.
            audio().mix(reinterpret_cast<float*>(stream), static_cast<size_t>(bytes) / (2 * sizeof(float)));
        };
        const SDL_AudioDeviceID opened =
            SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 ? SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0) : 0;
        // SDL keeps its error text per thread, so it has to be fetched here and travel with the
        // id.
        std::pair result(opened, std::string(SDL_GetError()));
        SDL_TLSCleanup();  // what it keeps for a thread that it didn't start
        return result;
    });
    // Taken before the task is moved into the thread. Unlike a future of std::async, this one
    // doesn't block when it is destroyed.
    opening = ask.get_future();
    std::thread(std::move(ask)).detach();
}

// Waits for the answer that long.
void takeUpDevice(int seconds) {
    // With 0 seconds this only polls. The get() below empties the future, which allows another
    // attempt.
    if (opening.wait_for(std::chrono::seconds(seconds)) != std::future_status::ready) return;
    const auto [opened, problem] = opening.get();
    device = opened;
    if (device) {
        // When it is opened anew, another driver could take the card from the sound server.
        SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
        // SDL opens a device paused; the callback runs from here on.
        SDL_PauseAudioDevice(device, 0);
    } else {
        stage::log(5, "sound", "no sound card: %s", problem.c_str());
    }
    // After a loss, failed attempts are followed by waits of 2, 4, 8 seconds and so on. Twice 0
    // stays 0, so if the first opening fails, endFrame doesn't try again.
    interval = device ? 0 : 2 * interval;
    nextAttempt = stage::Clock::monotonic() + interval;
}

// Many sounds together would exceed what a device can play, and distort. Divides the samples by a loudness
// that rises with them and falls back slowly; answers the new one.
float limit(float* samples, size_t count, float loudness) {
    // The excess over 1 shrinks by a tenth per block, from 2 to 1.9, unless a sample is louder
    // than that. It never drops below 1, so quiet mixes aren't raised.
    float next = 1 + (loudness - 1) * 0.9f;
    for (size_t i = 0; i < count; ++i) next = std::max(next, std::abs(samples[i]));
    if (next == 1) return 1;
    const float rise = (next - loudness) / static_cast<float>(count);
    // The divisor moves evenly through the block to avoid a jump. Going from 1 to 3 it is only 2
    // halfway, where a sample of 3 would still give 1.5; hence the clamp.
    for (size_t i = 0; i < count; ++i) samples[i] = std::clamp(samples[i] / (loudness += rise), -1.f, 1.f);
    return next;
}
}  // namespace

// A sound that is alive. `pauses` belongs to the engine thread, as mix doesn't look at it; mix
// shares `voice`, `running` and `over`, so they change under the lock once the sound is in
// m_playing.
struct QZSimpleAudioEngine::Playing {
    std::string file, owner;
    Voice voice;
    std::set<std::string> pauses = {};
    // Follows `pauses` at the end of the frame, so that all starts and resumes of a frame share a sample.
    bool running = false;
    // Set by mix when the voice has run out; the sound still counts as alive until endFrame
    // removes it.
    bool over = false;
};

QZSimpleAudioEngine& QZSimpleAudioEngine::sharedEngine() {
    static auto* engine = new QZSimpleAudioEngine;  // outlives the device's thread
    return *engine;
}

// Defined here because the map's unique_ptr needs a complete Playing.
QZSimpleAudioEngine::QZSimpleAudioEngine() = default;

// --- What plays

// Null when there is nothing to hear.
std::shared_ptr<Sound> QZSimpleAudioEngine::load(const std::string& file, size_t frames) {
    if (file.empty()) return nullptr;
    if (const auto found = m_loaded.find(file); found != m_loaded.end()) return found->second;
    // Needs no lock, as nobody else knows this sound yet.
    auto sound = std::make_shared<Sound>(file);
    // Asking for 1 frame tests whether there is anything to hear, without reading the whole file.
    // A sound without frames isn't kept, so the next call tries the file again.
    return sound->decode(frames) ? m_loaded[file] = sound : nullptr;
}

void QZSimpleAudioEngine::add(int id, Playing playing) {
    if (m_frames.expired()) {  // never asked for the ends of frames, or the director was reset since
        // The callback holds the only lasting reference. When the director drops the callback,
        // m_frames expires and the next sound registers anew.
        const auto registered = std::make_shared<bool>();
        m_frames = registered;
        stage::Director::get().onFrameEnd([this, registered] { endFrame(); });
    }
    auto added = std::make_unique<Playing>(std::move(playing));
    // Stays valid after the move below, as only the pointer moves and not the object.
    const Playing& alive = *added;
    {
        std::lock_guard lock(m_lock);
        m_playing[id] = std::move(added);
    }
    // Outside the lock: the handler may call the engine again, and this mutex can't be locked
    // twice by one thread.
    tell(Change::start, id, alive);
}

QZSimpleAudioEngine::Playing* QZSimpleAudioEngine::find(int id) const {
    const auto found = m_playing.find(id);
    return found == m_playing.end() ? nullptr : found->second.get();
}

std::unique_ptr<QZSimpleAudioEngine::Playing> QZSimpleAudioEngine::remove(int id, Change why) {
    std::unique_lock lock(m_lock);
    // Extracted rather than erased, so that the handler is told about the sound, and the sound
    // freed, after the lock is released.
    auto removed = m_playing.extract(id);
    // Leaves a short fade in m_fading, which mix plays although the sound itself is gone.
    if (removed) breakOff(*removed.mapped());
    lock.unlock();
    if (!removed) return nullptr;
    tell(why, id, *removed.mapped());
    return std::move(removed.mapped());
}

void QZSimpleAudioEngine::tell(Change change, int id, const Playing& playing) const {
    // Indexed by Change, so both must keep the same order.
    static constexpr const char* events[] = {"start", "pause", "resume", "stop", "end", "volume"};
    const std::string file = playing.file, owner = playing.owner;  // the handler may stop the sound
    stage::Journal::add(id == m_music ? "music" : "sound", events[static_cast<int>(change)],
                        {{"id", id}, {"file", file}, {"owner", owner}, {"volume", playing.voice.volume()}});
    // Music has no owner, so its changes reach the journal only.
    if (m_ownerHandler && owner != noOwner) m_ownerHandler(change, owner, file);
}

// --- Effects

int QZSimpleAudioEngine::playEffect(const std::string& path, int count, const std::string& owner) {
    return playEffect(path, 1, 0, 1, count, owner);
}

int QZSimpleAudioEngine::playEffect(const std::string& path, int count, float volume,
                                    const std::string& owner) {
    return playEffect(path, 1, 0, volume, count, owner);
}

int QZSimpleAudioEngine::playEffect(const std::string& path, float pitch, float pan, float volume, int count,
                                    const std::string& owner) {
    const int id = ++m_lastId;
    const std::string file = stage::resolveFile(path);
    // Decodes just the beginning; the rest follows while it plays. A count of 0 plays nothing, a
    // negative one or 999 and more goes on until stopped. A pitch of 80 becomes 60; a negative one
    // or NaN becomes 1.
    if (auto sound = count == 0 ? nullptr : load(file, 1))
        add(id, {file, owner,
                 Voice(std::move(sound), count < 0 || count >= untilStopped ? forever : count,
                       pitch > 0 ? std::min(pitch, 60.f) : 1, limited(pan, -1, 1), limited(volume, 0, 1))});
    return id;
}

void QZSimpleAudioEngine::stopEffect(int id) { remove(id, Change::stop); }

void QZSimpleAudioEngine::stopEffects(const std::vector<int>& ids) {
    for (const int id : ids) stopEffect(id);
}

void QZSimpleAudioEngine::setEffectVolume(int id, float volume) {
    Playing* playing = find(id);
    if (!playing) return;
    {
        // mix reads the volume on the device's thread. The lock ends before tell, for the
        // handler's sake.
        std::lock_guard lock(m_lock);
        playing->voice.setVolume(limited(volume, 0, 1));
    }
    tell(Change::volume, id, *playing);
}

void QZSimpleAudioEngine::pauseEffect(int id, const std::string& reason, const std::string&) {
    Playing* playing = find(id);
    // Only the first reason is reported, and a repeated one isn't inserted. The sound itself falls
    // silent at the end of the frame.
    if (playing && playing->pauses.insert(reason).second && playing->pauses.size() == 1)
        tell(Change::pause, id, *playing);
}

void QZSimpleAudioEngine::pauseEffects(const std::vector<int>& ids, const std::vector<std::string>&,
                                       const std::string& reason) {
    for (const int id : ids) pauseEffect(id, reason, "");
}

void QZSimpleAudioEngine::resumeEffect(int id, const std::string& reason, const std::string&) {
    Playing* playing = find(id);
    // Without this, resuming a sound that isn't paused would be reported.
    if (!playing || playing->pauses.empty()) return;
    if (reason == everyReason)
        playing->pauses.clear();
    else
        playing->pauses.erase(reason);
    // Paused for "a" and "b", a sound stays paused when "a" is lifted, and reports its resume only
    // when "b" is.
    if (playing->pauses.empty()) tell(Change::resume, id, *playing);
}

void QZSimpleAudioEngine::resumeEffects(const std::vector<int>& ids, const std::vector<std::string>&,
                                        const std::string& reason) {
    for (const int id : ids) resumeEffect(id, reason, "");
}

void QZSimpleAudioEngine::pauseAllEffects(const std::string& reason) {
    // Goes through a copy, because a handler told of a pause may stop other sounds; their ids then
    // find nothing.
    for (const State& effect : voices())
        if (effect.id != m_music) pauseEffect(effect.id, reason, "");
}

void QZSimpleAudioEngine::resumeAllEffects(const std::string& reason) {
    for (const State& effect : voices())
        if (effect.id != m_music) resumeEffect(effect.id, reason, "");
}

void QZSimpleAudioEngine::preloadEffect(const std::string& path) { load(stage::resolveFile(path), SIZE_MAX); }

void QZSimpleAudioEngine::unloadEffect(const std::string& path) {
    const std::string file = stage::resolveFile(path);
    // One reference is the extracted entry's own, so a second means that a voice still uses the
    // sound.
    if (const auto loaded = m_loaded.extract(file); loaded && loaded.mapped().use_count() > 1) {
        // The device's thread may be decoding the same sound in mix.
        std::lock_guard lock(m_lock);
        loaded.mapped()->decode(SIZE_MAX);  // it still plays, and the file may be about to change
    }
    std::lock_guard lock(m_durationsLock);
    m_durations.erase(file);
}

void QZSimpleAudioEngine::unloadEffects(const std::vector<std::string>& paths) {
    for (const std::string& path : paths) unloadEffect(path);
}

float QZSimpleAudioEngine::getFileDuration(const std::string& path) {
    const std::string file = stage::resolveFile(path);
    if (file.empty()) return 0;
    {
        std::lock_guard lock(m_durationsLock);
        if (const auto known = m_durations.find(file); known != m_durations.end()) return known->second;
    }
    // Counts through a Sound of its own, as m_loaded belongs to the engine thread, and without the
    // lock, as a long file takes time. Two threads may both count a file; each stores its result.
    // The 0 of an unreadable file is remembered too, until it is unloaded.
    const auto seconds = static_cast<float>(Sound(file).seconds());
    std::lock_guard lock(m_durationsLock);
    return m_durations[file] = seconds;
}

// --- Background music: a sound without owner whose id nobody else knows

void QZSimpleAudioEngine::playBackgroundMusic(const std::string& path, bool loop, float offset) {
    // The old music ends even if the new file turns out to be unreadable.
    stopBackgroundMusic();
    const std::string file = stage::resolveFile(path);
    auto sound = std::make_shared<Sound>(file);  // not among the loaded ones: its memory goes with it
    if (!sound->decode(1)) return;
    Voice voice(std::move(sound), loop ? forever : 1, 1, 0, m_musicVolume);
    voice.seek(limited(offset, 0, longest));
    // Set before add, since tell compares ids with it to file the start under "music".
    m_music = ++m_lastId;
    add(m_music, {file, noOwner, std::move(voice)});
}

// m_music keeps the old id, which is harmless: ids only grow, so it finds nothing later.
void QZSimpleAudioEngine::stopBackgroundMusic(bool) { stopEffect(m_music); }

void QZSimpleAudioEngine::pauseBackgroundMusic(const std::string& reason) {
    pauseEffect(m_music, reason, "");
}

void QZSimpleAudioEngine::resumeBackgroundMusic(const std::string& reason) {
    resumeEffect(m_music, reason, "");
}

void QZSimpleAudioEngine::setBackgroundMusicVolume(float volume) {
    m_musicVolume = limited(volume, 0, 1);
    setEffectVolume(m_music, m_musicVolume);
}

void QZSimpleAudioEngine::setBackgroundMusicPosition(float seconds) {
    std::lock_guard lock(m_lock);
    if (Playing* music = find(m_music)) {
        // Has to precede the seek, because it renders the fade from the old position. The new
        // place then fades in, except at 0, where the music starts at full volume.
        breakOff(*music);
        music->voice.seek(limited(seconds, 0, longest));
    }
}

bool QZSimpleAudioEngine::isBackgroundMusicPlaying() const {
    const Playing* music = find(m_music);
    return music && music->pauses.empty();
}

bool QZSimpleAudioEngine::isBackgroundMusicPaused() const {
    const Playing* music = find(m_music);
    return music && !music->pauses.empty();
}

std::string QZSimpleAudioEngine::backgroundMusicFile() const {
    const Playing* music = find(m_music);
    return music ? music->file : "";
}

// --- Reports

void QZSimpleAudioEngine::setFinishedHandler(Report handler) { m_finished = std::move(handler); }

void QZSimpleAudioEngine::finishedPlayingSound(const std::string& file, const std::string& owner) {
    if (m_finished) m_finished(file, owner);
}

void QZSimpleAudioEngine::setOwnerHandler(OwnerReport handler) { m_ownerHandler = std::move(handler); }

std::vector<QZSimpleAudioEngine::State> QZSimpleAudioEngine::voices() const {
    // The device's thread moves the positions meanwhile.
    std::lock_guard lock(m_lock);
    std::vector<State> result;
    for (const auto& [id, playing] : m_playing)
        result.push_back({id, playing->file, playing->owner, playing->voice.volume(),
                          playing->voice.seconds(), !playing->pauses.empty()});
    return result;
}

// --- Time

// Waits a little, as most servers answer soon: so the first sound is heard whole.
bool QZSimpleAudioEngine::openDevice() {
    if (device) return true;
    // A valid future means that a request is still under way, so there is no second one.
    if (!opening.valid()) askForDevice();
    takeUpDevice(2);
    return device;
}

void QZSimpleAudioEngine::mix(float* stereo, size_t frames) {
    // Null lets time pass unheard: voices advance and end just the same.
    if (stereo) std::fill_n(stereo, 2 * frames, 0.f);
    std::lock_guard lock(m_lock);
    for (auto& [id, playing] : m_playing)
        if (playing->running && !playing->over) playing->over = !playing->voice.play(stereo, frames);

    // m_fading holds 1058 floats. A block of 100 frames adds the first 200, and the other 858 move
    // to the front with zeros behind them. A block of 1024 frames uses up all; shift_left then
    // returns the beginning, so the fill clears everything.
    const size_t faded = std::min(2 * frames, m_fading.size());
    if (stereo) std::transform(stereo, stereo + faded, m_fading.begin(), stereo, std::plus<>());
    std::fill(std::shift_left(m_fading.begin(), m_fading.end(), faded), m_fading.end(), 0.f);
    if (stereo) m_loudness = limit(stereo, 2 * frames, m_loudness);
}

// With the lock.
void QZSimpleAudioEngine::breakOff(Playing& playing) {
    // A sound that isn't running is silent already, and one that is over has nothing left to fade.
    if (playing.running && !playing.over) playing.voice.breakOff(m_fading.data(), m_fading.size() / 2);
}

void QZSimpleAudioEngine::endFrame() {
    // A device stops when its sound server ends, which mostly starts anew at once. Attempts that fail print lines, so
    // they become rare.
    const double now = stage::Clock::monotonic();
    if (device && SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED) {
        SDL_CloseAudioDevice(std::exchange(device, 0));
        nextAttempt = now + (interval = 1);
    } else if (opening.valid()) {
        takeUpDevice(0);
    } else if (interval > 0 && stage::reached(now, nextAttempt)) {
        askForDevice();
    }

    // Nobody else calls mix now. It runs before `running` is updated below, so a sound started in
    // this frame begins with the next one.
    if (!device) {
        m_due += stage::Director::get().frameInterval() * Voice::rate;
        // Of 735.5 frames due, 735 pass and 0.5 waits in m_due, so nothing is lost over time. The
        // small addition lets 734.9999999 count as 735.
        const double frames = std::floor(m_due + 1e-6);
        m_due -= frames;
        mix(nullptr, static_cast<size_t>(frames));
    }
    // Collected first, as remove takes the lock itself and changes the map.
    std::vector<int> ended;
    {
        std::lock_guard lock(m_lock);
        for (auto& [id, playing] : m_playing) {
            // Must come before `running` changes, since breakOff skips what isn't running; so a
            // pause fades out once and not in each frame it lasts.
            if (!playing->pauses.empty()) breakOff(*playing);
            playing->running = playing->pauses.empty();
            if (playing->over) ended.push_back(id);
        }
    }
    // remove gives null if a handler called for an earlier id has stopped this sound already; then
    // there is no finished notice.
    for (const int id : ended)
        if (const auto playing = remove(id, Change::end); playing && id != m_music)
            finishedPlayingSound(playing->file, playing->owner);
}

void QZSimpleAudioEngine::reset() {
    while (!m_playing.empty()) stopEffect(m_playing.begin()->first);
    // Dropped only after the loop, so owners still hear of the stops. The loop runs until the map
    // is empty, which includes sounds that a handler starts meanwhile.
    m_finished = nullptr;
    m_ownerHandler = nullptr;
    m_loaded.clear();
    m_musicVolume = m_loudness = 1;
    std::lock_guard lock(m_durationsLock);
    m_durations.clear();
}

}  // namespace qzSimpleAudioEngine
