#pragma once

#include <memory>
#include <string>
#include <utility>

#include "CVarsContainer.h"
#include "PostNotification.h"

class ContentFile;
class IGraphicInteface;
class IGraphicsInfoInterface;
class QzScene;
class QzScenes;
struct soundItem;

// The book that is being played, as records, actions and services see it. Transitions are values of
// CPageTransitionEnumData; times are in seconds.
class IContentController {
public:
    virtual ~IContentController() = default;

    // --- Where the book is. Null when no book, or no page of it, is open.
    virtual QzScenes* getScenes() const = 0;
    QzScenes* getActiveScenes() const { return getScenes(); }
    virtual QzScene* getCurrentScene() const = 0;
    QzScene* getBookCurrentScene() const { return getCurrentScene(); }
    virtual int getSceneIndex() const = 0;  // −1 before the first page

    // --- Turning pages
    virtual void goTo(int scene, int transition, float duration, bool force) = 0;
    virtual void goToNext() = 0;
    virtual void goToPrevious() = 0;
    virtual void startBook(int transition) = 0;
    // Reads a scene that has a file of its own, which a worker may have parsed.
    virtual bool loadScene(int scene, std::shared_ptr<const ContentFile> parsed = nullptr) = 0;
    virtual bool getInTransition() const = 0;       // a page turn is under way
    virtual bool getInSceneTransition() const = 0;  // from its start until the next page is ready
    static constexpr double touchDelay = 0.1;  // from the end of a page turn until the page hears fingers

    // --- Layers of the current scene. Loading answers the engine tag, 0 when nothing was loaded.
    virtual int loadLayer(const std::string& name, float x = 0, float y = 0, int z = -1, bool populate = true,
                          bool intoNextScene = false) = 0;
    virtual int loadLayer(QzLayer* layer, QzLayer* parent = nullptr, float x = 0, float y = 0, int z = -1,
                          bool populate = true, bool intoNextScene = false) = 0;
    virtual void unloadLayer(const std::string& name) = 0;
    virtual void unloadLayer(QzLayer* layer) = 0;
    virtual bool checkIfLayerIsLoaded(const std::string& name) const = 0;
    virtual bool checkIfLayerIsLoaded(const QzLayer* layer) const = 0;

    // --- Objects
    virtual void loadObject(QzObject* object, int z) = 0;
    virtual void unLoadObject(QzObject* object) = 0;
    virtual void removeSprite(QzLayer* layer, QzObject* object) = 0;  // deletes the object, too
    virtual void startAutomaticActions() = 0;
    void sendNotification(const std::string& name, QzObject* sender) { postNotification(name, sender); }

    // --- Sounds and reading along
    virtual void stopSound(const soundItem& sound) = 0;
    virtual void stopSounds() = 0;
    virtual void stopSoundsOnLayer(QzLayer* layer) = 0;  // those that a page turn ends
    virtual void stopRecord() = 0;
    virtual void stopReadAlong() = 0;
    virtual void hideReadAlong() = 0;
    virtual void unhideReadAlong(bool unblock) = 0;
    virtual void resetReadAlong(bool unblock) = 0;

    // --- Variables, and the queue of what added to and took from health
    void setVar(const std::string& name, float value) { WUX::variables().setVar(name, value); }
    float getFloatVar(const std::string& name) const { return WUX::variables().getFloatVar(name); }
    virtual void pushHealthValues(float added, float removed) = 0;
    virtual std::pair<float, float> popHealthValues() = 0;  // the largest floats when it is empty

    // --- The window
    virtual bool isConfigureResolution() const = 0;  // the book wants another design size
    virtual void configureDesignResolution() = 0;

    // --- For authors
    virtual void downloadServerOptions(const std::string& server) = 0;
    virtual void generateReports(bool erase) = 0;
    virtual void showSceneMemoryDebug(int scene) = 0;
    virtual void showContentMemoryDebug() = 0;

    virtual IGraphicInteface* getGraphicsInterface() const = 0;
    virtual IGraphicsInfoInterface* getGraphicsInfoInterface() const = 0;
};
