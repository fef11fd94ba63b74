/*
 * Lets the user pick a photo with an overlay drawn over it, then puts both on the next page or
 * writes the photo to a file. The action from pickImage first makes the overlay from an object, a
 * file or a layer and hands it to a callback through setRequest. That callback covers the page in
 * invokePickImage and passes itself to the picker as the observer. The answer arrives in one of
 * the two imagePicker methods, and each ends through close. setRequest has to come before
 * invokePickImage, which reads the copied request.
 */
#include "ImagePicker.h"

#include "Actions.h"
#include "AuthorMessage.h"
#include "BreadCrumbs.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "Director.h"
#include "DocumentsFile.h"
#include "FindLayers.h"
#include "GameHelpers.h"
#include "IBannerAds.h"
#include "IContentController.h"
#include "ImageUtils.h"
#include "NodeAreas.h"
#include "PictureStructs.h"
#include "Post.h"
#include "PostNotification.h"
#include "RenderTexture.h"
#include "Scene.h"
#include "Texture2DMutable.h"
#include "qzLog.h"

// Photos from the camera or the gallery, with a part of the page drawn over them.

using Interfaces = CQZActionsInterfaces;
using namespace stage;

namespace {
// Marks the cover on the page, so that invokePickImage can tell that one is already there.
constexpr int coverTag = 83666;

// --- The overlay

template <class Draw>
Image drawn(Size size, const Draw& draw) {
    RenderTexture* canvas =
        RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    // Without a canvas the result is an empty image, and the pick goes on without a drawn overlay.
    if (!canvas) return {};
    canvas->begin();
    draw();
    canvas->end();
    return canvas->newImage();
}

// Draws the visible children at scale 1 and unrotated. The corner of their box becomes the corner
// of the picture: children between x = 100 and x = 300 give a picture 200 wide, and what stood at
// 100 lies at its left edge.
Image pictureOfLayer(Node& layer) {
    Rect part = getLayerRect(layer);
    // With no visible children the box is empty, so the window's size is taken instead of a canvas
    // of size zero.
    if (part.width <= 0 || part.height <= 0) {
        const Size window = Director::get().winSizeInPixels();
        part = {part.x, part.y, window.width, window.height};
    }
    // This is the live layer of the page. visitLayerOnTexture takes care of the scale but not of
    // the rotation, so that is cleared and put back here.
    const float rotation = layer.rotation();
    layer.setRotation(0);
    const Image picture = drawn(part.size(), [&] { visitLayerOnTexture(&layer, true, part.origin()); });
    layer.setRotation(rotation);
    return picture;
}

// In the middle of a picture of the window's size.
Image pictureOfObject(Node& object) {
    const Size window = Director::get().winSize();
    const float rotation = object.rotation();
    auto* sprite = dynamic_cast<Sprite*>(&object);
    const bool flipX = sprite && sprite->flipX(), flipY = sprite && sprite->flipY();
    // Does nothing for a node that isn't a sprite, as only sprites have flips here.
    const auto flip = [&](bool x, bool y) {
        if (sprite) sprite->setFlipX(x), sprite->setFlipY(y);
    };
    flip(false, false);
    object.setRotation(0);
    const Image picture = drawn(window, [&] {
        // In a window of 1000 by 600 the corner is (-500, -300), which moves the object's position
        // to (500, 300), the middle of the picture.
        visitLayerOnTexture(&object, true, Point{-window.width / 2, -window.height / 2});
    });
    object.setRotation(rotation);
    flip(flipX, flipY);
    return picture;
}

Image pictureOfFile(const std::string& name) {
    const std::string path = WUX::CMService::lookForFile(name);
    if (!path.empty()) return Image::fromFile(path);
    authorMessage("Can't find overlay image " + name, "Pick Image Error");
    return {};
}

// The object id wins over the file, and the file over the whole layer. An id that leads to no node
// gives an empty image; it doesn't fall back to the file or the layer.
Image overlayOf(const QzActionStructPickImage& data) {
    const QzLayer* layer = CCreativeStructHelper::getLayer(CCreativeStructHelper::getCurrentScene(),
                                                           data.sourceLayer.getString());
    if (const std::string id = data.sourceObjectId.getString(); !id.empty()) {
        const QzObject* object = CCreativeStructHelper::getObjectByQzId(layer, id);
        return object && object->getEngineNode() ? pictureOfObject(*object->getEngineNode()) : Image{};
    }
    if (const std::string file = data.sourcePath.getString(); !file.empty()) return pictureOfFile(file);
    return layer && layer->getEngineNode() ? pictureOfLayer(*layer->getEngineNode()) : Image{};
}

// --- The result

// What sticks out of the size that content asks for is cut off. 0 is the photo's own.
Image cut(const Image& photo, Size size) {
    // Both sides must be given: 300 by 0 leaves the photo as it is.
    return size.width > 0 && size.height > 0 ? ImageUtils::scaleImageToTargetSize(photo, size, false) : photo;
}

Sprite* spriteOf(const Image& image) {
    Texture* texture = Texture2DMutable::create(image);
    // An empty sprite stands in when there is no texture, so show still replaces the node that was
    // set before.
    return texture ? Sprite::create(texture) : Sprite::create();
}

// Gives the sprite to the first precreated object with this id and returns that object, so that
// the caller can go on placing it. Objects of other kinds with the same id are passed over, and
// null means that none was found.
QzObject* show(Sprite* sprite, const QzLayer& layer, const std::string& id) {
    for (const auto& object : layer.m_childObjects)
        if (auto* shown = dynamic_cast<QzObjectPrecreated*>(object.get());
            shown && shown->id.getString() == id)
            return shown->m_presetNode = sprite, shown;
    return nullptr;
}

ImagePickerOptions::Source sourceOf(const QzActionStructPickImage& data) {
    switch (data.imagePickerSource.getEnum()) {
        case valueOf(CImagePickerSourceEnumData, "camera"):
            return ImagePickerOptions::camera;
        case valueOf(CImagePickerSourceEnumData, "gallery"):
            return ImagePickerOptions::gallery;
        // Any other value offers both.
        default:
            return ImagePickerOptions::cameraOrGallery;
    }
}

const QzScenes* book() {
    return Interfaces::ms_pContentController ? Interfaces::ms_pContentController->getScenes() : nullptr;
}
}  // namespace

// Keeps a copy of the request, because the picker answers long after the action has run. Pages are
// kept as indices, with -1 for none.
void CQZPickImageCallback::setRequest(const QzActionStructPickImage& data, const Image& overlay,
                                      bool showBannersAfter) {
    m_data = copyOf(data);
    const std::string next = data.nextSceneOnSuccess.getString();
    m_sceneOnSuccess = CCreativeStructHelper::findSceneByName(book(), next);
    m_sceneOnCancel = CCreativeStructHelper::findSceneByName(book(), data.nextSceneOnCancel.getString());
    // Only logged, because the photo can still go to a file when there is no next page.
    if (m_sceneOnSuccess == -1) qzLog(3, "QZ", "Scene '%s' not found!", next.c_str());
    m_overlay = overlay;
    m_showBannersAfter = showBannersAfter;
}

void CQZPickImageCallback::invokePickImage() {
    Scene* page = Director::get().runningScene();
    if (!page || page->childByTag(coverTag)) return;
    // The page keeps the cover alive while the picker is open. The pointer held by the opening
    // action goes away with that action.
    page->addChild(this, 0, coverTag);
    ImagePickerController::pickImage({.source = sourceOf(*m_data),
                                      .observer = this,
                                      .overlayImage = m_overlay,
                                      .overlayManipulation = m_data->overlayManipulation.getBool(),
                                      .overlayFlipX = m_data->overlayFlipX.getBool(),
                                      .overlayFlipY = m_data->overlayFlipY.getBool(),
                                      .overlayOpacity = m_data->overlayOpacity.getInt(),
                                      .frontCamera = m_data->frontCamera.getBool(),
                                      .targetRect = targetRect()});
}

// A found target layer gets the photo, and no file is written then. Without one the photo is saved
// instead.
void CQZPickImageCallback::imagePickerOnSuccessfulPick(const Image& photo,
                                                       const ImagePickerManipulationState& state) {
    const std::string name = m_data->targetLayer.getString();
    // Loads the next page before it is shown, so that its objects can receive the pictures.
    const QzScene* next = nextScene();
    const QzLayer* layer = CCreativeStructHelper::getLayer(next, name);
    if (next && !layer) qzLog(6, "QZ", "Target layer '%s' not found!", name.c_str());
    if (layer) {
        show(spriteOf(cut(photo, targetRect().size())), *layer, "background");
        if (QzObject* overlay = show(overlaySprite(), *layer, "overlay")) {
            // Mirroring reverses the turn and the sideways offset, but not the vertical one. An
            // offset of 10 percent to the right with a turn of 30 becomes x = -10 + 50 = 40 and a
            // turn of -30. The 50 is there because the offset counts from the middle of the page.
            const float side = state.flippedX ? -1 : 1;
            const Point offset = locationToPercentage(state.offset);
            overlay->flipX.setBool(state.flippedX);
            overlay->scaleX.setFloat(state.scale);
            overlay->scaleY.setFloat(state.scale);
            overlay->rotate.setFloat(side * state.rotation);
            overlay->basePosition.setPos({side * offset.x + 50, offset.y + 50});
        }
    } else if (!save(photo)) {
        // A photo that couldn't be kept counts as a cancelled pick, with its notification and its
        // page.
        return imagePickerOnPickingCancelled();
    }
    close(m_data->onCloseSuccessNotification.getString(), m_sceneOnSuccess);
    // close may have released this object, so no member is used after it.
    WUX::variables().setVar("isAfterImagePicker", "yes", false);
}

void CQZPickImageCallback::imagePickerOnPickingCancelled() {
    close(m_data->onCloseFailureNotification.getString(), m_sceneOnCancel);
    WUX::variables().setVar("isAfterImagePicker", "yes", false);
}

Sprite* CQZPickImageCallback::overlaySprite() const { return spriteOf(m_overlay); }

Rect CQZPickImageCallback::targetRect() const {
    const Point place =
        percentageToLocation({m_data->targetPercentageX.getFloat(), m_data->targetPercentageY.getFloat()});
    return {place.x, place.y, m_data->targetSizeX.getFloat(), m_data->targetSizeY.getFloat()};
}

QzScene* CQZPickImageCallback::nextScene() const {
    IContentController* player = Interfaces::ms_pContentController;
    // The order matters: loadScene is reached only with a valid index and a controller.
    const bool loaded = m_sceneOnSuccess != -1 && player && player->loadScene(m_sceneOnSuccess);
    return loaded ? CCreativeStructHelper::getScene(book(), m_sceneOnSuccess) : nullptr;
}

// Cuts the photo to the same size as it would have on a page. An empty path counts as a failure,
// and nothing is written.
bool CQZPickImageCallback::save(const Image& photo) const {
    const std::string name = m_data->savedImageName.getString(), file = newDocumentsFile(name);
    const bool saved = !file.empty() && cut(photo, targetRect().size()).save(file);
    if (!saved) qzLog(6, "QZ", "The photo can't be saved as '%s'", name.c_str());
    return saved;
}

void CQZPickImageCallback::close(const std::string& notification, int scene, int transition, float seconds) {
    // Leaving the page may drop the last reference, while members and the notification's text are
    // still needed below.
    const Ptr<Node> alive = this;
    if (!notification.empty()) postNotification(notification);
    removeFromParent();
    if (scene != -1 && Interfaces::ms_pContentController)  // which shows the banner if it wants one
        Interfaces::ms_pContentController->goTo(scene, transition, seconds, true);
    else if (m_showBannersAfter)
        post([] {
            // Looked up anew, and nothing is captured, so this call doesn't depend on the cover
            // still being there.
            if (Interfaces::ms_pBannerAds) Interfaces::ms_pBannerAds->showBannerAdsAndScale();
        });
}

Action* pickImage(const QzActionStructPickImage& data, const ActionInfo& info,
                  CQZPickImageCallback* (*createCallBack)()) {
    // The page may hide what must not be in the picture: it hears of it before anything plays.
    postNotification("screenIsCaptured");
    // data is held by reference and must stay valid until this call runs; setRequest then makes
    // the copy that lasts.
    return Call::create([&data, info, createCallBack] {
        // Shared by all callers of pickImage, whatever callback they create. It empties itself
        // when the action is destroyed, which lets the next pick begin.
        static Weak<Action> opening;  // one at a time
        Scene* page = Director::get().runningScene();
        if (!info.pQzActionStruct || !page || opening) return;
        const WUX::ScopedCrumbClass crumb("Image", "CQZPickImage:update", __FILE__, __LINE__);
        IBannerAds* banner = Interfaces::ms_pBannerAds;
        // Noted before the banner is touched, since close needs it to bring the banner back when
        // the page stays.
        const bool hasBanner = banner && banner->bannerAdsShown();
        const Ptr<CQZPickImageCallback> callback = createCallBack();
        callback->setRequest(data, overlayOf(data), hasBanner);
        if (hasBanner)
            callback->opensPicker() ? banner->hideBannerAdsAndScale() : banner->showBannerAdsAndScale();
        // With a banner the picker waits one second, otherwise it opens without a delay. The
        // lambda's pointer keeps the callback alive meanwhile, as it isn't on the page yet.
        Action* open = Sequence::create(Delay::create(hasBanner ? 1 : 0),
                                        Call::create([callback] { callback->invokePickImage(); }));
        opening = open;
        page->run(open);
    });
}

void registerImagePickerActions(CActionsFactory& actions) {
    actions.add(
        "pickImage", +[](const QzActionStructPickImage& data, const ActionInfo& info) {
            // The plain callback is an opaque black cover. Other actions can reuse pickImage with
            // a function that creates a derived class.
            return pickImage(data, info, [] {
                return createPooled<CQZPickImageCallback>(Color4{0, 0, 0, 255});
            });
        });
}
