/*
 * Decides what objects keep of a visit when a page begins or its layers leave the screen: the
 * image shown, the first look and the sounds. Two lists in the state of the book refer to objects
 * weakly, so entries whose object is gone must be tolerated. Kept images have to be written back
 * before the objects are reset, because the reset sends each image index to its start.
 */
#include "PageResets.h"

#include <algorithm>

#include "FeatureState.h"
#include "ForEachLayer.h"
#include "IImageReplacer.h"

namespace {
void takeEnding(std::vector<soundItem>& playing, std::vector<soundItem>& ending) {
    // The predicate copies a sound before it is erased, so each ending sound moves over exactly
    // once and in order.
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

struct KeptImages : WUX::FeatureState {
    std::vector<stage::Weak<QzObject>> objects;
};

struct FirstLooks : WUX::FeatureState {
    std::vector<std::pair<stage::Weak<QzObject>, CCreativeStructHelper::FirstLook>> all;
};

// As if content named them.
void keepImages() {
    const auto* kept = WUX::findState<KeptImages>();
    if (!kept) return;
    for (const auto& object : kept->objects) {
        // An object that is gone counts as none, which must stay negative: the check below is what
        // guards the access to the object.
        const int shown = object ? object->activeImageIndex.getInt() : IImageReplacer::none;
        std::string error;
        if (shown >= 0)
            object->activeImageIndex.parseAttributeValue(*object->recordClass().find("qzActiveImageIndex"),
                                                         std::to_string(shown), error);
    }
}
}  // namespace

namespace CCreativeStructHelper {

void keepImage(QzObject& object) {
    auto& kept = WUX::bookState<KeptImages>().objects;
    // An index that an expression computes is not pinned to a number, and an object is listed once
    // at most.
    if (object.activeImageIndex.isExpression() ||
        std::ranges::count(kept, &object, &stage::Weak<QzObject>::get))
        return;
    kept.emplace_back(&object);
}

FirstLook firstLook(const QzObject& object) {
    if (const auto* kept = WUX::findState<FirstLooks>())
        for (const auto& [owner, look] : kept->all)
            if (owner.get() == &object) return look;
    // A copy is started over, so the object itself goes on showing its image.
    CActiveImageIndex first = object.activeImageIndex;
    first.startOver();
    return {first.getInt(), object.visible.getBool()};
}

void keepFirstLook(QzObject& object) {
    auto& kept = WUX::bookState<FirstLooks>().all;
    // This must come before the erasing: an earlier entry is found here and put back unchanged, so
    // a second call cannot replace the first look by a later one.
    const FirstLook look = firstLook(object);
    std::erase_if(kept, [&](const auto& each) { return !each.first || each.first.get() == &object; });
    kept.emplace_back(&object, look);
}

void initOnNewPage(const InLayers& layers) {
    keepImages();
    forEachLayer(layers, [](QzLayer& layer) {
        layer.m_tag = -1;
        for (const auto& object : layer.m_childObjects) object->initOnNewPage();
    });
}

void clearObjects(QzLayer& layer) {
    keepImages();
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
    // Sounds of removed objects that do not end with the page are dropped here without being
    // reported.
    layer.m_soundsOfRemoved.clear();
    return sounds;
}

}  // namespace CCreativeStructHelper
