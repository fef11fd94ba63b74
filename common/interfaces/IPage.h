#pragma once

#include "Weak.h"

class QzScene;
class QzScenes;

// The page that is open or, during a page turn, the one being prepared.
class IPage : public stage::Watched {
public:
    virtual ~IPage() = default;
    virtual QzScene* getScene() const = 0;
    virtual QzScenes* getScenes() const = 0;
    // Whether automatic groups are just being started, because their layer is shown.
    virtual bool isStarting() const { return false; }
};
