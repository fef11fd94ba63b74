/*
 * Keeps a book in memory and answers the content controller's questions from it. Tests add scenes,
 * layers and objects as data; loadLayer() then gives the layer a node on the stage and each object
 * a child node of it, and unloadLayer() takes them away again. The data stays in the book, so a
 * layer can be loaded again afterwards.
 */
#pragma once

#include "CQZActionsInterfaces.h"
#include "NoBook.h"
#include "NotificationCenter.h"
#include "QzScenes.h"
#include "Run.h"

// A book that is open: layers and their objects get plain engine nodes when they are loaded.
struct OpenBook : Run, NoBook {
    OpenBook() { CQZActionsInterfaces::ms_pContentController = this; }
    ~OpenBook() override { CQZActionsInterfaces::ms_pContentController = nullptr; }

    QzScene& addScene(const std::string& name) {
        QzScene& added = book.add(std::make_unique<QzScene>());
        added.name.setString(name);
        return added;
    }
    static QzLayer& addLayer(Layers& layers, const std::string& name) {
        QzLayer& added = *layers.emplace_back(std::make_shared<QzLayer>());
        added.name.setString(name);
        return added;
    }
    static QzObject& addObject(QzLayer& layer, const std::string& id, int z = 0) {
        QzObject& added = *layer.add(std::make_unique<QzObject>());
        added.id.setString(id);
        added.zOrder.setInt(z);
        return added;
    }
    static std::string ids(const QzLayer& layer) {
        std::string all;
        for (const auto& object : layer.m_childObjects) all += object->getTargetId() + " ";
        return all;
    }

    QzScenes* getScenes() const override { return &book; }
    int getSceneIndex() const override { return page; }

    int loadLayer(QzLayer* layer, QzLayer*, float, float, int, bool, bool) override {
        // The node is the sign that a layer is loaded. Loading it again changes nothing and
        // returns 0, which callers take as failure.
        if (layer->m_pEngineNode) return 0;
        stage::Node* plane = add(stage::Node::create());
        layer->m_pEngineNode = plane;
        // Layers and objects share one counter, so no two get the same tag: a first layer with two
        // objects takes 1, and they take 2 and 3.
        layer->m_tag = ++tags;
        for (const auto& object : layer->m_childObjects) {
            // Must come before loadObject(), which finds the parent node through the object's
            // layer.
            object->setLayer(layer);
            loadObject(object.get(), object->zOrder.getInt());
        }
        layer->loadCompleted();
        return layer->m_tag;
    }
    void loadObject(QzObject* object, int z) override {
        stage::Node* node = stage::Node::create();
        object->m_pLayer->getEngineNode()->addChild(node, z);
        object->m_pEngineNode = node;
        object->m_tag = ++tags;
        object->registerNotificationHandlers();
    }
    void unloadLayer(QzLayer* layer) override {
        // Fetched before reset(), as it is needed afterwards to leave the stage. The objects'
        // nodes are its children and go with it.
        stage::Node* plane = layer->getEngineNode();
        if (!plane) return;
        layer->reset();
        plane->removeFromParent();
        layer->m_tag = -1;
        for (const auto& object : layer->m_childObjects) object->reset();
        layer->unloadCompleted();
    }

    mutable QzScenes book;
    // An index into the scenes of the book; a test turns the page by changing it.
    int page = 0, tags = 0;
};
