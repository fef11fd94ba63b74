#pragma once

#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "Counted.h"
#include "QzTouch.h"

namespace WUX {

class ScriptState;

// One instance of a script class, attached to a behaviour target. Each operation calls the script method of
// its name; a class without that method is fine. A method that ran for too long is the last that was called.
//
// Whoever keeps behaviours of others holds them in a `stage::Weak`.
class Behavior : public virtual stage::Counted {
public:
    using Properties = std::map<std::string, std::string>;
    using Pairs = std::vector<std::pair<std::string, std::string>>;

    // `instance`: what the class made, by its reference in the state's registry.
    Behavior(std::shared_ptr<ScriptState> state, int instance, std::string className)
        : m_state(std::move(state)), m_instance(instance), m_className(std::move(className)) {}
    ~Behavior() override;
    Behavior(const Behavior&) = delete;
    Behavior& operator=(const Behavior&) = delete;
    int instance() const { return m_instance; }

    // Texts that are wholly a number arrive as one. `initial`: these are the values that content starts with;
    // a property whose value was saved earlier keeps that.
    void setProperties(const Properties& values, bool initial);

    void initOnce();
    void start();
    void reset();
    void destroy();  // also saves the properties that are marked persistent

    // `expected`: a missing method is reported. Pairs arrive as one table, by name.
    void callMethod(const std::string& name, const std::vector<std::string>& arguments, bool expected);
    void callMethod(const std::string& name, const Pairs& values, bool expected);
    // An object under the name that scripts know its type by; the pointer must be of exactly that type.
    void callMethod(const std::string& name, void* object, const std::string& type, bool expected);

    // True = the behaviour took it.
    bool onBackButton();
    bool onTouchBegan(const QzTouch& touch);
    void onTouchMoved(const QzTouch& touch);
    void onTouchEnded(const QzTouch& touch);
    void onTouchCancelled(const QzTouch& touch);
    bool onSwipe(float velocityX, float velocityY, stage::Point from, stage::Point to);
    bool onPinch(float a, float b, float c, float d);
    bool onPan(float a, float b, float c, float d);
    void onGestureStarted(const std::string& name);
    void onGestureEnded(const std::string& name);
    void onGestureCancelled();

private:
    template <class... Arguments>
    bool callHost(const char* function, const std::string& subject, const Arguments&... arguments);
    template <class... Arguments>
    bool call(const char* method, const Arguments&... arguments);

    std::shared_ptr<ScriptState> m_state;
    int m_instance;
    std::string m_className;
    bool m_stopped = false;
};

}  // namespace WUX
