#include "CActionsManager.h"

#include <algorithm>
#include <cstdio>

#include "Alerts.h"
#include "CVarsContainer.h"
#include "ExecuteOperator.h"
#include "FindObjects.h"
#include "IGraphicInteface.h"
#include "Journal.h"
#include "NotificationCenter.h"
#include "Numbers.h"
#include "Random.h"
#include "ScriptExecutionInterface.h"
#include "qzLog.h"

namespace {
consteval int flag(const char* trigger) { return valueOf(CTriggerFlagsData, trigger); }

constexpr int touches = flag("onTouchesBegan") | flag("onTouchesMoved") | flag("onTouchesEnded");

bool hasTrigger(const QzActionsGroup& group, int flags) { return group.trigger.getFlags() & flags; }

// Which of an object's groups may play side by side, by "qzParallelActionsGroup".
bool isFree(const QzObject& object, const QzActionsGroup& group) {
    const auto noneRuns = [&](const auto& counts) {
        return std::none_of(object.m_actionGroups.begin(), object.m_actionGroups.end(),
                            [&](const auto& other) { return other->m_run && counts(*other); });
    };
    switch (object.parallelActionsGroup.getInt()) {
        case 0:  // one at a time
            return noneRuns([](const QzActionsGroup&) { return true; });
        case 1:  // each once at a time
            return !group.m_run;
        case 5:  // one of those that touches start, which may start again
            return !hasTrigger(group, touches) || noneRuns([&](const QzActionsGroup& other) {
                return &other != &group && hasTrigger(other, touches);
            });
        default:
            return true;
    }
}

// Groups that bring a disabled object back, or take it away, play all the same.
bool worksOnDisabled(const QzActionsGroup& group) {
    for (const auto& sequence : group.sequences)
        for (const auto& action : sequence->actions) switch (action->type.getEnum()) {
                case valueOf(CActionTypeEnumData, "enableObject"):
                case valueOf(CActionTypeEnumData, "toggleDisableEnable"):
                case valueOf(CActionTypeEnumData, "makeInvisible"):
                    return true;
            }
    return false;
}

bool isTurn(const QzObject& object, const QzActionsGroup& group) {
    const int64_t past = int64_t(object.m_triggerCount) + 1 - group.firstSequenceToRun.getInt();
    const int every = group.runEvery.getInt();
    return past == 0 || (past > 0 && every != 0 && past % every == 0);
}

bool isLeftToChance(const QzOperator& value) {
    const std::string& script = value.script.getString();
    return script.find("qzRand") != script.npos || script.find("math.random") != script.npos ||
           std::ranges::any_of(value.operands, [](const auto& operand) { return isLeftToChance(*operand); });
}

bool throwDie(const QzOperator& value, std::string& result) {
    const std::string& script = value.script.getString();
    const size_t place = script.find("qzRand");
    int low, high;
    if (place == std::string::npos || sscanf(&script[place], "qzRand(%d,%d)", &low, &high) != 2) return false;
    if (high < low) std::swap(low, high);
    const int64_t sides = int64_t(high) - low + 1;
    result = std::to_string(low + static_cast<int64_t>(stage::Random::real() * static_cast<double>(sides)));
    return true;
}
}  // namespace

bool CActionsManager::notify(eventType event, int layerTag, QzLayer* layer, QzObject* object) {
    const bool physics = m_engine.containsLayerTag(layerTag);
    switch (event) {
        case touchBegan:
            return (physics && m_engine.mouseJointTouchesBegan()) ||
                   triggerOnSprite(layer, object, flag("onTouchesBegan"));
        case touchMoved:
            return (physics && m_engine.mouseJointTouchesMoved()) ||
                   triggerOnSprite(layer, object, flag("onTouchesMoved"));
        case touchEnded:
        case touchCanceled:
            if (physics) m_engine.mouseJointTouchesEnded();
            return triggerOnSprite(layer, object,
                                   event == touchEnded ? flag("onTouchesEnded") : flag("onTouchesCanceled"));
        case tap:
            return triggerOnSprite(layer, object, flag("onTap"));
    }
    return false;
}

template <class Listens>
bool CActionsManager::offer(QzLayer* layer, QzObject& object, const Listens& listens) {
    bool started = false;
    // A condition is a script, which may add groups or take some away.
    for (size_t i = 0; i < object.m_actionGroups.size(); ++i)
        if (QzActionsGroup* group = object.m_actionGroups[i].get(); listens(*group))
            started |= playActionGroup(layer, &object, group);
    if (started) ++object.m_triggerCount;
    return started;
}

bool CActionsManager::triggerOnSprite(QzLayer* layer, QzObject* object, int trigger) {
    if (!object || !layer || !m_page) return false;
    if (trigger == flag("onTouchesMoved") && !object->m_bTouchMoveEnabled) return false;
    if (!(trigger & flag("automatic")) && !object->enabled.getBool()) return false;
    return offer(layer, *object, [&](const QzActionsGroup& group) { return hasTrigger(group, trigger); });
}

bool CActionsManager::playAutomatics(QzLayer* layer, QzObject* object, QzActionsGroup* group) {
    return playActionGroup(layer, object, group, group->triggerDelay.getFloat());
}

bool CActionsManager::shouldActionGroupRun(const QzObject& object, QzActionsGroup& group) {
    if (object.isRemoved() || std::ranges::find(m_starting, &group) != m_starting.end()) return false;
    if (group.m_bAlwaysRun) return true;
    if (group.m_runCount == group.maxNumberOfTimesToRun.getInt() || !isFree(object, group)) return false;
    if (group.condition) {
        std::string answer;
        if (calculateOperator(group.condition.get(), answer) != 0 || object.isRemoved()) return false;
        if (answer.empty() || answer == "0" || answer == "false") return false;
    }
    if (!object.enabled.getBool() && !worksOnDisabled(group)) return false;
    if (!isTurn(object, group)) return false;
    ++group.m_runCount;
    return true;
}

bool CActionsManager::playActionGroup(QzLayer* layer, QzObject* object, QzActionsGroup* group, float delay,
                                      bool fromPreviousStart, stage::Action* extra) {
    if (!shouldActionGroupRun(*object, *group)) return false;
    const int trigger = group->trigger.getFlags();
    if (trigger == flag("onTouchesBegan") || trigger == flag("onTouchesEnded"))
        qzPrint("CActionsManager::playActionGroup - on %s", object->image.getStringSafely(0).c_str());
    m_starting.push_back(group);
    m_engine.playActionGroup(layer, object, group, delay, fromPreviousStart, extra);
    m_starting.pop_back();
    return true;
}

void CActionsManager::notifyActionComplete(QzActionsGroup* group, QzObject* object, QzLayer* layer) {
    group->m_run = nullptr;
    if (m_page && hasTrigger(*group, flag("automatic") | flag("onTouchesBegan") | flag("notification")) &&
        !group->autoActionRunEvery.atDefault())
        playActionGroup(layer, object, group, group->autoActionRunEvery.getFloat(), true);
}

// --- Notifications

void CActionsManager::executeNotification(const std::string& name, QzObject* sender) {
    const QzScene* scene = m_page ? m_page->getScene() : nullptr;
    if (name.empty() || !scene) return;
    int number = 0;
    stage::leadingNumber(name, number);
    if (number < 1 || number > 900) {
        qzPrint("[Notifications] Posting notification %s", name.c_str());
        return WUX::NotificationCenter::sharedNotificationCenter().post(name);
    }
    stage::Journal::add("notification", number >= 850 ? "object" : "layer", {{"name", name}});
    if (number >= 850) {
        if (sender) executeTargetedNotification(name, sender);
    } else if (const QzLayer* layer = sender ? sender->m_pLayer.get() : nullptr) {
        for (QzObject* object : CCreativeStructHelper::getListOfNotificatedObjects(scene, name, layer->m_tag))
            executeTargetedNotification(name, object);
    }
}

void CActionsManager::executeTargetedNotification(const std::string& name, QzObject* target) {
    if (!target) WUX::qz_assert(__FILE__, __LINE__, "target");
    if (!m_page || !target || !target->m_pLayer) return;
    qzPrint("CActionsManager::executeNotification %s on %s", name.c_str(),
            target->image.getStringSafely(0).c_str());
    offer(target->m_pLayer.get(), *target, [&](const QzActionsGroup& group) {
        return hasTrigger(group, flag("notification")) && group.notificationIdentifyer.getString() == name;
    });
}

// --- Variables

int CActionsManager::setVariable(const std::string& name, const QzOperator* value) {
    std::string result;
    return setVariable(name, value, result);
}

int CActionsManager::setVariable(const std::string& name, const QzOperator* value, std::string& result) {
    if (!value) return -1;
    if (const auto thrown = m_thrown.extract(value))
        result = thrown.mapped();
    else if (!throwDie(*value, result) && calculateOperator(value, result) != 0)
        return -1;
    WUX::variables().setVar(name, result, true);
    return 0;
}

int CActionsManager::setBeforehand(const std::string& name, const QzOperator* value) {
    std::string result;
    const int code = setVariable(name, value, result);
    if (code == 0 && isLeftToChance(*value)) m_thrown[value] = result;
    return code;
}

int CActionsManager::calculateOperator(const QzOperator* value, std::string& result) {
    return ExecuteOperator(&WUX::variables(), m_scripts).execute(value, result);
}

bool CActionsManager::runConditionScript(const std::string& script) {
    bool holds = false;
    return m_scripts && m_scripts->evaluateCondition(script, holds) == 0 && holds;
}

WUX::CVarsContainer* CActionsManager::getVarContainer() const { return &WUX::variables(); }
