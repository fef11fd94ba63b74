#pragma once

#include <deque>

#include "Logger.h"
#include "Node.h"

// The last events of the book, for testers. They are shown on a layer that the book brings for it: in the
// label "analyticsLabel" of "analyticsLayer", while the variable "showAnalytics" is 1.
class DebugLayerManager : public IDebugLayerObserver {
public:
    DebugLayerManager();
    ~DebugLayerManager() override;
    DebugLayerManager(const DebugLayerManager&) = delete;
    static DebugLayerManager* get() { return s_current; }  // null while no app runs

    void OnDebugEvent(tLogModuleEnum module, const std::string& text, const std::string& level) override;
    void OnDebugEvent(const std::string&, const std::string&, const std::string&) override {}
    void setFilter(const std::string& module);  // shows only its events; "" = all
    void sendLogByMail();                       // what no mail had yet

private:
    struct LogLine {
        std::string time, module, text;
    };
    void updateView();
    void arrange(const class QzScene& scene, stage::Node& layer, stage::Node& label);

    static inline DebugLayerManager* s_current = nullptr;
    std::deque<LogLine> m_lines;  // the newest first
    size_t m_unsent = 0;
    std::string m_filter;
    stage::Weak<stage::Node> m_arranged;
};
