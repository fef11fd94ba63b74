#pragma once

#include "Node.h"
#include "QzObject.h"

// For authors: what the nodes of objects draw over themselves. Nothing, until one of the switches is on.
class QzNodeDrawer {
public:
    explicit QzNodeDrawer(const QzObject* object = nullptr) : m_object(object) {}
    virtual ~QzNodeDrawer() = default;

    // Where the object is touched, or its outline with a line to the anchor; and its collision circle.
    bool m_showTouchArea = false;
    bool m_showGrid = false;  // twentieths of the window
    bool m_showRect = false;  // the node filled with the object's colour

protected:
    void drawOver(const stage::Node& node, stage::Renderer& renderer, const stage::Affine& transform) const;

private:
    stage::Weak<const QzObject> m_object;
};
