#pragma once

#include "GridMesh.h"
#include "RenderTexture.h"
#include "Transition.h"

namespace stage {

// Draws both scenes as pictures. An effect is one function: it tells where they lie at a progress from 0
// to 1.
class PictureTransition : public Transition {
public:
    struct Page {
        GridMesh mesh;  // flat and in its place when the effect gets it
        uint8_t opacity;
        Ptr<RenderTexture> picture;
    };
    using Effect = void (*)(float progress, Size size, Page& outgoing, Page& incoming);

    PictureTransition(double seconds, Scene* incoming, Effect effect)
        : Transition(seconds, incoming), m_effect(effect) {}
    void draw(Renderer& renderer) override;

private:
    Effect m_effect;
    Page m_outgoing, m_incoming;
};

// The transitions of page turns, by content's number; null for an unknown one.
Transition* createTransition(int id, double seconds, Scene* incoming);

}  // namespace stage
