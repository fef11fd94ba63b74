/*
 * Ties the action names that content writes to the functions that carry them out, and adds those
 * of two further groups to the same factory. The functions hold little state of their own: they
 * hand on to the log layer, the debug server, the settings or the book's controller. Those that
 * return a stage::Action* do their work while the action is being made and give back null, so
 * nothing is left to run later.
 */
#include "DebugActions.h"

#include <arpa/inet.h>

#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "ConfigurationService.h"
#include "DataStructs.h"
#include "DebugLayerManager.h"
#include "DebugServer.h"
#include "DebugStructs.h"
#include "Director.h"
#include "IContentController.h"
#include "Label.h"
#include "MailComposerViewController.h"
#include "MembersReport.h"
#include "ReportTexts.h"
#include "TextField.h"
#include "Texts.h"
#include "ToolNodes.h"
#include "qzLog.h"

using WUX::CMService;
using WUX::ConfigurationService;

namespace {

// May be null, so each caller tests it before use.
IContentController* book() { return CQZActionsInterfaces::ms_pContentController; }

void CQZSetDebugLogFilter(const QzActionStructSetDebugLogFilter& data, const ActionInfo&) {
    if (DebugLayerManager* log = DebugLayerManager::get()) log->setFilter(data.logFilter.getString());
}

void CQZSendDebugLogByMail(const QzActionStructBase&, const ActionInfo&) {
    if (DebugLayerManager* log = DebugLayerManager::get()) log->sendLogByMail();
}

// The tester has typed the address into a label that begins with "IP:".
void CQZSetIPAddress(const QzActionStructBase&, const ActionInfo& info) {
    const QzLayer* layer = CCreativeStructHelper::getLayer(info.pQzScene.get(), "ipAddressLayer");
    const auto* label = dynamic_cast<const stage::Label*>(nodeOf(layer, "ipAddress"));
    if (!label || !DebugServer::get()) return;
    const auto* field = dynamic_cast<const stage::TextField*>(label);
    const std::string typed = field ? field->string() : label->text();  // without the cursor
    // "IP:" has three characters, which are cut off without a look at them. A text no longer than
    // that leaves an empty address, which the test below refuses.
    const std::string address = typed.size() > 3 ? typed.substr(3) : "";
    in_addr number;
    // inet_pton gives 1 only for four decimal numbers with dots, so names of hosts are turned
    // away. Only its answer counts here; the server gets the address as text.
    if (inet_pton(AF_INET, address.c_str(), &number) != 1)
        return qzPrint("CQZSetIPAddress::update - DebugServer - IP is not valid");
    DebugServer::get()->connectToServer(address);
}

void CQZDisconnectFromServer(const QzActionStructBase&, const ActionInfo&) {
    if (DebugServer* server = DebugServer::get()) server->disconnectFromServer();
}

void CQZDebugLogAction(const QzActionStructBase&, const ActionInfo&) {
    // Static, so it counts on across scenes for as long as the app runs. From −1, the first call
    // prints 0.
    static int counter = -1;
    ++counter;  // also while nothing is logged
    qzPrint("CQZDebugLogAction::execute %d\n", counter);
}

// For the label that shows this variable.
void CQZShowVersionInfo(const QzActionStructBase&, const ActionInfo&) {
    const std::string version = ConfigurationService::instance().getValue("versionInfo");
    WUX::variables().setVar(
        "versionInfo",
        version.empty() ? "version information not provided" : qzUtils::findReplace(version, "##", "\n"),
        false);
}

void CQZPrintConfigValues(const QzActionStructBase&, const ActionInfo&) {
    const auto& settings = ConfigurationService::instance();
    // One of the two settings is enough, but it must be exactly "yes".
    if (settings.getValue("debugPlayer") != "yes" && settings.getValue("testbuildmode") != "yes")
        return qzLog(6, "QZ", "printConfig works only in the debug player and in test builds");
    MailComposerViewController mail;
    mail.subject = "Config values - " + qzUtils::getTimeAsString();
    // The pre element keeps the line breaks of the values; escaping keeps a "<" in a value from
    // being read as a tag.
    mail.body = "<pre>" + qzUtils::escaped(settings.getConfigValuesAsString()) + "</pre>";
    mail.SendMail();
}

void CQZToggleFPSDisplay(const QzActionStructBase&, const ActionInfo&) {
    stage::Director& director = stage::Director::get();
    director.setStatistics(!director.statistics());
}

void CQZShowSceneDebugMemoryAction(const QzActionStructBase&, const ActionInfo& info) {
    const int scene = CCreativeStructHelper::getSceneIndex(info.pQzScenes.get(), info.pQzScene.get());
    // A negative index stands for no scene of this book and must not reach the controller.
    if (book() && scene >= 0) book()->showSceneMemoryDebug(scene);
}

void CQZShowContentDebugMemoryAction(const QzActionStructBase&, const ActionInfo&) {
    if (book()) book()->showContentMemoryDebug();
}

// --- Done when the group starts, even if it never comes to these actions.

stage::Action* CQZDebugMenuLog(const QzActionStructData& data, const ActionInfo&) {
    // An action whose text was never set logs nothing, rather than an empty event.
    if (!data.data.atDefault())
        WUX::Logger::instance().logEvent(WUX::logActions, data.data.getString(), WUX::levelInfo);
    return nullptr;
}

// One function for two actions: "generateResourcesReports" passes false and
// "removeUnusedResources" true to the same call of the controller.
template <bool erase>
stage::Action* reports(const QzActionStructBase&, const ActionInfo&) {
    if (book()) book()->generateReports(erase);
    return nullptr;
}

stage::Action* CQZPrintAllMembersReport(const QzActionStructBase&, const ActionInfo&) {
    CCreativeStructHelper::getMirovelMembersReport();
    return nullptr;
}

stage::Action* CQZClearCache(const QzActionStructBase&, const ActionInfo&) {
    // Of the cache directory only the folder "bookshelf" goes here, then the sound files.
    CMService::deleteFolder(CMService::getCacheDirPath() + "/bookshelf");
    CMService::deleteSoundFiles();
    return nullptr;
}

}  // namespace

// Both stand outside the unnamed namespace on purpose: declared inside it, they would be other
// functions, local to this file, and the linker wouldn't find them.
void registerDebugPlayerActions(CActionsFactory& actions);
void registerMemoryActions(CActionsFactory& actions);

// The strings are what content refers to, so a new spelling here cuts off books that use the old
// one. The functions behind them can be renamed freely.
void registerDebugActions() {
    CActionsFactory& actions = CActionsFactory::instance();
    actions.add("setDebugLogFilter", CQZSetDebugLogFilter);
    actions.add("debugMenuLog", CQZDebugMenuLog);
    actions.add("sendDebugLog", CQZSendDebugLogByMail);
    actions.add("setIPAddress", CQZSetIPAddress);
    actions.add("disconnectFromServer", CQZDisconnectFromServer);
    actions.add("debugLog", CQZDebugLogAction);
    actions.add("showVersionInfo", CQZShowVersionInfo);
    actions.add("printConfig", CQZPrintConfigValues);
    actions.add("toggleFPSDisplay", CQZToggleFPSDisplay);
    actions.add("showSceneDebugMemory", CQZShowSceneDebugMemoryAction);
    actions.add("showContentDebugMemory", CQZShowContentDebugMemoryAction);
    actions.add("generateResourcesReports", reports<false>);
    actions.add("removeUnusedResources", reports<true>);
    actions.add("printAllMembersReport", CQZPrintAllMembersReport);
    actions.add("clearCache", CQZClearCache);
    registerDebugPlayerActions(actions);
    registerMemoryActions(actions);
}
