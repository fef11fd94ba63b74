/*
 * Four actions around variables and what UserDataService keeps. A new value goes through the
 * operator calculator in set(), and the string that comes out of it is what is put for the next
 * start. Loading goes the other way: the kept string is given to the variable at once, and a Call
 * then runs it through set() when the group plays.
 */
#include "Actions.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "FindLayers.h"
#include "LayerStructs.h"
#include "LogicStructs.h"
#include "OperatorCalculatorInterface.h"
#include "UserDataService.h"
#include "VarsModificationScheduler.h"

// Variables, and what is kept of them for the next start of the app.

using WUX::UserDataService;

namespace {

// A value that can't be worked out changes nothing, and leaves what was kept.
void set(const QzActionStructVariable& data, const QzOperator* value) {
    const std::string name = data.variable.getString();
    OperatorCalculatorInterface* calculator = CQZActionsInterfaces::ms_pOperatorCalculator;
    std::string result;
    if (!calculator || calculator->setVariable(name, value, result) != 0) return;
    const bool later = data.saveLater.getBool();
    // With saveLater the result is put but not saved, and with save at 1 alone it is put and
    // saved. With neither, only the variable changes.
    if (later || data.save.getInt() == 1) UserDataService::instance().put(name, result);
    if (!later && data.save.getInt() == 1) UserDataService::instance().saveWithFrame();
}

void CQZSetVariableAction(const QzActionStructVariable& data, const ActionInfo&) {
    set(data, data.variableOperator.get());
}

// The variable has its value before anything of the group plays, so that its conditions and texts know it.
stage::Action* CQZLoadVariableAction(const QzActionStructVariable& data, const ActionInfo& info) {
    const std::string name = data.variable.getString();
    UserDataService& userData = UserDataService::instance();
    std::string kept = userData.get(name);
    if (!userData.isKept(name)) {
        userData.put(name, "0", UserDataService::loadedVariables);
        kept = userData.get(name, UserDataService::firstGifts);
        if (!kept.empty()) userData.put(name, kept);
        userData.saveWithFrame();
        // Other gifts may have waited for it.
        WUX::variables().setVar(name, kept.empty() ? "0" : kept, true);
        if (auto* changes = CQZActionsInterfaces::ms_pVarsModificationScheduler) changes->isLoaded(name);
        // Read again after isLoaded, so that a value put under this name meanwhile is the one used
        // below.
        kept = userData.get(name);
    }
    // Works on a copy, so the kept value doesn't end up as the constant in the action's own data.
    QzOperator value = data.variableOperator ? *data.variableOperator : QzOperator();
    value.constant.setString(kept.empty() ? "0" : kept);
    WUX::variables().setVar(name, value.constant.getString(), true);
    return stage::Call::create([=, &data] {
        // The lambda holds data by reference, so it looks at pQzActionStruct before using it.
        if (info.pQzActionStruct) set(data, &value);
    });
}

// The other half of saveLater: set() only puts such values and leaves the saving to a call like
// this.
void CQZSavePendingVariables(const QzActionStructBase&, const ActionInfo&) {
    UserDataService::instance().save();
}

void CQZSetLaodAtInit(const QzActionStructLoadAtInit& data, const ActionInfo& info) {
    const QzScene* scene = CCreativeStructHelper::getScene(info.pQzScenes.get(), data.targetScene.getInt());
    if (QzLayer* layer = CCreativeStructHelper::getLayer(scene, data.targetLayer.getString()))
        layer->loadAtInit.setBool(data.loadAtInitVal.getBool());
}

}  // namespace

void registerVariableActions(CActionsFactory& actions) {
    actions.add("setVariable", CQZSetVariableAction);
    actions.add("loadVariable", CQZLoadVariableAction);
    actions.add("savePendingVariables", CQZSavePendingVariables);
    actions.add("setLoadAtInitVal", CQZSetLaodAtInit);
}
