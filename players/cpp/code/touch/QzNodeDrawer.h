#pragma once

#include "DebugDrawing.h"
#include "Node.h"
#include "QzObject.h"

// Draws over the node of an object. Nothing, until one of the switches is on.
class QzNodeDrawer : public DebugDrawing {
public:
    explicit QzNodeDrawer(const QzObject* object = nullptr) : m_object(object) {}

protected:
    virtual stage::Color3 outlineColor(const QzObject& object) const;  // the object's own
    void drawOver(const stage::Node& node, stage::Renderer& renderer, const stage::Affine& transform) const;

private:
    stage::Weak<const QzObject> m_object;
};
