/*
 * Lets a child choose among saved creations or pictures, and puts a chosen creation back on its
 * page. An action makes a loader, which lists what is stored, and hands it to the selection dialog
 * together with the pictures to show. The dialog answers with an index into that list, so pictures
 * and list must keep the same order. Picking a creation reads its file, checks scene and layer,
 * replaces the layer's contents and then turns to the page or sends a notification.
 */
#include "SavedLayerLoader.h"

#include "CActionsFactory.h"
#include "CCompundsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CxmlTransformator.h"
#include "DialogStructs.h"
#include "FindLayers.h"
#include "GalleryService.h"
#include "IContentController.h"
#include "IImageReplacer.h"
#include "INotificationExecutor.h"
#include "Journal.h"
#include "SceneSaveFileOperations.h"

using Interfaces = CQZActionsInterfaces;
using CCreativeStructHelper::getLayer;
using WUX::CMService;

namespace {
// The photo behind a creation, and its name wherever it lies.
const std::string photo = "camera.jpg";

// What the child had put there before makes room.
void clear(QzLayer& layer) {
    // Runs from the back because remove shortens the list: the objects still to be visited keep
    // their index.
    for (size_t i = layer.m_childObjects.size(); i-- > 0;) {
        QzObject& object = *layer.m_childObjects[i];
        // Hiding the image group is separate from removing the object; an object that stays in the
        // layer has its group hidden too.
        if (!object.imageGroupIndex.atDefault() && Interfaces::ms_pImageReplacer)
            Interfaces::ms_pImageReplacer->setGroupImageIndex(object.imageGroupIndex.getInt(),
                                                              IImageReplacer::hidden, IImageReplacer::hidden);
        // Only what can have come from the child goes: transformable objects and the photo. The
        // rest of the layer stays.
        if (object.type.getEnum() == valueOf(CObjectsTypeEnumData, "transformable") ||
            object.image.getStringSafely(0) == photo)
            layer.remove(object);
    }
}

void refuse(const std::string& why) { stage::messageBox("Load failed" + why, "XML Error"); }
}  // namespace

SavedLayerLoader::SavedLayerLoader(std::string notification)
    : m_afterLoadNotification(std::move(notification)) {
    // The set sorts the folders by name and drops duplicates, and that order becomes the dialog's
    // index.
    std::set<std::string> folders;
    SceneSaveFileOperations::readSaveDirsList(folders);
    m_folders.assign(folders.begin(), folders.end());
}

// The page changes only once all has been read.
void SavedLayerLoader::handleItemSelection(unsigned index) {
    IContentController* book = Interfaces::ms_pContentController;
    QzScenes* scenes = book ? book->getScenes() : nullptr;
    if (!scenes || index >= m_folders.size()) return;
    QzLayer saved;
    CxmlTransformator reader;
    if (!reader.readXml(SceneSaveFileOperations::getSaveXmlFilename(m_folders[index]), saved)) return;

    const int number = reader.meta().sceneIndex.getInt();
    const std::string s = std::to_string(number), name = reader.meta().layerName.getString();
    // For scene 7 in a book of 5 the message reads "Load failed 7. Cannot load into scene 7. There
    // are only 5 scenes."
    if (!CCreativeStructHelper::getScene(scenes, number))
        return refuse(" " + s + ". Cannot load into scene " + s + ". There are only " +
                      std::to_string(scenes->m_scenes.size()) + " scenes.");
    // The scene is loaded before it and its layer are looked up, so that the references below
    // point to what loading leaves behind.
    book->loadScene(number);
    QzScene& scene = *scenes->m_scenes[size_t(number)];
    QzLayer* layer = getLayer(&scene, name);
    // This check has to stay ahead of clear: with an unknown layer nothing has been removed yet.
    if (!layer) return refuse(". There is no layer named " + name + " in scene " + s + ".");

    // Each creation keeps its photo in its own folder; here it goes to the one place in the
    // documents folder that they share.
    ScreenshotsService::copyFile(m_folders[index] + "/" + photo, CMService::getDocumentsDir() + "/" + photo);
    clear(*layer);
    // Takes over the objects of the record just read, so saved must not be used after this.
    layer->copyObjectsFrom(std::move(saved));
    const CBaseStringList& states = reader.meta().layerState;
    // Other layers of the scene get back whether they load at the start. Anything but "YES" turns
    // it off, and names that the scene no longer has are skipped.
    for (size_t i = 0; i < states.getStringListSize(); ++i)
        if (QzLayer* other = getLayer(&scene, states.getStringSafely(i)))
            other->loadAtInit.setBool(states.getAttribute(i, "loadAtInit") == "YES");
    // Comes after the copy so that the objects just brought in are expanded too.
    CCompundsFactory::instance().expandCompoundsInLayer(*scenes, scene, *layer);

    if (!Interfaces::ms_pExecutor) return;
    // This one goes out in either case, before the page turn or the notification that the action
    // asked for. Without an executor the page isn't turned either.
    Interfaces::ms_pExecutor->executeNotification("2771");
    if (m_afterLoadNotification.empty())
        book->goTo(number, valueOf(CPageTransitionEnumData, "pageTurnBack"), 1, true);
    else
        Interfaces::ms_pExecutor->executeNotification(m_afterLoadNotification);
}

// The name stays in the list after its folder is deleted, so the indexes of the others still fit
// the dialog.
void SavedLayerLoader::handleItemDeletion(unsigned index) {
    if (index < m_folders.size()) CMService::deleteFolder(m_folders[index]);
}

// Keeps each name with its folder but without the documents path, which serves only for listing.
PictureGalleryLoader::PictureGalleryLoader(const std::string& folder) {
    for (const std::string& name :
         CMService::getDirContents(CMService::getDocumentsDir() + "/" + folder, "", false))
        m_pictures.push_back(folder + "/" + name);
}

void PictureGalleryLoader::handleItemDeletion(unsigned index) {
    if (index < m_pictures.size()) CMService::deleteFile(m_pictures[index]);
}

// --- The actions that open the dialogs

namespace {
// Both dialogs use the same three names. The loader is shared because the dialog needs it after
// the action has ended.
void show(const ActionInfo& info, const std::vector<std::string>& pictures,
          const std::shared_ptr<CSelectionDialogTouchInterface>& loader,
          const SelectionDialogParameters& look) {
    SelectionDialog::show(*info.pQzScene.get(),
                          {"loadSavedLayer", "loadSavedLayerThumbs", "loadSavedLayerCloseLayer"}, pictures,
                          loader, look);
}

void CQZLoadSavedLayer(const QzActionLoadSavedLayer& data, const ActionInfo& info) {
    if (!info.pQzScene) return;
    const auto loader = std::make_shared<SavedLayerLoader>(data.afterLoadNotification.getString());
    std::vector<std::string> pictures;
    // One thumbnail for each folder, in the same order, so that the picked index leads to the
    // right creation.
    for (const std::string& folder : loader->folders())
        pictures.push_back(SceneSaveFileOperations::getSaveTumbnailFilename(folder));
    show(info, pictures, loader, data);
}

void CQZPictureGallery(const QzActionPictureGallery& data, const ActionInfo& info) {
    if (!info.pQzScene) return;
    const auto loader = std::make_shared<PictureGalleryLoader>(data.path.getString());
    show(info, loader->pictures(), loader, data);
}
}  // namespace

void registerGalleryActions(CActionsFactory& actions) {
    actions.add("loadSavedLayer", CQZLoadSavedLayer);
    actions.add("pictureGallery", CQZPictureGallery);
}
