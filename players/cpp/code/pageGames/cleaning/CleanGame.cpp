/*
 * Expands the two object types of the cleaning game into groups of actions. A dirt object gets
 * notifications that change its picture; a tool gets the dirt it can clean, and groups that play
 * its sound, follow the finger and call CQZCleanMgr. When the touch ends, the tool posts a
 * notification that sends it home.
 */
#include "CleanGame.h"

#include "ActionInfo.h"
#include "CCompundsFactory.h"
#include "CQZCleanMgr.h"
#include "FindObjects.h"
#include "GroupBuilder.h"
#include "NewActions.h"
#include "Ranges.h"
#include "qzLog.h"

namespace {

constexpr const char* toolDismissed = "CleanToolDismissed";

void CQZCompoundDirt(QzObjectStructDirt& dirt, const CompoundPlace&) {
    if (dirt.effectType.getEnum() == -1) {
        dirt.type.setEnum(-1);
        return qzPrint("CQZCompoundDirt::expand type is not defined, removing object !");
    }
    if (dirt.effectType.getEnum() != valueOf(CEffectTypeEnumData, "replaceSprite")) return;

    static unsigned count = 0;  // keeps the names apart, whichever pages share the layer
    const std::string name = "dirt_" + std::to_string(count++);
    dirt.replaceSpriteNotification = name + "_replace_sprite_notification";
    dirt.replaceToLastSpriteNotification = name + "_replace_to_last_sprite_notification";
    // These answer the two notifications that CQZCleanMgr posts. The second goes straight to the
    // last picture, index 3 of 4 images, however many were shown before.
    notificationGroup(dirt, dirt.replaceSpriteNotification).then(nextImage());
    notificationGroup(dirt, dirt.replaceToLastSpriteNotification)
        .then(showImage(int(dirt.image.getStringListSize()) - 1));
}

// An id that games leave out ends its group. One that is missing drops its group, and those behind it.
void findDirtGroups(QzObjectStructCleanObject& tool, const QzScene& scene) {
    for (const std::string& entry : tool.groupOfObjectsIdList.getStringList()) {
        std::vector<stage::Weak<QzObjectStructDirt>> group;
        for (const std::string& id : qzUtils::getVectorFromRange(entry)) {
            std::string missing;
            const auto found = CCreativeStructHelper::getObjectsByQzId({id}, &scene, nullptr, &missing);
            if (!missing.empty()) return;
            if (found.empty()) break;
            auto* dirt = dynamic_cast<QzObjectStructDirt*>(found[0]);
            if (dirt && dirt->effectType.getEnum() != -1)
                group.emplace_back(dirt);
            else
                qzLog(6, "QZ", "The clean tool %s leaves out %s: it is no dirtObject with a qzEffectType",
                      tool.id.getString().c_str(), id.c_str());
        }
        // Even an empty group is added, so a group has the same number as its entry in the list.
        // That number ends the "dirtGroupClean_" notification.
        tool.dirtGroups.push_back(std::move(group));
    }
}

GroupBuilder::Action withTool(void (*step)(const QzObjectStructCleanObject&)) {
    return call([step](ActionInfo& info) {
        if (const auto* tool = dynamic_cast<const QzObjectStructCleanObject*>(info.pQzObject.get()))
            step(*tool);
    });
}

void CQZCompoundCleanTool(QzObjectStructCleanObject& tool, const CompoundPlace& place) {
    findDirtGroups(tool, place.scene);
    group(tool, "onTouchesBegan").then(playSound(tool.cleaningSound.getString(), 999));
    group(tool, "onTouchesEnded").then(notify(toolDismissed), stopSound());
    // The move comes first because CQZCleanMgr works from the position the tool has then.
    group(tool, "onTouchesMoved").then(moveToTouch()).then(withTool(CQZCleanMgr::onTouchMoved));
    // The extra call after the way home looks for dirt at the new position. It clears toolInside
    // on dirt the tool no longer covers, so the next visit counts as a new crossing.
    notificationGroup(tool, toolDismissed)
        .then(action<QzActionStructEaseDuration>("moveToBase"), turnHome(tool, 0))
        .then(withTool(CQZCleanMgr::onTouchMoved));  // to leave the last dirt
    group(tool, "automatic").then(withTool(CQZCleanMgr::initData));
}

}  // namespace

void registerCleanGame() {
    CCompundsFactory::instance().add("dirtObject", CQZCompoundDirt);
    CCompundsFactory::instance().add("cleanToolObject", CQZCompoundCleanTool);
}
