#pragma once

#include "Weak.h"

class QzActionsGroup;
class QzScene;
class QzScenes;

// The page that is open or, during a page turn, the one being prepared.
class IPage : public stage::Watched {
public:
    virtual ~IPage() = default;
    virtual QzScene* getScene() const = 0;
    virtual QzScenes* getScenes() const = 0;
    // Whether this automatic group is just being started, because its layer is shown.
    virtual bool isStarting(const QzActionsGroup& /*group*/) const { return false; }
};
