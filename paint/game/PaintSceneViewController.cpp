/*
 * Runs a paint game from the reading of its scene to the end of its page. init builds the view and
 * its helpers; viewDidLoad, called as the view enters the stage, starts the observers, takes the
 * canvas and the stickers into the scene and lets the fingers paint; leave winds this up. Two
 * flags that are never cleared here make a second entering or leaving do nothing. The canvas and
 * the stickers belong to the model and pass from one game to the next, so a leaving game settles
 * them only while it still holds the canvas.
 */
#include "PaintSceneViewController.h"

#include "CVarsContainer.h"
#include "CurrentPage.h"
#include "Director.h"
#include "DrawingSelectionModalViewController.h"
#include "FeatureState.h"
#include "FindLayers.h"
#include "GameHelpers.h"
#include "Notifications.h"
#include "QZSimpleAudioEngine.h"
#include "QzLayer.h"
#include "Tinsora.h"

using namespace stage;
using qzServices::GestureRecognizer;

namespace {

class CNativeTinsoraLoader : public IExternalLayerLoader {
    IExternalLayer* create(const ExternalLayerConfig& config) override {
        return createPooled<PaintSceneViewController>(config, nullptr);
    }
};

// A page turn stops all actions and builds the next game before the view of this one leaves the stage. So the
// game leaves earlier, with the state of its page.
struct PaintPage : WUX::FeatureState {};

constexpr const char* stickerEnginePlaceholderName = "StickersPlaceholderLayer";

}  // namespace

void registerTinsora() {
    CExternalGameLayerFactory::instance().add("tinsora", std::make_unique<CNativeTinsoraLoader>());
}

void PaintSceneViewController::init(const ExternalLayerConfig&, IExternalLayerCallback* callback) {
    m_callback = callback;
    const PaintModel& model = paintModel();
    // Without colours and textures no menu could be built, so the game is refused before its scene
    // is read, and m_view stays unset.
    if (!model.isPlayable())
        return void(
            arcade::refuse(tinsora::file("config.plist") + " needs \"brushColors\" and \"brushTextures\""));
    WUX::ZvbObject owner;
    // The handlers must be in the owner before the scene is read, since the reader is given it to
    // connect the buttons.
    addMenuHandlers(owner);
    auto* view = arcade::readScene<PaintSceneView>("PaintSceneView", "PaintSceneView", &owner);
    if (!view) return;
    m_view = view;
    view->setViewController(this);
    m_shakeToPaintController = make<ShakeToPaintController>(*view, m_muteController);
    // The fingers hold on to the shake controller, so it is made before them and let go after they
    // have stopped.
    m_fingers = make<PaintingFingers>(*view, m_muteController, *m_shakeToPaintController);

    m_whiteBackground = tinsora::sprite("painter/white_bg.jpg");
    m_whiteBackground->setContentSize(Director::get().winSize());
    m_whiteBackground->setPosition(percentageToLocation({50, 50}));
    // Hidden until save() lets it flash over the page.
    m_whiteBackground->setVisible(false);
    view->addChild(m_whiteBackground.get(), 5);

    WUX::GameScope& page = WUX::pageState<PaintPage>().scope;
    if (const std::string music = model.backgroundMusic(); !music.empty()) {
        page.playMusic(music);
        if (WUX::variables().getFloatVar("stopBackgroundMusic") != 0) audio().pauseBackgroundMusic();
    }
    // The view keeps this controller alive, so the controller may be touched only while the view
    // is still there. If the view leaves the stage first, leave has already run and does nothing
    // here.
    page.atEnd([view = m_view, this] {
        if (view) leave();
    });
}

void PaintSceneViewController::viewDidLoad() {
    // A view can enter the stage more than once, and the observers and the canvas must be set up a
    // single time. A game that has left doesn't start again.
    if (std::exchange(m_hasEntered, true) || m_hasLeft) return;
    PaintModel& model = paintModel();
    // These observers live in m_scope and end with it in leave, so no later notification reaches
    // the view through them.
    m_scope.observe(PaintModel::textureChangedNotification, [this] { m_view->updateMarkerSlideMenu(); });
    m_scope.observe(PaintModel::brushTypeChangedNotification, [this] { m_view->setCurrentBrushOnView(); });
    // Whoever takes the picture, what the child has filled is on it.
    m_scope.observe("screenIsCaptured", [] { paintModel().getDefaultPaintEngine().finishFills(); });
    if (WUX::variables().getFloatVar("showMoreAppsButton") == 1 ||
        WUX::variables().getFloatVar("showMoreApps") == 1)
        m_view->showMoreAppsButton();
    // The variables above tell what is known at the start; these notifications bring the same news
    // later.
    for (const char* name : {Notification::moreAppsAvailable, "showMoreApps"})
        m_scope.observe(name, [this] { m_view->showMoreAppsButton(); });

    if (model.shouldUseGestures()) {
        m_maxScale = model.getMaxScale();  // a layer never shrinks below its own size
        for (const Gesture gesture : {Gesture::pinch, Gesture::pan})
            GestureRecognizer::Instance().listen(*this, gesture, 2, false);
    }
    // The canvas comes first: the fingers paint on it, and showDrawing measures by its scale.
    borrowCanvasAndStickers();
    m_fingers->start();

    m_view->setCurrentBrushOnView();
    model.setCurrentBrushTextureIndex(model.getCurrentBrushTextureIndex());
    setFireworksActive(model.getCurrentColor().name == ColorDescriptor::fireworks);
    m_view->showDrawing();
    // An index of -1 means that the app doesn't open with a certain painting.
    if (const int category = model.getInitAppWithCategoryIndex(); category != -1)
        DrawingSelectionModalViewController::loadDrawing(*this, category,
                                                         model.getInitAppWithPaintingIndex());
    m_view->lowerMenuWithDelay(7);
    m_muteController.playEffect("sfx/open_app");
}

void PaintSceneViewController::borrowCanvasAndStickers() {
    Node& area = *m_view->_paintEnginePaintArea;
    WUPaintEngine& canvas = paintModel().getDefaultPaintEngine();
    canvas.fitIntoPage();
    // The canvas is given the size of its place, which fitIntoPage of the view has filled in if
    // the scene left it open.
    canvas.setCanvasPaintArea({0, 0, area.contentSize().width, area.contentSize().height});
    area.addChild(&canvas, 1);

    StickerMgr* stickers = paintModel().getStickerMgr();
    if (!stickers) return;
    stickers->fitIntoPage();
    const QzLayer* layer = CCreativeStructHelper::getLayer(CCreativeStructHelper::getCurrentScene(),
                                                           stickerEnginePlaceholderName);
    // A placeholder layer of the page comes first, then the scene's own area, and last the place
    // of the canvas. In the first two cases the stickers may lie outside the drawing's node, and
    // saving then has to draw them separately.
    Node* holder = layer && layer->getEngineNode() ? layer->getEngineNode() : m_view->_stickerManagerArea;
    holder ? holder->addChild(stickers, 6) : area.addChild(stickers, 1);
    stickers->activateGestures();
}

void PaintSceneViewController::leave() {
    // Both the end of the page and the view leaving the stage lead here, and the first of them
    // does the work. The flag is set before the rest, so callbacks during the closing already find
    // the game left.
    if (std::exchange(m_hasLeft, true)) return;
    if (m_currentOpenBaseModal) m_currentOpenBaseModal->closeModalImmediately();
    // The member is emptied before the ring closes, so nothing called from the closing finds it
    // still open.
    if (const auto ring = std::exchange(m_currentOpenPallate, {})) ring->closePalateImmediately();
    setFireworksActive(false);
    // The fingers use the shake controller and must stop before it is released.
    m_fingers->stop();
    m_shakeToPaintController = nullptr;
    m_scope.end();
    mute(true);
    GestureRecognizer::Instance().stop(*this);

    // What another game has borrowed since is not this one's to stop.
    WUPaintEngine& canvas = paintModel().getDefaultPaintEngine();
    // The next game may already stand: it has put the canvas into its own place, so the parent
    // differs, and finishing fills or switching off the stickers' gestures here would disturb it.
    if (canvas.parent() != m_view->_paintEnginePaintArea) return;
    canvas.finishFills();
    if (StickerMgr* stickers = paintModel().getStickerMgr()) {
        stickers->settle();
        stickers->deActivateGestures();
    }
}

// --- The host

void PaintSceneViewController::behaviorsStarted() { m_view->showMenuBar(!m_isScripted); }

void PaintSceneViewController::scriptTookOver() {
    // The flag outlasts this call, so the bar stays hidden even if behaviorsStarted comes later.
    m_isScripted = true;
    m_view->showMenuBar(false);
}

void PaintSceneViewController::setBehaviorDelegate(WUX::Behavior* behavior) {
    m_fingers->setBehavior(behavior);
}

void PaintSceneViewController::report(const std::string& key, const std::string& value) {
    // A game can run without a host to tell, and its reports are then dropped.
    if (m_callback) m_callback->notify({{key, value}}, this);
}

// --- Zooming and shaking

// Fingers on what covers the drawing don't zoom it.
Node* PaintSceneViewController::getGestureNode() {
    if (m_currentOpenBaseModal || m_currentOpenPallate || m_imageEditor) return nullptr;
    return m_view->_zoomObjectsLayer;
}

void PaintSceneViewController::setFireworksActive(bool active) {
    // After leaving, this can only switch off, whatever is asked for. leave sets m_hasLeft first
    // and relies on that.
    m_fireworksActive = active && !m_hasLeft;
    m_view->setAccelerometerEnabled(m_fireworksActive);
    if (m_fireworksActive) Director::get().dispatcher().accelerometer().setInterval(1.0 / 60);
}

void PaintSceneViewController::onAcceleration(const Acceleration& sample) {
    // The order counts: leave releases the shake controller, so m_hasLeft is checked before it is
    // used. An open modal keeps the sample from it too. The bar sinks and the host hears of it
    // only if the controller answers true.
    if (m_hasLeft || m_currentOpenBaseModal || !m_shakeToPaintController->onAcceleration(sample)) return;
    m_view->lowerMenuWithDelay();
    report("fireworks", "onAcceleration");
}
