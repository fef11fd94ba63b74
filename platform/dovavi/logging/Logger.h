#pragma once

#include <string>
#include <vector>

namespace WUX {

enum tLogModuleEnum { logAnalytics, logLocalNotifications, logVariables, logActions, logErrors, logDev };
enum tLogLevelEnum {
    levelTrace = 0,
    levelInfo = 10,
    levelDebug = 20,
    levelNotice = 30,
    levelWarning = 40,
    levelError = 50,
    levelCritical = 60
};

// Level names: "Trace", "Info", "Debug", "Notice", "Warning", "Error", "Critical".
class IDebugLayerObserver {
public:
    virtual ~IDebugLayerObserver() = default;
    virtual void OnDebugEvent(tLogModuleEnum module, const std::string& text, const std::string& level) = 0;
    virtual void OnDebugEvent(const std::string& module, const std::string& text,
                              const std::string& level) = 0;
};

// The hub of a book's events, for the on-screen log and the log stream. The program log doesn't pass here.
class Logger {
public:
    static Logger& instance();
    static const char* moduleName(tLogModuleEnum module);  // "Analytics" …

    // Any thread; the observers hear it on the engine thread, at once when the call comes from there. Modules
    // beyond the built-in ones go by name.
    void logEvent(int module, const std::string& text, int level);
    void logEvent(const std::string& module, const std::string& text, int level);

    // Engine thread. Not owned: an observer unregisters before it dies.
    void registerObserver(IDebugLayerObserver* observer);
    void unregisterObserver(IDebugLayerObserver* observer);

private:
    template <class Module>
    void tell(Module module, const std::string& text, int level);
    std::vector<IDebugLayerObserver*> m_observers;
};

}  // namespace WUX

using WUX::IDebugLayerObserver;
using WUX::tLogLevelEnum;
using WUX::tLogModuleEnum;
