#pragma once

#include "Weak.h"

class QzLayer;

class ILayerObserver : public stage::Watched {
public:
    virtual ~ILayerObserver() = default;
    virtual void onLoad(QzLayer* layer) = 0;     // it is on screen
    virtual void onReset(QzLayer* layer) = 0;    // it is taken off the screen
    virtual void onDestroy(QzLayer* layer) = 0;  // from its destructor
};
