#pragma once

#include <string>
#include <vector>

#include "Node.h"
#include "ParticleSettings.h"
#include "Texture.h"

namespace stage {

// Sparks, smoke, snow: many small pictures that come from one place. All of them are one draw call, and a
// frame takes no memory.
//
//     auto* sparks = ParticleSystem::preset(0, 80, textures().add("star.png"));
//     sparks->speed.value *= 2;
class ParticleSystem : public Node, public ParticleSettings {
public:
    static ParticleSystem* create(int count = 250, bool running = true) {
        return createPooled<ParticleSystem>(count, running);
    }
    // A property list whose keys are the names of the settings, variances with "Var" behind, and
    // "textureFileName", a picture beside the file. Null, with a log line, when one of them can't be read.
    static ParticleSystem* fromFile(const std::string& path, bool running = true);
    // Explosion, fire, fireworks, flower, galaxy, meteor, rain, smoke, snow, spiral and sun, from 0 to 10;
    // null for other kinds. They stand in the middle of the window, rain and snow at its upper edge.
    static ParticleSystem* preset(int kind, int count, Texture* texture, bool running = true);
    using Node::init;
    virtual bool init(int count, bool running = true);

    Ptr<Texture> texture;  // none: nothing is drawn

    void stop() { m_active = false; }  // no new ones come; those that fly go on
    void reset();                      // starts again, without those that fly
    bool isActive() const { return m_active; }
    size_t flying() const { return m_particles.size(); }

    void onEnterStage() override;
    void onLeaveStage() override;
    void update(float seconds) override;
    void draw(Renderer& renderer, const Affine& transform, unsigned flags) override;

private:
    struct Particle {
        Point birth;  // where the node was, as the position type sees it
        Point position, velocity;
        float radial, tangential;
        float size, growth, turn, spin;  // changes are per second
        Color4F color, fading;
        float left;  // of its life, in seconds
    };
    Affine space() const;  // in which places of birth stay
    void emit(float seconds);
    Particle born() const;
    void move(Particle& particle, float seconds) const;

    std::vector<Particle> m_particles;
    bool m_active = true;
    float m_played = 0, m_due = 0;  // how many particles should have come, but haven't
};

}  // namespace stage
