#pragma once

#include <string>

#include "Image.h"
#include "RenderTexture.h"

namespace WUX {

// The device's photo album: the folder "album" beside the user data. The switch "album off" closes it.
class GalleryService {
public:
    static bool canSaveToPhotoGallery();
    // What the window shows, or a part of it in percent; or a picture. False when nothing was saved.
    static bool saveToPhotoGallery(float x, float y, float width, float height);
    static bool saveToPhotoGallery(stage::RenderTexture* picture);
    static void showSaveToGalleryNotPermittedAlert();
};

// Pictures of the running page. Rectangles in percent of the window, from its lower left corner.
class ScreenshotsService {
public:
    static stage::Image take(const stage::Rect& part);  // a pixel for each point
    static stage::Image take(const stage::Rect& part, stage::Size pixels, stage::Node* scene);
    // The extension of the path chooses the kind; complete when the call returns.
    static bool takeAsJpegFile(const stage::Rect& part, stage::Size pixels, const std::string& path,
                               float quality, stage::Node* scene);
    static bool takeIntoCameraRoll(const stage::Rect& part);
    static bool copyFile(const std::string& from, const std::string& to);  // replaces the target
};

}  // namespace WUX

using WUX::GalleryService;
using WUX::ScreenshotsService;
