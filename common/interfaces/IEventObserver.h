#pragma once

class QzActionsGroup;
class QzLayer;
class QzObject;

// Hears what happens to the objects on show.
class IEventObserver {
public:
    enum eventType { touchBegan, touchEnded, touchMoved, tap, touchCanceled };

    virtual ~IEventObserver() = default;
    virtual bool notify(eventType event, int layerTag, QzLayer* layer, QzObject* object) = 0;  // true = taken
    virtual void notifyActionComplete(QzActionsGroup* group, QzObject* object, QzLayer* layer) = 0;
};
