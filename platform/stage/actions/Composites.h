#pragma once

#include <concepts>
#include <vector>

#include "Action.h"

namespace stage {

// Base of the actions that play others. Null members are skipped; without members it does nothing.
class Group : public IntervalAction {
public:
    void init(const std::vector<Action*>& members);
    void start(Node* node) override;
    void stop() override;
    void forEachPart(const std::function<void(const Action&)>& use) const override;

protected:
    struct Member {
        Action* action;
        Ptr<Action> held;  // null when the action is a part of the group itself
        enum { waiting, playing, ended } state = waiting;
    };

    static void ready(Member& member);  // to play, also when it was stopped the last time
    // Starts a member that hasn't been. False when clean-up has left only this moment, and the member needs
    // more than the `seconds` that are left of it.
    bool begin(Member& member, double seconds);
    void end(Member& member);
    // Steps a member, started when need be, and answers as `step` does.
    double play(Member& member, double seconds);
    // The same by progress, for a group that plays in an ease; true when the member has ended. What ends
    // together with the group must not end before it: the ease may go beyond the end and return.
    bool bring(Member& member, double progress, bool ends);

    std::vector<Member> m_members;
};

// One after another without gaps: what takes no time runs in the same frame.
class Sequence : public Group {
public:
    static Sequence* create(const std::vector<Action*>& members) { return createPooled<Sequence>(members); }
    static Sequence* create(std::convertible_to<Action*> auto... members) { return create({members...}); }

    void start(Node* node) override;
    double step(double seconds) override;
    void update(float progress) override;
    double duration() const override;
    double firstEnd() const override { return m_members.empty() ? 0 : m_members[0].action->firstEnd(); }

private:
    size_t m_current = 0;
    double m_begun = 0;  // when the current member began; counted when driven by progress
};

// All at once, stepped in list order; lasts as long as the longest.
class Together : public Group {
public:
    static Together* create(const std::vector<Action*>& members) { return createPooled<Together>(members); }
    static Together* create(std::convertible_to<Action*> auto... members) { return create({members...}); }

    double step(double seconds) override;
    void update(float progress) override;
    double duration() const override;
    double firstEnd() const override;
};

class Repeat : public Group {
public:
    static constexpr unsigned forever = ~0u;
    static Repeat* create(Action* inner, unsigned times) { return createPooled<Repeat>(inner, times); }
    void init(Action* inner, unsigned times);

    void start(Node* node) override;
    double step(double seconds) override;
    void update(float progress) override;
    double duration() const override {
        return m_members.empty() ? 0 : m_members[0].action->duration() * m_times;
    }
    double firstEnd() const override { return duration() > 0 ? m_members[0].action->firstEnd() : 0; }

private:
    // Beyond this number, rounds that take no time come one per frame: nobody waits for so many at once.
    static constexpr unsigned atOnce = 100'000;
    unsigned m_times = 0, m_round = 0;
};

class RepeatForever : public Repeat {
public:
    static RepeatForever* create(Action* inner) { return createPooled<RepeatForever>(inner); }
    void init(Action* inner) { Repeat::init(inner, forever); }
};

// Plays an action from its end to its start: page curls that lay a page down.
class ReverseTime : public Group {
public:
    static ReverseTime* create(Action* inner) { return createPooled<ReverseTime>(inner); }
    void init(Action* inner) { Group::init({inner}); }

    void update(float progress) override;
    double duration() const override { return m_members.empty() ? 0 : m_members[0].action->duration(); }
};

}  // namespace stage
