#pragma once

#include <functional>
#include <string>

// What may cover the page, above all advertisements.
class IPopups {
public:
    virtual ~IPopups() = default;
    virtual void startBook() {}             // the page that comes follows no other one
    virtual bool isReadyToShowPopup() = 0;  // the page that comes will be covered
    // Between two pages. Calls back once, when the page is free: at once if nothing is shown.
    virtual void showPopup(std::function<void()> closed) = 0;
    virtual void showPopupOnSessionStart() = 0;
    // At a place of the application: "inScene", or "APP_" and a name that content gives it.
    virtual void showPopupAt(const std::string& location) = 0;
    virtual bool isPopUpInView() const { return false; }
    virtual void resetSession() = 0;         // a new session begins
    virtual void toggleAnnouncements() = 0;  // for testers: a message tells where each popup shows
};
