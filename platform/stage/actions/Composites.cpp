/*
 * Plays actions inside other actions: in a row, side by side, repeatedly or backwards. Starting a
 * group makes its members wait; begin starts each when its turn comes, and end closes it. A group
 * is driven in one of two ways: step hands seconds to the members and passes on what is left,
 * while update works out each member's progress from the group's own.
 */
#include "Composites.h"

#include <algorithm>
#include <cmath>

#include "ActionManager.h"
#include "Clock.h"
#include "Director.h"

namespace stage {

void Group::init(const std::vector<Action*>& members) {
    m_members.clear();
    // Nulls are dropped, so the loops below can use member.action unchecked.
    for (Action* action : members)
        if (action) m_members.push_back({action, action->isPartOf(this) ? nullptr : action});
}

void Group::start(Node* node) {
    IntervalAction::start(node);
    for (Member& member : m_members) ready(member);
}

void Group::stop() {
    IntervalAction::stop();
    // Only playing members are told to stop; waiting ones become ended too and can't begin any
    // more.
    for (Member& member : m_members)
        if (std::exchange(member.state, Member::ended) == Member::playing) member.action->stop();
}

void Group::forEachPart(const std::function<void(const Action&)>& use) const {
    for (const Member& member : m_members) member.action->forEachPart(use);
}

void Group::ready(Member& member) {
    member.state = Member::waiting;
    member.action->m_stopped = false;
}

bool Group::begin(Member& member, double seconds) {
    if (member.state != Member::waiting) return true;
    // When the manager is ending the action, a member begins only if the seconds at hand reach its
    // first end: with 0.2 left, one of 0.5 stays waiting, while one of zero length still runs.
    if (Director::get().actions().lastMoment() && !reached(seconds, member.action->firstEnd())) return false;
    member.state = Member::playing;
    member.action->start(target());
    return true;
}

void Group::end(Member& member) {
    member.state = Member::ended;
    member.action->m_done = true;
}

double Group::play(Member& member, double seconds) {
    if (!begin(member, seconds)) return goesOn;
    const double left = member.action->step(seconds);
    // The member may have stopped this very group; then no other may follow.
    if (left < 0 || stopped()) return goesOn;
    end(member);
    return left;
}

bool Group::bring(Member& member, double progress, bool ends) {
    if (!ends && !std::isfinite(progress)) return false;  // takes no time, so it has only an end
    if (!begin(member, ends ? member.action->duration() : 0)) return false;
    // A stopped member gets no update but still ends on time, so what follows keeps its place.
    if (!member.action->stopped()) member.action->update(ends ? 1 : underway(progress));
    if (!ends || stopped()) return false;
    end(member);
    return true;
}

// --- Sequence

void Sequence::start(Node* node) {
    Group::start(node);
    m_current = 0;
    m_begun = 0;
}

double Sequence::step(double seconds) {
    m_elapsed += seconds;
    // A stopped sequence only counts time, so what follows it in an outer composite comes when
    // due: stopped at 1 of 3 seconds, it answers goesOn until 3.
    if (stopped()) return pass(0);
    for (; m_current < m_members.size(); ++m_current) {
        // With members of 0.5 and 1 second, a step of 0.7 leaves 0.2 for the second.
        seconds = play(m_members[m_current], seconds);
        if (seconds < 0) return goesOn;
    }
    return seconds;
}

void Sequence::update(float progress) {
    const double total = duration(), now = progress * total;
    for (; m_current < m_members.size(); ++m_current) {
        Member& member = m_members[m_current];
        const double length = member.action->duration(), end = m_begun + length;
        // A member that ends with the whole waits for progress 1, so rounding can't end it early.
        // With lengths 1 and 3 and progress 0.5, now is 2: the first ends, m_begun becomes 1 and
        // the second gets 1/3.
        const bool ends = progress == 1 || (end < total && reached(now, end));
        if (!bring(member, (now - m_begun) / length, ends)) return;
        m_begun = end;
    }
}

double Sequence::duration() const {
    double total = 0;
    for (const Member& member : m_members) total += member.action->duration();
    return total;
}

// --- Together

double Together::step(double seconds) {
    m_elapsed += seconds;
    if (stopped()) return pass(0);
    double left = seconds;
    for (Member& member : m_members) {
        if (member.state == Member::ended) continue;
        const double ofThis = play(member, seconds);
        if (stopped()) return goesOn;
        // goesOn is below any rest, so one member still playing keeps the whole going. When all
        // end, the longest decides: rests of 1.5 and 0.5 give 0.5.
        left = std::min(left, ofThis);
    }
    return left;
}

void Together::update(float progress) {
    const double total = duration(), now = progress * total;
    for (Member& member : m_members) {
        if (member.state == Member::ended) continue;
        const double length = member.action->duration();
        bring(member, now / length, progress == 1 || (length < total && reached(now, length)));
    }
}

double Together::duration() const {
    double longest = 0;
    for (const Member& member : m_members) longest = std::max(longest, member.action->duration());
    return longest;
}

double Together::firstEnd() const {
    double first = duration();
    for (const Member& member : m_members) first = std::min(first, member.action->firstEnd());
    return first;
}

// --- Repeat

void Repeat::init(Action* inner, unsigned times) {
    Group::init({inner});
    m_times = times;
}

void Repeat::start(Node* node) {
    Group::start(node);
    m_round = 0;
}

double Repeat::step(double seconds) {
    m_elapsed += seconds;
    if (stopped()) return pass(0);
    if (m_members.empty()) return seconds;
    while (m_round < m_times) {
        const double left = play(m_members[0], seconds);
        if (left < 0) return goesOn;
        ++m_round;
        ready(m_members[0]);
        const bool tookNoTime = reached(left, seconds);
        // Rounds that take no time would all spin through in one frame; above atOnce, each step
        // plays only one of them.
        if (tookNoTime && m_times > atOnce) return goesOn;
        seconds = left;
    }
    return seconds;
}

void Repeat::update(float progress) {
    if (m_members.empty()) return;
    const double length = m_members[0].action->duration();
    // Skips the rounds in between, so the end finishes one round instead of playing all that
    // remain.
    if (progress == 1 && m_times > atOnce) m_round = m_times - 1;
    while (m_round < m_times) {
        const double now = progress * duration() - length * m_round;
        // With rounds of 2 seconds and a duration of 6, progress 0.5 gives 3 for round 0, which
        // ends, and 1 for round 1, which gets 0.5.
        const bool ends = progress == 1 || (m_round + 1 < m_times && reached(now, length));
        if (!bring(m_members[0], now / length, ends)) return;
        ++m_round;
        ready(m_members[0]);
    }
}

// --- ReverseTime

void ReverseTime::update(float progress) {
    if (m_members.empty()) return;
    // The member starts just below 1 and arrives at 0. It never gets the 1 that ends it, so it is
    // marked ended separately.
    bring(m_members[0], 1 - progress, false);
    if (progress == 1) end(m_members[0]);
}

}  // namespace stage
