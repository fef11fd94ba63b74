// Pictures that leave the paint game for the photo album, and photos that come into it.
#include <cmath>

#include "Actions.h"
#include "BackgroundSelectionModalViewController.h"
#include "Director.h"
#include "DocumentsFile.h"
#include "GalleryService.h"
#include "GameHelpers.h"
#include "ImageUtils.h"
#include "NodeAreas.h"
#include "PaintSceneViewController.h"
#include "PostNotification.h"
#include "Random.h"
#include "RenderTexture.h"
#include "qzLog.h"

using namespace stage;

namespace {

// Stickers on a layer of the page's own are seen with the drawing, but aren't below its node. The picture's
// corner is a point of the node's parent.
void visitStickersBeside(const Node& drawing, Point corner) {
    StickerMgr* stickers = paintModel().getStickerMgr();
    // Climbing from the stickers reaches the drawing if they lie below it, and then its own visit
    // has already drawn them, so a second one here would draw them twice. Stickers without a
    // parent aren't on the stage and are left out.
    const Node* above = stickers;
    while (above && above != &drawing) above = above->parent();
    if (above || !stickers || !stickers->parent()) return;
    Director& director = Director::get();
    director.pushMatrix();
    // Read from the right: from the stickers' parent to the world, from there to the drawing's
    // parent, then back by the corner, and last into the picture's own matrix. With the corner at
    // (40, 30), a sticker at (100, 90) in the drawing's parent lands at (60, 60) of the picture.
    director.loadMatrix(Mat4(director.modelView().flat() * Affine{.tx = -corner.x, .ty = -corner.y} *
                             drawing.parent()->worldToNode() * stickers->parentToWorld()));
    stickers->visit();
    director.popMatrix();
}

// As much of the node as the screen shows, zoomed and panned as it is.
bool saveLayerToPng(Node& node) {
    qzPrint("PaintSceneViewController::saveLayerToPng");
    const float left = xPercToAbsoluteScreenPoint(0);
    const Rect screen{left, 0, xPercToAbsoluteScreenPoint(100) - left, yPercentageToPoint(100)};
    // The layer's rectangle is carried into its parent's coordinates, where zoom and pan show. A
    // layer 1000 wide, zoomed to 2 with its left edge at -300, spans -300 to 1700, and a screen
    // from 0 to 1000 cuts it to 1000.
    Rect part = (node.nodeToParent() * getLayerRect(node)).intersected(screen);
    // A side under one point could round to a texture of no size, so the whole screen is taken
    // instead.
    if (part.width < 1 || part.height < 1) part = screen;
    RenderTexture* picture =
        RenderTexture::create(int(std::lround(part.width)), int(std::lround(part.height)));
    if (!picture) return false;
    picture->begin();
    // The two visits must share one corner, or the stickers would slip against the drawing. This
    // one takes it relative to the node, the next one in the parent's coordinates. The stickers
    // come second and so lie on top.
    visitLayerOnTexture(&node, false, part.origin() - node.position());
    visitStickersBeside(node, part.origin());
    picture->end();
    return GalleryService::saveToPhotoGallery(picture);
}

}  // namespace

// --- Saving

// It takes about a second, in which further requests are ignored.
void PaintSceneViewController::save(bool movesMenu) {
    // The actions of the white picture serve as the lock: while its sequence runs, save() returns
    // at once.
    if (m_whiteBackground->runningActionCount()) return;
    if (movesMenu) {
        m_muteController.playEffect("painter/save");
        m_view->lowerMenuWithDelay();
    }
    auto* raiseMenu = movesMenu ? Call::create([this] { m_view->raiseMenuWithAnimation(); }) : nullptr;
    // The picture is taken before the white one shows. The half second at the end changes nothing
    // on the screen but keeps the lock: 0.03 + 0.35 + 0.1 + 0.5 = 0.98 seconds.
    m_whiteBackground->run(Sequence::create(Call::create([this] { takeSnapShot(); }), Show::create(),
                                            FadeIn::create(0.03), FadeOut::create(0.35), Hide::create(),
                                            Delay::create(0.1), raiseMenu, Delay::create(0.5)));
}

void PaintSceneViewController::takeSnapShot() {
    constexpr const char* praise[]{"lovely",    "amazing",  "extraordinary", "beautiful", "charming",
                                   "wonderful", "talented", "artistic",      "inspiring"};
    qzPrint("takeSnapShot");
    // This has to go out before the layer is drawn: the observer set in viewDidLoad finishes the
    // running fills, which would otherwise be saved half done.
    postNotification("screenIsCaptured");
    // Zoom and pan are set on this layer, so it is the one to save where the scene has it. Other
    // scenes save the place of the canvas.
    Node* zoomed = m_view->_zoomObjectsLayer;
    if (!saveLayerToPng(zoomed ? *zoomed : *m_view->_paintEnginePaintArea))
        return messageBox("", "Your drawing could not be saved in the Photo Album");
    postNotification("photoSavedToGallery");
    messageBox("", std::string("Your ") + praise[Random::below(std::size(praise))] +
                       " drawing was saved in the Photo Album");
}

void PaintSceneViewController::savePaintLayerToPng(const std::string& name) {
    WUPaintEngine& canvas = paintModel().getDefaultPaintEngine();
    // A fill still under way would be missing from the file in part. A failure, also that of
    // getting no path, is only logged; the caller isn't told.
    canvas.finishFills();
    const std::string path = newDocumentsFile(name);
    if (path.empty() || !canvas.saveCanvasToFile(path))
        qzLog(6, "QZ", "paint game: the painting can't be saved as \"%s\"", name.c_str());
}

// --- Photos

void PaintSceneViewController::openGallery() {
    tinsora::logEvent("Backgrounds_Screen", "Clicks", "Photo_Album");
    // ImageEditorOnSuccess uses this up: the next edited photo leaves the modal open and sets the
    // flag again, so a photo after that closes it.
    m_closeModalAfterPhoto = false;
    startImageCapture(ImagePickerOptions::gallery);
}

void PaintSceneViewController::startImageCapture(ImagePickerOptions::Source source) {
    const WUPaintEngine& canvas = paintModel().getDefaultPaintEngine();
    ImagePickerOptions options;
    // The source is remembered because imagePickerOnSuccessfulPick chooses by it what to do with
    // the photo.
    options.source = m_imagePickerSource = source;
    options.observer = this;
    options.targetRect = {0, 0, canvas.contentSize().width, canvas.contentSize().height};
    if (source == ImagePickerOptions::camera) {
        options.overlayImage = canvas.getPaintedImage();
        options.overlayFlipY = true;
        options.overlayOpacity = 128;
    }
    ImagePickerController::pickImage(options);
}

void PaintSceneViewController::imagePickerOnSuccessfulPick(const Image& photo,
                                                           const ImagePickerManipulationState&) {
    // The picker can answer after the game has left, and the photo is then dropped.
    if (m_hasLeft) return;
    const Size canvas = paintModel().getDefaultPaintEngine().contentSize();
    // A photo from another source than the gallery is scaled to the canvas and used at once,
    // closing the modal. One from the gallery goes through the editor first and comes on in
    // ImageEditorOnSuccess.
    if (m_imagePickerSource != ImagePickerOptions::gallery)
        return usePhoto(ImageUtils::scaleImageToTargetSize(photo, canvas, false), true);
    auto* editor = ImageEditorController::create();
    // While this is set, getGestureNode gives no node, so fingers on the editor don't zoom the
    // drawing behind it.
    m_imageEditor = editor;
    editor->editImage(this, photo, canvas);
    report("pickImage", "success");
}

void PaintSceneViewController::ImageEditorOnSuccess(Image image) {
    BackgroundSelectionModalViewController::thumbnailOf(image).save(
        newDocumentsFile("lastImageThumbnail.png"), false);
    usePhoto(image, std::exchange(m_closeModalAfterPhoto, true));
    report("gallery", "success");
}

void PaintSceneViewController::usePhoto(const Image& photo, bool closesModal) {
    photo.save(newDocumentsFile(BackgroundSelectionModalViewController::lastImage), false);
    paintModel().setBackgroundImage(photo);
    if (closesModal && m_currentOpenBaseModal) m_currentOpenBaseModal->moveBackToDrawingImmediately();
}
