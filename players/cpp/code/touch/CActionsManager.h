#pragma once

#include <map>
#include <vector>

#include "IEventObserver.h"
#include "INotificationExecutor.h"
#include "IPage.h"
#include "OperatorCalculatorInterface.h"

class IGraphicInteface;

// Finds the action groups that a touch, a notification or the start of a page sets in motion, and lets those
// play whose limits, condition and object allow it. Before the first page nothing plays.
class CActionsManager : public IEventObserver,
                        public INotificationExecutor,
                        public OperatorCalculatorInterface {
public:
    CActionsManager(IGraphicInteface& engine, WUX::ScriptExecutionInterface* scripts)
        : m_engine(engine), m_scripts(scripts) {}
    void setPage(const IPage* page) { m_page = page; }

    // --- What happens to objects
    bool notify(eventType event, int layerTag, QzLayer* layer, QzObject* object) override;
    void notifyActionComplete(QzActionsGroup* group, QzObject* object, QzLayer* layer) override;
    // Offers the trigger to all the object's groups; true when one started. It counts once, however many did.
    bool triggerOnSprite(QzLayer* layer, QzObject* object, int trigger);
    bool playAutomatics(QzLayer* layer, QzObject* object, QzActionsGroup* group);

    bool playActionGroup(QzLayer* layer, QzObject* object, QzActionsGroup* group, float delay = 0,
                         bool fromPreviousStart = false, stage::Action* extra = nullptr) override;
    void executeNotification(const std::string& name, QzObject* sender = nullptr) override;
    void executeTargetedNotification(const std::string& name, QzObject* target) override;

    // --- Variables. "qzRand(1,6)" in the script of a value throws a die.
    int setVariable(const std::string& name, const QzOperator* value) override;
    int setVariable(const std::string& name, const QzOperator* value, std::string& result) override;
    int calculateOperator(const QzOperator* value, std::string& result) override;
    // The same, but a die that is thrown keeps its number the next time, unless that is forgotten.
    int setBeforehand(const std::string& name, const QzOperator* value);
    void forgetBeforehand() { m_thrown.clear(); }
    bool runConditionScript(const std::string& script) override;
    WUX::ScriptExecutionInterface* getScriptExecute() const override { return m_scripts; }
    WUX::CVarsContainer* getVarContainer() const override;

private:
    bool shouldActionGroupRun(const QzObject& object, QzActionsGroup& group);  // then the run counts
    template <class Listens>
    bool offer(QzLayer* layer, QzObject& object, const Listens& listens);

    IGraphicInteface& m_engine;
    WUX::ScriptExecutionInterface* m_scripts;
    stage::Weak<const IPage> m_page;
    std::map<const QzOperator*, std::string> m_thrown;  // beforehand
    // Some actions post notifications as they are made: none starts a group that is still being started.
    std::vector<const QzActionsGroup*> m_starting;
};
