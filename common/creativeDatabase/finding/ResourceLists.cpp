/*
 * Collects the names of the files that a book uses by walking down from the book through scenes,
 * layers and objects to their children, where each level adds its own files before it passes the
 * same FileList on. The other two steps build on a filled list: addPicturesOfLists reads the
 * property lists already named in it, and appendOptionalResources adds what isn't in it yet. Run
 * earlier, the first would find nothing to read, and the second would take needed files for
 * optional ones.
 */
#include "ResourceLists.h"

#include <strings.h>

#include <algorithm>
#include <set>

#include "BoardStructs.h"
#include "ContentLanguages.h"
#include "ForEachAction.h"
#include "ForEachLayer.h"
#include "FrameCache.h"
#include "MaskStructs.h"
#include "PanelStructs.h"
#include "PropertyList.h"
#include "QzPlatformDialog.h"
#include "Ranges.h"
#include "SliderStructs.h"
#include "Texts.h"

namespace {

// Looked up while compiling, so the table below holds plain numbers.
consteval int type(const char* name) { return valueOf(CObjectsTypeEnumData, name); }

// Objects that show their images as they stand. Other types list what they use themselves; their own
// "qzImage" is only a name.
constexpr int typesWithImages[]{
    type("regularSprite"),
    type("particles"),
    type("worldSprite"),
    type("distanceJointSprite"),
    type("revoluteJointSprite"),
    type("compoundHotspot"),
    type("compoundShrinkAndGrow"),
    type("compoundSnapBack"),
    type("compoundJiggle"),
    type("compoundTheEnd"),
    type("compoundBiting"),
    type("compoundHealth"),
    type("compoundSelectionDialog"),
    type("compoundBookshelfItem"),
    type("BookshelfTab"),
    type("recordable"),
    type("renderTexture"),
    type("progress"),
    type("variant"),
    type("tossableObject"),
    type("target"),
    type("colorObject"),
    type("designableObject"),
    type("precreated"),
    type("puzzleObject"),
    type("masked"),
    type("maskedPuzzleObject"),
    type("layerDrawingArea"),
    type("delayed"),
    type("activityIndicator"),
    type("serveItGame"),
    type("dirtObject"),
    type("cleanToolObject"),
    type("blockingViewObject"),
    type("adsBlockingBanner"),
    type("animation"),
};

void addImages(const QzObject& object, FileList& files, bool fromSheets) {
    const CMultipleItem& images = object.image;
    for (size_t i = 0; i < images.getStringListSize(); ++i) {
        // "no" in upper or lower case marks an image that isn't a file of the book; a missing
        // attribute or any other value keeps it.
        if (strcasecmp(images.getAttribute(i, "isResource").c_str(), "no") == 0) continue;
        const std::string& sheet = images.getAttribute(i, "spriteSheet");
        // A frame has no file of its own, so its sheet is named instead: "cat.png" with the sheet
        // "animals.plist" adds "animals.plist". When `fromSheets` is false, "cat.png" itself is
        // added.
        files.add(fromSheets && !sheet.empty() ? sheet : images.getStringSafely(i));
        files.addAgain(images.getAttributeLockImage(i));
    }
    object.thumbnails.AddResourcesToList(files);
}

void addDesignedObjects(const QzObject& object, std::set<std::string>& ids) {
    // One entry may stand for several ids, so it is expanded first. The set drops ids that several
    // designers share.
    forEachAction<QzActionStructOpenDesigner>(object, [&](const auto& designer) {
        for (const std::string& group : designer.groupOfObjectsIdList.getStringList())
            for (const std::string& id : qzUtils::getVectorFromRange(group)) ids.insert(id);
    });
    for (const auto& child : object.m_children) addDesignedObjects(*child, ids);
}

// Of the first page that has such an object.
std::vector<std::string> imagesOf(const std::string& id, const QzScenes& book) {
    // Compares the id field and stops at the first match, even if that object has no images.
    for (const auto& scene : book.m_scenes)
        if (const QzObject* found = findObject(
                scene->m_layers, [&](const QzObject& object) { return object.id.getString() == id; }))
            return found->image.getStringList();
    return {};
}

}  // namespace

namespace CCreativeStructHelper {

// For these two types a sheet named with the image is ignored and the image itself is listed. The
// `::` is needed because the parameter hides the function of the same name.
bool showsFrames(int type) { return type != ::type("particles") && type != ::type("compoundBiting"); }

void processQzScenesIntoResourceList(const QzScenes& book, FileList& files, bool withScenes) {
    book.AddResourcesToList(files);
    files.add(book.newUnlockLevelImage.getString());
    if (book.m_pStarsDialog) book.m_pStarsDialog->AddResourcesToList(files);
    if (book.m_pHealthCompound) book.m_pHealthCompound->AddResourcesToList(files);
    for (const auto& dialog : book.m_achievementsDialogs) dialog->AddResourcesToList(files);
    for (const auto& dialog : book.m_platformDialogs) {
        // A dialog is a layer itself. This overload takes the layer alone, so the layers on top of
        // it need the second call.
        processQzLayerIntoResourceList(*dialog, files);
        processQzLayerIntoResourceList(dialog->m_subLayers, files);
    }
    // Without scenes, only what belongs to the book as a whole is listed.
    if (withScenes)
        for (const auto& scene : book.m_scenes) processQzSceneIntoResourceList(*scene, files);
}

void processQzSceneIntoResourceList(const QzScene& scene, FileList& files) {
    scene.AddResourcesToList(files);
    processQzLayerIntoResourceList(scene.m_layers, files);
}

void processQzLayerIntoResourceList(const Layers& layers, FileList& files) {
    // forEachLayer already goes down into the sublayers. The overload for a single layer must not
    // do so too, or deeper layers would be processed repeatedly.
    forEachLayer(layers, [&](const QzLayer& layer) { processQzLayerIntoResourceList(layer, files); });
}

void processQzLayerIntoResourceList(const QzLayer& layer, FileList& files) {
    layer.AddResourcesToList(files);
    for (const auto& object : layer.m_childObjects) processQzObjectIntoResourceList(*object, files);
}

void processQzObjectIntoResourceList(const QzObject& object, FileList& files) {
    // One that is hidden, or only makes others, may have no type by now.
    const int is = object.type.getEnum() == -1 ? object.m_expandedAs : object.type.getEnum();
    // Objects of types outside the table skip only this step; their other files, actions and
    // children are still listed below.
    if (std::ranges::find(typesWithImages, is) != std::end(typesWithImages))
        addImages(object, files, showsFrames(is));
    if (is == type("particles") && object.m_pParticles) object.m_pParticles->AddResourcesToList(files);
    object.file.AddResourcesToList(files);
    // Groups get the object as well, since their files are listed in its context.
    for (const auto& group : object.m_actionGroups) group->addFiles(object, files);
    object.AddResourcesToList(files);
    for (const auto& child : object.m_children) processQzObjectIntoResourceList(*child, files);
}

void addPicturesOfLists(FileList& files) {
    // Loops over a copy of the names, because files.add extends the list meanwhile. Pictures added
    // here are therefore not looked at again. A list that can't be read gives null and adds
    // nothing.
    for (const std::string& name : std::vector(files.names()))
        if (const auto* list =
                name.ends_with(".plist") ? stage::Dictionary::createWithContentsOfFile(name) : nullptr)
            files.add(stage::FrameCache::pictureOf(name, *list));
}

void appendOptionalResources(const QzScenes& book, FileList& all, FileList& optional) {
    const auto add = [&](const std::string& name) {
        // Only a name that is new to `all` becomes optional, so a file that the book needs anyway
        // can't end up in `optional`, and a repeated name goes in once.
        if (all.add(name)) optional.add(name);
    };
    std::set<std::string> designed;
    for (const auto& scene : book.m_scenes)
        findObject(scene->m_layers, [&](const QzObject& object) {
            // The test returns false for each object, so findObject never stops and serves as a
            // walk over the whole page. Ids are gathered from all pages first, as a designer may
            // name objects of another page.
            addDesignedObjects(object, designed);
            return false;
        });
    // For the image "car.png" this adds "car_mask.png", "car_overlay.png", "car_back.png" and
    // "car_topOverlay.png". An id that no page has gives no images and adds nothing.
    for (const std::string& id : designed)
        for (const std::string& image : imagesOf(id, book))
            for (const char* part : {"_mask.png", "_overlay.png", "_back.png", "_topOverlay.png"})
                add(qzUtils::findReplace(image, ".png", part));

    using namespace CCreativeStructLanguageHelper;
    add(addLangToFileName(book, book.mailBodyHTML.getString()));
    for (const auto& scene : book.m_scenes) add(addLangToFileName(book, scene->mailBodyHTML.getString()));
    const std::vector<std::string> languages = getLanguageList();
    for (const char* file : {"lang_open.mp3", "lang_button_tap.mp3", "lang_background.png", "lang_close.png",
                             "lang_glow.png", "lang_right.png", "lang_left.png"})
        add(std::string("language/") + file);
    // The icons go in before "Default.png" and the splash screens after it; both loops follow the
    // sorted language list.
    for (const std::string& iso : languages) add(languageIconPathFromLangIso(iso));
    add("Default.png");
    for (const std::string& iso : languages) add(languageSplashScreenPathFromLangIso(iso));
}

}  // namespace CCreativeStructHelper
