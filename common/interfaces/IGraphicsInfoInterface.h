#pragma once

#include <string>

#include "Values.h"

class QzLayer;
class QzObject;
class QzScene;
class QzScenes;

// How large things are when they are shown, for whoever lays out pages before they are.
class IGraphicsInfoInterface {
public:
    virtual ~IGraphicsInfoInterface() = default;

    // In points; false when the object can't be shown. Measuring builds its sprite.
    virtual bool getSpriteBoundingBox(QzScene* scene, QzLayer* layer, QzObject* object, stage::Rect& box,
                                      bool useCache) = 0;
    virtual stage::Rect getPNGBoundingBoxLight(const std::string& path) = 0;  // empty for other files

    // For authors: how much memory the pictures take
    virtual void setDebugMode(bool on) = 0;
    virtual void showSceneMemDebug(int scene, const std::string& appName) = 0;
    virtual void showTotalMemDebug(QzScenes* book) = 0;
};
