#include "BehaviorResource.h"

#include "Behavior.h"
#include "ScriptState.h"

namespace WUX {

std::unique_ptr<BehaviorResource> BehaviorResource::load(std::shared_ptr<ScriptState> state,
                                                         const std::string& file) {
    ScriptState::Visit visit(*state);
    lua_State* lua = state->lua();
    if (!state->callHost("class", 2, file)) {
        state->report(file);
        return nullptr;
    }
    std::unique_ptr<BehaviorResource> resource(new BehaviorResource);
    resource->m_fileName = file;
    read(lua, -1, resource->m_className);
    lua_pop(lua, 1);
    resource->m_class = luaL_ref(lua, LUA_REGISTRYINDEX);
    resource->m_state = std::move(state);
    return resource;
}

BehaviorResource::~BehaviorResource() {
    if (m_state) luaL_unref(m_state->lua(), LUA_REGISTRYINDEX, m_class);
}

Behavior* BehaviorResource::createBehavior(IBehaviorTarget* target) {
    ScriptState::Visit visit(*m_state);
    lua_State* lua = m_state->lua();
    if (!m_state->callHost("new", 1, Kept{m_class}, target)) {
        m_state->report(m_className);
        return nullptr;
    }
    return new Behavior(m_state, luaL_ref(lua, LUA_REGISTRYINDEX), m_className);
}

}  // namespace WUX
