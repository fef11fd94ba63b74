#include "Behavior.h"

#include "ScriptState.h"
#include "UserDataService.h"

namespace WUX {

namespace {
struct Object {
    void* face;
    const std::string& type;
};
void push(lua_State* lua, Object object) { pushObject(lua, object.face, object.type.c_str()); }
}  // namespace

Behavior::~Behavior() { luaL_unref(m_state->lua(), LUA_REGISTRYINDEX, m_instance); }

template <class... Arguments>
bool Behavior::callHost(const char* function, const std::string& subject, const Arguments&... arguments) {
    if (m_stopped) return false;
    const std::shared_ptr<ScriptState> state = m_state;
    const stage::Weak<Behavior> self(this);  // the script may delete its own object
    ScriptState::Visit visit(*state);
    if (state->callHost(function, 1, Kept{m_instance}, subject, arguments...))
        return lua_toboolean(state->lua(), -1);
    if (!self) return false;
    state->report(m_className + "." + subject);
    m_stopped = state->ranTooLong();
    return false;
}

template <class... Arguments>
bool Behavior::call(const char* method, const Arguments&... arguments) {
    return callHost("call", method, false, arguments...);
}

void Behavior::setProperties(const Properties& values, bool initial) {
    for (const auto& [name, value] : values) callHost("set", name, NumberOrText{value}, initial);
}

void Behavior::initOnce() { call("initOnce"); }
void Behavior::start() { call("start"); }
void Behavior::reset() { call("reset"); }

void Behavior::destroy() {
    call("destroy");
    callHost("save", "savePersistentVars");
    UserDataService::instance().save();
}

void Behavior::callMethod(const std::string& name, const std::vector<std::string>& arguments, bool expected) {
    callHost("callWith", name, expected, arguments);
}

void Behavior::callMethod(const std::string& name, const Pairs& values, bool expected) {
    callHost("call", name, expected, values);
}

void Behavior::callMethod(const std::string& name, void* object, const std::string& type, bool expected) {
    callHost("call", name, expected, Object{object, type});
}

bool Behavior::onBackButton() { return call("onBackButton"); }
bool Behavior::onTouchBegan(const QzTouch& touch) { return call("onTouchBegan", touch); }
void Behavior::onTouchMoved(const QzTouch& touch) { call("onTouchMoved", touch); }
void Behavior::onTouchEnded(const QzTouch& touch) { call("onTouchEnded", touch); }
void Behavior::onTouchCancelled(const QzTouch& touch) { call("onTouchCancelled", touch); }

bool Behavior::onSwipe(float velocityX, float velocityY, stage::Point from, stage::Point to) {
    return call("onSwipe", velocityX, velocityY, from, to);
}

bool Behavior::onPinch(float a, float b, float c, float d) { return call("onPinch", a, b, c, d); }
bool Behavior::onPan(float a, float b, float c, float d) { return call("onPan", a, b, c, d); }
void Behavior::onGestureStarted(const std::string& name) { call("onGestureStarted", name); }
void Behavior::onGestureEnded(const std::string& name) { call("onGestureEnded", name); }
void Behavior::onGestureCancelled() { call("onGestureCancelled"); }

}  // namespace WUX
