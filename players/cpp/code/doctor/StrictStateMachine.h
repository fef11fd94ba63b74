#pragma once

#include <algorithm>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "Alerts.h"
#include "qzLog.h"

namespace DoctorGame {

// Flat states, told as a table of the owner's methods:
//
//     {{{"Idle", "idle", &Tool::dropped}, {"Moving", "moving"}},  // state, trace, entry
//      {{"Idle", "EvDrag", always, nothing, "Moving"},            // state, event, guard, action, next state
//       {"Idle", "EvRelease"},                                    // expected, but ignored
//       {"Moving", "EvDrag", &Tool::isOnTarget, &Tool::treat, "Idle"}}}
//
// The first row whose guard holds runs its action and then enters the next state, if it names one. An event
// for which the state has no row at all is reported to authors. One that is sent while another is being
// processed waits for its turn.
template <class Owner>
class StrictStateMachine {
public:
    using Name = std::string_view;
    struct State {
        Name name;
        const char* trace;
        void (Owner::*entry)() = nullptr;
    };
    struct Row {
        Name state, event;
        bool (Owner::*guard)() = nullptr;
        void (Owner::*action)() = nullptr;
        Name next = {};
    };
    struct Table {
        std::vector<State> states;  // the first is the initial one
        std::vector<Row> rows;
    };

    // Machines that share a table tell their states apart by a prefix.
    StrictStateMachine(Owner& owner, const Table& table, Name name, Name statePrefix = {})
        : m_owner(owner), m_table(table), m_name(name), m_statePrefix(statePrefix) {}

    // Enters the initial state at once, also from inside the action of a row without a next state.
    void start() { enter(m_table.states.front().name); }
    bool isIn(Name state) const { return m_state == state; }

    void process(Name event) {
        m_events.push_back(event);
        if (m_events.size() > 1) return;
        for (; !m_events.empty(); m_events.pop_front()) react(m_events.front());
    }

private:
    void react(Name event) {
        bool expected = false;
        for (const Row& row : m_table.rows) {
            if (row.state != m_state || row.event != event) continue;
            expected = true;
            if (row.guard && !(m_owner.*row.guard)()) continue;
            if (row.action) (m_owner.*row.action)();
            if (!row.next.empty()) enter(row.next);
            return;
        }
        if (expected) return;
        using Text = std::string;
        WUX::qz_alert_user("Error",
                           "DoctorGame::" + Text(m_name) +
                               "StateMachineImpl received an unexpected event DoctorGame::" + Text(event) +
                               " while in state DoctorGame::" + Text(m_statePrefix) + Text(m_state) + "\n");
    }

    void enter(Name name) {
        const auto state = std::ranges::find(m_table.states, name, &State::name);
        if (state == m_table.states.end()) return WUX::qz_assert(__FILE__, __LINE__, "Unhandled state");
        m_state = name;
        qzPrint("%s", state->trace);
        if (state->entry) (m_owner.*state->entry)();
    }

    Owner& m_owner;
    const Table& m_table;
    Name m_name, m_statePrefix, m_state;
    std::deque<Name> m_events;  // the first is being processed
};

inline constexpr std::nullptr_t always = nullptr, nothing = nullptr;

}  // namespace DoctorGame
