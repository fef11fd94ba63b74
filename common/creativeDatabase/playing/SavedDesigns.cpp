#include "SavedDesigns.h"

#include <map>

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "IImageReplacer.h"
#include "Texts.h"

namespace {
using Interfaces = CQZActionsInterfaces;

struct GroupDesigns : WUX::FeatureState {
    struct Design {
        std::string image, thumbnail;
    };
    std::map<std::pair<std::string, int>, Design> all;  // by the id and the image group of their objects
};

// As if content said so; records know no keys any more once they are read.
void write(CStrMemberContainer& record, const char* key, int number) {
    std::string error;
    if (const MemberRow* row = record.recordClass().find(key))
        row->value->parseAttribute(row->in(record), *row, std::to_string(number), error);
}

// A reset goes on showing the original first image, which now stands behind the design.
void skipDesignAtReset(QzObject& object) {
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
    if (object.image.getStringSafely(0).find("DesignerItem_") != std::string::npos) return false;
    object.image.addStringToStart(image);
    object.thumbnails.addStringToStart(thumbnail);
    return true;
}
}  // namespace

void CCreativeStructHelper::saveDesignToObject(QzObject& object, const std::string& image,
                                               const std::string& thumbnail, bool reset) {
    if (!addDesign(object, image, thumbnail) && !reset) return;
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
    WUX::bookState<GroupDesigns>().all.insert(
        {{object.getTargetId(), object.imageGroupIndex.getInt()}, {image, thumbnail}});
    for (const auto& scene : book->m_scenes) {
        QzObject* other = findObject(
            scene->m_layers, [&](const QzObject& o) { return o.getTargetId() == object.getTargetId(); });
        if (other && other != &object && other->imageGroupIndex.getInt() == object.imageGroupIndex.getInt())
            saveDesignToObject(*other, image, thumbnail, reset);
    }
}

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

std::string lookForDesignedFile(const std::string& name) {
    const std::string designed =
        WUX::CMService::lookForFile(qzUtils::findReplace(name, ".png", "_Designed.png"));
    return designed.empty() ? WUX::CMService::lookForFile(name) : designed;
}

void DesignerPriorities::updateDesignerPriorityQueue(bool isWorn, int categoryGroup) {
    std::vector<int>& groups = WUX::bookState<DesignerPriorities>().groups;
    std::erase(groups, categoryGroup);
    if (isWorn) groups.insert(groups.begin(), categoryGroup);
}
