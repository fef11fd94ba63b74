/*
 * Runs the loops as one set of sounds: the first loop to play starts all of them together, later
 * ones are already running, and the last to stop ends them all. The number of isPlaying flags
 * decides which case holds, so playLoop and stopLoop count before they change the flag. A soundId
 * holds only from initAllLoops until pauseLoops, which sets it back to -1.
 */
#include "MusicLoop.h"

#include <algorithm>

#include "QZSimpleAudioEngine.h"
#include "qzLog.h"

namespace MusicLoopsGame {

void MusicLoop::showUsed(bool used) const {
    if (itemSprite) itemSprite->setTexture((used ? usedPicture : freePicture).get());
}

int LoopsPlayer::playingLoopsCount() const {
    return int(std::ranges::count_if(loops, [](const auto& entry) { return entry.second.isPlaying; }));
}

void LoopsPlayer::preCacheSounds() const {
    for (const auto& [id, loop] : loops)
        if (!loop.isCustom && !loop.soundFullPath.empty()) audio().preloadEffect(loop.soundFullPath);
}

void LoopsPlayer::playLoop(MusicLoop& loop) {
    const int before = playingLoopsCount();
    qzPrint("Starting to play loop %s, Number of loops before playing is:%d", loop.id.c_str(), before);
    loop.isPlaying = true;
    if (before == 0) {
        qzPrint("Music loop %s is the first loop, starting to play loops from beginning", loop.id.c_str());
        // isPlaying is already true here, so initAllLoops finds a count of at least 1 and does not
        // return early.
        initAllLoops();
    }
    qzPrint("Setting the volume for  music loop: %s, soundId:%d to:%f", loop.id.c_str(), loop.soundId,
            loop.volume);
}

void LoopsPlayer::stopLoop(MusicLoop& loop) {
    // The count includes this loop, which must be playing. With two playing, before is 2 and only
    // this one falls silent; with one it is 1 and everything stops.
    const int before = playingLoopsCount();
    qzPrint("Stopping loop %s, Number of loops playing before stopping is:%d", loop.id.c_str(), before);
    loop.isPlaying = false;
    loop.setDefaultVolume(0);
    if (before > 1) {
        qzPrint("Music loop %s is not the first loop, only setting the volume for soundId:%d to:0",
                loop.id.c_str(), loop.soundId);
        refreshLoopVolume(loop);
    } else {
        qzPrint("Music loop %s was the last loop, stopping all loops", loop.id.c_str());
        pauseLoops();
    }
}

void LoopsPlayer::refreshLoopVolume(const MusicLoop& loop) {
    audio().setEffectVolume(loop.soundId, loop.volume);
}

void LoopsPlayer::pauseLoops() {
    m_sounds.stopEffects();
    for (auto& [id, loop] : loops) loop.soundId = -1;
}

void LoopsPlayer::initAllLoops() {
    pauseLoops();
    if (playingLoopsCount() == 0) return;
    for (auto& [id, loop] : loops) {
        // Loops off the stage run too, silent at the defaultVolume of 0 that stopLoop leaves, so
        // that they are in step when they join.
        loop.soundId = m_sounds.playEffect(loop.soundFullPath, audio().untilStopped, loop.defaultVolume);
        qzPrint("starting to play loop with sound file:%s, soundId is:%d", loop.soundFullPath.c_str(),
                loop.soundId);
    }
}

}  // namespace MusicLoopsGame
