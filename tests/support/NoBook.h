/*
 * Gives each function of the controller interface listed here a body, so that a test can derive
 * from it and override just the calls it cares about. Getters answer null, false, 0 or -1, and
 * commands return without effect. It keeps no state, so a command never shows in a later answer:
 * after loadLayer() no layer counts as loaded.
 */
#pragma once

#include "IContentController.h"

// A player without a book: every question is answered by nothing. A test overrides what it needs.
struct NoBook : IContentController {
    QzScenes* getScenes() const override { return nullptr; }
    QzScene* getCurrentScene() const override { return nullptr; }
    // Goes with the null scene above; 0 would mean the first page. A class that overrides one
    // should override the other too.
    int getSceneIndex() const override { return -1; }
    void goTo(int, int, float, bool) override {}
    void goToNext() override {}
    void goToPrevious() override {}
    void startBook(int) override {}
    bool loadScene(int, std::shared_ptr<const ContentFile>) override { return false; }
    bool getInTransition() const override { return false; }
    bool getInSceneTransition() const override { return false; }
    // Overriding one overload in a derived class hides the other from calls through that class,
    // unless a using declaration brings it back.
    int loadLayer(const std::string&, float, float, int, bool, bool) override { return 0; }
    int loadLayer(QzLayer*, QzLayer*, float, float, int, bool, bool) override { return 0; }
    void unloadLayer(const std::string&) override {}
    void unloadLayer(QzLayer*) override {}
    bool checkIfLayerIsLoaded(const std::string&) const override { return false; }
    bool checkIfLayerIsLoaded(const QzLayer*) const override { return false; }
    void loadObject(QzObject*, int) override {}
    void unLoadObject(QzObject*) override {}
    void removeSprite(QzLayer*, QzObject*) override {}
    void startAutomaticActions() override {}
    void stopSound(const soundItem&) override {}
    void stopSounds() override {}
    void stopSoundsOnLayer(QzLayer*) override {}
    void stopRecord() override {}
    void stopReadAlong() override {}
    void hideReadAlong() override {}
    void unhideReadAlong(bool) override {}
    void resetReadAlong(bool) override {}
    void pushHealthValues(float, float) override {}
    // Gives 0 and 0, whatever was pushed before.
    std::pair<float, float> popHealthValues() override { return {}; }
    bool isConfigureResolution() const override { return false; }
    void configureDesignResolution() override {}
    void downloadServerOptions(const std::string&) override {}
    void generateReports(bool) override {}
    void showSceneMemoryDebug(int) override {}
    void showContentMemoryDebug() override {}
    IGraphicInteface* getGraphicsInterface() const override { return nullptr; }
    IGraphicsInfoInterface* getGraphicsInfoInterface() const override { return nullptr; }
};
