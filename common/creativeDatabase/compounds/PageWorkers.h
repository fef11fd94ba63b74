#pragma once

#include <string>

class QzLayer;
class QzScene;
class QzScenes;

// What features write into pages beside the expanders of compound objects. Each is one function, named in the
// `register…` function of its folder.
namespace PageWorkers {

// A worker is called once for each scene, also in a book that refuses the other passes. It meets a layer that
// pages share on each of them, and skips what it built there before.
enum class Pass {
    loading,    // the scene's compounds have been expanded
    measuring,  // and the window has the book's design size
};
using SceneWorker = void (*)(QzScenes&, QzScene&);
void add(SceneWorker worker, Pass pass = Pass::loading);
void run(Pass pass, QzScenes& book, QzScene& scene);  // nothing for a scene that is still to be read

// Called whenever a layer of this name is loaded by content or code, before it is shown.
void addForLayer(const std::string& name, void (*fill)(QzLayer&));
void fillLayer(QzLayer& layer);

}  // namespace PageWorkers
