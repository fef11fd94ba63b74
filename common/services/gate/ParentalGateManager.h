#pragma once

#include <functional>
#include <set>
#include <string>

#include "IActionInjector.h"
#include "IConfigurationService.h"
#include "IParentalGateManager.h"

// Keeps children from leaving the book on their own. Groups with an action that leads out of it, such as
// "webView", play only after a grown-up has passed the gate.
//
// The setting "parentalGateFrequency" switches it on by "always"; "parentalGateActions" names what it stands
// before, separated by commas: types of actions, "rateUs" for the link to a rating and "Chartboost" for ads.
class ParentalGateManager : public IParentalGateManager, public IActionInjector {
public:
    explicit ParentalGateManager(const WUX::IConfigurationService& settings);

    void enable() override { m_enabled = true; }
    void disable() override { m_enabled = false; }
    bool standsBefore(const std::string& name) const override { return m_enabled && m_names.contains(name); }
    bool createReadAndTapGate() override;
    bool displayGateBeforeRateUs(const std::string& link, const std::string& storeId, bool deferred) override;
    bool displayGateBeforeAppSheflf() override { return standsBefore("startBookshelf"); }  // shows nothing
    bool displayGateChartboost();

    bool takesOver(const QzActionStructBase& action) const override;
    stage::Action* getInjectedAction(stage::Action* group) override;

private:
    bool m_enabled = true;
    std::set<std::string> m_names;
};

// The gate for everybody else.
class ParentalExternalGateManager {
public:
    // One of the two is called, once; `failed` also when the gate goes with its page or the app is left, and
    // at once when it can't be shown, which gives false. Either may be empty.
    static bool createReadAndTapGate(std::function<void()> passed, std::function<void()> failed = {});
};
