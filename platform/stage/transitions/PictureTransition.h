#pragma once

#include "BentPage.h"
#include "Transition.h"

namespace stage {

// Draws both scenes as sheets. An effect is one function: it tells where they lie at a progress from 0 to 1.
class PictureTransition : public Transition {
public:
    using Effect = void (*)(float progress, Size size, BentPage& outgoing, BentPage& incoming);

    PictureTransition(double seconds, Scene* incoming, Effect effect, bool incomingOnTop = true)
        : Transition(seconds, incoming), m_effect(effect), m_incomingOnTop(incomingOnTop) {}
    bool incomingOnTop() const override { return m_incomingOnTop; }
    void draw(Renderer& renderer) override;

private:
    Effect m_effect;
    bool m_incomingOnTop;
    BentPage m_outgoing, m_incoming;
};

// The transitions of page turns, by content's number; null for an unknown one. Numbers 2 and 3, the turns of
// books that are read from the right, are the player's.
Transition* createTransition(int id, double seconds, Scene* incoming);

}  // namespace stage
