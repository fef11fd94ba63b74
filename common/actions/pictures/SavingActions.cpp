#include <cmath>
#include <optional>

#include "Actions.h"
#include "BreadCrumbs.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CaptureStructs.h"
#include "Clock.h"
#include "CxmlTransformator.h"
#include "Director.h"
#include "DocumentsFile.h"
#include "Files.h"
#include "FindLayers.h"
#include "GalleryService.h"
#include "GameHelpers.h"
#include "LayerStructs.h"
#include "NodeAreas.h"
#include "PostNotification.h"
#include "SavedDesigns.h"
#include "Scene.h"
#include "SceneSaveFileOperations.h"
#include "qzLog.h"

// What a child keeps: photos of the page, pictures of layers, and layers that can be brought back.

using CCreativeStructHelper::getLayer;
using WUX::CMService;
using namespace stage;

namespace {

Rect partOfWindow(const QzActionStructRect& data) {  // in percent
    return {data.originX.getFloat(), data.originY.getFloat(), data.width.getFloat(), data.height.getFloat()};
}

// After something went to the photo album, or didn't.
void tellPhotoSaved(bool saved) {
    postNotification(saved ? "photoSavedToGallery" : "photoCannotBeSavedToGallery");
    if (!GalleryService::canSaveToPhotoGallery()) GalleryService::showSaveToGalleryNotPermittedAlert();
}

void CQZSaveToGallery(const QzActionStructRect& data, const ActionInfo&) {
    const Rect part = partOfWindow(data);
    tellPhotoSaved(GalleryService::saveToPhotoGallery(part.x, part.y, part.width, part.height));
}

// The time, and a counter when that name is taken.
std::string freeName(const std::string& folder) {
    const std::string time = std::to_string(static_cast<int64_t>(Clock::now()));
    std::string name = time + ".png";
    for (int count = 2; !CMService::getDocumentsFile(folder + "/" + name).empty(); ++count)
        name = time + "_" + std::to_string(count) + ".png";
    return name;
}

// Without a folder the picture goes to the album.
void CQZScreenshot(const QzActionStructScreenshot& data, const ActionInfo&) {
    const Rect part = partOfWindow(data);
    if (data.path.atDefault()) {
        ScreenshotsService::takeIntoCameraRoll(part);
        return;
    }
    const std::string name =
        data.fileName.atDefault() ? freeName(data.path.getString()) : data.fileName.getString();
    const std::string file = newDocumentsFile(data.path.getString() + "/" + name);
    if (file.empty()) return;
    const Size window = Director::get().winSizeInPixels();
    const float scale = data.scale.getFloat() / 100;
    ScreenshotsService::takeAsJpegFile(
        part, {part.width * scale * window.width, part.height * scale * window.height}, file, 0.8f,
        Director::get().runningScene());
}

// --- Layers as pictures

// What is visible of the node, as far as the window reaches.
Rect visiblePart(const Node& node) {
    const Size window = Director::get().winSizeInPixels();
    Rect part = getLayerRect(node);
    part.width = std::min(part.width, window.width - part.x);
    part.height = std::min(part.height, window.height - part.y);
    return part.width > 0 && part.height > 0 ? part : Rect{};
}

// Draws these layers over each other, or the node when none is named: all that there is of one, or this part
// of the page. Null when there was nothing to draw.
RenderTexture* stamp(const std::vector<std::string>& names, Node* node, const QzScene* scene, bool unscaled,
                     Rect part = {}) {
    std::vector<Node*> nodes;
    for (const std::string& name : names)
        if (const QzLayer* layer = getLayer(scene, name); layer && layer->getEngineNode())
            nodes.push_back(layer->getEngineNode());
        else
            qzLog(6, "QZ", "CQZSaveLayerToPng::update - didn't find layer - %s", name.c_str());
    if (names.empty() && node) nodes.push_back(node);
    if (nodes.empty()) return nullptr;

    std::optional<Point> corner = part.origin();
    if (part.width <= 0 || part.height <= 0) {
        part = names.size() > 1 ? Rect{} : visiblePart(*nodes[0]);
        corner = part.origin();
        if (part == Rect{}) {
            const Size window = Director::get().winSizeInPixels();
            part = {0, 0, window.width, window.height};
            if (names.empty()) corner.reset();  // a single picture stands where it is
        }
    } else if (names.empty() && !unscaled) {
        *corner -= node->position();  // a page that stands aside for a deck does so in the picture, too
    }
    auto* picture = RenderTexture::create(static_cast<int>(part.width), static_cast<int>(part.height));
    if (!picture) return nullptr;
    picture->begin();
    for (Node* each : nodes) visitLayerOnTexture(each, unscaled, corner);
    picture->end();
    return picture;
}

// The group that saves may hide what must not be in the picture: it hears of it before anything plays.
Action* CQZSaveLayerToPng(const QzActionSaveLayerToPng& data, const ActionInfo& info) {
    postNotification("screenIsCaptured");
    return Call::create([&data, info](Node* node) {
        if (!info.pQzActionStruct) return;
        const WUX::ScopedCrumbClass crumb("CQZSaveLayerToPng", "update", __FILE__, __LINE__);
        qzPrint("CQZSaveLayerToPng::update 1");
        const Point from = percentageToLocation({data.originX.getFloat(), data.originY.getFloat()});
        const Point size = percentageToLocation({data.width.getFloat(), data.height.getFloat()});
        // From a whole point on, or the picture would be blurred.
        const Rect part{std::round(std::max(from.x, xPercToAbsoluteScreenPoint(0))), std::round(from.y),
                        std::min(size.x, xScaleToAbsoluteScreenScale(Director::get().winSize().width)),
                        size.y};
        const auto layers = data.layerName.getStringList();
        const bool isScreen = layers.empty() && part.width > 0 && part.height > 0;
        RenderTexture* picture =
            stamp(layers, isScreen ? static_cast<Node*>(Director::get().runningScene()) : node,
                  info.pQzScene.get(), data.scaleToOne.getBool(), part);
        if (!picture) return;
        const std::string name = data.fileName.getString();
        const std::string file = newDocumentsFile(name);
        if (!name.empty() && (file.empty() || !picture->save(file)))
            qzLog(6, "QZ", "CQZSaveLayerToPng::update - failed to save layer to file - [%s]", name.c_str());
        if (data.saveToGallery.getBool() || name.empty())
            tellPhotoSaved(GalleryService::saveToPhotoGallery(picture));
    });
}

// --- Layers that come back

bool saveSmall(RenderTexture& picture, const std::string& file) {
    const Size size = picture.texture()->size();
    constexpr float scale = 0.2f;
    auto* small = RenderTexture::create(std::max(1, static_cast<int>(scale * size.width)),
                                        std::max(1, static_cast<int>(scale * size.height)));
    if (!small) return false;
    picture.setScale(scale);
    picture.setPosition(scale * size.width / 2, scale * size.height / 2);
    small->begin(1, 1, 1, 1);  // the file has no clear parts
    picture.visit();
    small->end();
    return small->save(file);
}

// Of the layers that are named, else of the whole page.
bool saveThumbnail(const QzActionSaveLayer& data, const QzScene* scene, const std::string& file) {
    RenderTexture* picture =
        stamp(data.layerThumbnail.getStringList(), nullptr, scene, data.scaleToOne.getBool());
    const Size window = Director::get().winSizeInPixels();
    const bool saved =
        picture ? saveSmall(*picture, file)
                : ScreenshotsService::takeAsJpegFile({0, 0, 100, 100}, {window.width / 5, window.height / 5},
                                                     file, 0.6f, Director::get().runningScene());
    if (!saved) qzLog(6, "QZ", "CQZSaveLayer::update - failed to save layer to file - [%s]", file.c_str());
    return saved;
}

// Where the layer is brought back: on its own page, if content doesn't say.
int pageFor(const QzActionSaveLayer& data, const ActionInfo& info) {
    const int page = data.loadIntoSceneId.getInt();
    return page < 0 ? CCreativeStructHelper::getSceneIndex(info.pQzScenes.get(), info.pQzScene.get()) : page;
}

Action* CQZSaveLayer(const QzActionSaveLayer& data, const ActionInfo& info) {
    return Call::create([&data, info] {
        if (!info.pQzActionStruct) return;
        const WUX::ScopedCrumbClass crumb("CQZSaveLayer", "update", __FILE__, __LINE__);
        const QzScene* scene = info.pQzScene.get();
        const std::string name = data.layerName.getString();
        const QzLayer* layer = getLayer(scene, name);
        if (!layer)
            return qzLog(6, "QZ", "saveLayer action tries to save layer '%s', but it doesn't exist",
                         name.c_str());
        std::vector<QzLayer*> companions;
        for (const std::string& companion : data.persistLayerState.getStringList())
            if (QzLayer* found = getLayer(scene, companion)) companions.push_back(found);

        using Files = SceneSaveFileOperations;
        const std::string folder = Files::createNewSaveDirectory(), file = Files::getSaveXmlFilename(folder);
        // Behind it is what the page shows, or would show if it had a place for it.
        const std::string photo = Files::lookForFile(layer, Files::photo);
        const bool isBooks =
            photo.empty() || readFile(photo) == readFile(CMService::getBookFile(Files::photo));
        // The XML file comes last: it makes the folder a creation.
        if (!folder.empty() && saveThumbnail(data, scene, Files::getSaveTumbnailFilename(folder)) &&
            (isBooks || ScreenshotsService::copyFile(photo, folder + "/" + Files::photo)) &&
            keepDesigns(*layer, folder) &&
            CxmlTransformator::writeXml(pageFor(data, info), *layer, companions, file, true))
            return;
        qzLog(6, "QZ", "saveLayer action failed to save layer '%s' into %s", name.c_str(), file.c_str());
        if (!folder.empty()) CMService::deleteFolder(folder);  // nothing could be brought back from it
    });
}

}  // namespace

void registerSavingActions(CActionsFactory& actions) {
    actions.add("saveToGallery", CQZSaveToGallery);
    actions.add("screenshot", CQZScreenshot);
    actions.add("saveLayerToPng", CQZSaveLayerToPng);
    actions.add("saveLayer", CQZSaveLayer);
}
