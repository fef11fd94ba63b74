#pragma once

#include "QzScenes.h"

// The files that a book names, in order of first use: what reports measure, and what nothing else uses can
// go. `QzActionsGroup::addFiles` tells those of a single group.
namespace CCreativeStructHelper {

void processQzScenesIntoResourceList(const QzScenes& book, FileList& files, bool withScenes);
void processQzSceneIntoResourceList(const QzScene& scene, FileList& files);
void processQzLayerIntoResourceList(const Layers& layers, FileList& files);
void processQzLayerIntoResourceList(const QzLayer& layer, FileList& files);     // without those on top of it
void processQzObjectIntoResourceList(const QzObject& object, FileList& files);  // with its children

// The pictures of the sheets, particles and fonts among the files.
void addPicturesOfLists(FileList& files);

// Whether objects of this type also show frames of sheets, not only whole pictures.
bool showsFrames(int type);

// What the book uses only as far as it is there, of the files that `all` doesn't name yet: what lies beside the
// pictures of objects that can be designed, mails in its language, and the pictures and sounds of the languages
// menu. They go into both lists.
void appendOptionalResources(const QzScenes& book, FileList& all, FileList& optional);

}  // namespace CCreativeStructHelper
