/*
 * Keeps the functions that features register and calls them later: run calls those of one pass in
 * the order they were added, fillLayer the one stored under the layer's name.
 */
#include "PageWorkers.h"

#include <map>
#include <vector>

#include "QzScenes.h"

namespace PageWorkers {

namespace {
std::vector<std::pair<Pass, SceneWorker>> sceneWorkers;
std::map<std::string, void (*)(QzLayer&)> layerWorkers;
}  // namespace

void add(SceneWorker worker, Pass pass) { sceneWorkers.emplace_back(pass, worker); }

void run(Pass pass, QzScenes& book, QzScene& scene) {
    if (!scene.m_importFile.empty() && !scene.m_bImported) return;
    for (const auto& [its, worker] : sceneWorkers)
        if (its == pass) worker(book, scene);
}

// A second function for the same name replaces the first.
void addForLayer(const std::string& name, void (*fill)(QzLayer&)) { layerWorkers[name] = fill; }

void fillLayer(QzLayer& layer) {
    if (const auto worker = layerWorkers.find(layer.name.getString()); worker != layerWorkers.end())
        worker->second(layer);
}

}  // namespace PageWorkers
