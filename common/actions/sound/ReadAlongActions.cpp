/*
 * Takes the read-along panel off a page, brings it back or loads it afresh. Hiding notes where the
 * panel stood in the page's HiddenPanel and unloads the layer; unhiding loads it again far outside
 * the window, then moves it to that place and fades it in. Resetting unloads and reloads it on the
 * spot. The variables "blockReadAlong", "isReadAlongEnabled" and "finishReadAlong" carry the
 * reading state to other code, and notifications tell when the panel has returned.
 */
#include "ReadAlongActions.h"

#include "Actions.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "CXmlAdjustments.h"
#include "ContentLanguages.h"
#include "FeatureState.h"
#include "IContentController.h"
#include "LogicStructs.h"
#include "ObjectSounds.h"
#include "PostNotification.h"
#include "QZSimpleAudioEngine.h"
#include "RecordingActions.h"
#include "ShownLayers.h"
#include "SoundActions.h"

using Interfaces = CQZActionsInterfaces;

namespace {
constexpr const char* panel = "readAlongLayer";
constexpr const char* recorderPanel = "RecordNew";

IContentController* player() { return Interfaces::ms_pContentController; }

struct HiddenPanel : WUX::FeatureState {
    stage::Point place;                     // where it stood
    stage::Weak<stage::Node> onItsWayBack;  // and not there yet
};

stage::Point rememberPlace(const stage::Node& node) {
    HiddenPanel& hidden = WUX::pageState<HiddenPanel>();
    // While unHide keeps the node at (-1000, -1000), its position is not worth remembering. If the
    // panel stood at (300, 40) and is hidden again before it has moved back, (300, 40) stays the
    // place to return to.
    if (hidden.onItsWayBack != &node) hidden.place = node.position();
    return hidden.place;
}

// Pages may have one for each language, or lay each on a layer of its language.
QzLayer* panelLayer(const QzScene& scene) {
    const QzScenes* book = player() ? player()->getScenes() : nullptr;
    return !book ? nullptr : findLayer(scene.m_layers, [&](const QzLayer& layer) {
        if (layer.name.getString() != panel) return false;
        const QzLayer* below = &layer;
        // The walk goes from the panel up through its parents and stops at the first one filtered
        // out for the language. Only a panel whose walk runs past the topmost layer, leaving null,
        // is taken; one on a layer of another language is refused although its own name matches.
        while (below && !CCreativeStructLanguageHelper::doFilterLayerOut(*book, *below))
            below = CCreativeStructHelper::getParentLayer(&scene, below);
        return !below;
    });
}

stage::Node* panelOf(const QzScene& scene) {
    const QzLayer* layer = panelLayer(scene);
    return layer ? layer->getEngineNode() : nullptr;
}

bool loadPanel(const QzScene& scene, stage::Point place) {
    QzLayer* layer = panelLayer(scene);
    // Nothing is loaded during a scene transition, and the caller gets false.
    return !player()->getInSceneTransition() &&
           player()->loadLayer(layer, CCreativeStructHelper::getParentLayer(&scene, layer), place.x, place.y);
}

void tellThatItIsBack(bool unblock) {
    // The variable is 1 just while the notification is posted, so whatever reads it in answer
    // finds the panel open. If it is not 0 beforehand, neither the notification nor the change
    // takes place.
    if (WUX::variables().getFloatVar("readAlongIsOpen") == 0) {
        WUX::variables().setVar("readAlongIsOpen", 1);
        postNotification(Notification::panelButtonCloses);
        WUX::variables().setVar("readAlongIsOpen", 0);
    }
    if (!unblock) postNotification(Notification::readingEnded);
    postNotification(Notification::panelIsBack);
}

void chooseReadingMode(const QzActionStructVariable& mode, const ActionInfo& info) {
    if (info.pQzScenes) CXmlAdjustments::adjustReadAlongMode(*info.pQzScenes.get(), mode.type.getEnum());
}
}  // namespace

void CQZReadAlongAction::hide(const QzScenes& book, const QzScene& scene) {
    if (book.gamesStopBackgroundMusic.getBool()) audio().pauseBackgroundMusic();
    if (CQZPlaySoundAction::m_bRecording && player()) {  // or what takes its place would be silent
        // The recording has to stop first, because restoreReadingMode changes nothing while
        // m_bRecording is set.
        player()->stopRecord();
        restoreReadingMode();
    }
    const stage::Node* node = panelOf(scene);
    // Music and recording are dealt with even when no panel is loaded. A node also proves that
    // player() is not null, since panelLayer finds nothing without it, so the calls below need no
    // check.
    if (!node) return;
    // The position has to be read before the layer is unloaded, for it comes from the node.
    rememberPlace(*node);
    WUX::variables().setVar("blockReadAlong", 1);
    stopReadAlongSound(&scene);
    player()->unloadLayer(recorderPanel);
    player()->unloadLayer(panelLayer(scene));
}

// It is made ready outside the window, so that nobody sees it before it fades in.
void CQZReadAlongAction::unHide(QzScenes& book, QzScene& scene, bool unblock) {
    if (!player()) return;
    const auto enable = [] { WUX::variables().setVar("isReadAlongEnabled", 1); };
    WUX::variables().setVar("isReadAlongEnabled", 0);
    if (WUX::variables().getFloatVar("stopBackgroundMusic") != 1 && !audio().isBackgroundMusicPlaying())
        playBackgroundMusic(book, scene, false);
    // At 1, a change of voice does not make resetReadAlong reload the panel. The panelIsBack
    // notification also makes InterruptedReading drop its mark, so that it does not set this back
    // to 0.
    WUX::variables().setVar("finishReadAlong", 1);
    if (unblock) WUX::variables().setVar("blockReadAlong", 0);
    // Reading was disabled above, so a failed load has to enable it again here; the sequence that
    // does so otherwise is not started.
    if (!loadPanel(scene, {-1000, -1000})) return enable();

    fadeInOutLayerByName(&scene, panel, false, 0);
    if (stage::Node* node = panelOf(scene)) {
        HiddenPanel& hidden = WUX::pageState<HiddenPanel>();
        hidden.onItsWayBack = node;
        const auto fadeIn = [shown = stage::Weak<QzScene>(&scene)] {
            // The node has just been put in its place, so from here on rememberPlace may trust its
            // position again.
            WUX::pageState<HiddenPanel>().onItsWayBack = nullptr;
            if (shown) fadeInOutLayerByName(shown.get(), panel, true, 1);
        };
        // The panel moves after 0.2 seconds and starts to fade in, and reading is enabled a second
        // later, 1.2 seconds after the start. The place is copied now, when the sequence is built.
        node->run(stage::Sequence::create(stage::Delay::create(0.2), stage::Place::create(hidden.place),
                                          stage::Call::create(fadeIn), stage::Delay::create(1),
                                          stage::Call::create(enable)));
    } else {
        enable();
    }
    tellThatItIsBack(unblock);
}

void CQZReadAlongAction::reset(const QzScene& scene, bool unblock) {
    static bool underWay = false;  // the panel's own groups, and who hears of it, may ask again
    const stage::Node* node = panelOf(scene);
    // The node is tested first, so a page without a panel leaves the flag alone. A nested call
    // finds it true and returns, and the outer call clears it.
    if (!node || std::exchange(underWay, true)) return;
    const stage::Point place = rememberPlace(*node);
    WUX::variables().setVar("blockReadAlong", unblock ? 0 : 1);
    player()->unloadLayer(panelLayer(scene));
    loadPanel(scene, place);
    tellThatItIsBack(unblock);
    underWay = false;

    const stage::Node* menu = getIteractiveLayer(&scene, "gamesMenuLayer");
    // A reloaded panel could cover an open games menu. With the menu at z-order 10, the panel and
    // the recorder both go to 9.
    if (!menu || WUX::variables().getFloatVar("gamesMenuIsOpen") != 1) return;
    for (const char* name : {panel, recorderPanel})
        if (stage::Node* under = getIteractiveLayer(&scene, name)) setLayerZOrder(*under, menu->zOrder() - 1);
}

void registerReadAlongActions(CActionsFactory& actions) {
    // All three names share one handler: the mode comes from the enum in the action's data, not
    // from the name.
    actions.add("readAuto readItToMe readMyself", chooseReadingMode);
}
