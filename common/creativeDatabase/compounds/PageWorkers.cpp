#include "PageWorkers.h"

#include <map>
#include <vector>

#include "QzScenes.h"

namespace PageWorkers {

namespace {
std::vector<SceneWorker> sceneWorkers;
std::map<std::string, void (*)(QzLayer&)> layerWorkers;
}  // namespace

void add(SceneWorker worker) { sceneWorkers.push_back(worker); }

void finishScene(QzScenes& book, QzScene& scene) {
    for (const SceneWorker worker : sceneWorkers) worker(book, scene);
}

void finishScenes(QzScenes& book) {
    for (const auto& scene : book.m_scenes)
        if (scene->m_importFile.empty() || scene->m_bImported) finishScene(book, *scene);
}

void addForLayer(const std::string& name, void (*fill)(QzLayer&)) { layerWorkers[name] = fill; }

void fillLayer(QzLayer& layer) {
    if (const auto worker = layerWorkers.find(layer.name.getString()); worker != layerWorkers.end())
        worker->second(layer);
}

}  // namespace PageWorkers
