/*
 * Builds the loops and targets of a music page from its settings, hooks up the slider, gestures
 * and touches, and answers the page's messages. The constructor runs the whole set-up through
 * init, which alerts and stops early when the settings or the slider are missing. After that
 * m_player keeps the sounds, and messages pause and restart it around the record screen. clean
 * undoes through m_scope what the set-up registered and then silences the loops.
 */
#include "MusicLoopsController.h"

#include "Alerts.h"
#include "CMService.h"
#include "CreativeStructInterface.h"
#include "Director.h"
#include "Dispatcher.h"
#include "GameHelpers.h"
#include "MusicLoopsControllers.h"
#include "Numbers.h"
#include "SimpleRecordEngine.h"
#include "SliderKinds.h"
#include "View.h"
#include "qzLog.h"

using namespace stage;

namespace MusicLoopsGame {

namespace {
void alert(const std::string& text) { WUX::qz_alert_user("MusicLoopsController error", text + "\n"); }

// Reports a missing object but returns the null all the same, so the set-up goes on and later code
// has to cope with it.
template <class T>
T* required(T* found, const char* otherwise) {
    if (!found) alert(otherwise);
    return found;
}

std::string required(const std::string& text, const std::string& name) {
    if (text.empty()) alert(name + " is missing");
    return text;
}

void bindMenuItem(MusicLoop& loop, const Node* menu) {
    const auto* item = dynamic_cast<SpriteMenuItem*>(menu ? menu->childByTag(loop.menuItemTag) : nullptr);
    if (!item) return alert("problem with the menuItem in the slider");
    auto* normal = dynamic_cast<Sprite*>(item->normalImage());
    const auto* disabled = dynamic_cast<Sprite*>(item->disabledImage());
    if (!normal || !disabled) return;
    // Both textures are kept now because showUsed later swaps the texture of this same sprite;
    // without them the free picture would be lost.
    loop.itemSprite = normal;
    loop.freePicture = normal->texture();
    loop.usedPicture = disabled->texture();
}
}  // namespace

MusicLoopsController::MusicLoopsController(const ControllerContext& context)
    : Controller(context.name), m_creative(context.creative) {
    init(dynamic_cast<const Settings*>(context.init), context.scene);
}

void MusicLoopsController::init(const Settings* settings, QzScene& scene) {
    if (!settings)
        return alert("Music loops controller was initialized with wrong action, use initMusicLoopController");
    m_loopsLength = settings->musicLoopsLength.getInt();
    auto* slider = dynamic_cast<QzDraggableSlider*>(m_creative.findObjectInScene(&scene, "slider"));
    if (!slider) return alert("slider object is missing from scene");
    slider->setDelegate(this);
    m_slider = slider;
    initMusicLoops(settings->musicLoop, scene, slider->getEngineNode());
    initMusicLoopsTargets(settings->musicLoopsTarget, scene);
    m_removeZone = required(m_creative.findObjectInScene(&scene, "Removezone"),
                            "Removezone object is missing from scene");
    setListenersAndRegisterWithTouchDispatcher(*settings);
    // Comes last because it walks the loops that initMusicLoops has put into the player.
    m_player.preCacheSounds();
}

void MusicLoopsController::initMusicLoops(const CBaseStringList& entries, QzScene& scene, const Node* menu) {
    for (size_t i = 0; i < entries.getStringListSize(); ++i) {
        const auto attribute = [&](const char* name) {
            return required(entries.getAttribute(i, name), name);
        };
        MusicLoop loop;
        loop.id = required(entries.getStringSafely(i), "musicLoopId");
        const std::string objectId = attribute("qzObjectId"), file = attribute("file"),
                          itemId = attribute("menuItemId");
        loop.soundFullPath = WUX::CMService::lookForFile(file);
        loop.isCustom = entries.getAttribute(i, "isCustom") == "true";
        if (loop.isCustom) {
            loop.customFileName = file;
            // This works on the local loop, so it has to happen before the copy goes into the map
            // below.
            useRecording(loop);
        } else if (loop.soundFullPath.empty() && !file.empty()) {
            qzLog(6, "QZ", "the music loop %s has no file %s", loop.id.c_str(), file.c_str());
        }
        loop.object = required(m_creative.findObjectInScene(&scene, objectId),
                               "Can't find qzObject corresponding to loop object id in the init params");
        // The result is dropped, as the lookup only serves to report a missing item. bindMenuItem
        // finds the item by the number that itemId starts with, so the tag must be set before it
        // runs.
        required(m_creative.findObjectInScene(&scene, itemId),
                 "Can't find the qzObject corresponding to menu item object id in the init params");
        leadingNumber(itemId, loop.menuItemTag);
        bindMenuItem(loop, menu);
        // A second entry with the same id replaces the first. Elements of a std::map stay where
        // they are, so pointers to them hold while others are added.
        m_player.loops[loop.id] = loop;
    }
}

void MusicLoopsController::initMusicLoopsTargets(const CBaseStringList& entries, QzScene& scene) {
    for (size_t i = 0; i < entries.getStringListSize(); ++i) {
        // The reference is good for this round only, since a further emplace_back may move the
        // elements. Pointers to targets can be taken once the set-up is over.
        MusicLoopsTarget& target = m_targets.emplace_back();
        target.id = required(entries.getStringSafely(i), "MusicLoopsTarget targetId");
        const std::string objectId =
            required(entries.getAttribute(i, "qzObjectId"), "MusicLoopsTarget qzObjectId");
        leadingNumber(required(entries.getAttribute(i, "volume"), "MusicLoopsTarget targetVolume"),
                      target.volume);
        target.object = required(
            m_creative.findObjectInScene(&scene, objectId),
            "Can't find the qzObject corresponding to musicLoopsTarget object id in the init params");
    }
}

void MusicLoopsController::setListenersAndRegisterWithTouchDispatcher(const Settings& settings) {
    using qzServices::GestureRecognizer;
    // Corner and extent are both percentages in the settings. They become locations first, then
    // one rectangle in frame pixels.
    const Point corner = percentageToLocation(
                    {settings.gesturesActiveAreaX.getFloat(), settings.gesturesActiveAreaY.getFloat()}),
                size = percentageToLocation({settings.gesturesActiveAreaWidth.getFloat(),
                                             settings.gesturesActiveAreaHeight.getFloat()});
    m_activeArea = Director::get().view().toFrame({corner.x, corner.y, size.x, size.y});
    GestureRecognizer& gestures = GestureRecognizer::Instance();
    if (settings.musicLoopPinchForVolume.getBool()) gestures.listen(*this, GestureRecognizer::pinch);
    gestures.listen(*this, GestureRecognizer::pan, 1, false);
    gestures.listen(*this, GestureRecognizer::tap);
    gestures.setActiveRect(this, m_activeArea);

    // It hears of a touch before the page's layers, but after the menus above them.
    const auto listener = make<TouchListener>();
    listener->swallow = true;
    listener->began = [this](Touch& touch, const TouchEvent&) { return onTouchBegan(touch); };
    // Lifted or cancelled, the touch ends the same way: the start position is forgotten.
    listener->ended =
        listener->cancelled = [this](Touch&, const TouchEvent&) { m_touchStartPosition.reset(); };
    Director::get().dispatcher().add(listener.get(), 1);

    // The lambda keeps the listener, so that it can still be removed at the end. m_recordTimer is
    // zeroed as it is read, so the recorder is stopped only when a recording is running.
    m_scope.atEnd([this, listener, &gestures] {
        Director::get().dispatcher().remove(listener.get());
        gestures.stop(*this);
        gestures.restoreActiveRect(this);
        keepGesturesFromOthers(false);
        if (std::exchange(m_recordTimer, 0)) QZRecorder::SimpleRecordEngine::sharedEngine().stopRecording();
    });
}

void MusicLoopsController::clean() {
    // The listeners go before the sounds, so that no touch reaches the controller once the loops
    // are silent.
    m_scope.end();
    m_player.pauseLoops();
}

void MusicLoopsController::handleTouchBegan(QzObject*) { qzPrint("handle touch began"); }
void MusicLoopsController::handleTouchEnded(QzObject*) { qzPrint("handle touch ended"); }
void MusicLoopsController::handleTouchMoved(QzObject*) { qzPrint("handle touch moved"); }

void MusicLoopsController::handleMessage(QzObject* object, const std::string& message,
                                         const std::vector<std::string>&) {
    if (message == "onToggleRecord") {
        toggleRecording(object);
    } else if (message == "onPlayStopCustom") {
        toggleCustomPlay(object);
    } else if (message == "onCloseRecordScreen") {
        // A recording that still runs is ended before the loops start again, or they would sound
        // into it.
        if (m_recordTimer) handleStopRecording(object);
        m_recordScreenOpen = false;
        // pauseLoops left isPlaying alone, so the loops on the stage are heard again from their
        // beginning; with none there, nothing starts.
        m_player.initAllLoops();
    } else if (message == "onOpenRecordScreen") {
        m_recordScreenOpen = true;
        breakOffDrag();
        m_player.pauseLoops();
    } else if (message == "onTapAnimationEnded") {
        for (auto& [id, loop] : m_player.loops)
            if (loop.object.get() == object) loop.isTapping = false;
    } else if (message == "reset") {
        handleResetButtonPressed();
    }
}

}  // namespace MusicLoopsGame

void registerMusicLoopsControllers() {
    ControllersFactory::instance().add<MusicLoopsGame::MusicLoopsController>("MusicLoopsController");
}
