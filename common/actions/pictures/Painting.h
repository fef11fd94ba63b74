#pragma once

#include <array>
#include <optional>

#include "FeatureState.h"
#include "RenderTexture.h"

class QzLayer;

// What the actions "paint" and "fill" work with. Content sets it by actions of its own, and so do the
// colouring game and the designer.

// Kept from page to page.
struct Brush : WUX::FeatureState {
    static Brush& get() { return WUX::bookState<Brush>(); }

    std::array<float, 3> color{100, 0, 0};  // percentages
    float scale = 1;
    bool erases = false;
    bool fillsGaps = true;  // between the points that the finger reports
    bool enabled = true;
    bool rests = false;                            // a game's board shows its stickers
    std::string touchParticle, touchMoveParticle;  // files, for a fill and for a stroke
    // Of the stroke, on the canvas; without one, "paint" only sets it. A new finger begins a new stroke.
    std::optional<stage::Point> lastPoint = stage::Point{};
};

// Of the open page.
struct PaintedCanvas : WUX::FeatureState {
    static PaintedCanvas& get() { return WUX::pageState<PaintedCanvas>(); }

    // A new, empty one on the area, in front of the layer's objects; null while there is no area.
    stage::RenderTexture* createTexture(const QzLayer* layer);
    void remove();  // the area stays, and the next stroke makes a new canvas there
    void removeParticles();
    void stopParticles() const;

    stage::Rect area;  // in the space of the canvas's parent
    stage::Weak<stage::RenderTexture> canvas;
    stage::Weak<stage::Node> particles;
    uint64_t touchSession = 0;
};

// From now on "checkTransparent" also works for objects that are no render textures.
void allowTransparencyChecks();
