#pragma once

#include <map>
#include <string>

#include "Director.h"
#include "Scene.h"

namespace stage {

// What was read from files, until another scene runs: a game that makes the same thing again and again reads
// its file once. `Value` is an owning pointer; a file that couldn't be read (null) is tried again.
template <class Value>
class KeptForScene {
public:
    template <class Read>
    Value get(const std::string& path, const Read& read) {
        Scene* const running = Director::get().runningScene();
        if (!running || running != m_scene.get()) m_values.clear();
        m_scene = running;
        Value& value = m_values[path];
        if (!value) value = read();
        return value;
    }

private:
    Weak<Scene> m_scene;
    std::map<std::string, Value> m_values;
};

}  // namespace stage
