/*
 * Puts layers and their objects back to a starting state and collects the sounds that must end
 * with a page. Functions that take InLayers also reach the layers on top; those that take one
 * QzLayer stay with its own objects.
 */
#include "PageResets.h"

#include "ForEachLayer.h"

namespace CCreativeStructHelper {

void initOnNewPage(const InLayers& layers) {
    forEachLayer(layers, [](QzLayer& layer) {
        layer.m_tag = -1;
        for (const auto& object : layer.m_childObjects) object->initOnNewPage();
    });
}

void clearObjects(QzLayer& layer) {
    for (const auto& object : layer.m_childObjects) {
        object->reset();
        object->activeImageIndex.startOver();
    }
}

void clearActionGroupsRunningFlag(QzLayer& layer) {
    for (const auto& object : layer.m_childObjects) object->clearActionGroupsRunningFlag();
}

std::vector<soundItem> getValidSoundIds(const InLayers& layers) {
    std::vector<soundItem> sounds;
    forEachLayer(layers, [&](QzLayer& layer) {
        const auto ofLayer = getValidSoundIdsForLayer(layer);
        sounds.insert(sounds.end(), ofLayer.begin(), ofLayer.end());
    });
    return sounds;
}

// Not a plain getter: the sounds move out of the objects into the result, so a second call doesn't
// return them again and the caller has to stop them.
std::vector<soundItem> getValidSoundIdsForLayer(QzLayer& layer) {
    std::vector<soundItem> sounds;
    for (const auto& object : layer.m_childObjects)
        std::erase_if(object->m_playingSounds, [&](const soundItem& sound) {
            // Copied before the erase drops it; sounds that outlast the transition stay with their
            // object.
            if (sound.stopDuringTransition) sounds.push_back(sound);
            return sound.stopDuringTransition;
        });
    return sounds;
}

}  // namespace CCreativeStructHelper
