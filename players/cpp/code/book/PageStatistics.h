#pragma once

#include <string>

class QzScene;
class QzScenes;

// Tells how long pages and activities are open, and from where each page was reached. A book begins without a
// previous page, and ends without a next one.
void logSceneAnalyticsEvents(const QzScenes& book, QzScene* next, const QzScene* previous);

// Measures a page turn as long as it lives, for the log. Statistics hear of the first ten pages.
class TimedPageTurn {
public:
    explicit TimedPageTurn(int index);
    ~TimedPageTurn();
    TimedPageTurn(const TimedPageTurn&) = delete;

private:
    const std::string m_event;  // "" for none
};
