#pragma once

#include <functional>
#include <vector>

#include "Counted.h"
#include "Values.h"

namespace stage {

class Node;

// Something that plays on a node. Most of the player's actions derive from one of the kinds below: they are
// made by a default constructor and get their data by `init…` at any time before the start.
//
// A default-constructed action is a zero-length no-op. Composites keep the very objects they are given.
class Action : public virtual Counted {
public:
    virtual void start(Node* node) { m_target = node; }
    // Steps by `seconds` and answers what of it was left when the action ended. 0 while it goes on.
    virtual double step(double seconds) = 0;
    virtual void update(float /*progress*/) {}
    virtual void stop();  // nothing more of the action runs, zero-length or not
    virtual bool isDone() const = 0;
    virtual double duration() const { return 0; }  // exact for any nesting, readable before the run
    virtual Action* clone() const { return nullptr; }

    Node* target() const { return m_target; }
    int tag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }

protected:
    Node* m_target = nullptr;  // the manager keeps it alive while the action runs
    int m_tag = -1;
};

// Done in one step: `update` is called exactly once per run, with 1.
class InstantAction : public Action {
public:
    void start(Node* node) override;
    double step(double seconds) override;
    bool isDone() const override { return m_done; }

private:
    bool m_done = false;
};

// Runs `update` from 0 to exactly 1, the last value once per run, also when the duration is 0.
class IntervalAction : public Action {
public:
    void init(double seconds) { m_duration = seconds > 0 ? seconds : 0; }
    void start(Node* node) override;
    double step(double seconds) override;
    bool isDone() const override { return m_done; }
    double duration() const override { return m_duration; }
    double elapsed() const { return m_elapsed; }

protected:
    double m_duration = 0, m_elapsed = 0;
    bool m_done = false;
};

}  // namespace stage
