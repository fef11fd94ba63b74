/*
 * Feeds a Lua state in three stages: the app's files are looked up and run, then the scripts built
 * into the player, and last the C++ services become global variables. The last stage goes through
 * a delegate handed to the script interface, because it needs the raw `lua_State`. A script that
 * fails is reported and the next one is still tried. Code at the top level of the earlier scripts
 * can't count on globals such as "vars", which come later.
 */
#include "LuaSetup.h"

#include <tolua++.h>
#include <lua.hpp>

#include "AuthorMessage.h"
#include "CMService.h"
#include "CVarsContainer.h"
#include "ConfigTables.h"
#include "GameDataManager.h"
#include "LuaDelegates.h"
#include "LuaSetupDelegateInterface.h"
#include "RateUsService.h"
#include "RegistrationManager.h"
#include "ScriptExecutionInterface.h"
#include "qzLog.h"

using WUX::CMService;

namespace {
// Each pair holds the message for a failure and the script text, which the included file supplies
// as the second member. They run in the order given here.
constexpr std::pair<const char*, const char*> ownScripts[]{
    {
        "Failed to load local lua parser script",
#include "plist.inc"
    },
    {
        "Failed to load local lua json parser helper script",
#include "json.inc"
    },
    {
        "Failed to load local lua behavior class",
#include "behavior.inc"
    },
    {
        "Failed to load local lua require function",
#include "require.inc"
    },
};

void loadScript(WUX::ScriptExecutionInterface& scripts, const std::string& name) {
    const std::string path = CMService::lookForFile(name);
    // A missing file is only logged, while one that is found but fails to run is reported to the
    // author.
    if (path.empty()) return qzPrint("Lua file doesn't exist %s", name.c_str());
    qzPrint("Loading lua script file: %s\n", name.c_str());
    qzPrint("****** loading file ******");
    std::string reason;
    if (!scripts.runFile(path, reason))
        authorMessage("Failed to run file: " + name + "Reason: " + reason, "Lua error");
}

// The pointer must be of exactly the type that scripts know.
template <class Type>
void publish(lua_State* lua, const char* name, Type* object, const char* type) {
    // Without an object the global isn't set, so in a new state scripts read nil. That happens to
    // "config" when GameConfig.plist isn't found.
    if (!object) return;
    tolua_pushusertype(lua, object, type);
    lua_setglobal(lua, name);
}
// The explicit template argument converts the object to a pointer to its interface before tolua
// gets the bare address; with several base classes that address can differ from the object's own.
// `#Type` gives scripts the type name without its namespace.
#define PUBLISH(name, Type, object) publish<WUX::Type>(lua, name, object, #Type)

class LuaSetupDelegate : public WUX::LuaSetupDelegateInterface {
public:
    void setup(lua_State* lua) override {
        // Scripts may hold them as long as the program runs.
        static WUX::LuaAnalyticsDelegat analytics;
        static WUX::LuaServicesDelegate services;
        static WUX::Persistency persistency;
        static WUX::LuaLocalNotificationsDelegate notifications;
        static WUX::LuaSocialServiceDelegate social;
        static qzServices::RateUsServiceDeprecated rateUs;
        static std::unique_ptr<WUX::ConfigTables> config;
        const std::string settings = CMService::lookForFile("GameConfig.plist");
        // The other static objects here are made once, but the configuration is read anew at each
        // setup.
        config.reset(settings.empty() ? nullptr : WUX::ConfigTables::initFromPlistFile(settings));
        auto& games = WUX::GameDataManager::sharedGameDataManager();

        PUBLISH("vars", VarsContainerInterface, &WUX::variables());
        PUBLISH("scores", ScoresInterface, &games.scores());
        PUBLISH("registrationManager", IRegistrationManager, &RegistrationManager::getInstance());
        PUBLISH("animationManager", IAnimationManager, &AnimationManager::getInstance());
        PUBLISH("config", ConfigTables, config.get());
        PUBLISH("analytics", LuaAnalyticsInterface, &analytics);
        PUBLISH("levelService", LevelInterface, &games.level());
        PUBLISH("services", LuaServicesInterface, &services);
        PUBLISH("persistency", PersistencyInterface, &persistency);
        PUBLISH("localNotifications", LuaLocalNotificationsInterface, &notifications);
        PUBLISH("socialService", LuaSocialServiceInterface, &social);
        PUBLISH("gameData", GameDataConfigInterface, WUX::GameDataConfigDelegate::getSharedInstance());
        PUBLISH("rateUsService", RateUsInterface, &rateUs);
    }
};
#undef PUBLISH
}  // namespace

void LuaSetup::setup(WUX::ScriptExecutionInterface& scripts) {
    for (const char* name : {"scripts/app/app.lua", "scripts/app/model.lua", "scripts/app/ctrl.lua"})
        loadScript(scripts, name);
    for (const auto& [fault, script] : ownScripts)
        if (scripts.run(script) == -1) authorMessage(fault, "Lua error");
    LuaSetupDelegate delegate;
    scripts.setup(&delegate);
}
