#pragma once

#include <string>

#include "QzScenes.h"

// Page control, menu and games stand in files of their own. Their layers are shown on many pages of the book,
// which share them: each exists once. Like all that a load-time pass adds they aren't saved with the book.
namespace CCreativeStructHelper {

// From page `start` on; earlier pages get only the stars dialog, and a page that has a layer called `guard`
// gets none. −1: only the first page. The source keeps no layers.
void mergeScenes(QzScenes& book, QzScene& source, int start, const std::string& guard = "");

void mergeTransistionInfo(QzScenes& book, const QzScenes& pageControl);
void addDebugMenuToMenuStructure(QzScenes& menu, QzScenes& debugMenu);
void addPagesLayerToMenuStructure(QzScenes& menu);  // empty, unless there is one

// A layer that content or code opens by its name.
QzLayer& addClosedLayer(QzScene& scene, const std::string& name);
// It asks a child that comes back to the book whether to begin anew.
void buildRestartLayer(QzScene& scene);

}  // namespace CCreativeStructHelper
