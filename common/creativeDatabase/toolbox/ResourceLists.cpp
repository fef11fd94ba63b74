/*
 * Collects the files that a book, a scene, a layer or an object needs. Each level adds its own
 * files and hands the same FileList down to the next, from the book through scenes and layers to
 * objects, their action groups and their children. A caller can enter at the level it needs.
 */
#include "ResourceLists.h"

#include <strings.h>

#include <algorithm>

namespace {

// Objects that show their images as they stand. Other types list what they use themselves.
constexpr int typesWithImages[]{
    valueOf(CObjectsTypeEnumData, "regularSprite"),
    valueOf(CObjectsTypeEnumData, "particles"),
    valueOf(CObjectsTypeEnumData, "worldSprite"),
    valueOf(CObjectsTypeEnumData, "distanceJointSprite"),
    valueOf(CObjectsTypeEnumData, "revoluteJointSprite"),
    valueOf(CObjectsTypeEnumData, "compoundShrinkAndGrow"),
    valueOf(CObjectsTypeEnumData, "compoundSnapBack"),
    valueOf(CObjectsTypeEnumData, "compoundJiggle"),
    valueOf(CObjectsTypeEnumData, "recordable"),
    valueOf(CObjectsTypeEnumData, "renderTexture"),
    valueOf(CObjectsTypeEnumData, "progress"),
    valueOf(CObjectsTypeEnumData, "variant"),
    valueOf(CObjectsTypeEnumData, "tossableObject"),
    valueOf(CObjectsTypeEnumData, "colorObject"),
    valueOf(CObjectsTypeEnumData, "target"),
    valueOf(CObjectsTypeEnumData, "designableObject"),
};

void addImages(const QzObject& object, FileList& files) {
    const CMultipleItem& images = object.image;
    for (size_t i = 0; i < images.getStringListSize(); ++i) {
        // The author can mark an image as not being a file, in upper or lower case: "No" and "no"
        // both skip it, along with its lock image.
        if (strcasecmp(images.getAttribute(i, "isResource").c_str(), "no") == 0) continue;
        // The lock image follows only if add answers true for the image itself.
        if (files.add(images.getStringSafely(i))) files.addAgain(images.getAttributeLockImage(i));
    }
    object.thumbnails.AddResourcesToList(files);
}

}  // namespace

namespace CCreativeStructHelper {

void processQzScenesIntoResourceList(const QzScenes& book, FileList& files, bool withScenes) {
    book.AddResourcesToList(files);
    // Without the scenes, only what the book itself lists is collected, so that scenes can be
    // processed one by one.
    if (withScenes)
        for (const auto& scene : book.m_scenes) processQzSceneIntoResourceList(*scene, files);
}

void processQzSceneIntoResourceList(const QzScene& scene, FileList& files) {
    scene.AddResourcesToList(files);
    processQzLayerIntoResourceList(scene.m_layers, files);
}

void processQzLayerIntoResourceList(const Layers& layers, FileList& files) {
    // Returning false keeps the search going, so it serves as a walk over the layers, including
    // those on top of others.
    findLayer(layers, [&](const QzLayer& layer) {
        processQzLayerIntoResourceList(layer, files);
        return false;
    });
}

// Covers this layer alone; its sub-layers are reached through the overload that takes Layers.
void processQzLayerIntoResourceList(const QzLayer& layer, FileList& files) {
    layer.AddResourcesToList(files);
    for (const auto& object : layer.m_childObjects) processQzObjectIntoResourceList(*object, files);
}

void processQzObjectIntoResourceList(const QzObject& object, FileList& files) {
    const int type = object.type.getEnum();
    // A type missing from the table gets neither its images nor its thumbnails listed here, so a
    // new type that shows plain images belongs there.
    if (std::ranges::find(typesWithImages, type) != std::end(typesWithImages)) addImages(object, files);
    // Comes on top of the images, as particles are in the table too. An object of this type may
    // have no particle record.
    if (type == valueOf(CObjectsTypeEnumData, "particles") && object.m_pParticles)
        object.m_pParticles->AddResourcesToList(files);
    object.file.AddResourcesToList(files);
    for (const auto& group : object.m_actionGroups) group->addFiles(object, files);
    object.AddResourcesToList(files);
    // Children go through the same steps, to any depth.
    for (const auto& child : object.m_children) processQzObjectIntoResourceList(*child, files);
}

}  // namespace CCreativeStructHelper
