/*
 * Prepares read-along layers for the chosen reading mode by adding actions to their objects. The
 * first object sends the notification that begins the reading, on touch in "readMyself" and
 * otherwise by itself.
 */
#include "CXmlAdjustments.h"

#include "GroupBuilder.h"
#include "NewActions.h"
#include "QzScenes.h"
#include "ReadAlongSounds.h"

namespace {
constexpr const char* beginReading = "2001";

void adjust(const Layers& layers, int mode) {
    const bool turnsPages = mode == valueOf(CActionTypeEnumData, "readAuto");
    const bool waits = mode == valueOf(CActionTypeEnumData, "readMyself");
    for (const auto& layer : layers) {
        const auto& objects = layer->m_childObjects;
        // The first and last object are used below, so an empty layer must not get that far.
        if (objects.empty() || !CCreativeStructHelper::isReadAlongLayer(*layer)) continue;
        (waits ? group(*objects[0], "onTouchesBegan") : group(*objects[0], "automatic"))
            .then(notify(beginReading));
        if (!turnsPages) continue;
        // The page turn joins the last group of the last object; without a group there, none is
        // added.
        if (const auto& groups = objects.back()->m_actionGroups; !groups.empty())
            GroupBuilder(*groups.back()).then(action("nextScene"));
        adjust(layer->m_subLayers, mode);
    }
}
}  // namespace

void CXmlAdjustments::adjustReadAlongMode(QzScenes& book, int mode) {
    for (const auto& scene : book.m_scenes) adjust(scene->m_layers, mode);
}
