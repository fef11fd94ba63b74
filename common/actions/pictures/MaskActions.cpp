/*
 * Rubs masks out of pictures on the page, makes mask files, and composes pictures and tiled
 * patterns. The actions are independent of each other and keep no state here: each takes its
 * settings from its data and reaches the engine, where it needs it, through the shared interfaces.
 * Composed pictures are drawn into a render texture first and then read back, shown or saved.
 * Output names go through newDocumentsFile, and registerMaskActions ties the functions to their
 * action names.
 */
#include "MaskStructs.h"

#include <cmath>

#include "Actions.h"
#include "BreadCrumbs.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CurrentPage.h"
#include "DocumentsFile.h"
#include "FindLayers.h"
#include "ForEachLayer.h"
#include "IGraphicInteface.h"
#include "ITouchPointProvider.h"
#include "ImageUtils.h"
#include "Painting.h"
#include "PictureActions.h"
#include "RenderTexture.h"
#include "Scene.h"
#include "Texture2DMutable.h"
#include "Units.h"
#include "qzLog.h"

// Pictures that are cut with masks or put together, on the page and as files.

using Interfaces = CQZActionsInterfaces;
using WUX::CMService;
using namespace stage;

namespace {

// --- Rubbing away what is on the page

// What was drawn lies upside down in its texture. Read back, it lies like a picture from a file, which may
// take its place later, and it outlasts the graphics memory.
Sprite* upright(Node* drawn) {
    auto* sprite = dynamic_cast<Sprite*>(drawn);
    const Size size = sprite ? sprite->contentSize() : Size{};
    auto* canvas = RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    if (!canvas) return nullptr;
    // The canvas is exactly as large as the sprite, so its middle has to lie at half the size for
    // the whole picture to fit.
    sprite->setPosition(size.width / 2, size.height / 2);
    canvas->begin();
    sprite->visit();
    canvas->end();
    return Sprite::create(Texture2DMutable::create(canvas->newImage()));
}

// The picture without what the mask covers takes the place of the old one.
void cutOut(QzObject& object, Sprite& mask, Point touch) {
    const int type = object.type.getEnum();
    // Holds the old node until the end, as it loses both its parent and its place in the object
    // below.
    const Ptr<Node> old = object.getEngineNode();
    // Only these two kinds of object can be cut, and only while they are visible and on the page.
    if ((type != valueOf(CObjectsTypeEnumData, "regularSprite") &&
         type != valueOf(CObjectsTypeEnumData, "transformable")) ||
        !old || !old->visible() || !old->parent())
        return;
    // The touch is moved into the parent's space, the one in which boundingBox measures.
    const Point place = old->parent()->toNode(touch);
    const Rect box = old->boundingBox();
    const Size size = mask.boundingBox().size();
    // Spares the drawing when the mask doesn't reach the picture. A mask of 40 by 40 at (100, 100)
    // covers 80 to 120, so a picture that ends at x = 70 is left alone.
    if (!box.intersects({place.x - size.width / 2, place.y - size.height / 2, size.width, size.height}))
        return;
    Sprite* cut =
        upright(Interfaces::ms_pGraphicInteface->maskedSpriteWithSpriteWithRelTouch(old.get(), &mask, place));
    if (!cut) return;
    cut->setPosition(box.midX(), box.midY());
    // The same order and tag keep the new node at the old one's depth and let it be found as
    // before.
    old->parent()->addChild(cut, old->zOrder(), old->tag());
    old->removeFromParent(false);
    // The next touch starts from the picture that is already cut, so the holes add up.
    object.m_pEngineNode = cut;
}

// Cuts once, at the current touch point, and does nothing without a touch. One mask sprite serves
// all the objects, and each cut is made by cutOut.
void CQZMask(const QzActionStructMask& data, const ActionInfo& info) {
    Point touch;
    const ITouchPointProvider* touches = Interfaces::ms_pTouchPointProvider;
    if (!touches || !touches->getTouchPoint(touch) || !Interfaces::ms_pGraphicInteface) return;
    allowTransparencyChecks();
    Sprite* mask = Sprite::create(data.image.getStringSafely(0));
    if (!mask) return;
    mask->setScale(Qz2Engine::scaleX(2));
    const std::string name = data.name.getString();
    forEachLayer(info.pQzScene.get(), [&](const QzLayer& layer) {
        // An empty name means every layer except those with tag -1.
        if (layer.m_tag == -1 || (!name.empty() && layer.name.getString() != name)) return;
        // cutOut swaps the engine nodes but leaves this list unchanged, so the loop can go on.
        for (const auto& object : layer.m_childObjects) cutOut(*object, *mask, touch);
    });
}

// --- Files

void CQZCreateMaskFromSprite(const QzActionCreateMaskFromSprite& data, const ActionInfo& info) {
    const QzObject* object =
        CCreativeStructHelper::getObjectByQzId(info.pQzScene.get(), data.objectId.getString());
    if (!object) return;
    // Works from the file of the image that is active now, not from what is drawn on the page, so
    // turns and scales there have no effect.
    const std::string image =
        CMService::lookForFile(object->image.getStringSafely(size_t(object->activeImageIndex.getInt())));
    if (image.empty()) return;
    // The cast comes before the division: 50 gives 0.5, where whole numbers would give 0.
    const auto part = [](const CBaseInt& percentage) { return float(percentage.getInt()) / 100; };
    ImageUtils::createMaskFromImage(image, newDocumentsFile(data.maskFileName.getString()),
                                    {data.maskWidth.getFloat(), data.maskHeight.getFloat()},
                                    {part(data.redPercentage), part(data.greenPercentage),
                                     part(data.bluePercentage), part(data.alphaPercentage)});
    // The copy is of the source image, without the mask. It is made only when there is a path for
    // it.
    if (const std::string copy = newDocumentsFile(data.imageCopyFileName.getString()); !copy.empty())
        CMService::copyFile(image, copy, true);
}

// An object that isn't on the page is built for the moment, to know its place.
void CQZApplyMaskOnScene(const QzActionApplyMaskOnScene& data, const ActionInfo& info) {
    IGraphicInteface* engine = Interfaces::ms_pGraphicInteface;
    Scene* scene = engine ? engine->getActiveScene() : nullptr;
    const QzObject* object =
        CCreativeStructHelper::getObjectByQzId(info.pQzScene.get(), data.objectId.getString());
    if (!object || !scene) return;
    QzLayer* layer = CCreativeStructHelper::getLayerOfObject(info.pQzScene.get(), object);
    const Node *node = object->getEngineNode(), *page = engine->getMainLayer();
    // The clone is what gets built, so the content's own object isn't given to the engine. It has
    // to live until the end of the function, along with its node.
    const auto copy = node ? nullptr : object->clone();
    if (copy) node = engine->buildEngineSpriteFromQZObject(layer, copy.get(), true);
    // A scale of zero would lead to a division by zero below.
    const auto isShown = [](const Node* part) { return part && part->scaleX() != 0 && part->scaleY() != 0; };
    if (!isShown(node) || !isShown(page)) return;
    const Rect box = node->boundingBox();
    // Undoes the object's scale: a box 100 wide at scale 0.5 gives the factor 2 and a size of 200.
    // The absolute value keeps the size positive for a mirrored object.
    const Point scale{1 / std::abs(node->scaleX()), 1 / std::abs(node->scaleY())};
    // A node built for the moment isn't on the page, so the page stands in for its parent when the
    // position is turned into world coordinates.
    const auto toWorld = copy ? page->nodeToWorld() : node->parentToWorld();
    ImageUtils::createMaskedImageFromScene(*scene, CMService::lookForFile(data.maskFileName.getString()),
                                           newDocumentsFile(data.imageFileName.getString()),
                                           scene->toNode(toWorld * node->position()),
                                           {box.width * scale.x, box.height * scale.y},
                                           // A banner scales the page.
                                           {scale.x / page->scaleX(), scale.y / page->scaleY()});
}

// Lets the engine build a sprite from a throwaway layer and object, so that position and scale
// follow the same rules as on a page. Returns null without an engine or when the result isn't a
// sprite.
Sprite* buildPicture(const CSingleImage& image, const CBaseXYPos& position, const CBaseFloat& scale) {
    QzLayer layer;
    // The layer owns the object, and both end with this function; only the sprite goes on.
    QzObject& object = *layer.add(std::make_unique<QzObject>());
    object.image.setStringList(image.getString());
    object.basePosition.setPos(position.getPos());
    object.scale.setFloat(scale.getFloat());
    IGraphicInteface* engine = Interfaces::ms_pGraphicInteface;
    return dynamic_cast<Sprite*>(engine ? engine->buildEngineSpriteFromQZObject(&layer, &object, true)
                                        : nullptr);
}

void CQZCreateMaskedSpritePng(const QzActionCreateMaskedSpritePng& data, const ActionInfo& info) {
    Sprite* back = buildPicture(data.backgroundImage, data.backgroundPosition, data.backgroundScale);
    Sprite* front = buildPicture(data.foregroundImage, data.foregroundPosition, data.foregroundScale);
    if (!back || !front) return qzLog(6, "QZ", "CQZCreateMaskedSpritePng::update - failed to create sprite.");
    // The canvas covers both pictures together, even where they don't overlap.
    const Rect box = back->boundingBox().united(front->boundingBox());
    auto* canvas = RenderTexture::create(static_cast<int>(box.width), static_cast<int>(box.height));
    if (!canvas) return;
    // Moves the common box to the canvas's corner. With its origin at (100, 50), a picture at
    // (300, 200) goes to (200, 150), and the two keep their distance.
    for (Sprite* each : {back, front}) each->setPosition(each->position() - box.origin());
    // Only the front one gets the blend, which works on what is already in the canvas. The back
    // one must therefore be drawn first.
    front->setBlend({data.blendSource.getEnum(), data.blendDest.getEnum()});
    canvas->begin();
    back->visit();
    front->visit();
    canvas->end();

    const Image picture = canvas->newImage();
    // Without a file the picture becomes the texture of the action's own object. Cropping applies
    // only to the saved file.
    if (!data.saveToFile.getBool())
        return changeTexture(*info.pQzObject.get(), Texture2DMutable::create(picture),
                             data.actionDuration.getFloat(), data.fadeType.getEnum());
    const std::string name = data.pngName.getString(), file = newDocumentsFile(name);
    if (file.empty() || !(data.cropImage.getBool() ? ImageUtils::cropImage(picture) : picture).save(file))
        qzLog(6, "QZ", "CQZCreateMaskedSpritePng::update - failed to save file %s  ", name.c_str());
}

// Tiles, from the upper left corner of the turned picture on, until they cover it.
void CQZCreatePatternFile(const QzActionStructCreatePatternFile& data, const ActionInfo&) {
    const WUX::ScopedCrumbClass crumb("Actions", "CreatePatternFile", __FILE__, __LINE__);
    Sprite* tile = Sprite::create(data.sourceFilename.getString());
    if (!tile) return qzLog(6, "QZ", "CQZCreatePatternFile::update - failed to create sprite.");
    const Size size = tile->contentSize();
    const float angle = data.rotateAngle.getFloat();
    // Measures the area that tiles must fill so that no corner of the canvas stays bare after the
    // turn. A source of 100 by 100 at 45 degrees needs about 141 by 141.
    tile->setRotation(-angle);
    const Size turned = tile->boundingBox().size();
    tile->setRotation(0);
    tile->setScale(data.scalePercentage.getFloat() / 100);
    // Hung by its upper left corner, a tile's position is where it starts in the grid.
    tile->setAnchor({0, 1});

    Node* pattern = Node::create();
    pattern->setContentSize(turned);
    pattern->setAnchor({0.5f, 0.5f});
    // The turned area shares its middle with the canvas, which has the source's full size whatever
    // the tile's scale is.
    pattern->setPosition(size.width / 2, size.height / 2);
    pattern->setRotation(angle);
    pattern->addChild(tile);
    auto* canvas = RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    if (!canvas) return;
    canvas->begin(0, 0, 0, 0);
    // Taken after scaling and without rotation: a source of 100 at 25 percent gives steps of 25.
    const Size step = tile->boundingBox().size();
    // The check also keeps the loops finite, since a step of 0 would never reach the end.
    if (step.width >= 1 && step.height >= 1)  // smaller ones can't be seen
        for (float y = turned.height; y > 0; y -= step.height)
            for (float x = 0; x < turned.width; x += step.width) {
                tile->setPosition(x, y);
                // One tile serves for the whole grid: it is moved and drawn again through its
                // parent, which adds the turn.
                pattern->visit();
            }
    canvas->end();
    const std::string name = data.targetFilename.getString(), file = newDocumentsFile(name);
    if (file.empty() || !canvas->save(file))
        qzLog(6, "QZ", "CQZCreatePatternFile::update - failed to save file %s  ", name.c_str());
}

}  // namespace

void registerMaskActions(CActionsFactory& actions) {
    // These names are the keys of the actions, so changing one cuts off content that uses it.
    actions.add("mask", CQZMask);
    actions.add("createMaskFromSprite", CQZCreateMaskFromSprite);
    actions.add("applyMaskOnScene", CQZApplyMaskOnScene);
    actions.add("createMaskedSpritePng", CQZCreateMaskedSpritePng);
    actions.add("createPatternFile", CQZCreatePatternFile);
}
