/*
 * Declares the actions that change position, scale, rotation, opacity, colour or timer percentage
 * over time. Their `init` passes the duration, a way and the numbers to `Change::set`; where the
 * node stands is unknown until `start` reads it. From then on `update` works on `m_from` and
 * `m_to`. The variants that go `by` reuse the reading and writing of their `to` counterparts and
 * differ in the way they set.
 */
#pragma once

#include <array>
#include <optional>

#include "Action.h"
#include "Values.h"

namespace stage {

// Base of the actions that lead some numbers of the node to where they belong. What someone else adds to them
// meanwhile is kept by those that go "by", and has faded out at the end of those that go "to", which end
// exactly on their target. Without `set` it does nothing.
class Change : public IntervalAction {
public:
    void start(Node* node) override;
    void update(float progress) override;

protected:
    using Numbers = std::array<double, 3>;
    // `none` stands until `set` is called and makes `update` return at once. `times` multiplies
    // only at the start: a scale of 3 times 2 gives the end 6, and from then on it is handled like
    // `by`.
    enum class Way { none, to, by, times };
    // Stores the numbers for `start`. An absolute target also goes into `m_to` right away; a
    // relative one leaves zeros there until the start.
    void set(double seconds, Way way, Numbers numbers);

    // Unused slots must stay the same between calls, as `update` takes a difference between two
    // reads for a change by someone else.
    virtual Numbers read(const Node& node) const = 0;
    virtual void write(Node& node, const Numbers& numbers) const = 0;
    // From one end to the other; a straight line unless overridden.
    virtual Numbers between(double progress) const;
    bool relative() const { return m_way != Way::to; }

    Numbers m_from{}, m_to{};  // known from the start on

private:
    Way m_way = Way::none;
    // `m_set` stays as given, so that each start can work out the ends anew; `m_last` is what the
    // node held at the start or after the last write.
    Numbers m_set{}, m_last{};
};

class MoveTo : public Change {
public:
    static MoveTo* create(double seconds, Point to) { return createPooled<MoveTo>(seconds, to); }
    void init(double seconds, Point to) { set(seconds, Way::to, {to.x, to.y}); }

    // Zero before the start; later it shifts with what others add to the position.
    Point startPosition() const { return point(m_from); }
    // Before the start this is the whole target for a `to` move and zero for a `by` move.
    Point difference() const { return point(m_to) - point(m_from); }

protected:
    static Point point(const Numbers& n) { return {static_cast<float>(n[0]), static_cast<float>(n[1])}; }
    Numbers read(const Node& node) const override;
    void write(Node& node, const Numbers& numbers) const override;
};

class MoveBy : public MoveTo {
public:
    static MoveBy* create(double seconds, Point by) { return createPooled<MoveBy>(seconds, by); }
    void init(double seconds, Point by) { set(seconds, Way::by, {by.x, by.y}); }
};

class JumpBy : public MoveTo {
public:
    static JumpBy* create(double seconds, Point by, float height, unsigned jumps = 1) {
        return createPooled<JumpBy>(seconds, by, height, jumps);
    }
    void init(double seconds, Point by, float height, unsigned jumps = 1) {
        set(seconds, Way::by, {by.x, by.y});
        m_height = height;
        m_jumps = jumps;
    }

protected:
    Numbers between(double progress) const override;

    float m_height = 0;
    // With 0 the hop stays at 0, and the path is a straight line.
    unsigned m_jumps = 1;
};

class JumpTo : public JumpBy {
public:
    static JumpTo* create(double seconds, Point to, float height, unsigned jumps = 1) {
        return createPooled<JumpTo>(seconds, to, height, jumps);
    }
    void init(double seconds, Point to, float height, unsigned jumps = 1) {
        // `JumpBy::init` sets the way to `by`, so the `set` below must come after it to make the
        // point absolute.
        JumpBy::init(seconds, to, height, jumps);
        set(seconds, Way::to, {to.x, to.y});
    }
};

class BezierTo : public MoveTo {
public:
    static BezierTo* create(double seconds, Point control1, Point control2, Point end) {
        return createPooled<BezierTo>(seconds, control1, control2, end);
    }
    void init(double seconds, Point control1, Point control2, Point end) {
        set(seconds, Way::to, {end.x, end.y});
        m_control1 = control1;
        m_control2 = control2;
    }

protected:
    Numbers between(double progress) const override;

    // Taken as absolute points unless the way is `by`; then `between` adds `m_from` to them.
    Point m_control1, m_control2;
};

// All three points count from the start.
class BezierBy : public BezierTo {
public:
    static BezierBy* create(double seconds, Point control1, Point control2, Point end) {
        return createPooled<BezierBy>(seconds, control1, control2, end);
    }
    void init(double seconds, Point control1, Point control2, Point end) {
        BezierTo::init(seconds, control1, control2, end);
        set(seconds, Way::by, {end.x, end.y});
    }
};

class ScaleTo : public Change {
public:
    static ScaleTo* create(double seconds, float scale) { return create(seconds, scale, scale); }
    static ScaleTo* create(double seconds, float x, float y) { return createPooled<ScaleTo>(seconds, x, y); }
    void init(double seconds, float scale) { init(seconds, scale, scale); }
    void init(double seconds, float x, float y) { set(seconds, Way::to, {x, y}); }

protected:
    Numbers read(const Node& node) const override;
    void write(Node& node, const Numbers& numbers) const override;
};

// Multiplies the scale.
class ScaleBy : public ScaleTo {
public:
    static ScaleBy* create(double seconds, float factor) { return create(seconds, factor, factor); }
    static ScaleBy* create(double seconds, float x, float y) { return createPooled<ScaleBy>(seconds, x, y); }
    void init(double seconds, float factor) { init(seconds, factor, factor); }
    void init(double seconds, double x, double y) {
        set(seconds, Way::times, {x, y});
        // Kept for `reverse`, as `m_set` is private to `Change`.
        m_factor = {x, y};
    }
    // Makes a new action with inverse factors: 2 and 4 become 0.5 and 0.25. It multiplies the
    // scale that the node has when it starts, so it leads back only if nothing else changed that
    // meanwhile.
    ScaleBy* reverse() const;

private:
    Numbers m_factor{1, 1};
};

// Takes the shorter way round.
class RotateTo : public Change {
public:
    static RotateTo* create(double seconds, float degrees) {
        return createPooled<RotateTo>(seconds, degrees);
    }
    void init(double seconds, float degrees) { set(seconds, Way::to, {degrees}); }
    void start(Node* node) override;

protected:
    Numbers read(const Node& node) const override;
    void write(Node& node, const Numbers& numbers) const override;
};

// The inherited `start` leaves relative turns alone, so 720 makes two full turns.
class RotateBy : public RotateTo {
public:
    static RotateBy* create(double seconds, float degrees) {
        return createPooled<RotateBy>(seconds, degrees);
    }
    void init(double seconds, float degrees) { set(seconds, Way::by, {degrees}); }
};

class FadeTo : public Change {
public:
    static FadeTo* create(double seconds, uint8_t opacity) { return createPooled<FadeTo>(seconds, opacity); }
    void init(double seconds, uint8_t opacity) { set(seconds, Way::to, {double(opacity)}); }
    // Holds for later starts too, as nothing clears it.
    void startFrom(uint8_t opacity) { m_start = opacity; }  // instead of what the node has
    void start(Node* node) override;

protected:
    Numbers read(const Node& node) const override;
    void write(Node& node, const Numbers& numbers) const override;

private:
    std::optional<uint8_t> m_start;
};

// From 0 to 255, whatever the node had.
class FadeIn : public FadeTo {
public:
    static FadeIn* create(double seconds) { return createPooled<FadeIn>(seconds); }
    // Set in the constructor, so it is in place before `init`, and a later `startFrom` can still
    // replace it.
    FadeIn() { startFrom(0); }
    void init(double seconds) { FadeTo::init(seconds, 255); }
};

// From 255 to 0.
class FadeOut : public FadeTo {
public:
    static FadeOut* create(double seconds) { return createPooled<FadeOut>(seconds); }
    FadeOut() { startFrom(255); }
    void init(double seconds) { FadeTo::init(seconds, 0); }
};

class TintTo : public Change {
public:
    static TintTo* create(double seconds, Color3 color) { return createPooled<TintTo>(seconds, color); }
    void init(double seconds, Color3 color) {
        set(seconds, Way::to, {double(color.r), double(color.g), double(color.b)});
    }
    // Black as long as it isn't known.
    Color3 from() const { return color(m_from); }
    // Known from `init` on for an absolute tint, but black until the start for a `TintBy`.
    Color3 to() const { return color(m_to); }

protected:
    static Color3 color(const Numbers& n);
    Numbers read(const Node& node) const override;
    void write(Node& node, const Numbers& numbers) const override;
};

// Takes signed amounts, so a channel can go down. The sum isn't clamped, only what is written: 30
// by −50 has its end at −20 and shows 0.
class TintBy : public TintTo {
public:
    static TintBy* create(double seconds, int r, int g, int b) {
        return createPooled<TintBy>(seconds, r, g, b);
    }
    void init(double seconds, int r, int g, int b) {
        set(seconds, Way::by, {double(r), double(g), double(b)});
    }
};

// Of a progress timer, in percent.
class ProgressTo : public Change {
public:
    static ProgressTo* create(double seconds, float to) { return createPooled<ProgressTo>(seconds, to); }
    void init(double seconds, float to) { set(seconds, Way::to, {to}); }

protected:
    // Gives 0 for a node that is no progress timer; `write` leaves such a node alone.
    Numbers read(const Node& node) const override;
    void write(Node& node, const Numbers& numbers) const override;
};

class ProgressBy : public ProgressTo {
public:
    static ProgressBy* create(double seconds, float by) { return createPooled<ProgressBy>(seconds, by); }
    void init(double seconds, float by) { set(seconds, Way::by, {by}); }
};

class ProgressFromTo : public ProgressTo {
public:
    static ProgressFromTo* create(double seconds, float from, float to) {
        return createPooled<ProgressFromTo>(seconds, from, to);
    }
    void init(double seconds, float from, float to) {
        ProgressTo::init(seconds, to);
        m_start = from;
    }
    void start(Node* node) override;

private:
    // Replaces `m_from` at each start, whatever percentage the timer has then.
    float m_start = 0;
};

// Fills time, for example between two members of a `Sequence`; it overrides nothing of its base.
class Delay : public IntervalAction {
public:
    static Delay* create(double seconds) { return createPooled<Delay>(seconds); }
};

}  // namespace stage
