#include "RecordingActions.h"

#include <algorithm>

#include "Actions.h"
#include "BackgroundMusic.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "FeatureState.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "Layer.h"
#include "PostNotification.h"
#include "QZSimpleAudioEngine.h"
#include "ReadAlongActions.h"
#include "ReadAlongSounds.h"
#include "SimpleRecordEngine.h"
#include "SoundActions.h"
#include "SoundStructs.h"
#include "UserDataService.h"

// Children read a page themselves, and then hear the book in their own voice.

using Interfaces = CQZActionsInterfaces;
using QZRecorder::SimpleRecordEngine;
using stage::Call;
using stage::Delay;
using stage::Node;
using stage::Sequence;

namespace {

IContentController* book() { return Interfaces::ms_pContentController; }

constexpr int nothingSaved = -1;

// The first layer on show with a text to read, and its place on the page: "_2" is the third layer, "_2_0" the
// first one on top of it.
struct TextToRead {
    const QzLayer* layer = nullptr;
    std::string place;

    void setTouchEnabled(bool enabled) const {
        auto* node = layer ? dynamic_cast<stage::Layer*>(layer->getEngineNode()) : nullptr;
        if (node) node->setTouchEnabled(enabled);
    }
};

TextToRead findText(const Layers& layers, const std::string& below = "") {
    for (size_t i = 0; i < layers.size(); ++i) {
        const QzLayer& layer = *layers[i];
        const std::string place = below + "_" + std::to_string(i);
        if (layer.m_tag != -1 && CCreativeStructHelper::isReadAlongLayer(layer)) return {&layer, place};
        if (TextToRead onTop = findText(layer.m_subLayers, place); onTop.layer) return onTop;
    }
    return {};
}

// What a recording has interrupted counts as read to its end: the next tap reads. But a voice that is chosen now
// reads at once, until something else is read.
struct InterruptedReading : WUX::FeatureState {
    InterruptedReading() {
        scope.observe(std::to_string(Notification::firstWord), [this] { countAsUnread(); });
        scope.observe(Notification::panelIsBack, [this] { m_countsAsRead = false; });
    }
    void countAsRead() {
        if (WUX::variables().getFloatVar("readingMode") != 0) return;
        WUX::variables().setVar("finishReadAlong", 1);
        m_countsAsRead = true;
    }
    void countAsUnread() {  // unless it was really read to its end
        if (std::exchange(m_countsAsRead, false)) WUX::variables().setVar("finishReadAlong", 0);
    }

private:
    bool m_countsAsRead = false;
};

// --- Recording

stage::Weak<stage::Action> recording;

void endRecording() {
    if (!recording) return;
    recording->stop();
    postNotification(Notification::recordingTimeIsOver);
}

void silencePage(const std::string& name) {
    audio().unloadEffect(WUX::CMService::getDocumentsSoundFile(name));
    if (!CQZPlaySoundAction::m_bRecording) {
        restoreReadingMode();  // after a recording that was stopped just now
        WUX::pageState<InterruptedReading>().countAsUnread();
        WUX::variables().setVar("preReadingMode", WUX::variables().getFloatVar("readingMode"));
    }
    CQZPlaySoundAction::m_bRecording = true;
    audio().pauseBackgroundMusic();
    audio().setBackgroundMusicVolume(0);
    book()->stopSounds();
    book()->stopReadAlong();
}

void startRecorder(const std::string& name, float seconds, bool showsWords) {
    if (!CQZPlaySoundAction::m_bRecording) return;  // stopped before it began
    SimpleRecordEngine::sharedEngine().startRecording(name, int(std::min(seconds, 1e6f)), endRecording);
    WUX::variables().setVar("blockReadAlongSound", 1);
    WUX::variables().setVar("readingMode", 0);
    if (showsWords) postNotification(std::to_string(Notification::firstWord));
}

stage::Action* CQZRecoredSoundAction(const QzActionStructDuration& data, const ActionInfo& info) {
    if (!info.pQzScenes || !info.pQzScene || !book()) return nullptr;
    const std::string name = info.pQzScene->name.getString() + findText(info.pQzScene->m_layers).place;
    const float asked = data.actionDuration.getFloat(), seconds = asked == 0 ? 60 : asked;
    const bool showsWords = info.pQzScenes->showHighlightDuringRecord.getBool();
    return Call::create([=](Node* node) {
        if (info.pQzScene) findText(info.pQzScene->m_layers).setTouchEnabled(false);
        if (recording) recording->stop();  // or its end would cut the new one short
        recording = node->run(Sequence::create(
            Call::create([=] { silencePage(name); }), Delay::create(0.1),
            Call::create([=] { startRecorder(name, seconds, showsWords); }), Delay::create(seconds),
            Call::create([] { postNotification(Notification::recordingTimeIsOver); })));
    });
}

void stopRecording(Node* node, QzScenes& scenes, const QzScene& scene) {
    if (recording && recording->target() == node) recording->stop();
    findText(scene.m_layers).setTouchEnabled(true);
    // On a page that was read to its end stopReadAlong does nothing, but words light up there, too.
    if (CQZPlaySoundAction::m_bRecording && WUX::variables().getFloatVar("finishReadAlong") == 1) {
        postNotification(Notification::wordIsOver);
        postNotification(Notification::stopReading);
    }
    book()->stopRecord();
    book()->stopReadAlong();
    resumeMusicAfterRecording(scenes, scene);
    node->run(Sequence::create(Delay::create(0.1), Call::create([] {
                                   const bool rests = WUX::variables().getFloatVar("readingMode") == 1;
                                   if (restoreReadingMode() && rests)  // not if a quick finger lets it read
                                       WUX::pageState<InterruptedReading>().countAsRead();
                               })));
}

stage::Action* CQZStopRecoredSoundAction(const QzActionStructBase&, const ActionInfo& info) {
    return Call::create([=](Node* node) {
        if (info.pQzScenes && info.pQzScene && book())
            stopRecording(node, *info.pQzScenes.get(), *info.pQzScene.get());
    });
}

// --- Whose voice reads the book. It is chosen as soon as the group starts, before all that the group does.

void resetReadAlong(const QzScene& scene) {
    if (!book() || SimpleRecordEngine::sharedEngine().isRecording()) return;
    WUX::pageState<InterruptedReading>().countAsUnread();
    if (WUX::variables().getFloatVar("readingMode") != 1 &&
        WUX::variables().getFloatVar("finishReadAlong") != 1)
        CQZReadAlongAction::reset(scene, true);
}

template <bool ofChild>
stage::Action* useVoice(const QzActionStructBase&, const ActionInfo& info) {
    if (!info.pQzScenes || !info.pQzScene) return nullptr;
    info.pQzScenes->m_bUseRecordedSound = ofChild;
    CCreativeStructHelper::replaceSoundFiles(*info.pQzScene.get(), ofChild);  // the others when they open
    auto& kept = WUX::UserDataService::instance();
    kept.put("sound_mode", ofChild ? "1" : "0");
    kept.save();
    resetReadAlong(*info.pQzScene.get());
    return nullptr;
}

}  // namespace

bool restoreReadingMode() {
    const auto* saved = WUX::variables().find("preReadingMode");
    if (CQZPlaySoundAction::m_bRecording || !saved || saved->number == nothingSaved) return false;
    WUX::variables().setVar("readingMode", saved->number);
    WUX::variables().setVar("preReadingMode", nothingSaved);
    return true;
}

void resumeMusicAfterRecording(const QzScenes& scenes, const QzScene& scene) {
    if (WUX::variables().getFloatVar("stopBackgroundMusic") == 1) return;
    audio().resumeBackgroundMusic();
    audio().setBackgroundMusicVolume(CCreativeStructHelper::getBackGroundMusicParams(scenes, scene).volume);
}

void registerRecordingActions(CActionsFactory& actions) {
    actions.add("startrecord", CQZRecoredSoundAction);
    actions.add("stoprecord", CQZStopRecoredSoundAction);
    actions.add("userecorededsound", useVoice<true>);
    actions.add("usereadersound", useVoice<false>);
}
