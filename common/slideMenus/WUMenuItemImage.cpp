/*
 * Builds a menu item from pictures, lays further nodes over it and gives it its effects. Darkening
 * passes through m_darkened, which remembers the plain colour of each node, so the way back
 * doesn't depend on arithmetic. Delayed colour changes share one timer, and a new one replaces the
 * one that waits. The pop-up runs as a tagged action and can be started again at any moment.
 */
#include "WUMenuItemImage.h"

#include "Actions.h"
#include "BitmapLabel.h"
#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "IGraphicInteface.h"
#include "Label.h"
#include "NotificationCenter.h"
#include "QzObject.h"
#include "Scheduler.h"

using namespace stage;
using WUX::NotificationCenter;

namespace {
constexpr int popUpTag = 0x909;
constexpr const char* colorTimer = "color";
}  // namespace

WUMenuItemImage* WUMenuItemImage::create(const std::string& normal, const std::string& selected,
                                         const std::string& disabled, Callback callback,
                                         const std::string& name) {
    auto* item = createPooled<WUMenuItemImage>(Sprite::create(normal), Sprite::create(selected),
                                               Sprite::create(disabled), std::move(callback));
    // The observer holds a bare pointer to the item, so the destructor has to remove it.
    NotificationCenter::sharedNotificationCenter().addObserver(name + ".popMenuItem", item,
                                                               [item](auto&&...) { item->popUp(); });
    return item;
}

WUMenuItemImage::~WUMenuItemImage() { NotificationCenter::sharedNotificationCenter().removeObserver(this); }

void WUMenuItemImage::popUp() {
    // While a pop-up runs, the present scale may be 0 or something in between. The resting scale
    // is therefore read only when none is running.
    if (!actionByTag(popUpTag)) m_restingScale = {scaleX(), scaleY()};
    stopByTag(popUpTag);
    // Vanishes at once, waits 1.2 seconds, then grows for 0.7 seconds and overshoots a little
    // before it settles.
    run(Sequence::create(
            ScaleTo::create(0, 0), Delay::create(1.2),
            Ease::create(ScaleTo::create(0.7, m_restingScale.x, m_restingScale.y), Ease::backOut)),
        popUpTag);
}

// --- Overlays

void WUMenuItemImage::buildObjectChildList(QzLayer* layer, const QzObject& object, Node& parent) {
    IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface;
    for (const auto& child : object.m_children) {
        Node* node = engine ? engine->buildEngineSpriteFromQZObject(layer, child.get(), false) : nullptr;
        if (!node) return;
        addOverlay(*node, parent, child->zOrder.getInt());
        buildObjectChildList(layer, *child, *node);
    }
}

// The node keeps its place and its size relative to the item.
void WUMenuItemImage::addOverlay(Node& node, Node& parent, int z) const {
    const Point offset = node.boundingBox().origin() - boundingBox().origin();
    const Size size = node.contentSize();
    // Children are drawn in the item's scale, so it is divided out. A node 40 wide, anchored in
    // its middle, that begins 30 right of an item of scale 2 gets x = (30 + 20) / 2 = 25, which
    // shows at 50 again.
    node.setPosition((offset.x + size.width * node.anchor().x * node.scaleX()) / scaleX(),
                     (offset.y + size.height * node.anchor().y * node.scaleY()) / scaleY());
    node.setScale(node.scaleX() / scaleX(), node.scaleY() / scaleY());
    node.setOpacity(255);
    parent.addChild(&node, z);
}

// --- Colours

void WUMenuItemImage::setOpacity(uint8_t opacity) {
    Node::setOpacity(opacity);
    for (const auto& child : children()) child->setOpacity(opacity);
}

void WUMenuItemImage::setColor(Color3 color) {
    Node::setColor(color);
    // A picture that wasn't given is null.
    for (Node* image : {normalImage(), selectedImage(), disabledImage()})
        if (image) image->setColor(color);
}

void WUMenuItemImage::selected() {
    if (isSelected()) return;
    SpriteMenuItem::selected();
    // A touch that lets go within 0.1 seconds doesn't darken the item by this timer, since
    // unselected() stops it.
    setObjectColorSoon(true);
}

void WUMenuItemImage::unselected() {
    if (!isSelected()) return;
    // A timer still waiting would darken the item after it was let go.
    Director::get().scheduler().unschedule(this, colorTimer);
    SpriteMenuItem::unselected();
    setObjectColorDeep(false);
}

void WUMenuItemImage::activate() {
    // What the tap sets off may remove the item, and the colours are changed after it.
    const Ptr<Node> alive = this;
    SpriteMenuItem::activate();
    // Dark now and plain again after 0.1 seconds makes the flash.
    setObjectColorDeep(true);
    setObjectColorSoon(false);
}

void WUMenuItemImage::setObjectColorSoon(bool dark) {
    Scheduler& scheduler = Director::get().scheduler();
    scheduler.unschedule(this, colorTimer);
    scheduler.schedule(this, colorTimer, [this, dark](float) { setObjectColorDeep(dark); },
                       {.interval = 0.1, .repeat = 0});
}

void WUMenuItemImage::setObjectColorDeep(bool dark) {
    // A node that was tinted meanwhile keeps its new colour.
    for (const Darkened& was : std::exchange(m_darkened, {}))
        if (was.node && was.node->color() == was.dark) was.node->setColor(was.plain);
    // The old colours are back by now even if it gets dark again, so darkening twice doesn't add
    // up: with a factor of 0.66 a channel of 200 stays at 132 and doesn't sink to 87.
    if (!dark) return;
    for (const auto& child : children()) {
        darken(*child);
        // Pictures of a nested menu item lie one level deeper.
        if (dynamic_cast<MenuItem*>(child.get()))
            for (const auto& grandchild : child->children()) darken(*grandchild);
    }
}

void WUMenuItemImage::darken(Node& node) {
    // Texts keep their colour.
    if (dynamic_cast<Label*>(&node) || dynamic_cast<BitmapLabel*>(&node)) return;
    const auto darker = [&](uint8_t channel) { return static_cast<uint8_t>(darkenFactor * channel); };
    const Color3 plain = node.color();
    node.setColor({darker(plain.r), darker(plain.g), darker(plain.b)});
    // The dark colour is read back from the node, because the later comparison is made with what
    // the node reports.
    m_darkened.push_back({&node, plain, node.color()});
}
