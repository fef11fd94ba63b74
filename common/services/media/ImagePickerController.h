#pragma once

#include <vector>

#include "Image.h"
#include "Weak.h"

// Where the child left the overlay in the camera's picture.
struct ImagePickerManipulationState {
    float scale = 1;
    stage::Point offset;  // of the overlay's centre from that of the screen, in points
    float rotation = 0;   // in degrees
    bool flippedX = false;
};

// Hears once what became of a request for a photo, if the page that asked is still open.
class IImagePickerObserver : public stage::Watched {
public:
    virtual ~IImagePickerObserver() = default;
    virtual void imagePickerOnSuccessfulPick(const stage::Image& photo,
                                             const ImagePickerManipulationState& state) = 0;
    virtual void imagePickerOnPickingCancelled() = 0;
};

struct ImagePickerOptions {
    enum Source { camera, gallery, cameraOrGallery };

    Source source = cameraOrGallery;
    IImagePickerObserver* observer = nullptr;
    stage::Image overlayImage;         // shown in the camera's picture; may be empty
    bool overlayManipulation = false;  // the child may move, scale, turn and mirror it
    bool overlayFlipX = false, overlayFlipY = false;
    int overlayOpacity = 255;
    bool frontCamera = true;  // at first
    stage::Rect targetRect;   // the photo's size, 0 for its own
};

// Asks the device for a photo. Until the answer comes, touches aren't heard. A newer request of the same page
// gets the answers to older ones.
class ImagePickerController {
public:
    static bool isCameraSupported();
    static void pickImage(const ImagePickerOptions& options);  // without a camera: from the gallery
    static void openGallery(IImagePickerObserver* observer, stage::Size size);
    static void openCamera(IImagePickerObserver* observer);
    // The device is told neither, and gives no answer.
    static void takePictureTogether(IImagePickerObserver* observer, const stage::Image& overlay);

    // The Java side answers. Pixels are ARGB numbers.
    static void notifySuccessfulPick(const std::vector<int>& pixels, int width, int height, bool flippedX,
                                     float scale, float x, float y, float rotation);
    static void notifyPickingCancelled();
};
