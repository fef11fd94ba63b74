/*
 * Puts painted pictures in front of the images of objects and carries them to other pages and into
 * the folders of creations. A table in the state of the book, keyed by target id and image group,
 * lets scenes that are read later catch up. A design moves the images behind it up by one, so the
 * index of the object, that of its group and the reset action have to follow. The file functions
 * work on names alone: the name of a design tells which other files belong to it.
 */
#include "SavedDesigns.h"

#include <filesystem>
#include <map>

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "IImageReplacer.h"
#include "Texts.h"

namespace {
using Interfaces = CQZActionsInterfaces;
using WUX::CMService;

struct GroupDesigns : WUX::FeatureState {
    struct Design {
        std::string image, thumbnail;
    };
    std::map<std::pair<std::string, int>, Design> all;  // by the id and the image group of their objects
};

// As if content said so; records know no keys any more once they are read.
void write(CStrMemberContainer& record, const char* key, int number) {
    // A key that the class of the record lacks changes nothing, and a parse error is not passed
    // on.
    std::string error;
    if (const MemberRow* row = record.recordClass().find(key))
        row->value->parseAttribute(row->in(record), *row, std::to_string(number), error);
}

// A reset goes on showing the original first image, which now stands behind the design.
void skipDesignAtReset(QzObject& object) {
    // Only the first group that answers the notification is changed. In each of its sequences the
    // first next-image action gets the value 1, and later ones stay as they are.
    for (const auto& group : object.m_actionGroups) {
        if (!(group->trigger.getFlags() & valueOf(CTriggerFlagsData, "notification")) ||
            group->notificationIdentifyer.getString() != "resetDressUp")
            continue;
        for (const auto& sequence : group->sequences)
            for (const auto& action : sequence->actions)
                if (action->type.getEnum() == valueOf(CActionTypeEnumData, "replaceSpriteWithNextImage")) {
                    write(*action, "qzIntValue", 1);
                    break;
                }
        return;
    }
}

// False when it has a design already.
bool addDesign(QzObject& object, const std::string& image, const std::string& thumbnail) {
    // Only the first place is checked, because designs are always put there. This keeps an object
    // from collecting several.
    if (isDesign(object.image.getStringSafely(0))) return false;
    object.image.addStringToStart(image);
    object.thumbnails.addStringToStart(thumbnail);
    return true;
}
}  // namespace

bool isDesign(const std::string& image) { return image.find("DesignerItem_") != image.npos; }

void CCreativeStructHelper::saveDesignToObject(QzObject& object, const std::string& image,
                                               const std::string& thumbnail, bool reset) {
    // Without a reset, an object that already has a design is left alone: no image was added, so
    // raising its index would show a different picture.
    if (!addDesign(object, image, thumbnail) && !reset) return;
    // An object that shows image 2 goes on with 3, which is the same picture behind the new first
    // one. With a reset it shows 0, the design.
    const int index = reset ? 0 : object.activeImageIndex.getInt() + 1;
    write(object, "qzActiveImageIndex", index);
    if (!object.imageGroupIndex.atDefault() && Interfaces::ms_pImageReplacer)
        Interfaces::ms_pImageReplacer->setGroupImageIndex(object.imageGroupIndex.getInt(), index,
                                                          IImageReplacer::unchanged);
    skipDesignAtReset(object);
}

void CCreativeStructHelper::saveDesignToObjectsInScenes(QzObject& object, const std::string& image,
                                                        const std::string& thumbnail, bool reset) {
    saveDesignToObject(object, image, thumbnail, reset);
    const QzScenes* book =
        Interfaces::ms_pContentController ? Interfaces::ms_pContentController->getScenes() : nullptr;
    if (object.hasDefaultId() || object.imageGroupIndex.atDefault() || !book) return;
    // An existing entry for the same id and group stays, since insert does not overwrite.
    WUX::bookState<GroupDesigns>().all.insert(
        {{object.getTargetId(), object.imageGroupIndex.getInt()}, {image, thumbnail}});
    for (const auto& scene : book->m_scenes) {
        // The id alone decides which object is found, and the image group is compared afterwards.
        // Each scene therefore contributes one object at most.
        QzObject* other = findObject(
            scene->m_layers, [&](const QzObject& o) { return o.getTargetId() == object.getTargetId(); });
        if (other && other != &object && other->imageGroupIndex.getInt() == object.imageGroupIndex.getInt())
            saveDesignToObject(*other, image, thumbnail, reset);
    }
}

// Works in both directions. An object that brings a design enters it in the table and all scenes
// are brought up to date; one without a design takes over what the table has for its id and group.
void CCreativeStructHelper::shareDesign(QzObject& object) {
    if (object.hasDefaultId() || object.imageGroupIndex.atDefault()) return;
    auto& all = WUX::bookState<GroupDesigns>().all;
    const std::pair owner(object.getTargetId(), object.imageGroupIndex.getInt());
    if (const std::string design = object.image.getStringSafely(0); isDesign(design)) {
        const std::string thumbnail = qzUtils::findReplace(design, ".png", "_TN.png");
        // Without a thumbnail file, the design serves as its own thumbnail.
        all.insert({owner, {design, CMService::lookForFile(thumbnail).empty() ? design : thumbnail}});
        for (const auto& scene : Interfaces::ms_pContentController->getScenes()->m_scenes)
            restoreDesigns(*scene);
    } else if (const auto found = all.find(owner); found != all.end()) {
        saveDesignToObject(object, found->second.image, found->second.thumbnail, false);
    }
}

// Objects whose first image is a design already are passed over, so a scene can be restored
// repeatedly. Unlike saveDesignToObject, this leaves the image index of the object alone.
void CCreativeStructHelper::restoreDesigns(QzScene& scene) {
    for (const auto& [owner, design] : WUX::bookState<GroupDesigns>().all) {
        const std::string& id = owner.first;
        QzObject* object =
            findObject(scene.m_layers, [&](const QzObject& o) { return o.getTargetId() == id; });
        if (object && object->imageGroupIndex.getInt() == owner.second &&
            addDesign(*object, design.image, design.thumbnail))
            skipDesignAtReset(*object);
    }
}

// For "hat.png" this tries "hat_Designed.png" first.
std::string lookForDesignedFile(const std::string& name) {
    const std::string designed = CMService::lookForFile(qzUtils::findReplace(name, ".png", "_Designed.png"));
    return designed.empty() ? CMService::lookForFile(name) : designed;
}

// "DesignerItem_m1_hats_12.png" splits into the model "m1", the category "hats" and the rest
// "_12.png". The first name is then "designerLastOrigImageNamehats_m1_12.png", followed by the
// same without "_12" and finally without "_m1".
std::vector<std::string> originalsOf(const std::string& design) {
    if (!design.starts_with("DesignerItem_")) return {};
    const size_t model = design.find('_') + 1, category = design.find('_', model) + 1,
                 object = design.find('_', category);  // whose id may have underscores, too
    // A failed search gives npos, and adding 1 turns that into 0, so a category of 0 means that
    // the second underscore is absent.
    if (category == 0 || object == design.npos) return {};
    const std::string ofCategory = "designerLastOrigImageName" + design.substr(category, object - category),
                      ofModel = ofCategory + "_" + design.substr(model, category - 1 - model);
    return {ofModel + design.substr(object), ofModel + ".png", ofCategory + ".png"};
}

namespace {
// What a child may have painted in the place of an image, and what belongs to it. Names that lead into other
// folders have nothing.
std::vector<std::string> filesOf(const std::string& image) {
    if (image.starts_with('/') || image.find("..") != image.npos || image.find(".png") == image.npos)
        return {};
    const std::vector<std::string> originals = originalsOf(image);
    if (originals.empty()) return {qzUtils::findReplace(image, ".png", "_Designed.png")};
    // Only the most specific original goes along, since the other names are shared between items.
    return {image, qzUtils::findReplace(image, ".png", "_mask.png"),
            qzUtils::findReplace(image, ".png", "_TN.png"), originals[0]};
}

// A source that does not exist counts as success, as most images were never painted on. False
// means that the folder could not be made or the copy failed.
bool copyIfThere(const std::string& from, const std::string& to) {
    return !CMService::checkFileExistence(from) ||
           (CMService::createDir(std::filesystem::path(to).parent_path(), true) &&
            CMService::copyFile(from, to, true));
}
}  // namespace

bool keepDesigns(const QzLayer& layer, const std::string& creation) {
    bool kept = true;
    layer.forEachObject([&](const QzObject& object) {
        // A file may lie in either folder; if it is in both, the one from the designs folder is
        // copied last. After the first failure nothing more is copied.
        for (const std::string& image : object.image.getStringList())
            for (const std::string& name : filesOf(image))
                for (const std::string& folder : {CMService::getDocumentsDir(), CMService::getDesignsDir()})
                    kept = kept && copyIfThere(folder + "/" + name, creation + "/" + name);
    });
    return kept;
}

void showDesign(const std::string& image, const std::string& creation) {
    bool shown = !creation.empty();
    for (const std::string& name : filesOf(image)) {
        const std::string file = CMService::getDesignsDir() + "/" + name;
        // Deleted in any case, so nothing of the creation shown before remains, even where the new
        // one has no such file. With an empty creation this is all that happens.
        CMService::deleteFile(file);
        shown = shown && copyIfThere(creation + "/" + name, file);
    }
}

void DesignerPriorities::updateDesignerPriorityQueue(bool isWorn, int categoryGroup) {
    std::vector<int>& groups = WUX::bookState<DesignerPriorities>().groups;
    // Erasing first keeps each group in the list once: with 3, 5, 7, wearing 5 gives 5, 3, 7, and
    // taking it off gives 3, 7.
    std::erase(groups, categoryGroup);
    if (isWorn) groups.insert(groups.begin(), categoryGroup);
}
