#pragma once

#include <mutex>
#include <string>

namespace WUX {

// The last steps before a crash: a ring of 100 lines, written to the error stream when the program dies.
class CrashAnalyticsToolHandler {
public:
    static CrashAnalyticsToolHandler& instance();

    // `end` marks the end of a step whose beginning was recorded before. Any thread.
    void record(const std::string& category, const std::string& text, bool end, const char* file = "",
                int line = 0);
    void clear();
    std::string lines() const;  // oldest first

private:
    CrashAnalyticsToolHandler();
    static void crashed(int signal);
    template <class Write>
    void each(Write write) const;

    static constexpr size_t kept = 100;
    char m_lines[kept][256] = {};  // plain memory: a dying program can't allocate
    size_t m_count = 0;            // recorded since the last clearing
    mutable std::mutex m_mutex;
};

void BreadCrumbLog(const std::string& category, const std::string& text, const char* file, int line);

// Records a step when it begins and when it ends.
class ScopedCrumbClass {
public:
    ScopedCrumbClass(std::string category, std::string text, const char* file, int line);
    ~ScopedCrumbClass();
    ScopedCrumbClass(const ScopedCrumbClass&) = delete;
    ScopedCrumbClass& operator=(const ScopedCrumbClass&) = delete;

private:
    std::string m_category, m_text;
};

}  // namespace WUX

using WUX::BreadCrumbLog;
