/*
 * Passes a book's events to the registered observers on the engine thread. Both forms of logEvent
 * settle whether observers get the module as an enum value or as text, then tell changes threads
 * if needed. The list of observers has no lock, so it must be touched on the engine thread only.
 */
#include "Logger.h"

#include <algorithm>
#include <iterator>

#include "Post.h"

namespace WUX {

namespace {
// In the order of tLogModuleEnum, whose values are the indices here.
constexpr const char* modules[] = {"Analytics", "Local Notifications", "Variables", "Actions", "Errors",
                                   "Dev"};
constexpr const char* levels[] = {"Trace", "Info", "Debug", "Notice", "Warning", "Error", "Critical"};
}  // namespace

Logger& Logger::instance() {
    static Logger logger;
    return logger;
}

const char* Logger::moduleName(tLogModuleEnum module) { return modules[module]; }

template <class Module>
void Logger::tell(Module module, const std::string& text, int level) {
    // The lambda holds copies of the module and the text, since the caller's may be gone when it
    // runs.
    if (!stage::onEngineThread()) return stage::post([=, this] { tell(module, text, level); });
    // 45 / 10 gives 4, so "Warning"; a negative level ends as "Trace", 70 or more as "Critical".
    const std::string levelName = levels[std::clamp(level / 10, 0, 6)];
    const std::vector<IDebugLayerObserver*> observers = m_observers;  // one may leave, or log again, inside
    for (IDebugLayerObserver* observer : observers)
        if (std::ranges::find(m_observers, observer) != m_observers.end())
            observer->OnDebugEvent(module, text, levelName);
}

void Logger::logEvent(int module, const std::string& text, int level) {
    if (module >= 0 && module < std::ssize(modules))
        tell(static_cast<tLogModuleEnum>(module), text, level);
    else
        tell(std::to_string(module), text, level);
}

void Logger::logEvent(const std::string& module, const std::string& text, int level) {
    const auto found = std::ranges::find(modules, module);
    if (found != std::end(modules))
        tell(static_cast<tLogModuleEnum>(found - modules), text, level);
    else
        tell(module, text, level);
}

void Logger::registerObserver(IDebugLayerObserver* observer) {
    if (std::ranges::find(m_observers, observer) == m_observers.end()) m_observers.push_back(observer);
}

void Logger::unregisterObserver(IDebugLayerObserver* observer) { std::erase(m_observers, observer); }

}  // namespace WUX
