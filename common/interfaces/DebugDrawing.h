#pragma once

// For authors: what the engine nodes of pictures and labels draw over themselves. Other nodes have none.
struct DebugDrawing {
    virtual ~DebugDrawing() = default;

    // Where the object is touched, or its outline with a line to the anchor; and its collision circle.
    bool m_showTouchArea = false;
    bool m_showGrid = false;  // twentieths of the window
    bool m_showRect = false;  // the node filled with the object's colour
};

// Of the menu with an object's other pictures, in the main layer of the page.
inline constexpr int editingMenuTag = 999;
