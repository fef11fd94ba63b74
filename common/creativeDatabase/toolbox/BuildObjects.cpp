#include "BuildObjects.h"

#include "Numbers.h"
#include "StructFactories.h"

namespace CCreativeStructHelper {

QzActionsGroup& addNewActionGroup(QzObject& object) {
    return *object.m_actionGroups.emplace_back(std::make_unique<QzActionsGroup>());
}

QzActionsGroup& addNewActionGroup(QzObject& object, int trigger) {
    QzActionsGroup& group = addNewActionGroup(object);
    group.trigger.setFlags(trigger);
    return group;
}

QzActionsGroup& addNewConditionActionGroup(QzObject& object, int trigger, const std::string& variable,
                                           const std::string& value) {
    QzActionsGroup& group = addNewActionGroup(object, trigger);
    group.condition = std::make_unique<QzOperator>();
    group.condition->script.setString("return (" + variable + " == " + value + ")");
    return group;
}

QzActionsGroup& addNewConditionActionGroup(QzObject& object, int trigger, const std::string& variable,
                                           float value) {
    return addNewConditionActionGroup(object, trigger, variable, stage::text(value));
}

QzSequenceGroup& addNewActionsSequence(QzActionsGroup& group, bool first) {
    return **group.sequences.insert(first ? group.sequences.begin() : group.sequences.end(),
                                    std::make_unique<QzSequenceGroup>());
}

namespace {
QzActionStructBase* add(QzSequenceGroup& sequence, std::unique_ptr<QzActionStructBase> action) {
    return action ? sequence.actions.emplace_back(std::move(action)).get() : nullptr;
}
}  // namespace

QzActionStructBase* createAndAddNewAction(QzSequenceGroup& sequence, int type) {
    return add(sequence, CCreativeStructActionsFactory::instance().create(type));
}

QzActionStructBase* createAndAddNewAction(QzSequenceGroup& sequence, const std::string& function) {
    return add(sequence, CDynamicSturctFactory::instance().create(function));
}

QzActionStructVariable& createSetVariableAction(QzSequenceGroup& sequence, const std::string& variable,
                                                const std::string& value) {
    auto action = std::make_unique<QzActionStructVariable>();
    action->type.setEnum(valueOf(CActionTypeEnumData, "setVariable"));
    action->variable.setString(variable);
    action->variableOperator.reset(new QzOperator);
    action->variableOperator->constant.setString(value);
    return static_cast<QzActionStructVariable&>(*sequence.actions.emplace_back(std::move(action)));
}

QzObject* createAndAddNewObject(QzLayer& layer, int type, bool first) {
    auto object = CCreativeStructObjectsFactory::instance().create(type);
    const QzObject* before = first && !layer.m_childObjects.empty() ? layer.m_childObjects[0].get() : nullptr;
    return object ? layer.add(std::move(object), before) : nullptr;
}

}  // namespace CCreativeStructHelper
