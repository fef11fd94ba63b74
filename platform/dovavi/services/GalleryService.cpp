/*
 * Draws the running page, or a part of it, into a picture and stores pictures in the album or at a
 * given path. Rectangles in percent become points for the part that is drawn and pixels for the
 * size of the result. Failures travel as an empty image, which the saving methods turn into false.
 */
#include "GalleryService.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "CMService.h"
#include "Director.h"
#include "Journal.h"
#include "Scene.h"
#include "StateFiles.h"
#include "Switches.h"

namespace WUX {

namespace {
// An empty picture, a closed album and a failed write give false; the journal gets its entry only
// once the file is written.
bool saveToAlbum(const stage::Image& picture) {
    if (picture.empty() || !GalleryService::canSaveToPhotoGallery()) return false;
    const std::string path = newStateFile("album", ".png");
    if (!picture.save(path)) return false;
    stage::Journal::add("album", "save", {{"file", std::filesystem::path(path).filename()}});
    return true;
}
}  // namespace

bool GalleryService::canSaveToPhotoGallery() { return stage::Switches::get("album") != "off"; }

bool GalleryService::saveToPhotoGallery(float x, float y, float width, float height) {
    return ScreenshotsService::takeIntoCameraRoll({x, y, width, height});
}

bool GalleryService::saveToPhotoGallery(stage::RenderTexture* picture) {
    return picture && saveToAlbum(picture->newImage());
}

void GalleryService::showSaveToGalleryNotPermittedAlert() {
    stage::messageBox("This app may not save pictures to the photo album.", "Photo album");
}

stage::Image ScreenshotsService::take(const stage::Rect& part) {
    const stage::Director& director = stage::Director::get();
    const stage::Size window = director.winSize();
    // One pixel for each point: half the width and height of a window of 1024 x 768 make 512 x 384
    // pixels.
    return take(part, {part.width / 100 * window.width, part.height / 100 * window.height},
                director.runningScene());
}

stage::Image ScreenshotsService::take(const stage::Rect& part, stage::Size pixels, stage::Node* scene) {
    stage::Director& director = stage::Director::get();
    const stage::Size window = director.winSize();
    // Whole points, or a picture of the page's own size would be blurred.
    const stage::Point corner{std::floor(part.x * window.width / 100),
                              std::floor(part.y * window.height / 100)};
    // At least one point each way, so a tiny or empty part still has a view to draw. In a window
    // 1024 wide, a part at 33 percent with a width of 33 starts at point 337 and is 338 wide.
    const stage::Size points{std::max(1.f, std::round(part.width * window.width / 100)),
                             std::max(1.f, std::round(part.height * window.height / 100))};
    // Checked before the texture is made, since the caller chooses the size.
    if (!stage::Image::canHave(pixels.width, pixels.height, "A screenshot")) return {};
    stage::RenderTexture* picture = stage::RenderTexture::create(
        static_cast<int>(std::lround(pixels.width)), static_cast<int>(std::lround(pixels.height)));
    if (!picture || !scene) return {};
    picture->setView(points);
    picture->begin(0, 0, 0, 1);
    // Moves the part's lower left corner to the origin: with a corner at 512, 0 the page is drawn
    // 512 points further left.
    director.loadMatrix(stage::Mat4(stage::Affine{1, 0, 0, 1, -corner.x, -corner.y}));
    scene->visit();
    picture->end();
    return picture->newImage();
}

// The quality has no effect here. False when there was nothing to draw or the file couldn't be
// saved.
bool ScreenshotsService::takeAsJpegFile(const stage::Rect& part, stage::Size pixels, const std::string& path,
                                        float, stage::Node* scene) {
    const stage::Image picture = take(part, pixels, scene);
    return !picture.empty() && picture.save(path, false);
}

bool ScreenshotsService::takeIntoCameraRoll(const stage::Rect& part) { return saveToAlbum(take(part)); }

bool ScreenshotsService::copyFile(const std::string& from, const std::string& to) {
    return CMService::copyFile(from, to, true);
}

}  // namespace WUX
