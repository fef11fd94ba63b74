#pragma once

#include <functional>

// What may cover the page between two pages, above all advertisements.
class IPopups {
public:
    virtual ~IPopups() = default;
    virtual bool isReadyToShowPopup() const = 0;  // the page that comes will be covered
    // Calls back once, when the page is free: at once if nothing is shown.
    virtual void showPopup(std::function<void()> closed) = 0;
    virtual void showPopupOnSessionStart() = 0;
    virtual void resetSession() = 0;  // a new session begins
};
