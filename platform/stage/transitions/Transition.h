#pragma once

#include "Scene.h"

namespace stage {

class Renderer;

// The way from one scene to the next. Both keep running until it ends.
//
// An effect overrides `draw`. One that plays actions of its own instead overrides `begin`, makes `step` do
// nothing, and calls `finish` when they are through.
class Transition : public virtual Counted {
public:
    Transition() = default;
    Transition(double seconds, Scene* incoming) { init(seconds, incoming); }
    ~Transition() override;
    void init(double seconds, Scene* incoming);

    double seconds() const { return m_seconds; }
    Scene* incoming() const;
    Scene* outgoing() const;  // null for the first scene
    float progress() const;   // 0 to 1

    virtual bool incomingOnTop() const { return true; }
    virtual void begin() {}  // both scenes are on the stage
    virtual void step(double seconds);
    // The outgoing scene leaves now, then the incoming one hears that its entry has finished.
    virtual void finish();
    bool finished() const { return m_finished; }

    // Draws both scenes as they are at this progress.
    virtual void draw(Renderer& renderer);

private:
    friend class Director;
    double m_seconds = 0, m_elapsed = 0;
    bool m_finished = false;
    Ptr<Scene> m_incoming, m_outgoing;
};

}  // namespace stage
