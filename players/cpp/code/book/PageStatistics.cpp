/*
 * Pairs each timed event that begins with a page by one that ends it when the page is left, under
 * the same name. What belongs to the old page is ended before anything of the new one begins.
 */
#include "PageStatistics.h"

#include "Activities.h"
#include "Analytics.h"
#include "FindLayers.h"
#include "TimeTracking.h"

using CCreativeStructHelper::getFlurrySceneName;
using WUX::Analytics;

void logSceneAnalyticsEvents(const QzScenes& book, QzScene* next, const QzScene* previous) {
    const std::string name = next ? getFlurrySceneName(next) : "";
    const std::string activity = getActivityNameBySceneName(book, name);
    std::string leftActivity;
    if (previous) {
        const std::string left = getFlurrySceneName(previous);
        leftActivity = getActivityNameBySceneName(book, left);
        Analytics::endTimedEvent("QZ_Scene Opened");
        // Between two pages of the same activity its event is neither ended nor begun again, so it
        // measures the whole stay.
        if (activity != leftActivity && !leftActivity.empty())
            Analytics::endTimedEvent("QZ_ActivityDuration_" + leftActivity);
        Analytics::endTimedEvent("QZ_SceneDuration_" + left,
                                 {{"Source_Scene", previous->m_previousSceneAnalyticsName}});
        // Comes after the old page's source was sent: if a page is opened again from itself, both
        // are the same object.
        if (next) next->m_previousSceneAnalyticsName = left;
    }
    if (!next) return;
    Analytics::logEvent(true, "QZ_SceneDuration_" + name,
                        {{"Source_Scene", next->m_previousSceneAnalyticsName}});
    if (activity != leftActivity && !activity.empty())
        Analytics::logEvent(true, "QZ_ActivityDuration_" + activity);
    Analytics::logEvent(true, "QZ_Scene Opened", {{"QZ_Page Name", name}});
}

// Index 7 gives "QZ_Scene_Transition_07", index 10 gives no event. The timer runs for both.
TimedPageTurn::TimedPageTurn(int index)
    : m_event(index < 10 ? "QZ_Scene_Transition_0" + std::to_string(index) : "") {
    CSceneTransitionTimer::start();
    if (!m_event.empty()) Analytics::logEvent(true, m_event);
}

TimedPageTurn::~TimedPageTurn() {
    if (!m_event.empty()) Analytics::endTimedEvent(m_event);
    CSceneTransitionTimer::stop();
}
