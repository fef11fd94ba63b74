#pragma once

#include <string>

#include "CurrentPage.h"
#include "QzScenes.h"

// Where to look: through the layers of a scene, or any list of them. Nothing is found in a null scene. A
// layer comes before those on top of it, and these before the next one; names are compared exactly.
class InLayers {
public:
    InLayers(const Layers& layers) : m_layers(layers) {}
    InLayers(const QzScene* scene) : m_layers(scene ? scene->m_layers : none) {}
    operator const Layers&() const { return m_layers; }

private:
    static const Layers none;
    const Layers& m_layers;
};

namespace CCreativeStructHelper {

// --- Scenes; −1 and null when there is none
QzScene* getScene(const QzScenes* book, int index);
QzScene* getScene(const QzScenes* book, const std::string& name);
int getSceneIndex(const QzScenes* book, const QzScene* scene);
int findSceneByName(const QzScenes* book, const std::string& name);
std::string getCurrentSceneNameSafe();                     // "UNKNOWN" while no page is open
std::string getFlurrySceneName(const QzScene* scene);      // for statistics
bool isPageInPagesFilter(const QzScene& scene, int page);  // whether its pages menu offers the page

// --- Layers, or null. An engine tag is −1 while the layer isn't on screen.
QzLayer* getLayer(const InLayers& layers, const std::string& name);
QzLayer* getLayer(const InLayers& layers, int tag);
QzLayer* getParentLayer(const InLayers& layers, const QzLayer* layer);  // null for one of the scene's own
Layers& getLayerVector(QzScene& scene, const QzLayer* layer);  // the list that holds it, or the scene's
// Levels above the layer: 1 is itself, 2 the layer that holds it, and so on to the outermost one.
QzLayer* getLayerToApplyAction(const InLayers& layers, QzLayer* layer, int levels);
QzLayer* getLayerOfObject(const InLayers& layers, const QzObject* object);
QzLayer* getLayerOfObject(const InLayers& layers, int tag);
bool layerUsesPhysics(const QzLayer& layer);
// Tells authors that an action finds no layer of this name. "" and "0" are variables that don't name one yet.
void reportMissingLayer(const std::string& action, const std::string& name, const QzScene& page);

}  // namespace CCreativeStructHelper
