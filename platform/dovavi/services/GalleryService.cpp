#include "GalleryService.h"

#include <cmath>
#include <filesystem>

#include "CMService.h"
#include "Director.h"
#include "Journal.h"
#include "Scene.h"
#include "Switches.h"

namespace WUX {

namespace {
bool saveToAlbum(const stage::Image& picture) {
    if (picture.empty() || !GalleryService::canSaveToPhotoGallery()) return false;
    const std::string album = CMService::getStateDir() + "/album/";
    std::error_code ignored;
    std::filesystem::create_directories(album, ignored);
    int number = 1;
    while (std::filesystem::exists(album + std::to_string(number) + ".png", ignored)) ++number;
    const std::string name = std::to_string(number) + ".png";
    stage::Journal::add("album", "save", {{"file", name}});
    return picture.save(album + name);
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

stage::Image ScreenshotsService::take(const stage::Rect& part, stage::Size pixels, stage::Node* scene) {
    stage::Director& director = stage::Director::get();
    if (!scene) scene = director.runningScene();
    const stage::Size window = director.winSize();
    const stage::Rect points{part.x / 100 * window.width, part.y / 100 * window.height,
                             part.width / 100 * window.width, part.height / 100 * window.height};
    stage::RenderTexture* picture = stage::RenderTexture::create(
        static_cast<int>(std::lround(pixels.width)), static_cast<int>(std::lround(pixels.height)));
    if (!picture || !scene) return {};
    picture->setView(points.size());
    picture->begin(0, 0, 0, 1);
    director.loadMatrix(stage::Mat4(stage::Affine{1, 0, 0, 1, -points.x, -points.y}));
    scene->visit();
    picture->end();
    return picture->newImage();
}

bool ScreenshotsService::takeAsJpegFile(const stage::Rect& part, stage::Size pixels, const std::string& path,
                                        float, stage::Node* scene) {
    const stage::Image picture = take(part, pixels, scene);
    return !picture.empty() && picture.save(path, false);
}

bool ScreenshotsService::takeIntoCameraRoll(const stage::Rect& part) {
    const stage::Size window = stage::Director::get().winSize();
    return saveToAlbum(take(part, {part.width / 100 * window.width, part.height / 100 * window.height}));
}

bool ScreenshotsService::copyFile(const std::string& from, const std::string& to) {
    return CMService::copyFile(from, to, true);
}

}  // namespace WUX
