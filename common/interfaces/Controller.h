#pragma once

#include <string>
#include <vector>

#include "Counted.h"

class QzObject;

// A part of a page that is written in code. Content creates it by type, and speaks to it by name.
class Controller : public virtual stage::Counted {
public:
    explicit Controller(std::string name) : m_name(std::move(name)) {}
    Controller(const Controller&) = delete;
    Controller& operator=(const Controller&) = delete;

    virtual void handleTouchBegan(QzObject* object) = 0;
    virtual void handleTouchEnded(QzObject* object) = 0;
    virtual void handleTouchMoved(QzObject* object) = 0;
    virtual void handleMessage(QzObject* object, const std::string& message,
                               const std::vector<std::string>& params) = 0;
    // The page is being left: timers and listeners end here. All its controllers still exist.
    virtual void clean() = 0;

    const std::string& name() const { return m_name; }
    // "name.suffix": what its objects and notifications are called.
    std::string concatControllerNameToSuffix(const std::string& suffix) const {
        return m_name + "." + suffix;
    }

private:
    std::string m_name;
};
