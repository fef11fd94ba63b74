/*
 * Adds stickers and background layers to the canvas, and extends its table of calls to match. When
 * the page is built, an opened creation comes first, because it names the layers and may replace
 * the picture that one of them shows. Then the layers are loaded, and only after them is the view
 * made, restored and given the sticker that waits for it. The names of the active layers are kept
 * in the object and not in the view, so they outlast the page and go into each save. Saving copies
 * the child's own background picture before the canvas writes its part.
 */
#include "QzStickerBook.h"

#include <algorithm>
#include <filesystem>

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CanvasFunction.h"
#include "DataStructs.h"
#include "DocumentsFile.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "StickerBookMgr.h"
#include "qzLog.h"

using namespace stage;
using Interfaces = CQZActionsInterfaces;
using WUX::CMService;

namespace {
// The name of the child's own picture, when the layer that shows it is one of these; else "".
std::string customBackgroundName(const std::vector<std::string>& backgroundLayers) {
    // Without this layer among the active ones, its picture is neither saved nor restored.
    if (std::ranges::count(backgroundLayers, StickerBookFile::customLayer) == 0) return "";
    const QzLayer* layer = CCreativeStructHelper::getLayer(CCreativeStructHelper::getCurrentScene(),
                                                           StickerBookFile::customLayer);
    // Only the first image of the layer's first object counts.
    if (!layer || layer->m_childObjects.empty()) return "";
    return removeDirectoryPrefix(layer->m_childObjects[0]->image.getStringSafely(0));
}

// Names come from content or from a saved file, so the scene may not have such a layer. That is
// logged, and callers skip the name.
QzLayer* findBackground(const std::string& name) {
    QzLayer* layer = CCreativeStructHelper::getLayer(CCreativeStructHelper::getCurrentScene(), name);
    if (!layer) qzLog(6, "QZ", "There is no background layer %s", name.c_str());
    return layer;
}

// The layer goes on naming the same picture; what changes is the file under that name, which the
// saved copy replaces. The layer is unloaded here and not loaded again, so loadBackgroundLayers
// has to run afterwards.
void restoreCustomBackground(const StickerBookFile& file) {
    const std::string saved = findSaved(file.customBackground);
    const std::string shown =
        saved.empty() ? "" : newDocumentsFile(customBackgroundName(file.backgroundLayers));
    if (shown.empty() || !CMService::copyFile(saved, shown, true)) return;
    // It may have been built before the sticker book, with the picture that was there before.
    if (IContentController* book = Interfaces::ms_pContentController)
        book->unloadLayer(StickerBookFile::customLayer);
}
}  // namespace

const IFuncCallInterface::Functions& QzStickerBook::functions() const {
    // The lambda gets its own copy of the canvas's table, and is mutable because merging takes
    // entries out of that copy. The table of QzPaint stays whole.
    static const Functions all = [paintFunctions = QzPaint::functions()]() mutable {
        using Book = StickerBookMgr;
        Functions own{
            {"addSticker", canvasFunction<Book, QzActionStructDataList>(
                               "qzData (Sticker image path)",
                               [](Book& book, auto& added, const ActionInfo& call) {
                                   // The sticker starts where its caller stands. A node's position
                                   // is in its parent's space, so the parent's transform turns it
                                   // into world coordinates. Without a caller, or with one that
                                   // has no node, it is the origin.
                                   const QzObject* caller = call.pQzObject.get();
                                   const Node* from = caller ? caller->getEngineNode() : nullptr;
                                   book.addSticker(added.dataList.getStringSafely(0),
                                                   added.dataList.getStringSafely(1),
                                                   from ? from->parentToWorld() * from->position() : Point{});
                               },
                               [](auto& creation) { return creation.tellsStickers; })},
            {"setStickerBookMode",
             canvasFunction<Book, QzActionStructValue>(
                 "qzIntValue (0 - Sticker / 1- Draw)",
                 [](Book& book, auto& call, auto) { book.setStickerMode(call.intValue.getInt() == 0); })},
            {"setBackgroundImage",
             canvasFunction<Book, QzActionStructData>(
                 "qzData (background image path)",
                 [](Book& book, auto& call, auto) { book.setBackgroundImage(call.data.getString()); },
                 tells<&StickerBookFile::background>)},
            {"setFrameImage",
             canvasFunction<Book, QzActionStructData>(
                 "qzData (frame image path)",
                 [](Book& book, auto& call, auto) { book.setFrameImage(call.data.getString()); },
                 tells<&StickerBookFile::frame>)},
            {"setDelegate", canvasFunction<Book, QzActionStructBase>(
                                "NO DATA", [](Book& book, auto&, auto) { book.setDelegate(); })},
            {"setActiveBackGroundLayer",
             {"qzData (Active background layer)",
              [](QzObject& self, const ActionInfo& call) {
                  // Works on the object and not on the view, so that content can choose the layers
                  // before the page is built. The cast holds because this table is handed out by
                  // QzStickerBook.
                  auto& book = static_cast<QzStickerBook&>(self);
                  const StickerBookFile* kept =
                      book.paintMgr() ? book.paintMgr()->creationToKeep(call) : nullptr;
                  // A creation that names no layers leaves the choice to content.
                  if (kept && !kept->backgroundLayers.empty()) return;
                  if (auto* layers = dynamic_cast<QzActionStructDataList*>(call.pQzActionStruct.get()))
                      book.setActiveBackGroundLayer(layers->dataList.getStringList());
              }}},
        };
        // Names that `own` already has are not replaced, so an entry of the sticker book wins over
        // one of the canvas.
        own.merge(paintFunctions);
        return own;
    }();
    return all;
}

// --- On the page

StickerBookMgr* QzStickerBook::stickerBookMgr() const {
    return dynamic_cast<StickerBookMgr*>(getEngineNode());
}

Node* QzStickerBook::createEngineNode(QzLayer*) {
    std::optional<StickerBookFile> saved = takeSavedFile();
    if (saved) {
        // Layers that the scene lacks are dropped before the list is used and before the view gets
        // the file. If none remain, the list is empty and the next step falls back to all the
        // layers of the property.
        std::erase_if(saved->backgroundLayers, [](const std::string& name) { return !findBackground(name); });
        m_activeBackgroundLayers = saved->backgroundLayers;
        // Has to come before the layers are loaded, or the custom one would be loaded with its
        // former picture.
        restoreCustomBackground(*saved);
    }
    loadBackgroundLayers();
    auto* book = createPooled<StickerBookMgr>(*this);
    if (book && saved) book->restore(*saved);
    // The exchange empties the member first, so the sticker is added to one page only, and the
    // returned pointer keeps it alive during the call.
    if (book && m_pendingSticker) book->add(*std::exchange(m_pendingSticker, nullptr));
    return book;
}

void QzStickerBook::loadBackgroundLayers() {
    // Stored and not just used, so that a save names the layers that are really shown.
    if (m_activeBackgroundLayers.empty()) m_activeBackgroundLayers = backGroundLayerList.getStringList();
    IContentController* book = Interfaces::ms_pContentController;
    if (!book) return;
    // Loops over a copy: if loading a layer led to setActiveBackGroundLayer, the member would
    // change under the loop.
    for (const std::string& name : std::vector(m_activeBackgroundLayers))
        if (QzLayer* layer = findBackground(name))
            book->loadLayer(layer, CCreativeStructHelper::getParentLayer(book->getCurrentScene(), layer), 0,
                            0, -1, false, book->getInSceneTransition());
}

void QzStickerBook::setActiveBackGroundLayer(const std::vector<std::string>& layers) {
    // Kept even when the page isn't on stage; the next build then loads these layers.
    m_activeBackgroundLayers = layers;
    IContentController* book = Interfaces::ms_pContentController;
    if (!book || !stickerBookMgr() || !stickerBookMgr()->onStage()) return;
    // Unloads all the layers of the property, active or not, before the new ones are loaded. A
    // layer that is in both lists is therefore loaded afresh.
    for (const std::string& name : backGroundLayerList.getStringList()) book->unloadLayer(name);
    for (const std::string& name : layers)
        if (findBackground(name)) book->loadLayer(name);
}

void QzStickerBook::setPendingSticker(Sprite* picture, const std::string& sound,
                                      const std::string& imagePath) {
    // A new sticker replaces one that still waits, and a null picture just drops it. The look is
    // copied from the picture, which isn't kept.
    m_pendingSticker = picture ? createPooled<Sticker>(picture->texture()) : nullptr;
    if (!m_pendingSticker) return;
    m_pendingSticker->image = imagePath;
    m_pendingSticker->sound = sound;
    m_pendingSticker->setFlipX(picture->flipX());
    m_pendingSticker->setScale(picture->scaleX(), picture->scaleY());
    m_pendingSticker->setRotation(picture->rotation());
    m_pendingSticker->setPosition(picture->position());
}

void QzStickerBook::resetStickerBook() {
    if (paintMgr()) paintMgr()->resetPainting();
}

// --- Saving

bool QzStickerBook::savePictures(const std::string& folder, StickerBookFile& contents) const {
    contents.backgroundLayers = m_activeBackgroundLayers;
    // Empty when the custom layer isn't active or its picture can't be found; the save then goes
    // on without one.
    if (const std::string custom = CMService::lookForFile(customBackgroundName(m_activeBackgroundLayers));
        !custom.empty()) {
        // A free name keeps the picture of an earlier save intact until the new file has been
        // written. With "background.jpg" taken, the copy gets another name.
        const std::string copy = freePath(folder + "/background.jpg");
        // Set before the copy is made, so that after a failure saveDrawing finds the name and can
        // delete what was written.
        contents.customBackground = removeDirectoryPrefix(copy);
        if (!CMService::copyFile(custom, copy, true)) return false;
    }
    return QzPaint::savePictures(folder, contents);
}
