/*
 * Fits read-along layers to a reading mode by adding action groups and steps to their objects.
 * Each scene takes two passes: one removes what an earlier choice added, then one writes what the
 * new mode needs. Additions are recognised by two marks, a group's name and a step's generated
 * flag, so anything added has to carry one of them.
 */
#include "CXmlAdjustments.h"

#include "ForEachLayer.h"
#include "GroupBuilder.h"
#include "NewActions.h"
#include "QzScenes.h"
#include "ReadAlongSounds.h"

namespace {
constexpr const char* beginReading = "2001";
// Groups that a choice adds have this name; a page turn that it adds is the only generated sequence group.
constexpr const char* ofChoice = "of the reading mode";

void takeBackLastChoice(QzLayer& layer) {
    for (const auto& object : layer.m_childObjects) {
        std::erase_if(object->m_actionGroups,
                      [](const auto& added) { return added->name.getString() == ofChoice; });
        // The page turn may sit in a group of the book's own, so only the step goes and the group
        // stays.
        for (const auto& kept : object->m_actionGroups)
            std::erase_if(kept->sequences, [](const auto& step) { return step->isGenerated(); });
    }
}

void adjust(const Layers& layers, int mode) {
    const bool turnsPages = mode == valueOf(CActionTypeEnumData, "readAuto");
    const bool waits = mode == valueOf(CActionTypeEnumData, "readMyself");
    for (const auto& layer : layers) {
        const auto& objects = layer->m_childObjects;
        if (objects.empty() || !CCreativeStructHelper::isReadAlongLayer(*layer)) continue;
        (waits ? group(*objects[0], "onTouchesBegan") : group(*objects[0], "automatic"))
            .named(ofChoice)
            .then(notify(beginReading));
        if (!turnsPages) continue;
        if (const auto& groups = objects.back()->m_actionGroups; !groups.empty())
            GroupBuilder(*groups.back()).then(action("nextScene")).get().sequences.back()->setGenerated(true);
        adjust(layer->m_subLayers, mode);
    }
}
}  // namespace

void CXmlAdjustments::adjustReadAlongMode(QzScenes& book, int mode) {
    for (const auto& scene : book.m_scenes) {
        // Without this pass, going from readAuto to readMyself would leave the automatic start in
        // place beside the new one on touch.
        forEachLayer(scene.get(), [](QzLayer& layer) {
            if (CCreativeStructHelper::isReadAlongLayer(layer)) takeBackLastChoice(layer);
        });
        adjust(scene->m_layers, mode);
    }
}
