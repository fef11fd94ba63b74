#pragma once

#include <deque>

#include "BookReader.h"
#include "CEngineIf.h"
#include "CPage.h"
#include "DynamicScenesMgr.h"
#include "IContentController.h"
#include "Scheduler.h"
#include "SingleCallPublisher.h"
#include "WebViewHelper.h"

// The book that is played: it owns the content, and knows and changes what of it is shown.
//
// A page turn goes on over several frames: `turnToScene` puts the new page on the stage, the engine tells
// when the transition is over, popups may have their say, then `initiateScene` starts the page.
class CBook : public IContentController, public PageTurner {
public:
    CBook(CEngineIf& engine, CActionsManager& actions, BehaviorManager& behaviors,
          QzFunctionsManager& functions)
        : m_engine(engine),
          m_actions(actions),
          m_behaviors(behaviors),
          m_dynamicScenesMgr(functions, engine) {}

    // False, and authors were told why, when it can't be played. Nothing of it is kept then.
    bool loadXml(const BookPaths& paths);
    void setDebugMode() { m_debugMode = true; }  // as if it asked for its debug menu itself
    // With its start scene, unless another one is wanted this time.
    bool start(float duration, int transition, int wanted = -1);
    void deleteBook();  // its pages must have left the stage

    // --- Where the book is
    QzScenes* getScenes() const override { return m_roots ? &m_roots->book : nullptr; }
    QzScene* getCurrentScene() const override { return m_page ? m_page->getScene() : nullptr; }
    int getSceneIndex() const override { return m_sceneIndex; }

    // --- Turning pages (TurningPages.cpp)
    void goTo(int scene, int transition, float duration, bool force) override;
    void goToNext() override;
    void goToPrevious() override;
    void startBook(int transition) override;
    bool loadScene(int scene, std::shared_ptr<const ContentFile> parsed = nullptr) override;
    bool getInTransition() const override { return m_turn != Turn::none; }
    bool getInSceneTransition() const override { return m_turn == Turn::building || m_turn == Turn::playing; }
    void onSceneExit() override;
    void onSceneLoaded() override;
    void initiateScene();  // once for each page, and not under the splash
    void setSceneLoadedCallback(std::function<void()> callback) { m_sceneLoaded = std::move(callback); }
    SingleCallPublisher& getSceneTransitionPublisher() { return m_sceneTransitionPublisher; }

    // --- Layers, objects and sounds (BookLayers.cpp)
    int loadLayer(const std::string& name, float x, float y, int z, bool populate,
                  bool intoNextScene) override;
    int loadLayer(QzLayer* layer, QzLayer* parent, float x, float y, int z, bool populate,
                  bool intoNextScene) override;
    void unloadLayer(const std::string& name) override;
    void unloadLayer(QzLayer* layer) override;
    bool checkIfLayerIsLoaded(const std::string& name) const override;
    bool checkIfLayerIsLoaded(const QzLayer* layer) const override;
    void loadObject(QzObject* object, int z) override;
    void unLoadObject(QzObject* object) override;
    void removeSprite(QzLayer* layer, QzObject* object) override;
    void startAutomaticActions() override;
    void stopSound(const soundItem& sound) override;
    void stopSounds() override;
    void stopSoundsOnLayer(QzLayer* layer) override;
    void stopRecord() override;
    void stopReadAlong() override;
    void hideReadAlong() override;
    void unhideReadAlong(bool unblock) override;
    void resetReadAlong(bool unblock) override;

    void pushHealthValues(float added, float removed) override {
        m_healthValues.emplace_back(added, removed);
    }
    std::pair<float, float> popHealthValues() override;

    // --- The window (PageSize.cpp)
    bool isConfigureResolution() const override;
    void configureDesignResolution() override;

    // --- For authors
    void downloadServerOptions(const std::string& server) override;
    void generateReports(bool erase) override;
    void showSceneMemoryDebug(int scene) override;
    void showContentMemoryDebug() override { m_engine.showTotalMemDebug(getScenes()); }

    IGraphicInteface* getGraphicsInterface() const override { return &m_engine; }
    IGraphicsInfoInterface* getGraphicsInfoInterface() const override { return &m_engine; }

private:
    // In the order in which they follow each other. Another turn may begin in all of them but `building`.
    enum class Turn {
        none,
        building,  // the page that is left says goodbye, the next one gets its nodes
        playing,   // the transition
        waiting    // for popups, or the end of the splash
    };

    bool turnToScene(int index, int transition, float duration, bool force);
    bool openPage(int index, int transition, float duration);
    void endTurn();
    void leavePage(QzScene& next);
    void cleanPreviousScene(QzScene& scene);
    std::unique_ptr<CPage> initNewScene(QzScene& scene);
    bool switchScenes(int transition, float duration);
    void enableLayersTouch();
    void updateAdsInScene() const;
    void showBannerOfNewLanguage();
    int startIndex() const;  // of its first page, unless authors want another
    void layerIsShown(QzLayer& layer, bool startActions);

    CEngineIf& m_engine;
    CActionsManager& m_actions;
    BehaviorManager& m_behaviors;
    std::unique_ptr<BookRoots> m_roots;
    DynamicScenesMgr m_dynamicScenesMgr;
    WebViewListener m_webViewListener;
    std::unique_ptr<CPage> m_page;
    int m_sceneIndex = -1;
    bool m_debugMode = false;
    bool m_bStartPrepared = false;  // the read-along pass has run
    Turn m_turn = Turn::none;
    bool m_serverOptionsLoaded = false;
    stage::Timer m_touchTimer;
    SingleCallPublisher m_sceneTransitionPublisher;
    std::function<void()> m_sceneLoaded;
    stage::Weak<stage::Node> m_blocker;
    std::deque<std::pair<float, float>> m_healthValues;
};
