#pragma once

#include <atomic>
#include <map>
#include <string>

#include "Director.h"
#include "Files.h"
#include "Scene.h"

namespace stage {

// What was read from files, until another scene runs or a file changes: a game that makes the same thing
// again and again reads its file once. `Value` is an owning pointer; a file that couldn't be read (null) is
// tried again. Must live until the program ends.
template <class Value>
class KeptForScene {
public:
    KeptForScene() {
        onFileChanged([this](const std::string&) { m_fileChanged = true; });
    }

    template <class Read>
    Value get(const std::string& path, const Read& read) {
        Scene* const running = Director::get().runningScene();
        if (m_fileChanged.exchange(false) || !running || running != m_scene.get()) m_values.clear();
        m_scene = running;
        Value& value = m_values[path];
        if (!value) value = read();
        return value;
    }

private:
    std::atomic<bool> m_fileChanged = false;
    Weak<Scene> m_scene;
    std::map<std::string, Value> m_values;
};

}  // namespace stage
