#pragma once

#include "Sprite.h"

namespace stage {

// Shows a part of a sprite's picture: a bar that fills, or a clock whose hand uncovers it. It has a size, a
// colour and an opacity of its own, taken from the sprite at first. Without a sprite it shows nothing.
class ProgressTimer : public Node {
public:
    static ProgressTimer* create(Sprite* sprite) { return createPooled<ProgressTimer>(sprite); }
    ProgressTimer() { setAnchor({0.5f, 0.5f}); }
    using Node::init;
    virtual bool init(Sprite* sprite);

    enum class Type { radial, bar };
    Type type() const { return m_type; }
    void setType(Type type) { m_type = type; }
    // A clock starts at the top and turns clockwise, or the other way when reversed.
    bool reverse() const { return m_reverse; }
    void setReverse(bool reverse) { m_reverse = reverse; }
    // Where the hand is fixed, or where the bar begins, as a fraction of the size.
    Point midpoint() const { return m_midpoint; }
    void setMidpoint(Point midpoint) { m_midpoint = midpoint; }
    // How much of each side the bar fills step by step: (1, 0) grows sideways, (0, 1) in height.
    Point barChangeRate() const { return m_rate; }
    void setBarChangeRate(Point rate) { m_rate = rate; }

    float percentage() const { return m_percentage; }
    void setPercentage(float percentage);  // kept within 0 and 100

    Sprite* sprite() const { return m_sprite.get(); }
    void draw(Renderer& renderer, const Affine& transform, unsigned flags) override;

private:
    // What is seen, as a fan around its first point, in fractions of the size.
    struct Shape {
        Point points[7];
        int count = 0;
    };
    Shape bar() const;
    Shape clock() const;

    Ptr<Sprite> m_sprite;
    Type m_type = Type::radial;
    bool m_reverse = false;
    Point m_midpoint{0.5f, 0.5f}, m_rate{1, 1};
    float m_percentage = 0;
};

}  // namespace stage
