#pragma once

#include "AdGeneratorService.h"
#include "BehaviorManager.h"
#include "CActionsManager.h"
#include "CBook.h"
#include "ConfigurationService.h"
#include "HubkitMoreAppsManager.h"
#include "KeyValueStorage.h"
#include "LuaLuncher.h"
#include "ParentalGateManager.h"
#include "PlatformDialogManager.h"
#include "PopupsMgr.h"
#include "QzFunctionsManager.h"
#include "RateUsService.h"
#include "VarsModificationScheduler.h"

namespace Player {

// All that plays one book, wired together. While it lives, records and actions find its parts in
// CQZActionsInterfaces. Its pages must have left the stage before it goes.
class AppStarter {
public:
    AppStarter();
    ~AppStarter();
    AppStarter(const AppStarter&) = delete;

    struct Choice {
        bool debugPlayer = false;        // the book has its debug menu, whatever it says itself
        bool bootFile = true;            // a file "BootMirovel.xml" stands in for all other files of the book
        bool sessionStartShown = false;  // the popup that begins a session came with the book before
    };
    bool startContent(Choice choice);  // false: there is no book, or authors were told what is wrong with it
    bool startContent() { return startContent({}); }
    CBook& book() { return m_book; }
    bool sessionStartShown() const { return m_popups.m_sessionStartShown; }

private:
    void publish(bool on);

    WUX::LuaLuncher m_scripts;
    WUX::KeyValueStorage m_storage;
    WUX::VarsModificationScheduler m_varsScheduler;
    QzFunctionsManager m_functions;
    BehaviorManager m_behaviors;
    PlatformDialogManager m_dialogs;
    qzServices::AdGeneratorService m_banner;
    qzServices::LocationMgrHandler m_locations{m_banner};
    qzServices::PopupsMgr m_popups{m_locations, m_banner};
    qzServices::HubkitMoreAppsManager m_shelf{m_locations};
    qzServices::RateUsServiceNew m_rateUs;
    ParentalGateManager m_gate{WUX::ConfigurationService::instance()};
    CEngineIf m_engine;
    CActionsManager m_actions{m_engine, &m_scripts};
    CBook m_book{m_engine, m_actions, m_behaviors, m_functions};
};

}  // namespace Player
