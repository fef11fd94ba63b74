#pragma once

#include <string>

class QzLayer;
class QzScene;
class QzScenes;

// What features write into pages beside the expanders of compound objects. Each is one function, named in the
// `register…` function of its folder.
namespace PageWorkers {

// Called once for each scene, after its compounds were expanded and before its layers are numbered; also in a
// book that refuses the other passes.
using SceneWorker = void (*)(QzScenes&, QzScene&);
void add(SceneWorker worker);
void finishScene(QzScenes& book, QzScene& scene);
void finishScenes(QzScenes& book);  // but those that are read later

// Called whenever a layer of this name is loaded by content or code, before it is shown.
void addForLayer(const std::string& name, void (*fill)(QzLayer&));
void fillLayer(QzLayer& layer);

}  // namespace PageWorkers
