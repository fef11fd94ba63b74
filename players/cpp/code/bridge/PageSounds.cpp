/*
 * Hands requests to stop, pause and resume sounds over to the audio engine. A sound is known there
 * by the id of its playing and by its file, so a group of sounds is first split into two lists.
 * The reason given for a pause goes along unchanged, as does the one for resuming.
 */
#include "CEngineIf.h"
#include "QZSimpleAudioEngine.h"
#include "qzLog.h"
#include "soundItem.h"

// The part of the facade that plays no role in drawing: sounds that objects have started.

namespace {
// Both lists have the order of the sounds, so that the same index in each belongs to one sound.
struct Lists {
    std::vector<int> ids;
    std::vector<std::string> files;
    explicit Lists(const std::vector<soundItem>& sounds) {
        for (const soundItem& sound : sounds) {
            ids.push_back(static_cast<int>(sound.id));
            files.push_back(sound.file);
        }
    }
};
}  // namespace

void CEngineIf::stopSound(const soundItem& sound) {
    qzPrint("CEngineIf::stopSound -->");
    // The playing ends before its file is unloaded.
    audio().stopEffect(static_cast<int>(sound.id));
    audio().unloadEffect(sound.file);
}

void CEngineIf::stopSounds(std::vector<soundItem>& sounds) {
    qzPrint("CEngineIf::stopSound -->");
    // Copied before the caller's vector is emptied, as the engine still needs the ids and files
    // afterwards.
    const Lists lists(sounds);
    sounds.clear();
    audio().stopEffects(lists.ids);
    audio().unloadEffects(lists.files);
    qzPrint("CEngineIf::stopSound <--");
}

void CEngineIf::pauseSounds(const std::vector<soundItem>& sounds, const std::string& reason) {
    qzPrint("CEngineIf::pauseSounds -->");
    const Lists lists(sounds);
    audio().pauseEffects(lists.ids, lists.files, reason);
    qzPrint("CEngineIf::pauseSounds <--");
}

void CEngineIf::pauseAllSounds() {
    qzPrint("CEngineIf::pausellSounds -->");
    audio().pauseAllEffects();
}

void CEngineIf::resumeSound(const soundItem& sound) {
    qzPrint("CEngineIf::resumeSound -->");
    audio().resumeEffect(static_cast<int>(sound.id), "-1", "-1");  // whoever paused it
}

void CEngineIf::resumeSounds(const std::vector<soundItem>& sounds, const std::string& reason) {
    qzPrint("CEngineIf::resumeSounds -->");
    const Lists lists(sounds);
    audio().resumeEffects(lists.ids, lists.files, reason);
    qzPrint("CEngineIf::resumeSounds <--");
}

void CEngineIf::resumeAllSounds() {
    qzPrint("CEngineIf::resumeAllSounds -->");
    audio().resumeAllEffects();
}
