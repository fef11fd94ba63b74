#pragma once

#include "FindLayers.h"
#include "IContentController.h"

// A shelf of other apps that is a layer of the current page; it is shown once, and then forgotten.
struct CAppshelfActionMgr {
    static constexpr const char* layerName = "appShelfLayer";

    static void show(IContentController& book) { book.loadLayer(layerName); }
    static void close(IContentController& book) {
        book.unloadLayer(layerName);
        QzScene* scene = book.getCurrentScene();
        if (const QzLayer* layer = CCreativeStructHelper::getLayer(scene, layerName))
            takeLayer(scene->m_layers, *layer);
    }
};
