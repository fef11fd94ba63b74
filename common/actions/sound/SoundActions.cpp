/*
 * Carries out the sound and music actions of a page. Playing an effect enters its voice id in a
 * list, on the object or, once that is removed, on its layer; stopping, pausing, resuming and
 * changing the volume work from the object's list. Background music goes through
 * playBackgroundMusic, which decides between resuming what is there and starting the file anew. It
 * notes the file it starts in the book's m_currentBackgroundMusic, and isOfGame relies on that to
 * recognise music begun elsewhere.
 */
#include "SoundActions.h"

#include <algorithm>

#include "BackgroundMusic.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "IGraphicInteface.h"
#include "Logger.h"
#include "PageResets.h"
#include "QZSimpleAudioEngine.h"
#include "Random.h"
#include "SoundStructs.h"
#include "qzLog.h"

// Effects and background music. An object knows the sounds that it plays, so that later actions reach them.

namespace {

IGraphicInteface* graphics() { return CQZActionsInterfaces::ms_pGraphicInteface; }

void forgetEnded(std::vector<soundItem>& sounds) {
    if (sounds.empty()) return;
    const auto playing = audio().voices();
    // An entry stays only while a voice with its id exists. With entries 3 and 5 and voices 5 and
    // 8, entry 3 goes and 5 stays. The ids are stored unsigned, hence the cast before comparing.
    std::erase_if(sounds, [&](const soundItem& sound) {
        return std::none_of(playing.begin(), playing.end(),
                            [&](const auto& voice) { return voice.id == int(sound.id); });
    });
}

// One of the files, by chance.
void play(const QzActionStructPlaySound& data, const ActionInfo& info) {
    if (CQZPlaySoundAction::m_bRecording) return;
    const std::vector<std::string> files = data.getSounds();
    // An empty list is handled apart, so that no number is drawn below 0. With three files the
    // index is 0, 1 or 2.
    const std::string name = files.empty() ? "" : files[size_t(stage::Random::below(int(files.size())))];
    if (name.empty()) return;  // many objects have none for this moment
    const std::string path = WUX::CMService::lookForFile(name);
    if (path.empty()) {
        qzLog(6, "QZ", "Can't play the sound %s: there is no such file", name.c_str());
        return WUX::Logger::instance().logEvent("Errors", "can not find file:" + name, 50);
    }
    qzPrint("CQZPlaySoundAction::update %s", path.c_str());
    QzObject& object = *info.pQzObject.get();
    // A removed object's sounds go on the list of its layer, if there is one. The stop, pause,
    // resume and volume actions below do not look there, as they use m_playingSounds.
    auto& sounds =
        object.isRemoved() && info.pQzLayer ? info.pQzLayer->m_soundsOfRemoved : object.m_playingSounds;
    // Clearing out before each new entry keeps the list from growing with every sound played. It
    // has to come before playEffect, so that the new sound is not judged by it.
    forgetEnded(sounds);
    const int id = audio().playEffect(path, data.pitch.getFloat(), 0, data.volume.getFloat(),
                                      data.actionRepeat.getInt(), object.id.getString());
    sounds.push_back({unsigned(id), path, data.stopDuringTransition.getBool()});
}

// Of all objects it stops the sounds that a page turn would end.
void CQZStopSoundAction(const QzActionStructSoundInfo& data, const ActionInfo& info) {
    qzPrint("CQZStopSoundAction::execute qzObject %p", static_cast<void*>(info.pQzObject.get()));
    if (!graphics()) return;
    if (data.data.getString() == "stopSoundOnAllObjects" && info.pQzScenes)
        for (const auto& scene : info.pQzScenes->m_scenes) {
            auto sounds = CCreativeStructHelper::getValidSoundIds(scene.get());
            graphics()->stopSounds(sounds);
        }
    // This runs in both cases, also after the walk over the scenes, so the object's own sounds are
    // stopped whether or not getValidSoundIds listed them.
    graphics()->stopSounds(info.pQzObject->m_playingSounds);
}

void CQZPauseSoundAction(const QzActionStructSoundInfo& data, const ActionInfo& info) {
    qzPrint("CQZPauseSoundAction::execute qzObject %p", static_cast<void*>(info.pQzObject.get()));
    if (!graphics()) return;
    // Unlike stopping, this does one or the other: everything at once, or just the sounds on this
    // object's list.
    if (data.data.getString() == "pauseSoundOnAllObjects")
        graphics()->pauseAllSounds();
    else
        graphics()->pauseSounds(info.pQzObject->m_playingSounds, info.pQzObject->id.getString());
}

void CQZResumeSoundAction(const QzActionStructSoundInfo& data, const ActionInfo& info) {
    qzPrint("CQZResumeSoundAction::execute qzObject %p", static_cast<void*>(info.pQzObject.get()));
    if (!graphics()) return;
    if (data.data.getString() == "resumeSoundOnAllObjects")
        graphics()->resumeAllSounds();
    else
        graphics()->resumeSounds(info.pQzObject->m_playingSounds, info.pQzObject->id.getString());
}

void CQZSetSoundsVolume(const QzActionStructSetSoundsVolume& data, const ActionInfo& info) {
    // The list is cleared out only when a new sound is played, so it may still hold ids of sounds
    // that have ended.
    for (const soundItem& sound : info.pQzObject->m_playingSounds) {
        qzPrint("CQZSetSoundsVolume::set volume %f for soundId %u", data.volume.getFloat(), sound.id);
        audio().setEffectVolume(int(sound.id), data.volume.getFloat());
    }
}

void CQZPauseBackgroundMusicAction(const QzActionStructBase&, const ActionInfo&) {
    audio().pauseBackgroundMusic();
    // Resuming alone would leave the music silent after this; playBackgroundMusic sets the volume
    // again at its end.
    audio().setBackgroundMusicVolume(0);
}

// Music of the page's own goes on where it was; that of the book begins anew.
void CQZResumeBackgroundMusicAction(const QzActionStructBase&, const ActionInfo& info) {
    if (!info.pQzScenes || !info.pQzScene) return;
    const bool ownMusic = !info.pQzScene->backgroundMusicFile.atDefault();
    playBackgroundMusic(*info.pQzScenes.get(), *info.pQzScene.get(), ownMusic);
}

// A game plays its own for as long as it is shown.
bool isOfGame(const std::string& music, const QzScenes& book, const QzScene& page) {
    const auto showsGame = [](const QzLayer& layer) {
        // An external layer counts as shown only while it has an engine node.
        return layer.layerType() == eLayerTypeExternal && layer.getEngineNode();
    };
    // A file that playBackgroundMusic started equals m_currentBackgroundMusic, so it is not taken
    // for a game's even while a game is shown.
    return music != book.m_currentBackgroundMusic && findLayer(page.m_layers, showsGame);
}

}  // namespace

void playBackgroundMusic(QzScenes& book, const QzScene& page, bool goesOn) {
    const BackgroundMusic music = CCreativeStructHelper::getBackGroundMusicParams(book, page);
    const std::string current = audio().backgroundMusicFile();
    // Suppose the book started a.mp3 and a shown game then plays b.mp3: b.mp3 is resumed. Once the
    // game is gone, the same call starts the page's file from its beginning, unless goesOn is
    // true. With no current music, goesOn makes no difference and the file is started. A page with
    // no file to play just resumes.
    if (music.file.empty() || (!current.empty() && (goesOn || isOfGame(current, book, page)))) {
        audio().resumeBackgroundMusic();
    } else {
        // This must be kept in step with what is played, or isOfGame would mistake the book's
        // music for a game's.
        book.m_currentBackgroundMusic = music.file;
        audio().playBackgroundMusic(music.file, true);
    }
    // Both branches need this, since pausing and recording turn the volume down to 0.
    audio().setBackgroundMusicVolume(music.volume);
}

void registerSoundActions(CActionsFactory& actions) {
    // Each handler's first parameter is the data struct it reads, so giving a name to another
    // handler may also change the struct it needs.
    actions.add("playSound", play);
    actions.add("stopSound", CQZStopSoundAction);
    actions.add("pauseSound", CQZPauseSoundAction);
    actions.add("resumeSound", CQZResumeSoundAction);
    actions.add("setSoundsVolume", CQZSetSoundsVolume);
    actions.add("pauseBackgroundMusic", CQZPauseBackgroundMusicAction);
    actions.add("resumeBackgroundMusic", CQZResumeBackgroundMusicAction);
}
