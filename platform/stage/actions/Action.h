#pragma once

#include <functional>

#include "Counted.h"

namespace stage {

class Node;

// Something that plays on a node. Most of the player's actions derive from one of the kinds in Actions.h:
// they are made by a default constructor and get their data by `init…` at any time before the start.
//
// A default-constructed action is a zero-length no-op. Composites keep the very objects they are given.
class Action : public virtual Counted {
public:
    virtual void start(Node* node);
    // Steps by `seconds` and answers what of them was left when the action ended, or `goesOn`.
    virtual double step(double seconds) = 0;
    static constexpr double goesOn = -1;
    // Brings the action to a place between 0 and 1; eases go beyond. Exactly 1 is the end, and comes once.
    virtual void update(float /*progress*/) {}
    // From now on nothing more of the action runs, zero-length or not. As part of a composite it keeps its
    // time: what follows it comes when it would have come.
    virtual void stop();
    virtual bool isDone() const { return m_done; }
    virtual double duration() const { return 0; }           // exact for any nesting, readable before the run
    virtual double firstEnd() const { return duration(); }  // when the first of its parts ends
    virtual Action* clone() const { return nullptr; }
    virtual void forEachPart(const std::function<void(const Action&)>& use) const { use(*this); }

    Node* target() const { return m_target.get(); }
    int tag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }

protected:
    bool stopped() const { return m_stopped; }
    static float underway(double progress);  // as `update` takes it, but never 1: that is the end

    Weak<Node> m_target;

private:
    friend class ActionManager;
    friend class Group;
    int m_entry = -1;  // the action manager's note: where it stands among the running ones
    int m_tag = -1;
    bool m_stopped = false, m_done = false;
};

// Done in one step: `update` is called exactly once per run, with 1.
class InstantAction : public Action {
public:
    void init() {}
    double step(double seconds) override;
};

// Runs `update` from 0 to exactly 1, the last value once per run, also when the duration is 0.
class IntervalAction : public Action {
public:
    void init(double seconds) { m_duration = seconds > 0 ? seconds : 0; }
    void start(Node* node) override;
    double step(double seconds) override;
    double duration() const override { return m_duration; }

protected:
    double pass(double seconds);  // only moves the time on; answers as `step` does

    double m_duration = 0, m_elapsed = 0;
};

}  // namespace stage
