#pragma once

#include "FindLayers.h"

// What a page remembers of a visit, and how it is forgotten.
namespace CCreativeStructHelper {

void initOnNewPage(const InLayers& layers);  // before a page is shown
void clearObjects(QzLayer& layer);           // as the layer leaves the screen; the objects stay
void clearActionGroupsRunningFlag(QzLayer& layer);

// Each visit begins with the images that content names. This object goes on with the one that it shows.
void keepImage(QzObject& object);

// How the book's own page begins with an object. It is kept before a creation changes that.
struct FirstLook {
    int image;
    bool isVisible;
};
FirstLook firstLook(const QzObject& object);
void keepFirstLook(QzObject& object);

// The sounds that end with the page. The objects forget these, and keep the others.
std::vector<soundItem> getValidSoundIds(const InLayers& layers);
std::vector<soundItem> getValidSoundIdsForLayer(QzLayer& layer);  // without the layers on top of it

}  // namespace CCreativeStructHelper
