/*
 * Keeps the latest crumbs in a ring of fixed lines and writes them to standard error when a fatal
 * signal arrives. The first call of instance installs the handler, which prints the ring and then
 * puts the previous handlers back. Recording, clearing and reading share one mutex.
 */
#include "BreadCrumbs.h"

#include <signal.h>
#include <unistd.h>

#include <cstdio>
#include <cstring>
#include <iterator>

namespace WUX {

namespace {
// The index of a signal here is also that of its old handler in the next array.
constexpr int signals[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};
struct sigaction previous[std::size(signals)];
}  // namespace

CrashAnalyticsToolHandler& CrashAnalyticsToolHandler::instance() {
    static auto* handler = new CrashAnalyticsToolHandler;  // must outlive every static object that may crash
    return *handler;
}

CrashAnalyticsToolHandler::CrashAnalyticsToolHandler() {
    struct sigaction action {};
    action.sa_handler = &crashed;
    // Uses the thread's alternate stack if it has one, since after a stack overflow the normal one
    // has no room left.
    action.sa_flags = SA_ONSTACK;
    for (size_t i = 0; i < std::size(signals); ++i) sigaction(signals[i], &action, &previous[i]);
}

template <class Write>
void CrashAnalyticsToolHandler::each(Write write) const {
    for (size_t i = m_count > kept ? m_count - kept : 0; i < m_count; ++i) write(m_lines[i % kept]);
}

// Only calls that are safe in a signal handler, and no lock: the thread that holds it may be the dying one.
void CrashAnalyticsToolHandler::crashed(int) {
    instance().each([](const char* line) {
        const bool written =
            write(STDERR_FILENO, line, strlen(line)) > 0 && write(STDERR_FILENO, "\n", 1) > 0;
        (void)written;
    });
    // The fault happens again, now for whoever handled it before.
    for (size_t i = 0; i < std::size(signals); ++i) sigaction(signals[i], &previous[i], nullptr);
}

void CrashAnalyticsToolHandler::record(const std::string& category, const std::string& text, bool end,
                                       const char* file, int line) {
    const std::lock_guard lock(m_mutex);
    // A long line is cut but still ends with a zero, which strlen in the handler relies on.
    std::snprintf(m_lines[m_count % kept], sizeof *m_lines, "%s: %s%s %s:%d", category.c_str(), text.c_str(),
                  end ? " (end)" : "", file, line);
    ++m_count;
}

void CrashAnalyticsToolHandler::clear() {
    const std::lock_guard lock(m_mutex);
    // The old texts stay in their slots, but each no longer reaches them.
    m_count = 0;
}

std::string CrashAnalyticsToolHandler::lines() const {
    const std::lock_guard lock(m_mutex);
    std::string result;
    each([&](const char* line) { result += std::string(line) + "\n"; });
    return result;
}

void BreadCrumbLog(const std::string& category, const std::string& text, const char* file, int line) {
    CrashAnalyticsToolHandler::instance().record(category, text, false, file, line);
}

ScopedCrumbClass::ScopedCrumbClass(std::string category, std::string text, const char* file, int line)
    : m_category(std::move(category)), m_text(std::move(text)) {
    // Reads the members, as the parameters have been moved from.
    BreadCrumbLog(m_category, m_text, file, line);
}

ScopedCrumbClass::~ScopedCrumbClass() {
    // A scope whose crumb has no "(end)" after it was still open at the crash.
    CrashAnalyticsToolHandler::instance().record(m_category, m_text, true);
}

}  // namespace WUX
