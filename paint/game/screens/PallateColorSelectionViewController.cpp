/*
 * Shows a colour ring over the active scene and answers with a colour, or with none. `init` reads
 * the ring from a scene file and must succeed before it is displayed. Touches on the ring change
 * `_currentColor`, which is both the sample on view and the only store of the choice. Closing goes
 * through the dialog layer: a touch unloads it, its callback runs `dismissModal`, and the answer
 * follows when the ring has slid out. Sliders are disabled for as long as the ring is open.
 */
#include "PallateColorSelectionViewController.h"

#include "Actions.h"
#include "CQZActionsInterfaces.h"
#include "GameHelpers.h"
#include "GameSettings.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "PaintResources.h"
#include "Proportions.h"
#include "QzDialogLayer.h"
#include "Scene.h"
#include "SceneRoot.h"
#include "WUSlideMenu.h"

using namespace stage;

namespace {
constexpr float ringSlideSeconds = 0.5f;

// A scene file may say for how large a page it is drawn. That lies in the middle of the book's.
void fitIntoPage(Node& root, Size page) {
    const Size own = root.contentSize();
    // A scene without a size of its own is left as it is, which also avoids dividing by zero.
    if (own.width <= 0 || own.height <= 0) return;
    // The smaller ratio keeps the whole scene on the page. A scene of 1024 by 768 on a page of
    // 2048 by 768 keeps scale 1, and one placed at 0 moves to x = 512, with equal space on both
    // sides.
    const float scale = std::min(page.width / own.width, page.height / own.height);
    root.setPosition(Point{page.width, page.height} / 2 +
                     (root.position() - Point{own.width, own.height} / 2) * scale);
    root.setScale(scale);
}
}  // namespace

PallateColorSelectionViewController::~PallateColorSelectionViewController() = default;

bool PallateColorSelectionViewController::init(float scale, Point offset) {
    if (!Layer::init()) return false;
    Node* panel = nullptr;
    Sprite *frame = nullptr, *circle = nullptr;
    WUX::ZvbObject outlets;
    // The reader fills these pointers by name, so they are null until the scene has been read.
    outlets.addOutlet("_parentNode", &panel);
    outlets.addOutlet("_colorRingFrame", &frame);
    outlets.addOutlet("_circleEffect", &circle);
    outlets.addOutlet("_currentColor", &_currentColor);
    outlets.addOutlet("_colorRing", &_colorRing);
    outlets.addOutlet("_closeButton", &_closeButton);
    const auto library = make<WUX::NodeLoaderLibrary>();
    // Has to be registered before reading, so that nodes of this class in the scene file become
    // sprites that can report the colour under a touch.
    library->registerLoader("PixelAwareSprite", make<arcade::ClassLoader<PixelAwareBaseSprite>>().get());
    Node* root = WUX::ZvbSimpleReader(library.get()).readNodeWithOwner("drawingPallate", &outlets);
    if (!root || !panel || !frame || !circle || !_currentColor || !_colorRing || !_closeButton)
        return arcade::refuse("\"drawingPallate\" is no scene file with the six outlets of the colour ring");
    addChild(root);
    fitIntoPage(*root, contentSize());

    OstrelMacros::_makeNodeProportionalByX(panel);
    scale *= xScaleToAbsoluteScreenScale(1);  // a window may show only the middle of the page
    panel->setScale(panel->scaleX() * scale, panel->scaleY() * scale);
    panel->setPosition(panel->position() + offset);
    // All become round, and the button keeps to the edge of the frame.
    const float growth = frame->contentSize().width * (frame->scaleY() - frame->scaleX());
    _closeButton->setPositionX(_closeButton->position().x + growth / 2);
    for (Sprite* piece :
         std::initializer_list<Sprite*>{_currentColor, circle, _colorRing, frame, _closeButton})
        piece->setScaleX(piece->scaleY());
    _colorRing->generatePixelMapFromFile(tinsora::file("pallate_selection_screen/color_ring.png"));
    return true;
}

void PallateColorSelectionViewController::displayPallateSelectionWithInitialColor(Color4 color,
                                                                                  Answer answer) {
    m_answer = std::move(answer);
    // This flag is shared by all slide menus, so it has to be cleared on closing or they would
    // stay disabled.
    WUSlideMenu::m_disableAllSliders = true;
    showColor(color);
    if (Scene* scene = CQZActionsInterfaces::ms_pGraphicInteface->getActiveScene())
        scene->addChild(this, scene->highestChildZ());
    // The first child is the scene's root, which `init` added. The layer starts below its place
    // and slides to the origin.
    setPositionY(-contentSize().height / 2 - children().front()->position().y);
    run(MoveTo::create(ringSlideSeconds, {}));
    setTouchPriority(1);
    setTouchEnabled(true);

    // Whoever unloads this layer, a touch here or the book, thereby starts the same closing.
    m_dialogLayer = std::make_shared<QzUnloadCallbackDialogLayer>([this] { dismissModal(); });
    CQZActionsInterfaces::ms_pContentController->loadLayer(m_dialogLayer.get());
    tinsora::playUnmuted("painter/color_bar_up");
}

void PallateColorSelectionViewController::showColor(Color4 color) {
    // The alpha is kept as opacity, and an opacity of 0 means that no colour is chosen.
    _currentColor->setColor({color.r, color.g, color.b});
    _currentColor->setOpacity(color.a);
}

// While it slides, touches are swallowed and mean nothing.
bool PallateColorSelectionViewController::onTouchBegan(Touch& touch, const TouchEvent& event) {
    if (runningActionCount()) return true;
    // Outside the ring or on the button counts as beside. The sample in the middle closes too,
    // only with another sound, and in both cases the colour shown is the answer.
    const bool isBeside = !_colorRing->contains(touch.location()) || _closeButton->contains(touch.location());
    if (isBeside || _currentColor->contains(touch.location())) {
        tinsora::playUnmuted(isBeside ? "painter/color_bar_down" : "painter/brush_select");
        CQZActionsInterfaces::ms_pContentController->unloadLayer(m_dialogLayer.get());
    } else {
        onTouchMoved(touch, event);
    }
    return true;
}

void PallateColorSelectionViewController::onTouchMoved(Touch& touch, const TouchEvent&) {
    const Color4 color = _colorRing->getColorOfTouch(touch);
    // Points where the ring's picture is mostly transparent, with an alpha up to 100, pick
    // nothing. An accepted colour becomes fully opaque, which also marks it as chosen.
    if (!runningActionCount() && color.a > 100) showColor({color.r, color.g, color.b, 255});
}

void PallateColorSelectionViewController::dismissModal() {
    // The choice is read before the slide out begins, and touches change nothing while that runs.
    const bool isChosen = _currentColor->opacity() != 0;
    const Color3 color = _currentColor->color();
    const Point away{0, -contentSize().height - children().front()->position().y};
    // The ring may still be sliding in; the two moves must not run together.
    stopAllActions();
    run(Sequence::create(MoveTo::create(ringSlideSeconds, away), Call::create([this, isChosen, color] {
                             closePalateImmediately();
                             m_answer(isChosen ? std::optional(color) : std::nullopt);
                         })));
}

void PallateColorSelectionViewController::closePalateImmediately() {
    setTouchEnabled(false);
    // The callback is emptied first, as unloading the layer would otherwise start the dismissal
    // again. This method by itself gives no answer.
    m_dialogLayer->setPaintBlockerCallback({});
    if (IContentController* book = CQZActionsInterfaces::ms_pContentController)
        book->unloadLayer(m_dialogLayer.get());
    WUSlideMenu::m_disableAllSliders = false;
    removeFromParent();
}
