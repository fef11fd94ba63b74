/*
 * Builds the engine node for an object and gives it the object's look. buildObjectNode() is the
 * full way: it makes the node, ties it to the object and registers the object's handlers.
 * makeObjectNode() only makes and dresses the node, guided by the object's Appearance, which says
 * which steps apply. The node itself comes from the object's own class or from build(), which
 * chooses between labels, composed pictures, particles and plain sprites. scaleNode() and
 * tintNode() are shared with the code that composes pictures.
 */
#include "ObjectNode.h"

#include <cstdlib>

#include "CQZActionsInterfaces.h"
#include "CQzLabel.h"
#include "CQzSprite.h"
#include "ComposedPictures.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "IImageReplacer.h"
#include "Logger.h"
#include "OwnPictures.h"
#include "ParticleObjects.h"
#include "ParticleSystem.h"
#include "Proportions.h"
#include "Units.h"
#include "qzLog.h"

using namespace stage;

namespace {
// Looked up while compiling, which lets the names stand as case labels.
consteval int type(const char* name) { return valueOf(CObjectsTypeEnumData, name); }

void tint(QzColorObject& object, Node& node) {
    const size_t colors = object.color.getStringListSize();
    int index = object.activeColorIndex.getInt();
    // An index outside the list falls back to the first colour. A group's colour is applied after
    // this and is also written back to the object.
    if (index < 0 || static_cast<size_t>(index) >= colors) index = 0;
    const IImageReplacer* groups = CQZActionsInterfaces::ms_pImageReplacer;
    const int ofGroup =
        groups ? groups->getGroupColorIndex(object.imageGroupIndex.getInt()) : IImageReplacer::none;
    if (ofGroup >= 0) object.activeColorIndex.setInt(index = ofGroup);
    const auto part = [&](const char* channel) {
        // A channel without a number counts as 0.
        return float(std::atoi(object.color.getAttribute(static_cast<size_t>(index), channel).c_str()));
    };
    node.setColor(Qz2Engine::color3B({part("r"), part("g"), part("b")}));
}

void place(const QzObject& object, Node& node, bool isPart) {
    const Point place = object.basePosition.getPos();
    node.setPosition(isPart ? Qz2Engine::pointOfPart(place) : percentageToLocation(place));
    node.setAnchor({object.anchorPositionX.getFloat(), object.anchorPositionY.getFloat()});
    node.setRotation(object.rotate.getFloat());
}

void mirror(const QzObject& object, Node& node, bool byScale) {
    const bool x = object.flipX.getBool(), y = object.flipY.getBool();
    // Works on the scale that the node already has, so it must follow scaleNode(); a second call
    // would turn the node back.
    if (byScale) {
        node.setScale(x ? -node.scaleX() : node.scaleX(), y ? -node.scaleY() : node.scaleY());
    } else if (auto* sprite = dynamic_cast<Sprite*>(&node)) {
        // Flips are set here but not cleared: a composed picture is shown with a flip of its own,
        // and setting false would stand it on its head.
        if (x) sprite->setFlipX(true);
        if (y) sprite->setFlipY(true);
    }
}

Node* buildEmitter(const QzObject& object, const std::string& image) {
    const QzParticles* data = object.m_pParticles.get();
    if (!data) return nullptr;
    qzPrint("Number of Particles: %d, Particle type: %s, Filename: %s", data->number.getInt(),
            data->type.getStringValue(), image.c_str());
    return buildParticles(&object, image, true);
}

Node* buildPicture(const QzLayer* layer, QzObject& object, const std::string& image, size_t index) {
    // Masked pieces and thumbnails are told by their class, before the type is looked at.
    if (auto* piece = dynamic_cast<MaskedPicture*>(&object)) return buildMasked(object, *piece);
    if (const auto* small = dynamic_cast<const QzThumbnailObject*>(&object)) return buildThumbnail(*small);
    switch (object.type.getEnum()) {
        case type("BMLabel"):
            return layer ? buildLabel(*layer, object, index) : nullptr;
        case type("renderTexture"):
            return buildRenderTexture(object, index);
        case type("particles"):
            return buildEmitter(object, image);
    }
    CQzSprite* sprite = CQzSprite::create(image, object.image.getAttribute(index, "spriteSheet"), object);
    // With m_isAuthors set, the sprite stays as it was made; only others are grown or stretched to
    // a panel.
    if (!sprite || object.m_isAuthors) return sprite;
    growOwnPicture(*sprite, image);
    if (object.m_panel.corner > 0 && isOwnPicture(image)) {
        sprite->setCorner(object.m_panel.corner);
        const Point size = percentageToLocation({object.m_panel.size.width, object.m_panel.size.height});
        sprite->setContentSize({size.x, size.y});
    }
    return sprite;
}

Node* build(const QzLayer* layer, QzObject& object, size_t index) {
    const std::string image = object.image.getStringSafely(index);
    const bool isLabel = object.isLabel();
    const bool needsImage = object.type.getEnum() != type("particles") || object.appearance().needsImage;
    // A label without a layer and an object without the image it needs are passed over quietly.
    // The log entries below are for nodes that were tried and failed.
    if (isLabel ? !layer : needsImage && image.empty()) return nullptr;
    Node* node = isLabel ? buildLabel(*layer, object, index) : buildPicture(layer, object, image, index);
    if (node) return node;
    WUX::Logger::instance().logEvent(
        WUX::logErrors, "Could not build sprite from image: " + image + ".Check the file's existence",
        WUX::levelError);
    stage::log(6, "QZ", "CEngineIf::buildEngineSpriteFromQZObject error creating sprite %s type %s",
               image.c_str(), object.getType().c_str());
    return nullptr;
}
}  // namespace

void scaleNode(const QzObject& object, Node& node, bool isPart) {
    // An axis without its own scale takes the common one: scale 2 and scaleX 0.5 give 0.5 across
    // and 2 upward.
    const float x = (object.scaleX.atDefault() ? object.scale : object.scaleX).getFloat();
    const float y = (object.scaleY.atDefault() ? object.scale : object.scaleY).getFloat();
    node.setScale(isPart ? x : Qz2Engine::scaleX(x), isPart ? y : Qz2Engine::scaleY(y));
    if (object.preserveAspectRatio.getBool()) OstrelMacros::_makeNodeProportionalByX(&node);
}

void tintNode(const QzObject& object, Node& node) {
    // With all three at their defaults the node keeps the colour it has.
    if (!object.redPercentage.atDefault() || !object.greenPercentage.atDefault() ||
        !object.bluePercentage.atDefault())
        node.setColor(Qz2Engine::color3B(CCreativeStructHelper::getColor(object)));
}

Node* makeObjectNode(QzLayer* layer, QzObject& object, bool isPart) {
    const QzObject::Appearance look = object.appearance();
    if (!look.hasNode) return nullptr;

    bool isVisible;
    // This also fills isVisible, which is applied further down, once there is a node.
    const size_t index = object.getCurrentImageId(isVisible);
    if (look.needsImage && index >= object.image.getStringListSize()) return nullptr;
    // A countdown is returned as it was built; none of the steps below touch it.
    if (const auto* countdown = dynamic_cast<const QzObjectStructCountdown*>(&object))
        return layer ? buildCountdown(*layer, *countdown) : nullptr;
    // The object's class may make its own node; only when it gives none is one built by type.
    Node* node = object.createEngineNode(layer);
    if (!node) node = build(layer, object, index);
    if (!node) return nullptr;

    if (look.placed) place(object, *node, isPart);
    if (look.placed && look.scaled) scaleNode(object, *node, isPart);
    // What isn't placed doesn't ask its group and its script either.
    node->setVisible(look.placed ? isVisible : object.visible.getBool());
    if (look.tinted) tintNode(object, *node);
    // Comes after tintNode(), so for objects with a list of colours the active one wins.
    if (auto* colored = dynamic_cast<QzColorObject*>(&object)) tint(*colored, *node);
    if (look.takesOpacity) node->setOpacity(static_cast<uint8_t>(object.opacity.getInt()));
    // Comes after scaling, since mirroring by scale only changes the sign of what is set by then.
    if (look.takesFlips) mirror(object, *node, look.flipsByScale);
    return node;
}

Node* buildObjectNode(QzLayer* layer, QzObject& object, bool isPart) {
    Node* node = makeObjectNode(layer, object, isPart);
    if (object.isRemoved()) return nullptr;  // by one of its scripts
    // Set even when it is null, so that the object doesn't go on pointing at an earlier node.
    // Layer and handlers follow only when there is a node.
    object.m_pEngineNode = node;
    if (!node) return nullptr;
    object.m_pLayer = layer;
    object.registerNotificationHandlers();
    return node;
}
