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
    std::string text, title;
    bool open;
    double reported;
    uint64_t entry;
};
constexpr double quiet = 2;  // seconds in which the same message is no news

std::mutex boxMutex;
std::vector<Box> boxes;  // open, or reported lately
Panel panel;

Box* find(const std::string& text, const std::string& title) {
    const auto it = std::find_if(boxes.begin(), boxes.end(),
                                 [&](const Box& box) { return box.text == text && box.title == title; });
    return it == boxes.end() ? nullptr : &*it;
}

void boxClosed(const std::string& text, const std::string& title) {
    std::lock_guard lock(boxMutex);
    if (Box* box = find(text, title)) box->open = false;
}
}  // namespace

void messageBox(const std::string& text, const std::string& title) {
    const double now = Clock::monotonic();
    std::lock_guard lock(boxMutex);
    std::erase_if(boxes, [=](const Box& box) { return !box.open && reached(now, box.reported + quiet); });
    if (Box* box = find(text, title)) {
        box->reported = now;
        Journal::raiseCount(box->entry);
        return;
    }
    boxes.push_back({text, title, panel != nullptr, now, Journal::add("message", title, {{"text", text}})});
    if (panel) post([=, show = panel] { show(text, title, [=] { boxClosed(text, title); }); });
}

void setMessagePanel(Panel show) {
    std::lock_guard lock(boxMutex);
    panel = std::move(show);
    boxes.clear();
}

void showPanel(const std::string& text, const std::string& title, std::function<void()> closed) {
    if (panel)
        panel(text, title, std::move(closed));
    else
        post(std::move(closed));
}

}  // namespace stage
