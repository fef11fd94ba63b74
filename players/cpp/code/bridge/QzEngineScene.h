#pragma once

#include "Scene.h"

class QzScene;

// Who turns the pages, as their scenes see it.
class PageTurner : public stage::Watched {
public:
    virtual ~PageTurner() = default;
    virtual void onSceneExit() = 0;    // the page turn is over: the page that was left is off the stage
    virtual void onSceneLoaded() = 0;  // one frame later: the new page is ready
};

// What a page is on the engine. Its layers stand in the main layer; the layer around that carries the place
// and the scale of the whole page.
class QzEngineScene : public stage::Scene {
public:
    static QzEngineScene* create(const QzScene* scene) { return stage::createPooled<QzEngineScene>(scene); }
    using Scene::init;
    bool init(const QzScene* scene);

    stage::Node* getMainLayer() const { return m_mainLayer; }
    void setBook(PageTurner* book) { m_book = book; }

    void onEntryFinished() override;

private:
    void applyAfterTransitionActions(float);

    stage::Node* m_mainLayer = nullptr;
    stage::Weak<PageTurner> m_book;
};
