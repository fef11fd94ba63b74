#include "EarlyVariables.h"

#include <algorithm>

#include "CActionsManager.h"
#include "CVarsContainer.h"
#include "HasWord.h"
#include "IGraphicInteface.h"
#include "InstantActions.h"
#include "LogicStructs.h"
#include "Scene.h"

using stage::Call;
using stage::Weak;
using WUX::variables;

namespace {
bool reads(const QzOperator& value, const std::string& name) {
    return value.variable.getString() == name || hasWord(value.script.getString(), name) ||
           std::ranges::any_of(value.operands, [&](const auto& operand) { return reads(*operand, name); });
}
}  // namespace

void EarlyVariables::set(const QzActionStructVariable& action) {
    const std::string name = action.variable.getString();
    const QzOperator* value = action.variableOperator.get();
    const auto* known = variables().find(name);
    const Counter counter{known ? std::optional(known->text) : std::nullopt, ""};
    if (m_actions.setBeforehand(name, value) != 0) return;
    if (reads(*value, name))
        m_counters.try_emplace(name, counter).first->second.now = variables().getStringVar(name);
    stage::Scene* page = m_engine.getActiveScene();
    if (!page || std::exchange(m_isWaiting, true)) return;
    // Actions play in the order in which they were started: this one before the groups.
    page->run(Call::create([self = Weak(this)] {
        if (self) self->groupsPlay();
    }));
}

void EarlyVariables::groupsPlay() {
    m_isWaiting = false;
    for (const auto& [name, counter] : std::exchange(m_counters, {}))
        if (variables().getStringVar(name) != counter.now)
            continue;  // a script has set it meanwhile
        else if (counter.before)
            variables().setVar(name, *counter.before, true);
        else
            variables().unsetVar(name);
    // With the next frame: what plays after a delay is worked out then.
    m_engine.getActiveScene()->run(Call::create([self = Weak(this)] {
        if (self) self->m_actions.forgetBeforehand();
    }));
}
