/*
 * Reports messages to the journal and, when a panel is set, shows them through it. A list of open
 * and lately reported messages decides whether a message is news; a repeated one only raises the
 * count of its journal entry and opens nothing. Reports may come from several threads, so they
 * hold `boxMutex` while they use the list, and the panel itself is called later from the posted
 * queue.
 */
#include "MessageBox.h"

#include <algorithm>
#include <mutex>
#include <vector>

#include "Clock.h"
#include "Journal.h"
#include "Post.h"

namespace stage {

namespace {
struct Box {
    std::string text, title, area;
    bool open;
    double reported;
    uint64_t entry;
};
constexpr double quiet = 2;  // seconds in which the same message is no news

std::mutex boxMutex;
std::vector<Box> boxes;  // open, or reported lately, also where none is shown
Panel panel;

constexpr const char* shown = "message";  // the area of those that a box shows

Box* findBox(const std::string& text, const std::string& title, const std::string& area) {
    const auto it = std::find_if(boxes.begin(), boxes.end(), [&](const Box& box) {
        return box.text == text && box.title == title && box.area == area;
    });
    return it == boxes.end() ? nullptr : &*it;
}

// The caller holds `boxMutex`. Open boxes stay listed however old they are; others go 2 s after
// their last report. Each repeat renews that time: reported at 10 s and again at 11 s, a message
// is known until 13 s.
bool isNews(const std::string& text, const std::string& title, const std::string& area, bool opens) {
    const double now = Clock::monotonic();
    std::erase_if(boxes, [=](const Box& box) { return !box.open && reached(now, box.reported + quiet); });
    Box* known = findBox(text, title, area);
    // The count is raised first, so that repeats of an open box are counted too. If the entry
    // can't be raised and no box is open, the message gets a new entry in its old place in the
    // list.
    if (known && (Journal::raiseCount(known->entry) || known->open)) {
        known->reported = now;
        return false;
    }
    Box& box = known ? *known : boxes.emplace_back();
    box = {text, title, area, opens, now, Journal::add(area, title, {{"text", text}})};
    return true;
}

void boxClosed(const std::string& text, const std::string& title) {
    std::lock_guard lock(boxMutex);
    // Searched anew, as the list may have grown or been cleared since the box opened; if it isn't
    // found, nothing happens.
    if (Box* box = findBox(text, title, shown)) box->open = false;
}
}  // namespace

void messageBox(const std::string& text, const std::string& title) {
    std::lock_guard lock(boxMutex);
    // `isNews` comes first, so the journal gets the message without a panel too. Showing is posted
    // because `boxClosed` takes the same mutex: a panel that closed at once inside this call would
    // lock it twice.
    if (isNews(text, title, shown, panel != nullptr) && panel)
        post([=, show = panel] { show(text, title, [=] { boxClosed(text, title); }); });
}

bool noteMessage(const std::string& text, const std::string& title, const std::string& area) {
    std::lock_guard lock(boxMutex);
    return isNews(text, title, area, false);
}

void setMessagePanel(Panel show) {
    std::lock_guard lock(boxMutex);
    panel = std::move(show);
    // What was reported before counts as news again for the new panel.
    boxes.clear();
}

void showPanel(const std::string& text, const std::string& title, std::function<void()> closed) {
    if (panel)
        panel(text, title, std::move(closed));
    else
        post(std::move(closed));
}

}  // namespace stage
