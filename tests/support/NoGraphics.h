/*
 * Stands in for the graphics engine where a test needs its interface but no picture. Commands do
 * nothing, and queries find no scene, node or layer. Nothing is remembered, so a layer or sprite
 * that was "created" here can't be found later, and the layers and objects passed in are left as
 * they were, without engine nodes.
 */
#pragma once

#include "IGraphicInteface.h"
#include "soundItem.h"

// A player that shows nothing. A test overrides what it needs.
struct NoGraphics : IGraphicInteface {
    void setPageInterface(IPage*) override {}
    void newPageScene() override {}
    void createNextScene(QzScene*) override {}
    int switchScenes(int, float) override { return 0; }
    void activateNextScene() override {}
    stage::Scene* getActiveScene() const override { return nullptr; }
    stage::Scene* getNextScene() const override { return nullptr; }
    stage::Node* getMainLayer() const override { return nullptr; }
    void clean() override {}
    void stopAllActions() override {}
    // Each layer gets the same tag 0, so code that tells layers apart by their tags needs an
    // override.
    int newLayer(QzLayer*, stage::Node*, int, bool) override { return 0; }
    int newExternalGameLayer(QzExternalLayer*, bool) override { return 0; }
    stage::Node* getLayerByTag(int, bool) const override { return nullptr; }
    int newSprite(QzLayer*, QzObject*, int, bool) override { return 0; }
    void removeSprite(QzLayer*, QzObject*) override {}
    stage::Node* buildEngineSpriteFromQZObject(QzLayer*, QzObject*, bool) override { return nullptr; }
    stage::Node* getAllSpritesFromObject(QzObject*) override { return nullptr; }
    stage::Node* createRenderTextureFromNode(stage::Node*, stage::Size) override { return nullptr; }
    stage::Node* maskedSpriteWithSpriteWithRelTouch(stage::Node*, stage::Node*, stage::Point) override {
        return nullptr;
    }
    // Neither the group nor the extra action is started, so whatever waits for them to end waits
    // in vain. PlayingBook overrides this with a real player.
    void playActionGroup(QzLayer*, QzObject*, QzActionsGroup*, float, bool, stage::Action*) override {}
    void playAction(QzLayer*, QzObject*, QzActionStructBase*) override {}
    void stopSound(const soundItem&) override {}
    void stopSounds(std::vector<soundItem>&) override {}
    void pauseSounds(const std::vector<soundItem>&, const std::string&) override {}
    void pauseAllSounds() override {}
    void resumeSound(const soundItem&) override {}
    void resumeSounds(const std::vector<soundItem>&, const std::string&) override {}
    void resumeAllSounds() override {}
    // Agrees with getLayerByTag(), which finds no node for any tag.
    bool containsLayerTag(int) const override { return false; }
    bool mouseJointTouchesBegan() override { return false; }
    bool mouseJointTouchesMoved() override { return false; }
    void mouseJointTouchesEnded() override {}
    void clearWorld() override {}
};
