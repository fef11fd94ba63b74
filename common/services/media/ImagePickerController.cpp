/*
 * Carries requests for a photo to the Java side and the answer back to whoever asked. A request
 * leaves its observer in a hidden layer of the current page and then calls the camera or the
 * gallery; pickImage also pauses touches first. The answer comes later through
 * notifySuccessfulPick or notifyPickingCancelled, which release the touches, take the layer off
 * the page and call the observer. Since the observer stays with its page, an answer that arrives
 * on another page doesn't reach it.
 */
#include "ImagePickerController.h"

#include "Call.h"
#include "FeatureState.h"
#include "FindLayers.h"
#include "FocusGrabber.h"
#include "TraceScope.h"
#include "qzLog.h"

using stage::Image;

namespace {

constexpr const char* observerLayer = "ImagePickerObserverQzLayer";

// Keeps who waits for a photo on the page that asked for it. It is never shown.
class ImagePickerObserverQzLayer : public QzLayer {
public:
    // The name is the key by which takeObserver finds this layer again.
    explicit ImagePickerObserverQzLayer(IImagePickerObserver* waiting) : observer(waiting) {
        name.setString(observerLayer);
        loadAtInit.setBool(false);
    }
    stage::Weak<IImagePickerObserver> observer;
};

// A book that closes before the answer comes lets go of the touches.
struct Waiting : WUX::FeatureState {
    WUX::FocusGrabber grabber{{{WUX::PauseService::touches, true}}, "ImagePickerController"};
};

WUX::FocusGrabber& grabber() { return WUX::bookState<Waiting>().grabber; }

// Null when no layer waits on the current page, and also when the layer is there but its observer
// has gone.
IImagePickerObserver* takeObserver() {
    QzScene* scene = CCreativeStructHelper::getCurrentScene();
    const QzLayer* found = CCreativeStructHelper::getLayer(scene, observerLayer);
    if (!found) return nullptr;
    // The layer leaves the page here, before the observer is called, so one request can't be
    // answered twice.
    const auto layer =
        std::dynamic_pointer_cast<ImagePickerObserverQzLayer>(takeLayer(scene->m_layers, *found));
    return layer ? layer->observer.get() : nullptr;
}

void pushObserverIntoLayer(IImagePickerObserver* observer) {
    // Taking out the earlier observer keeps at most one on the page. This happens for a null
    // observer too, which then leaves nobody waiting.
    takeObserver();
    QzScene* scene = CCreativeStructHelper::getCurrentScene();
    if (scene && observer) scene->m_layers.push_back(std::make_shared<ImagePickerObserverQzLayer>(observer));
}

// Packs four bytes, red first, into one number with alpha on top: 255, 0, 0, 128 becomes
// 0x80FF0000. The bytes are widened to unsigned before the shift, because an alpha of 128 or more
// would not fit a signed int.
std::vector<int> toPlatform(const Image& image) {
    std::vector<int> pixels;
    pixels.reserve(image.bytes().size() / 4);
    for (size_t i = 0; i < image.bytes().size(); i += 4) {
        const uint8_t* rgba = &image.bytes()[i];
        pixels.push_back(static_cast<int>(uint32_t(rgba[3]) << 24 | uint32_t(rgba[0]) << 16 |
                                          uint32_t(rgba[1]) << 8 | rgba[2]));
    }
    return pixels;
}

// Empty when there aren't as many pixels as the size says.
Image getImage(const std::vector<int>& pixels, int width, int height) {
    // The signs are tested first, as a negative side would turn into a huge size_t. Multiplying as
    // size_t keeps large sides from overflowing an int.
    if (width <= 0 || height <= 0 || pixels.size() != size_t(width) * size_t(height)) return {};
    std::vector<uint8_t> rgba;
    rgba.reserve(pixels.size() * 4);
    // The shifts pick red, green, blue and then alpha, the reverse of toPlatform: 0x80FF0000 gives
    // 255, 0, 0, 128.
    for (const int pixel : pixels)
        for (const int shift : {16, 8, 0, 24})
            rgba.push_back(static_cast<uint8_t>(static_cast<uint32_t>(pixel) >> shift));
    return {width, height, std::move(rgba)};
}

}  // namespace

bool ImagePickerController::isCameraSupported() {
    return java::call<bool>("CameraService", "isCameraSupported", "()Z");
}

void ImagePickerController::pickImage(const ImagePickerOptions& options) {
    const TraceScope trace("ImagePickerController::pickImage()", "---");
    grabber().onStart();
    const stage::Size size = options.targetRect.size();
    // openGallery registers the observer itself, so this branch leaves before the line below does.
    if (options.source == ImagePickerOptions::gallery || !isCameraSupported())
        return openGallery(options.observer, size);
    // Registered before the Java call, so that even an answer given during that call finds its
    // observer.
    pushObserverIntoLayer(options.observer);
    const Image& image = options.overlayImage;
    java::Object overlay;
    if (!image.empty())
        overlay = java::call<java::Object>("UtilsService", "getBitmap", "([III)Landroid/graphics/Bitmap;",
                                           toPlatform(image), image.width(), image.height());
    // JNI finds the method by this signature, so its letters must change together with the
    // arguments and their order.
    java::call("CameraService", "pickImage", "(Landroid/graphics/Bitmap;ZZZIZZII)V", overlay,
               options.overlayManipulation, options.overlayFlipX, options.overlayFlipY,
               options.overlayOpacity, options.frontCamera,
               options.source == ImagePickerOptions::cameraOrGallery, int(size.width), int(size.height));
}

void ImagePickerController::openGallery(IImagePickerObserver* observer, stage::Size size) {
    const TraceScope trace("ImagePickerController::openGallery()", "---");
    pushObserverIntoLayer(observer);
    java::call("CameraService", "pickFromGallery", "(II)V", int(size.width), int(size.height));
}

void ImagePickerController::openCamera(IImagePickerObserver* observer) {
    pushObserverIntoLayer(observer);
    java::call("CameraService", "takePicture", "()V");
}

void ImagePickerController::takePictureTogether(IImagePickerObserver*, const Image&) {
    const TraceScope trace("ImagePickerController::takePictureTogether()", "---");
    java::call("CameraService", "takePictureTogether", "()V");
}

void ImagePickerController::notifySuccessfulPick(const std::vector<int>& pixels, int width, int height,
                                                 bool flippedX, float scale, float x, float y,
                                                 float rotation) {
    const Image photo = getImage(pixels, width, height);
    qzPrint("ImageSize = {%d,%d}", photo.width(), photo.height());
    // Pixels that don't match their size count as a cancelled request, so the observer still gets
    // an answer. It returns before onStop because notifyPickingCancelled calls that itself.
    if (photo.empty()) return notifyPickingCancelled();
    // Touches are released before the observer is called. If the observer asks for another photo
    // at once, the new pause isn't undone by this answer.
    grabber().onStop();
    if (IImagePickerObserver* observer = takeObserver())
        observer->imagePickerOnSuccessfulPick(photo, {scale, {x, y}, rotation, flippedX});
    else
        qzLog(4, "QZ", "nobody waits for the photo any more");
}

void ImagePickerController::notifyPickingCancelled() {
    grabber().onStop();
    if (IImagePickerObserver* observer = takeObserver()) observer->imagePickerOnPickingCancelled();
}
