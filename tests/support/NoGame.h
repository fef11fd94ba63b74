#pragma once

#include "CExternalGameLayerFactory.h"
#include "Node.h"

// A game that does nothing, and is its own view. A test overrides what it needs.
struct NoGame : stage::Node, IExternalLayer {
    void init(const ExternalLayerConfig&, IExternalLayerCallback*) override {}
    void start(const std::map<std::string, std::string>&) override {}
    void sendNotification(const std::string&, const std::map<std::string, std::string>&) override {}
    void setCallback(IExternalLayerCallback*) override {}
    stage::Node* getMainView() override { return this; }
    void destroy() override {}
    void pause() override {}
    void resume() override {}
};

// Makes a game of this class for each page that asks for it by name.
template <class Game>
void registerGame(const std::string& name) {
    struct Loader : IExternalLayerLoader {
        IExternalLayer* create(const ExternalLayerConfig& config) override {
            return stage::createPooled<Game>(config, nullptr);
        }
    };
    CExternalGameLayerFactory::instance().add(name, std::make_unique<Loader>());
}
