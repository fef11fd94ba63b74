/*
 * Runs XML functions and scripts, and calls methods or sets properties of behaviours. Functions
 * and scripts go straight to their shared managers and are skipped when these aren't set. The two
 * behaviour actions share withBehavior, which finds the behaviour first and returns a Call that
 * uses it later. Their own work is done in CQZRunBehaviorMethod and CQZSetBehaviorProperties.
 */
#include "Actions.h"
#include "AuthorMessage.h"
#include "Behavior.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "IBehaviorManager.h"
#include "IFunctionsManager.h"
#include "LogicStructs.h"
#include "ScriptExecutionInterface.h"

// Functions that are written in XML, scripts, and the behaviours attached to objects and layers.

using Interfaces = CQZActionsInterfaces;

namespace {

void CQZRunFunction(const QzActionRunFunction& data, const ActionInfo& info) {
    const Attributes& values = data.functionParams.getParamAttribute(0);
    if (IFunctionsManager* functions = Interfaces::ms_pFunctionsManager)
        functions->runFunction(data.name.getString(), info.pQzObject.get(),
                               std::map<std::string, std::string>(values.begin(), values.end()));
}

void CQZRunScriptAction(const QzActionRunScriptStruct& data, const ActionInfo&) {
    if (Interfaces::ms_pScriptExecution) Interfaces::ms_pScriptExecution->run(data.script.getString());
}

// --- Behaviours. They are looked up when the group starts.

template <class Struct>
using Use = void (*)(const Struct&, WUX::Behavior&);

// The function is a template argument, so each instance is a plain handler that can be registered
// like the others.
template <class Struct, Use<Struct> use>
stage::Action* withBehavior(const Struct& data, const ActionInfo& info) {
    const IBehaviorManager* behaviors = Interfaces::ms_pBehaviorManager;
    const std::string name = data.behaviorName.getString();
    // Without a targetId the behaviour is sought on the action's own object, otherwise through the
    // manager. The weak pointer covers a behaviour that vanishes before the Call runs; that ends
    // in the same message as one never found.
    const stage::Weak<WUX::Behavior> behavior = data.targetId.atDefault() ? info.pQzObject->getBehavior(name)
                                                : behaviors
                                                    ? behaviors->getBehavior(data.targetId.getString(), name)
                                                    : nullptr;
    // The record is held by reference, so the test of pQzActionStruct must stay ahead of its first
    // use. Method, parameters and properties are read only when the Call runs.
    return stage::Call::create([=, &data] {
        if (!info.pQzActionStruct) return;
        if (behavior) return use(data, *behavior.get());
        authorMessage("Failed to find behavior name " + name + " on target id " + data.targetId.getString(),
                      data.getType() == "runBehaviorMethod" ? "RunBehaviorMethod error"
                                                            : "SetBehaviorProperties error");
    });
}

// "a,,b" are three; what stands beside a comma counts, blanks too.
std::vector<std::string> splitAtCommas(const std::string& text) {
    std::vector<std::string> parts;
    // The end of the text counts as a last comma. Since from may equal the size, "a," gives "a"
    // and an empty part, and an empty text gives one empty part.
    for (size_t from = 0, comma; from <= text.size(); from = comma + 1) {
        comma = std::min(text.find(',', from), text.size());
        parts.push_back(text.substr(from, comma - from));
    }
    return parts;
}

void CQZRunBehaviorMethod(const QzActionStructRunBehaviorMethod& data, WUX::Behavior& behavior) {
    const bool inOneText = !data.parameters.atDefault();
    if (inOneText && !data.parameter.atDefault())
        return authorMessage("Not allowed to run behavior method on both qzParameters and qzParameter",
                             "RunBehaviorMethod error");
    // "qzParameters" is one text that is split at commas; "qzParameter" is already a list, whose
    // entries may contain commas.
    behavior.callMethod(
        data.method.getString(),
        inOneText ? splitAtCommas(data.parameters.getString()) : data.parameter.getStringList(), true);
}

void CQZSetBehaviorProperties(const QzActionStructSetBehaviorProperties& data, WUX::Behavior& behavior) {
    const Attributes values = data.properties.getParamAttribute(0);
    behavior.setProperties({values.begin(), values.end()}, false);
}

}  // namespace

void registerScriptActions(CActionsFactory& actions) {
    actions.add("runqzFunction", CQZRunFunction);
    actions.add("runScript", CQZRunScriptAction);
    actions.add("runBehaviorMethod", withBehavior<QzActionStructRunBehaviorMethod, CQZRunBehaviorMethod>);
    actions.add("setBehaviorProperties",
                withBehavior<QzActionStructSetBehaviorProperties, CQZSetBehaviorProperties>);
}
