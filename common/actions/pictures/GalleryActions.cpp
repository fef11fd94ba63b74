/*
 * Shows pictures in a dialog and acts on the one that is picked or deleted: saved creations, or
 * the picture files of a folder. The list behind the dialog and the list in its loader are built
 * in the same order, because an index is all that the dialog reports. A picked creation is read
 * into a layer of its own, its page and target layer are found, and only then are objects
 * exchanged. After that the dialog is told to close, and the book turns to the page or a
 * notification goes out.
 */
#include <tinyxml.h>

#include <filesystem>

#include "CActionsFactory.h"
#include "CCompundsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CxmlTransformator.h"
#include "DialogStructs.h"
#include "DocumentsFile.h"
#include "FeatureState.h"
#include "Files.h"
#include "FindLayers.h"
#include "GalleryService.h"
#include "IBehaviorManager.h"
#include "IContentController.h"
#include "IImageReplacer.h"
#include "Journal.h"
#include "ObjectRegistry.h"
#include "PageResets.h"
#include "PostNotification.h"
#include "SavedDesigns.h"
#include "SceneSaveFileOperations.h"
#include "SelectionDialog.h"
#include "ShownLayers.h"
#include "XmlText.h"
#include "qzLog.h"

// Dialogs in which a child finds again what it has made.

using Interfaces = CQZActionsInterfaces;
using CCreativeStructHelper::getLayer;
using CCreativeStructHelper::getScene;
using Files = SceneSaveFileOperations;
using WUX::CMService;

namespace {

// --- Creations that come back

// What the child had put there before makes room.
void clear(QzLayer& layer) {
    layer.forEachObject([&](QzObject& object) {
        for (const std::string& image : object.image.getStringList()) showDesign(image, "");
        // Both indices are set to hidden, so the group shows no picture until another is chosen.
        if (!object.imageGroupIndex.atDefault() && Interfaces::ms_pImageReplacer)
            Interfaces::ms_pImageReplacer->setGroupImageIndex(object.imageGroupIndex.getInt(),
                                                              IImageReplacer::hidden, IImageReplacer::hidden);
        // Only transformable objects and those whose first image is the photo are taken out. The
        // others stay, and copyObjectsFrom meets them later.
        if (object.type.getEnum() == valueOf(CObjectsTypeEnumData, "transformable") ||
            object.image.getStringSafely(0) == Files::photo)
            layer.remove(object);
    });
}

// As an object's image, in an action or in a script. A button that only takes photos doesn't show them.
bool showsPhoto(const CStrMemberContainer& record) {
    // The record is written out as XML and searched as text, which covers its members, actions and
    // scripts without knowing them one by one.
    const WritingSource asWritten;
    TiXmlElement element("record");
    record.AddMembersToXml(element);
    TiXmlPrinter printer;
    element.Accept(&printer);
    const std::string_view text = printer.Str();
    // Goes on after a hit that doesn't count. One behind a slash is a file in some other folder,
    // and one in qzSavedImageName only says where a photo is to be saved.
    for (size_t at = 0; (at = text.find(Files::photo, at)) != text.npos; ++at)
        if (const auto before = text.substr(0, at);
            !before.ends_with("<qzSavedImageName>") && !before.ends_with('/'))
            return true;
    return false;
}

// Where photos are known to show, its own becomes the child's latest one. Elsewhere only its page shows it, and
// nothing gets lost.
void bringBackPhoto(const std::string& creation, QzScene& page, const QzLayer& layer, const QzLayer& saved) {
    const std::string photo = creation + "/" + Files::photo;
    const bool hasPhoto = CMService::checkFileExistence(photo);
    page.m_photo.clear();
    page.m_isPhotoInMenus = layer.m_isMenu;
    // Both are asked, as the saved objects aren't in the page yet. Otherwise the page keeps the
    // bytes of the creation's photo or, if it has none, of the book's own; they stay empty when
    // the file can't be read.
    if (hasPhoto && (showsPhoto(page) || showsPhoto(saved)))
        ScreenshotsService::copyFile(photo, CMService::getDocumentsDir() + "/" + Files::photo);
    else
        page.m_photo = stage::readFile(hasPhoto ? photo : CMService::getBookFile(Files::photo)).value_or("");
}

// Adds nothing to its base but a type, by which bookState finds a scope whose timers belong to
// this wait alone.
struct CameBack : WUX::FeatureState {};

// The groups of a page hear it only once they have started.
void tellWhenPageIsOpen() {
    if (gPersistentNotification.empty()) return;
    WUX::GameScope& scope = WUX::bookState<CameBack>().scope;
    // A second creation picked during the wait replaces the first timer, so the notification isn't
    // posted twice.
    scope.cancelTimers();
    scope.every(0, [&scope](float) {
        if (!Interfaces::ms_pContentController || Interfaces::ms_pContentController->getInTransition())
            return;
        // Stopped before the post, so a listener that starts another wait doesn't lose its timer
        // here.
        scope.cancelTimers();
        postNotification(gPersistentNotification);
    });
}

// Older creations name a child's designs by the place that the documents had then.
void findDesigns(QzObject& object) {
    // Cuts a path such as "/old/place/DesignerItem_7.png" down to "DesignerItem_7.png". The first
    // entry decides: if it names no design in a folder, the list stays untouched.
    const auto find = [&](CBaseStringList& pictures, const char* key) {
        const size_t design = pictures.getStringSafely(0).rfind("/DesignerItem_");
        if (design == std::string::npos) return;
        // A copy, because the list is cleared before its entries are parsed again. Only the first
        // one is shortened; the others go back as written, with their attributes.
        const CBaseStringList saved = pictures;
        const MemberRow& row = *object.recordClass().find(key);
        std::string error;
        pictures.clearStringList();
        for (size_t i = 0; i < saved.getStringListSize(); ++i)
            pictures.parseProperty(row, saved.asWritten(i).substr(i == 0 ? design + 1 : 0),
                                   saved.getParamAttribute(i), error);
    };
    find(object.image, "qzImage");
    find(object.thumbnails, "qzThumbnails");
}

// The reason follows "Load failed" directly, so it has to bring its own space or full stop.
void refuse(const std::string& why) { stage::messageBox("Load failed" + why, "XML Error"); }

// Brings back the one that is picked, into the layer from which it was saved.
struct SavedLayerLoader : CSelectionDialogTouchInterface {
    SavedLayerLoader(const std::set<std::string>& saves, std::string after)
        : folders(saves.begin(), saves.end()), notification(std::move(after)) {}

    bool registerCallbacks() const override { return true; }
    void handleItemSelection(unsigned index) override;
    // The list keeps its length, so an index means the same folder before and after a deletion.
    void handleItemDeletion(unsigned index) override {
        if (index < folders.size()) CMService::deleteFolder(folders[index]);
    }

    const std::vector<std::string> folders;
    const std::string notification;  // instead of turning to its page
};

// The page changes only once all has been read.
void SavedLayerLoader::handleItemSelection(unsigned index) {
    IContentController* book = Interfaces::ms_pContentController;
    QzScenes* scenes = book ? book->getScenes() : nullptr;
    if (!scenes || index >= folders.size()) return;
    // Reading goes into this separate layer, so a file that can't be read leaves the page's
    // objects alone.
    QzLayer saved;
    CxmlTransformator reader;
    const std::string file = Files::getSaveXmlFilename(folders[index]);
    // The replacements are declared in the condition and end with this statement, so they cover
    // the reading and none of the later steps.
    if (const ObjectRegistry::ReadingReplacements replacing; !reader.readXml(file, saved))
        return qzLog(6, "QZ", "the creation %s can't be read", file.c_str());

    int number = reader.meta().sceneIndex.getInt();
    const std::string name = reader.meta().layerName.getString();
    // Its page may have moved since, and some older ones never knew it: then the open one is taken.
    const bool found = book->loadScene(number) && getLayer(getScene(scenes, number), name);
    // The open page is taken only if it has a layer of that name. Otherwise the saved number stays
    // and is what the messages below report.
    if (!found && getLayer(book->getCurrentScene(), name)) number = book->getSceneIndex();
    const std::string s = std::to_string(number);
    // Number 12 in a book of 10 pages stops here, which also makes the index below valid.
    if (!getScene(scenes, number))
        return refuse(" " + s + ". Cannot load into scene " + s + ". There are only " +
                      std::to_string(scenes->m_scenes.size()) + " scenes.");
    QzScene& scene = *scenes->m_scenes[size_t(number)];
    QzLayer* layer = getLayer(&scene, name);
    if (!layer) return refuse(". There is no layer named " + name + " in scene " + s + ".");

    // The photo is settled first, while page and saved layer are still apart and before the open
    // page is told to show it.
    bringBackPhoto(folders[index], scene, *layer, saved);
    Files::showPhoto(*book->getCurrentScene());
    // Objects are numbered before clear takes some of them out, so those are counted too.
    layer->numberObjects();
    clear(*layer);
    layer->forEachObject(CCreativeStructHelper::keepFirstLook);
    // Runs before the objects are handed over. findDesigns comes first, since showDesign needs the
    // shortened names.
    saved.forEachObject([&](QzObject& object) {
        findDesigns(object);
        showDesign(object.image.getStringSafely(size_t(object.activeImageIndex.getInt())), folders[index]);
        CCreativeStructHelper::shareDesign(object);
    });
    // saved is moved from here and must not be read afterwards; what is still needed comes from
    // the reader's meta data.
    layer->copyObjectsFrom(std::move(saved));
    if (Interfaces::ms_pBehaviorManager) Interfaces::ms_pBehaviorManager->initBehaviors();
    // The creation also recorded whether other layers of the page are shown at the start. Names
    // that the page no longer has are skipped, and anything but "YES" means no.
    const CBaseStringList& states = reader.meta().layerState;
    for (size_t i = 0; i < states.getStringListSize(); ++i)
        if (QzLayer* other = getLayer(&scene, states.getStringSafely(i)))
            other->loadAtInit.setBool(states.getAttribute(i, "loadAtInit") == "YES");
    // Follows the exchange of objects, so compounds among those brought back are expanded too.
    CCompundsFactory::instance().expandCompoundsInLayer(*scenes, scene, *layer);

    postNotification(Notification::closeSelection);
    if (notification.empty())
        book->goTo(number, valueOf(CPageTransitionEnumData, "pageTurnBack"), 1, true);
    else
        postNotification(notification);
    // Comes after goTo, so the wait covers that turn.
    tellWhenPageIsOpen();
}

// Deletion is allowed whatever the content says. The initialisers have to keep the order in which
// the fields are declared.
SelectionDialogParams paramsOf(const SelectionDialogParameters& look) {
    return {.backgroundImage = look.imagesSelectionDialogImage.getStringSafely(0),
            .closeButtonImage = look.imagesSelectionCloseButtonImage.getStringSafely(0),
            .enterSound = look.selectionDialogEnterSound.getString(),
            .buttonTapSound = look.buttonTapSound.getString(),
            .widthPercent = look.selectionDialogWidth.getInt(),
            .heightPercent = look.selectionDialogHeight.getInt(),
            .position = look.imagesSelectionDialogPosition.getPos(),
            .closeButtonPosition = look.imagesSelectionCloseButtonPosition.getPos(),
            .createThumbnails = look.createThumbnails.getBool(),
            .allowDeletion = true,
            .deleteButtonImage = look.imagesSelectionDeleteButtonImage.getStringSafely(0),
            .deleteSound = look.deleteButtonSound.getString(),
            .deleteButtonPosition = look.imagesSelectionDeleteButtonPosition.getPos(),
            .frameImage = look.frameImage.getString(),
            .frameScaleX = look.frameImage.getAttributes().scaleX,
            .frameScaleY = look.frameImage.getAttributes().scaleY,
            .moveToSceneImage = look.moveToSceneImage.getString(),
            .moveToSceneIndex = look.moveToSceneImage.getAttributes().moveToScene};
}

void show(const ActionInfo& info, const std::vector<std::string>& pictures,
          const std::shared_ptr<CSelectionDialogTouchInterface>& loader,
          const SelectionDialogParameters& look) {
    // Owns the objects that items points to. Both end with this function, so the pointers are good
    // only until it returns.
    OwnedRecords<QzObject> owned;
    std::vector<QzObject*> items;
    for (const std::string& picture : pictures) {
        items.push_back(owned.emplace_back(std::make_unique<QzObject>()).get());
        items.back()->image.setStringList(picture);
    }
    // Both kinds of dialog use the same three names, and show finds by them what create has just
    // made. The page must exist, which callers check.
    const SelectionDialog::LayerNames names{"loadSavedLayer", "loadSavedLayerThumbs",
                                            "loadSavedLayerCloseLayer"};
    SelectionDialog::create(*info.pQzScene.get(), names, items, loader, paramsOf(look));
    SelectionDialog::show(names);
}

void CQZLoadSavedLayer(const QzActionLoadSavedLayer& data, const ActionInfo& info) {
    if (!info.pQzScene) return;
    // The set fixes the order. Pictures and the loader's folders are both taken from it, so index
    // 2 is the same creation in both.
    std::set<std::string> folders;
    Files::readSaveDirsList(folders);
    std::vector<std::string> pictures;
    for (const std::string& folder : folders) pictures.push_back(Files::getSaveTumbnailFilename(folder));
    show(info, pictures, std::make_shared<SavedLayerLoader>(folders, data.afterLoadNotification.getString()),
         data);
}

// --- The pictures of a folder, which may be deleted

struct PictureGalleryLoader : CSelectionDialogTouchInterface {
    // Picking a picture isn't handled here and is left to the base; only deletion is.
    explicit PictureGalleryLoader(std::vector<std::string> files) : pictures(std::move(files)) {}

    void handleItemDeletion(unsigned index) override {
        if (index < pictures.size()) CMService::deleteFile(pictures[index]);
    }

    const std::vector<std::string> pictures;
};

// By their full paths, since an open creation may show another picture under the same name. Those of a creation go
// only together with it.
std::vector<std::string> picturesIn(const std::string& folder) {
    std::error_code error;
    const std::string documents = CMService::getDocumentsDir();
    // Resolves the folder against the documents, so "x/../cards" becomes "cards". An error gives
    // an empty path and thereby no pictures.
    const auto inside = std::filesystem::relative(documents + "/" + folder, documents, error);
    if (inside.empty() || *inside.begin() == ".." || *inside.begin() == Files::saves) return {};
    std::vector<std::string> pictures;
    // For the documents folder itself inside is ".", and normalising turns "./a.png" into "a.png"
    // before the file is looked up.
    for (const std::string& name : CMService::getDirContents(documents / inside, "", false))
        if (const std::string file = CMService::getDocumentsFile((inside / name).lexically_normal());
            isPictureName(file))
            pictures.push_back(file);
    return pictures;
}

void CQZPictureGallery(const QzActionPictureGallery& data, const ActionInfo& info) {
    if (!info.pQzScene) return;
    // Dialog and loader get the same list, so a deletion hits the file whose picture was shown.
    const std::vector<std::string> pictures = picturesIn(data.path.getString());
    show(info, pictures, std::make_shared<PictureGalleryLoader>(pictures), data);
}
}  // namespace

// Both data records also carry the look of the dialog, which is why the two handlers can share
// show.
void registerGalleryActions(CActionsFactory& actions) {
    actions.add("loadSavedLayer", CQZLoadSavedLayer);
    actions.add("pictureGallery", CQZPictureGallery);
}
