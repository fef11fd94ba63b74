#pragma once

#include "EarlyVariables.h"
#include "IPage.h"
#include "QzScenes.h"

class BehaviorManager;
class CActionsManager;
class IGraphicInteface;

namespace stage {
class Node;
}

// A scene of the book, made live: its layers and their objects get engine nodes, then what starts by itself
// starts. Each visit to a scene is a new page.
class CPage : public IPage {
public:
    CPage(IGraphicInteface& engine, CActionsManager& actions, const BehaviorManager& behaviors,
          QzScenes& book, QzScene& scene)
        : m_engine(engine), m_actions(actions), m_behaviors(behaviors), m_scenes(&book), m_scene(&scene) {}

    QzScene* getScene() const override { return m_scene.get(); }
    QzScenes* getScenes() const override { return m_scenes.get(); }
    bool isStarting() const override { return m_isStarting; }

    // Books that save memory fill their large menus only when the page before is gone.
    void populatePage(bool isPrePageTransition);
    // Puts a layer, and those on top of it that are shown from the start, on the page. False when it can't be
    // shown. z −1 is its own place.
    bool showLayer(QzLayer& layer, stage::Node* parent, int z, bool inNextScene);

    void startAutomaticActionsOnAllLayers();  // once, with the music
    void startAutomaticActions(QzLayer& layer);
    void startAutomaticActionsOnSingleObject(QzObject& object, QzLayer& layer);

private:
    void populateLayers(const Layers& layers, stage::Node* parent, bool inNextScene);
    bool newLayer(QzLayer& layer, stage::Node* parent, int z, bool inNextScene);
    void populate(QzLayer& layer, bool inNextScene);
    void populateLayerSprites(QzLayer& layer, bool inNextScene);
    void startAutomaticActionsOnAllLayers(const Layers& layers);
    void playBackgroundMusic();

    IGraphicInteface& m_engine;
    CActionsManager& m_actions;
    const BehaviorManager& m_behaviors;
    const stage::Weak<QzScenes> m_scenes;
    const stage::Weak<QzScene> m_scene;
    std::vector<stage::Weak<QzLayer>> m_waitingLayers;
    EarlyVariables m_earlyVariables{m_engine, m_actions};
    int m_musicBefore = 0;  // the audio engine's id, before there were layers
    bool m_bAutomaticActionsStarted = false;
    bool m_isStarting = false;
};
