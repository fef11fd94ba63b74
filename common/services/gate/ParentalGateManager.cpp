/*
 * Decides from the settings which actions need a grown-up and shows the gate for them. The
 * constructor fills the set of names that standsBefore is asked about. Every way of showing the
 * gate ends in ParentalExternalGateManager::createReadAndTapGate, which lays the view over the
 * main layer and passes its answer on to one of two functions.
 */
#include "ParentalGateManager.h"

#include <cctype>

#include "Actions.h"
#include "CQZActionsInterfaces.h"
#include "DeviceServices.h"
#include "IGraphicInteface.h"
#include "Post.h"
#include "ReadAndTapGate.h"
#include "SceneStructs.h"
#include "Texts.h"

using namespace stage;
using Gate = ParentalExternalGateManager;

ParentalGateManager::ParentalGateManager(const WUX::IConfigurationService& settings) {
    // The set stays empty then, so standsBefore is false for every name even while the manager is
    // enabled.
    if (settings.getValue("parentalGateFrequency") != "always") return;
    std::string names = settings.getValue("parentalGateActions");
    std::erase_if(names, [](unsigned char letter) { return std::isspace(letter); });  // "webView, rateUs"
    // Names in the setting replace the usual list; they don't add to it.
    for (const std::string& name : qzUtils::splitDelimitedText(
             names.empty() ? "openLocalApp,startBookshelf,webView,rateUs,Chartboost" : names))
        m_names.insert(name);
}

bool ParentalGateManager::createReadAndTapGate() { return Gate::createReadAndTapGate({}); }

bool ParentalGateManager::displayGateBeforeRateUs(const std::string& link, const std::string& storeId,
                                                  bool deferred) {
    if (!standsBefore("rateUs")) return false;
    // Holds copies of the strings, since it may run after this method has returned.
    const auto show = [=] {
        return Gate::createReadAndTapGate([=] { WUX::AppLauncher::OpenApp("", link, storeId); });
    };
    if (!deferred) return show();
    // True is returned before the gate is tried, so it promises only that the link isn't opened
    // directly.
    post(show);
    return true;
}

bool ParentalGateManager::displayGateChartboost() {
    return standsBefore("Chartboost") && createReadAndTapGate();
}

bool ParentalGateManager::takesOver(const QzActionStructBase& action) const {
    const std::string type = CActionTypeEnumData.getString(action.type.getEnum());
    // A shelf is held back only in mode 0; in other modes its group plays without the gate.
    const auto* shelf = dynamic_cast<const QzActionStructStartBookShelf*>(&action);
    // The action "rateUs" only asks: the gate stands before the link that it leads to.
    return type != "rateUs" && standsBefore(type) && (!shelf || shelf->shelfMode == 0);
}

Action* ParentalGateManager::getInjectedAction(Action* group) {
    // The group is held strongly, so that it outlives the wait for an answer, the node only
    // weakly, as its page may go meanwhile. If the gate fails, the group is simply not played.
    return Call::create([group = Ptr<Action>(group)](Node* node) {
        Gate::createReadAndTapGate([group, target = Weak<Node>(node)] {
            if (group && target) target->run(group.get());
        });
    });
}

bool ParentalExternalGateManager::createReadAndTapGate(std::function<void()> passed,
                                                       std::function<void()> failed) {
    const IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface;
    Node* page = engine ? engine->getMainLayer() : nullptr;
    // Without a main layer `failed` runs before this returns, so a caller must be ready for it at
    // once.
    if (!page) {
        if (failed) failed();
        return false;
    }
    page->addChild(ReadAndTapGateView::create([=](bool success) {
                       if (const auto& then = success ? passed : failed) then();
                   }),
                   page->highestChildZ() + 1);
    return true;
}
