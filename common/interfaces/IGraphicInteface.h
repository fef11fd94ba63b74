#pragma once

#include <string>
#include <vector>

#include "Values.h"

class IPage;
class QzActionsGroup;
class QzActionStructBase;
class QzExternalLayer;
class QzLayer;
class QzObject;
class QzScene;
struct soundItem;

namespace stage {
class Action;
class Node;
class Scene;
}  // namespace stage

// Shows records of the model: makes and removes their engine nodes, plays their actions, switches engine
// scenes. A page turn prepares the next scene beside the one on show.
class IGraphicInteface {
public:
    virtual ~IGraphicInteface() = default;

    // --- Scenes. They may be null.
    virtual void setPageInterface(IPage* page) = 0;
    virtual void newPageScene() = 0;
    virtual void createNextScene(QzScene* scene) = 0;
    virtual int switchScenes(int transition, float duration) = 0;  // 0 = done
    virtual void activateNextScene() = 0;
    virtual stage::Scene* getActiveScene() const = 0;
    virtual stage::Scene* getNextScene() const = 0;
    virtual stage::Node* getMainLayer() const = 0;  // of the scene on show: its layers are in there
    virtual void clean() = 0;                       // lets go of pictures that no node uses
    virtual void stopAllActions() = 0;

    // --- Layers, by engine tag; 0 when there is none. Without a parent they stand in the scene itself. z −1
    // is the layer's own place.
    virtual int newLayer(QzLayer* layer, stage::Node* parent, int z, bool intoNextScene) = 0;
    virtual int newExternalGameLayer(QzExternalLayer* layer, bool intoNextScene) = 0;
    virtual stage::Node* getLayerByTag(int tag, bool inNextScene) const = 0;

    // --- Objects. A new sprite answers its engine tag, 0 when there is none. What is only built stands
    // nowhere yet, and its parts are missing; it is built as a part of another object without `useWindow`.
    virtual int newSprite(QzLayer* layer, QzObject* object, int z, bool intoNextScene) = 0;
    virtual void removeSprite(QzLayer* layer, QzObject* object) = 0;
    virtual stage::Node* buildEngineSpriteFromQZObject(QzLayer* layer, QzObject* object, bool useWindow) = 0;
    virtual stage::Node* getAllSpritesFromObject(QzObject* object) = 0;  // one picture of it and its children
    virtual stage::Node* createRenderTextureFromNode(stage::Node* node, stage::Size size) = 0;
    virtual stage::Node* maskedSpriteWithSpriteWithRelTouch(stage::Node* sprite, stage::Node* mask,
                                                            stage::Point point) = 0;

    // --- Actions. A group plays without being asked whether it may; see INotificationExecutor for the rest.
    virtual void playActionGroup(QzLayer* layer, QzObject* object, QzActionsGroup* group, float delay,
                                 bool fromPreviousStart, stage::Action* extra) = 0;
    virtual void playAction(QzLayer* layer, QzObject* object, QzActionStructBase* action) = 0;

    // --- Sounds. Stopping a list empties it; `reason` is who pauses, and only he resumes.
    virtual void stopSound(const soundItem& sound) = 0;
    virtual void stopSounds(std::vector<soundItem>& sounds) = 0;
    virtual void pauseSounds(const std::vector<soundItem>& sounds, const std::string& reason) = 0;
    virtual void pauseAllSounds() = 0;
    virtual void resumeSound(const soundItem& sound) = 0;
    virtual void resumeSounds(const std::vector<soundItem>& sounds, const std::string& reason) = 0;
    virtual void resumeAllSounds() = 0;

    // --- Physics of layers; true when a finger holds a body.
    virtual bool containsLayerTag(int tag) const = 0;
    virtual bool mouseJointTouchesBegan() = 0;
    virtual bool mouseJointTouchesMoved() = 0;
    virtual void mouseJointTouchesEnded() = 0;
    virtual void clearWorld() = 0;
};
