/*
 * Opens items of the book for painting and stores the results, in two ways that share m_files,
 * m_designImages and the scenes. On the designer's board, openDesigner picks the item, finds its
 * mask and has showBoard load the layers; saveDesign captures a picture for each object, and
 * unloadDesigner clears the board. On a page of the book's own, prepareDesigner sets up the input
 * files, after which saveDesignMultiple and eraseDesignMultiple work on a canvas object. Both ways
 * store their request through begin and choose the item in prepareDesignerImageFile; without a
 * stored request, saving does nothing.
 */
#include "CDesignItActionMgr.h"

#include <cmath>
#include <set>

#include "Actions.h"
#include "AuthorMessage.h"
#include "CMService.h"
#include "CPaintGameActionMgr.h"
#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "FindObjects.h"
#include "ForEachLayer.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "IImageReplacer.h"
#include "ImageUtils.h"
#include "Numbers.h"
#include "Painting.h"
#include "PostNotification.h"
#include "QzStickerBook.h"
#include "Ranges.h"
#include "SavedDesigns.h"
#include "Scene.h"
#include "TextureCache.h"
#include "qzLog.h"

using namespace CCreativeStructHelper;
using namespace paintBoard;
using Interfaces = CQZActionsInterfaces;
using WUX::CMService;

namespace {
std::string wholeVariable(const char* name) {
    return stage::text(std::trunc(WUX::variables().getFloatVar(name)));
}

void saveDesignerAnimationVariables(Percentages place, float scale, float itemScale) {
    WUX::variables().setVar("designerOrigObjectXPos", place.x);
    WUX::variables().setVar("designerOrigObjectYPos", place.y);
    WUX::variables().setVar("designerOrigObjectScale", scale);
    WUX::variables().setVar("designerItemScale", itemScale);
}

std::string categoryOf(const QzObject& object) {
    const auto* wardrobe = WUX::findState<IDressUpWardrobe>();
    return wardrobe ? wardrobe->getCategoryNameFromCategoryGroupIndex(object.imageGroupIndex.getInt()) : "";
}

// Leaves the picture alone when there is no object, no sprite or no file, or when the file gives
// no texture, so callers need not check.
void showPicture(const QzObject* object, const std::string& file) {
    auto* sprite = dynamic_cast<stage::Sprite*>(object ? object->getEngineNode() : nullptr);
    if (stage::Texture* texture =
            sprite && !file.empty() ? stage::Director::get().textures().add(file) : nullptr)
        sprite->setTexture(texture);
}

// What the page shows around this point of it, cut by the mask, and as without a banner.
bool saveDesignToFile(stage::Size size, const std::string& mask, const std::string& file, stage::Point centre,
                      float scale, bool asThumbnail) {
    const IGraphicInteface& engine = *Interfaces::ms_pGraphicInteface;
    const stage::Node* page = engine.getMainLayer();
    // The scaling of the page and that of the item are both taken out of the picture: with an
    // unscaling of 1 and a scale of 2 the factor is 0.5. A scale of 0 is refused because it is a
    // divisor.
    return page && scale != 0 &&
           ImageUtils::createMaskedImageFromScene(*engine.getActiveScene(), CMService::lookForFile(mask),
                                                  file, page->toWorld(centre), size,
                                                  ImageUtils::unscaling(*page) / scale, asThumbnail);
}
}  // namespace

// --- Which item

bool CDesignItActionMgr::begin(const QzActionStructOpenDesigner& asked, const ActionInfo& info) {
    // Refuses before anything changes, so an earlier request stays in force. A hidden object is
    // refused too, unless the request has an initialIndex, which gives it an item to show.
    const stage::Node* node = info.pQzObject ? info.pQzObject->getEngineNode() : nullptr;
    if (!node || !info.pQzScenes || !info.pQzScene) return false;
    if (!node->visible() && asked.initialIndex.atDefault()) return false;
    m_files.emplace(asked);
    m_designImages.clear();
    // Both start as the scene of the request. A valid saveDesignSceneName then changes only
    // m_pDesignScene, and an unknown name leaves it here.
    m_pDesignScene = m_scene = info.pQzScene.get();
    if (const std::string name = asked.saveDesignSceneName.getString(); !name.empty()) {
        if (QzScene* named = getScene(info.pQzScenes.get(), name))
            m_pDesignScene = named;
        else
            qzLog(6, "QZ", "Invalid scene name in qzSaveDesignSceneName: %s.", name.c_str());
    }
    return true;
}

std::vector<QzObject*> CDesignItActionMgr::objectsOf(size_t entry) const {
    std::vector<QzObject*> objects =
        getObjectsByQzId(qzUtils::getVectorFromRange(request().groupOfObjectsIdList.getStringSafely(entry)),
                         m_pDesignScene.get(), Interfaces::ms_pContentController->getScenes());
    std::erase(objects, nullptr);
    return objects;
}

// An empty attribute gives nullopt, which lets callers put in their own default. The clamp keeps
// the number in a range that converts to int: 3000000 becomes 1000000.
std::optional<float> CDesignItActionMgr::attribute(size_t entry, const char* name) const {
    const std::string& text = request().groupOfObjectsIdList.getAttribute(entry, name);
    float number = 0;
    stage::leadingNumber(text, number);
    return text.empty() ? std::nullopt : std::optional(std::clamp(number, -1e6f, 1e6f));
}

// Of those that show an item, the one in which the child chose last.
size_t CDesignItActionMgr::findDesignerCategoryIndex() const {
    // On the current page the nodes tell what can be seen. For another page the index kept for the
    // image group has to answer instead.
    const auto showsItem = [isOnPage = m_pDesignScene == getCurrentScene()](const QzObject* object) {
        if (isOnPage)
            return object->activeImageIndex.getInt() >= 0 && object->getEngineNode() &&
                   object->getEngineNode()->visible();
        return !object->imageGroupIndex.atDefault() &&
               Interfaces::ms_pImageReplacer->getGroupImageIndex(object->imageGroupIndex.getInt()) >= 0;
    };
    const std::vector<int>& latest = WUX::bookState<DesignerPriorities>().groups;
    size_t best = 0, bestRank = SIZE_MAX;
    for (size_t entry = 0; entry < request().groupOfObjectsIdList.getStringListSize(); ++entry) {
        // The place in latest is the rank, and a category that is not in it ranks last. With
        // latest {4, 2}, entries of the categories 2, 4 and 7 rank 1, 0 and 2, so the second wins.
        // Ties go to the earlier entry, and when nothing shows the result is 0.
        const size_t rank =
            std::ranges::find(latest, int(attribute(entry, "category").value_or(0))) - latest.begin();
        if (rank < bestRank && std::ranges::any_of(objectsOf(entry), showsItem))
            best = entry, bestRank = rank;
    }
    return best;
}

// A forced initial index wins, then the item that shows, and only then the initial index as a
// fallback.
int CDesignItActionMgr::findDesignerItemIndex(const QzObject& object) const {
    const CBaseInt& initial = request().initialIndex;
    if (request().forceInitialIndex.getBool()) return initial.getInt();
    const int shown =
        object.imageGroupIndex.atDefault()
            ? object.activeImageIndex.getInt()
            : Interfaces::ms_pImageReplacer->getGroupImageIndex(object.imageGroupIndex.getInt());
    // A design at the front of the image list moves the others back by one, so an initial index of
    // 2 becomes 3. The cap at INT_MAX - 1 leaves room for that one.
    return shown >= 0 || initial.atDefault()
               ? shown
               : std::min(initial.getInt(), INT_MAX - 1) + isDesign(object.image.getStringSafely(0));
}

CDesignItActionMgr::Item CDesignItActionMgr::prepareDesignerImageFile(QzObject* touched,
                                                                      bool withoutDesigns) {
    m_designImages.clear();
    if (const std::string fixed = request().image.getString(); !fixed.empty()) {
        // A fixed picture goes to the first object of the first entry or, without one, to the
        // touched object, and is placed at the designer's centre.
        const std::vector<QzObject*> objects = objectsOf(0);
        m_designImages.push_back({objects.empty() ? touched : objects[0], fixed});
        return {.image = fixed, .place = designerCentre, .isOriginal = true};
    }
    Item item;
    item.entry = findDesignerCategoryIndex();
    const std::vector<QzObject*> objects = objectsOf(item.entry);
    if (const QzObject* first = objects.empty() ? touched : objects[0])
        item.place = first->basePosition.getPos();
    if (!objects.empty()) item.scale = objects[0]->scale.getFloat();
    std::set<std::string> names;
    for (QzObject* object : objects) {
        const int index = findDesignerItemIndex(*object);
        // An index of -1 turns into a huge size_t here, so an object that shows nothing is skipped
        // as well.
        if (size_t(index) >= object->image.getStringListSize()) continue;
        m_currentItemIndex = index;
        // Each object gets an entry of its own, but the set keeps a name once: two objects with
        // the same picture give two entries and one name. Only different names need to be composed
        // into one picture below.
        m_designImages.push_back({object, *names.insert(object->image.getStringSafely(index)).first});
    }
    if (names.empty()) return item;
    std::vector<std::string> paths;
    for (const std::string& name : names)
        paths.push_back(withoutDesigns ? CMService::lookForFile(name) : lookForDesignedFile(name));
    item.isOriginal = !isDesign(*names.begin());
    item.image = names.size() == 1 ? *names.begin() : DesignerFiles::compose(paths);
    return item;
}

void CDesignItActionMgr::moveDesignerToScene() const {
    if (!m_files || request().saveDesignSceneName.getString().empty()) return;
    IContentController& book = *Interfaces::ms_pContentController;
    if (const int index = findSceneByName(book.getScenes(), request().saveDesignSceneName.getString());
        index >= 0)
        book.goTo(index, valueOf(CPageTransitionEnumData, "crossFade"), 1, false);
    postNotification("replaceCategories");
}

// --- On the designer's board

void CDesignItActionMgr::openDesigner(const QzActionStructOpenDesigner& asked, const ActionInfo& info) {
    // The board is checked first, because begin would replace m_files and m_designImages while the
    // open board still needs them.
    if (Interfaces::ms_pContentController->checkIfLayerIsLoaded(boardLayer) || !begin(asked, info)) return;
    const Item item = prepareDesignerImageFile(info.pQzObject.get(), false);
    // Empty when the item is a design already; erase and saveDesign tell the two cases apart by
    // this.
    m_lastOrigImageName = item.isOriginal ? item.image : "";
    if (const auto category = attribute(item.entry, "category"))
        WUX::variables().setVar("dressupCategoryIndex", std::trunc(*category));
    if (item.image.empty()) return qzLog(5, "QZ", "openDesigner: none of its objects shows an item");
    m_designMaskPath = asked.maskImage.getString();
    if (m_designMaskPath.empty()) m_designMaskPath = m_files->getMaskImagePathForImage(item.image, 1);
    m_fItemScale = attribute(item.entry, "scale").value_or(1);
    if (m_fItemScale <= 0) m_fItemScale = 1;
    // Only the board gets the scaled mask. m_designMaskPath stays unscaled, and saveDesign cuts
    // the thumbnail with it.
    const std::string mask =
        m_fItemScale == 1 ? m_designMaskPath : DesignerFiles::scaledMask(m_designMaskPath, m_fItemScale);
    if (CMService::lookForFile(mask).empty())
        return qzLog(6, "QZ", "The designer has no mask for %s", item.image.c_str());
    saveDesignerAnimationVariables(item.place, item.scale, m_fItemScale);
    showBoard(*info.pQzScenes.get(), item.image, mask);
}

void CDesignItActionMgr::showBoard(QzScenes& book, const std::string& image, const std::string& mask) const {
    constexpr int designerType = valueOf(CObjectsTypeEnumData, "paintDesigner");
    // The designer object of the current scene is preferred; failing that, the first one in the
    // scenes of the book serves.
    QzObject* found = getObjectByType(m_scene.get(), designerType);
    for (size_t i = 0; !found && i < book.m_scenes.size(); ++i)
        found = getObjectByType(book.m_scenes[i].get(), designerType);
    auto* settings = dynamic_cast<QzObjectStructPaintGame*>(found);
    if (!settings) return qzLog(6, "QZ", "Could not find Designer object");

    CPaintGameActionMgr& board = CPaintGameActionMgr::instance();
    board.takeUpTools(*m_scene.get(), *settings, mask);
    board.removeDecorations(0);
    CPaintGameHelper(*settings, *m_scene.get()).buildDesigner(image, mask);
    WUX::variables().setVar("startPaint", 0);
    for (const char* layer : {boardLayer, paletteLayer}) Interfaces::ms_pContentController->loadLayer(layer);
    // The rest follows 0.3 seconds later. showDesigner goes out last, when the arrows and settings
    // layers are loaded and their objects can hear it.
    if (stage::Node* shown = board.layer(boardLayer)->getEngineNode())
        shown->run(stage::Sequence::create(stage::Delay::create(0.3), stage::Call::create([] {
                                               IContentController& pages = *Interfaces::ms_pContentController;
                                               pages.loadLayer(decorationsLayer);
                                               postNotification(panelOpens);
                                               pages.loadLayer(arrowsLayer);
                                               pages.loadLayer(settingsLayer);
                                               postNotification(showDesigner);
                                           })));
}

void CDesignItActionMgr::unloadDesigner() {
    // Posted while the layers are still loaded, so that their objects can answer it.
    postNotification(closeGame);
    PaintedCanvas::get().remove();
    CPaintGameActionMgr::boardIsGone();
    for (const char* layer : {brushesLayer, stickersLayer, arrowsLayer, paletteLayer, boardLayer,
                              settingsLayer, decorationsLayer})
        Interfaces::ms_pContentController->unloadLayer(layer);
}

void CDesignItActionMgr::erase() const {
    const CPaintGameActionMgr& board = CPaintGameActionMgr::instance();
    board.removeDecorations(0);
    PaintedCanvas::get().remove();
    const QzLayer* layer = board.layer(boardLayer);
    // An item opened from its original still has it under the paint. Only a design needs its
    // original put back, on the second child of the board, hence the check of the size.
    if (!layer || layer->m_childObjects.size() < 2 || !m_lastOrigImageName.empty()) return;
    for (const auto& [object, image] : m_designImages)
        for (const std::string& name : originalsOf(image))
            if (const std::string original = CMService::lookForFile(name); !original.empty())
                return showPicture(layer->m_childObjects[1].get(), original);
}

void CDesignItActionMgr::saveDesign() {
    if (!m_files) return;
    // Particles would otherwise be captured in the picture.
    PaintedCanvas::get().removeParticles();
    const stage::Point centre = percentageToLocation(designerCentre);
    // The name is made of model, category and target, so saving the same object again uses the
    // same file name.
    const std::string prefix = "DesignerItem_" + wholeVariable("dressupModelIndex") + "_" +
                               wholeVariable("dressupCategoryIndex") + "_";
    std::string thumbnail;
    for (const auto& [object, image] : m_designImages) {
        if (!object) continue;
        const std::string given = request().maskImage.getString();
        const std::string mask = given.empty() ? m_files->getMaskImagePathForImage(image, 1) : given;
        const std::string design = prefix + object->getTargetId() + ".png",
                          file = DesignerFiles::writable(design);
        const stage::Node* shown = object->getEngineNode();  // not when it lives on another page
        const stage::Size size =
            shown ? shown->contentSize() : stage::Image::size(CMService::lookForFile(image));
        // An object that fails is left out whole: no mask, original or picture is changed for it,
        // and the others go on.
        if (!saveDesignToFile(size, mask, file, centre, m_fItemScale, false)) {
            qzLog(6, "QZ", "The design of %s could not be saved", object->getTargetId().c_str());
            continue;
        }
        DesignerFiles::copyFile(mask, DesignerFiles::variant(file, "_mask.png"));
        // The first original is written each time, the others only when the documents lack them.
        // The picture comes from m_lastOrigImageName or, if a design was opened, from the original
        // that it already had.
        const auto originals = originalsOf(design);
        for (const std::string& name : originals)  // an older design may have no original but a shared one
            if (name == originals[0] || CMService::getDocumentsFile(name).empty())
                DesignerFiles::copyFile(m_lastOrigImageName.empty() ? originals[0] : m_lastOrigImageName,
                                        name);
        // The first object that is saved makes the one thumbnail for all, cut with the mask of the
        // whole item.
        if (thumbnail.empty()) {
            thumbnail = DesignerFiles::variant(design, "_TN.png");
            saveDesignToFile(size, m_designMaskPath, DesignerFiles::variant(file, "_TN.png"), centre,
                             m_fItemScale, true);
        }
        showDesign(design, "");
        saveDesignToObjectsInScenes(*object.get(), design, thumbnail, true);  // the documents may move
        showPicture(object.get(), file);
        // The object may have been hidden until now, as begin allows with an initialIndex.
        if (stage::Node* node = object->getEngineNode()) node->setVisible(true);
    }
    m_files->deleteTemporaryFiles();
    postNotification("replaceCategories");
}

// --- On a page of the book's own

std::vector<std::pair<QzStickerBook*, std::string>> CDesignItActionMgr::stickerBooks() const {
    std::vector<std::pair<QzStickerBook*, std::string>> books;
    for (const std::string& id : request().stickerBookId.getStringList())
        if (auto* book = dynamic_cast<QzStickerBook*>(getObjectByQzId(id)))
            books.emplace_back(book, m_files->stickerBookFile(id));
    return books;
}

void CDesignItActionMgr::prepareDesigner(const QzActionStructOpenDesigner& asked, const ActionInfo& info) {
    if (!begin(asked, info)) return;
    // With sticker books the picture without designs is taken, because the books themselves are
    // given their saved files below.
    const Item item =
        prepareDesignerImageFile(info.pQzObject.get(), asked.stickerBookId.getStringListSize() > 0);
    // The folder is named by the index in the image list; an "index" attribute replaces
    // m_currentItemIndex only after that.
    if (!m_designImages.empty())
        m_files->createFoldersForImage(categoryOf(*m_designImages[0].object.get()) +
                                       std::to_string(m_currentItemIndex));
    if (const auto index = attribute(item.entry, "index")) m_currentItemIndex = int(*index);
    const float scale = attribute(item.entry, "scale").value_or(1);
    saveDesignerAnimationVariables(item.place, item.scale, scale);
    if (item.image.empty()) return;
    m_designMaskPath = m_files->getMaskImagePathForImage(item.image, scale > 0 ? scale : 1);
    // A book without a saved file gets an empty path, so that it does not keep the one of an item
    // prepared earlier.
    for (const auto& [book, file] : stickerBooks())
        book->xmlPath.setString(CMService::checkFileExistence(file) ? file : "");
    // An item with a picture has at least one entry in m_designImages, so the return above makes
    // the first one good to read.
    m_files->copyDesignerInputFiles(item.image, m_designMaskPath, m_designImages[0].image);
}

// Only the page that has prepared a design can save or reset it.
const QzObject* CDesignItActionMgr::findCanvas(const std::string& id, const std::string& action) const {
    const QzObject* canvas = getObjectByQzId(m_scene.get(), id);
    const bool isHere = m_scene.get() == getCurrentScene();
    // On the current page the object is enough, even without a node, so a caller that needs the
    // node must check for it. On another page the node is required here.
    if (canvas && (isHere || canvas->getEngineNode())) return canvas;
    const std::string fault =
        isHere ? "there is no object " + id : "the design on " + id + " wasn't prepared";
    authorMessage(action + ": " + fault + " on page " + getCurrentSceneNameSafe(), "XML Error");
    return nullptr;
}

void CDesignItActionMgr::saveDesignMultiple(const std::string& canvasId) {
    const QzObject* canvas = m_files ? findCanvas(canvasId, "saveDesign") : nullptr;
    const stage::Node *node = canvas ? canvas->getEngineNode() : nullptr,
                      *page = Interfaces::ms_pGraphicInteface->getMainLayer();
    if (!node || !page) return;
    // The canvas may lie in a nested node, so its position goes through the world into the main
    // layer's space, which saveDesignToFile expects.
    const stage::Point centre = page->toNode(node->parentToWorld() * node->position());
    const stage::Size size = node->contentSize();
    const float scale = canvas->scale.getFloat();
    for (const auto& [book, file] : stickerBooks()) book->saveStickerBook(file);

    // The new pictures are shown only after the last capture, so that none of them gets into a
    // design still to be saved.
    std::vector<std::pair<stage::Weak<QzObject>, std::string>> saved;
    for (const auto& [object, image] : m_designImages) {
        const std::string file = DesignerFiles::writable(DesignerFiles::variant(image, "_Designed.png"));
        if (object &&
            saveDesignToFile(size, m_files->getMaskImagePathForImage(image, 1), file, centre, scale, false)) {
            showDesign(image, "");
            saved.emplace_back(object, file);
        } else {
            qzLog(6, "QZ", "The design of %s could not be saved", image.c_str());
        }
    }
    const std::string category = saved.empty() ? "" : categoryOf(*saved[0].first.get());
    if (!saved.empty()) {
        saveDesignToFile(
            size, m_designMaskPath,
            DesignerFiles::writable(category + "_" + std::to_string(m_currentItemIndex) + "_Designed.png"),
            centre, scale, true);
        if (auto* wardrobe = WUX::findState<IDressUpWardrobe>())
            wardrobe->changeCategoryItem(category, m_currentItemIndex);
    }
    for (const auto& [object, file] : saved) showPicture(object.get(), file);
    m_files->deleteTemporaryFiles();
    postNotification("replaceCategories_" + category);
}

void CDesignItActionMgr::eraseDesignMultiple(const std::string& canvasId) {
    if (!m_files) return;
    for (const auto& [book, file] : stickerBooks()) book->resetStickerBook();
    // With sticker books the reset is all there is to do, since the picture under them was
    // prepared without designs.
    if (request().stickerBookId.getStringListSize() > 0) return;
    const QzObject* canvas = findCanvas(canvasId, "resetDesign");
    if (!canvas) return;
    // Read before the call below, which clears m_designImages and fills it again.
    QzObject* first = m_designImages.empty() ? nullptr : m_designImages[0].object.get();
    showPicture(canvas, CMService::lookForFile(prepareDesignerImageFile(first, true).image));
}
