#pragma once

#include <map>
#include <optional>
#include <string>

#include "Weak.h"

class CActionsManager;
class IGraphicInteface;
struct QzActionStructVariable;

// What automatic groups set is set before they play, too: the conditions of other groups see it from the
// start. Then everything plays as it is written. A die that was thrown keeps its number for its action, and a
// variable that is worked out from itself gets its old value back, or it would count twice.
class EarlyVariables : public stage::Watched {
public:
    EarlyVariables(const IGraphicInteface& engine, CActionsManager& actions)
        : m_engine(engine), m_actions(actions) {}
    void set(const QzActionStructVariable& action);  // before its group starts

private:
    struct Counter {
        std::optional<std::string> before;
        std::string now;
    };
    void groupsPlay();

    const IGraphicInteface& m_engine;
    CActionsManager& m_actions;
    std::map<std::string, Counter> m_counters;
    bool m_isWaiting = false;  // until they play
};
