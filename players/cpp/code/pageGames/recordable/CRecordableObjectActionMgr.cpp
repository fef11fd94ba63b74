/*
 * Carries out the four commands of a recordable character: start, stop, play, and the check for an
 * existing recording when a page opens. One manager per page holds the current playback and the
 * pending start, while the character itself remembers whether it was the one to start. Recording
 * begins only after the start signal has been heard; stopping restores the button and the music,
 * then plays the result back. Other code can see the state in the variables "recording" and
 * "start_record".
 */
#include "Analytics.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "Director.h"
#include "FindLayers.h"
#include "GameActionStructs.h"
#include "IContentController.h"
#include "MiscCallBacks.h"
#include "PictureActions.h"
#include "PostNotification.h"
#include "QZSimpleAudioEngine.h"
#include "Recordable.h"
#include "RecordingActions.h"
#include "SimpleRecordEngine.h"
#include "TextureCache.h"

namespace {

// Records for one character of the page at a time, and plays one recording at a time.
class CRecordableObjectActionMgr : public MiscCallBacks {
public:
    using Character = QzObjectStructCompoundRecordable;

    // While another one records, the button is told to stop, so that its next touch starts again.
    void start(Character& character, QzObject& button) {
        // Both are asked, because during the start signal the variable is already 1 while the
        // recorder is still idle.
        character.startedRecording =
            WUX::variables().getFloatVar("recording") == 0 && !recorder().isRecording();
        // The notice leads the button to stop(), which leaves at once, since startedRecording is
        // false here.
        if (!character.startedRecording) return postNotification(Notification::recorderStopped, &button);

        // Set before the signal plays, so that no other character can start in the meantime.
        setRecording(true);
        logEvent(character, "Start");
        showOn(button, character.recordImageStop.getString());
        audio().stopEffect(m_playback);
        book().stopReadAlong();
        book().stopSounds();
        // A new recording is kept under the same name, so a loaded copy of the old one would be
        // heard in its place.
        audio().unloadEffect(Recordable::recordingOf(scene(), character));

        const std::string signal = character.startRecord.getString();
        scope.playEffect(signal);
        // Waits for the length of the signal so that it does not end up in the recording. The name
        // is fixed now, and the button is held weakly, as it may be gone when the wait is over.
        m_waitingToRecord =
            scope.after(lengthOf(signal), [shown = stage::Weak<QzObject>(&button),
                                           name = Recordable::calculateRecordedFile(scene(), character),
                                           seconds = character.recordTime.getInt()] {
                recorder().startRecording(name, seconds, shown.get());
            });
    }

    void stop(Character& character, QzObject& button) {
        // A stop without a start of this character does nothing. The flag is cleared in the same
        // step, so a second stop is ignored too.
        if (!std::exchange(character.startedRecording, false)) return;
        // If the child stops during the signal, the recorder has not begun, and this keeps it from
        // beginning later.
        scope.cancel(m_waitingToRecord);
        // Has to be asked before stopRecording, which ends the state it reads.
        const bool hasRecorded = recorder().isRecording();
        recorder().stopRecording();
        setRecording(false);
        // Nothing was recorded: the button gets its image back, without log, stop signal or
        // playback.
        if (!hasRecorded) return showOn(button, button.image.getStringSafely(0));

        logEvent(character, "Stop");
        scope.playEffect(character.stopRecord.getString());
        const std::string again = character.recordImageRerecord.getString();
        if (!again.empty() && !Recordable::recordingOf(scene(), character).empty()) {  // something was heard
            // The list itself is replaced, so that later calls which show the button's first image
            // also show the one for recording again.
            button.image.clearStringList();
            button.image.setStringList(again);
        }
        showOn(button, button.image.getStringSafely(0));
        init(character);
        playBack(character);
    }

    // Runs when the page opens and after each recording. The play image is shown before the
    // announcement that makes it play its actions.
    void init(Character& character) {
        if (Recordable::recordingOf(scene(), character).empty()) return;
        postNotification(Recordable::showPlayImage, character.playImageObject.get());
        postNotification(Recordable::announceRecording, character.playImageObject.get());
    }

    void speak(const Character& character) {
        // Touches are ignored while recording, or the playback would be recorded as well.
        if (recorder().isRecording()) return;
        playBack(character);
        logEvent(character, "Play");
    }

    // If the page ends during a recording, the variables and the music are put back here, as
    // stop() may not come any more.
    void onEnd() override {
        audio().stopEffect(m_playback);
        if (m_recording) setRecording(false);
    }

private:
    static QZRecorder::SimpleRecordEngine& recorder() {
        return QZRecorder::SimpleRecordEngine::sharedEngine();
    }

    static void showOn(const QzObject& button, const std::string& image) {
        // When the file is not found, the button keeps its present texture.
        if (const std::string path = WUX::CMService::lookForFile(image); !path.empty())
            changeTexture(button, stage::Director::get().textures().add(path), 0, -1);
    }

    static void logEvent(const Character& character, const std::string& what) {
        WUX::Analytics::logEvent(false, "QZ_Record Your Voice",
                                 {{"QZ_Action", "QZ_" + what},
                                  {"QZ_Page Name", CCreativeStructHelper::getFlurrySceneName(&scene())},
                                  {"QZ_Character Name", character.image.getStringSafely(
                                                            size_t(character.activeImageIndex.getInt()))}});
    }

    // The music is silent meanwhile.
    void setRecording(bool on) {
        // m_recording tells onEnd whether there is something to undo. The variables are already 0
        // when the music resumes.
        m_recording = on;
        WUX::variables().setVar("recording", on ? 1 : 0);
        WUX::variables().setVar("start_record", on ? 2 : 0);
        if (!on) return resumeMusicAfterRecording(*book().getScenes(), scene());
        audio().pauseBackgroundMusic();
        audio().setBackgroundMusicVolume(0);
    }

    // The character's own sound, as long as nothing is recorded.
    void playBack(const Character& character) {
        const std::string recording = Recordable::recordingOf(scene(), character);
        // The former playback is stopped before its handle is overwritten, so touching the
        // character again and again gives one sound, not several at once.
        audio().stopEffect(m_playback);
        // The character's pitch applies to the recording only, not to its own sound.
        m_playback = recording.empty()
                         ? audio().playEffect(character.soundFile.getString())
                         : audio().playEffect(recording, character.pitch.getFloat(), 0, 1, 1, "-1");
    }

    int m_playback = -1, m_waitingToRecord = 0;
    bool m_recording = false;
};

void CQZRecordableStructAction(const QzActionStructRecordableObject& data, const ActionInfo& info) {
    // Guards the dereference of gameStruct below.
    if (!gameOf(data)) return;
    auto& manager = WUX::pageState<CRecordableObjectActionMgr>();
    auto& character = *data.gameStruct.get();
    switch (data.command) {
        // Start and stop need the touched object as the button whose image changes; init and play
        // work on the character alone.
        case RecordableCommand::start:
            return manager.start(character, *info.pQzObject.get());
        case RecordableCommand::init:
            return manager.init(character);
        case RecordableCommand::stop:
            return manager.stop(character, *info.pQzObject.get());
        case RecordableCommand::play:
            return manager.speak(character);
    }
}

}  // namespace

void registerRecordableAction() { CActionsFactory::instance().add("recordable", CQZRecordableStructAction); }
