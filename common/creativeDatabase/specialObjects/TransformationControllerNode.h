#pragma once

#include "Node.h"

// The ring around a transformable picture, whose child it is: a square whose inscribed circle passes through
// the picture's corners. It shows a dashed circle while the picture is dragged, three swinging arrows while
// it is selected, and otherwise nothing.
class TransformationControllerNode : public stage::Node {
public:
    // The mark stays for `selectionTime` seconds after the finger has lifted; with 0, until it is cleared.
    using Node::init;
    void init(stage::Size picture, float lineWidth, stage::Color4F color, float selectionTime);

    void hold(bool dragging);
    void letGo();
    void clearSelectedFlag() { m_isSelected = false; }
    bool isSelected() const { return m_isSelected; }

    void draw(stage::Renderer& renderer, const stage::Affine& transform, unsigned flags) override;

private:
    float m_lineWidth = 1, m_selectionTime = 0;
    stage::Color4 m_lineColor;
    bool m_isSelected = false, m_isDragging = false;
    int m_jiggleFrame = 0;
};
