#pragma once

#include "GroupPlayer.h"
#include "IGraphicInteface.h"
#include "IGraphicsInfoInterface.h"
#include "IParticlesSystemProvider.h"
#include "ITouchPointProvider.h"
#include "ImageGroups.h"
#include "PageWorld.h"
#include "QzEngineScene.h"

// The bridge from the model to the engine: through it the player makes engine nodes of records, plays their
// actions and turns pages. One serves a book from its start to its end.
//
// A page turn: `newPageScene`, `createNextScene`, a `newLayer` for each layer and a `newSprite` for each of
// its objects, then `switchScenes`. Only the first page is put on the stage by whoever starts the book.
class CEngineIf : public IGraphicInteface,
                  public ITouchPointProvider,
                  public ImageGroups,
                  public IGraphicsInfoInterface,
                  public IParticlesSystemProvider {
public:
    void setTouchObserver(IEventObserver* observer);  // hears of touches, and when a group has ended
    void registerActionInjector(IActionInjector* injector) { m_player.setInjector(injector); }

    // --- Scenes
    void setPageInterface(IPage* page) override;
    void newPageScene() override;                   // the touch and the images of pages are those kept here
    void createNextScene(QzScene* scene) override;  // unless one waits already
    // 1 = there is no page yet to turn. An unknown transition is a fade.
    int switchScenes(int transition, float duration) override;
    void activateNextScene() override;
    QzEngineScene* getActiveScene() const override { return m_activeScene.get(); }
    QzEngineScene* getNextScene() const override { return m_nextScene.get(); }
    stage::Node* getMainLayer() const override;
    void clean() override;
    void stopAllActions() override;

    // --- Layers
    int newLayer(QzLayer* layer, stage::Node* parent, int z, bool intoNextScene) override;
    int newExternalGameLayer(QzExternalLayer* layer, bool intoNextScene) override;
    stage::Node* getLayerByTag(int tag, bool inNextScene) const override;

    // --- Objects
    int newSprite(QzLayer* layer, QzObject* object, int z, bool intoNextScene) override;
    void removeSprite(QzLayer* layer, QzObject* object) override;
    stage::Node* buildEngineSpriteFromQZObject(QzLayer* layer, QzObject* object, bool useWindow) override;
    stage::Node* getAllSpritesFromObject(QzObject* object) override;
    stage::Node* createRenderTextureFromNode(stage::Node* node, stage::Size size) override;
    stage::Node* maskedSpriteWithSpriteWithRelTouch(stage::Node* sprite, stage::Node* mask,
                                                    stage::Point point) override;
    stage::Node* produceParticleSystem(const QzObject* object, const std::string& file, bool scaled) override;

    // --- Actions
    void playActionGroup(QzLayer* layer, QzObject* object, QzActionsGroup* group, float delay,
                         bool fromPreviousStart, stage::Action* extra) override;
    void playAction(QzLayer* layer, QzObject* object, QzActionStructBase* action) override;

    // --- Sounds
    void stopSound(const soundItem& sound) override;
    void stopSounds(std::vector<soundItem>& sounds) override;
    void pauseSounds(const std::vector<soundItem>& sounds, const std::string& reason) override;
    void pauseAllSounds() override;
    void resumeSound(const soundItem& sound) override;
    void resumeSounds(const std::vector<soundItem>& sounds, const std::string& reason) override;
    void resumeAllSounds() override;

    // --- Physics of the page: gravity and walls are those of the layer whose object was built first
    bool containsLayerTag(int tag) const override { return m_physicsLayers.contains(tag); }
    bool mouseJointTouchesBegan() override;
    bool mouseJointTouchesMoved() override;
    void mouseJointTouchesEnded() override;
    void clearWorld() override;

    // --- Sizes and memory. Measured boxes are remembered as long as the book is open.
    bool getSpriteBoundingBox(QzScene* scene, QzLayer* layer, QzObject* object, stage::Rect& box,
                              bool useCache) override;
    stage::Rect getPNGBoundingBoxLight(const std::string& path) override;
    void setDebugMode(bool on) override;
    void showSceneMemDebug(int scene, const std::string& appName) override;
    void showTotalMemDebug(QzScenes* book) override;

private:
    void addToWorld(const QzLayer& layer, const QzObject& object, stage::Node& node);
    bool buildChildren(QzLayer* layer, QzObject& object, stage::Node& parent, int z);

    // A page may be prepared over several frames.
    stage::Ptr<QzEngineScene> m_activeScene, m_nextScene;
    stage::Weak<const IPage> m_page;
    IEventObserver* m_touchObserver = nullptr;
    GroupPlayer m_player{*this};
    int m_lastSprite = 0;
    std::map<std::string, stage::Rect> m_boxes;  // by everything that they depend on
    stage::Weak<const QzLayer> m_firstLayer;
    std::set<int> m_physicsLayers;  // where a finger drags bodies before it does anything else
    stage::Ptr<PageWorld> m_world;  // once an object needs it
};
