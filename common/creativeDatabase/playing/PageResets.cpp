#include "PageResets.h"

#include "ForEachLayer.h"

namespace {
void takeEnding(std::vector<soundItem>& playing, std::vector<soundItem>& ending) {
    std::erase_if(playing, [&](const soundItem& sound) {
        if (sound.stopDuringTransition) ending.push_back(sound);
        return sound.stopDuringTransition;
    });
}

void takeEnding(const OwnedRecords<QzObject>& objects, std::vector<soundItem>& ending) {
    for (const auto& object : objects) {
        takeEnding(object->m_playingSounds, ending);
        takeEnding(object->m_children, ending);
    }
}
}  // namespace

namespace CCreativeStructHelper {

void initOnNewPage(const InLayers& layers) {
    forEachLayer(layers, [](QzLayer& layer) {
        layer.m_tag = -1;
        for (const auto& object : layer.m_childObjects) object->initOnNewPage();
    });
}

void clearObjects(QzLayer& layer) {
    layer.forEachObject([](QzObject& object) {
        object.reset();
        object.activeImageIndex.startOver();
    });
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

std::vector<soundItem> getValidSoundIdsForLayer(QzLayer& layer) {
    std::vector<soundItem> sounds;
    takeEnding(layer.m_childObjects, sounds);
    takeEnding(layer.m_soundsOfRemoved, sounds);
    layer.m_soundsOfRemoved.clear();
    return sounds;
}

}  // namespace CCreativeStructHelper
