#include "DebugActions.h"

#include <arpa/inet.h>

#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "DataStructs.h"
#include "DebugLayerManager.h"
#include "DebugServer.h"
#include "DebugStructs.h"
#include "Director.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "Label.h"
#include "qzLog.h"

namespace {

IContentController* book() { return CQZActionsInterfaces::ms_pContentController; }

void CQZSetDebugLogFilter(const QzActionStructSetDebugLogFilter& data, const ActionInfo&) {
    if (DebugLayerManager* log = DebugLayerManager::get()) log->setFilter(data.logFilter.getString());
}

// Written when the group starts, even if it never comes to this action.
stage::Action* CQZDebugMenuLog(const QzActionStructData& data, const ActionInfo&) {
    if (!data.data.atDefault())
        WUX::Logger::instance().logEvent(WUX::logActions, data.data.getString(), WUX::levelInfo);
    return nullptr;
}

void CQZSendDebugLogByMail(const QzActionStructBase&, const ActionInfo&) {
    if (DebugLayerManager* log = DebugLayerManager::get()) log->sendLogByMail();
}

// The tester has typed the address into a label that begins with "IP:".
void CQZSetIPAddress(const QzActionStructBase&, const ActionInfo& info) {
    const QzLayer* layer = CCreativeStructHelper::getLayer(info.pQzScene.get(), "ipAddressLayer");
    const QzObject* object = layer ? CCreativeStructHelper::getObjectByQzId(layer, "ipAddress") : nullptr;
    const auto* label = dynamic_cast<const stage::Label*>(object ? object->getEngineNode() : nullptr);
    if (!label || !DebugServer::get()) return;
    const std::string address = label->text().size() > 3 ? label->text().substr(3) : "";
    in_addr number;
    if (inet_pton(AF_INET, address.c_str(), &number) != 1)
        return qzPrint("CQZSetIPAddress::update - DebugServer - IP is not valid");
    DebugServer::get()->connectToServer(address);
}

void CQZDisconnectFromServer(const QzActionStructBase&, const ActionInfo&) {
    if (DebugServer* server = DebugServer::get()) server->disconnectFromServer();
}

void CQZToggleFPSDisplay(const QzActionStructBase&, const ActionInfo&) {
    stage::Director& director = stage::Director::get();
    director.setStatistics(!director.statistics());
}

void CQZShowSceneDebugMemoryAction(const QzActionStructBase&, const ActionInfo&) {
    if (book()) book()->showSceneMemoryDebug(book()->getSceneIndex());
}

void CQZShowContentDebugMemoryAction(const QzActionStructBase&, const ActionInfo&) {
    if (book()) book()->showContentMemoryDebug();
}

}  // namespace

void registerDebugActions() {
    CActionsFactory& actions = CActionsFactory::instance();
    actions.add("setDebugLogFilter", CQZSetDebugLogFilter);
    actions.add("debugMenuLog", CQZDebugMenuLog);
    actions.add("sendDebugLog", CQZSendDebugLogByMail);
    actions.add("setIPAddress", CQZSetIPAddress);
    actions.add("disconnectFromServer", CQZDisconnectFromServer);
    actions.add("toggleFPSDisplay", CQZToggleFPSDisplay);
    actions.add("showSceneDebugMemory", CQZShowSceneDebugMemoryAction);
    actions.add("showContentDebugMemory", CQZShowContentDebugMemoryAction);
}
