#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "QZDictionary.h"

namespace stage {
class Node;
}

namespace WUX {

class IExternalLayer;

// The contract between a page and a game that is written in code.

struct ExternalLayerConfig {
    qzhubkit::QZDictionary* dictionary = nullptr;  // may be null; not owned: a game that keeps it holds a Ptr
    std::map<std::string, std::string> parameters;
};

class IExternalLayerCallback {
public:
    virtual ~IExternalLayerCallback() = default;
    // Results of the game, key first. Most games name no layer.
    virtual void notify(const std::vector<std::pair<std::string, std::string>>& results,
                        IExternalLayer* layer) = 0;
};

// A game lives as long as its main view. Hosts keep a `Weak` to that view and call the game only while it is
// set; nobody deletes a game through this face.
class IExternalLayer {
public:
    virtual void init(const ExternalLayerConfig& config, IExternalLayerCallback* callback) = 0;
    virtual void start(const std::map<std::string, std::string>& parameters) = 0;
    virtual void sendNotification(const std::string& name,
                                  const std::map<std::string, std::string>& values) = 0;
    virtual void setCallback(IExternalLayerCallback* callback) = 0;  // not owned
    virtual stage::Node* getMainView() = 0;                          // null = there is no game
    virtual void destroy() = 0;
    virtual void pause() = 0;
    virtual void resume() = 0;

protected:
    ~IExternalLayer() = default;
};

class IExternalLayerLoader {
public:
    virtual ~IExternalLayerLoader() = default;
    virtual IExternalLayer* create(const ExternalLayerConfig& config) = 0;
};

}  // namespace WUX

using WUX::ExternalLayerConfig;
using WUX::IExternalLayer;
using WUX::IExternalLayerCallback;
using WUX::IExternalLayerLoader;
